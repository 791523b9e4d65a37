/*
 * Holds the table of VIP levels and the player's own standing, and tells the rest of the game when
 * that changes. Init fills the table; the setters store first and raise their event afterwards, so
 * listeners already read the new values. A new level also has the server asked for buffs and
 * action points.
 */
#include "shop/PlayerVip.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerRequests.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

void PlayerVip::Init() {
    for (std::int32_t id = 1; id <= GameDataManager::GetTableSize<VipList>(); ++id) {
        const auto row = GameDataManager::GetData<VipList>(id, Key::Row);
        if (!row) continue;
        const auto level = static_cast<std::uint64_t>(row->VipLevel);
        // emplace keeps the first row of a level; a second is only logged.
        if (!vipData.emplace(level, *row).second)
            Log::Error("VipList {} has the level {} of an earlier row", row->Pkey, level);
        maxVip = std::max(maxVip, level);
    }
}

void PlayerVip::VipInfoUpdate() {
    Log::Info("Vip_Q_Information");
    ZORProtocol::Send(Protocol::Outer::VipInfo::ePacketId::Q_Information);
}

void PlayerVip::SetVipInfo(const N_Information& info) {
    const std::uint32_t before = std::exchange(_vipInfo, info).vip;
    // The flag's old value tells whether an information came before; from here on it is true.
    const bool isFirst = !std::exchange(_isFirstSync, true);
    ZOREvent::Raise(OnVipChanged{});
    if (isFirst) ZORProtocol::Buff_Q_BuffInfo();
    if (!isFirst || info.vip != before) ZORProtocol::Q_QueryActionPt();
}

void PlayerVip::SetVip(std::uint32_t vip) {
    _vipInfo.vip = vip;
    ZOREvent::Raise(OnVipChanged{});
    ZORProtocol::Buff_Q_BuffInfo();
    ZORProtocol::Q_QueryActionPt();
}

void PlayerVip::SetVipPoint(std::uint32_t vippoint) {
    _vipInfo.vipPoint = vippoint;
    ZOREvent::Raise(OnVipPointChanged{});
}
