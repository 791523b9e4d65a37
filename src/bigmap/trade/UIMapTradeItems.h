#pragma once

#include "data/resources/ResData.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class AutoRawImage;
class Text;
class TipOperate;

// Parts of the windows in which the player trades.

/// One thing that a trade point asks for or gives: `"template": "widgets/UIMapTradeItem"`.
class UIMapTradeItem : public Panel {
public:
    Ref<AutoRawImage> IconRawImage;
    Ref<Text> HaveNumText;  // what the player has; may be missing
    Ref<Text> ChangeNumText;
    Ref<TipOperate> Tip;

    /// Picture and tip.
    void Show(const ResData& thing);
    /// The same, and how much of it is needed: red as long as the player has less.
    void ShowNeed(const ResData& thing);

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void setTip();
    void CompareWithNeed();

    ResData _thing;
    bool _isNeeded = false;  // else it is a reward
};

/// A caravan that rests at a station.
class UIMapTradeRideItem : public Component {
public:
    Ref<Object> MainObj;
    Ref<AutoRawImage> RideIcon;
    Ref<Object> GotGoodsTagIcon;
    Ref<Text> Level;

    void Bind(Binder& bind) override;
};

/// The land or the weather of a trade point.
class UIMapTradeWeatherAndTerrainIconItem : public Component {
public:
    Ref<Object> Obj;
    Ref<AutoRawImage> Icon;
    Ref<TipOperate> Tip;
    Ref<Object> DownArrow;  // it slows the chosen ride down; may be missing

    /// Hidden without a picture.
    void Show(const std::string& icon, std::int32_t tipText);
    void ShowArrow(bool isSlower);

    void Bind(Binder& bind) override;
};
