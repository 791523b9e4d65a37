/*
 * Fills five lists of places, nearest to the player's village first, and flies the camera to the
 * one that is chosen. ResetArea rebuilds four of them for a land from the stronghold table; the
 * fifth comes from BookMarks. The server's answer to Q_Search adds travelling markets and rebuilds
 * the market list alone. The chosen cell is kept in selectGrid, and rows compare themselves with
 * it when they are drawn. The level filter concerns markets only and works through lvCurrent,
 * lvMin and lvMax.
 */
#include "bigmap/search/UIMapSearch.h"

#include <algorithm>
#include <cmath>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/search/UIMapSearchNumberEdit.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "bigmap/windows/bookmarks/UIManageBookmark.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/Constant.h"
#include "protocol/PacketIds.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/UIManager.h"

COMPONENT(UIMapSearch);

using Protocol::Outer::BigMap::ePacketId;

namespace {

// Compared with StrongholdTab in the table, so the numbers must match the data. They are not the
// page numbers given to Fill, which start at 0.
enum Tab : std::int32_t { Trade = 1, Station, Center, Dungeon };
constexpr std::int32_t allLands = -1;

}  // namespace

void UIMapSearch::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, homeObject, areaText, bookmarNumber, areaToggle, areaItemTemplate, tradeItemScroll,
                stationItemScroll, centerItemScroll, dungeonItemScroll, bookmarkItemScroll, tradeItemRect,
                stationItemRect, centerItemRect, dungeonItemRect, bookmarkItemRect, nothing, lvEdit);
    BIND_HANDLERS(bind, LevelCleared, BtnClick_Manage);
}

void UIMapSearch::Init() {
    tradeItemScroll.SetUp(this, tradeItemRect, &UIMapSearch::ShowTrade);
    stationItemScroll.SetUp(this, stationItemRect, &UIMapSearch::ShowStation);
    centerItemScroll.SetUp(this, centerItemRect, &UIMapSearch::ShowStation);
    dungeonItemScroll.SetUp(this, dungeonItemRect, &UIMapSearch::ShowDungeon);
    bookmarkItemScroll.SetUp(this, bookmarkItemRect, &UIMapSearch::ShowBookmark);
    // Several rows may share a StrongholdGroup; emplace keeps the name from the first of them.
    GameDataManager::LoopTable<MapAreaLayout>(
        [this](const MapAreaLayout& row) { areas.emplace(row.StrongholdGroup, row.AreaName); });
    lvEdit->onValueChanged = {this, [this](int) { LevelChanged(); }};
}

void UIMapSearch::RegisterEvent() {
    MessageTable::On(ePacketId::A_Search, this, &UIMapSearch::A_Search);
    Listen<OnUpdateBigMapBookmark>(&UIMapSearch::ResetBookmark);
    Listen<OnGetCaravanSucceed>(&UIMapSearch::RefreshLists);  // they say how many rest there
    Listen<OnCaravanUpdated>(&UIMapSearch::RefreshLists);
    TimeComponent::weatherChange.Add({WhileShown(), [this] { Q_Search(); }});  // they move on overnight
}

void UIMapSearch::UnregisterEvent() {
    MessageTable::Off(ePacketId::A_Search);
}

void UIMapSearch::Open() {
    // This already builds the market list, still for the land of last time; ResetArea below builds
    // it again for the village's land.
    LevelCleared();
    // Cells are counted from 1, so 0 matches none and no row looks chosen.
    selectGrid = 0;
    if (const BigMapEntity* village = BigMapEntity::mainPlayer()) {
        const std::int32_t area = BigMapRegion::GetAreaKey(village->position().x, village->position().z);
        const auto row = GameDataManager::GetData<MapAreaLayout>(area, Key::Row, false);
        // Without a village or a matching row, the land found earlier stays.
        if (row) mainPlayerArea = row->StrongholdGroup;
    }
    ResetArea(mainPlayerArea);
    ResetBookmark();
    FillAreas();
    Q_Search();
}

// Lands

void UIMapSearch::FillAreas() {
    areaItemTemplate.fill(areas, [this](UIMapSearchAreaItem& item, const auto& area) {
        item.group = area.first;
        item.text->SetText(StringReader::GetString(area.second));
        item.home->SetActive(area.first == mainPlayerArea);
    });
}

void UIMapSearch::ResetArea(std::int32_t areaGroup) {
    currentAreaGroup = areaGroup;
    homeObject->SetActive(areaGroup == mainPlayerArea);
    const auto area = areas.find(areaGroup);
    if (area == areas.end()) return;
    areaText->SetText(StringReader::GetString(area->second));
    areaToggle->SetValue(false);
    // The lists show places in the player's own region, wherever the camera is.
    region = BigMapRegion::FindRegion(PlayerData::Of<PlayerUnit>().MapId, true);
    if (!region) return;
    ResetTrade();
    ResetStation();
    ResetCenter();
    ResetDungeon();
}

