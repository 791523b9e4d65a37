#include "farm/gathering/VillageCollect.h"

#include "engine/core/Binder.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectPoint.h"
#include "farm/gathering/VillageCollects.h"
#include "player/PlayerData.h"
#include "session/StateManager.h"

COMPONENT(VillageCollect);

void VillageCollect::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_pKeyDomain);
}

void VillageCollect::Start() {
    if (StateManager::IsState<StateGuideFarm>()) return object->Destroy(0.5f);
    m_collectGroups.Take(*object, eCollectEntityType::Village);
    SetCollectPoint();
    ZOREvent::Register<OnVillageCollectRefreshed>(this, &VillageCollect::HandleVillageCollectRefreshed);
}

void VillageCollect::HandleVillageCollectRefreshed(const OnVillageCollectRefreshed& refreshed) {
    if (refreshed.PKeyDomainBlock == 0 || refreshed.PKeyDomainBlock == m_pKeyDomain) SetCollectPoint();
}

void VillageCollect::SetCollectPoint() {
    const auto& collects = PlayerData::Of<VillageCollects>();
    const auto* list = collects.CheckAndGetVillageDomainCollectData(m_pKeyDomain);
    if (!list) return;
    // Where the player is on the way to something grows on, even if a new day would have it elsewhere.
    const Ref<CollectPoint> wanted = m_collectGroups.Wanted();
    m_collectGroups.Clear();  // the seed of the day before chose others, also of kinds that grow no more
    m_collectGroups.Grow(list->Points(), collects.RandomSeed, m_pKeyDomain, wanted);
}
