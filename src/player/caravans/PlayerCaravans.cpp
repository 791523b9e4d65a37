/*
 * Holds the player's caravans and the stations where they may stay. Whole lists or single caravans
 * come in through the setters, which store the records, set their badges, recount the resting
 * caravans and then raise an event, so listeners find everything up to date. Stations are kept by
 * cell, and a caravan's `StayGrid` is the key that joins the two. Collecting a reward checks the
 * stored record, sends a request and, once that is done, writes the caravan back through the same
 * setter.
 */
#include "player/caravans/PlayerCaravans.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerUnit.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/CaravanStayManager.h"
#include "player/items/ItemRoom.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerBuffs.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerCaravans);

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sStayUnitData;

/// Its result waits to be collected.
static bool IsBack(const sCaravanFullData& caravan) {
    const eBigMapCaravanState state = caravan.MoveData.CaravanState;
    return state == eBigMapCaravanState::Success || state == eBigMapCaravanState::Fail;
}

// Caravans

std::int32_t PlayerCaravans::maxCaravanCount() {
    // Without the buff it is 2, else 2 plus the buff's value. The 4 is a check for the log and no
    // cap: a value of 3 gives 5, which is reported and still returned.
    constexpr std::int32_t usual = 2, most = 4;
    const auto& buffs = PlayerData::Of<PlayerBuffs>();
    constexpr auto more = eBuffType::Buff_TradeTeamNum;
    if (!buffs.CheckHaveBuffByServer(more)) return usual;
    const std::int32_t count = usual + buffs.GetBuffValueOrg(more);
    if (count > most) Log::Error("可派出的商隊數量超出最大值！{} > {}", count, most);
    return count;
}

std::int32_t PlayerCaravans::getCaravanCount() const {
    // A record with partner 0 is a caravan not in use, so the result can be smaller than the list.
    return static_cast<std::int32_t>(std::ranges::count_if(
        m_playerCaravanFullDatas,
        [](const sCaravanFullData& caravan) { return caravan.MoveData.PartnerId != 0; }));
}

// Compares one field of `MoveData`, picked by a member pointer, and gives the first match. The
// result points into the caller's vector, so it doesn't outlive an assign or resize of that list.
template <class Value>
static const sCaravanFullData* Find(const std::vector<sCaravanFullData>& caravans,
                                    Value Protocol::Data::sCaravanMoveData::*field, std::int32_t value) {
    const auto found = std::ranges::find_if(
        caravans, [&](const sCaravanFullData& caravan) { return caravan.MoveData.*field == value; });
    return found == caravans.end() ? nullptr : &*found;
}

const sCaravanFullData* PlayerCaravans::TryGetPlayerCaravanDataByIndex(std::int32_t index) const {
    return Find(m_playerCaravanFullDatas, &Protocol::Data::sCaravanMoveData::Idx, index);
}
sCaravanFullData PlayerCaravans::GetPlayerCaravanDataByIndex(std::int32_t index) const {
    const auto* found = TryGetPlayerCaravanDataByIndex(index);
    return found ? *found : sCaravanFullData();
}

// Caravans not in use have a `PartnerId` of 0, so group 0 finds the first of those, if there is
// one.
const sCaravanFullData* PlayerCaravans::TryGetPlayerCaravanDataByRideGroup(std::int32_t group) const {
    return Find(m_playerCaravanFullDatas, &Protocol::Data::sCaravanMoveData::PartnerId, group);
}
sCaravanFullData PlayerCaravans::GetPlayerCaravanDataByRideGroup(std::int32_t group) const {
    const auto* found = TryGetPlayerCaravanDataByRideGroup(group);
    return found ? *found : sCaravanFullData();
}

bool PlayerCaravans::checkRideAtTimeoutTrade(std::int32_t partnerId) const {
    const auto* caravan = TryGetPlayerCaravanDataByRideGroup(partnerId);
    // A cell without a known station counts as closed too. A ride without a caravan gives false.
    return caravan && !checkCanStay(caravan->StayGrid);
}

bool PlayerCaravans::checkToGetTradeReward(std::int32_t partnerId) const {
    const auto* caravan = TryGetPlayerCaravanDataByRideGroup(partnerId);
    if (!PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(partnerId) || !caravan ||
        !IsBack(*caravan))
        return false;
    const auto rewards = RewardService::GetRewards(caravan->Reward, true, false);
    const auto isKnown = [](const Reward& reward) {
        return reward.RewardType != eRewardType::Item || reward.getItemListData();
    };
    // One item without list data stops the collecting before the room is even measured.
    if (!std::ranges::all_of(rewards, isKnown) || !ItemRoom::CheckStorageSizeEnought(rewards, true))
        return false;
    // What has become of the caravan is asked for later, and nobody unloads it again until then.
    const auto isHome = [index = caravan->MoveData.Idx](bool isDone, const auto&) {
        // The index was copied because `caravan` may point nowhere by the time the answer comes.
        // If the request fails, the record stays as it is, so the reward can be asked for again.
        if (isDone)
            PlayerData::Of<PlayerCaravans>().UpdatePlayerCaravanFullData(
                {.MoveData = {.Idx = index}, .StayGrid = PlayerData::Of<PlayerUnit>().Unit.Grid});
    };
    ZORProtocol::Request_Q_CaravanPluck(caravan->MoveData.Idx, {Forever(), isHome});
    return true;
}

