/*
 * Keeps a use count for each kind of advert in the table. The records come from the table with a
 * count of 0, and the counts are then set from outside; a new advert day builds them again and
 * asks the server.
 */
#include "shop/PlayerAds.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

namespace {

void BeginDay(const OnFixedEvent& begun) {
    if (begun.Type != Protocol::eFixedEvent::Ad) return;
    // Records first: a count for a type without one would be dropped.
    PlayerData::Of<PlayerAds>().ResetAdMob();
    ZORProtocol::Request_Q_Ad();
}

const RegEvent listeners[] = {&BeginDay};

}  // namespace

const AdMobData* PlayerAds::GetAdMobData(eAdType type) const {
    const auto found = _adMobDataDict.find(type);
    return found == _adMobDataDict.end() ? nullptr : &found->second;
}

void PlayerAds::ResetAdMob() {
    _adMobDataDict.clear();
    GameDataManager::LoopTable<AdSettingList>([this](const AdSettingList& row) {
        // The type is taken from the row's key by HalfKey, so a row with the same half replaces
        // the earlier record.
        _adMobDataDict[static_cast<eAdType>(GameDataManager::HalfKey(row.Pkey))] = {row.Pkey, 0};
    });
}

void PlayerAds::ReSetAdMobCount() {
    for (auto& [type, advert] : _adMobDataDict)
        advert.UseCount = 0;
}

void PlayerAds::UpdateTargetAdModCount(eAdType targetType, std::uint32_t newCount) {
    const auto found = _adMobDataDict.find(targetType);
    if (found != _adMobDataDict.end()) found->second.UseCount = newCount;
}

void ZORProtocol::Request_Q_Ad() {
    Log::Info("Request_Q_Ad");
    Send(Protocol::Outer::Information::ePacketId::Q_Ad);
}
