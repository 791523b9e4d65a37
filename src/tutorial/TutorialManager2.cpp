#include "ui/TutorialManager2.h"

#include <algorithm>
#include <iterator>

#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "events/LessonEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "protocol/PacketIds.h"
#include "quests/QuestService.h"
#include "session/StateManager.h"
#include "session/ZORProtocol.h"
#include "tutorial/Teaching.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UITeach.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"

// The record is in TeachRecord.cpp, locks are in TeachLocks.cpp.

namespace {

constexpr std::int32_t bigMapLesson = 120, galleonLesson = 170;  // variables that name a bit

/// The player's way there, unless they are near enough already.
bool IsThere(const TutorialStep& step, int& ways) {
    constexpr int posCheckMax = 3;
    const PlayerEntity* self = PlayerEntity::mainPlayer();
    if (!self) return false;
    if (glm::distance(step.ConditionPos, self->position()) <= step.ConditionParam02) return true;
    const bool isTalking = UIManager::IsShow(UIManager::HashOf("UIInteract"));
    if (self->IsBusy() || isTalking) return false;  // they set off afterwards
    const int before = ways++;                      // first: whoever sets off may report where they are
    if (before <= posCheckMax)
        PlayerEntity::WalkTo(step.ConditionPos, 0);
    else if (before == posCheckMax + 1)
        Log::Info("Teach Can not Move to Target:{:.1f} {:.1f} nowPos:{:.1f} {:.1f}", step.ConditionPos.x,
                  step.ConditionPos.z, self->position().x, self->position().z);
    return false;
}

/// Buildings that the lesson would still sell. What it has sold already, maybe before a restart, would now be
/// one of the player's own.
std::vector<std::int32_t> LeftToSell(const TutorialNode& node) {
    std::vector<std::int32_t> buildings;
    if (TutorialManager2::CheckTutorialFinishByTid(node.Tid)) return buildings;
    const Teaching& now = *Teaching::Instance();
    const std::size_t next = &node == now.selectNode() ? now.nowTStep() + 1 : 0;
    for (std::size_t i = next; i < node.StepList.size(); ++i) {
        const TutorialStep& step = node.StepList[i];
        if (step.showType == TeachShowType::SellBuilding && !TutorialManager2::GetRecord(step.recordIndex))
            buildings.push_back(step.SellBuildingPkey);
    }
    return buildings;
}

/// The window is as the step wants it. One that is on its way isn't closed.
bool IsWindowRight(const TutorialStep& step) {
    const int window = UIManager::HashOf(step.ConditionParam03);
    if (step.conditionType == TeachConditionType::UIOpen) return UIManager::IsShow(window);
    return !UIManager::IsShow(window) && !UIManager::instance()->IsOnItsWay(window);
}

/// Gives back what lessons may have taken, and closes what they have opened: the step that would do it won't
/// come.
void ReleaseAll() {
    using enum RequestLockPages::Of;
    TutorialManager2::IsFinishQuest = false;  // none of these windows begins the next lesson
    for (const char* window :
         {"UIImageTutorial", "UITrade_T1", "UITrade_T2", "UITrade_T3", "UIGuideFarm_T2", "UIGuideFarm_T3"})
        UIManager::CloseUI(UIManager::HashOf(window));
    TutorialManager2::CloseAllUIByTeach();
    ZOREvent::Raise(RequestLockPages{Buildings, false});
    ZOREvent::Raise(RequestLockPages{Products, false});
    TutorialManager2::ControlEnable();
    TutorialManager2::ToolControlEnable();
    if (UITeach* window = TutorialManager2::TeachPlayer()) window->CloseAll();
}

/// The server learns of it. There is no answer.
void SendSkipAll() {
    Log::Info("N_NewbieTeachSkip");
    ZORProtocol::Send(Protocol::Outer::DebugCommand::ePacketId::N_NewbieTeachSkip, std::uint8_t{0});
}

/// A place that is only there for a lesson.
bool IsInStagedPlace() {
    return StateManager::IsState<StateGuideFarm>() || StateManager::IsState<StateBigMapTeach>();
}

const AtStart teachCommands([] {
    Script::AddCommand("skipteach", &TutorialManager2::skipteach);
    Script::AddCommand("showteach", [](const std::string&) {
        TutorialManager2::DebugMode = true;
        TutorialManager2::showTeachNow();
    });
});

}  // namespace

UITeach* TutorialManager2::TeachPlayer() {
    return UIManager::IsShow<UITeach>() ? UIManager::GetUI<UITeach>() : nullptr;
}

bool TutorialManager2::CheckTeaching() {
    const Teaching* now = Teaching::Instance();
    return now && now->selectNode() && now->selectNode()->Tid != 0;
}

bool TutorialManager2::IsHoldingPlayer() {
    const TutorialStep* step = CheckTeaching() ? Teaching::Instance()->Step() : nullptr;
    const UITeach* window = TeachPlayer();
    return step && step->showType == TeachShowType::Focus && step->collider &&
           !(window && window->IsWaiting());
}

std::int32_t TutorialManager2::lockLanguagePkey() {
    const TutorialStep* step = Teaching::Instance() ? Teaching::Instance()->Step() : nullptr;
    return step ? step->lockLanguagePkey : 0;
}

// Steps

