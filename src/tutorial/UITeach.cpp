/*
 * Shows one lesson step at a time and watches for its end. A step is stored first and played
 * afterwards; if it points at something that isn't on screen yet, playing it repeats by timer
 * until the target is there. The frame update then asks about conditions such as a finished quest
 * or a reached place, and keeps words and skip button where they belong. Several calls in here can
 * end the step while they run, so the code compares the stored step with its own copy before it
 * goes on.
 */
#include "tutorial/UITeach.h"

#include <algorithm>
#include <utility>

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/UICanvas.h"
#include "session/StateManager.h"
#include "tutorial/Teaching.h"
#include "tutorial/VideoController.h"
#include "tutorial/marks/TeachTouchPointer.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/scenes/SignalController.h"

COMPONENT(UITeach);

namespace {

constexpr int overPanels = 115;  // between the windows of layers 9 and 10

// Compares addresses, so a window counts only if it is the very one that the manager holds under a
// listed name.
bool IsOpenedByLesson(const UIBase& window) {
    return std::ranges::any_of(Teaching::Instance()->_TeachLoadUI, [&](const std::string& name) {
        return UIManager::GetUI(UIManager::HashOf(name)) == &window;
    });
}

/// The window that lies between the player and the lesson. What it has opened itself belongs to it, and so
/// does all where there are lessons only.
UIBase* WindowInFront() {
    const bool isStaged =
        StateManager::IsState<StateGuideFarm>() || StateManager::IsState<StateBigMapTeach>();
    UIBase* front = isStaged ? nullptr : UIManager::WindowInFront();
    // Only the frontmost window is looked at: if the lesson opened that one, the answer is null,
    // whatever lies behind it.
    return front && IsOpenedByLesson(*front) ? nullptr : front;
}

}  // namespace

void UITeach::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, FoucsZone, GuideHint, GuideText, VideoObj, VControl, Spoken, Helper, HelpRT, HelpIcon,
                HelpText, UIMask, MainInfoMask, MapInfoMask, MainQuestMask, SystemInfoMask, ChatEnterMask,
                SkipBtn);
    BIND_HANDLERS(bind, clickMask, OnClickSkip, OnClickWords);
}

void UITeach::Init() {
    closeHint();
    Helper->SetActive(false);
    VideoObj->SetActive(false);
    SkipBtn->SetActive(false);
    // Later placements go back to this value, so it has to be read before anything moves the
    // button.
    _skipPlace = SkipBtn->Rect()->AnchoredPosition();
    CloseAllMask();
}

/// What is locked of the village's panels leaves free the windows that open over them.
void UITeach::RegisterEvent() {
    MainInfoMask->Parent()->Get<UICanvas>()->SetOrder(overPanels);
}

// Steps

void UITeach::SetStepData(const TutorialStep* step) {
    // A retry left from the step before would play the new one ahead of its own playStep call.
    _retry.Cancel();
    _tries = 0;
    _stepData = step;
    // Only the end of teaching puts the button back here; from one step to the next it stays until
    // the words are arranged again.
    if (!step) SkipBtn->Rect()->SetAnchoredPosition(_skipPlace);
    ShowSkipButton();
}

// Only these two kinds of step wait for a target; the others are shown at once.
bool UITeach::IsPointing() const {
    return _stepData && (_stepData->showType == TeachShowType::Focus ||
                         _stepData->showType == TeachShowType::FreeAndDetect);
}

