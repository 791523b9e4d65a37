#pragma once

#include "engine/core/Component.h"

/// Clouds over an area that is locked. They close up with those of locked neighbours and leave the edge
/// towards open land free. `cloud_0` covers the middle, 1 the side towards +x, 2 that towards -z and beyond,
/// 3 that towards -x; 1_5 and 2_5 are the corners between them.
class BigMapFoggy : public Component {
public:
    /// For the area at this place of the map.
    void Reset(float x, float z);
    /// All of them.
    void Reset(bool visible);
    /// They have gone; for the clip that shows it.
    void Clear() { Reset(false); }

    void Bind(Binder& bind) override;

private:
    Ref<Object> cloud_0, cloud_1, cloud_1_5, cloud_2, cloud_2_5, cloud_3;
};
