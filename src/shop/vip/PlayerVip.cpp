/*
 * Keeps the player's VIP state and answers what it grants. Init indexes the VIP table by level,
 * and the buff checks read from that. Server answers arrive through the setters, which store the
 * new values before raising their event, so that listeners read the current state. A new level
 * also triggers requests for what depends on it and a fresh look at the badge.
 */
#include "shop/vip/PlayerVip.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/PlayerPart.h"
#include "player/PlayerRequests.h"
#include "session/TimeComponent.h"
#include "shop/vip/VipRequests.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerVip);

void PlayerVip::Init() {
    for (std::int32_t id = 1; id <= GameDataManager::GetTableSize<VipList>(); ++id) {
        const auto row = GameDataManager::GetData<VipList>(id, Key::Row);
        if (!row) continue;
        const auto level = static_cast<std::uint64_t>(row->VipLevel);
        // The first row of a level wins; a later one with the same level is logged and not stored.
        if (!vipData.emplace(level, *row).second)
            Log::Error("VipList {} has the level {} of an earlier row", row->Pkey, level);
        maxVip = std::max(maxVip, level);
    }
}

const VipList* PlayerVip::FindLevel(std::uint64_t vipLv) const {
    const auto found = vipData.find(vipLv);
    return found == vipData.end() ? nullptr : &found->second;
}

std::vector<std::int32_t> PlayerVip::_getNowVipBuff() const {
    const VipList* level = FindLevel(VIP());
    // A level without a row grants no buffs, so CheckHaveBuffByVipTable then answers false.
    return level ? ListOf<std::int32_t>(level->BuffDataId) : std::vector<std::int32_t>();
}

bool PlayerVip::CheckHaveBuffByVipTable(std::int32_t type) const {
    return std::ranges::any_of(_getNowVipBuff(), [=](std::int32_t key) {
        const auto buff = GameDataManager::GetData<BuffList>(key, Key::Full, false);
        return buff && buff->Type == type;
    });
}

bool PlayerVip::CanRewardVipPoint() const {
    // The stored time itself does not count yet: with 1000 stored, the answer turns true at 1001.
    return TimeComponent::GetServerTimestamp() > _vipInfo.canRewardVipPointTime;
}
bool PlayerVip::CanRewardDaily() const {
    return TimeComponent::GetServerTimestamp() > _vipInfo.canRewardDailyTime;
}

void PlayerVip::UpdateBadge() const {
    bool isLit = CanRewardDaily() || (CheckVipCanAddPoint() && CanRewardVipPoint());
    // One unbought gift at or below the player's level is enough to light the badge. At VIP 3 the
    // levels 0 to 3 are checked, and 63 is the highest one looked at.
    for (std::uint32_t level = 0; level <= std::min(VIP(), 63u); ++level)
        isLit = isLit || !VipBuyGiftPurchased(level);
    RedPointMainUI::SetStatusForCall(MainUIType::Vip, isLit);
}
/// A new day brings something without a word from the server.
static const RegEvent newHour(+[](const OnHour&) { PlayerData::Of<PlayerVip>().UpdateBadge(); });

void PlayerVip::VipInfoUpdate() {
    ZORProtocol::Vip_Q_Information();
}

void PlayerVip::SetVipInfo(const N_Information& info) {
    // The old level is taken in the same step that stores the new data, as it is needed for the
    // comparison below.
    const std::uint32_t before = std::exchange(_vipInfo, info).vip;
    const bool isFirst = !std::exchange(_isFirstSync, true);
    ZOREvent::Raise(OnVipChanged{});
    if (isFirst) ZORProtocol::Buff_Q_BuffInfo();
    // The first answer asks for action points only if the level differs from the initial one; each
    // later answer asks regardless.
    if (!isFirst || info.vip != before) ZORProtocol::Q_QueryActionPt();
    UpdateBadge();
}

void PlayerVip::SetVip(std::uint32_t vip) {
    _vipInfo.vip = vip;
    ZOREvent::Raise(OnVipChanged{});
    ZORProtocol::Buff_Q_BuffInfo();
    ZORProtocol::Q_QueryActionPt();
    UpdateBadge();
}

void PlayerVip::SetVipPoint(std::uint32_t vippoint) {
    _vipInfo.vipPoint = vippoint;
    ZOREvent::Raise(OnVipPointChanged{});
}
