#pragma once

#include "engine/core/Binder.h"

class Graphic;

/// Shows in grey what can't be used now.
namespace UIGray {

inline constexpr Color BUTTON_ENABLE_COLOR{252 / 255.f, 237 / 255.f, 204 / 255.f, 1};
inline constexpr Color BUTTON_DISABLE_COLOR{220 / 255.f, 220 / 255.f, 220 / 255.f, 1};
/// The same on a light button
inline constexpr Color DARK_ENABLE_COLOR{82 / 255.f, 51 / 255.f, 31 / 255.f, 1};
inline constexpr Color DARK_DISABLE_COLOR{130 / 255.f, 112 / 255.f, 96 / 255.f, 1};

/// With children, all that lies below it as well.
void SetUIGray(Graphic* graphic, bool children, bool isGray = true);
void Recovery(Graphic* graphic, bool children);
/// The colour of every text below, for a button that can be used or not.
void SetButtonTextColor(const Object& node, bool enabled);

}  // namespace UIGray

/// Beside an animator: grey while a state lasts that says `"entered": "GrayState true", "left": "GrayState
/// false"`.
class UIGray_Animator : public Component {
public:
    void GrayState(bool entered);
    void Bind(Binder& bind) override;

protected:
    void Disabled() override { GrayState(false); }

private:
    bool _on = false;
};

/// Beside an animator: in colour again with a state that says `"entered": "RecoverGray"`.
class UIGrayRecovery_Animator : public Component {
public:
    void RecoverGray();
    void Bind(Binder& bind) override;
};
