/*
 * Plays states of an animator on a door object made afresh for each test, and checks when the end
 * is told and whether the animator is then off. Play starts a state and RunFrame moves time on by
 * half a second, so waits are counted in frames. The callback appends a letter to ended and the
 * log handler fills log, which shows how often and in what order both were called.
 */
#include "common/AnimUtility.h"

#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"

namespace {

struct AnimUtilityTest : testing::Test {
    AnimUtilityTest() {
        const auto addState = [&](const char* name, float length, bool loops) {
            auto clip = std::make_shared<Clip>();
            clip->length = length;
            clip->loops = loops;
            made->states.push_back({name, clip});
        };
        // The order counts: one test reaches Hide as states[2].
        addState("Idle", 2, true);
        addState("Show", 2, false);
        addState("Hide", 0, false);
        anim->controller = made;
        RunFrame();
    }
    ~AnimUtilityTest() override {
        // The frame runs while the handler still collects lines. The handler has to be put back
        // before log dies, because its lambda captures this.
        object->Destroy();
        RunFrame();
        Log::SetHandler(before);
    }

    void RunFrame(double seconds = 0.5) { Frame::Run(seconds, false); }
    bool Play(const char* state, float from = 0, float delay = 0, char name = 'e') {
        return AnimUtility::PlayAnimAndDisableWhenEnd(anim, state, length, loops, from, delay,
                                                      {object, [this, name] { ended += name; }});
    }

    Object* object = Object::Create("door");
    Ref<Animator> anim = object->Add<Animator>();
    std::shared_ptr<AnimatorController> made = std::make_shared<AnimatorController>();
    float length = 0;
    bool loops = false;
    std::string ended;
    std::vector<std::string> log;
    // Declared after log, so the vector exists before a line can arrive.
    Log::Handler before =
        Log::SetHandler([this](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
};

TEST_F(AnimUtilityTest, TellsTheEndOnceAndSwitchesTheAnimatorOff) {
    // Half of the 2 seconds is left, plus 0.5 of delay: 1.5 seconds, so the third frame ends it.
    EXPECT_TRUE(Play("Show", 0.5f, 0.5f));
    EXPECT_EQ(length, 2);
    EXPECT_FALSE(loops);
    RunFrame();
    RunFrame();
    EXPECT_EQ(ended, "");
    EXPECT_TRUE(anim->IsOn());
    RunFrame();
    EXPECT_EQ(ended, "e");
    EXPECT_FALSE(anim->IsOn());

    EXPECT_TRUE(Play("Show", 1)) << "the last pose, at once";
    EXPECT_EQ(ended, "ee");
    EXPECT_EQ(anim->Now().share, 1);
    EXPECT_FALSE(anim->IsOn());
    EXPECT_TRUE(Play("Hide")) << "a state may be a single pose";
    RunFrame();
    EXPECT_EQ(ended, "eee");
    EXPECT_TRUE(log.empty());
}

TEST_F(AnimUtilityTest, ANewPlayOrHidingDropsTheEnd) {
    Play("Show", 0, 0, 'a');
    RunFrame();
    // Drops the wait for a after half a second; five frames, 2.5 seconds, then suffice for b.
    Play("Show", 0, 0, 'b');
    for (int i = 0; i < 5; ++i)
        RunFrame();
    EXPECT_EQ(ended, "b");

    Play("Show");
    object->SetActive(false);
    EXPECT_FALSE(anim->IsOn());
    object->SetActive(true);
    EXPECT_TRUE(Play("Idle"));
    EXPECT_TRUE(loops);
    for (int i = 0; i < 8; ++i)
        RunFrame();
    EXPECT_EQ(ended, "b") << "neither the hidden one nor one that loops";
    EXPECT_TRUE(anim->IsOn());
}

TEST_F(AnimUtilityTest, AnAnimatorThatLagsIsWaitedForNoLongerThanASecond) {
    Play("Show");
    // The clip's 2 seconds pass without progress, then one more second is granted: 3 seconds, the
    // sixth frame.
    anim->speed = 0;
    for (int i = 0; i < 5; ++i)
        RunFrame();
    EXPECT_EQ(ended, "");
    RunFrame();
    EXPECT_EQ(ended, "e");
    EXPECT_EQ(log,
              std::vector<std::string>{"door 的 Animator 相同狀態超過 1 秒，等不到結束，直接繼續：Show"});
}

TEST_F(AnimUtilityTest, SaysWhyNothingWasPlayed) {
    // A null animator or an empty name fails without callback or log line. The later failures log
    // a line and still call back.
    EXPECT_FALSE(
        AnimUtility::PlayAnimAndDisableWhenEnd(nullptr, "Show", 0, 0, {object, [&] { ended += '!'; }}));
    EXPECT_FALSE(Play(""));
    EXPECT_EQ(ended, "");
    EXPECT_FALSE(Play("None"));
    EXPECT_EQ(ended, "e");
    made->states[2].clip = nullptr;
    EXPECT_FALSE(Play("Hide"));
    // A hidden object cannot wait, so the callback comes at once and the call still succeeds.
    object->SetActive(false);
    EXPECT_TRUE(Play("Show"));
    EXPECT_EQ(ended, "eee");
    EXPECT_EQ(log, (std::vector<std::string>{"無法切換到指定的 Animator State：None",
                                             "抓不到當前動畫資料：Hide, clipInfos: []",
                                             "無法使用 Coroutine 等待 Animator 結束！"}));
}

}  // namespace
