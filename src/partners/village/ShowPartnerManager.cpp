/*
 * Decides which settled partners stroll through the village, ten at most. _setShowPartnerData
 * lists all who have settled, _showingPartners maps those in the world to their creature's key,
 * and _lastShowingPartnerId marks where the round goes on. Server changes come in through
 * setShowPartner; while places are free, Update calls showNextPartner at intervals and brings out
 * one at a time. Entities are made by PartnerEntity::ShowPartner, which may find no place, so a
 * later step tries again.
 */
#include "partners/village/ShowPartnerManager.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "partners/village/PartnerEntity.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "world/entities/Inhabitants.h"

COMPONENT(ShowPartnerManager);

/// It can't stroll at home while it is out trading.
static bool IsAway(std::int32_t partnerId) {
    // In somebody else's village the state of the player's own partners has no bearing on who is
    // shown.
    if (!CacheLoginData::IsSelfVillage()) return false;
    const auto* own = PlayerData::Of<PlayerPartners>().TryGetPartnerData(partnerId);
    return own && own->FixRideState() >= Protocol::eRideState::Stay;
}

bool ShowPartnerManager::showingMaxCount() const {
    constexpr std::size_t most = 10;
    // With 3 settled the village is full at 3, with 14 at 10. With none it counts as full, so
    // Update is switched off.
    return _showingPartners.size() >= std::min(_setShowPartnerData.size(), most);
}

void ShowPartnerManager::InitShowPartners(std::span<const ColonizerData> datas) {
    if (datas.empty()) return;
    for (const ColonizerData& data : datas)
        setShowPartner(ePartnerUpdate::Add, data, false);
    // The loop only fills the list. The first partner appears after one interval, and the others
    // follow through Update.
    _first = CallLater(this, AutoCheckShowSec, [this] { showNextPartner(false); });
}

void ShowPartnerManager::setShowPartner(ePartnerUpdate type, const ColonizerData& data,
                                        bool autoCheckShowNext) {
    const auto listed = std::ranges::find(_setShowPartnerData, data.PartnerId, &ColonizerData::PartnerId);
    const bool isListed = listed != _setShowPartnerData.end();
    if (type != ePartnerUpdate::Add && type != ePartnerUpdate::Del)
        return Log::Error("例外的夥伴展示更新類型：{}", static_cast<std::uint32_t>(type));
    if (type == ePartnerUpdate::Del && !isListed) return;
    // Add also takes out an old entry first, so nobody is listed twice, and renewed data go to the
    // end of the list.
    if (isListed) {
        // Done before the erase, since the index and the neighbours count in the old list.
        if (_lastShowingPartnerId == data.PartnerId)
            StepBackFrom(static_cast<std::size_t>(listed - _setShowPartnerData.begin()));
        hidePartner(data.PartnerId);
        _setShowPartnerData.erase(listed);
    }
    if (type == ePartnerUpdate::Add) _setShowPartnerData.push_back(data);
    if (autoCheckShowNext) showNextPartner(true);
}

void ShowPartnerManager::StepBackFrom(std::size_t index) {
    const std::size_t count = _setShowPartnerData.size();
    // Goes back one place and wraps around. In 4, 7, 9 without 4, index 0 gives (0 + 3 - 1) % 3 =
    // 2, so 9 is the mark and 7 comes next. Adding count first keeps the unsigned index from
    // falling below zero.
    _lastShowingPartnerId = count >= 2 ? _setShowPartnerData[(index + count - 1) % count].PartnerId : nobody;
}

void ShowPartnerManager::showNextPartner(bool toMaxCount) {
    if (!showingMaxCount()) showPartners(toMaxCount);
    // Runs Update only while a place is free, which includes the case that the attempt just made
    // has failed.
    SetOn(!showingMaxCount());
}

void ShowPartnerManager::showPartners(bool toMaxCount) {
    const auto last =
        std::ranges::find(_setShowPartnerData, _lastShowingPartnerId, &ColonizerData::PartnerId);
    // A copy is turned, so the list keeps its order. With 4, 7, 9 and 7 shown last, the round is
    // 9, 4, 7; without a known mark it starts at the front.
    std::vector<ColonizerData> order = _setShowPartnerData;
    if (last != _setShowPartnerData.end())
        std::ranges::rotate(order, order.begin() + (last - _setShowPartnerData.begin()) + 1);
    for (const ColonizerData& partner : order) {
        if (_showingPartners.contains(partner.PartnerId) || IsAway(partner.PartnerId)) continue;
        const auto creature = GameDataManager::GetData<BiologyList>(partner.PKeyBiology, Key::Full, false);
        if (!creature) {
            Log::Error("要展示的夥伴沒有對應的 BiologyList 資料：{}", partner.PKeyBiology);
            continue;
        }
        // Ends the round instead of trying the others. The mark hasn't moved, so the same partner
        // has its turn again.
        if (!PartnerEntity::ShowPartner(*creature)) return;  // the next step tries it again
        _showingPartners[partner.PartnerId] = creature->Pkey;
        _lastShowingPartnerId = partner.PartnerId;
        // On a timer step one is enough; after a change from the server the free places are filled
        // at once.
        if (!toMaxCount || showingMaxCount()) return;
    }
}

void ShowPartnerManager::hidePartner(std::int32_t partnerId) {
    const auto showing = _showingPartners.find(partnerId);
    if (showing == _showingPartners.end()) return;
    // Copied, because erasing the entry makes the iterator invalid.
    const std::int32_t creature = showing->second;
    _showingPartners.erase(showing);
    BlockEntity* entity = Inhabitants::partners ? Inhabitants::partners->FindEntity(creature) : nullptr;
    if (!entity) return;
    // It leaves the registry before it walks off, so a new entity can take the same key meanwhile.
    // The false matters, as the entity is still used on the next line; ShowPartner passes true for
    // one that failed.
    Inhabitants::partners->RemoveEntity(creature, false);
    entity->UnShowRide();
}

void ShowPartnerManager::clear() {
    // Cancelled first, or the delayed start could still fire after the village has been emptied.
    _first.Cancel();
    // Passes a copy, as setShowPartner erases the very element while holding a reference to its
    // argument. Each one goes through hidePartner and so walks off.
    while (!_setShowPartnerData.empty())
        setShowPartner(ePartnerUpdate::Del, ColonizerData(_setShowPartnerData.front()), false);
    SetOn(false);
}

void ShowPartnerManager::Update() {
    _checkShowTimer += Clock::Delta();
    if (_checkShowTimer < AutoCheckShowSec) return;
    _checkShowTimer = 0;
    showNextPartner(false);
}
