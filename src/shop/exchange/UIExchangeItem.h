#pragma once

#include <vector>

#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class AutoRawImage;
class Text;
class TipOperate;

/// One thing of an exchange. A tap hands it in, or tells what it is when nothing more is asked for. So does a
/// finger that rests on it.
class UIExchangeIcon : public Component, public TakesPointerDown, public TakesPointerUp, public TakesClick {
public:
    void Show(std::int32_t itemID);
    /// As one that is asked for. A count of 0 shows that nothing more is.
    void Reload(std::int32_t itemID, std::int32_t itemCount, Callback<void()> onClick = {});

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;
    void Disabled() override { EndPress(); }

private:
    void EndPress();

    Ref<AutoRawImage> itemIcon;
    Ref<Text> itemNumber;
    Ref<Object> okObject;
    Ref<TipOperate> tip;
    std::int32_t itemID = 0;
    Callback<void()> onClick;
    bool isPress = false, isLongPress = false;
    float PressTime = 0;
};

/// One exchange: the things that are asked for, and the one that is given.
class UIExchangeItem : public Component {
public:
    /// `open` is called with the position that the player wants to hand in.
    void Show(const ExchangeList& exchange, const Callback<void(int)>& open);

    void Bind(Binder& bind) override;

private:
    void BtnClick_Claim();

    std::vector<Ref<UIExchangeIcon>> icons;  // by position, from 1 on
    Ref<UIExchangeIcon> reward;
    Ref<Text> rewardName;
    Ref<Object> complateMask, exchangedObject, exchangeButton;
    ExchangeList _exchange;
};
