#include "engine/core/Object.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"
#include "ui/dialog/UIPromptMessage.h"

/// On a title at the screen's top, or whatever else lies there: short messages don't cover it.
class StaysReadable : public Component {
protected:
    /// What has just been loaded gets its place at the end of the frame.
    void Enabled() override {
        _begin =
            CallLater(this, 0, [this] { UIPromptMessage::StayClearOf(*this, object->Rect()->ScreenRect()); });
    }
    void Disabled() override {
        _begin.Cancel();
        UIPromptMessage::StayClearOf(*this, {});
    }

private:
    DelayedCall _begin;
};

COMPONENT(StaysReadable);
