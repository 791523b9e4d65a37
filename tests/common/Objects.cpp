/*
 * Exercises the helpers that hang on objects and frames: singletons kept on objects, start, update
 * and disable events, work spread over frames, searches in the object tree, and coroutines. Most
 * tests build a small tree, run frames by hand and compare a string or counter that the callbacks
 * fill. Destroy takes effect at once for lookups, while the memory lasts until the frame ends, so
 * several tests check before the closing RunFrame. The coroutine tests drive KCoroutine::Update
 * themselves and share the string walked.
 */
#include <gtest/gtest.h>

#include "common/ExtensionTools.h"
#include "common/KestrelUtil.h"
#include "common/QuenbySingleton.h"
#include "common/steps/KCoroutine.h"
#include "common/steps/OnDisableEvent.h"
#include "common/steps/SkipFrameManager.h"
#include "common/steps/StartEvent.h"
#include "common/steps/UpdateEvent.h"
#include "engine/Frame.h"

namespace {

void RunFrame(double seconds = 1) {
    Frame::Run(seconds, false);
}

struct IconKeeper : QuenbySingleton<IconKeeper> {
    // Works only if the instance is already registered when Created runs; otherwise the nested
    // call would find nothing or start a second creation.
    void Created() override { inside = Instance(); }
    void Init() override { ++inits; }
    IconKeeper* inside = nullptr;
    int inits = 0;
};
struct PartnerKeeper : QuenbySingleton<PartnerKeeper> {};

TEST(QuenbySingleton, IsMadeOnceAndNeverAgain) {
    IconKeeper* icons = IconKeeper::Instance();
    EXPECT_EQ(icons->inside, icons) << "its own first step may ask for it";
    EXPECT_EQ(IconKeeper::Instance()->inits, 1);
    Object* holder = icons->object->Parent();
    EXPECT_EQ(holder->Path(), "QuenbySingleton");
    EXPECT_EQ(icons->object->Name(), "IconKeeper");
    EXPECT_EQ(PartnerKeeper::Instance()->object->Parent(), holder);
    icons->object->Destroy();
    // Asked before the frame runs here, and after it for PartnerKeeper: both a fresh and a
    // finished destruction give null instead of a new instance.
    EXPECT_EQ(IconKeeper::Instance(), nullptr);
    PartnerKeeper::Instance()->object->Destroy();
    RunFrame();
    EXPECT_EQ(PartnerKeeper::Instance(), nullptr);
}

TEST(StartEvent, RunsOnceInOrderWhenTheObjectIsShown) {
    Object* object = Object::Create("object");
    object->SetActive(false);
    std::string calls;
    // A null action adds nothing and does not disturb the ones that follow.
    StartEvent::Set(object, nullptr);
    StartEvent::Set(object, [&] {
        calls += 'a';
        // Added while the list is being run: c must neither be lost nor overtake b, which was
        // already waiting.
        StartEvent::Set(object, [&] { calls += 'c'; });
    });
    StartEvent::Set(object, [&] { calls += 'b'; });
    RunFrame();
    EXPECT_EQ(calls, "");
    object->SetActive(true);
    RunFrame();
    RunFrame();
    EXPECT_EQ(calls, "abc");
    EXPECT_FALSE(object->Get<StartEvent>());
    object->Destroy();
    // The object's memory is still there, as no frame has run since Destroy, but the call must
    // refuse it.
    EXPECT_THROW(StartEvent::Set(object, [] {}), MissingObject);
    RunFrame();
}

TEST(UpdateEvent, OneActionReplacesTheOther) {
    Object* object = Object::Create("object");
    std::string calls;
    UpdateEvent::Set(object, [&] { calls += 'a'; });
    UpdateEvent::Set(object, [&] { calls += 'b'; });
    UpdateEvent::Add(object, [&] { calls += 'c'; });
    RunFrame();
    // Null clears the added c as well as b, so the second frame leaves the string as it was.
    UpdateEvent::Set(object, nullptr);
    RunFrame();
    EXPECT_EQ(calls, "bc");
    UpdateEvent::Add(object, [&] {
        calls += 'd';
        // The action removes itself while it runs. It must finish this call cleanly and get no
        // other in the next frame.
        UpdateEvent::Set(object, nullptr);
    });
    RunFrame();
    RunFrame();
    EXPECT_EQ(calls, "bcd");
    object->Destroy();
    RunFrame();
}

TEST(OnDisableEvent, RunsOnceWhenTheObjectIsHiddenOrDestroyed) {
    Object* parent = Object::Create("parent");
    Object* object = Object::Create("object", parent);
    int calls = 0;
    const auto count = [&] { ++calls; };
    OnDisableEvent::Set(nullptr, count);
    OnDisableEvent::Set(object, count);
    // The same action set twice counts twice: here Set collects, whereas UpdateEvent::Set
    // replaces.
    OnDisableEvent::Set(object, count);
    parent->SetActive(false);
    EXPECT_EQ(calls, 2);
    OnDisableEvent::Set(object, count);
    parent->SetActive(true);
    parent->SetActive(false);
    EXPECT_EQ(calls, 2) << "an action for a hidden object is dropped";
    parent->SetActive(true);
    OnDisableEvent::Set(object, count);
    // Destroying a shown parent counts as disabling its child, which brings the third call.
    parent->Destroy();
    RunFrame();
    EXPECT_EQ(calls, 3);
}

struct Crop : Component, ISkipFrameEnable {
    void SetSkipFrameEnable(bool activeFrame) override { frames += activeFrame ? '1' : '0'; }
    std::string frames;
};
struct Worker : Component, ISkipFrameUpdate {
    void SkipFrameUpdate(float dt) override { times.push_back(dt); }
    std::vector<float> times;
};

TEST(SkipFrameManager, SpreadsTheWorkOverTheSlots) {
    Object* root = Object::Create("root");
    auto* manager = root->Add<SkipFrameManager>();
    manager->Init(2);
    EXPECT_EQ(SkipFrameManager::instance.Get(), manager);
    Crop* crops[3];
    // A reference to the pointer, so that the loop fills the array itself.
    for (Crop*& crop : crops) {
        crop = Object::Create("crop", root)->Add<Crop>();
        manager->Add(crop);
    }
    // A second Add of the same crop must change nothing; another entry would give it extra digits.
    manager->Add(crops[0]);
    Worker* worker = Object::Create("worker", root)->Add<Worker>();
    manager->Add(worker);
    for (int i = 0; i < 4; ++i)
        RunFrame(0.5);
    // With two slots, crops 0 and 2 share the first and crop 1 has the second, so the digits
    // alternate in opposite order.
    EXPECT_EQ(crops[0]->frames, "1010");
    EXPECT_EQ(crops[1]->frames, "0101");
    EXPECT_EQ(crops[2]->frames, "1010");
    // Called in every second frame, the worker is given the time of both: 2 x 0.5 = 1.
    EXPECT_EQ(worker->times, (std::vector<float>{1, 1}));

    crops[0]->object->Destroy();  // without taking itself off: the others move up
    manager->Remove(worker);
    RunFrame();
    // The fifth frame serves the first slot. Crop 1 has moved into it and gets a 1; in its old
    // slot it would have got a 0.
    EXPECT_EQ(crops[1]->frames, "01011");
    manager->Clear();
    RunFrame();
    EXPECT_EQ(crops[1]->frames, "01011");
    root->Destroy();
    EXPECT_FALSE(SkipFrameManager::instance);
    RunFrame();
}

TEST(KestrelUtil, FindsAndChangesWhatLiesBelow) {
    Object* root = Object::Create("root");
    Object* first = Object::Create("first", root);
    Object* deep = Object::Create("wanted", first);
    Object* wanted = Object::Create("wanted", root);
    Object* last = Object::Create("last", deep);
    // The direct child wins, although a depth-first walk would meet the one below first earlier.
    EXPECT_EQ(KestrelUtil::FindDeepChild(root, "wanted"), wanted);
    EXPECT_EQ(KestrelUtil::FindDeepChild(root, "last"), last);
    EXPECT_EQ(KestrelUtil::FindDeepChild(root, "first/wanted"), deep);
    EXPECT_EQ(KestrelUtil::FindDeepChild(root, "none"), nullptr);
    KestrelUtil::ChangeLayerDeepChild(root, 5);
    EXPECT_EQ(root->Layer(), 0);
    EXPECT_EQ(last->Layer(), 5);

    int seen = 0;
    ExtensionTools::ForEachChild(root, [&](Object*) { ++seen; });
    // The root is visited too: root, first, deep, last and wanted make five.
    EXPECT_EQ(seen, 5);
    Crop* crop = first->Add<Crop>();
    first->SetActive(false);
    Crop* clone = ExtensionTools::AddCloneChild(root, crop);
    // The source's object was hidden just before, yet the clone comes out shown.
    EXPECT_TRUE(clone->object->IsShown());
    EXPECT_EQ(KestrelExtension::AddChild(last, wanted, false)->Parent(), last);
    EXPECT_NE(KestrelExtension::AddChild(root, wanted, true), wanted);

    EXPECT_FALSE(ExtensionTools::IsNull(crop));
    ExtensionTools::DestroyAllChildren(root);
    EXPECT_EQ(root->ChildCount(), 0);
    EXPECT_TRUE(ExtensionTools::IsNull(crop)) << "destroyed, though its memory lasts until the frame's end";
    // Has no expectation of its own: the call on a destroyed component just has to return without
    // throwing.
    KestrelExtension::SetActive(crop, true);
    root->Destroy();
    RunFrame();
}

struct Gate : ICoroutineInstruction {
    bool open = false;
    // Asked by the scheduler; a routine that yielded the gate stays put until this gives true.
    bool IsCompleted() override { return open; }
};

std::string walked;

// Writes before it yields, so the first letter already falls at StartCoroutine and Update yields
// only the remaining ones.
KRoutine Walk(char name, int steps) {
    for (int i = 0; i < steps; ++i) {
        walked += name;
        co_yield nullptr;
    }
}
KRoutine Around(KRoutine inner) {
    co_yield inner;
    walked += '.';
}
// Takes the pointer by value, so the coroutine's frame keeps the gate alive while it waits.
KRoutine Through(std::shared_ptr<Gate> gate) {
    co_yield gate;
    walked += 'g';
}
// Takes a pointer because the other routine is started later; it is read only after the first
// yield, when the variable has been filled.
KRoutine Stopping(const KRoutine* other) {
    co_yield nullptr;
    KCoroutine::StopCoroutine(*other);
}
KRoutine Taking(const KRoutine* other) {
    co_yield nullptr;
    co_yield *other;
    walked += '.';
}
KRoutine Failing() {
    co_yield nullptr;
    throw std::runtime_error("failed");
}

std::string Updated() {
    // Drops letters written at start, so the result holds just those of this one pass.
    walked.clear();
    KCoroutine::Update();
    return walked;
}

TEST(KCoroutine, StepsWhatWaitsNoLonger) {
    const KRoutine ended = KCoroutine::StartCoroutine(Walk('x', 0));
    EXPECT_TRUE(ended);
    // A routine without steps ends within StartCoroutine: its handle is valid, but nothing is left
    // to run.
    EXPECT_FALSE(KCoroutine::IsExist(ended));
    EXPECT_FALSE(KCoroutine::StartCoroutine({}));

    const KRoutine inner = KCoroutine::StartCoroutine(Walk('i', 2));
    const KRoutine outer = KCoroutine::StartCoroutine(Around(inner));
    EXPECT_FALSE(KCoroutine::IsExist(inner)) << "its outer routine steps it";
    EXPECT_EQ(Updated(), "i");
    EXPECT_EQ(Updated(), ".");
    EXPECT_FALSE(KCoroutine::IsExist(outer));

    auto gate = std::make_shared<Gate>();
    KCoroutine::StartCoroutine(Around(KCoroutine::StartCoroutine(Through(gate))));
    EXPECT_EQ(Updated(), "");
    gate->open = true;
    // One pass both ends the inner routine and resumes the outer one, without a pass in between.
    EXPECT_EQ(Updated(), "g.");
}

TEST(KCoroutine, WhatIsStoppedOrTakenOverInAPassGetsNoSecondStep) {
    KRoutine other;
    KCoroutine::StartCoroutine(Failing());
    // Started before its victim, so it comes first in the pass and s must not get the step that
    // was still due.
    KCoroutine::StartCoroutine(Stopping(&other));
    other = KCoroutine::StartCoroutine(Walk('s', 5));
    EXPECT_EQ(Updated(), "") << "a failure ends its own routine only";
    EXPECT_EQ(Updated(), "");

    KCoroutine::StartCoroutine(Taking(&other));
    other = KCoroutine::StartCoroutine(Walk('t', 2));
    // Taking grabs the other routine in this pass; a t here would mean that it was stepped once
    // more from the old list.
    EXPECT_EQ(Updated(), "");
    EXPECT_EQ(Updated(), "t");
    EXPECT_EQ(Updated(), ".");
}

}  // namespace
