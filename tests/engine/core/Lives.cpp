/*
 * Checks what objects, signals, the log and routines do when a callback destroys, moves, hides,
 * adds or throws in the middle of their work. A Wild writes each of its steps into the shared list
 * and then runs the act that a test has stored under that step's name. The tests change the tree,
 * let RunFrame carry the work out and compare Taken(), which empties the list, so a comparison
 * covers what came since the last one. The fixture hangs objects below one top object and runs
 * frames after destroying it.
 */
#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/life/Signal.h"
#include "engine/core/time/Routine.h"

// Steps and callbacks that change the very things that are being walked.
namespace {

using Notes = std::vector<std::string>;
Notes notes;
Notes Taken() {
    return std::exchange(notes, {});
}

/// Does in each step what the test says, and notes that it ran.
struct Wild : Component {
    // The keys are the words that the steps below pass to Run, such as "enabled". A key that
    // matches none of them isn't reported; its act just doesn't run.
    std::map<std::string, std::function<void()>> acts;

    void Run(const std::string& step) {
        // Noted before the act runs, so a step that throws or ends its own object is still in the
        // list, and whatever the act sets off is noted behind it.
        notes.push_back(object->Name() + " " + step);
        if (const auto act = acts.find(step); act != acts.end()) act->second();
    }
    void Created() override { Run("created"); }
    void Enabled() override { Run("enabled"); }
    void Start() override { Run("start"); }
    void Update() override { Run("update"); }
    void Disabled() override { Run("disabled"); }
    void Destroyed() override { Run("destroyed"); }
};

void RunFrame() {
    Frame::Run(1, false);
}

struct Lives : testing::Test {
    /// A hidden object with one wild component.
    Wild* Make(const std::string& name, Object* parent) {
        Object* object = Object::Create(name, parent);
        // Hidden before the component is added, so created waits for SetActive(true) and the test
        // has time to fill acts.
        object->SetActive(false);
        return object->Add<Wild>();
    }
    Lives() {
        notes.clear();
        // The text is copied, as a string_view needn't outlive the call. Each message replaces the
        // one before it.
        before = Log::SetHandler([this](Log::Level, std::string_view text, const Object*) { log = text; });
    }
    // These frames can still run disabled and destroyed steps after the test's body has ended, so
    // an act that is left for them mustn't refer to the body's locals. The handler is put back
    // last, because it writes to this fixture's log.
    ~Lives() override {
        top->Destroy();
        RunFrame();
        RunFrame();
        Log::SetHandler(before);
    }
    Ref<Object> top = Object::Create("top");
    std::string log;
    Log::Handler before;
};

TEST_F(Lives, AStepMayEndOrHideItsOwnObject) {
    Wild* a = Make("a", top);
    // Ended inside created, it doesn't reach enabled, so no disabled is due either.
    a->acts["created"] = [=] { a->Destroy(); };
    a->object->SetActive(true);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"a created", "a destroyed"}));

    Wild* b = Make("b", top);
    b->acts["created"] = [=] { b->object->SetActive(false); };
    b->object->SetActive(true);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"b created"}));
    // b was created when it was first shown, so this time it begins with enabled. Destroyed there,
    // it still gets the matching disabled, but no start or update.
    b->acts["enabled"] = [=] { b->object->Destroy(); };
    b->object->SetActive(true);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"b enabled", "b disabled", "b destroyed"}));

    Wild* c = Make("c", top);
    c->acts["start"] = [=] { c->object->SetActive(false); };
    // What a step throws is caught and logged with the step's name in front, and the frame goes
    // on.
    c->acts["disabled"] = [] { throw std::runtime_error("broken"); };
    c->object->SetActive(true);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"c created", "c enabled", "c start", "c disabled"}))
        << "no update while hidden";
    EXPECT_EQ(log, "disabled step: broken");
}

TEST_F(Lives, AStepMayHideDestroyMoveAndAddOthers) {
    Object* parent = Object::Create("parent", top);
    parent->SetActive(false);
    Wild* first = Object::Create("first", parent)->Add<Wild>();
    Wild* second = Object::Create("second", parent)->Add<Wild>();
    Wild* third = Object::Create("third", parent)->Add<Wild>();
    Object* hidden = Object::Create("hidden", top);
    hidden->SetActive(false);
    // Runs while parent is showing its children. second goes before it was created and so gets no
    // step, not even destroyed; third lands below a hidden object and has to wait; new joins in
    // and gets its start and update in the same frame as first.
    first->acts["enabled"] = [&] {
        second->object->Destroy();
        third->object->SetParent(hidden);
        Object::Create("new", parent)->Add<Wild>();
    };
    parent->SetActive(true);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"first created", "first enabled", "new created", "new enabled", "first start",
                              "new start", "first update", "new update"}));

    // A created that throws doesn't hold up what follows: third is still enabled, started and
    // updated.
    third->acts["created"] = [&] { throw std::runtime_error("broken"); };
    third->acts["update"] = [&] { hidden->Destroy(); };
    hidden->SetActive(true);
    parent->SetActive(false);
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"third created", "third enabled", "first disabled", "new disabled",
                              "third start", "third update", "third disabled", "third destroyed"}));
}

