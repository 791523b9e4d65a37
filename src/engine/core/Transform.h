#pragma once

#include "engine/math/Rotation.h"

class Object;

/// Where an object is, how it is turned and how big it is, within its parent and in the world.
class Transform {
public:
    explicit Transform(Object& object) : _object(object) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    Vector3 LocalPosition() const { return _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const;
    Quaternion Rotation() const;
    /// The scale in the world; exact while no turned parent is scaled unevenly.
    Vector3 Scale() const;
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }

    /// From local to world.
    const Matrix& ToWorld() const;
    Vector3 PointToWorld(Vector3 point) const;
    Vector3 PointToLocal(Vector3 point) const;
    /// Turned only, neither moved nor scaled.
    Vector3 DirectionToWorld(Vector3 direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(Vector3 direction) const { return glm::inverse(Rotation()) * direction; }

    /// Grows with every change of the place in the world; whoever follows an object compares it,
    /// then reads `ToWorld`.
    unsigned Version() const { return _version; }

private:
    friend class Object;
    void Changed();

    Object& _object;
    Vector3 _position{0, 0, 0};
    Quaternion _rotation{1, 0, 0, 0};
    Vector3 _scale{1, 1, 1};
    mutable Matrix _toWorld{1};
    mutable bool _stale = true;
    unsigned _version = 0;
};