void TutorialManager2::CheckStepFinish(TeachConditionType type) {
    using enum TeachConditionType;
    Teaching* now = Teaching::Instance();
    const TutorialStep* step = now ? now->Step() : nullptr;
    if (!step || !TeachPlayer()) return;
    Teaching::Debug("now:{}-check:{}", static_cast<int>(step->conditionType), static_cast<int>(type));
    // What a step leads to somebody may have managed without it: its quest is done.
    if ((step->conditionType != type && type != Quest_Done) || !IsSyncRecord()) return;
    bool isMet = true;
    if (type == None) return now->FinishLater(step->DelayS);
    if (type == PosCheck) isMet = IsThere(*step, now->posCheckCount);
    if (type == UIOpen || type == UIClose) isMet = IsWindowRight(*step);
    if (type == QuestCheck) isMet = PlayerData::Of<PlayerQuests>().isQuestComplete(step->ConditionParam01);
    if (type == Quest_Done)
        isMet = PlayerData::Of<PlayerQuests>().isQuestComplete(step->ConditionParam01) ||
                QuestService::CheckQuestComplete(step->ConditionParam01);
    if (isMet) now->finishStep();
}

// Lessons

bool TutorialManager2::CheckTutorialFinishByTid(std::int32_t tid) {
    const TutorialTable* lessons = Teaching::Instance() ? Teaching::Instance()->LoadData() : nullptr;
    const TutorialNode* node = lessons ? lessons->Find(tid) : nullptr;
    return node && std::ranges::all_of(node->StepList, [](const TutorialStep& step) {
               return step.recordIndex < 0 || GetRecord(step.recordIndex);
           });
}

void TutorialManager2::firstLoadRecord() {
    if (Teaching::Instance() && !CheckTeaching()) Teaching::Instance()->_getNewTeach();
}

void TutorialManager2::FinishQuest() {
    // A village that the player leaves teaches nothing more; the next one looks for itself.
    if (!IsFinishQuest || CheckTeaching() || UIManager::IsUnloading()) return;
    IsFinishQuest = false;
    firstLoadRecord();
}

void TutorialManager2::PlayTargetTeach(std::int32_t Tid) {
    Teaching* now = Teaching::Instance();
    const TutorialNode* node = now && now->LoadData() ? now->LoadData()->Find(Tid) : nullptr;
    if (!node || !TeachPlayer() || !Teaching::IsOpen(*node)) return;
    for (const TutorialStep& step : node->StepList)
        SetRecord(step.recordIndex, false, false);
    now->Begin(*node);
}

void TutorialManager2::SkipTid() {
    if (!CheckTeaching()) return;
    Teaching& now = *Teaching::Instance();
    const TutorialNode& node = *now.selectNode();
    ZOREvent::Raise(OnLessonSkipped{node.Tid, now.Step() ? now.Step()->recordIndex : -1});
    const auto toSell = LeftToSell(node);
    now.End();
    for (const TutorialStep& step : node.StepList)
        SetRecord(step.recordIndex, true, false);
    std::ranges::for_each(toSell, &Teaching::SellBuilding);
    ReleaseAll();
    // Only the lesson's own lies below the button that skips.
    UIManager::CloseUI(UIManager::HashOf("UILoading"));
    UpdateAllLockUI();
    if (IsInStagedPlace()) return CheckState();  // the village looks for the next one when it is there
    now.LookForNext();
}

void TutorialManager2::skipteach(const std::vector<std::string>&) {
    Teaching* now = Teaching::Instance();
    if (!now || !GetRecord(0)) return Log::Error("現在還不能SKIP 教學! 請稍後在用");
    std::vector<std::int32_t> toSell;
    if (now->LoadData())
        for (const TutorialNode& node : now->LoadData()->TotoraialList)
            std::ranges::copy(LeftToSell(node), std::back_inserter(toSell));
    SetRecord(GameDataManager::GetVariableInteger(bigMapLesson, -1), true, false);
    SetRecord(GameDataManager::GetVariableInteger(galleonLesson, 50), true, false);
    SendSkipAll();
    const bool wasTeaching = CheckTeaching();
    now->End();
    SetAllRecords();
    std::ranges::for_each(toSell, &Teaching::SellBuilding);
    ReleaseAll();
    if (wasTeaching) UIManager::CloseUI(UIManager::HashOf("UILoading"));  // the lesson's own
    UpdateAllLockUI();
}

void TutorialManager2::resetTeach() {
    if (Teaching* now = Teaching::Instance()) now->End();
    ReleaseAll();
}

void TutorialManager2::CheckState() {
    if (IsInStagedPlace()) CacheLoginData::EnterOwnVillage();
}

void TutorialManager2::showTeachNow() {
    const Teaching* now = Teaching::Instance();
    if (!now) return Log::Warning("Teach Dead");
    if (!CheckTeaching()) return Log::Warning("No Teach Now");
    Log::Warning("Teach Now:{} Step:{}", now->selectNode()->Tid, now->nowTStep());
}

// Windows that a lesson has opened

void TutorialManager2::OpenUIByTeach(const std::string& uiName) {
    UIManager::OpenUI(uiName);  // the player may have closed it meanwhile
    auto& opened = Teaching::Instance()->_TeachLoadUI;
    if (std::ranges::find(opened, uiName) == opened.end())
        opened.push_back(uiName);
    else
        Teaching::Debug("{} 已經被開啟 ERROR", uiName);
}

void TutorialManager2::CloseUIByTeach(const std::string& uiName) {
    if (std::erase(Teaching::Instance()->_TeachLoadUI, uiName))
        UIManager::CloseUI(UIManager::HashOf(uiName));
    else
        Teaching::Debug("{} 沒有被開啟 ERROR", uiName);
}

void TutorialManager2::CloseAllUIByTeach() {
    if (!Teaching::Instance()) return;
    for (const std::string& name : std::exchange(Teaching::Instance()->_TeachLoadUI, {}))
        UIManager::CloseUI(UIManager::HashOf(name));
}
