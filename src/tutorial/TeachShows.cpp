// What the steps of lessons do when they begin.

#include "engine/core/Log.h"
#include "events/LessonEvents.h"
#include "events/ZOREvent.h"
#include "tutorial/Teaching.h"
#include "tutorial/UIImageTutorial.h"
#include "tutorial/UITeach.h"
#include "tutorial/VideoController.h"
#include "tutorial/marks/TeachTouchPointer.h"
#include "ui/UIManager.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/scenes/SignalController.h"

namespace {

void TurnCamera(const TutorialStep& step) {
    if (auto* camera = UIBasicControlCamera::instance()) camera->SetView(step.ShiftCamZoom, step.ShiftCamDir);
}

void PutPlayer(const TutorialStep& step) {
    PlayerEntity* self = PlayerEntity::mainPlayer();
    if (!self) return;
    Vector3 place = step.ShiftTarget;
    // The height comes from the ground at x and z; the y in the step's target is ignored.
    place.y = World::GetHeightByPosition({place.x, 0, place.z});
    // The direction is the z axis turned about y by `ShiftDir`, so 0 leaves the player facing
    // along +z.
    self->FaceTo(Rotation::FromEuler({0, step.ShiftDir, 0}) * Vector3(0, 0, 1), 0);  // ends any other turn
    self->StopMove(place, true);
}

// The first match in the order of `Each` is taken, which needn't be the nearest. Exactly 250 away
// still counts, and with nobody in range the step shows nothing.
void LetVillagerTalk(std::int32_t biology) {
    constexpr float radius = 250;
    NpcEntity* found = nullptr;
    Inhabitants::Each<NpcEntity>([&](NpcEntity& villager) {
        if (!found && villager.biologyListKey == biology && villager.GetDistanceWithPlayer() <= radius)
            found = &villager;
    });
    if (!found) return;
    const auto row = found->BiologyListData();
    // Without a row for this villager, talk 0 is played and no row is passed on.
    found->PlayTalk(row ? row->BiologyGreetTalk : 0, row ? &*row : nullptr);
}

}  // namespace

// `showType` alone picks the case, and each case returns, so a step does one kind of thing. There
// is no default: a kind without a case does nothing.
void UITeach::Act(const TutorialStep& step) {
    using enum TeachShowType;
    using Lists = RequestLockPages::Of;
    switch (step.showType) {
        case None:
            return;
        case Focus:
            FoucsZone->SetupMask(step.targetUITag, step.tagPKey, step.offset, step.sizeOffset,
                                 step.showAround, step.alpha, step.collider);
            return SetupPointer(step);
        case FreeAndDetect:
            FoucsZone->SetupFreeMask(step.targetUITag, step.tagPKey);
            return SetupPointer(step);
        case NoFocus:
        case NoFreeAndDetect:
            return FoucsZone->CloseMask();
        case Hint:
            return HintShow(step.HintTextID, step.HintIdx);
        case NoHint:
            return closeHint();
        case ShowGuide:
            return UIManager::OpenUI<UIImageTutorial>(step.GuideAddress, step.GuideDelay);
        case ShiftPos:
            // The camera turns first. If placing the player ends the step, the next one may set
            // its own view, which a later turn would overwrite.
            TurnCamera(step);
            return PutPlayer(step);  // which may end the step
        case CameraChange:
            return TurnCamera(step);
        case PlayerTimeline:
            return PlayTimeline(step);
        case OpenUIInTeach:
            // A name that belongs to no kind of window goes to `PassOver`, and so never enters the
            // list of windows that lessons have opened.
            if (!FindComponentKind(step.TargetUI)) return PassOver(step.TargetUI);
            return TutorialManager2::OpenUIByTeach(step.TargetUI);
        case CloseUIInTeach:
            // Closes the window only if a lesson opened it and it is still in that list; one that
            // the player opened stays.
            return TutorialManager2::CloseUIByTeach(step.TargetUI);
        case CloseAllUIInTeach:
            return TutorialManager2::CloseAllUIByTeach();
        case PlayerVideoLoading:
            return LoadVideo(step);
        case PlayerVideoPlay:
            return PlayVideo();
        case TalkNPC:
            return LetVillagerTalk(step.NPCBioPkey);
        case OpenLoading:
            Log::Info("OpenLoading");
            // Opened directly, not through `OpenUIByTeach`, so `CloseAllUIByTeach` doesn't know of
            // it and the skipping code closes it by name. It has to open before the lesson's own
            // object becomes the last sibling: with five children that is index 4.
            UIManager::OpenUI("UILoading");
            // It can be skipped all the same.
            return object->SetSiblingIndex(object->Parent()->ChildCount() - 1);
        case CloseLoading:
            Log::Info("CloseLoading");
            UIManager::CloseUI(UIManager::HashOf("UILoading"));
            return;
        case SellBuilding:
            return Teaching::SellBuilding(step.SellBuildingPkey);
        case ControlEnable:
            return TutorialManager2::ControlEnable();
        case ControlDisable:
            return TutorialManager2::ControlDisable();
        case PlayerForceMove:
            // Whatever it is doing.
            if (PlayerEntity* self = PlayerEntity::mainPlayer())
                self->pathFind()->MovePath(step.PlayerMoveTarget, 0, true, {}, true);
            return;
        case ToolControlEnable:
            return TutorialManager2::ToolControlEnable();
        case ToolControlDisable:
            return TutorialManager2::ToolControlDisable();
        // Both halves of a pair share one call, and the comparison gives the flag: `UILockEnable`
        // switches the mask on, `UILockDisable` switches it off. The four pairs below work alike.
        case UILockEnable:
        case UILockDisable:
            Teaching::Debug("{}", step.showType == UILockEnable ? "UILockEnable" : "UILockDisable");
            return UIMask->SetActive(step.showType == UILockEnable);
        case UILockMainInfoEnable:
        case UILockMainInfoDisable:
            return MainInfoMask->SetActive(step.showType == UILockMainInfoEnable);
        case UILockMapInfoEnable:
        case UILockMapInfoDisable:
            return MapInfoMask->SetActive(step.showType == UILockMapInfoEnable);
        case UILockMainQuestEnable:
        case UILockMainQuestDisable:
            return MainQuestMask->SetActive(step.showType == UILockMainQuestEnable);
        case UILockSystemInfoEnable:
        case UILockSystemInfoDisable:
            return SystemInfoMask->SetActive(step.showType == UILockSystemInfoEnable);
        case UILockChatEnterEnable:
        case UILockChatEnterDisable:
            return ChatEnterMask->SetActive(step.showType == UILockChatEnterEnable);
        case QuestGuildForceShow:
            return ZOREvent::Raise(RequestQuestDetail{});
        case UIBuildLockScroll:
        case UIBuildUnLockScroll:
            // The flag is true for the locking half and false for the other. `ReleaseAll` raises
            // the same request with false for both lists, so a skipped lesson leaves neither
            // locked.
            return ZOREvent::Raise(RequestLockPages{Lists::Buildings, step.showType == UIBuildLockScroll});
        case UIProductLockScroll:
        case UIProductUnLockScroll:
            return ZOREvent::Raise(RequestLockPages{Lists::Products, step.showType == UIProductLockScroll});
        case UISystemTrayOpen:
            return ZOREvent::Raise(RequestSystemTray{});
    }
}

