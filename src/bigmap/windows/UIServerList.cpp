/*
 * Lists the regions that aren't locked and scrolls to the player's own. Open hands the list
 * nothing but ids; each row gets its id through OnServerItemScrollChanged and looks the region up
 * again in Show.
 */
#include "bigmap/windows/UIServerList.h"

#include <algorithm>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/windows/PlaceTexts.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"

COMPONENT(UIServerList);
COMPONENT(UIServerListItem);

void UIServerList::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, serverItemScroll, serverItemRect);
}

void UIServerList::Init() {
    serverItemScroll.SetUp(this, serverItemRect, &UIServerList::OnServerItemScrollChanged);
}

void UIServerList::Open() {
    std::vector<std::uint32_t> regions;
    for (const auto& [id, region] : BigMapRegion::Regions())
        if (!region.isLock) regions.push_back(id);
    std::ranges::reverse(regions);
    // Searched after the reversal, since the place must fit the order shown, and before the ids
    // are moved away. Regions 1, 2 and 3 with 2 locked give 3, 1, so home 1 is at place 1. A home
    // that isn't listed leaves the list at its top.
    const auto home = std::ranges::find(regions, PlayerData::Of<PlayerUnit>().MapId);
    const auto place = home == regions.end() ? 0 : home - regions.begin();
    serverItemScroll.Show(std::move(regions));
    serverItemScroll.JumpTo(static_cast<int>(place));
}

void UIServerListItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, nameText, newObj, repairObj, homeObj);
}

void UIServerListItem::Show(std::uint32_t id) {
    const BigMapRegion* region = BigMapRegion::FindRegion(id, true);
    // An unknown id leaves the row's texts and signs untouched.
    if (!region) return;
    nameText->SetText(PlaceTexts::Region(*region));
    newObj->SetActive(region->worldServerList.NewServer != 0);
    repairObj->SetActive(region->isRepair);
    homeObj->SetActive(id == PlayerData::Of<PlayerUnit>().MapId);
}
