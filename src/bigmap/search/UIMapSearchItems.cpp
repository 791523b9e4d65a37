/*
 * Fills the rows of the map search lists and carries taps on them back to the search window. Each
 * Reset copies what its row needs out of a Place, and the rows for stations, dungeons and kept
 * cells pass position, mark and callback to ShowAt in their common base. A tap then looks the
 * window up through UIManager and calls UpdateSelect with the stored position, so a row must have
 * been filled before a tap on it means anything.
 */
#include "bigmap/search/UIMapSearchItems.h"

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/windows/PlaceTexts.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMapSearchAreaItem);
COMPONENT(UIMapSearchStationItem);
COMPONENT(UIMapSearchProductItem);
COMPONENT(UIMapSearchDungeonItem);
COMPONENT(UIMapSearchBookmarkItem);

void UIMapSearchAreaItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, text, home);
    BIND_HANDLERS(bind, BtnClick_Choose);
}

void UIMapSearchAreaItem::BtnClick_Choose() {
    // The window is looked up at each tap, and without one the tap does nothing.
    if (UIMapSearch* search = UIManager::GetUI<UIMapSearch>()) search->ResetArea(group);
}

void MapSearchItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, selectToggle);
    BIND_HANDLERS(bind, OnToggle);
}

void MapSearchItem::ShowAt(Vector3 place, bool isChosen, Callback<void()> finish) {
    position = place;
    // A row filled without a callback gets an empty one here, which also drops what an earlier
    // place left behind.
    actionFinish = std::move(finish);
    // Set quietly, because marking a row while the list is being filled must not count as a tap
    // and start a flight.
    selectToggle->SetValueQuietly(isChosen);
}

/// Also for the one that is chosen already: the player has moved on meanwhile.
void MapSearchItem::OnToggle(bool) {
    // The callback is passed as a copy and stays in the row, so a second tap on the same place has
    // it again.
    if (UIMapSearch* search = UIManager::GetUI<UIMapSearch>()) search->UpdateSelect(position, actionFinish);
}

// Markets, inns and towns

void UIMapSearchStationItem::Bind(Binder& bind) {
    // The base binds the toggle that ShowAt writes to, so each row has to call it besides binding
    // its own fields.
    MapSearchItem::Bind(bind);
    BIND_FIELDS(bind, nameText, lvText, distanceText, landText, stayNumberText, stayObject);
}

void UIMapSearchStationItem::Reset(const Place& place, bool isChosen, Callback<void()> finish) {
    ShowAt(place.position, isChosen, std::move(finish));
    distanceText->SetText(PlaceTexts::Distance(place.position));
    landText->SetText(PlaceTexts::Land(place.position));  // several travelling markets have the same name
    nameText->SetText(StringReader::GetString(place.tradeBaseList.Tradebasetitle));
    lvText->SetText(StringReader::GetLevel(place.tradeBaseList.EnterLevel));
    const auto& resting = PlayerData::Of<PlayerCaravans>().gridUnitCount();
    const auto here = resting.find(BigMapRegion::UnitPosToGrid(place.position));
    // Caravans are counted by grid, and a grid without an entry counts as 0. With two resting
    // there the badge shows 2; with none it is hidden.
    const std::uint32_t count = here == resting.end() ? 0 : here->second;
    stayObject->SetActive(count > 0);
    stayNumberText->SetText(std::to_string(count));
}

// Dungeons

void UIMapSearchProductItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, autoRawImage, tipOperate);
}

void UIMapSearchProductItem::Show(std::int32_t key) {
    // Key 0 stands for an empty slot and is not looked up. A key without an item row hides the
    // slot just the same.
    const auto item = key != 0 ? GameDataManager::GetData<Itemlist>(key, Key::Full) : std::nullopt;
    object->SetActive(item.has_value());
    if (!item) return;
    IconManager::GetRawImageIcon(autoRawImage, item->ItemIcon._String());
    tipOperate->UpdateTipItemData(TipType::Text_ItemPKey, item->Pkey);
}

void UIMapSearchDungeonItem::Bind(Binder& bind) {
    MapSearchItem::Bind(bind);
    BIND_FIELDS(bind, nameText, productItems);
}

void UIMapSearchDungeonItem::Reset(const Place& place, bool isChosen) {
    ShowAt(place.position, isChosen);
    nameText->SetText(StringReader::GetString(place.dungeonList.SceneDescId));
    const auto things = ListOf<std::int32_t>(place.dungeonList.ItemId);
    // The number of slots is fixed by the layout. With five slots and three things, the last two
    // get 0 and hide; things beyond the last slot are not shown.
    for (std::size_t i = 0; i < productItems.size(); ++i)
        productItems[i]->Show(i < things.size() ? things[i] : 0);
}

// Kept cells

void UIMapSearchBookmarkItem::Bind(Binder& bind) {
    MapSearchItem::Bind(bind);
    BIND_FIELDS(bind, memoText, gridText, typeImage);
    BIND_HANDLERS(bind, BtnClick_Del);
}

void UIMapSearchBookmarkItem::Reset(const Place& place, bool isChosen) {
    ShowAt(place.position, isChosen);
    // Kept for BtnClick_Del, which names the bookmark by this index and not by its position.
    _slot = place.bookMarkData.Idx;
    const std::string note = place.bookMarkData.Memo;
    memoText->SetText(note.empty() ? PlaceTexts::Cell(place.position) : note);
    gridText->SetText(PlaceTexts::Distance(place.position));
    IconManager::GetRawImageIcon(typeImage, PlaceTexts::SignOf(place.bookMarkData.Type));
}

void UIMapSearchBookmarkItem::BtnClick_Del() {
    if (BookMarks* kept = BookMarks::instance()) kept->Q_RemoveBookMark(_slot);
}
