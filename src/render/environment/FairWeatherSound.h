#pragma once

#include "engine/core/Component.h"

/// Birds and crickets: the sound beside this is silent while rain or snow falls, and outside of the times of
/// a `SeasonsDate` that lies there, too.
class FairWeatherSound : public Component {
protected:
    void Update() override;
};
