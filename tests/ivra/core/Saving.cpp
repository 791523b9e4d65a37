// What the library keeps of a player: while the frames go on, on a full disk, when it is killed, and with a
// device whose clock is changed.

#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include "data/StringReader.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "engine/system/OwnProcess.h"
#include "engine/system/WholeFile.h"
#include "player/OfflineWindows.h"
#include "player/progress/ActionPoints.h"
#include "protocol/PacketIds.h"
#include "protocol/records/MoveRecords.h"
#include "session/OtherHandler.h"
#include "session/TimeComponent.h"
#include "ui/dialog/UIPromptMessage.h"

// Added to the real time by the function below; 0 leaves the clock as it is. Atomic, since a
// thread other than the test's may read the clock at the same moment.
static std::atomic<std::time_t> secondsAhead = 0;
/// The device's clock, for the library as well.
extern "C" [[gnu::visibility("default")]] int clock_gettime(clockid_t clock, timespec* time) noexcept {
    // Goes to the kernel directly, because a call by name would end up in this very function.
    const int result = static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    // The monotonic clock stays untouched, as it does when somebody changes a device's time.
    if (clock == CLOCK_REALTIME) time->tv_sec += secondsAhead;
    return result;
}

namespace {

using testing::Contains;

class Saving : public OfflineWindows {
protected:
    // Creates the component before a test asks it for the time.
    Saving() { TimeComponent::_Instance(); }
    // Follows the current value of account, so a test that changes it gets another file.
    std::filesystem::path File() const {
        return std::filesystem::path(folder) / fmt::format("player-{}.json", account);
    }
    /// Times that are more than a hundred days away, in seconds or milliseconds. Counts of a day that isn't
    /// today begin anew.
    static Texts FarAhead(const Json& saved) {
        // The upper end keeps out big numbers that are no times. At a server time of
        // 1'700'000'000'000 ms the range is 1'708'640'000'000 to 3'417'280'000'000, and a
        // thousandth of both for seconds.
        const std::uint64_t first = TimeComponent::GetServerTime() + 100ull * 24 * 60 * 60 * 1000,
                            last = 2 * first;
        Texts found;
        // Flattening turns nested values into one list of paths, such as "/clock/zone". It needs a
        // name of its own, since items() only refers to it and would outlive a temporary.
        const Json flat = saved.flatten();
        for (const auto& [name, value] : flat.items()) {
            const std::uint64_t time = value.is_number_unsigned() ? value.get<std::uint64_t>() : 0;
            if (name.ends_with("/day")) continue;
            if ((time > first && time < last) || (time > first / 1000 && time < last / 1000))
                found.push_back(name + " " + value.dump());
        }
        return found;
    }
    static std::int64_t Zone() {
        return static_cast<std::int64_t>(TimeComponent::GetServerTime()) -
               static_cast<std::int64_t>(TimeComponent::GetUTCTime());
    }
};

/// As in play: another thread writes.
struct SavingBeside : Saving {
    SavingBeside() { Do("beside"); }
    // Runs before the base class is taken down, so the console is still there to take the word.
    ~SavingBeside() override { Do("beside 0"); }

