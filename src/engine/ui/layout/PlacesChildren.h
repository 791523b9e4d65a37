#pragma once

#include <optional>

#include "engine/math/Vector.h"

/// A component that places the children of its object itself. Asked in the layout step when the object's
/// size, its children or their sizes have changed; `UIRect::PlaceIn` puts a child into an area.
struct PlacesChildren {
    virtual void PlaceChildren() = 0;
    /// The size that the object needs to hold them, if it has one to ask for.
    virtual std::optional<Vector2> SizeOfChildren() const { return std::nullopt; }

protected:
    ~PlacesChildren() = default;
};