static void ShowBadge(std::size_t slot, bool isLit) {
    RedPointMapTrade::SetStatusForCall(static_cast<std::int32_t>(slot), isLit);
}

void PlayerCaravans::SetPlayerCaravanFullDatas(std::span<const sCaravanFullData> datas) {
    // Needs the old length, so it has to run before the assign: when four caravans become two, the
    // badges of slots 2 and 3 go dark.
    for (std::size_t slot = datas.size(); slot < m_playerCaravanFullDatas.size(); ++slot)
        ShowBadge(slot, false);
    m_playerCaravanFullDatas.assign(datas.begin(), datas.end());
    for (std::size_t slot = 0; slot < datas.size(); ++slot) {
        // The place in the list overrides the number that came with the record, so a later lookup
        // by index ends at the same slot.
        m_playerCaravanFullDatas[slot].MoveData.Idx = static_cast<std::uint8_t>(slot);
        ShowBadge(slot, IsBack(datas[slot]));
    }
    UpdateGridUnitCount();
    ZOREvent::Raise(OnGetCaravanSucceed{});
}

void PlayerCaravans::UpdatePlayerCaravanFullData(const sCaravanFullData& data) {
    const std::uint8_t index = data.MoveData.Idx;
    const auto* known = TryGetPlayerCaravanDataByIndex(index);
    std::size_t slot = index;
    if (known) {
        // The distance from the start of the vector turns the pointer that was found into a slot.
        slot = static_cast<std::size_t>(known - m_playerCaravanFullDatas.data());
    } else {
        Log::Error("沒有找到對應的車隊做更新！{}", index);
        // A list of 2 that hears of index 3 grows to 4, with an empty record left in slot 2.
        if (m_playerCaravanFullDatas.size() <= slot) m_playerCaravanFullDatas.resize(slot + 1);
    }
    m_playerCaravanFullDatas[slot] = data;
    ShowBadge(index, IsBack(data));
    UpdateGridUnitCount();
    ZOREvent::Raise(OnCaravanUpdated{index});
}

void PlayerCaravans::UpdateGridUnitCount() {
    // Counted anew each time, so no caller has to know where a caravan stood before. Cells without
    // an idle caravan have no entry at all.
    m_gridUnitCount.clear();
    for (const sCaravanFullData& caravan : m_playerCaravanFullDatas)
        if (caravan.MoveData.CaravanState == eBigMapCaravanState::Idle) ++m_gridUnitCount[caravan.StayGrid];
}

void PlayerCaravans::AddSystemEvent() {
    constexpr std::uint8_t all = 255;
    const auto ask = [](RedPointResults results) {
        const bool knowsMap = PlayerData::Of<PlayerUnit>().MapId != 0;  // else it asks when the map opens
        if (!results.empty() && results[0] != 0 && knowsMap) ZORProtocol::Request_Q_QueryCaravan(all);
    };
    RedPointSystem::AddItemCallBack(SystemID::CaravanData, CBRedPointChanged(+ask), false);
}

// Stations

const sStayUnitData* PlayerCaravans::tryGetStayUnitData(std::uint32_t grid) const {
    const auto found = _stayUnitMap_grid_data.find(grid);
    return found == _stayUnitMap_grid_data.end() ? nullptr : &found->second;
}

// Ordered by cell, as the map is. Stations past their time are still among them until
// `checkStayUnitTimeOut` has dropped them.
std::vector<sStayUnitData> PlayerCaravans::getCanStayDatas() const {
    std::vector<sStayUnitData> datas;
    for (const auto& [grid, data] : _stayUnitMap_grid_data)
        datas.push_back(data);
    return datas;
}

bool PlayerCaravans::checkCanStay(const sStayUnitData& data, std::uint64_t serverTime) {
    // Server time is in milliseconds, `CloseTime` in seconds. With a `CloseTime` of 100, a station
    // is open at 99999 (99 < 100) and closed from 100000 on. A time of 0 stands for now.
    return (serverTime != 0 ? serverTime : TimeComponent::GetServerTime()) / 1000 < data.CloseTime;
}

bool PlayerCaravans::checkCanStay(std::uint32_t grid, std::uint64_t serverTime) const {
    const auto* station = tryGetStayUnitData(grid);
    return station && checkCanStay(*station, serverTime);
}

void PlayerCaravans::setCanStayUnitDatas(std::span<const sStayUnitData> stayUnitDatas) {
    _stayUnitMap_grid_data.clear();
    // If two records name the same cell, the later one wins.
    for (const sStayUnitData& data : stayUnitDatas)
        _stayUnitMap_grid_data[data.Grid] = data;
    // The watch may not exist; the stations are stored and announced all the same.
    if (auto* watch = CaravanStayManager::Instance())
        watch->checkToEnable(+[] { PlayerData::Of<PlayerCaravans>().checkStayUnitTimeOut(); });
    onStayDataUpdateEvent();
}

void PlayerCaravans::checkStayUnitTimeOut() {
    // Read once, so that all stations are judged by the same moment.
    const std::uint64_t now = TimeComponent::GetServerTime();
    const auto dropped = std::erase_if(_stayUnitMap_grid_data, [now](const auto& station) {
        const auto& [grid, data] = station;
        if (checkCanStay(data, now)) return false;
        Log::Error("發現過期的授權：{}, {} > {}", grid, now, data.CloseTime * 1000);
        return true;
    });
    // Raised once after the sweep, not for each station, so listeners see the finished map.
    if (dropped > 0) onStayDataUpdateEvent();
}
