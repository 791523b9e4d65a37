#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/Object.h"

/// Something that no grass grows under. It follows its target.
struct GrassBoundingSphere {
    Ref<Object> Target;
    float Radius = 0;
    Vector3 Position{0};  // where the target was when the grass was last cut

    bool Equal(const Object* target) const { return Target == target; }
};

/// Cuts the grass of land blocks where something stands.
class GrassReaper {
public:
    static GrassReaper& GetInstance() {
        static auto& reaper = *new GrassReaper;
        return reaper;
    }
    void Add(Object* target, float radius) { m_Spheres.push_back({target, radius}); }
    /// Also those whose targets have gone.
    void Remove(const Object* target) {
        std::erase_if(m_Spheres, [&](const GrassBoundingSphere& sphere) {
            return !sphere.Target || sphere.Equal(target);
        });
    }
    /// Each target with its radius.
    void AddRange(std::span<Object* const> targets, std::span<const float> radii) {
        for (std::size_t i = 0; i < std::min(targets.size(), radii.size()); ++i)
            Add(targets[i], radii[i]);
    }
    void RemoveRange(std::span<Object* const> targets) {
        for (const Object* target : targets)
            Remove(target);
    }
    std::vector<GrassBoundingSphere>& GetSpheres() { return m_Spheres; }
    void Release() { m_Spheres.clear(); }

    /// Other things stand there now, or have moved: the grass is cut anew before it is drawn next.
    void SetChanged() { Changed = true; }
    bool Changed = false;

private:
    std::vector<GrassBoundingSphere> m_Spheres;
};
