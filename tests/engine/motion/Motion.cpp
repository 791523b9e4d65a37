/*
 * Plays clips, animator states, tweens, cut-scenes, particles and trails on a small tree of
 * objects, and compares the outcome with numbers worked out from the key frames. Most tests share
 * a fixture that builds the tree, provides two clips and moves the clock by a chosen time. Results
 * are read in two ways: from the x position of the child that the clips move, and from a list of
 * words that handlers and signals append to. That list is global, so it is emptied when a fixture
 * is built and each time it is taken. A test that reads it therefore sees what was told since the
 * last reading, in order.
 */
#include <gtest/gtest.h>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/CutScene.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Trail.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Colliders.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Json.h"

namespace {

using Told = std::vector<std::string>;
Told told;
// Hands over the words and leaves the list empty, so that the next check starts from nothing.
Told Taken() {
    return std::exchange(told, {});
}

/// Hears the handlers that clips and cut-scenes call.
struct Hearer : Component {
    // A number for clips to animate by name: the track "Hearer.glow" finds it through the binding
    // below.
    float glow = 0;
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, glow);
        BIND_HANDLERS(bind, Hear);
    }
    void Hear(std::string text) { told.push_back(text); }
};
COMPONENT(Hearer);

std::shared_ptr<const Clip> ReadClip(const char* name, const char* text) {
    return Clip::Read(ParseJson(text), name);
}

struct Moving : testing::Test {
    // Must stay the first member: the two initialisers after it use it, and members are
    // initialised in the order of their declaration.
    Object* top = Object::Create("top");
    Hearer* hearer = top->Add<Hearer>();
    Object* part = Object::Create("part", top);

    Moving() {
        told.clear();
        Assets::ProvideAsset<Clip>("test/Rest", [] {
            return ReadClip("Rest", R"({ "loop": true, "length": 2, "tracks":
                [{ "part": "part", "position": [[0, [0, 0, 0]], [2, [2, 0, 0]]] }],
                "events": [[0, "Hear step"]] })");
        });
        // No length is given, so the last key at 1 sets it. The events stand out of order on
        // purpose: "half" must still be told before "end".
        Assets::ProvideAsset<Clip>("test/Work", [] {
            return ReadClip("Work", R"({ "tracks":
                [{ "part": "part", "position": [[0, [10, 0, 0]], [1, [20, 0, 0]]] },
                 { "Hearer.glow": [[0, 0], [1, 5]] }],
                "events": [[1, "Hear end"], [0.5, "Hear half"]] })");
        });
    }
    // Destroying is finished by the second call. Without it the objects of one test could still be
    // there in the next.
    ~Moving() override {
        top->Destroy();
        Steps::DestroyDoomed();
    }
    // One single frame of the given length, not many small ones. The clock must move first, since
    // the steps after it work with the time that has passed.
    static void Run(double seconds) {
        Clock::Advance(seconds);
        Steps::StartAll();
        Steps::Motion();
        Steps::LateUpdate();
        Steps::DestroyDoomed();
    }
    float X() const { return part->transform.LocalPosition().x; }
};

struct Animators : Moving {
    Animator* animator = top->Add<Animator>();
    Animators() {
        // Rest waits for the truth value "Doing" and then fades for one second. Work has no
        // condition, so it leaves when its clip ends, which takes two seconds at speed 0.5.
        animator->controller = AnimatorController::Read(ParseJson(R"({ "states": {
            "Rest": { "clip": "test/Rest", "next": [{ "to": "Work", "when": "Doing", "fade": 1 }] },
            "Work": { "clip": "test/Work", "speed": 0.5, "next": [{ "to": "Rest" }] } } })"));
        // Both signals write to the same list as the clips' events, so the tests can check the
        // order between them too.
        for (auto [signal, word] : {std::pair(&animator->entered, "in "), {&animator->left, "out "}})
            signal->Add({animator, [word = word](std::string state) { told.push_back(word + state); }});
    }
};

