#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"

/// An effect that is played once at a place in the world and then goes.
class GlobalFX : public Component {
public:
    /// By the number of its address; nothing when it has none.
    static void PlayFX(std::int32_t pkey, Vector3 position);
    static void PlayFX(std::string path, Vector3 position);

protected:
    void Start() override;
    void Update() override;

private:
    float _time = 0, _timeMax = 1;  // seconds
};
