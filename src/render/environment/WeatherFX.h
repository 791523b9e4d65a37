#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Rain, snow and the like: it goes where the player goes.
class WeatherFX : public Component {
public:
    /// Null while there is none.
    static WeatherFX* Instance() { return _instance; }
    /// Set by whoever is the player.
    static inline Ref<Object> around;
    /// From the player.
    static inline Vector3 _offsetPos{0, 0, 0};

protected:
    void Created() override { _instance = this; }
    void Update() override;

private:
    static inline Ref<WeatherFX> _instance;
};
