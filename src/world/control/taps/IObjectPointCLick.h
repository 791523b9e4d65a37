#pragma once

#include "engine/core/Component.h"

/// What a tap may meet. Of two at a like distance the higher number takes it.
enum class PointClickEnum {
    None,
    FishingWater,
    Terrain,
    Nature = 101,
    Building = 201,
    Farming = 301,
    Animal = 401,
    Players = 501,
    Totem = 601,
    StreetSigh = 700,
    NPC
};

/// Base of everything in a village that answers to touches. It needs a collider on its own object. The
/// world's touch area (`ControlByRaycastV3`) picks one and calls it.
class IObjectPointCLick : public Component {
public:
    /// True when it has taken the tap; otherwise the player walks there.
    virtual bool OnObjectClick() { return false; }
    /// True ends the press; otherwise it is asked again in the next frame.
    virtual bool OnObjectLongPress() { return false; }
    virtual bool OnObjectPointerDown() { return false; }

    PointClickEnum GetLayer() const { return _ObjectLayer; }

    // Of the last pick that met it: where, how far away, and how it counts among others

    Vector3 GetClickPointer() const { return _hitPoint; }
    float GetDistance() const { return _distance; }
    float GetWeight() const { return _weight; }
    void SetClickPointer(Vector3 hitPoint, float distance) {
        _hitPoint = hitPoint;
        _distance = distance;
    }
    void SetWeight(float weight) { _weight = weight; }

protected:
    explicit IObjectPointCLick(PointClickEnum layer) : _ObjectLayer(layer) {}
    /// Puts the object where picks look for it.
    void Created() override;
    /// Names the place and the kind in the log.
    void LogClick() const;

private:
    PointClickEnum _ObjectLayer;
    Vector3 _hitPoint{0, 0, 0};
    float _distance = 0, _weight = 0;
};
