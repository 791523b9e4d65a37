/*
 * Checks the ordinary life of objects: the order of their steps, finding them by kind, copying
 * them, and the routines and timers that end with them. Noted writes its steps into a shared list
 * that Taken() hands over and empties. Time passes only through RunFrame, one second unless told
 * otherwise, and the expected counts rest on that. There is no fixture, so each test destroys its
 * own objects, and those that compare steps clear the list first.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "engine/core/Scene.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Timers.h"

namespace {

std::vector<std::string> steps;

struct Noted : Component {
    int number = 0;
    Ref<Object> friendly;
    std::vector<Ref<Noted>> others;
    Event<int> changed;

    // The copy test connects Note by its name as text, so that text has to follow if the method is
    // renamed.
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, number, friendly, others, changed);
        BIND_HANDLERS(bind, Note);
    }
    void Note(int value) { steps.push_back("told " + std::to_string(value)); }
    void Created() override { steps.push_back(object->Name() + " created"); }
    void Enabled() override { steps.push_back(object->Name() + " enabled"); }
    void Start() override { steps.push_back(object->Name() + " start"); }
    void Update() override { steps.push_back(object->Name() + " update"); }
    void Disabled() override { steps.push_back(object->Name() + " disabled"); }
    void Destroyed() override { steps.push_back(object->Name() + " destroyed"); }
};

std::vector<std::string> Taken() {
    return std::exchange(steps, {});
}
using Steps_ = std::vector<std::string>;

void RunFrame(double seconds = 1) {
    Frame::Run(seconds, false);
}

TEST(Objects, StepsFollowTheObjectsLife) {
    steps.clear();
    Object* parent = Object::Create("parent");
    parent->SetActive(false);
    Object* child = Object::Create("child", parent);
    Ref<Noted> noted = child->Add<Noted>();
    RunFrame();
    EXPECT_EQ(Taken(), Steps_{}) << "what was never shown gets no step";
    // Created and enabled come at once, without a frame; start and update wait for the next one.
    parent->SetActive(true);
    EXPECT_EQ(Taken(), (Steps_{"child created", "child enabled"}));
    RunFrame();
    EXPECT_EQ(Taken(), (Steps_{"child start", "child update"}));
    parent->SetActive(false);
    RunFrame();
    EXPECT_EQ(Taken(), (Steps_{"child disabled"}));
    // Switched off by itself, the component isn't enabled when its parent is shown again. That is
    // why only destroyed follows, without another disabled.
    noted->SetOn(false);
    parent->SetActive(true);
    parent->Destroy();
    // The Ref is empty right after Destroy, before the frame that runs the last step. Using it
    // then throws instead of reaching the object.
    EXPECT_FALSE(noted);
    EXPECT_THROW(noted->Note(1), MissingObject);
    RunFrame();
    EXPECT_EQ(Taken(), (Steps_{"child destroyed"}));
}

TEST(Objects, AKindIsFoundInAllScenes) {
    // Known to this test alone, so objects of other tests can't change the counts.
    struct Rare : Component {};
    Object* here = Object::Create("here");
    Object* kept = Object::Create("kept");
    kept->KeepOverScenes();
    Scene& other = Scene::Create("other");
    const Ref<Scene> before = &Scene::Active();
    other.MakeActive();
    // Created while other is active, so it belongs to that scene. Below, it is found only when
    // hidden objects are asked for: 2 without it, 3 with it.
    Object* hidden = Object::Create("hidden", Object::Create("there"));
    hidden->SetActive(false);
    before->MakeActive();
    for (Object* object : {here, kept, hidden})
        object->Add<Rare>();
    EXPECT_EQ(Object::FindAll<Rare>().size(), 2u);
    EXPECT_EQ(Object::FindAll<Rare>(true).size(), 3u);
    for (Object* object : {here, kept})
        object->Destroy();
    other.Unload();
    // Destroyed and unloaded objects are no longer found, even before the next frame.
    EXPECT_TRUE(Object::FindAll<Rare>(true).empty());
    RunFrame();
}

TEST(Objects, ACopyPointsIntoItself) {
    steps.clear();
    Object* top = Object::Create("top");
    Object* inner = Object::Create("inner", top);
    Object* outside = Object::Create("outside");
    Noted* noted = inner->Add<Noted>();
    noted->number = 5;
    noted->friendly = top;
    // One inside the copied tree, one outside it and one null. In the copy the first leads to the
    // copy itself, the second still to outside, and the null keeps its place, so the size stays 3.
    noted->others = {noted, outside->Add<Noted>(), nullptr};
    // The 7 is fixed with the connection and replaces what the event is called with: changed(1)
    // tells 7.
    EventAccess::Connect(noted->changed, *noted, "Note", Argument(7));

    Noted* copy = top->Clone()->Find("inner")->Get<Noted>();
    EXPECT_EQ(copy->number, 5);
    EXPECT_EQ(copy->friendly->Name(), "top");
    EXPECT_NE(copy->friendly.Get(), top);
    ASSERT_EQ(copy->others.size(), 3u);
    EXPECT_EQ(copy->others[0].Get(), copy);
    EXPECT_EQ(copy->others[1]->object, outside);
    // Throws away the steps noted while the objects were made.
    Taken();
    copy->changed(1);
    EXPECT_EQ(Taken(), Steps_{"told 7"});
    top->Destroy();
    copy->object->Parent()->Destroy();
    outside->Destroy();
    RunFrame();
}

// The pointer is copied into the routine, but the list it points to must outlive it.
Routine Walk(std::vector<std::string>* log) {
    log->push_back("begin");
    co_await NextFrame();
    log->push_back("next");
    co_await Seconds(1.5f);
    log->push_back("later");
}
Routine Outer(std::vector<std::string>* log) {
    co_await Walk(log);
    log->push_back("outer");
}

TEST(Routines, WaitAndEndWithTheirOwner) {
    std::vector<std::string> log;
    Object* owner = Object::Create("owner");
    const RoutineHandle handle = StartRoutine(owner, Outer(&log));
    EXPECT_EQ(log, Steps_{"begin"});
    RunFrame();
    // The wait of 1.5 seconds began in the first frame. After this one it has had 1 second, after
    // the next 2, and then "later" and "outer" come in the same frame.
    RunFrame();
    EXPECT_EQ(log.size(), 2u);
    RunFrame();
    EXPECT_EQ(log, (Steps_{"begin", "next", "later", "outer"}));
    EXPECT_FALSE(handle.IsRunning());

    // Logs "begin" at once, which makes five entries. Nothing may be added after that, neither
    // "next" nor "call".
    const RoutineHandle cut = StartRoutine(owner, Outer(&log));
    DelayedCall call = CallLater(owner, 1, [&] { log.push_back("call"); });
    owner->Destroy();
    EXPECT_FALSE(cut.IsRunning());
    EXPECT_FALSE(call.IsPending());
    RunFrame();
    RunFrame();
    EXPECT_EQ(log.size(), 5u);
    EXPECT_FALSE(StartRoutine(nullptr, Outer(&log)).IsRunning()) << "nobody's, like that of a hidden panel";
    EXPECT_EQ(log.size(), 5u);
}

TEST(Timers, OfAHiddenPanelNeverCome) {
    struct Sign : Panel {
        void Shown() override { Count(); }
        void Count() {
            // The first call comes at once, later ones each second. WhileShown() ties them to the
            // panel being visible.
            CallEvery({WhileShown(), [this] { ++calls; }}, 1);
        }
        int calls = 0;
    };
    Object* post = Object::Create("post");
    Sign& sign = *post->Add<Sign>();
    EXPECT_EQ(sign.calls, 1);
    post->SetActive(false);
    // Called while hidden, it doesn't get even the immediate first call, and the timer from Shown
    // has stopped too.
    sign.Count();
    RunFrame();
    RunFrame();
    EXPECT_EQ(sign.calls, 1);
    post->Destroy();
}

TEST(Timers, CallAgainAndAgainUntilSomebodyEndsIt) {
    Object* owner = Object::Create("owner");
    int own = 0, others = 0;
    // The first call happens inside CallEvery, before call is assigned. Cancel is reached only at
    // the fourth, when the handle is there.
    DelayedCall call = CallEvery({owner,
                                  [&] {
                                      if (++own == 4) call.Cancel();
                                  }},
                                 2);
    // The handle is dropped, and the timer still goes on for as long as its owner lives.
    CallEvery({owner, [&] { ++others; }}, 2);
    EXPECT_EQ(own, 1);
    RunFrame();
    EXPECT_EQ(own, 1);
    RunFrame();
    EXPECT_EQ(own, 2);
    // Twenty seconds hold ten intervals, but the timer is called once, so own goes from 2 to 3.
    RunFrame(20);  // none is made up for
    EXPECT_EQ(own, 3);
    for (int i = 0; i < 10; ++i)
        RunFrame();
    EXPECT_EQ(own, 4);
    EXPECT_FALSE(call.IsPending());
    EXPECT_GT(others, 4);
    // The timer writes to this test's locals, so it has to end here. The count is set to 0 to show
    // any call that still comes.
    owner->Destroy();
    others = 0;
    RunFrame(5);
    EXPECT_EQ(others, 0);
}

}  // namespace
