/*
 * Registers the component and binds its colour and strength.
 */
#include "engine/render/StudioLight.h"

COMPONENT(StudioLight);

void StudioLight::Bind(Binder& bind) {
    BIND_FIELDS(bind, color, strength);
}
