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
    std::int32_t GetPKey() const override { return TargetObj ? TargetObj->GetPKey() : 0; }

    void Bind(Binder& bind) override;

protected:
    void Update() override;
};
