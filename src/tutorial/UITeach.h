#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/time/Timers.h"
#include "tutorial/TutorialTable.h"
#include "ui/UIBase.h"

class SignalController;
class TeachTouchPointer;
class Text;
class UICanvas;
class UIRect;
class VideoController;

/// Through this window a lesson speaks and points. It is always there and takes no touches but those that the
/// current step wants. What a step shows stays until a later one takes it away.
class UITeach : public UIBase {
public:
    /// Nothing of it is seen before `playStep`. None while nothing is taught.
    void SetStepData(const TutorialStep* step);
    void playStep();
    /// What the step points at can't be seen yet, or a window lies over it.
    bool IsWaiting() const { return _retry.IsPending(); }

    /// One of the boxes shows the text; an index that none has hides them all.
    void HintShow(std::int32_t textId, std::int32_t showIdx);
    void closeHint() { HintShow(0, -1); }
    /// Who introduces the feature, and what they say.
    void HelperShow(IntroduceType type, std::int32_t textPkey, IntroduceIconType Icon, Vector2 pos);
    void CloseAll();
    void CloseAllMask();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;

private:
    bool IsPointing() const;
    /// What the step does; in TeachShows.cpp.
    void Act(const TutorialStep& step);
    void SetupPointer(const TutorialStep& step);
    void PlayTimeline(const TutorialStep& step);
    void LoadVideo(const TutorialStep& step);
    void PlayVideo();
    void OnStop();
    void OnFinishVideo();
    void ShowSkipButton();
    /// Words and the way out belong to the window they are said over, or else to the village's panels: other
    /// windows lie over them, or hide them with these.
    void LayWords();
    bool AreWordsBelow() const;
    /// The way out stands at the words, and messages beside them.
    void ArrangeAroundWords();
    void PutSkipButtonAtWords();
    /// In its corner, or above what the lesson has pointed at there: the player may need that again.
    void PlaceSkipButton();
    /// The lesson names something that there isn't: it goes on without it.
    void PassOver(const std::string& what);

    void clickMask();
    void OnClickWords();
    void OnClickSkip() { TutorialManager2::SkipTid(); }

    Ref<TeachTouchPointer> FoucsZone;
    std::vector<Ref<Object>> GuideHint;
    std::vector<Ref<Text>> GuideText;
    Ref<Object> VideoObj;
    Ref<VideoController> VControl;
    Ref<UICanvas> Spoken;  // words and way out
    Ref<Object> Helper;
    Ref<UIRect> HelpRT;
    std::vector<Ref<Object>> HelpIcon;
    Ref<Text> HelpText;
    Ref<Object> UIMask, MainInfoMask, MapInfoMask, MainQuestMask, SystemInfoMask, ChatEnterMask;
    Ref<Object> SkipBtn;

    Vector2 _skipPlace{0, 0};
    Ref<UIBase> _saidOver;  // none: over the village
    const TutorialStep* _stepData = nullptr;
    Ref<SignalController> _timelinePlayer;
    bool _isTimelineOn = false, _spoke = false;
    DelayedCall _retry;  // for a target that can't be seen yet
    int _tries = 0;
};
