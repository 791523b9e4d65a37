#pragma once

#include <vector>

#include "data/rows/MapRows.h"
#include "engine/core/Binder.h"
#include "engine/math/Vector.h"
#include "protocol/records/bigmap/BigMapRecords.h"

class Picture;
class Text;
class TipOperate;
class Toggle;

// What the search of the big map lists. A place is shown by one of these items.

/// A land that can be chosen.
class UIMapSearchAreaItem : public Component {
public:
    Ref<Text> text;
    Ref<Object> home;  // the player's village is there
    std::int32_t group = 0;

    void Bind(Binder& bind) override;

private:
    void BtnClick_Choose();
};

/// Base of the others: one that can be tapped, and is marked while it is the chosen one.
class MapSearchItem : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    /// A tap flies there; then `finish` is called.
    void ShowAt(Vector3 place, bool isChosen, Callback<void()> finish = {});

private:
    void OnToggle(bool isOn);

    Ref<Toggle> selectToggle;
    Vector3 position{0};
    Callback<void()> actionFinish;
};

/// A market, an inn or a town.
class UIMapSearchStationItem : public MapSearchItem {
public:
    struct Place {
        Vector3 position{0};
        TradeBaseList tradeBaseList{};
    };
    void Reset(const Place& place, bool isChosen, Callback<void()> finish = {});
    void Bind(Binder& bind) override;

private:
    Ref<Text> nameText, lvText, distanceText, landText, stayNumberText;
    Ref<Object> stayObject;  // the player's caravans rest there
};

/// A thing that a dungeon may give.
class UIMapSearchProductItem : public Component {
public:
    void Show(std::int32_t item);
    void Bind(Binder& bind) override;

private:
    Ref<Picture> autoRawImage;
    Ref<TipOperate> tipOperate;
};

class UIMapSearchDungeonItem : public MapSearchItem {
public:
    struct Place {
        Vector3 position{0};
        DungeonList dungeonList{};
    };
    void Reset(const Place& place, bool isChosen);
    void Bind(Binder& bind) override;

private:
    Ref<Text> nameText;
    std::vector<Ref<UIMapSearchProductItem>> productItems;
};

/// A cell that the player keeps.
class UIMapSearchBookmarkItem : public MapSearchItem {
public:
    struct Place {
        Vector3 position{0};
        Protocol::Data::sBookMarkData bookMarkData;
    };
    void Reset(const Place& place, bool isChosen);
    void Bind(Binder& bind) override;

private:
    void BtnClick_Del();

    Ref<Text> memoText, gridText;
    Ref<Picture> typeImage;
    std::int32_t _slot = 0;
};
