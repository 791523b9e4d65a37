#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "protocol/enums/TutorialUILockType.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class AutoRawImage;

/// A button of the system tray. What it is for changes with what the player has unlocked.
class SystemInfoBtn : public Component, public TeachMarkItemInterface {
public:
    void Show(TutorialUILockType function, const std::string& iconAddress, bool badge);
    /// It is for nothing, and can't be seen.
    void Clear();

    TutorialUILockType funcType = TutorialUILockType::none;
    std::int32_t GetPKey() const override { return static_cast<std::int32_t>(funcType); }

    void SetBadge(bool shown) { RedPoint->SetActive(shown); }

    void Bind(Binder& bind) override;

private:
    void btnClick();

    Ref<AutoRawImage> icon;
    Ref<Object> RedPoint;
};