    // Throws if the file is missing or cut short, so reading the coins also proves that the file
    // is whole.
    std::uint32_t CoinsOnDisk() const {
        return Json::parse(WholeFile::Read(File()).value()).at("money").at(0).get<std::uint32_t>();
    }
    /// Frames that take time.
    static void RunUntil(const std::function<bool()>& isSo) {
        // The writer needs real time and not just frames, hence the sleep. After 2000 frames the
        // loop gives up, and the check behind it fails the test.
        for (int frame = 0; frame < 2000 && !isSo(); ++frame) {
            Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(isSo());
    }
};

TEST_F(SavingBeside, AnswersComeInOrderOnceTheDiskHasWhatTheyTell) {
    namespace Action = Protocol::Outer::Action;
    // Static, because the handlers below are plain function pointers and can't capture.
    static std::vector<int> answers;
    static std::function<bool(int)> isLessonOpen;
    answers.clear();
    isLessonOpen = [this](int step) {
        const Json all = Json::parse(WholeFile::Read(File()).value());
        // 64 lessons share a number, and a cleared bit means open: step 70 is bit 6 of the second
        // number.
        return (all["lessons"][step / 64].get<std::uint64_t>() >> step % 64 & 1) == 0;
    };
    const OtherHandler lesson(
        Protocol::Outer::NewbieTeach::ePacketId::A_Change, +[](std::uint8_t, std::uint16_t step) {
            answers.push_back(step);
            // Looks at the disk at the moment the answer arrives, so an answer that ran ahead of
            // its file would be caught.
            EXPECT_TRUE(isLessonOpen(step));
        });
    const OtherHandler move(
        Action::ePacketId::A_PlayerMove,
        +[](const Action::A_PlayerMove& answer) { answers.push_back(static_cast<int>(answer.Position.x)); });

    constexpr int count = 300;
    std::vector<int> asked;
    int waited = 0;
    while (answers.size() < count && waited < 100'000) {
        const int next = static_cast<int>(asked.size());
        if (next < count) {
            // Every third request changes a lesson and the others are moves. Their answers share
            // one list, so a move that overtook an earlier lesson would spoil the order.
            next % 3 == 0 ? ZORProtocol::Send(15603, static_cast<std::uint16_t>(next), std::uint8_t{0})
                          : ZORProtocol::Send(8401, Action::Q_PlayerMove{{static_cast<float>(next), 0}});
            asked.push_back(next);
        }
        Ivra::Call.Ivra_Update(0.001f);
        std::this_thread::sleep_for(std::chrono::microseconds(100));
        // Counts the frames that ended with an answer outstanding. If the library held up a frame
        // until the disk was done, this would stay 0.
        waited += answers.size() < asked.size();
    }
    EXPECT_EQ(answers, asked);
    EXPECT_GT(waited, 0) << "no frame waits for the disk";
    // Step 1 went out as a move, so its lesson must still be closed; this shows that the check in
    // the handler can fail at all.
    EXPECT_FALSE(isLessonOpen(1));
}

TEST_F(SavingBeside, TheGameGoesOnWhenItFails) {
    const auto inTheWay = File().string() + ".new";
    Ivra::Call.Ivra_Exit();  // nothing is being written
    // A folder with something in it stands where the library puts its new file, so writing fails
    // until it is removed.
    std::filesystem::create_directories(inTheWay + "/full");
    Ivra::Call.Ivra_Update(60);  // it is told once a minute
    const std::uint32_t coins = Coins() + 5;
    console->Do("addmoney 0 5");
    RunUntil([&] { return !Seen<UIPromptMessage>().empty(); });
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains(StringReader::GetString(1750021)));
    RunUntil([&] { return Coins() == coins; });
    EXPECT_LT(CoinsOnDisk(), coins);

