#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/core/life/Callback.h"

class Camera;

/// Watches many spheres for one camera, and tells which come into its view, leave it, or come near.
///
/// All begin as not visible. Without a camera nothing is told.
class VisibilityGroup : public Tracked {
public:
    struct Sphere {
        Vector3 center{0};
        float radius = 1;
    };
    struct Change {
        int index = 0;
        bool visible = false;
        int band = 0;  // 0 is nearer than the first distance
    };

    VisibilityGroup();
    ~VisibilityGroup() override;

    /// May be changed in place at any time.
    std::vector<Sphere> spheres;
    Ref<Camera> camera;
    /// Rising; they are measured from this object, or else from the camera.
    std::vector<float> distances;
    Ref<Object> reference;
    /// Once per change of either, before the picture is drawn.
    Callback<void(const Change&)> changed;

    bool IsVisible(int index) const;
    /// The visible ones from an index on.
    std::vector<int> Visible(int from = 0) const;

    /// The frame's visibility step.
    static void CheckAll();

private:
    struct State {
        bool visible = false;
        int band = 0;
    };
    void Check();

    std::vector<State> _states;
};
