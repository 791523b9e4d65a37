#include "render/environment/WeatherFX.h"

#include "world/entities/players/PlayerEntity.h"

COMPONENT(WeatherFX);

void WeatherFX::Update() {
    if (const PlayerEntity* player = PlayerEntity::mainPlayer())
        object->transform.SetPosition(player->object->transform.Position());
}
