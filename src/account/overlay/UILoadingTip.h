#pragma once

#include <array>
#include <cstdint>

#include "engine/core/Component.h"

class Text;

/// Shows one tip after the other on the text of its node, in a new order each time it is shown.
class UILoadingTip : public Component {
protected:
    void Created() override;
    void Enabled() override;
    void Update() override;

private:
    std::array<std::int32_t, 10> _tipPkeyList{};
    Ref<Text> _tips;
    float _tipTime = 0;
    int _tipIndex = -1;
};
