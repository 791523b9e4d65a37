#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// On a panel over the village or the map: what floats there, such as a name over a head, isn't shown where
/// the panel would hide half of it.
class CoversNames : public Component {
public:
    /// Whether something of that size, with its middle there, touches one.
    static bool IsAt(Vector2 onScreen, Vector2 size);

protected:
    void Enabled() override;
    void Disabled() override;
};
