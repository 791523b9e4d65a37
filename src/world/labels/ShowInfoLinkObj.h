#pragma once

#include "ui/widgets/TeachMarkItemInterface.h"
#include "world/labels/ShowInfoBase.h"

/// The widget that floats over an object. Without an owner it hides and waits for the next one.
class ShowInfoLinkObj : public Component, public TeachMarkItemInterface {
public:
    Ref<ShowInfoBase> TargetObj;

    UIRect* Position() const { return object->Rect(); }
    /// Its buttons say which of them it was: `"click": "clickBtn 0"`.
    void clickBtn(int idx);
    /// Of the place to gather that it belongs to; 0 for any other.
    std::int32_t GetPKey() const override;

    void Bind(Binder& bind) override;

protected:
    void Update() override;
};
