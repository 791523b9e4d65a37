#pragma once

#include "engine/core/Component.h"

/// Four arrows around a building that can be moved.
class BuildingMoveMark : public Component {
public:
    /// For so many cells.
    void Setup(int width, int height);
    void Bind(Binder& bind) override;

private:
    Ref<Object> markX1, markX2, markZ1, markZ2;
};
