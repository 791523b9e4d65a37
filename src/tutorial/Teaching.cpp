/*
 * Picks the lesson that the player is ready for and leads them through its steps. `LookForNext`
 * waits for the end of the frame, `_getNewTeach` chooses from the table, and `Begin` selects the
 * lesson and has the window play its first step. `finishStep` records the step and moves on; past
 * the last one `PlayTeach` ends the lesson and looks for another. `_selectNode` and `_nowTStep`
 * together say where the player is, and `Step` turns them into a row of the table or null.
 */
#include "tutorial/Teaching.h"

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "events/LessonEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/levelup/LevelUps.h"
#include "player/progress/PlayerQuests.h"
#include "session/StateManager.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UITeach.h"
#include "ui/UIManager.h"
#include "world/World.h"
#include "world/domain/Building.h"

COMPONENT(Teaching);

namespace {

void MakeAmong(UIManager& windows) {
    Object::Create("TutorialManager2", windows.object)->Add<Teaching>();
}
const AtStart teaching([] { UIManager::Made().Add(&MakeAmong); });

}  // namespace

void Teaching::Created() {
    _instance = this;
    StartRoutine(Load());
}

Routine Teaching::Load() {
    co_await Until(+[] { return GameDataManager::IsLoaded(); });
    LoadFileManager::LoadAndInstantiate<TutorialTable>("Tutorial/TeachData", object)
        .Completed.Add({this, [this](TutorialTable* table) {
                            // `_loadData` then stays null, so `IsSyncRecord` stays false and no
                            // lesson is chosen.
                            if (!table) return Log::Error("Teach Data No Loading!!!!");
                            _loadData = table;
                        }});
    const auto isReady = [this] { return _loadData && TutorialManager2::TeachPlayer(); };
    co_await Until(isReady);
    Log::Info("Teach 2 Ready");
}

const TutorialTable* Teaching::LoadData() const {
    return _loadData;
}

const TutorialStep* Teaching::Step() const {
    if (!_selectNode || _nowTStep < 0) return nullptr;
    const auto& steps = _selectNode->StepList;
    // An index past the end gives null: with three steps, step 3 tells `PlayTeach` that the lesson
    // is over.
    return static_cast<std::size_t>(_nowTStep) < steps.size() ? &steps[_nowTStep] : nullptr;
}

void Teaching::SetStep(int step) {
    // A delay still running for the old step would otherwise finish the new one.
    _finish.Cancel();
    posCheckCount = 0;
    _nowTStep = step;
    Debug("StepChange :{}", step);
    if (UITeach* window = TutorialManager2::TeachPlayer()) window->SetStepData(Step());
}

// Lessons

bool Teaching::IsOpen(const TutorialNode& node) {
    bool isOpen = true;
    // The loop goes on after the first unfinished quest so that the debug log names each of them.
    // Earlier lessons are checked only once the quests are done.
    for (const auto& [quest] : node.FrontQuestCheckList) {
        if (PlayerData::Of<PlayerQuests>().isQuestComplete(quest)) continue;
        Debug("Tutorial [{}] Check Quest:{} not finish", node.Tid, quest);
        isOpen = false;
    }
    if (!isOpen) return false;
    for (const auto& [lesson] : node.FrontTotoraialCheckList) {
        if (TutorialManager2::CheckTutorialFinishByTid(lesson)) continue;
        Debug("Tutorial [{}] Check preTid:{} not finish", node.Tid, lesson);
        isOpen = false;
    }
    return isOpen;
}

void Teaching::_getNewTeach() {
    // `IsSyncRecord` also vouches for the table, which the loop below uses without a check.
    if (!TutorialManager2::IsSyncRecord() || !TutorialManager2::TeachPlayer()) return;
    // What they point at is at home.
    if (CacheLoginData::IsOtherVillage() || CacheLoginData::UnitType == eBigMapUnitType::Dungeon ||
        StateManager::IsState<StateBigMap>() || StateManager::IsState<StateBigMapTeach>() ||
        StateManager::IsState<StateGuideFarm>())
        return;
    // The player first hears of a new level.
    if (PlayerData::Of<LevelUps>().OnTurnOnFeatureFlagChange({this, &Teaching::LookForNext}, true)) return;
    // The order of the table decides. A lesson in which no step has a record index counts as
    // finished and is never begun here.
    for (const TutorialNode& node : _loadData->TotoraialList) {
        if (!IsOpen(node)) continue;
        if (!TutorialManager2::CheckTutorialFinishByTid(node.Tid)) return Begin(node);
        Debug("Tutorial Check Tid: [{}] is finish", node.Tid);
    }
}

Routine Teaching::FindNext() {
    co_await EndOfFrame();
    // Asked again after the wait: if several searches were started in one frame, the first to
    // begin a lesson stops the others.
    if (!TutorialManager2::CheckTeaching()) _getNewTeach();
}

void Teaching::Begin(const TutorialNode& node) {
    if (node.Tid == 0) return;  // stands for none
    _selectNode = &node;
    SetStep(0);
    PlayTeach();
}

void Teaching::End() {
    _selectNode = nullptr;
    SetStep(-1);
}

// Steps

void Teaching::PlayTeach() {
    if (UITeach* window = TutorialManager2::TeachPlayer(); window && Step()) return window->playStep();
    End();
    LookForNext();
}

void Teaching::finishStep() {
    const TutorialStep* step = Step();
    if (!step) return;
    if (step->recordIndex >= 0) {
        TutorialManager2::SetRecord(step->recordIndex, true, false);
        ZOREvent::Raise(OnLessonStepFinished{step->recordIndex});
    }
    // Moves on before the locks are refreshed, since `lockLanguagePkey` reads the current step.
    SetStep(_nowTStep + 1);
    TutorialManager2::UpdateAllLockUI();
    PlayTeach();
}

void Teaching::FinishLater(float seconds) {
    // A second call doesn't restart the delay: after 2 seconds were asked for, asking again at 1
    // still ends the step at 2.
    if (!_finish.IsPending()) _finish = CallLater({this, &Teaching::finishStep}, seconds);
}

void Teaching::SellBuilding(std::int32_t building) {
    // A lesson that begins anew has sold it already.
    const TutorialStep* step = _instance->Step();
    // When a lesson is skipped it has ended before this call, so there is no step and this test
    // lets the sale through; `LeftToSell` has already left out what was sold.
    if (step && TutorialManager2::GetRecord(step->recordIndex)) return;
    const auto buildings = Building::GetBuildingByPkey(building);
    if (World* world = World::Instance(); world && !buildings.empty())
        world->Q_Remove(buildings.front()->BuildingID);
}
