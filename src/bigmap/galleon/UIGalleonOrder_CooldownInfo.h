#pragma once

#include <vector>

#include "engine/core/Binder.h"

class AutoRawImage;
class Control;
class ResData;
class Text;
class TipOperate;
class UIGalleonOrder;

/// One thing that the next galleon will ask for.
class UIGalleonOrder_CooldownRequestItem : public Component {
public:
    /// Hidden for nothing.
    void deploy(const ResData& resource);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<TipOperate> _tip;
};

/// When the galleon comes back, and the button that calls it at once.
class UIGalleonOrder_CooldownInfo : public Component {
public:
    void deploy(UIGalleonOrder* galleonUi);
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void ShowCost();
    void onClickBtn_justEnd();

    Ref<Text> _cooldownTimeText;
    std::vector<Ref<UIGalleonOrder_CooldownRequestItem>> _requestItems;
    Ref<Text> _justEndBtnText;
    Ref<Control> _justEndBtn;
    Ref<UIGalleonOrder> _galleonUi;
    double _nextRenewCostTime = 0;
};
