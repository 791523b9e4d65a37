#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "protocol/enums/TutorialUILockType.h"

class AutoRawImage;

/// A button of the system tray. What it is for changes with what the player has unlocked.
class SystemInfoBtn : public Component {
public:
    void Show(TutorialUILockType function, const std::string& iconAddress, bool badge);
    /// It is for nothing, and can't be seen.
    void Clear();

    TutorialUILockType funcType = TutorialUILockType::none;
    /// The tutorial finds it by this.
    std::int32_t GetPKey() const { return static_cast<std::int32_t>(funcType); }

    void SetBadge(bool shown) { RedPoint->SetActive(shown); }

    void Bind(Binder& bind) override;

private:
    void btnClick();

    Ref<AutoRawImage> icon;
    Ref<Object> RedPoint;
};
