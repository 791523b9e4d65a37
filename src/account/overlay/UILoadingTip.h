#pragma once

#include <array>
#include <cstdint>

#include "engine/core/Panel.h"
#include "engine/core/time/Routine.h"

class Text;

/// Shows one tip after the other on the text of its node, in a new order each time it is shown.
class UILoadingTip : public Panel {
protected:
    void Created() override;
    void Shown() override;

private:
    Routine ShowTips();

    std::array<std::int32_t, 10> _tipPkeyList{};
    Ref<Text> _tips;
};
