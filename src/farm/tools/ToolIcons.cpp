/*
 * Holds the small icons and the text tip for work on the fields. PressedToolIcon measures a press:
 * PointerDown starts the time, Update adds to it until it counts as long, and PointerUp clears it
 * all. Its subclasses add a hint or an owned count around those steps, so the order in which they
 * call the base matters.
 */
#include "farm/tools/ToolIcons.h"

#include "data/GameDataManager.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/InputManager.h"

COMPONENT(sowSeedIcon);
COMPONENT(FertilizerIcon);
COMPONENT(ToolItemIcon);
COMPONENT(FarmItemTip);

void PressedToolIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, Icon, Selected, Count);
}

void PressedToolIcon::SetShowData(std::int32_t pKey, int idx) {
    _Pkey = pKey;
    _idx = idx;
    ShowData();
}

void PressedToolIcon::PointerDown(PointerEvent&) {
    isPress = true;
    isLongPress = false;
    PressTime = 0;
}

void PressedToolIcon::PointerUp(PointerEvent&) {
    isPress = isLongPress = false;
    PressTime = 0;
}

void PressedToolIcon::Update() {
    // Once a press is long the time stops; the flag stays set until the finger is lifted.
    if (!isPress || isLongPress) return;
    PressTime += Clock::Delta();
    isLongPress = PressTime > InputManager::LongPressMaxTime;
}

void sowSeedIcon::PointerDown(PointerEvent& event) {
    constexpr std::int32_t pullIt = 1748025;
    // The base has to be called, or the press would not be timed.
    PressedToolIcon::PointerDown(event);
    UIPromptMessage::PositionMsg(pullIt, eFlyObjPositionType::UIObj, object->transform.Position());
}

void FertilizerIcon::ShowData() {
    const auto row = GameDataManager::GetData<FertilizerList>(_Pkey, Key::Any);
    // A key without a row shows 0 instead of keeping the former count.
    const auto owned = row ? PlayerData::Of<PlayerItems>().GetSingleStorageItem(row->FertilizerItem).Num : 0;
    Count->SetText(std::to_string(owned));
}

void FertilizerIcon::PointerUp(PointerEvent& event) {
    // Must come before the base call, which clears isLongPress; afterwards each press would look
    // short. Only a short press refreshes the count.
    if (!isLongPress) ShowData();
    PressedToolIcon::PointerUp(event);
}

void ToolItemIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, Grid, Icon, Selected);
}

void FarmItemTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, ItemName, ItemTime, ItemCount);
}

void FarmItemTip::ShowItemTip(const std::string& name, const std::string& time, const std::string& count) {
    ItemName->SetText(name);
    ItemTime->SetText(time);
    ItemCount->SetText(count);
}
