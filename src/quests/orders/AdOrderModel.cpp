/*
 * Builds the advert order from table variables and keeps its rest in the device's settings. The
 * status is derived from the server time and the stored end, so it has to be renewed after either
 * moves; OrderStatus does this on each call that passes the advert check.
 */
#include "quests/orders/AdOrderModel.h"

#include <algorithm>

#include "buying/adverts/PlayerAds.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "session/TimeComponent.h"

namespace {

/// Each player on this device has a rest of their own.
std::string SettingsKey_AdOrderCooldownEndTime() {
    // The id is part of the key, so the model has to be built after the player is known.
    const std::uint32_t player = OwnId();
    if (player == 0) Log::Error("太早要廣告訂單資料，還沒有 PlayerID！");
    return fmt::format("{}_AdOrderCooldownEndTime", player);
}

}  // namespace

AdOrderModel::AdOrderModel()
    : _adSetting(GameDataManager::GetData<AdSettingList>(AdOrderPkey, Key::Full)), _orderList(OrderList{}) {
    constexpr std::int32_t quality = 182, creature = 180, anna = 25001001, description = 1800336;
    _orderList->OrderQuality = GameDataManager::GetVariableInteger(quality, 0);
    _orderList->BiologyId = GameDataManager::GetVariableInteger(creature, anna);
    _orderList->OrderDescId = description;
    const auto kept = NumberIn<std::uint64_t>(Settings::GetText(SettingsKey_AdOrderCooldownEndTime()));
    // No rest can outlast one that begins now. With a rest of 600 seconds at time 1000000, the
    // limit is 1600000, and a stored 9000000 is cut to it; a missing number counts as 0, no rest.
    _gaveUpCooldown = std::min(kept.value_or(0), EndOfRest());  // the clock may have been put back since
    renewStatus();
}

void AdOrderModel::renewStatus() const {
    if (!_adSetting)
        _orderStatus = eOrderStatus::None;
    else
        _orderStatus =
            TimeComponent::GetServerTime() < _gaveUpCooldown ? eOrderStatus::Cooldown : eOrderStatus::Active;
}

eOrderStatus AdOrderModel::OrderStatus() const {
    // This leaves early without renewing, so lastStatus() keeps its former value.
    if (!PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::Order)) return eOrderStatus::None;
    renewStatus();
    return _orderStatus;
}

std::vector<Reward> AdOrderModel::recordRewards() const {
    if (!_recordRewards)
        _recordRewards =
            _adSetting ? RewardService::GetRewards(_adSetting->RewardId, true, false) : std::vector<Reward>();
    return *_recordRewards;
}

std::uint64_t AdOrderModel::EndOfRest() {
    constexpr std::int32_t restInSeconds = 186;
    // Widened before the multiplication, so that the milliseconds don't overflow 32 bits.
    const auto rest = static_cast<std::uint64_t>(GameDataManager::GetVariableInteger(restInSeconds, 0));
    return TimeComponent::GetServerTime() + rest * 1000;
}

void AdOrderModel::SetGaveUpCooldown(std::uint64_t end) {
    _gaveUpCooldown = end;
    Settings::SetText(SettingsKey_AdOrderCooldownEndTime(), std::to_string(end));
    Settings::Write();
    renewStatus();
}
