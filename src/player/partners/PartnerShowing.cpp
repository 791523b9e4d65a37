/*
 * Keeps two layers: the set of settled partners that the server reports, and the window's changes
 * on top of it. Reads ask the changes first and fall back to the set, so the window shows its own
 * choices before they are sent. `initPartnerShowCache` starts a round by emptying the changes and
 * noting the saddled ride; `dropUnchanged` leaves only what differs from the server's set.
 */
#include "player/partners/PartnerShowing.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"

PLAYER_PART(PartnerShowing);

using Protocol::ePartnerUpdate;
using Protocol::Data::ColonizerData;

static std::int32_t Saddled() {
    return PlayerData::Of<PlayerProfile>().looks.Avatar.RidePartnerId;
}

void PartnerShowing::initPartnerShowingDatas(std::span<const ColonizerData> datas) {
    _partnerShowing.clear();
    if (datas.empty()) return;
    for (const ColonizerData& data : datas)
        _partnerShowing.insert(data.PartnerId);
    OnUpdatePartnerShowingEvent();
}

void PartnerShowing::updatePartnerShowingData(ePartnerUpdate type, const ColonizerData& data) {
    if (type == ePartnerUpdate::Add)
        _partnerShowing.insert(data.PartnerId);
    else if (type == ePartnerUpdate::Del)
        _partnerShowing.erase(data.PartnerId);
    else
        return Log::Error("例外的夥伴入駐更新狀態：{}", static_cast<std::uint32_t>(type));
    OnUpdatePartnerShowingEvent();
}

bool PartnerShowing::checkPartnerShowing(std::int32_t partnerId) const {
    const auto change =
        std::ranges::find(partnerShowCache, partnerId, [](const auto& one) { return one.first; });
    return change == partnerShowCache.end() ? _partnerShowing.contains(partnerId) : change->second;
}

int PartnerShowing::partnerShowingCount() const {
    int count = static_cast<int>(_partnerShowing.size());
    // Each change counts only by its difference from the server's set. With 1 and 2 settled, 2 set
    // to leave and 3 to settle, this is 2 - 1 + 1 = 2; a change that repeats the server's state
    // adds 0.
    for (const auto& [partner, shows] : partnerShowCache)
        count += static_cast<int>(shows) - static_cast<int>(_partnerShowing.contains(partner));
    return count;
}

void PartnerShowing::initPartnerShowCache() {
    partnerShowCache.clear();
    // Filling the optional, even with 0, is what lets `SetCacheRidePartner` take effect until it
    // is reset.
    _cacheRidePartner = Saddled();
}

void PartnerShowing::addPartnerShowCache(std::int32_t partnerId, bool show) {
    const auto change =
        std::ranges::find(partnerShowCache, partnerId, [](const auto& one) { return one.first; });
    // A partner changed again keeps its place in the order and has one entry, so only the last
    // choice remains.
    if (change == partnerShowCache.end())
        partnerShowCache.emplace_back(partnerId, show);
    else
        change->second = show;
}

std::int32_t PartnerShowing::CacheRidePartner() const {
    return _cacheRidePartner ? *_cacheRidePartner : Saddled();
}

void PartnerShowing::SetCacheRidePartner(std::int32_t partnerId) {
    if (!_cacheRidePartner) return;
    _cacheRidePartner = partnerId;
    OnChangeCacheRidePartnerEvent();
}

void PartnerShowing::dropUnchanged() {
    // Compares with the server's set itself: `checkPartnerShowing` would read the change back from
    // the cache and find all of them unchanged.
    std::erase_if(partnerShowCache, [this](const auto& change) {
        return change.second == _partnerShowing.contains(change.first);
    });
}