TEST_F(Animators, StatesAreKnownAndShownAtOnce) {
    animator->speed = 0;  // the camera's zoom path: a held pose
    // The second argument is the share of the clip to begin at. Advance(0) then applies the pose
    // without letting time pass: x = 10 + 10 * 0.25 = 12.5 and glow = 5 * 0.25 = 1.25.
    animator->Play("Work", 0.25f);
    EXPECT_EQ(animator->Now().name, "Work");
    EXPECT_FLOAT_EQ(animator->Now().share, 0.25f);
    EXPECT_FALSE(animator->Now().loops);
    animator->Advance(0);
    EXPECT_FLOAT_EQ(X(), 12.5f);
    EXPECT_FLOAT_EQ(hearer->glow, 1.25f);
    Run(5);
    EXPECT_FLOAT_EQ(X(), 12.5f);
    // An unknown state is ignored and the present one goes on.
    animator->Play("Dance");
    EXPECT_EQ(animator->Now().name, "Work");
    EXPECT_TRUE(animator->HasState("Rest"));
    EXPECT_FALSE(animator->HasState("Dance"));
    ASSERT_EQ(animator->Clips().size(), 2u);
    EXPECT_FLOAT_EQ(animator->Clips()[0]->length, 2);
}

TEST_F(Animators, FeetCarryAsFarAsTheirOwnerGoes) {
    // The length of 100 makes a hundredth of the share one second of the clip, which is why the
    // shares are multiplied by 100 below.
    animator->controller = AnimatorController::Read(ParseJson(R"({ "states": { "Walk": { "clip": {
        "length": 100, "loop": true, "leg": ["part", 90], "tracks": [{ "part": "part", "scale": [[0, 1]] }] } } } })"));
    // The leg is 0.5 long and swings through 90 degrees, an arc of 0.5 * pi / 2 = 0.785.
    part->transform.SetLocalPosition({0, 0.5f, 0});  // so that each second of it carries as far as pi / 4
    const auto playedIn = [&](float goes) {          // a second at that speed, when it has got used to it
        float before = 0;
        for (int i = 0; i < 60; ++i) {
            // Read after 30 frames for getting used to the speed. The 30 frames that follow make
            // up the one second that is measured.
            if (i == 30) before = animator->Now().share;
            top->transform.SetPosition(top->transform.Position() + Vector3(0, 0, goes / 30));
            Run(1.0 / 30);
        }
        return (animator->Now().share - before) * 100;
    };
    EXPECT_NEAR(playedIn(0), 1, 0.01f) << "on the spot";
    // 0.5 / 0.785 is about 0.64, so the clip also runs slower than normal for a slow owner.
    // Standing still it keeps its normal speed, and the last case shows the limit of twice that.
    EXPECT_NEAR(playedIn(0.5f), 0.5f / 0.785f, 0.02f);
    EXPECT_NEAR(playedIn(1.2f), 1.2f / 0.785f, 0.02f);
    EXPECT_NEAR(playedIn(50), 2, 0.02f) << "nobody's legs are that fast";
}