/// What is pulled over the fields until this has happened.
static ToolFuncType ToolUntil(TeachConditionType condition) {
    using enum TeachConditionType;
    // `Quest_Done` shares the tool of `Farm_Format`. Conditions that aren't listed give `none`, so
    // a new farming condition needs its own case here.
    switch (condition) {
        case Farm_Format:
        case Quest_Done:
            return ToolFuncType::format;
        case Farm_Planting:
            return ToolFuncType::planting;
        case Farm_Harvest:
            return ToolFuncType::harvest;
        case Farm_Watering:
            return ToolFuncType::watering;
        default:
            return ToolFuncType::none;
    }
}

// Finger, arrow and drag finger are each set up on every call, with their flags passed on even
// when false. All three share `ArrowDirect`, and the tool of the drag finger follows from what the
// step waits for.
void UITeach::SetupPointer(const TutorialStep& step) {
    FoucsZone->SetupFinger(step.showFinger, step.ArrowDirect, step.FingerMirror);
    FoucsZone->SetupArrow(step.showArrow, step.ArrowDirect);
    FoucsZone->SetupDragFinger(step.showDragFinger, step.ArrowDirect, ToolUntil(step.conditionType));
}

// Cut-scenes and films: the lesson can't be left while one plays

void UITeach::PlayTimeline(const TutorialStep& step) {
    _timelinePlayer = SignalController::Play(step.TimelineName);
    // With no timeline to play, no `OnStop` can be expected to end the step, so it is passed over
    // and the flag stays off.
    if (!_timelinePlayer) return PassOver(step.TimelineName);
    _isTimelineOn = true;
    ShowSkipButton();
}

// The state is cleared before the step is reported as finished. Finishing may start the next step
// at once, and if that plays a timeline too, clearing afterwards would wipe out its player and
// flag.
void UITeach::OnStop() {
    _isTimelineOn = false;
    _timelinePlayer = nullptr;
    ShowSkipButton();
    TutorialManager2::CheckStepFinish(TeachConditionType::TimelineFinish);
}

// Only prepares the film; a later step with `PlayerVideoPlay` starts it. The callback is handed
// over here already, so `OnFinishVideo` can run while the step still waits for loading.
void UITeach::LoadVideo(const TutorialStep& step) {
    VideoObj->SetActive(true);
    ShowSkipButton();
    VControl->Setup(step.VideoAddress, false, {this, &UITeach::OnFinishVideo});
    VControl->DisableCamera = true;
}

void UITeach::PlayVideo() {
    Log::Info("PlayerVideoPlay");
    // Without a clip the film counts as over at once, so the lesson doesn't wait for an end that
    // never comes.
    if (!VControl->HasClip()) return OnFinishVideo();
    VControl->Play(true);
}

/// The film's player says that it is over when it is hidden.
void UITeach::OnFinishVideo() {
    // Read before hiding, because hiding calls this method again. The outer call sees true and
    // reports nothing; the inner one sees false and reports `PlayerVideoFinish`, so the end is
    // reported once.
    const bool wasThere = VideoObj->IsShownItself();
    // Kept because the inner call may already move the lesson on and change `_stepData`.
    const TutorialStep* step = _stepData;
    VideoObj->SetActive(false);
    ShowSkipButton();
    if (!wasThere) TutorialManager2::CheckStepFinish(TeachConditionType::PlayerVideoFinish);
    const bool waitsForIt = step && step->conditionType == TeachConditionType::playerVideoLoadingFinish;
    // A film that ends while its step still waits for loading won't meet that condition any more,
    // so the step is passed over. The comparison with `_stepData` keeps the outer call from doing
    // so again after the inner one has moved on.
    if (waitsForIt && step == _stepData) PassOver(step->VideoAddress);
}
