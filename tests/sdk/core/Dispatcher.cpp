/*
 * Checks that actions and timed tasks run on frames, in turn. The tests queue work on the shared
 * behaviour, run frames by hand and read the order from the characters added to notes.
 */
#include "sdk/core/SdkTest.h"
#include "sdk/core/foundation/Scheduler.h"

namespace JUX {
namespace {

struct SdkDispatcher : SdkTest {
    Runnable Note(std::string text) {
        return {this, [this, text] { notes += text; }};
    }
    void One() { notes += '1'; }
    void Two() { notes += '2'; }

    std::string notes;
};

TEST_F(SdkDispatcher, RunsOneActionAFrameInOrder) {
    for (const char* text : {"a", "b", "c"})
        behaviour->AddRunnable(Note(text));
    behaviour->AddRunnable({this, &SdkDispatcher::One});
    // Equality goes by owner and method, so a newly made Runnable removes the queued one; the
    // fourth frame then adds nothing.
    behaviour->RemoveRunnable({this, &SdkDispatcher::One});
    for (const char* expected : {"a", "ab", "abc", "abc"}) {
        Frame();
        EXPECT_EQ(notes, expected);
    }
}

TEST_F(SdkDispatcher, TakesActionsFromOtherThreads) {
    std::vector<Runnable> made;
    for (int count = 0; count < 200; ++count)
        made.push_back(Note("x"));
    std::thread other([&] {
        for (Runnable& runnable : made)
            behaviour->AddRunnable(std::move(runnable));
    });
    // The actions run in these frames, on the test's thread; the other thread only queues them.
    FramesUntil([&] { return notes.size() == 200; });
    other.join();
}

TEST_F(SdkDispatcher, DelayedTasksTakeTurns) {
    behaviour->AddTimerTask({this, &SdkDispatcher::One}, 10);
    behaviour->AddTimerTask({this, &SdkDispatcher::Two}, 0);
    behaviour->AddTimerTask(Note("3"), 0);
    behaviour->RemoveTimerTask({this, &SdkDispatcher::Two});
    Frame();
    EXPECT_EQ(notes, "") << "the first is looked at, and isn't due";
    Frame();
    // One task is looked at per frame. The one with a delay of 10 wasn't due, so the turn passed
    // on, and the removed Two takes no turn.
    EXPECT_EQ(notes, "3");
    Frame(11);
    EXPECT_EQ(notes, "31");
    Frame(11);
    EXPECT_EQ(notes, "31");
}

TEST_F(SdkDispatcher, DelaysAndRepeats) {
    Delayer delayer(behaviour);
    delayer.Schedule(Note("d"), 5);
    delayer.Schedule(Note("ignored"), 1);
    Frame();
    Frame(4);
    EXPECT_EQ(notes, "");
    Frame(2);
    EXPECT_EQ(notes, "d");
    delayer.Cancel();
    // After Cancel nothing more is taken; the text would show among the t's below.
    delayer.Schedule(Note("never"), 0);

    notes.clear();
    Timer timer(behaviour);
    timer.Schedule(Note("t"), 5);
    timer.Schedule(Note("ignored"), 5);
    EXPECT_EQ(notes, "t") << "at once";
    Frame();
    Frame();
    Frame(6);
    Frame(6);
    EXPECT_EQ(notes, "ttt");
    timer.Cancel();
    Frame(6);
    EXPECT_EQ(notes, "ttt");
}

}  // namespace
}  // namespace JUX
