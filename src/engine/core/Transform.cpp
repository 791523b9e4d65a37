/*
 * Holds an object's place within its parent and derives the one in the world on demand. Setters
 * mark the cached matrix as stale through `Changed`, and `ToWorld` rebuilds it when it is next
 * read, parents first.
 */
#include "engine/core/Transform.h"

#include "engine/core/Object.h"
#include "engine/ui/UIRect.h"

void Transform::SetLocalPosition(Vector3 position) {
    if (position == _position) return;
    _position = position;
    Changed();
    if (UIRect* rect = _object.Rect()) rect->TransformChanged();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    if (rotation == _rotation) return;
    _rotation = rotation;
    Changed();
    if (UIRect* rect = _object.Rect()) rect->TransformChanged();
}

void Transform::SetLocalScale(Vector3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    Changed();
    if (UIRect* rect = _object.Rect()) rect->TransformChanged();
}

void Transform::Changed() {
    ++_version;
    // Below a stale object all are stale already, because a child's `ToWorld` refreshes its
    // parents too. So the walk can stop here.
    if (_stale) return;  // nobody has asked for the places below since the last change
    _stale = true;
    for (Object* child : _object.Children())
        child->transform.Changed();
}

const Matrix& Transform::ToWorld() const {
    if (_stale) {
        _toWorld = MakeMatrix(_position, _rotation, _scale);
        if (const Object* parent = _object.Parent()) _toWorld = parent->transform.ToWorld() * _toWorld;
        _stale = false;
    }
    return _toWorld;
}

Vector3 Transform::Position() const {
    return Vector3(ToWorld()[3]);
}

Quaternion Transform::Rotation() const {
    // Multiplied up the tree rather than taken from the matrix, where scale is mixed in.
    const Object* parent = _object.Parent();
    return parent ? parent->transform.Rotation() * _rotation : _rotation;
}

Vector3 Transform::Scale() const {
    const Object* parent = _object.Parent();
    return parent ? parent->transform.Scale() * _scale : _scale;
}

void Transform::SetPosition(Vector3 position) {
    const Object* parent = _object.Parent();
    // Below an unturned parent at (10, 0, 0) with scale 2, the world's (14, 0, 0) is stored as (2,
    // 0, 0).
    SetLocalPosition(parent ? parent->transform.PointToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    const Object* parent = _object.Parent();
    // The world's rotation is parent times local, so the parent's inverse goes on the left.
    SetLocalRotation(parent ? glm::inverse(parent->transform.Rotation()) * rotation : rotation);
}

Vector3 Transform::PointToWorld(Vector3 point) const {
    return Vector3(ToWorld() * Vector4(point, 1));
}
Vector3 Transform::PointToLocal(Vector3 point) const {
    if (glm::determinant(glm::mat3(ToWorld())) == 0) return {0, 0, 0};  // flat: no place is right
    return Vector3(glm::inverse(ToWorld()) * Vector4(point, 1));
}
