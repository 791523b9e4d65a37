/*
 * Sends the player to a tapped place, to the `GuidePoint` of its `CollectEntity` or else to the
 * object itself within `m_radius`, and asks for the place to be selected if it can be gathered.
 */
#include "farm/gathering/PointClick_Nature.h"

#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(PointClick_Nature);

void PointClick_Nature::Created() {
    IObjectPointCLick::Created();
    _entity = object->Get<CollectEntity>();
    // Without an entity the default of 0.1 stays.
    if (_entity) m_radius = _entity->fightAttribute.radius;
}

bool PointClick_Nature::OnObjectClick() {
    if (_entity)
        PlayerEntity::WalkTo(_entity->GuidePoint, 0);
    else
        PlayerEntity::WalkTo(object->transform.Position(), m_radius);
    if (_entity && _entity->IsCollect()) ZOREvent::Raise(RequestSelectCollectionPoint{_entity});
    return true;
}