TEST_F(Animators, FollowTruthValuesAndEnds) {
    Run(1);
    EXPECT_EQ(Taken(), (Told{"in Rest", "step"}));
    animator->SetBool("Doing", true);
    // This frame only begins the fade. Its 0.25 seconds count neither for the fade nor for Work,
    // as the position checked after the next frame shows. Until the fade is over, Now() stays the
    // old state and Next() is the new one.
    Run(0.25);
    EXPECT_EQ(Taken(), Told{"in Work"});
    EXPECT_EQ(animator->Now().name, "Rest");
    EXPECT_EQ(animator->Next()->name, "Work");
    Run(0.5);
    // After 0.5 seconds Work stands at 0.5 * 0.5 = 0.25 of its clip, x = 12.5, and the fade of one
    // second is half done. It starts from x = 1, the pose Rest had after its first second.
    EXPECT_FLOAT_EQ(X(), 1 + (12.5f - 1) / 2) << "half way from the pose at the fade's beginning";
    Run(0.6);
    // Rest passes its loop point at 2 and tells "step" again. Work has reached 1.1 * 0.5 = 0.55
    // and so passed "half".
    EXPECT_EQ(Taken(), (Told{"step", "half", "out Rest"})) << "the old state goes on while it fades";
    EXPECT_EQ(animator->Now().name, "Work");
    EXPECT_FALSE(animator->Next());
    // Otherwise Rest would set off for Work again as soon as it is entered.
    animator->SetBool("Doing", false);
    Run(1);
    EXPECT_EQ(Taken(), (Told{"end", "out Work", "in Rest"}));
    Run(2.5);
    EXPECT_EQ(Taken(), (Told{"step", "step"}));
    // Rest began at 0 without the time by which Work overran its end. 2.5 seconds therefore pass
    // the events at 0 and 2 and stop at 0.5 in the second round.
    EXPECT_FLOAT_EQ(X(), 0.5f);
}

TEST_F(Animators, BeginAnewWhenShownAgainUnlessToldToKeep) {
    animator->Play("Work", 0.5f);
    animator->SetOn(false);
    Run(1);
    animator->SetOn(true);
    EXPECT_EQ(animator->Now().name, "Work") << "switched off and on it goes on";
    animator->keepsState = true;
    // Hiding the object resets the animator to its first state unless keepsState is set. Switching
    // off just the component, as above, does not.
    top->SetActive(false);
    top->SetActive(true);
    EXPECT_FLOAT_EQ(animator->Now().share, 0.5f);
    animator->keepsState = false;
    top->SetActive(false);
    EXPECT_EQ(animator->Now().name, "Rest");
    animator->Play("Work", 1);  // posed while hidden
    animator->Advance(0);
    EXPECT_FLOAT_EQ(X(), 20);

    part->Destroy();
    part = Object::Create("part", top);
    // The old part is gone and a new one has its name. Rebinding makes the animator look up its
    // targets again, so the clip moves the new part.
    animator->Rebind();
    animator->Play("Work", 1);
    animator->Advance(0);
    EXPECT_FLOAT_EQ(X(), 20);
}

TEST_F(Moving, SingleClipsPlayFadeAndCall) {
    auto* player = top->Add<ClipPlayer>();
    player->clips = {Assets::LoadNow<Clip>("test/Rest"), Assets::LoadNow<Clip>("test/Work")};
    EXPECT_FALSE(player->Play("Dance"));
    // Sampling sets the pose, x = 10 + 10 * 0.5, without starting to play.
    EXPECT_TRUE(player->Sample("Work", 0.5f));
    EXPECT_FLOAT_EQ(X(), 15);
    EXPECT_FALSE(player->IsPlaying());

    player->ClearEvents("Work");
    // Without a time the event sits at the clip's end. The one at 0.1 is not told, because play
    // begins at 0.5, behind it.
    player->SetEvent("Work", "Hear added");
    player->SetEvent("Work", "Hear added", 0.1f);
    player->Play("Work", 0.5f);
    Run(0.4);
    EXPECT_TRUE(player->IsPlaying("Work"));
    EXPECT_EQ(Taken(), Told{});
    Run(0.4);
    EXPECT_EQ(Taken(), Told{"added"});
    EXPECT_FALSE(player->IsPlaying());
    player->CrossFade("Rest", 1);
    Run(0.5);
    // The fade starts from the pose the finished clip left, x = 20, and is half way to Rest, which
    // is at 0.5 by then: 10.25.
    EXPECT_FLOAT_EQ(X(), (20 + 0.5f) / 2);
}