TEST_F(Lives, WhatAGoneListenerHeldMayComeBackToItsSignal) {
    Signal<> signal;
    // Is held by a listener. When the signal drops that listener, this destructor adds another
    // one, so the list changes while it is being tidied.
    struct Returns {
        Signal<>* signal;
        ~Returns() {
            signal->Add({+[] { notes.push_back("returned"); }});
        }
    };
    for (int count = 0; count < 40; ++count) {
        // The owner dies at the end of each round, so all 40 listeners have lost theirs before the
        // signal is called. Copies of the lambda share one Returns, which goes with the last copy.
        auto owner = std::make_unique<Tracked>();
        signal.Add({owner.get(), [held = std::make_shared<Returns>(&signal)] { notes.push_back("gone"); }});
    }
    signal.Add({+[] { notes.push_back("last"); }});
    signal();
    const Notes told = Taken();
    EXPECT_EQ(std::count(told.begin(), told.end(), "gone"), 0);
    EXPECT_EQ(std::count(told.begin(), told.end(), "last"), 1);
    // How many come back in time to be told isn't fixed, only that some do.
    EXPECT_GT(std::count(told.begin(), told.end(), "returned"), 0);
    // Drops the rest while the signal still exists, since a Returns that goes now still adds to
    // it.
    signal.Clear();
}

TEST_F(Lives, WithoutAnOwnerNothingComes) {
    // Typed, so that both the lambda and the member function get a null owner. Calling Start on it
    // would use a null object.
    Wild* none = nullptr;
    Signal<> signal;
    signal.Add({none, [] { notes.push_back("lambda"); }});
    signal.Add({none, &Wild::Start});
    signal();
    EXPECT_EQ(Taken(), Notes());
}

TEST_F(Lives, ALogHandlerThatThrowsHarmsNobody) {
    // SetHandler gives back the fixture's handler, which has to return before "heard" can reach
    // log.
    const Log::Handler kept = Log::SetHandler(
        [](Log::Level, std::string_view, const Object*) { throw std::runtime_error("no room"); });
    EXPECT_NO_THROW(Log::Error("lost"));
    Log::SetHandler(kept);
    Log::Error("heard");
    EXPECT_EQ(log, "heard");
}

Routine NoteOnce() {
    notes.push_back("routine");
    co_return;
}

TEST_F(Lives, WhatIsAddedToTheDestroyedGoesWithIt) {
    Wild* dying = Object::Create("dying", top)->Add<Wild>();
    Object* object = dying->object;
    Wild* moved = Object::Create("moved", top)->Add<Wild>();
    Ref<Wild> added, below, copied;
    // Adds to the dying object and tries to get it away from its end. It runs three times: by hand
    // after Destroy, then in the disabled and the destroyed step. No "routine" is noted, so
    // NoteOnce isn't even begun.
    const auto add = [&] {
        added = object->Add<Wild>();
        below = Object::Create("below", object)->Add<Wild>();
        copied = moved->object->Clone(object)->Get<Wild>();
        object->DestroyChildren();
        object->SetParent(nullptr);
        object->SetSiblingIndex(0);
        object->KeepOverScenes();
        StartRoutine(dying, NoteOnce());
    };
    dying->acts["disabled"] = add;
    dying->acts["destroyed"] = add;
    RunFrame();
    Taken();
    object->Destroy();
    add();
    moved->object->SetParent(object);
    EXPECT_FALSE(added || below || copied);
    // SetParent(nullptr) was ignored, yet top no longer counts the object among its children.
    EXPECT_EQ(object->Parent(), top);
    EXPECT_EQ(top->ChildCount(), 0);
    RunFrame();
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"dying disabled", "moved disabled", "dying destroyed", "moved destroyed"}));
}

TEST_F(Lives, DestroyedChildrenGoAlsoWhenTheStepsOfOthersDestroyThem) {
    Wild* a = Object::Create("a", top)->Add<Wild>();
    Wild* b = Object::Create("b", top)->Add<Wild>();
    const Ref<Wild> self = b;
    a->acts["destroyed"] = [&] { b->object->Destroy(); };
    // A Ref to b is already empty while b's own last step runs.
    b->acts["destroyed"] = [&] { EXPECT_FALSE(self); };
    RunFrame();
    Taken();
    // Only marks it. Its disabled comes in the next frame, after b's update, and b, marked during
    // that walk, still goes in the same frame.
    a->Destroy();
    RunFrame();
    EXPECT_EQ(Taken(), (Notes{"b update", "a disabled", "a destroyed", "b disabled", "b destroyed"}));
}