// The lists

template <class Item, class Place>
void UIMapSearch::Fill(LongList<Item, Place>& list, std::vector<Place> places, std::size_t page) {
    // Without a village the places keep the order they were collected in; with one, the stable
    // sort keeps that order among equally distant places.
    if (const BigMapEntity* village = BigMapEntity::mainPlayer())
        std::ranges::stable_sort(places, {}, [from = village->position()](const Place& place) {
            return glm::distance(place.position, from);
        });
    // Has to be asked before the list takes the places away by the move below.
    nothing[page]->SetActive(places.empty());
    list.Show(std::move(places));
}

// Calls add with the map position and the target row of each stronghold that fits the tab and
// land. Row names the table that Variable points into, so it must suit the tab: DungeonList for
// Dungeon, TradeBaseList for the other three. Rows without a target or without two coordinates are
// passed over.
template <class Row, class Add>
void UIMapSearch::EachStronghold(std::int32_t tab, std::int32_t group, Add add) const {
    if (!region) return;
    GameDataManager::LoopTable<MapAreaStronghold>([&](const MapAreaStronghold& row) {
        if (row.StrongholdTab != tab || (group != allLands && row.StrongholdGroup != group)) return;
        const auto target = GameDataManager::GetData<Row>(row.Variable, Key::Full);
        const auto place = ListOf<std::int32_t>(row.StrongholdCoordinate);  // counted from 1
        // With the region's corner at x = 800, coordinates 11 and 21 give x = 800 + 10 = 810 and z
        // 20 beyond the corner.
        if (target && place.size() >= 2) add(region->pos + Vector3(place[0] - 1, 0, place[1] - 1), *target);
    });
}

static bool IsOpen(Vector3 place) {
    // As long as the locks are unknown, this is false everywhere and the lists leave such places
    // out.
    return !AreaLocks::IsInLockedArea(place.x, place.z);
}

void UIMapSearch::ResetTrade() {
    std::vector<TradePlace> places;
    std::vector<std::int32_t> levels;
    const auto add = [&](Vector3 position, const TradeBaseList& trade) {
        // Noted before the filter, so that the range covers markets the filter hides. Otherwise
        // choosing level 5 would shrink the range to 5 alone, and no other level could be reached.
        levels.push_back(trade.EnterLevel);
        const bool fits = lvCurrent < 1 || trade.EnterLevel == lvCurrent;
        if (fits && IsOpen(position)) places.push_back({position, trade});
    };
    EachStronghold<TradeBaseList>(Trade, currentAreaGroup, add);
    // Travelling markets are not tied to a land: they join the list whichever one is chosen, and
    // Grid is taken within the player's region.
    for (const sDynUnitData& unit : dynUnitDatas) {
        if (unit.Type != eBigMapUnitType::Trade && unit.Type != eBigMapUnitType::DynTrade) continue;
        if (const auto trade = GameDataManager::GetData<TradeBaseList>(unit.Param_1, Key::Any))
            add(BigMapRegion::UnitGridToPos(unit.Grid, 0), *trade);
    }
    // Levels 12, 5 and 8 give 5 and 12. With no market both are 1, since an empty list has no
    // smallest element to read and LevelChanged needs a valid range.
    lvMin = levels.empty() ? 1 : *std::ranges::min_element(levels);
    lvMax = levels.empty() ? 1 : *std::ranges::max_element(levels);
    Fill(tradeItemScroll, std::move(places), 0);
}

void UIMapSearch::ResetStation() {
    std::vector<TradePlace> places;
    // Stations are listed for the whole region, whichever land is chosen.
    EachStronghold<TradeBaseList>(Station, allLands, [&](Vector3 position, const TradeBaseList& inn) {
        if (IsOpen(position)) places.push_back({position, inn});
    });
    Fill(stationItemScroll, std::move(places), 1);
}

void UIMapSearch::ResetCenter() {
    std::vector<TradePlace> places;
    EachStronghold<TradeBaseList>(Center, currentAreaGroup, [&](Vector3 position, const TradeBaseList& town) {
        if (IsOpen(position)) places.push_back({position, town});
    });
    Fill(centerItemScroll, std::move(places), 2);
}

void UIMapSearch::ResetDungeon() {
    std::vector<DungeonPlace> places;
    EachStronghold<DungeonList>(Dungeon, currentAreaGroup, [&](Vector3 position, const DungeonList& dungeon) {
        if (IsOpen(position)) places.push_back({position, dungeon});
    });
    Fill(dungeonItemScroll, std::move(places), 3);
}

