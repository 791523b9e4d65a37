// What can be had at the place to gather that the player has chosen.

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "world/hud/UIBasicControl.h"

void UIBasicControl::ClickCollectInfo() {
    constexpr std::int32_t title = 1811127;
    const std::int32_t group = 0;
    UIConfirmBox::Icons icons;
    std::int64_t weight = 0;
    GameDataManager::LoopTable<DropList>([&](const DropList& drop) {
        if (drop.DropGroupId != group) return;
        icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(drop.DropItemId, ""));
        weight += drop.DropWeight;
    });
    if (weight != 0) UIConfirmBox::Show_Text_Items(title, icons);
}
