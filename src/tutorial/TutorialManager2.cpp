#include "ui/TutorialManager2.h"

#include <algorithm>
#include <array>
#include <set>

#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "events/LessonEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/progress/PlayerQuests.h"
#include "protocol/PacketIds.h"
#include "session/StateManager.h"
#include "session/ZORProtocol.h"
#include "tutorial/Teaching.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UITeach.h"
#include "ui/UIManager.h"
#include "world/World.h"
#include "world/domain/Building.h"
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
    if (ways <= posCheckMax)
        PlayerEntity::WalkTo(step.ConditionPos, 0);
    else if (ways == posCheckMax + 1)
        Log::Info("Teach Can not Move to Target:{:.1f} {:.1f} nowPos:{:.1f} {:.1f}", step.ConditionPos.x,
                  step.ConditionPos.z, self->position().x, self->position().z);
    ++ways;
    return false;
}

/// Takes away what steps from the given one on would have sold.
void SellWhatIsLeft(const TutorialNode& node, std::size_t from) {
    World* world = World::Instance();
    for (std::size_t i = from; world && i < node.StepList.size(); ++i) {
        if (node.StepList[i].showType != TeachShowType::SellBuilding) continue;
        const auto buildings = Building::GetBuildingByPkey(node.StepList[i].SellBuildingPkey);
        if (!buildings.empty()) world->Q_Remove(buildings.front()->BuildingID);
    }
}

/// Gives back what lessons may have taken.
void ReleaseAll() {
    using enum RequestLockPages::Of;
    ZOREvent::Raise(RequestLockPages{Buildings, false});
    ZOREvent::Raise(RequestLockPages{Products, false});
    TutorialManager2::ControlEnable();
    TutorialManager2::ToolControlEnable();
    if (UITeach* window = TutorialManager2::TeachPlayer()) window->CloseAll();
}

[[maybe_unused]] const bool registered =
    (Script::AddCommand("skipteach", [](const std::string& rest) { TutorialManager2::skipteach({rest}); }),
     true);

}  // namespace

UITeach* TutorialManager2::TeachPlayer() {
    return UIManager::IsShow<UITeach>() ? UIManager::GetUI<UITeach>() : nullptr;
}

bool TutorialManager2::CheckTeaching() {
    const Teaching* now = Teaching::Instance();
    return now && now->selectNode() && now->selectNode()->Tid != 0;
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
    if (!step || step->conditionType != type || !TeachPlayer() || !IsSyncRecord()) return;
    bool isMet = true;
    if (type == None) return now->FinishLater(step->DelayS);
    if (type == PosCheck) isMet = IsThere(*step, now->posCheckCount);
    if (type == UIOpen || type == UIClose)
        isMet = UIManager::IsShow(UIManager::HashOf(step->ConditionParam03)) == (type == UIOpen);
    if (type == QuestCheck) isMet = PlayerData::Of<PlayerQuests>().isQuestComplete(step->ConditionParam01);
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
    if (!IsFinishQuest || CheckTeaching()) return;
    IsFinishQuest = false;
    firstLoadRecord();
}

void TutorialManager2::PlayTargetTeach(std::int32_t Tid) {
    Teaching* now = Teaching::Instance();
    const TutorialNode* node = now && now->LoadData() ? now->LoadData()->Find(Tid) : nullptr;
    if (!node || !TeachPlayer()) return;
    for (const TutorialQuestCheck& front : node->FrontQuestCheckList)
        if (!PlayerData::Of<PlayerQuests>().isQuestComplete(front.QuestPkey)) return;
    for (const TutorialCheck& front : node->FrontTotoraialCheckList)
        if (!CheckTutorialFinishByTid(front.Tid)) return;
    for (const TutorialStep& step : node->StepList)
        SetRecord(step.recordIndex, false, false);
    now->Begin(*node);
}

void TutorialManager2::SkipTid() {
    if (!CheckTeaching()) return;
    Teaching& now = *Teaching::Instance();
    const TutorialNode& node = *now.selectNode();
    ZOREvent::Raise(OnLessonSkipped{node.Tid, now.Step() ? now.Step()->recordIndex : -1});
    const auto next = static_cast<std::size_t>(now.nowTStep() + 1);
    now.End();
    for (const TutorialStep& step : node.StepList)
        SetRecord(step.recordIndex, true, false);
    SellWhatIsLeft(node, next);
    ReleaseAll();
    CheckState();
    UpdateAllLockUI();
    now.LookForNext();
}

void TutorialManager2::skipteach(const std::vector<std::string>&) {
    Teaching* now = Teaching::Instance();
    if (!now || !GetRecord(0)) return Log::Error("現在還不能SKIP 教學! 請稍後在用");
    // What has run has sold its building already.
    std::vector<std::pair<const TutorialNode*, std::size_t>> open;
    if (now->LoadData())
        for (const TutorialNode& node : now->LoadData()->TotoraialList)
            if (!CheckTutorialFinishByTid(node.Tid))
                open.emplace_back(&node, &node == now->selectNode() ? now->nowTStep() + 1 : 0);
    SetRecord(GameDataManager::GetVariableInteger(bigMapLesson, -1), true, false);
    SetRecord(GameDataManager::GetVariableInteger(galleonLesson, 50), true, false);
    Log::Info("N_NewbieTeachSkip");
    ZORProtocol::Send(Protocol::Outer::DebugCommand::ePacketId::N_NewbieTeachSkip, std::uint8_t{0});
    now->End();
    SetAllRecords();
    for (const auto& [node, from] : open)
        SellWhatIsLeft(*node, from);
    ReleaseAll();
    UpdateAllLockUI();
}

void TutorialManager2::resetTeach() {
    if (Teaching* now = Teaching::Instance()) now->End();
    ReleaseAll();
    for (const char* window :
         {"UIImageTutorial", "UITrade_T1", "UITrade_T2", "UITrade_T3", "UIGuideFarm_T2", "UIGuideFarm_T3"})
        UIManager::CloseUI(UIManager::HashOf(window));
    CloseAllUIByTeach();
}

void TutorialManager2::CheckState() {
    if (!StateManager::IsState<StateGuideFarm>() && !StateManager::IsState<StateBigMapTeach>()) return;
    const auto& village = PlayerData::Of<PlayerProfile>().village;
    CacheLoginData::set_village_id(static_cast<std::int32_t>(village.VillageId));
    StateManager::ChangeState<StateBasicControl>();
}

void TutorialManager2::showTeachNow() {
    const Teaching* now = Teaching::Instance();
    if (!now) return Log::Warning("Teach Dead");
    if (!CheckTeaching()) return Log::Warning("No Teach Now");
    Log::Warning("Teach Now:{} Step:{}", now->selectNode()->Tid, now->nowTStep());
}

// Windows that a lesson has opened

void TutorialManager2::OpenUIByTeach(const std::string& uiName) {
    auto& opened = Teaching::Instance()->_TeachLoadUI;
    if (std::ranges::find(opened, uiName) != opened.end()) return;
    UIManager::OpenUI(uiName);
    opened.push_back(uiName);
}

void TutorialManager2::CloseUIByTeach(const std::string& uiName) {
    if (std::erase(Teaching::Instance()->_TeachLoadUI, uiName)) UIManager::CloseUI(UIManager::HashOf(uiName));
}

void TutorialManager2::CloseAllUIByTeach() {
    if (!Teaching::Instance()) return;
    for (const std::string& name : std::exchange(Teaching::Instance()->_TeachLoadUI, {}))
        UIManager::CloseUI(UIManager::HashOf(name));
}
