/*
 * Shows what can be done with one cell of the big map. Open stores the place, fills the pages and
 * starts on the first; BtnClick_Check leads to the second once all caravans are home, and
 * BtnClick_Move has the cost checked before it asks for the move. The place and costItem are
 * shared by these steps, and Init has to set the item's id before Open displays it.
 */
#include "bigmap/windows/UIPlaceInfor.h"

#include <cmath>
#include <cstdlib>

#include "bigmap/BlockImage.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/PlaceTexts.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "data/GameDataManager.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "protocol/BigMapGrid.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/UIHint.h"
#include "ui/widgets/UIConsumeItem.h"

COMPONENT(UIPlaceInfor);

void UIPlaceInfor::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rootRect, infoObj, coordText, checkButton, infoText, itemIcon);
    BIND_HANDLERS(bind, BtnClick_Check, BtnClick_Move, BtnClick_Bookmark);
}

void UIPlaceInfor::Init() {
    constexpr std::int32_t movingCart = 95;
    costItem.pkey = GameDataManager::GetVariableInteger(movingCart, 0);
}

/// The cell is marked as long as the window tells about it.
void UIPlaceInfor::UnregisterEvent() {
    BigMapView::HideMarks();
}

void UIPlaceInfor::Open(Vector3 place) {
    position = place;
    ShowPage(0);
    const std::string coordinates = PlaceTexts::Coordinates(position);
    for (const auto& text : coordText)
        text->SetText(coordinates);
    itemIcon->DisplayItem(costItem);
    const bool isFree = IsFree(position);
    infoText->object->SetActive(!isFree);
    checkButton[0]->SetActive(isFree);
    UIMapStronghold::UpdateRect(*rootRect, position);
}

// Turns on one page and turns off the others, so the pages never overlap.
void UIPlaceInfor::ShowPage(std::size_t page) {
    for (std::size_t i = 0; i < infoObj.size(); ++i)
        infoObj[i]->SetActive(i == page);
}

// Ground first, then strongholds, then other units; one objection is enough. While the areas or
// units don't exist, no cell counts as free.
bool UIPlaceInfor::IsFree(Vector3 place) {
    constexpr float beside = 1.25f;
    const BigMapAreas* areas = BigMapAreas::instance();
    BigMapUnits* units = BigMapUnits::instance();
    if (!areas || !units) return false;
    const std::uint32_t grid = BigMapRegion::UnitPosToGrid(place);
    const auto x = static_cast<float>(BigMapGrid::XOf(grid)), z = static_cast<float>(BigMapGrid::ZOf(grid));
    if (!areas->blockImage().CheckOk(x, z)) return false;
    if (BigMapRegion::strongholdPositions.contains(grid)) return false;
    // Counts steps along the two axes between whole cells, and fewer than two is too near. From
    // (10.5, 20.5), a unit at (11.5, 20.5) is 1 away and blocks the cell, while one at (11.5,
    // 21.5) is 1 + 1 = 2 away and doesn't.
    const auto isTooNear = [place](const BlockEntity& unit) {
        const Vector3 other = unit.position();
        const auto apart = [](float a, float b) {
            return std::abs(static_cast<int>(a) - static_cast<int>(b));
        };
        return static_cast<const BigMapEntity&>(unit).isUsed &&
               apart(place.x, other.x) + apart(place.z, other.z) < 2;
    };
    // The radius only has to be wide enough to reach the neighbours; isTooNear decides about each
    // unit found.
    return !units->FindEntity(place, units->entityRadiusMax() + beside, isTooNear);
}

// Buttons

/// No caravan may be elsewhere.
void UIPlaceInfor::BtnClick_Check() {
    constexpr std::int32_t notNow = 1810520, callThemHome = 1810521;
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    for (const auto& caravan : PlayerData::Of<PlayerCaravans>().GetPlayerCaravanFullDatas()) {
        if (caravan.MoveData.PartnerId == 0) continue;
        // Idle alone isn't enough: a caravan that rests on another cell than the village's is
        // still away. Without a village none is at home, so the first one with a partner ends the
        // attempt and closes the window.
        const bool isAtHome = caravan.MoveData.CaravanState == Protocol::eBigMapCaravanState::Idle &&
                              village && caravan.StayGrid == village->SelfUnit.Grid;
        if (isAtHome) continue;
        UIHint::ShowHint(HintType::Yes, notNow, callThemHome);
        return Close();
    }
    ShowPage(1);
}

/// The window stays until all is paid for.
void UIPlaceInfor::BtnClick_Move() {
    BigMapUnits* units = BigMapUnits::instance();
    // The cell is worked out now and kept by value, so the move goes to the cell shown at the
    // click, and the callback reads nothing from this window.
    const auto move = [units, grid = BigMapRegion::UnitPosToGrid(position)] {
        units->Q_MoveTo(grid);
        UIManager::CloseUI<UIPlaceInfor>();
    };
    if (units) CheckItemCostUtility::Check(costItem.pkey, costItem.count, true, true, {units, move});
}

void UIPlaceInfor::BtnClick_Bookmark() {
    Close();
    UIAddBookmark::Ask(position);
}
