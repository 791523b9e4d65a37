#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Lets its object grow out of the ground, with a bounce, whenever it is shown.
class RendererDistancePrefab : public Component {
public:
    /// With `disableFirstTime` it is there at once when it is first shown.
    static void Setup(Object& object, bool disableFirstTime);

    /// While a cut-scene plays, nothing grows.
    static inline bool _DisableAll = false;

    /// How high it is, as a share of its height, at a share of the time.
    static float HeightAt(float timing);

protected:
    void Created() override;
    void Enabled() override;
    void Update() override;

private:
    void GiveUp();

    Vector3 m_locaSize{1, 1, 1};
    float m_Timing = 1;  // share of the growth
    int _onEnableCounter = 0;
    bool _disableFirstTime = false;
};
