#pragma once

#include <array>

#include "data/rows/MapRows.h"
#include "engine/math/Vector.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Control;
class Text;
class TipOperate;
class UIConsumeItem;
struct OnDungeonTimesChanged;

/// Something that is found in a dungeon.
class UIMapDungeonDropItem : public Component {
public:
    void UpdateDropItem(std::int32_t itemID);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> DropIcon;
    Ref<TipOperate> TipData;
};

/// A dungeon of the big map, beside it: what is found there, what a visit costs and how many are left today.
/// From here one goes in.
class UIMapDungeon : public UIBase {
public:
    void Open(MapAreaStronghold row, Vector3 position);
    bool Show(bool show, const Opening& open = nullptr) override;

    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void AskForTimes();
    void RefreshDungeonTimes(const OnDungeonTimesChanged& event);
    void UpdateDungeonTimes(std::int32_t count);
    void ShowEntry();
    bool CanEnter(const DungeonList& dungeon) const;
    void BtnClick_EnterDungeon();
    void BtnClick_Bookmark();

    static constexpr int SHOW_COLLECTION_COUNT = 6;

    Ref<UIRect> rootRect;
    Ref<Text> DungeonTitle;
    Ref<AutoRawImage> DungeonIcon;
    Ref<Text> Coordinate;
    std::vector<Ref<UIMapDungeonDropItem>> DungeonDropList;
    Ref<Text> DungeonEnterText;
    Ref<Object> bookmarkButton;
    Ref<Text> levelText;  // the level that it takes, while the player hasn't it
    Ref<UIConsumeItem> ticket;
    Ref<Control> enterButton;

    std::int32_t _dungeonID = 0;
    std::int32_t _dungeonEnterTime = 0;  // visits made today
    Vector3 _dungeonPos{0};
};