void UIMapSearch::ResetBookmark() {
    constexpr std::int32_t countAndLimit = 1810509;
    std::vector<KeptPlace> places;
    // Empty slots are skipped here, so the number shown counts only marks that are really set.
    if (const BookMarks* kept = BookMarks::instance())
        for (const auto& [slot, mark] : kept->bookMarkDatas())
            if (mark.Type != 0) places.push_back({BigMapRegion::UnitGridToPos(mark.Grid, 0), mark});
    bookmarNumber->SetText(
        StringReader::GetString(countAndLimit, places.size(), Protocol::Constant::cBigMapMaxBookMark));
    Fill(bookmarkItemScroll, std::move(places), 4);
}

// Compares whole cells, so a place that is both a market and a bookmark looks chosen in both
// lists.
bool UIMapSearch::IsChosen(Vector3 position) const {
    return selectGrid == BigMapRegion::UnitPosToGrid(position);
}

void UIMapSearch::ShowTrade(UIMapSearchStationItem& item, const TradePlace& place) {
    // The position is copied, because the click comes later, when the place this row was drawn
    // from may have been replaced.
    const auto open = [position = place.position] {
        UIManager::CloseUI<UIManageBookmark>();  // the market comes in its place
        UIMapTrade_M6::ShowUIMapTrade(position, PlayerData::Of<PlayerUnit>().MapId, true);
    };
    item.Reset(place, IsChosen(place.position), {WhileShown(), open});
}
void UIMapSearch::ShowStation(UIMapSearchStationItem& item, const TradePlace& place) {
    item.Reset(place, IsChosen(place.position));
}
void UIMapSearch::ShowDungeon(UIMapSearchDungeonItem& item, const DungeonPlace& place) {
    item.Reset(place, IsChosen(place.position));
}
void UIMapSearch::ShowBookmark(UIMapSearchBookmarkItem& item, const KeptPlace& place) {
    item.Reset(place, IsChosen(place.position));
}

void UIMapSearch::UpdateSelect(Vector3 position, Callback<void()> finish) {
    constexpr std::int32_t found = 89000047, besideTheWindow = 179;
    selectGrid = BigMapRegion::UnitPosToGrid(position);
    // The rows ask IsChosen while they are drawn, so selectGrid must be set before this.
    RefreshLists();
    UIBigMapTouch::LeavePlace();  // the market that was chosen before
    // Cuts down to the cell's corner: 812.6 becomes 812.
    const Vector3 cell(std::trunc(position.x), 0, std::trunc(position.z));
    // The table holds hundredths: 250 moves the camera's aim by 2.5 along x, while the cell itself
    // is passed on unshifted.
    const auto aside = static_cast<float>(GameDataManager::GetVariableInteger(besideTheWindow, 0)) / 100;
    if (BigMapCameraAnimation* flight = BigMapCameraAnimation::instance())
        flight->Play(cell + Vector3(aside, 0, 0), 0, cell, AddressReader::GetAddress(found), finish);
}

// Redraws the rows without collecting the places again, which is enough when only the choice or
// the caravans have changed.
void UIMapSearch::RefreshLists() {
    for (auto* list : {&tradeItemScroll, &stationItemScroll, &centerItemScroll})
        list->Refresh();
    dungeonItemScroll.Refresh();
    bookmarkItemScroll.Refresh();
}

// Travelling markets

void UIMapSearch::Q_Search() {
    _searched.Take();  // an answer that was cut short
    ZORProtocol::Send(ePacketId::Q_Search);
}

void UIMapSearch::A_Search(const Protocol::Outer::BigMap::A_Search& answer,
                           const std::vector<sDynUnitData>& units) {
    Log::Info("A_Search");
    // Until the last part has come, the markets found before stay on show.
    if (!_searched.Add(answer.Data, units)) return;
    dynUnitDatas = _searched.Take();
    ResetTrade();
}

// The level that is looked for

void UIMapSearch::LevelChanged() {
    const int level = lvEdit->current();
    // Stepping down is blocked only while no level is set and none is being set.
    lvEdit->dec->SetUsable(level != 0 || lvCurrent != 0);
    if (level == 0 && lvCurrent == 0) return ResetTrade();
    // With a range of 5 to 12, the first step up from 0 asks for 1 and lands on 5. Stepping down
    // from 5 asks for 4 and lands on 5 again, so LevelCleared is the way back to all levels.
    const int inRange = std::clamp(level, lvMin, lvMax);
    // The nested call stores the level and rebuilds the list, so this one must stop here.
    if (inRange != level) return lvEdit->SetCurrent(inRange);  // which comes back here
    lvCurrent = level;
    ResetTrade();
}

void UIMapSearch::LevelCleared() {
    lvCurrent = 0;
    // A notification would run LevelChanged and build the market list twice.
    lvEdit->ChangeWithoutNotify(0);
    lvEdit->dec->SetUsable(false);
    ResetTrade();
}

void UIMapSearch::BtnClick_Manage() {
    UIBigMapTouch::LeavePlace();
    UIManager::OpenUI<UIManageBookmark>();
}