void UITeach::playStep() {
    constexpr float beforeNextTry = 0.1f;
    constexpr int triesForUnknown = 100;
    const TutorialStep* step = _stepData;
    if (!step || !TutorialManager2::CheckTeaching()) return;
    if (IsPointing() && !FoucsZone->checkTargetUILoaded(step->targetUITag, step->tagPKey)) {
        FoucsZone->CloseMask();
        // The window that it leads to may be open already, and cover it.
        if (step->conditionType == TeachConditionType::UIOpen)
            TutorialManager2::CheckStepFinish(TeachConditionType::UIOpen);
        // The check above may have ended the step; going on would count a miss against the next
        // one.
        if (_stepData != step) return;
        // What the player walks to first may come late, and without it the deed ends the step, too.
        const bool mayCome = step->showType == TeachShowType::FreeAndDetect ||
                             TutorialManager2::GetTagObj(step->targetUITag, step->tagPKey);
        // Only misses in a row add up, since a target that may still come sets the count to 0. At
        // one try every 0.1 seconds the 101st miss, after about 10 seconds, gives the step up.
        _tries = mayCome ? 0 : _tries + 1;
        if (_tries > triesForUnknown) return PassOver(step->targetUITag);
        // The step can also be played from elsewhere while a retry is waiting, and that must not
        // start a second timer.
        if (!_retry.IsPending()) _retry = CallLater({this, &UITeach::playStep}, beforeNextTry);
        return;
    }
    // When this call didn't come from the timer, a waiting retry would show the step a second
    // time.
    _retry.Cancel();
    Act(*step);
    if (_stepData != step) return;  // it has ended with its own deed
    HelperShow(step->IntroducerMode, step->IntroduceTalkPkey, step->IntroduceTalkIcon,
               step->IntroduceTalkPos);
    using enum TeachConditionType;
    const bool waitsForWindow = step->conditionType == UIOpen || step->conditionType == UIClose;
    // With no component kind of that name the window could neither open nor close, and the lesson
    // would stand still here.
    if (waitsForWindow && !FindComponentKind(step->ConditionParam03)) return PassOver(step->ConditionParam03);
    // A window may have been opened before it is asked for.
    if (step->conditionType == None || step->conditionType == UIOpen)
        TutorialManager2::CheckStepFinish(step->conditionType);
}

void UITeach::PassOver(const std::string& what) {
    Log::Error("a lesson needs '{}', which there isn't", what);
    Teaching::Instance()->finishStep();
}

void UITeach::Update() {
    // The end of a timeline is found by polling. A player that has vanished counts as ended, so
    // OnStop runs in that case as well.
    if (_isTimelineOn && (!_timelinePlayer || !_timelinePlayer->IsUnderWay())) OnStop();
    if (!_stepData) return;
    LayWords();
    // Left alone while a retry is pending, because that calls playStep by itself.
    if (IsPointing() && !_retry.IsPending() && FoucsZone->chechNeedMatch()) playStep();
    // The step is tested again because playStep may have ended it. With ConditionParam01 set, a
    // finished quest is asked about in each frame, besides the step's own condition.
    if (_stepData && _stepData->ConditionParam01 != 0 &&
        _stepData->conditionType != TeachConditionType::QuestCheck)
        TutorialManager2::CheckStepFinish(TeachConditionType::Quest_Done);
    if (!_stepData || _stepData->conditionType != TeachConditionType::PosCheck) return;
    const PlayerEntity* self = PlayerEntity::mainPlayer();
    // Asks only when the player stands idle with no path to follow, so walking past the place
    // isn't enough here.
    if (self && !self->pathFindEnable() && self->currentAniName() == self->aniIdleName())
        TutorialManager2::CheckStepFinish(TeachConditionType::PosCheck);
}

// What it shows

void UITeach::HintShow(std::int32_t textId, std::int32_t showIdx) {
    // GuideText needs an entry for each box in GuideHint, since both are read with the same index.
    for (std::size_t i = 0; i < GuideHint.size(); ++i) {
        const bool isIt = static_cast<std::int32_t>(i) == showIdx;
        GuideHint[i]->SetActive(isIt);
        if (isIt) GuideText[i]->SetText(StringReader::GetStringEX(textId));
    }
}

void UITeach::HelperShow(IntroduceType type, std::int32_t textPkey, IntroduceIconType Icon, Vector2 pos) {
    // Keep passes both tests and leaves the speaker as it is, but the words are still laid and
    // arranged anew below.
    if (type == IntroduceType::Close) Helper->SetActive(false);
    if (type == IntroduceType::Open) {
        Helper->SetActive(true);
        // A lesson begins in the village, whatever the player is reading.
        const bool begins = !IsPointing() && Teaching::Instance()->nowTStep() == 0;
        // Remembered so that AreWordsBelow can tell the window the words were said over from one
        // that comes to the front later.
        _saidOver = begins ? nullptr : WindowInFront();
        HelpText->SetText(StringReader::GetStringEX(textPkey));
        for (std::size_t i = 0; i < HelpIcon.size(); ++i)
            HelpIcon[i]->SetActive(i == static_cast<std::size_t>(Icon));
        HelpRT->SetAnchoredPosition(pos);
    }
    LayWords();
    ArrangeAroundWords();
}

// True when the window in front has nothing to do with the words: for a pointing step, when the
// target isn't inside it; for others, when it isn't the one in _saidOver. With no window in front
// it is false.
bool UITeach::AreWordsBelow() const {
    const UIBase* front = WindowInFront();
    return front && !(IsPointing() ? FoucsZone->PointsInto(*front) : front == _saidOver);
}

