#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"
#include "protocol/enums/BigMapUnitType.h"

// The big map: what stands on it, its regions and the player's bookmarks. A grid is a cell of a region
// (`protocol/BigMapGrid.h`), MapId a row of `WorldServerList`.

namespace Protocol::Data {

/// What stands on a cell.
struct sDynUnitData {
    std::uint32_t Grid = 0;
    eBigMapUnitType Type{};
    /// Dungeon: full key of its `DungeonList` row. Trade and DynTrade: row id in `TradeBaseList`. Village:
    /// full key of its `PlayerFarmVillageSkin` row.
    std::int32_t Param_1 = 0;
    std::int32_t Param_2 = 0;  // Village: the owner
    std::int32_t Param_3 = 0;  // Village: its id
};
static_assert(PackedSize<sDynUnitData> == 17);

struct sBookMarkData {
    std::uint8_t Idx = 0;    // slot, 0 to 19
    std::uint32_t Grid = 0;  // in the player's own region
    std::uint8_t Type = 0;   // kind that the player chose, from 1 on; 0: the slot is empty
    FixedText<Constant::cBigMapMaxBookMarkMemoSize> Memo;
};
static_assert(PackedSize<sBookMarkData> == 26);

}  // namespace Protocol::Data

namespace Protocol::Outer::BigMap {

/// The player's own village.
struct A_QuerySelf {
    eErrorId Res{};
    std::uint32_t MapId = 0;  // 0 while it has no place on the map
    Data::sDynUnitData Data;
    std::uint8_t TransNum = 0;  // teleports of caravans that are left today
    std::uint8_t InfoNum = 0;   // trade informations that are left today
};
static_assert(PackedSize<A_QuerySelf> == 27);

struct Q_QueryView {
    std::uint32_t MapId = 0;
    eBigMapViewScale Scale{};
    std::uint32_t Center = 0;
};
static_assert(PackedSize<Q_QueryView> == 9);

/// Units follow. `A_Search` is the same.
struct A_QueryView {
    std::uint32_t MapId = 0;
    PktVariableHeader Data;
};
static_assert(PackedSize<A_QueryView> == 8);
using A_Search = A_QueryView;

/// Something follows: areas that are open now (`N_UnlockArea`), words of 64 locks (`A_QueryLockArea`),
/// bookmarks
/// (`A_QueryBookMark`), strongholds whose offer is known (`A_QueryLimit`).
struct ResultList {
    eErrorId Res{};
    PktVariableHeader Data;
};
static_assert(PackedSize<ResultList> == 8);

/// The player's village has been given its place.
struct N_BigMapOpen {
    eErrorId Result{};
    std::uint32_t MapId = 0;
    std::uint32_t Grid = 0;
};
static_assert(PackedSize<N_BigMapOpen> == 12);

enum class eMapStatus : std::uint8_t { Closed, Open, Repair };

struct A_QueryWorldList {
    eErrorId Res{};
    std::uint16_t MapCount = 0;
    std::array<std::uint32_t, Constant::cMaxWorldListCount> MapId{};
    std::array<eMapStatus, Constant::cMaxWorldListCount> MapStatus{};
};
static_assert(PackedSize<A_QueryWorldList> == 1006);

}  // namespace Protocol::Outer::BigMap
