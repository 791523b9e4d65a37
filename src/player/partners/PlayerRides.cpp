// The player's rides on the road, and what is only rented.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/resources/BuffMaps.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerBuffs.h"
#include "protocol/TradeRules.h"
#include "session/TimeComponent.h"

using Protocol::eBigMapCaravanState;
using Protocol::eRentType;
using Protocol::eRideState;
using Protocol::Data::PartnerData;
using Protocol::Data::RentData;

// How far and how fast

namespace {

/// In thousandths.
std::int32_t BonusOf(eBuffType type) {
    // A buff that the player hasn't got adds 0, so callers can sum bonuses without asking first.
    const auto& buffs = PlayerData::Of<PlayerBuffs>();
    return buffs.CheckHaveBuffByServer(type) ? buffs.GetBuffValueOrg(type) : 0;
}

bool IsAtHome(const RideList& ride, std::int32_t terrain) {
    // A ride whose terrain list can't be read is at home nowhere.
    const auto terrains = ride.AdaptEnvirenment.GetArray<std::int32_t>();
    return terrains && std::ranges::find(*terrains, terrain) != terrains->end();
}

/// So many thousandths more, up to a limit.
float WithBonus(std::int32_t number, std::int32_t bonus, std::int32_t limit) {
    // `limit` is not the limit itself but the key of the game variable that holds it; the callers
    // pass 173 for distance and 172 for speed.
    return TradeRules::WithBonus(number, bonus, GameDataManager::GetVariableInteger(limit, 0));
}

}  // namespace

// Adds up the bonuses first and applies them once, so they don't multiply each other: 100
// thousandths for all rides and 50 for the terrain go in as 150. Without a terrain, or on one
// where the ride isn't at home, only the general bonus can count.
float PlayerPartners::GetRideDist(const RideList& rideData, bool withVip_HorseDistUp,
                                  std::int32_t terrainPkey) {
    std::int32_t bonus = withVip_HorseDistUp ? BonusOf(eBuffType::Buff_HorseDistUp) : 0;
    if (terrainPkey >= 1) {
        // The ride's list is compared by full keys, so the key is completed before both the search
        // and the buff lookup.
        const std::int32_t terrain = TableTool<MapAreaTerrain>::MakeFullID(terrainPkey);
        if (IsAtHome(rideData, terrain))
            if (const auto buff = TradeDistUpMap_TerrainPkey_BuffType.tryGetB(terrain, true))
                bonus += BonusOf(*buff);
    }
    return WithBonus(rideData.DistanceLimit, bonus, 173);
}

// Unlike the distance, the base value itself depends on the terrain: `TradeSpeed` at home or when
// no terrain is given, `UnfitSpeed` elsewhere. The general bonus applies to either of them, the
// terrain's bonus only at home. The key is compared as it comes, so it has to be a full one
// already.
float PlayerPartners::GetRideTradeSpeed(const RideList& rideData, bool withVip_HorseSpeedUp,
                                        std::int32_t terrainPkey, bool* haveAdaptEnvirenment) {
    const bool isAnywhere = terrainPkey < 1;
    const bool isAtHome = !isAnywhere && IsAtHome(rideData, terrainPkey);
    // Written on every call when asked for. It is false without a terrain, although the ride then
    // gets its full `TradeSpeed`.
    if (haveAdaptEnvirenment) *haveAdaptEnvirenment = isAtHome;
    std::int32_t bonus = withVip_HorseSpeedUp ? BonusOf(eBuffType::Buff_HorseSpeedUp) : 0;
    if (isAtHome) {
        if (const auto buff = TradeSpeedUpMap_TerrainPkey_BuffType.tryGetB(terrainPkey, false))
            bonus += BonusOf(*buff);
        else
            Log::Error("地形 pkey 沒有對應的 vip buff 類型：{}", terrainPkey);
    }
    return WithBonus(isAnywhere || isAtHome ? rideData.TradeSpeed : rideData.UnfitSpeed, bonus, 172);
}

// What they are doing

static std::optional<eRideState> StateOf(eBigMapCaravanState caravan) {
    // Several caravan states fall together: the way out, the way back and the way to a station are
    // all `TradingTrip`, and a finished trip is `Load` whether it succeeded or failed.
    switch (caravan) {
        case eBigMapCaravanState::Leave:
        case eBigMapCaravanState::Back:
        case eBigMapCaravanState::ToStay:
            return eRideState::TradingTrip;
        case eBigMapCaravanState::Success:
        case eBigMapCaravanState::Fail:
            return eRideState::Load;
        case eBigMapCaravanState::Idle:
            return eRideState::Stay;
    }
    Log::Error("例外的車隊狀態：{}", static_cast<int>(caravan));
    return std::nullopt;
}

bool PlayerPartners::TryCheckPlayerRideState(const PartnerData& playerRideData, eRideState& state) {
    // Set before any return, so the caller has the server's state even when the result is false.
    state = playerRideData.RideState();
    if (playerRideData.PartnerId == 0) return false;
    const auto* caravan =
        PlayerData::Of<PlayerCaravans>().TryGetPlayerCaravanDataByRideGroup(playerRideData.PartnerId);
    // Without a caravan the server's state stands and counts as known. With one, the caravan
    // overrides it: a caravan in `Back` gives `TradingTrip`, whatever the ride's own record says.
    if (!caravan) return true;
    const auto known = StateOf(caravan->MoveData.CaravanState);
    // An unknown caravan state keeps the server's value, and the false below tells the caller that
    // it is only a fallback.
    state = known.value_or(state);
    return known.has_value();
}

