/*
 * Switches a single debugging needle on and off, and keeps it over the player, aimed at their
 * farm. The first call makes the object and remembers it in `_instance`; the next one finds it
 * there and destroys it.
 */
#include "world/domain/MyDomainArrow.h"

#include "world/World.h"
#include "world/domain/Domain.h"
#include "world/domain/tempPointer.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(MyDomainArrow);
COMPONENT(tempPointer);

void MyDomainArrow::Switch() {
    if (_instance) return _instance->object->Destroy();
    Object* arrow = Object::Create("MyDomainArrow");
    _instance = arrow->Add<MyDomainArrow>();
    World::CreateHeightCube({0, 0, 0}, 0.3f, {arrow, [arrow](Object* needle) {
                                                  needle->SetParent(arrow);
                                                  needle->transform.SetLocalScale({0.3f, 1, 0.3f});
                                                  needle->transform.SetLocalPosition({0, 1, 0});
                                              }});
}

void MyDomainArrow::Update() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const Domain* farm = Domain::GetMyDomain();
    // Until both are there, the needle stays as it was.
    if (!player || !farm) return;
    const Vector3 way = farm->object->transform.Position() - player->position();
    object->transform.SetPosition(player->position() + Vector3(0, 1, 0));
    // The needle's long side is its y axis, so up is the direction that gets turned onto the way.
    object->transform.SetRotation(Rotation::Between({0, 1, 0}, way));
}