/// Gives back what it has taken when the routine ends.
struct Busy {
    // Keeps a reference, so the int must outlive the routine that holds the guard.
    explicit Busy(int& count) : count(count) { ++count; }
    ~Busy() { --count; }
    int& count;
};
struct Worker : Component {
    int busy = 0;
    RoutineHandle running;

    Routine Work() {
        const Busy guard(busy);
        for (;;)
            co_await NextFrame();
    }
    Routine StopMyself() {
        const Busy guard(busy);
        // The first stretch runs inside StartRoutine, before running is assigned, so Stop has to
        // wait for a later frame.
        co_await NextFrame();
        running.Stop();
        EXPECT_FALSE(running.IsRunning());
        notes.push_back("still here");
        // Stop lets the code run on to its next wait. There it ends, although the condition is
        // already true.
        co_await Until([] { return true; });
        notes.push_back("never here");
    }
    Routine DestroyMyself() {
        co_await NextFrame();
        Destroy();
        co_await NextFrame();
        notes.push_back("never here");
    }
    Routine StopInCondition() {
        int asked = 0;
        const auto condition = [&] {
            // Stops the routine whose frame holds both asked and the condition. The next line
            // still reads asked, so that frame must last until the condition has returned.
            if (++asked == 2) StopRoutines();
            return asked == 2;
        };
        co_await Until(condition);
        notes.push_back("never here");
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
    Routine CatchFailure() {
        try {
            co_await Fail();
        } catch (const std::exception& exception) {
            notes.push_back(exception.what());
        }
        // Nobody catches this one, so it ends the routine and is logged with "routine: " in front.
        co_await Fail();
    }
};

TEST_F(Lives, RoutinesMayEndThemselves) {
    auto* worker = top->Add<Worker>();
    worker->running = worker->StartRoutine(worker->StopMyself());
    worker->StartRoutine(worker->StopInCondition());
    RunFrame();
    RunFrame();
    RunFrame();
    EXPECT_EQ(worker->busy, 0);
    EXPECT_EQ(Taken(), Notes{"still here"});

    worker->StartRoutine(worker->CatchFailure());
    for (int i = 0; i < 4; ++i)
        RunFrame();
    EXPECT_EQ(Taken(), Notes{"broken"});
    EXPECT_EQ(log, "routine: broken");

    worker->StartRoutine(worker->DestroyMyself());
    RunFrame();
    RunFrame();
    EXPECT_EQ(Taken(), Notes{});
}

TEST_F(Lives, ARoutineGivesBackWhatItHeldBeforeItsOwnerIsFreed) {
    Wild* killer = Object::Create("killer", top)->Add<Wild>();
    Object* victim = Object::Create("victim", top);
    auto* worker = victim->Add<Worker>();
    worker->StartRoutine(worker->Work());
    // A guard released after the worker is freed would count down in memory that is gone. For the
    // same reason busy can't be checked at the end.
    killer->acts["destroyed"] = [=] { victim->Destroy(); };  // after the frame's last look at routines
    RunFrame();
    EXPECT_EQ(worker->busy, 1);
    killer->object->Destroy();
    RunFrame();
    RunFrame();
}

TEST_F(Lives, TheLastObjectsOfAnUnloadedSceneStillKnowIt) {
    Scene& old = Scene::Active();
    Scene& scene = Scene::Create("meadow");
    scene.MakeActive();
    // An object without a parent goes to the active scene, so root and child belong to meadow.
    Wild* wild = Object::Create("child", Object::Create("root"))->Add<Wild>();
    wild->acts["destroyed"] = [=] { notes.push_back(wild->object->GetScene()->Name()); };
    wild->object->Destroy();
    scene.Unload();
    EXPECT_EQ(Scene::Find("meadow"), &scene) << "counts until its objects are gone";
    // While both exist, the name finds the newer scene.
    Scene& again = Scene::Create("meadow");
    EXPECT_EQ(Scene::Find("meadow"), &again);
    again.Unload();
    RunFrame();
    EXPECT_EQ(Taken().back(), "meadow");
    EXPECT_EQ(Scene::Find("meadow"), nullptr);
    EXPECT_NE(&Scene::Active(), nullptr);
    // The tests share the active scene, so the old one is put back.
    old.MakeActive();
}

TEST_F(Lives, AFlatParentSpoilsNoPlace) {
    Object* flat = Object::Create("flat", top);
    // Keeping the world place means undoing the parent's scale, which is 0 along x. The child
    // moves in and out again, so an infinite or undefined number would show in the end.
    flat->transform.SetLocalScale({0, 1, 1});
    Object* child = Object::Create("child", top);
    child->transform.SetLocalPosition({1, 2, 3});
    child->SetParent(flat, Object::Keep::World);
    child->SetParent(top, Object::Keep::World);
    const Vector3 place = child->transform.Position();
    EXPECT_TRUE(std::isfinite(place.x) && std::isfinite(place.y) && std::isfinite(place.z));
    EXPECT_TRUE(std::isfinite(child->transform.Scale().x));
}

}  // namespace