bool PlayerPartners::TryCheckPlayerRideState(std::int32_t rideGroup, eRideState& state) const {
    const auto ride = GetRideData(rideGroup);
    state = eRideState::Idle;
    // The call runs only for an owned ride and then overwrites `Idle`.
    return ride && TryCheckPlayerRideState(*ride, state);
}

PlayerPartners::RideUse PlayerPartners::CheckRideState(const PartnerData& playerRideData) {
    const auto& showing = PlayerData::Of<PartnerShowing>();
    const std::int32_t id = playerRideData.PartnerId;
    // `Stay` counts as trading too, as anything but `Idle` does. The other two flags come from
    // `PartnerShowing` and so include changes in the partner window that aren't sent yet.
    return {playerRideData.FixRideState() != eRideState::Idle, showing.CheckRideEquipedInUIPartner(id),
            showing.checkPartnerShowing(id)};
}

PlayerPartners::RideUse PlayerPartners::CheckRideState(std::int32_t rideGroup) const {
    const auto ride = GetRideData(rideGroup);
    // A ride that the player hasn't got is in no use at all: all three flags are false.
    return ride ? CheckRideState(*ride) : RideUse{};
}

std::vector<PartnerData> PlayerPartners::GetTradeRideDatas() const {
    std::vector<PartnerData> rides = GetPartnerDatas(PartnerType::Ride);
    // A ride at a station can be sent on, so `Stay` is kept beside `Idle`. This reads the ride's
    // own record and doesn't ask the caravans.
    std::erase_if(rides, [](const PartnerData& ride) {
        const eRideState state = ride.RideState();
        return state != eRideState::Idle && state != eRideState::Stay;
    });
    return rides;
}

// Rents

std::vector<RentData> PlayerPartners::RentDataList(eRentType type) const {
    std::vector<RentData> found;
    std::ranges::copy_if(rents, std::back_inserter(found),
                         [type](const RentData& rent) { return rent.Type == type; });
    return found;
}

void PlayerPartners::AddRentData(RentData rent) {
    // Removing first leaves one rent for each type and row, so a renewal replaces the old end time
    // instead of standing beside it.
    RemoveRentData(rent.Type, rent.PKey);
    // Rents are stored under half keys, and the searches shorten their argument in the same way.
    // An entry put into `rents` with a full key would not be found by them.
    rent.PKey = GameDataManager::HalfKey(rent.PKey);
    rents.push_back(rent);
}

void PlayerPartners::RemoveRentData(eRentType type, std::int32_t pkey) {
    std::erase_if(rents, [row = GameDataManager::HalfKey(pkey), type](const RentData& rent) {
        return rent.Type == type && rent.PKey == row;
    });
}

const RentData* PlayerPartners::TryGetRentData(eRentType type, std::int32_t pkey) const {
    // The result points into `rents` and is lost with the next `AddRentData`, `RemoveRentData` or
    // `ClearRentData`.
    for (const RentData& rent : rents)
        if (rent.Type == type && rent.PKey == GameDataManager::HalfKey(pkey)) return &rent;
    return nullptr;
}

std::uint64_t PlayerPartners::HaveRentData(eRentType type, std::int32_t pkey) const {
    const RentData* rent = TryGetRentData(type, pkey);
    return rent ? rent->ExpiredTime : 0;
}

bool PlayerPartners::CheckRentDataAvilable(std::uint64_t rentEndTime, std::uint64_t serverTime) {
    // An end of 0 means not rented and never runs, which fits what `HaveRentData` returns. The end
    // itself still counts: with an end of 1000, time 1000 is available and 1001 isn't. A
    // `serverTime` of 0 stands for now.
    return rentEndTime != 0 && rentEndTime >= (serverTime != 0 ? serverTime : TimeComponent::GetServerTime());
}

std::optional<PlayerPartners::RentState> PlayerPartners::CheckRentState(eRentType type, std::int32_t pkey,
                                                                        std::uint64_t serverTime) const {
    const RentData* rent = TryGetRentData(type, pkey);
    if (!rent) return std::nullopt;
    // Holds a copy of the rent, so it stays usable after the list changes, but `isTimeOut` is
    // fixed at the time of the call.
    return RentState{*rent, !CheckRentDataAvilable(rent->ExpiredTime, serverTime)};
}

bool PlayerPartners::IsRentOver(eRentType type, std::int32_t pkey) const {
    const auto state = CheckRentState(type, pkey);
    // What isn't rented isn't over either, so false doesn't mean that a rent runs.
    return state && state->isTimeOut;
}

// Goes through the ride rents in the order in which they were added and returns the first that
// still matters. An expired rent counts as long as its ride is trading, saddled or settled; one
// that has expired and is unused is passed over, and the search goes on.
std::optional<PlayerPartners::RentedRide> PlayerPartners::TryGetUsingRideRentData() const {
    for (const RentData& rent : RentDataList(eRentType::Ride)) {
        // The stored half key has to become a full `RideList` key again before the partner id can
        // be taken from it.
        const PartnerData* ride =
            TryGetPartnerData(PartnerData::GetPartnerId(TableTool<RideList>::MakeFullID(rent.PKey)));
        // A rent may be listed for a ride that isn't among the partners; there is no state to
        // report for it.
        if (!ride) continue;
        const RentedRide found{CheckRideState(*ride), rent, CheckRentDataAvilable(rent.ExpiredTime)};
        if (found.isAvilable || found.isTrading || found.isEquiped || found.isShowing) return found;
    }
    return std::nullopt;
}
