/*
 * Moves its object to `around` plus the offset; without `around` it stays put.
 */
#include "render/environment/WeatherFX.h"

COMPONENT(WeatherFX);

void WeatherFX::Update() {
    if (around) object->transform.SetPosition(around->transform.Position() + _offsetPos);
}
