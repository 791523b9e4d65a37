#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// On a panel over the village: a name or bubble over a head that would be half hidden by it isn't shown.
class CoversNames : public Component {
public:
    /// Whether something of that size, with its middle there, touches one.
    static bool IsAt(Vector2 onScreen, Vector2 size);

protected:
    void Enabled() override;
    void Disabled() override;
};
