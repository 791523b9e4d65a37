/*
 * Keeps a list of grass spheres in step with the visibility group's own list, so that one index
 * serves both. Each sphere stores that index and a bare pointer to its group, which its
 * `IsVisible` goes by. The spheres aren't owned here and must be removed before they are
 * destroyed.
 */
#include "render/grass/GrassCullingGroup.h"

#include <algorithm>

#include "engine/render/Camera.h"

bool GrassSphere::IsVisible() const {
    return cullingGroup && cullingGroup->IsVisible(*this);
}

void GrassCullingGroup::AddCullingObjects(std::span<GrassSphere* const> objects) {
    for (GrassSphere* sphere : objects) {
        sphere->cullingGroup = this;
        sphere->index = static_cast<int>(plantObjects.size());
        plantObjects.push_back(sphere);
        _group.spheres.push_back(sphere->GetBoundingSphere());
    }
}

// Closes the gaps in one pass: when number 1 of four goes, 2 and 3 become 1 and 2 in both lists.
void GrassCullingGroup::RemoveCullingObjects(std::span<GrassSphere* const> objects) {
    std::size_t kept = 0;
    for (std::size_t i = 0; i < plantObjects.size(); ++i) {
        GrassSphere* sphere = plantObjects[i];
        if (std::ranges::find(objects, sphere) != objects.end()) {
            sphere->cullingGroup = nullptr;
            sphere->index = -1;
            continue;
        }
        sphere->index = static_cast<int>(kept);
        plantObjects[kept] = sphere;
        _group.spheres[kept++] = _group.spheres[i];
    }
    plantObjects.resize(kept);
    _group.spheres.resize(kept);
}

void GrassCullingGroup::UpdateCullingObjects(std::span<GrassSphere* const> objects) {
    // Spheres outside this group are skipped, as their index means nothing here.
    for (const GrassSphere* sphere : objects)
        if (sphere->cullingGroup == this) _group.spheres[sphere->index] = sphere->GetBoundingSphere();
}

void GrassCullingGroup::ClearCullingObjects() {
    // Works on a copy, as `RemoveCullingObjects` overwrites the list while it still searches the
    // given one.
    RemoveCullingObjects(std::vector(plantObjects));
}

void GrassCullingGroup::UpdateCullingDistance(std::vector<float> distances, Camera* camera) {
    _group.camera = camera;
    if (!camera) return;
    _group.reference = camera->object;
    _group.distances = std::move(distances);
}

int GrassCullingGroup::QueryIndices(bool visible, std::span<int> result, int firstIndex) const {
    std::size_t count = 0;
    // To go on, pass the last index found plus 1; a count below the buffer's size means the end is
    // reached.
    for (int i = std::max(firstIndex, 0); i < std::ssize(plantObjects) && count < result.size(); ++i)
        if (_group.IsVisible(i) == visible) result[count++] = i;
    return static_cast<int>(count);
}
