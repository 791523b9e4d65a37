#pragma once

#include "protocol/records/farm/CollectRecords.h"

// Dungeons: the way in, their rooms, and what is to be found there. A room is a copy of the dungeon for some
// players.

namespace Protocol::Outer::Dungeon {

enum class eDungeonLoad : std::uint8_t { Low, Middle, High, Full };
/// Why a dungeon closes.
enum class eDungeonReason : std::uint8_t { Maintain, Debug, Unknown = 255 };

struct EnterDungeon_Response {
    eErrorId ErrorId{};
    std::uint32_t DungeonRoomId = 0;
    std::int32_t PKeyDungeon = 0;                             // `DungeonList`
    std::int32_t StartMonentValue = 0, StartSeasonValue = 0;  // unused: a dungeon has its own light
    float X = 0, Y = 0;                                       // where the player comes in: x and z
};
static_assert(PackedSize<EnterDungeon_Response> == 28);

struct A_GetDungeonRoom {
    eErrorId ErrorId{};
    std::int32_t PKeyDungeon = 0, PacketCount = 0;
};
static_assert(PackedSize<A_GetDungeonRoom> == 12);

struct DungeonRoomState {
    std::uint32_t DungeonRoomId = 0;
    eDungeonLoad Load{};
};
static_assert(PackedSize<DungeonRoomState> == 5);

struct N_GetDungeonRoomList {
    std::int32_t PKeyDungeon = 0;
    std::array<DungeonRoomState, 10> DungeonRoomStates{};
};
static_assert(PackedSize<N_GetDungeonRoomList> == 54);

struct A_QueryDungeonTimes {
    eErrorId ErrorId{};
    std::int32_t PKeyDungeon = 0;
    std::int16_t Times = 0;  // visits made today
};
static_assert(PackedSize<A_QueryDungeonTimes> == 10);

// What is to be found

using VillageCollect::CollectPointData;

struct DungeonCollectInfo {
    std::int32_t PKeyDungeon = 0, RandomSeed = 0;
    std::array<CollectPointData, 50> CollectPointDatas{};
    std::uint64_t CollectCount = 0;

    /// Those that the list holds.
    std::span<const CollectPointData> Points() const {
        return std::span(CollectPointDatas)
            .first(std::min<std::uint64_t>(CollectCount, CollectPointDatas.size()));
    }
};
static_assert(PackedSize<DungeonCollectInfo> == 716);

struct ProtocolDungeonCollectModel {
    std::int32_t PKeyCollect = 0;
    std::uint8_t TargetIndex = 0;
    std::int32_t PKeyTool = 0, PKeyItem = 0;
};
static_assert(PackedSize<ProtocolDungeonCollectModel> == 13);

struct DungeonCollectResult {
    eErrorId ErrorId{};
    std::int32_t PKeyCollect = 0;
    std::uint8_t TargetIndex = 0;
    std::int32_t PKeyTool = 0, PKeyItem = 0;
    std::uint8_t ConsumeTime = 0;
    Bool8 IsSpirt;  // with a bonus
};
static_assert(PackedSize<DungeonCollectResult> == 19);

struct N_DungeonCollectUpdate {
    std::int32_t PKeyDungeon = 0, PKeyCollect = 0;
    std::uint8_t CollectIndex = 0, RemainTimes = 0;
};
static_assert(PackedSize<N_DungeonCollectUpdate> == 10);

}  // namespace Protocol::Outer::Dungeon
