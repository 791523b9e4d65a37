#pragma once

#include <string>

#include "world/control/UITouchMove.h"

/// Over the picture of a model in a window: a drag to the side turns the model.
class UIRenderModelTouch : public UITouchMove {
public:
    /// The address of the model that the window shows.
    std::string GoodsModelPath;
    /// Degrees for a drag over the whole screen.
    float speedRotate = 300;

    void Drag(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override { UpdateRotate(); }

private:
    void UpdateRotate();

    float oldRotate = 0;  // what was sent last: the same movement counts once
};