void UITeach::LayWords() {
    constexpr int layerOfPanels = 2;
    const bool areBelow = AreWordsBelow();
    const Object* panels = UIManager::instance()->uiLayerTransform(layerOfPanels);
    // Words that lie below a window are hidden together with the panels of layer 2; if there is no
    // such layer they stay.
    Spoken->object->SetActive(!areBelow || !panels || panels->IsShownItself());
    const int order = areBelow ? overPanels : object->GetAbove<UICanvas>()->Order();
    // Update comes here in each frame, so the arranging is done only when the order has changed.
    if (Spoken->Order() == order) return;
    Spoken->SetOrder(order);
    ArrangeAroundWords();
}

/// Whoever has read them needn't wait. What the lesson waits for they don't replace: then they nod.
void UITeach::OnClickWords() {
    if (_stepData && _stepData->conditionType == TeachConditionType::None)
        Teaching::Instance()->finishStep();
    else
        HelpRT->object->Get<Animator>()->Play("Nod");
}

void UITeach::CloseAll() {
    FoucsZone->CloseMask();
    closeHint();
    Helper->SetActive(false);
    CloseAllMask();
    VControl->Play(false);
    VideoObj->SetActive(false);
    // Has to come last, as it reads whether the speaker and the film are still shown.
    ArrangeAroundWords();
}

void UITeach::CloseAllMask() {
    for (Object* mask : {UIMask.Get(), MainInfoMask.Get(), MapInfoMask.Get(), MainQuestMask.Get(),
                         SystemInfoMask.Get(), ChatEnterMask.Get()})
        mask->SetActive(false);
}

void UITeach::clickMask() {
    constexpr std::int32_t notYet = 1900108;
    const std::int32_t text = TutorialManager2::lockLanguagePkey();
    UIPromptMessage::StackMsg(text ? text : notYet);
}

/// Films can't be left: they are short.
void UITeach::ShowSkipButton() {
    SkipBtn->SetActive(TutorialManager2::CheckTeaching() && !_isTimelineOn && !VideoObj->IsShownItself());
}

void UITeach::ArrangeAroundWords() {
    const bool speaks = Helper->IsShownItself();
    UIPromptMessage::StayClearOf(*this, speaks && !AreWordsBelow() ? HelpRT->ScreenRect() : Rect());
    ShowSkipButton();
    // The exchange yields the state before, so the button goes back only at the moment the words
    // end. Doing it on each call would undo a place above the hole.
    if (std::exchange(_spoke, speaks) && !speaks) SkipBtn->Rect()->SetAnchoredPosition(_skipPlace);
    speaks ? PutSkipButtonAtWords() : PlaceSkipButton();
}

/// On their lower edge, or on the upper one where there is no room below.
void UITeach::PutSkipButtonAtWords() {
    constexpr float fromRight = 22;
    UIRect& button = *SkipBtn->Rect();
    const Rect words = HelpRT->ScreenRect(), all = SkipBtn->Parent()->Rect()->LocalRect();
    // Gives the position at which the button ends 22 short of the words' right edge and is centred
    // on the height y. With the parent's corner at (0, 0), a button of 100 by 40 and an edge at
    // (500, 300) it is (378, 280). An edge at height 10 would give -10, so the upper edge is
    // taken.
    const auto at = [&](float y) {
        const Vector2 edge = SkipBtn->Parent()->Rect()->ScreenToLocal({words.x + words.width, y});
        return edge - Vector2(all.x + button.Size().x + fromRight, all.y + button.Size().y / 2);
    };
    const Vector2 below = at(words.y);
    button.SetAnchoredPosition(below.y >= 0 ? below : at(words.y + words.height));
}

// Tries three places in turn: where the button is now, its corner, and right above the hole.
// Rectangles that merely touch don't count as covered.
void UITeach::PlaceSkipButton() {
    UIRect& button = *SkipBtn->Rect();
    const Rect hole = FoucsZone->HoleOnScreen();
    const auto isCovered = [&] {
        const Rect place = button.ScreenRect();
        return hole.x < place.x + place.width && place.x < hole.x + hole.width &&
               hole.y < place.y + place.height && place.y < hole.y + hole.height;
    };
    if (!isCovered()) return;
    button.SetAnchoredPosition(_skipPlace);
    if (!isCovered()) return;
    // Measured with the button already back in its corner, so the result can be added to that
    // place. A lower edge at -20 and a hole that ends at 35 raise it by 55.
    const float above = button.ScreenToLocal({0, hole.y + hole.height}).y - button.LocalRect().y;
    button.SetAnchoredPosition(_skipPlace + Vector2(0, above));
}
