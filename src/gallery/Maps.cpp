/*
 * Adds the window beside the small map, the offers in it and the local map to the gallery. Only
 * the offers need made-up data: ShowOffers opens no window but changes the shop's data and tells
 * of it by an event.
 */
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "hud/UIMapInfo.h"
#include "hud/map/UIMap.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "shop/DepositactiveData.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"

namespace {

void ShowOffers() {
    constexpr std::uint64_t minute = 60000;
    const std::uint64_t now = TimeComponent::GetServerTime();
    auto& shop = PlayerData::Of<DepositactiveData>();
    shop.DepositactiveCanUseStatus = true;
    // Replaces all packs by a single one. Its time lies 2 * 60000 = 120000 milliseconds after the
    // server's now, so each click starts the two minutes anew.
    shop.giftPacks = {{eInGameShopType::TriggerPack, 0, now + 2 * minute, true, {0, "Icon/gift_box"}}};
    RedPointMainUI::SetStatusForCall(MainUIType::IngameShop, true);
    // Raised last, so that listeners find the pack and the badge already set.
    ZOREvent::Raise(OnInitIngameshopUI{});
}

[[maybe_unused]] const bool added = [] {
    Gallery::Add("Village", "Beside the small map", [] { UIManager::OpenUI<UIMapInfo>(); });
    Gallery::Add("Village", "Offers beside it", &ShowOffers);
    Gallery::Add("Village", "Local map", [] { UIManager::OpenUI<UIMap>("Map/Village", 4.0f, true); });
    return true;
}();

}  // namespace
