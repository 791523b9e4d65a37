/*
 * Answers a tap on the galleon with a message and a request to guide the player to the first
 * villager whose row has BtnGalleon set; without one it only returns false.
 */
#include "bigmap/galleon/PointClick_Galleon.h"

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(PointClick_Galleon);

bool PointClick_Galleon::OnObjectClick() {
    constexpr std::int32_t whoHasTheList = 1757104, toVillager = 1;
    const auto villager =
        GameDataManager::FirstRow<BiologyList>([](const BiologyList& row) { return row.BtnGalleon != 0; });
    if (!villager) return false;
    UIPromptMessage::CenterMsg(whoHasTheList);
    ZOREvent::Raise(RequestGuidePlayer{toVillager, villager->Pkey});
    return true;
}
