#pragma once

#include <utility>

#include "engine/core/life/Ref.h"
#include "engine/ui/Graphic.h"

/// Shows particles or a trail that lie in the interface. These add it to their object themselves.
class EffectGraphic : public Graphic {
public:
    using Show = void (*)(const Component& effect, Painter& painter);

    /// To be called in each frame; `isSeen` while there is anything to show. False for an object of the
    /// world, which is drawn otherwise.
    static bool Update(Ref<EffectGraphic>& picture, Component& effect, Show show, bool isSeen) {
        if (!effect.object->Rect()) return false;
        if (!picture) {
            picture = effect.object->Add<EffectGraphic>();
            picture->touchable = false;
            picture->_effect = &effect;
            picture->_show = show;
        }
        // Whoever switches all pictures off lets what flies fly on.
        if (!picture->IsOn()) picture->SetOn(true);
        if (std::exchange(picture->_wasSeen, isSeen) || isSeen) picture->Repaint();
        return true;
    }

private:
    void Paint(Painter& painter) override {
        if (_effect && _effect->IsActive()) _show(*_effect, painter);
    }

    Ref<Component> _effect;
    Show _show = nullptr;
    bool _wasSeen = false;
};
