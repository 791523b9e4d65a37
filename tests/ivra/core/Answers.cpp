/*
 * Asks the game library for what it works out by itself, such as clock, seasons, weather and guild
 * codes, and provokes failures with console words. Time moves when a test hands seconds to
 * UpdateLibrary or Ivra_Update; RunFrame then lets the client's side catch up. Answers are
 * compared either with the static fields of TimeComponent or, for requests, with lines in the log.
 * Requests are answered in a later update and not inside the call, so the tests check for silence
 * first and for the answer after updating.
 */
#include <chrono>
#include <filesystem>
#include <fstream>

#include "debug/UICheatCode.h"
#include "native/GameLibrary.h"
#include "native/samples/NativeDemo.h"
#include "player/OfflinePlayer.h"
#include "protocol/records/SessionRecords.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/UIManagerC.h"

namespace {

using Answers = GameLibrary;

// Milliseconds since 1970 straight from the system, as a yardstick that doesn't pass through the
// library.
std::uint64_t RealTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

TEST_F(Answers, TheClockFollowsTheRealOneOrTheFasterClient) {
    const std::uint64_t before = TimeComponent::GetUTCTime();
    EXPECT_GE(before, RealTime() - 1000);
    UpdateLibrary(3600);
    EXPECT_GE(TimeComponent::GetUTCTime(), before + 3000'000);  // the real one may have been ahead
    // The difference of two unsigned times wraps around west of Greenwich; the cast makes it
    // negative again. Five hours behind gives -18'000'000 ms, and so -5.
    const auto zone = static_cast<std::int64_t>(TimeComponent::GetServerTime() - TimeComponent::GetUTCTime());
    EXPECT_NEAR(zone / 3600'000.0, TimeComponent::GetServerTimeZone(), 1);
}

TEST_F(Answers, TheYearGoesOnAndTheClientIsTold) {
    TimeComponent* time = TimeComponent::_Instance();
    UpdateLibrary();
    const std::uint64_t day = TimeComponent::GetDayMilliseconds::Ask(time);
    std::array<int, 4> moments{}, seasons{};
    // 672 steps of a twenty-fourth of a day make 28 days: four seasons of seven days, so 168 steps
    // for each, give or take two at the edges.
    for (int hour = 0; hour < 24 * 7 * 4; ++hour) {
        const std::uint64_t left = TimeComponent::GetTimeToNextDay::Ask(time);
        // At the turn of a day a whole day is left, never zero.
        EXPECT_TRUE(left > 0 && left <= day);
        const auto [moment, momentDone, season, seasonDone] = TimeComponent::GetSeasonTimeValueN::DoOut(time);
        ++moments.at(moment);
        ++seasons.at(season);
        EXPECT_TRUE(seasonDone >= 0 && seasonDone <= 1);
        // The library is asked first and the client's fields are read after the frame, both before
        // the clock moves on, so they speak of the same hour.
        RunFrame();
        EXPECT_EQ(TimeComponent::_ServerMonent, moment);
        EXPECT_EQ(TimeComponent::_ServerSeason, season);
        UpdateLibrary(day / 24 / 1000.0f);
    }
    for (int season : seasons)
        EXPECT_NEAR(season, 24 * 7, 2);
    EXPECT_GT(moments[1], moments[0]);
    EXPECT_GT(moments[0], 0);
}

TEST_F(Answers, ATimeOfDayThatTheSceneHasMissedIsToldAgain) {
    constexpr std::int32_t dusk = 2, night = 3;
    const auto wait = [](float seconds) {
        UpdateLibrary(seconds);
        RunFrame();
    };
    // Waiting for night first means that dusk is met at its beginning. A test that started in the
    // middle of dusk could run out of it during the 60 seconds below.
    for (const std::int32_t moment : {night, dusk})  // as it begins
        for (int i = 0; i < 24 * 6 && TimeComponent::_ServerMonent != moment; ++i)
            wait(10);
    // Plays a scene that has missed the message: the field is wiped while the library still has
    // dusk.
    TimeComponent::_ServerMonent = 0;
    wait(60);
    EXPECT_EQ(TimeComponent::_ServerMonent, dusk);
}

using Weather = OfflinePlayer;

TEST_F(Weather, RainLastsForADayAndComesOnOneInFour) {
    constexpr std::int32_t rain = 3, snow = 4, days = 56;
    TimeComponent* time = TimeComponent::_Instance();
    const float day = TimeComponent::GetDayMilliseconds::Ask(time) / 1000.0f;
    int wet = 0;
    for (int today = 0; today < days; ++today, Ivra::Call.Ivra_Update(day)) {
        const auto forecast = TimeComponent::GetWeatherForecast();
        ASSERT_TRUE(forecast && forecast->size() >= 2);
        const auto falls = [&](std::size_t when) {
            // The kind is in the last six digits: 5'000'003 gives 3.
            const std::int32_t kind = (*forecast)[when] % 1'000'000;
            return kind == rain || kind == snow;
        };
        wet += falls(0);
        // Entry 0 is today and entry 1 tomorrow; two wet days in a row would mean that rain lasts
        // longer than a day.
        EXPECT_FALSE(falls(0) && falls(1)) << today;
    }
    // A quarter of 56 days is 14, so 13 to 15 pass.
    EXPECT_NEAR(wet, days / 4, 1);
}

TEST_F(Answers, GuildsHaveCodes) {
    const std::string code = UIManagerC::GetGuildStringByID(123456789012345);
    // The code is the id in base 36, with A for 10 up to Z for 35: the leading 1 counts 36^9 =
    // 101'559'956'668'416 and the final X is 33.
    EXPECT_EQ(code, "17RF9KM92X");
    EXPECT_EQ(UIManagerC::GetGuildIDByString(code), 123456789012345);
    // Zero means no guild. Sixteen times Z is about 2^83 and would overflow 64 bits, so it has to
    // be turned down as well and not wrap around to some other guild.
    for (const char* wrong : {"", "a b", "guild-1", "ZZZZZZZZZZZZZZZZ"})
        EXPECT_EQ(UIManagerC::GetGuildIDByString(wrong), 0) << wrong;
}

TEST_F(Answers, ScriptsPutTheClockAhead) {
    Object* object = Object::Create("console");
    auto* console = object->Add<UICheatCode>();
    const std::uint64_t before = TimeComponent::GetServerTime();
    // The second 2 shows that the number replaces the earlier one and isn't added to it; 0 returns
    // to the real day.
    for (const std::uint64_t days : {2, 2, 0}) {
        console->Do("day " + std::to_string(days));
        UpdateLibrary();
        EXPECT_NEAR((TimeComponent::GetServerTime() - before) / 3600'000.0, days * 24.0, 1);
        // If the file can't be read, this stays 9, which no round expects. Starting from 0 would
        // let the last round pass without a file.
        std::uint64_t kept = 9;
        std::ifstream(std::filesystem::path(std::getenv("IVRA_DATA_FOLDER")) / "days-ahead") >> kept;
        EXPECT_EQ(kept, days) << "after a restart";
    }
    object->Destroy();
    RunFrame();
}

// Outside the test because the callbacks below are lambdas without captures and can reach only
// such variables.
std::vector<std::pair<int, std::uint32_t>> messages;
std::vector<int> disconnects;

TEST_F(Answers, FailuresCanBeTried) {
    Ivra::Call.GameNet_RegisterMessageHandlerCallback([](std::int32_t message, void* buffer) {
        messages.emplace_back(message, Unpacked<std::uint32_t>(buffer));
    });
    Ivra::Call.GameNet_RegistConnectCloseNotify([](std::int32_t error) { disconnects.push_back(error); });
    const auto connect = [] {
        Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
        UpdateLibrary();
        UpdateLibrary();
        messages.clear();  // on a new day the library tells of it first
    };
    connect();

    Object* object = Object::Create("console");
    auto* console = object->Add<UICheatCode>();
    console->Do("kick 2");
    console->Do("disconnect 7");
    EXPECT_TRUE(messages.empty() && disconnects.empty());  // never inside the call
    UpdateLibrary();
    UpdateLibrary();
    EXPECT_EQ(disconnects, std::vector{7});
    EXPECT_TRUE(messages.empty());  // the line was down before it left

    connect();
    console->Do("kick 2");
    UpdateLibrary();
    UpdateLibrary();
    // The same kick as before, now on a line that stays up, does arrive, with its number as the
    // content.
    EXPECT_EQ(messages, (std::vector<std::pair<int, std::uint32_t>>{{7401, 2}}));
    console->Do("?");
    EXPECT_THAT(log.back(), testing::HasSubstr(" additem "));

    // A twin's function is refused and silenced like a message.
    auto* demo = object->Add<NativeDemo>();
    // Each failure is used up by one call, and refusals go before silence: 1 gets 204004, 2 gets
    // 5, 3 gets no answer and 4 is answered normally.
    for (const char* failure : {"refuse Q_Demo 204004", "silent NativeDemo.Q_Demo", "refuse Q_Demo 5"})
        console->Do(failure);
    UpdateLibrary();
    log.clear();
    for (const int number : {1, 2, 3, 4})
        NativeDemo::Q_Demo::Do(demo, number);
    EXPECT_THAT(log, testing::IsEmpty());  // never inside the call
    UpdateLibrary();
    EXPECT_EQ(log, (std::vector<std::string>{"A_DemoCS:204004 1", "A_DemoCS:5 2", "A_DemoCS:0 4"}));

    // So is a list that comes through a component.
    log.clear();
    const auto askList = [](std::uint32_t count) {
        Ivra::Call.GameNet_SendNetMessage(1, &count, sizeof count, 0, 0);
    };
    // 70 entries come in pieces of 30, 30 and 10, with the 1 at the end marking the last piece. An
    // empty list still sends one piece, so the asker learns that it is over.
    askList(70);
    askList(0);
    // Given after both lists were asked for, so these still arrive whole; the failures strike the
    // next requests, where 1 is refused, 2 stays silent and 3 succeeds.
    console->Do("refuse Q_DemoList 204004");
    console->Do("silent Q_DemoList");
    EXPECT_THAT(log, testing::IsEmpty());
    UpdateLibrary();
    EXPECT_EQ(log, (std::vector<std::string>{"A_DemoListCS:0 1 to 30, 0", "A_DemoListCS:0 31 to 60, 0",
                                             "A_DemoListCS:0 61 to 70, 1", "A_DemoListCS:0 0 to 0, 1"}));
    log.clear();
    for (const std::uint32_t count : {1, 2, 3})
        askList(count);
    UpdateLibrary();
    EXPECT_EQ(log, (std::vector<std::string>{"A_DemoListCS:204004 0 to 0, 1", "A_DemoListCS:0 1 to 3, 1"}));
    // What was asked on a slow line still comes first when it is fast again, also by a message that holds it.
    log.clear();
    console->Do("slow 2");
    UpdateLibrary();
    NativeDemo::Q_Demo::Do(demo, 5);
    // An enquiry that wraps the list request: type 1 is the message that askList sends, and 2 its
    // count.
    auto both = ZORProtocol::Bytes(Protocol::Outer::Information::Q_Enquire{{{{.Type = 1, .Param = 2}}}});
    Ivra::Call.GameNet_SendNetMessage(6001, both.data(), both.size(), 0, 0);
    console->Do("slow 0");
    UpdateLibrary(1);
    // Asked on the fast line, yet at 1.5 seconds nothing may have come, since it must not overtake
    // the two that wait for 2 seconds. Once 2.5 have passed, the three arrive in the order of
    // asking.
    askList(1);
    UpdateLibrary(0.5f);
    EXPECT_THAT(log, testing::IsEmpty());
    UpdateLibrary(1);
    UpdateLibrary();
    EXPECT_EQ(log, (std::vector<std::string>{"A_DemoCS:0 5", "A_DemoListCS:0 1 to 2, 1",
                                             "A_DemoListCS:0 1 to 1, 1"}));
    // The client's last words arrive, too.
    log.clear();
    console->Do("slow 2");
    UpdateLibrary();
    askList(3);
    // The exit doesn't wait out the two seconds and doesn't drop the request either: its answer is
    // there at the next update.
    Ivra::Call.Ivra_Exit();
    console->Do("slow 0");
    UpdateLibrary();
    EXPECT_EQ(log, std::vector<std::string>{"A_DemoListCS:0 1 to 3, 1"});

    log.clear();
    // Still unanswered when the line closes; the answer must not turn up on the connection that
    // follows.
    askList(1);
    Ivra::Call.GameNet_CloseConnect();
    connect();
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::HasSubstr("A_DemoListCS"))));

    Ivra::Call.GameNet_CloseConnect();
    object->Destroy();
    RunFrame();
}

}  // namespace
