#pragma once

#include "engine/core/Object.h"

/// The solver's copy of an object.
class Point {
public:
    explicit Point(Object& object) : m_Transform(&object) { StoreDefaultLocalState(); }

    void StoreDefaultLocalState();
    /// Back to how it was stored.
    void FixTransform();

    /// From the world into the copy.
    void UpdateSolverState();
    void UpdateSolverPosition();
    /// The place and turn within its parent instead.
    void UpdateSolverLocalPosition();
    void UpdateSolverLocalState();

    Transform& Self() const { return m_Transform->transform; }
    bool IsThere() const { return m_Transform; }

    float m_Weight = 1;
    Vector3 m_SolverPosition{0};
    Quaternion m_SolverRotation{1, 0, 0, 0};

protected:
    Ref<Object> m_Transform;

private:
    Vector3 m_DefaultLocalPosition{0};
    Quaternion m_DefaultLocalRotation{1, 0, 0, 0};
};

/// A joint and the way to the next one.
class Bone : public Point {
public:
    using Point::Point;

    Vector3 Position() const { return Self().Position(); }
    Quaternion Rotation() const { return Self().Rotation(); }
    Object* ParentTransform() const { return m_Transform->Parent(); }

    /// Turns it so that it points there, by a share of the way.
    void Swing(Vector3 swingTarget, float weight = 1);
    void SetToSolverPosition() { Self().SetPosition(m_SolverPosition); }

    float Length = 0;        // to the next one
    Vector3 Axis{-1, 0, 0};  // where the next one lies, as the bone sees it
};
