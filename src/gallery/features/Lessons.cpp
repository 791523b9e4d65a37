/*
 * Shows the tutorial's pointers, hints and picture page. Point, Hint and the dragging entry each
 * describe one step and hand it to Teach, which puts up the things it may point at and begins a
 * lesson of that step alone.
 */
#include "data/LoadFileManager.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "hud/UISystemInfo.h"
#include "tutorial/Teaching.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UIImageTutorial.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Lessons";
constexpr std::int32_t words = 1777101;

/// One step, which nothing ends but the button that skips it. It may point at the empty slot beside the list
/// or into the village's bar.
void Teach(TutorialStep step) {
    // Static, so the lesson outlives this call; it is replaced only after resetTeach() has run.
    static TutorialNode lesson;
    TutorialManager2::resetTeach();
    UIManager::OpenUI<UISystemInfo>();
    Gallery::ShowFile("widgets/slotProductBase");
    // Overrides the caller's condition, so that every step shown here waits for the same thing.
    step.conditionType = TeachConditionType::Produce;
    lesson = {1, {}, {}, {std::move(step)}};
    Teaching::Instance()->Begin(lesson);
}

// True takes the Focus type and points with a finger at the slot beside the list; false takes
// FreeAndDetect and points with an arrow at the village's bar.
template <bool darkens>
void Point() {
    Teach({.showType = darkens ? TeachShowType::Focus : TeachShowType::FreeAndDetect,
           .targetUITag = darkens ? "TeachProduct" : "TrayButton",
           .collider = true,
           .sizeOffset = {16, 16},
           .showAround = true,
           .alpha = 0.6f,
           .showFinger = darkens,
           .showArrow = !darkens,
           .IntroducerMode = IntroduceType::Open,
           .IntroduceTalkPkey = words,
           .IntroduceTalkPos = {0, 170}});
}

template <int box>
void Hint() {
    Teach({.showType = TeachShowType::Hint, .HintTextID = words, .HintIdx = box});
}

const AtStart lessonWindows([] {
    Gallery::Add(group, "Press here", &Point<true>);
    Gallery::Add(group, "Look there", &Point<false>);
    Gallery::Add(group, "Pull this", [] {
        Teach({.showType = TeachShowType::FreeAndDetect,
               .targetUITag = "TeachProduct",
               .showDragFinger = true});
    });
    Gallery::Add(group, "Hint below", &Hint<0>);
    Gallery::Add(group, "Hint on the left", &Hint<1>);
    Gallery::Add(group, "Hint on the right", &Hint<2>);
    Gallery::Add(group, "Page of pictures", [] {
        LoadFileManager::set_IsDownloadFinish(true);  // the page waits for it
        UIManager::OpenUI<UIImageTutorial>("Tutorial/Fishing", 3.0f);
    });
});

}  // namespace
