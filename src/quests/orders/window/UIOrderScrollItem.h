#pragma once

#include <memory>

#include "engine/core/Binder.h"
#include "engine/core/time/Routine.h"
#include "engine/input/Pointer.h"

class AOrderModel;
class Animator;
class AutoRawImage;
class Image;
class Text;

/// A sheet on the order board.
class UIOrderScrollItem : public Component, public TakesClick {
public:
    /// Null for a free place. With an animation the old sheet hangs a moment longer.
    void Display(std::shared_ptr<AOrderModel> model, bool withAnim);
    void SetSelect(bool isSelect);
    const std::shared_ptr<AOrderModel>& orderModel() const { return _orderModel; }

    void SetClickEvent(Callback<void(UIOrderScrollItem&)> clicked) { _clicked = std::move(clicked); }
    void Click(PointerEvent&) override { _clicked(*this); }

    void Bind(Binder& bind) override;

private:
    Routine ShowLater();
    void Show(bool withAnim);
    /// False for an order that isn't shown.
    bool ShowOrder();
    void ShowSheet(bool isHelp, bool isFinished);
    /// The wait after an order that was given up is over.
    void AskForNext();

    Ref<Image> _iconBgColor;
    Ref<Animator> _anim;
    Ref<Object> _cooldownDeploy, _activeDeploy, _selectTag_cooldown, _selectTag_active, _finishTag, _helpTag;
    Ref<Text> _cooldownText;
    Ref<AutoRawImage> npcIcon;

    std::shared_ptr<AOrderModel> _orderModel;
    Callback<void(UIOrderScrollItem&)> _clicked;
    RoutineHandle _showing;
};
