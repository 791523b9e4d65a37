// What can be had at the place to gather that the player has chosen.

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "events/WorldEvents.h"
#include "farm/gathering/CollectEntity.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "world/control/UIBasicControl.h"

// An empty request clears the choice, and ClickCollectInfo then does nothing.
void UIBasicControl::HandleSelectCollectionPoint(const RequestSelectCollectionPoint& request) {
    _collectPoint = request.Point;
}

void UIBasicControl::ClickCollectInfo() {
    constexpr std::int32_t title = 1811127;
    if (!_collectPoint || !_collectPoint->CollectData) return;
    const std::int32_t group = _collectPoint->CollectData->ToolDrop00;
    UIConfirmBox::Icons icons;
    std::int64_t weight = 0;
    // Each row of the drop group gives an icon, so a thing listed in two rows appears twice.
    GameDataManager::LoopTable<DropList>([&](const DropList& drop) {
        if (drop.DropGroupId != group) return;
        icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(drop.DropItemId, ""));
        weight += drop.DropWeight;
    });
    // The box opens only if the weights add up to something: a group without rows, or with weights
    // of 0 alone, shows nothing.
    if (weight != 0) UIConfirmBox::Show_Text_Items(title, icons);
}
