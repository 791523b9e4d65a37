#include "engine/core/Object.h"
#include "engine/ui/UIRect.h"
#include "ui/dialog/UIPromptMessage.h"

/// On a title at the screen's top, or whatever else lies there: short messages don't cover it.
class StaysReadable : public Component {
protected:
    void Enabled() override { UIPromptMessage::StayClearOf(*this, object->Rect()->ScreenRect()); }
    void Disabled() override { UIPromptMessage::StayClearOf(*this, {}); }
};

COMPONENT(StaysReadable);
