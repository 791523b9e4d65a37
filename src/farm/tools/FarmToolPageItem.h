#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class CheckBuyResDataPack;
class Picture;
class Text;
class UIDragItem;
struct FarmProductList;

/// A tool on the farm's bar, beside its `UIDragItem`. While it is held it grows and tells about itself.
class FarmToolPageItem : public Component,
                         public TakesPointerDown,
                         public TakesPointerUp,
                         public TakesBeginDrag,
                         public TeachMarkItemInterface {
public:
    std::int32_t GetPKey() const override { return pKey; }
    /// The tool's full key; of seeds and water the crop's and the watering's.
    std::int32_t pKey = -1;

    static std::string FormatTipIconAddress();
    static std::string HarvestTipIconAddress();

    void SetIcon(std::string address);
    /// Grey is what can't be used now.
    void SetGray(bool gray);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    /// The bar keeps the tool.
    void BeginDrag(PointerEvent&) override { LetGo(); }
    void Bind(Binder& bind) override;

protected:
    void Update() override;
    void Disabled() override;
    /// Shows its tip; false when it can't be taken at all.
    virtual bool Press();
    /// What a drag of it stands for, and whether it can be dragged.
    void SetDrag(std::int32_t index, bool canDrag);

private:
    void LetGo();

    Ref<Picture> Icon;
    float _lastIsPressTime = -1;  // below 0: nobody holds it
    bool _isInVain = false;       // the player has just been told why
};

/// A kind of seeds. What the player hasn't is bought here.
class SeedPageItem : public FarmToolPageItem, public TakesPointerExit {
public:
    enum class State { normal, pay, unlock };

    /// Shows a crop: owned seeds can be dragged.
    void SetCrop(std::int32_t key);
    State state() const { return _state; }

    /// The player has some.
    void NormalForm() { SetForm(State::normal); }
    /// Some can be bought.
    void PayForm() { SetForm(State::pay); }
    /// They come with a later level.
    void UnlockForm() { SetForm(State::unlock); }
    void clickPay();

    void PointerExit(PointerEvent&) override { HideLockTip(); }
    void Bind(Binder& bind) override;

protected:
    void Disabled() override;
    bool Press() override;

private:
    static void HideLockTip();
    void SetForm(State state);
    /// Or diamonds, as the player likes.
    void OfferAdvert(const FarmProductList& crop);
    void HandleBought(const CheckBuyResDataPack& pack);

    Ref<Object> PayObj, UnlockObj;
    Ref<Text> UnlockText;
    State _state = State::normal;
};

/// Something to water with.
class WateringPageItem : public FarmToolPageItem {
public:
    void SetWatering(std::int32_t key);

protected:
    bool Press() override;
};