    std::filesystem::remove_all(inTheWay);
    // No further change is made: the library has to try again by itself.
    RunUntil([&] { return CoinsOnDisk() == coins; });
}

TEST_F(SavingBeside, AllIsWrittenAtTheEnd) {
    for (int coins = 0; coins < 20; ++coins) {
        console->Do("addmoney 0 1");
        Ivra::Call.Ivra_Update(0.01f);
    }
    // No update follows this one, so the exit alone has to get it to the disk.
    console->Do("addmoney 0 1");
    Ivra::Call.Ivra_Exit();
    const std::uint32_t onDisk = CoinsOnDisk();
    // The file is read before the client has caught up. The client then reaches the same number
    // and the file doesn't change any more, so it was complete when Ivra_Exit returned.
    RunUntil([&] { return Coins() == onDisk; });
    EXPECT_EQ(CoinsOnDisk(), onDisk);
}

TEST_F(SavingBeside, AKilledRunLeavesAWholeFile) {
    std::uint32_t coins = Coins();
    for (int wait = 0; wait < 12; ++wait) {
        const pid_t run = fork();
        if (run == 0) {
            // The child never leaves this loop, so it can't go on into the remaining tests; it
            // ends by the signal.
            while (true) {
                console->Do("addmoney 0 1");
                Ivra::Call.Ivra_Update(0.01f);
            }
        }
        for (int look = 0; look < 10'000 && CoinsOnDisk() <= coins; ++look)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Up to 3.3 milliseconds in steps of 300 microseconds, so that the kill meets the writing
        // at different points.
        std::this_thread::sleep_for(std::chrono::microseconds(300 * wait));
        kill(run, SIGKILL);
        // The child has to be gone before its file is judged and the next one starts.
        waitpid(run, nullptr, 0);
        ASSERT_GT(CoinsOnDisk(), coins);
        coins = CoinsOnDisk();
    }
    Do("addmoney 0 1");
    Enter(account + 1);
    Enter(account);
    EXPECT_EQ(Coins(), CoinsOnDisk()) << "what was left half written is in nobody's way";
}

TEST_F(Saving, ThePlayerReadsWhenItFails) {
    const std::string noSpace = StringReader::GetString(1750021);
    const auto inTheWay = File().string() + ".new";
    std::filesystem::create_directories(inTheWay + "/full");
    Ivra::Call.Ivra_Update(60);  // it is told once a minute
    Do("addmoney 1 5");
    Run(3);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains(noSpace));
    const std::uint32_t coins = Coins();

    std::filesystem::remove_all(inTheWay);
    Run(30);
    // Going to another account and back makes the library read the file, so the coins can't come
    // from memory.
    Enter(account + 1);
    Enter(account);
    EXPECT_EQ(Coins(), coins) << "saved as soon as it could be";
}

TEST_F(Saving, DaysAreThoseOfThePlaceWhereTheAccountBegan) {
    Do("addmoney 1 5");
    // The account is left before its file is edited, and entered again to have the edit read.
    Enter(account + 1);
    // Five and a half hours further east, so a zone that isn't a whole number of hours is covered
    // too. The file has seconds and Zone gives milliseconds.
    const std::int64_t here = Device::LocalTime(std::time(nullptr)).tm_gmtoff, elsewhere = here + 19800;
    EXPECT_NEAR(Zone(), here * 1000, 5);
    Json all = ParseJson(*WholeFile::Read(File()));
    all["clock"]["zone"] = elsewhere;
    WholeFile::Replace(File(), all.dump());
    Enter(account);
    EXPECT_NEAR(Zone(), elsewhere * 1000, 5);
}

TEST_F(Saving, WaitsDontChangeWithTheDevicesClock) {
    Do("day 365");
    // This account begins while the clock is a year ahead. When it is entered again with the clock
    // put back, a kept point in time would leave a year to wait instead of an hour at most.
    Enter(account += 2);
    Do("addmoney 1 5");
    Enter(account + 1);
    Do("day 0");
    Enter(account);
    EXPECT_LE(PlayerData::Of<ActionPoints>().ActionPtRemainTime(), 3600);
    Do("addmoney 1 5");
    EXPECT_EQ(FarAhead(ParseJson(*WholeFile::Read(File()))), Texts());
}

TEST(SavingInPlay, TimeNeverGoesBackWithTheDevicesClock) {
    // The variable and the shifted clock would otherwise reach the tests that follow.
    RunInOwnProcess([] {
        setenv("IVRA_FOLLOWS_CLOCK", "", 1);
        // Brings up the fixture by hand inside the child, after the variable is set; the empty
        // body only makes the class complete.
        struct : Saving {
            void TestBody() override {}
        } player;
        const std::uint64_t begin = TimeComponent::GetServerTimestamp();
        secondsAhead = 3600;
        const std::uint64_t ahead = TimeComponent::GetServerTimestamp();
        // Counted in seconds: 3600 were added, and 600 are left as a margin.
        EXPECT_GT(ahead, begin + 3000) << "a device that has slept";
        secondsAhead = 0;
        EXPECT_GE(TimeComponent::GetServerTimestamp(), ahead) << "what began meanwhile ends in time";
    });
}

}  // namespace
