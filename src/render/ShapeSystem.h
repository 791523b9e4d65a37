#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"

/// The shape of a face model that can be changed, as one value for each slider. No slider moves anything yet.
class ShapeSystem : public Component {
public:
    const std::vector<std::uint8_t>& GetShapeProperties() const { return _values; }
    void LoadShapeProperties(std::vector<std::uint8_t> values) { _values = std::move(values); }
    /// Shows the shape now.
    void ForceUpdate() {}
    /// Melts the shape into the meshes and gives the model that shows it, which may be the same.
    Object* CollapseSkinnedBones() { return object; }

private:
    std::vector<std::uint8_t> _values;
};
