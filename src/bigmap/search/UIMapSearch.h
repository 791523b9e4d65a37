#pragma once

#include <map>

#include "bigmap/search/UIMapSearchItems.h"
#include "session/MessageTable.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"
#include "ui/look/CloneList.h"

class BigMapRegion;
class UIMapSearchNumberEdit;

/// Places of the player's own region, the nearest first: markets, inns, towns and dungeons in open land, and
/// the cells that the player keeps. A tap on one flies there.
class UIMapSearch : public UIBase {
public:
    using TradePlace = UIMapSearchStationItem::Place;
    using DungeonPlace = UIMapSearchDungeonItem::Place;
    using KeptPlace = UIMapSearchBookmarkItem::Place;

    void Open();
    void Bind(Binder& bind) override;

    /// Lists the places of a land, a `StrongholdGroup`. Inns are those of all lands.
    void ResetArea(std::int32_t areaGroup);
    /// Chooses a place and flies there.
    void UpdateSelect(Vector3 position, Callback<void()> finish);

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    using sDynUnitData = Protocol::Data::sDynUnitData;

    void FillAreas();

    // The lists
    void ResetTrade();
    void ResetStation();
    void ResetCenter();
    void ResetDungeon();
    void ResetBookmark();
    /// The nearest first; `page` counts the lists.
    template <class Item, class Place>
    void Fill(LongList<Item, Place>& list, std::vector<Place> places, std::size_t page);
    void RefreshLists();
    /// Those of `MapAreaStronghold` under a tab, in open land; of one land, or of all for -1.
    template <class Row, class Add>
    void EachStronghold(std::int32_t tab, std::int32_t group, Add add) const;
    bool IsChosen(Vector3 position) const;
    void ShowTrade(UIMapSearchStationItem& item, const TradePlace& place);
    void ShowStation(UIMapSearchStationItem& item, const TradePlace& place);
    void ShowDungeon(UIMapSearchDungeonItem& item, const DungeonPlace& place);
    void ShowBookmark(UIMapSearchBookmarkItem& item, const KeptPlace& place);

    // Travelling markets
    void Q_Search();
    void A_Search(const Protocol::Outer::BigMap::A_Search& answer, const std::vector<sDynUnitData>& units);

    // The level that is looked for
    void LevelChanged();
    void LevelCleared();

    void BtnClick_Manage();

    Ref<Object> homeObject;
    Ref<Text> areaText, bookmarNumber;
    Ref<Toggle> areaToggle;
    CloneList<UIMapSearchAreaItem> areaItemTemplate;
    LongList<UIMapSearchStationItem, TradePlace> tradeItemScroll, stationItemScroll, centerItemScroll;
    LongList<UIMapSearchDungeonItem, DungeonPlace> dungeonItemScroll;
    LongList<UIMapSearchBookmarkItem, KeptPlace> bookmarkItemScroll;
    Ref<Object> tradeItemRect, stationItemRect, centerItemRect, dungeonItemRect, bookmarkItemRect;
    std::vector<Ref<Object>> nothing;  // in place of each list while it is empty
    Ref<UIMapSearchNumberEdit> lvEdit;

    std::map<std::int32_t, std::int32_t> areas;  // names of the lands, by group
    std::int32_t currentAreaGroup = -1;
    std::int32_t mainPlayerArea = -1;  // where the player's village is
    const BigMapRegion* region = nullptr;
    std::int32_t lvMin = 1, lvMax = 1;  // of the land's markets
    std::int32_t lvCurrent = 0;         // 0: any
    std::uint32_t selectGrid = 0;       // of the chosen place; 0: none
    MessageList<sDynUnitData> _searched;
    std::vector<sDynUnitData> dynUnitDatas;
};