TEST(SmoothClips, RestWhereTheyTurnAndRunOnWhereTheyLoop) {
    const auto once = ReadClip("Reach", R"({ "smooth": true, "tracks":
        [{ "position": [[0, [0, 0, 0]], [1, [2, 0, 0]], [2, [2, 0, 0]]] }] })");
    const ClipTrack& reach = once->tracks.front();
    // A straight line would give 0.2 here and 1.8 at 0.9. The smooth track starts and arrives
    // gently, and does not swing past 2 on the flat stretch behind.
    EXPECT_LT(reach.At(0.1f).x, 0.1f);
    EXPECT_FLOAT_EQ(reach.At(0.5f).x, 1);
    EXPECT_GT(reach.At(0.9f).x, 1.9f);
    EXPECT_FLOAT_EQ(reach.At(1.5f).x, 2);
    const auto wheel = ReadClip("Wheel", R"({ "smooth": true, "loop": true, "tracks":
        [{ "position": [[0, [0, 0, 0]], [1, [1, 0, 0]], [2, [2, 0, 0]]] }, { "scale": [[0, 3]] }] })");
    // The slope is the same on both sides of the loop point, so there is no easing at the ends and
    // the wheel turns evenly. A track with one key keeps its value at any time.
    EXPECT_FLOAT_EQ(wheel->tracks.front().At(0.1f).x, 0.1f);
    EXPECT_FLOAT_EQ(wheel->tracks.back().At(1).x, 3);
}

TEST_F(Moving, TweensRunBothWaysAndTellTheirEnd) {
    auto* tween = part->Add<TweenPosition>();
    tween->to = {8, 0, 0};
    tween->seconds = 2;
    // The tween itself is given as the listener's owner.
    tween->ended.Add({tween, [] { told.push_back("ended"); }});
    Run(1);
    // A tween waits until it is told to play.
    EXPECT_FLOAT_EQ(X(), 0);
    tween->PlayForward();
    Run(0.5);
    EXPECT_FLOAT_EQ(X(), 2);
    tween->PlayBackward();
    // Only 0.5 seconds had been played, so going back reaches the beginning within this second and
    // tells "ended" there. Ends count in both directions.
    Run(1);
    EXPECT_FLOAT_EQ(X(), 0);
    EXPECT_EQ(Taken(), Told{"ended"});
    tween->PlayForward();
    Run(1);
    // Stopping holds the place, 8 * 1 / 2 = 4, and tells nothing.
    tween->Stop();
    Run(1);
    EXPECT_FLOAT_EQ(X(), 4);
    tween->ToBeginning();
    EXPECT_FLOAT_EQ(X(), 0);

    Object* other = Object::Create("other", top);
    auto* copy = other->Add<TweenPosition>();
    copy->CopySettings(*tween);
    copy->PlayForward();
    Run(2);
    EXPECT_EQ(other->transform.LocalPosition(), Vector3(8, 0, 0));
    EXPECT_EQ(Taken(), Told{}) << "listeners aren't settings";
}

TEST_F(Moving, CutScenesActInTime) {
    EXPECT_FALSE(CutScene::Find("nothing of this name"));
    part->Add<ClipPlayer>()->clips.push_back(
        ReadClip("Rise", R"({ "tracks": [{ "scale": [[0, 1], [1, 3]] }] })"));
    auto* scene = top->Add<CutScene>();
    // The actions are not in order of time, and the scene must still start each at its own moment.
    // It has no length of its own: it stops with the last action, at 4.
    scene->script = CutSceneScript::Read(ParseJson(R"({ "actions": [
        { "at": 3, "signal": "Hear now" }, { "at": 0, "on": "part", "move": [4, 0, 0], "seconds": 2 },
        { "at": 1, "on": "part", "play": "Rise" }, { "at": 4, "on": "part", "show": false } ] })"));
    scene->played.Add({scene, [] { told.push_back("played"); }});
    scene->stopped.Add({scene, [] { told.push_back("stopped"); }});
    top->SetActive(false);
    // A scene can be found by its object's name even while that object is hidden.
    EXPECT_EQ(CutScene::Find("top"), scene);
    top->SetActive(true);
    scene->Play();
    EXPECT_TRUE(top->IsShown());
    Run(1);
    EXPECT_FLOAT_EQ(X(), 2);
    // The clock now stands at 3: the move ended at 2, "Rise" has been growing the part since 1,
    // and the signal at 3 is just due.
    Run(2);
    EXPECT_FLOAT_EQ(X(), 4);
    EXPECT_GT(part->transform.LocalScale().x, 1);
    EXPECT_EQ(Taken(), (Told{"played", "now"}));
    Run(1);
    EXPECT_FALSE(part->IsShown());
    EXPECT_FALSE(scene->IsPlaying());
    EXPECT_EQ(Taken(), Told{"stopped"});
    scene->Play();
    // Hiding the object of a playing scene stops it, and listeners are told as at a normal end.
    top->SetActive(false);
    EXPECT_EQ(Taken(), (Told{"played", "stopped"}));
}

