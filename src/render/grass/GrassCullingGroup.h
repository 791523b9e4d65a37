#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/physics/VisibilityGroup.h"
#include "render/grass/GrassData.h"

class GrassCullingGroup;

/// Around a cell of grass. High grass on a slope may need two for one cell.
class GrassSphere {
public:
    struct MarkedGridNode {
        const GridNode* node;
        bool rendered = false;  // gathered already, by its other sphere
    };

    GrassSphere(float x, float y, float z, std::shared_ptr<MarkedGridNode> markedNode, float sphereRadius)
        : grid(std::move(markedNode)), position(x, y, z), radius(sphereRadius) {}

    VisibilityGroup::Sphere GetBoundingSphere() const { return {position, radius}; }
    bool IsVisible() const;

    std::shared_ptr<MarkedGridNode> grid;
    Vector3 position;
    float radius = 1;
    int index = -1;  // in its group
    GrassCullingGroup* cullingGroup = nullptr;
};

/// Tells which cells of grass the camera sees.
class GrassCullingGroup {
public:
    using Changed = Callback<void(const VisibilityGroup::Change&)>;

    void SetStateChangedCallback(Changed callback) { _group.changed = std::move(callback); }

    void AddCullingObjects(std::span<GrassSphere* const> objects);
    /// The others move up.
    void RemoveCullingObjects(std::span<GrassSphere* const> objects);
    /// They have moved or grown.
    void UpdateCullingObjects(std::span<GrassSphere* const> objects);
    void ClearCullingObjects();

    void UpdateCullingDistance(std::vector<float> distances, Camera* camera);
    /// Writes as many as fit, from an index on, and gives their number.
    int QueryIndices(bool visible, std::span<int> result, int firstIndex) const;
    bool IsVisible(const GrassSphere& sphere) const { return _group.IsVisible(sphere.index); }

private:
    std::vector<GrassSphere*> plantObjects;
    VisibilityGroup _group;  // its spheres are theirs, in the same order
};
