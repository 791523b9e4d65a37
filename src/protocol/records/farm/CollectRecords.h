#pragma once

#include <span>

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"

// What the client and the server tell each other of the places to gather in a village.

namespace Protocol::Outer::VillageCollect {

/// Something to gather, of which an area has up to ten places.
struct CollectPointData {
    std::int32_t PKeyCollect = 0;                     // `CollectionList`
    std::array<std::uint8_t, 10> AllCollectsCount{};  // by place: how often one can still gather
};
static_assert(PackedSize<CollectPointData> == 14);

struct VillageCollectInfo {
    std::int32_t PKeyDomain = 0;
    std::array<CollectPointData, 50> CollectPointDatas{};
    std::uint64_t CollectCount = 0;

    /// Those that the list holds.
    std::span<const CollectPointData> Points() const {
        return std::span(CollectPointDatas)
            .first(std::min<std::uint64_t>(CollectCount, CollectPointDatas.size()));
    }
};
static_assert(PackedSize<VillageCollectInfo> == 712);

struct N_CollectUpdate {
    std::int32_t PKeyDomainBlock = 0;  // the area
    std::int32_t PKeyCollect = 0;
    std::uint8_t CollectIndex = 0, RemainTimes = 0;
};
static_assert(PackedSize<N_CollectUpdate> == 10);

struct ProtocolVillageCollectModel {
    std::int32_t PKeyDomain = 0, PKeyCollect = 0;
    std::uint8_t TargetIndex = 0;
    std::int32_t PKeyTool = 0, PKeyItem = 0;
};
static_assert(PackedSize<ProtocolVillageCollectModel> == 17);

struct VillageCollectItemResult {
    eErrorId ErrorId{};
    std::int32_t PKeyDomain = 0, PKeyCollect = 0;
    std::uint8_t CollectItemIndex = 0;
    std::int32_t PKeyTool = 0, PKeyUseItem = 0;
    std::uint8_t CollectConsumeTime = 0;
    Bool8 IsSpirt;  // the place shows its own effect
};
static_assert(PackedSize<VillageCollectItemResult> == 23);

struct A_CollectItemGet {
    PktVariableHeader GotItemList;  // as many `ItemData`
};

// In another player's village

struct A_GuestCollectItem {
    std::uint32_t HostId = 0;
    VillageCollectItemResult Result;
};
static_assert(PackedSize<A_GuestCollectItem> == 27);

struct A_GuestCollectItemGet {
    PktVariableHeader GotItemList;  // as many `ItemData`
};

struct N_GuestCollectList {
    std::uint32_t HostId = 0;
    VillageCollectInfo Info;
};
static_assert(PackedSize<N_GuestCollectList> == 716);

struct N_GuestCollectUpdate {
    std::uint32_t HostId = 0;
    N_CollectUpdate CollectUpdate;
};
static_assert(PackedSize<N_GuestCollectUpdate> == 14);

struct A_GuestGetCollectList {
    eErrorId ErrorId{};
    std::uint32_t PlayerId = 0;
    std::int32_t CollectSeed = 0;
    std::uint64_t NextRefreshTime = 0;
};
static_assert(PackedSize<A_GuestGetCollectList> == 20);

}  // namespace Protocol::Outer::VillageCollect
