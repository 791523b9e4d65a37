#pragma once

#include <vector>

#include "engine/core/Object.h"

/// Cuts the grass where something stands. There is no such grass yet.
class GrassReaper {
public:
    /// It follows its target.
    struct Sphere {
        Ref<Object> Target;
        float Radius = 0;
    };

    static GrassReaper& GetInstance() {
        static auto& reaper = *new GrassReaper;
        return reaper;
    }
    void Add(Object* target, float radius) { _spheres.push_back({target, radius}); }
    /// Also those whose targets have gone.
    void Remove(const Object* target) {
        std::erase_if(_spheres,
                      [&](const Sphere& sphere) { return !sphere.Target || sphere.Target == target; });
    }
    const std::vector<Sphere>& GetSpheres() const { return _spheres; }
    /// Other things stand there now.
    void SetChanged() {}

private:
    std::vector<Sphere> _spheres;
};
