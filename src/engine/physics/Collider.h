#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

/// A shape that rays hit while it is active. It moves, turns and scales with its object.
class Collider : public Component {
public:
    /// The distance at which a ray of the world first meets a face that is turned towards it.
    std::optional<float> Cast(const Ray& ray, float length) const;

    /// Around the shape, in the world.
    const Bounds& WorldBounds() const;

protected:
    /// In the object's own space.
    virtual Bounds LocalBounds() const = 0;
    /// The ray is in the object's own space, where its direction isn't 1 long: wanted is the factor for it.
    virtual std::optional<float> CastLocal(const Ray& ray, float longest) const = 0;
    /// Asked before each ray, for shapes that somebody else changes: true when it is another one now.
    virtual bool LookForShape() const { return false; }
    /// To be called when the shape has changed.
    void ShapeChanged() { _placed = false; }

    void Enabled() override;
    void Disabled() override;

private:
    void Place() const;

    mutable bool _placed = false;
    mutable unsigned _version = 0;
    mutable Matrix _toLocal{1};
    mutable bool _flat = false;  // scaled to nothing: can't be hit
    mutable Bounds _bounds;
};

/// The factor for the ray's direction at which it meets the front of a triangle: the side from which its
/// corners go round clockwise.
std::optional<float> HitTriangle(const Ray& ray, Vector3 a, Vector3 b, Vector3 c);
