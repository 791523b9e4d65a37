#pragma once

#include "protocol/enums/PlayerEnums.h"

/// What is turned on for the player alone, such as the gifts of the day. The client is told.
namespace features {

bool IsOn(Protocol::eTurnOnFeatureType feature);
void TurnOn(Protocol::eTurnOnFeatureType feature, bool isOn);

}  // namespace features
