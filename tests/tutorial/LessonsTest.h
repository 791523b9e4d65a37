/*
 * Sets up a test of the lessons: a new player, a list of lessons that the test fills itself, and
 * plates on the interface that take touches. The fixture waits until the teaching has loaded its
 * data and only then swaps its own list in. Begin adds a lesson and starts the teaching, Report
 * tells it of something done, and Now reads where it stands. What touches a plate is written to
 * the shared text told, which Touch hands over and empties.
 */
#pragma once

#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "engine/input/Handlers.h"
#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "player/OfflineWindows.h"
#include "tutorial/Teaching.h"
#include "tutorial/TutorialTable.h"
#include "tutorial/UITeach.h"
#include "tutorial/marks/TeachMark.h"
#include "ui/widgets/TeachMarkItemInterface.h"

namespace lessons {

/// The lessons of a test in place of the game's own.
struct OwnLessons {
    OwnLessons() { std::swap(table->TotoraialList, others); }
    ~OwnLessons() {
        // The reset comes while the table still holds the test's lessons; after the swap they lie
        // in others and die with this struct.
        TutorialManager2::resetTeach();
        std::swap(table->TotoraialList, others);
    }
    void Add(int id, std::vector<TutorialStep> steps, std::vector<TutorialCheck> after = {}) const {
        table->TotoraialList.push_back({id, {}, std::move(after), std::move(steps)});
    }
    /// Lesson and step; nothing while nothing is taught.
    static std::string Now() {
        const Teaching& now = *Teaching::Instance();
        return now.selectNode() ? fmt::format("{}:{}", now.selectNode()->Tid, now.nowTStep()) : "";
    }

    // Declared before others and set before the constructor's body runs, which needs it for the
    // swap.
    TutorialTable* const table = Teaching::Instance()->object->GetBelow<TutorialTable>(true);
    std::vector<TutorialNode> others;
};

struct Plate : Graphic {
    void Paint(Painter&) override {}
};
/// How things were touched.
inline std::string told;

// Each word ends in a space, so a press, a release without dragging and a click read "down up
// click ".
struct Pressed : Component, TakesPointerDown, TakesPointerUp, TakesClick {
    void PointerDown(PointerEvent&) override { told += "down "; }
    void PointerUp(PointerEvent& event) override { told += event.dragging ? "letgo " : "up "; }
    void Click(PointerEvent&) override { told += "click "; }
};
// Drag says nothing, so that told doesn't depend on how many moves a pull is made of.
struct Dragged : Component, TakesBeginDrag, TakesDrag, TakesEndDrag {
    void BeginDrag(PointerEvent&) override { told += "begin "; }
    void Drag(PointerEvent&) override {}
    void EndDrag(PointerEvent&) override { told += "end "; }
};
struct Keyed : Component, TeachMarkItemInterface {
    std::int32_t GetPKey() const override { return key; }
    std::int32_t key = 0;
};

}  // namespace lessons

/// A player who has learned nothing yet.
class Lessons : public OfflineWindows {
protected:
    Lessons() {
        LoadFileManager::set_IsDownloadFinish(true);
        Do("newplayer");
        account += 2;
        Return();
        while (!Teaching::Instance()->LoadData())
            Run(1);
        // Not earlier: the swap must find the loaded table.
        own.emplace();
        log.clear();
    }
    ~Lessons() override {
        for (Object* plate : plates)
            if (plate) plate->Destroy();
        Assets::StopPretending();
        own.reset();
    }

    /// The same player starts the game again.
    void Return() {
        Enter(account);
        Run(3);
    }
    // A further call would add a second lesson with the same id 1.
    void Begin(std::vector<TutorialStep> steps) {
        own->Add(1, std::move(steps));
        TutorialManager2::firstLoadRecord();
        Run(2);
    }
    static std::string Now() { return lessons::OwnLessons::Now(); }
    static void Report(TeachConditionType what) {
        TutorialManager2::CheckStepFinish(what);
        Run(2);
    }
    static bool IsSeen(std::string_view node) { return In<UITeach>().FindDeep(node)->IsShown(); }

    Object* Place(float x) {
        // Both anchors are the parent's corner and a plate is 80 wide, so plates need at least 80
        // between their x to lie apart.
        Object* plate = Object::Create("plate", Interface::Root());
        auto* rect = plate->GetOrAdd<UIRect>();
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetAnchoredPosition({x, 400});
        rect->SetSize({80, 80});
        plate->Add<lessons::Plate>();
        plate->Add<lessons::Pressed>();
        plates.emplace_back(plate);
        return plate;
    }
    template <class Mark>
    Object* Marked(float x, std::string tag, TutorialMarkType kind = TutorialMarkType::Normal, int key = 0) {
        Object* plate = Place(x);
        // The key is set before the mark is added, so the mark finds it.
        plate->Add<lessons::Keyed>()->key = key;
        plate->Add(ComponentKindOf<Mark>(), [&](Component& mark) {
            static_cast<TeachMark&>(mark).teachTag = tag;
            static_cast<TeachMark&>(mark).itemType = kind;
        });
        return plate;
    }
    static void Point(Vector2 place, bool pressed) {
        Input::PlayPointer(0, place, pressed);
        Run(1);
    }
    /// What a finger that goes from the first plate to the right does.
    std::string Touch(float right) {
        // Needs a plate. For right = 100 the finger is at 0, 50 and 100 and leaves at 100; for 0
        // it stays where it is.
        const Vector2 place = plates.front()->Rect()->ScreenRect().Center();
        for (const float way : {0.0f, right / 2, right})
            Point(place + Vector2(way, 0), true);
        Point(place + Vector2(right, 0), false);
        return std::exchange(lessons::told, "");
    }

    std::optional<lessons::OwnLessons> own;
    std::vector<Ref<Object>> plates;
};
