#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"
#include "engine/math/Vector.h"

/// Keeps its node of the interface over one object of the world.
class UISync3DPosition : public Component {
public:
    Ref<Object> _TargetObject;
    /// Told once when that object has gone, or is no longer seen by any camera.
    Callback<void()> _OnTargetDestroy;

    Vector3 _offset3D{0, 0, 0};
    Vector2 _offset2D{0, 0};
    /// How near it may come to the edges of its parent: buttons stay in reach. Without it, it leaves the
    /// screen.
    Vector2 _leastMargin{0, 0};

    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override;

private:
    void StayInside();
};
