#pragma once

#include <vector>

#include "farm/fishing/UIFishing.h"

class AutoRawImage;
class Button;
class Text;
class TipOperate;
class Toggle;

/// One rod or lure to choose.
class UIFishingItem : public Component {
public:
    virtual void SetPkey(std::int32_t pkey) { _pkey = pkey; }
    std::int32_t GetPkey() const { return _pkey; }
    bool CheckSelected() const;
    void SetSelected();

    void Bind(Binder& bind) override;

protected:
    /// Shows the one in use, which is chosen at first.
    void ShowUse(bool isInUse);

    Ref<Toggle> _toggle;
    Ref<Object> _focus;
    Ref<AutoRawImage> _icon;
    Ref<TipOperate> _tip;
    std::int32_t _pkey = 0;
};

class UIFishingItem_Lure : public UIFishingItem {
public:
    void SetPkey(std::int32_t pkey) override;
    void Bind(Binder& bind) override;

private:
    Ref<Text> _quantity;
};

/// Rods that the player hasn't yet are shown too, with the way to them.
class UIFishingItem_Rod : public UIFishingItem {
public:
    void SetPkey(std::int32_t pkey) override;
    void Bind(Binder& bind) override;

private:
    void BtnClick_Unlock();

    Ref<Object> _recommand;      // the best one for this water
    Ref<Object> _lock, _unlock;  // the player's level is too low for it; or it is enough
    Ref<Text> _reqLevel;
    Ref<Button> _button;
};

/// A list of these, made anew each time.
class UIFishingItemList : public UIFishingBase {
public:
    void UpdateList();
    /// 0 when none is chosen.
    std::int32_t GetSelectedPkey() const;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override { UpdateList(); }
    /// While it is seen; what the player has chosen stays chosen.
    void Renew();
    virtual std::vector<std::int32_t> Keys() const = 0;
    virtual void Choose(std::int32_t key) = 0;

private:
    void OnSubmit();
    void OnExit();

    Ref<UIFishingItem> _item;  // the sample of its rows
    std::vector<Ref<UIFishingItem>> _rows;
};

/// All rods there are.
class UIFishingRod : public UIFishingItemList {
protected:
    void Created() override;
    std::vector<std::int32_t> Keys() const override;
    void Choose(std::int32_t key) override;
};

/// The lures that the player has.
class UIFishingLure : public UIFishingItemList {
protected:
    void Created() override;
    std::vector<std::int32_t> Keys() const override;
    void Choose(std::int32_t key) override;
};