TEST_F(Moving, FilesAndCopiesSetAllOfIt) {
    Object* made = Template::Read(R"({ "name": "gate", "components": {
        "Animator": { "controller": "clips/Building", "entered": "Hear" }, "Hearer": {},
        "ClipPlayer": { "clips": ["test/Rest", "test/Work"] },
        "SoundSource": { "clip": "sounds/Click", "group": "npc" },
        "TweenScale": { "to": [2, 2, 2], "seconds": 3, "curve": [[0, 0], [1, 0.5]] },
        "TerrainCollider": { "extent": [10, 20], "columns": 2, "heights": [0, 1, 2, 3, 4, 5] } } })",
                                  "test")
                       ->Make(top);
    // The clone is made before the loop's body runs, so it copies the object as read from the
    // text, not as changed by ToEnd().
    for (Object* gate : {made, made->Clone(top)}) {
        EXPECT_TRUE(gate->Get<Animator>()->HasState("action_01"));
        EXPECT_TRUE(gate->Get<ClipPlayer>()->Find("Work"));
        EXPECT_EQ(gate->Get<SoundSource>()->Group(), Mixer::Group::Characters);
        EXPECT_TRUE(gate->Get<SoundSource>()->Clip());
        // Six heights in 2 columns make 3 rows. The y of the size is the greatest height, 5.
        EXPECT_EQ(gate->Get<TerrainCollider>()->Size(), Vector3(10, 5, 20));
        gate->Get<TweenScale>()->ToEnd();
        // The curve ends at 0.5, so the end lies half way from 1 to 2.
        EXPECT_EQ(gate->transform.LocalScale(), Vector3(1.5f));
    }
    Run(0.1);
    // One word from the original and one from the copy: the "entered" signal was bound to Hear by
    // its name in the text, and the copy has that link too.
    EXPECT_EQ(Taken(), (Told{"Still", "Still"}));
}

TEST_F(Moving, ParticlesAndTrailsRunOut) {
    auto* particles = top->Add<Particles>();
    auto* below = part->Add<Particles>();
    for (Particles* one : {particles, below})
        one->loops = true;
    Run(0.5);
    Run(2.5);
    EXPECT_FALSE(particles->All().empty());
    // Called on the upper one, this also reaches the particles of the child, as Restart() does
    // below. Those already flying live out their time, hence the 2.5 seconds that follow.
    particles->StopLooping();
    for (int i = 0; i < 10; ++i)
        Run(0.25);
    EXPECT_FALSE(particles->IsPlaying());
    EXPECT_FALSE(below->IsPlaying());
    particles->Restart();
    EXPECT_TRUE(below->IsPlaying());

    auto* trail = part->Add<Trail>();
    for (int i = 0; i < 5; ++i) {
        part->transform.SetLocalPosition(Vector3(i, 0, 0));
        Run(0.1);
    }
    EXPECT_EQ(trail->Points().size(), 4u);
    // The points fade by age: some are left 0.75 seconds after the last move, and none after 1.25.
    Run(0.75);
    EXPECT_TRUE(trail->HasPoints());
    Run(0.5);
    EXPECT_FALSE(trail->HasPoints());
}

}  // namespace
