#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Binder.h"

/// One change that a slider makes to a bone. Amounts are hundredths: of a unit that the bone moves, of half a
/// turn, or of its size.
struct ShapeBoneItem {
    enum class TransformType : std::int32_t { T, R, S };  // moves, turns, scales
    enum Axial : std::int32_t { X = 2, Y = 4, Z = 8, All = 14 };

    ShapeBoneItem() = default;
    explicit ShapeBoneItem(std::int32_t boneID) : boneID(boneID) {}

    /// Its name in the model's file; the face looks up `boneID` by it.
    std::string bone;
    std::int32_t boneID = -1;
    TransformType type = TransformType::T;
    std::int32_t axial = X;
    float leftVal = 0, rightVal = 0;  // with the slider at that end

    /// What it changes with the slider there, on the axes that it has.
    Vector3 ChangeAt(float process) const;
    void Bind(Binder& bind);
};

/// One slider of a face.
struct ShapeItem {
    ShapeItem() = default;
    explicit ShapeItem(std::string name) : name(std::move(name)) {}

    std::string name;
    float process = 0;  // -1 is the left end, 1 the right one
    std::vector<ShapeBoneItem> boneItems;

    /// As looks keep it: 0 to 255, with 128 in the middle.
    std::int32_t Value() const;
    void SetValue(std::int32_t value);
    void Bind(Binder& bind);
};
