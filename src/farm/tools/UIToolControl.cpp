/*
 * Decides each frame whether farming, fishing or neither is in use, and opens or closes the tool
 * bars to match. Init opens the panels once so that they exist and can register their callbacks;
 * the frame's check starts only after IsReady has found them and closed the bars again. _nowUIType
 * holds the one kind in use, while FarmTool and FishingTool show which kinds are available, which
 * can be both.
 */
#include "farm/tools/UIToolControl.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "farm/fishing/UIFishing.h"
#include "farm/fishing/UIFishingTool.h"
#include "farm/tools/UIFarmInfo.h"
#include "farm/tools/UIFarmTool.h"
#include "farm/tools/UIToolTip.h"
#include "player/progress/PlayerTools.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIToolControl);

void UIToolControl::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, FarmTool, FishingTool, choice);
    BIND_HANDLERS(bind, clickFarmTool, clickFishingTool);
}

void UIToolControl::Init() {
    // Must come before the panels are opened: UIFarmTool and UIFarmInfo look up this instance in
    // their own Init to register.
    _instance = this;
    FarmTool->SetActive(false);
    FishingTool->SetActive(false);
    UIManager::OpenUI<UIFarmTool>();
    UIManager::OpenUI<UIFarmInfo>();
    UIManager::OpenUI<UIFishingTool>();
    UIManager::OpenUI<UIToolTip>();
}

void UIToolControl::SetUIType(UIToolType type) {
    if (std::exchange(_nowUIType, type) != type) updateTool();
}

void UIToolControl::updateTool() {
    // Whatever is not in use is closed before the other is opened, so the two bars do not overlap.
    if (_nowUIType != UIToolType::fish) UIManager::CloseUI<UIFishingTool>();
    if (_nowUIType != UIToolType::farm) UIManager::CloseUI<UIFarmTool>();
    if (_nowUIType == UIToolType::fish) UIManager::OpenUI<UIFishingTool>();
    if (_nowUIType == UIToolType::farm) UIManager::OpenUI<UIFarmTool>();
}

// What each kind tells

UIToolControl::Events* UIToolControl::EventsOf(UIToolType type) {
    // Farm has slot 0 and fish slot 1, an order on which StateCheckProcess and HideFarm rely. For
    // other types the setters do nothing beyond the log entry.
    if (type == UIToolType::farm || type == UIToolType::fish) return &_events[type == UIToolType::fish];
    Log::Error("Event Set Error");
    return nullptr;
}

// Replaces all four callbacks, whereas the setters below change one and keep the rest. The farm
// needs those: its bar gives check and working, and its info panel gives update and pause.
void UIToolControl::_setEvent(UIToolType type, CheckToolAction check, ToolActionUpdate update,
                              ToolActionPause pause, CheckToolProcessing working) {
    if (Events* events = EventsOf(type))
        *events = {std::move(check), std::move(update), std::move(pause), std::move(working)};
}
void UIToolControl::_setCheckEvent(UIToolType type, CheckToolAction check) {
    if (Events* events = EventsOf(type)) events->check = std::move(check);
}
void UIToolControl::_setUpdateEvent(UIToolType type, ToolActionUpdate update) {
    if (Events* events = EventsOf(type)) events->update = std::move(update);
}
void UIToolControl::_setPauseEvent(UIToolType type, ToolActionPause pause) {
    if (Events* events = EventsOf(type)) events->pause = std::move(pause);
}
void UIToolControl::_setWorkingEvent(UIToolType type, CheckToolProcessing working) {
    if (Events* events = EventsOf(type)) events->working = std::move(working);
}

// Whose turn it is

bool UIToolControl::IsReady() {
    if (isFinish) return true;
    // The panels may not be there in the first frames, so this is tried again each frame until
    // they are. After that isFinish skips the test.
    if (!UIManager::GetUI<UIFarmTool>() || !UIManager::GetUI<UIFishingTool>() ||
        !UIManager::GetUI<UIToolTip>())
        return false;
    UIManager::CloseUI<UIFarmTool>();
    UIManager::CloseUI<UIFishingTool>();
    return isFinish = true;
}

void UIToolControl::Update() {
    if (!IsReady()) return;
    StateCheckProcess();
    choice->SetActive(FarmTool->IsShownItself() && FishingTool->IsShownItself() && !UIFishing::IsUnderWay());
}

/// Neither kind takes the other's place: first nothing is shown.
void UIToolControl::StateCheckProcess() {
    constexpr auto none = UIToolType::none;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    const auto& [farm, fish] = _events;
    if (TutorialManager2::IsTeachLockToolControl()) {
        SetUIType(none);
        FishingTool->SetActive(false);
        return HideFarm();
    }
    // A kind is taken up only while the player stands idle. Fishing is tested first, so it wins
    // when both are possible and none is in use.
    if (player->IsAnimationPlay(player->aniIdleName())) {
        if (fish.check && fish.check() &&
            TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Fishing)) {
            FishingTool->SetActive(true);
            // If farming is in use and only fishing is possible now, this frame ends with none,
            // because the farm's check below fails. Fishing is taken up in the next one.
            if (_nowUIType == none) SetUIType(UIToolType::fish);
            fish.update();
        } else {
            if (_nowUIType == UIToolType::fish) SetUIType(none);
            if (FishingTool->IsShownItself()) fish.pause();
            FishingTool->SetActive(false);
        }
        if (farm.check && farm.check() &&
            TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Farming)) {
            FarmTool->SetActive(true);
            if (_nowUIType == none) SetUIType(UIToolType::farm);
            return farm.update();
        }
        if (_nowUIType == UIToolType::farm) SetUIType(none);
        if (FarmTool->IsShownItself()) HideFarm();
        return;
    }
    // Outside the idle animation, a kind that is at work keeps its bar. Fishing is left alone,
    // while the farm is paused, which hides the crop's info.
    if (_nowUIType == UIToolType::fish && fish.working && fish.working()) return;
    if (_nowUIType == UIToolType::farm && farm.working && farm.working()) return farm.pause();
    // The player is moving or doing something else, so both kinds go away.
    SetUIType(none);
    FishingTool->SetActive(false);
    HideFarm();
}

void UIToolControl::HideFarm() {
    FarmTool->SetActive(false);
    // updateTool closes only the tool bar; the crop's info is hidden by this callback.
    _events[0].pause();
}

// Tools by their level

std::optional<ToolBarFunctionLevel> UIToolControl::GetToolByLevel(std::int32_t group, std::int32_t level) {
    return PlayerTools::GetToolByLevel(group, level);
}

std::int32_t UIToolControl::GetToolMaxLevel(std::int32_t group) {
    // Stays 0 when the group has no tools. Rows may come in any order: levels 1, 3 and 2 give 3.
    std::int32_t highest = 0;
    GameDataManager::LoopTable<ToolBarFunctionLevel>([&](const ToolBarFunctionLevel& tool) {
        if (tool.ToolGroup == group) highest = std::max(highest, tool.ToolLevel);
    });
    return highest;
}
