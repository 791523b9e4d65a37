/*
 * Collects the gather points below its object once at the start and lets the stored dungeon list
 * grow on them.
 */
#include "farm/gathering/DungeonCollect.h"

#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/DungeonCollects.h"
#include "player/PlayerData.h"
#include "session/StateManager.h"

COMPONENT(DungeonCollect);

void DungeonCollect::Start() {
    if (StateManager::IsState<StateGuideFarm>()) return object->Destroy(0.5f);
    m_collectGroups.Take(*object, eCollectEntityType::Dungeon);
    // Must follow Take, since Grow finds only groups already taken.
    SetCollectPoint();
}

void DungeonCollect::SetCollectPoint() {
    const auto& list = PlayerData::Of<DungeonCollects>().DungeonCollectData;
    // Without a list nothing grows; dungeons pass 0 as land block.
    if (list) m_collectGroups.Grow(list->Points(), list->RandomSeed, 0);
}
