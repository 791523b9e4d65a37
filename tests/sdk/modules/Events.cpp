/*
 * Checks how events are filtered, counted, packed and uploaded, with two streams that only take
 * notes in place of the real ones. Begin hands the hub a configuration document, lets it generate
 * its config and then gives it the streams; Push sends one event and returns what the game stream
 * was told. The hub and the event collection are shared by the tests, and counts and times are
 * kept in the settings. Many tests therefore start the hub again or write a stored time to reach
 * the state they need.
 */
#include <ctime>

#include "engine/assets/Assets.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/modules/AccountTest.h"
#include "sdk/modules/events/EventHub.h"
#include "sdk/modules/events/EventHubClient.h"
#include "sdk/modules/events/JUXEventCollection.h"

namespace JUX {
namespace {

using testing::ElementsAre;

// Inside the fixture the inherited function AccountTest::Configuration hides this name, so the
// type is written there as JUX::Configuration.
struct Configuration : JUXNotificationObject {
    explicit Configuration(std::string text) : text(std::move(text)) {}
    std::string GetTextData() const override { return text; }
    std::string text;
};

/// Notes what it is told: names of packets, and "!" for an upload.
struct Stream : IStreamService {
    void Flush() override { told.emplace_back("!"); }
    void Write(const EventPacket& packet) override {
        told.push_back(packet.rawEvent.name);
        last = ParseJson(packet.Stringify());
    }
    // Leaves an empty list behind, so each expectation sees only what came since the last call.
    std::vector<std::string> Take() { return std::exchange(told, {}); }

    std::vector<std::string> told;
    Json last;
};

// A stream is written as region, semicolon, name. The three edges that lead to an upload are a
// number of records, megabytes on disk and minutes since the last upload.
Json Sound() {
    return Json::parse(R"({"flags": {"sdk": 0}, "ec": {"v1": {
        "streams": ["id", "secret-key", "https://sdk;s", "https://game;g"], "global": {"edges": [100, 1, 30]}}}})");
}

/// The hub with two streams that only take notes.
class EventCollection : public AccountTest {
protected:
    EventCollection() {
        hub.Init(AccountTest::Configuration());
        // The row with the name 7 has no importance. It stands before "late" to show that rows
        // after it are not read.
        Assets::Pretend("BraskConfig.txt", R"({"EventCollection": {"events": [
            {"name": "login", "importance": "important"}, {"name": "debug_login", "importance": "basic"},
            {"name": 7}, {"name": "late", "importance": "crucial"}]}})");
    }
    ~EventCollection() override {
        hub.Uninit();
        Assets::StopPretending();
    }

    /// A start of the SDK with a configuration that differs from a sound one in this.
    void Begin(const Json& changes = Json::object()) {
        Json document = Sound();
        document.merge_patch(changes);
        hub.OnNotification(
            {"APPCONF_DID_LOADED", std::shared_ptr<const JUXNotificationObject>(
                                       std::make_shared<JUX::Configuration>(document.dump()))});
        ASSERT_TRUE(hub.GenerateConfig());
        hub.Initialize(game, sdk);
    }
    // Forgets what the start itself wrote or uploaded, so the test sees only its own events.
    void BeginWith(const char* section, const Json& values) {
        Begin({{"ec", {{"v1", {{section, values}}}}}});
        game->told.clear();
        sdk->told.clear();
    }
    // Returns the game stream's notes alone; an empty list means that the event was dropped.
    std::vector<std::string> Push(const std::string& name) {
        JUXEventCollection::SharedInstance()->Push(JUXEvent(name), JUXEventEscalation::Level1);
        return game->Take();
    }

    EventHub& hub = EventHub::SharedInstance();
    std::shared_ptr<Stream> game = std::make_shared<Stream>(), sdk = std::make_shared<Stream>();
};

TEST_F(EventCollection, KnowsASoundConfiguration) {
    // Levels are nine bits, so 511 is the largest value and 512 is refused. A stream may be a
    // number but not an object. Sections for a version count only if it is the running one: with
    // game version 9.0 a wrong "game-9.0" is refused, while the same mistake in "game-8.0" goes
    // unnoticed.
    const struct {
        const char* changes;
        bool isSound;
    } cases[] = {
        {R"({})", true},
        {R"({"streams": ["a", "b", "c"]})", false},
        {R"({"streams": []})", false},
        {R"({"streams": ["a", "b", "c", {}]})", false},
        {R"({"streams": ["a", "b", "c", 4]})", true},
        {R"({"global": {"edges": null}})", false},
        {R"({"global": {"edges": [1, 2]}})", false},
        {R"({"global": {"edges": [1, 2, "many"]}})", false},
        {R"({"global": {"edges": [1, 2, 4000000000]}})", false},
        {R"({"sdk": {"levels": 511}, "vips": ["1", 2]})", true},
        {R"({"sdk": {"levels": 512}})", false},
        {R"({"game": {"levels": -1}})", false},
        {R"({"user": {"discarded": {}}})", false},
        {R"({"sdk-0.2.0-beta.1.1": []})", false},
        {R"({"game-9.0": []})", false},
        {R"({"game-8.0": []})", true},
        {R"({"vips": [[]]})", false},
    };
    for (const auto& one : cases) {
        Json document = Sound();
        // As a merge patch, "edges": null takes the edges out of the sound document, so that case
        // tests a missing member.
        document["ec"]["v1"].merge_patch(Json::parse(one.changes));
        EXPECT_EQ(EventHub::VerifyEventCollection(document.dump(), "9.0"), one.isSound) << one.changes;
    }
    // Text that is no JSON at all must give false as well, not an exception.
    for (const char* text : {"", "nonsense", "[]", "{}", R"({"ec": 1})"})
        EXPECT_FALSE(EventHub::VerifyEventCollection(text, "9.0")) << text;
}

TEST_F(EventCollection, TakesEachLimitFromTheNarrowestSection) {
    Json document = Sound();
    // Each limit is looked up by itself, from the version's section to the general one and then to
    // "global". The SDK gets its edges from "sdk-0.2.0-beta.1.1" (3 records) but its levels from
    // "sdk" (15). The game gets 50 records from "game-9.0" and, as neither game section has
    // levels, 7 from "global".
    document["ec"]["v1"].merge_patch(Json::parse(R"({
        "global": {"levels": 7, "discarded": ["everywhere"]},
        "sdk": {"levels": 15, "discarded": ["without effect"]},
        "sdk-0.2.0-beta.1.1": {"edges": [3, 4, 5]},
        "game": {"edges": [200, 2, 10]}, "game-9.0": {"edges": [50, 1, 5], "discarded": ["here"]},
        "vips": ["77"]})"));
    const auto read = [&](const char* version) {
        return EventCollectionConfig::Create(AccountTest::Configuration(), document.dump(), version);
    };
    const EventCollectionConfig config = read("9.0");
    EXPECT_EQ(config.mode, Mode::Normal);
    EXPECT_EQ(config.GetSDKMaxRecordCount(), 3);
    EXPECT_EQ(config.GetSDKEventLevel(), 15);
    EXPECT_THAT(config.GetSDKEventNameFilters(), ElementsAre("everywhere"));
    EXPECT_EQ(config.GetGameMaxRecordCount(), 50);
    EXPECT_EQ(config.GetGameEventLevel(), 7);
    EXPECT_THAT(config.GetGameEventNameFilters(), ElementsAre("here"));
    // For game 8.0 the "game-9.0" section does not apply, so the interval is the 10 of "game".
    EXPECT_EQ(read("8.0").GetGameSendInternal(), 10);
    EXPECT_THAT(config.GetCurrentJUXIDs(), ElementsAre("77"));
    EXPECT_EQ(config.GetCurrentJUXIdMaxRecordCount(), 100) << "the defaults, not what is for everybody";
    EXPECT_EQ(config.GetCurrentJUXIdEventLevel(), 511);
    EXPECT_THAT(config.GetCurrentJUXIdEventNameFilters(), ElementsAre());
    // Only the number counts: 3 as text, or flags that are no object, leave the mode at Normal.
    for (const auto& [flags, mode] :
         {std::pair(R"({"sdk": 3})", Mode::OnlyRecord), std::pair(R"({"sdk": "3"})", Mode::Normal),
          std::pair("7", Mode::Normal)}) {
        document["flags"] = Json::parse(flags);
        EXPECT_EQ(read("9.0").mode, mode) << flags;
    }
}

TEST_F(EventCollection, NamesTheStreams) {
    Json document = Sound();
    // Without a semicolon the whole text is the region and the stream's name stays empty.
    document["ec"]["v1"]["streams"][2] = "https://nameless";
    const auto config = AWSKinesisStreamConfig::Create(document.dump());
    EXPECT_EQ(config.sdkRegion, "https://nameless");
    EXPECT_EQ(config.sdkStreamName, "");
    EXPECT_EQ(config.gameRegion, "https://game");
    EXPECT_EQ(config.gameStreamName, "g");
    EXPECT_EQ(config.secretKey, "secret-key");
    EXPECT_EQ(config.ToString().find("secret-key"), std::string::npos);
}

TEST_F(EventCollection, KeepsKeysAndIdsToItself) {
    Begin();
    Push("login");
    // Brings the file up to date, otherwise the search below could miss a secret that is still
    // only in memory.
    Settings::Write();
    const std::string udid = UDIDManager::SharedInstance().GetUDID();
    // Shows that the id is really in use: it belongs in the packet, but not in the log or in the
    // two files.
    EXPECT_EQ(game->last["context"]["udid"], udid);
    for (const std::string& secret : {std::string("secret-key"), udid}) {
        EXPECT_FALSE(Logged(secret));
        EXPECT_EQ(Files::Read("settings.json").value().find(secret), std::string::npos);
        EXPECT_EQ(Files::Read("protected").value().find(secret), std::string::npos);
    }
}

TEST_F(EventCollection, WrapsUpTheEventsThatAreInTheTable) {
    Begin();
    EXPECT_THAT(game->Take(), ElementsAre("!")) << "never uploaded before";
    // One event object pushed twice. Its time is taken when it is created, so both packets carry
    // the same one.
    const JUXEvent event("login", {{"way", "by the gate"}});
    for (int i = 0; i < 2; ++i)
        JUXEventCollection::SharedInstance()->Push(event, JUXEventEscalation::Level1);
    EXPECT_THAT(game->Take(), ElementsAre("game.login", "game.login")) << "pushed again it is the same event";
    const Json& packet = game->last;
    EXPECT_EQ(packet["version"], "v1");
    EXPECT_EQ(packet["event"]["level"], 5);
    EXPECT_EQ(packet["event"]["time"], event.GetInitTime());
    EXPECT_EQ(packet["event"]["value"]["way"], "bythegate") << "the packet's text has no blanks at all";
    EXPECT_EQ(packet["context"]["game_id"], "1001");
    EXPECT_EQ(packet["app"]["version"], "1.0.0");

    EXPECT_THAT(Push(""), ElementsAre());
    EXPECT_THAT(Push("unknown"), ElementsAre());
    EXPECT_THAT(Push("late"), ElementsAre()) << "a row without importance ends the table";
    Assets::Pretend("BraskConfig.txt", std::nullopt);
    Begin();
    EXPECT_THAT(Push("login"), ElementsAre("game.login")) << "the table stays without its file";
}

TEST_F(EventCollection, DropsWhatTheFiltersRefuse) {
    // Level n is bit n - 1, so 16 is 1 << 4. An important event such as login has level 5 and
    // passes; debug_login is basic and does not.
    BeginWith("global", {{"levels", 16}});  // level 5 alone
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    EXPECT_THAT(Push("debug_login"), ElementsAre());
    // A pattern that cannot be read neither drops events nor keeps the next pattern from working.
    // "^debug" also shows that the name is compared without its "game." prefix.
    BeginWith("global", {{"discarded", {"[", "^debug"}}});
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    EXPECT_THAT(Push("debug_login"), ElementsAre());
    // The time of the last device event is kept in the settings; without this the next start would
    // send none today.
    Settings::DeleteAll();
    Begin({{"ec", {{"v1", {{"global", {{"levels", 0}}}}}}}});
    EXPECT_THAT(sdk->told, testing::Contains("sdk.device")) << "it passes whatever the levels are";
}

TEST_F(EventCollection, SearchesPatternsWithinLimits) {
    // A pattern may match anywhere in the name unless it is anchored.
    EXPECT_TRUE(EventNameFilter::Matches("debug", "the_debug_login"));
    // The dot has to take "ä" as one character, though it is more than one byte in UTF-8.
    EXPECT_TRUE(EventNameFilter::Matches("^t.st\\d$", "täst1"));
    EXPECT_FALSE(EventNameFilter::Matches("^login$", "login_daily"));
    const std::string name(5000, 'a');
    const std::string deep(400, '(');
    // Patterns that are broken, backtrack without end, repeat a billion times, nest 400 groups or
    // are very long. Returning false and throwing std::runtime_error are both accepted, as long as
    // it is quick. The last pattern equals the name and would match, so it has to be refused with
    // the exception.
    for (const std::string& pattern : {std::string("("), std::string("(a+)+$b"), std::string("(a|aa)+$b"),
                                       std::string("(.*)*\\1b"), std::string("((a{1000}){1000}){1000}b"),
                                       deep + "a" + std::string(400, ')') + "*b", std::string(5000, 'a')}) {
        const std::clock_t begin = std::clock();  // of this program, whatever else the computer does
        try {
            EXPECT_FALSE(EventNameFilter::Matches(pattern, name)) << pattern.substr(0, 20);
        } catch (const std::runtime_error&) {
        }
        EXPECT_LT(std::clock() - begin, 2 * CLOCKS_PER_SEC) << pattern.substr(0, 20);
    }
    // Giving up is reported by an exception, so a caller can tell it from a pattern that does not
    // match.
    EXPECT_THROW(EventNameFilter::Matches("(a+)+b", name), std::runtime_error);
}

TEST_F(EventCollection, UploadsWhenItIsTime) {
    BeginWith("game", {{"edges", {3, 1, 30}}});
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    BeginWith("game", {{"edges", {3, 1, 30}}});  // the count is kept
    // The third record since the last upload, counted across the restart, reaches the edge of 3.
    // The count then begins anew, so the next push is only written.
    EXPECT_THAT(Push("login"), ElementsAre("game.login", "!"));
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));

    const std::string last = "Gamejux.sdk.ec.last.flush.timestamp";
    const std::int64_t now = DateTimeHelper::GetNowTimeStamp();
    // 30 minutes are 1800 seconds: 1790 since the last upload are too few, 1801 are enough.
    Settings::SetText(last, std::to_string(now - 1790));
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    Settings::SetText(last, std::to_string(now - 1801));
    EXPECT_THAT(Push("login"), ElementsAre("game.login", "!"));

    const std::string recorded = "cache/EventCollection/game/KinesisRecorder/test";
    // 1 << 20 bytes are one megabyte, which reaches the second edge whatever the count and the
    // time say.
    Files::Replace(recorded, std::string(1 << 20, 'x'));
    EXPECT_THAT(Push("login"), ElementsAre("game.login", "!"));
    // 2048 megabytes are 2^31 bytes, one more than a signed 32-bit integer holds. In such an
    // integer the limit would turn negative and any file would exceed it.
    BeginWith("game", {{"edges", {3, 2048, 30}}});
    EXPECT_THAT(Push("login"), ElementsAre("game.login")) << "two gigabytes are more than one megabyte";
    Files::Delete(recorded);
}

TEST_F(EventCollection, OnlyRecordsWhenItIsTold) {
    // The flag 1 selects recording only. Three pushes go past the edge of 2, so the count climbs
    // to 3 and no upload follows.
    Begin({{"flags", {{"sdk", 1}}}, {"ec", {{"v1", {{"game", {{"edges", {2, 1, 30}}}}}}}}});
    hub.OnGameIdChange("1001");
    game->told.clear();  // it may have been another one
    for (int i = 0; i < 3; ++i)
        EXPECT_THAT(Push("login"), ElementsAre("game.login"));
    EXPECT_EQ(Settings::GetInt("jux.sdk.ec.record.countGAME"), 3);
    EXPECT_THAT(sdk->Take(), testing::Not(testing::Contains("!")));
    hub.OnGameIdChange("1002");
    EXPECT_THAT(game->Take(), ElementsAre("!")) << "a new game uploads all the same";
    EXPECT_THAT(sdk->Take(), ElementsAre("sdk.device"));
    // The shared hub outlives this test, so it gets back the game id that the fixture configures.
    hub.OnGameIdChange("1001");
}

TEST_F(EventCollection, DescribesTheDeviceOnceADay) {
    const auto start = [&] {
        sdk->told.clear();
        Begin();
        return sdk->Take();
    };
    EXPECT_THAT(start(), ElementsAre("sdk.device", "!"));
    EXPECT_EQ(sdk->last["event"]["level"], 9);
    EXPECT_EQ(sdk->last["event"]["value"]["app"]["id"], "village.client");
    EXPECT_THAT(start(), ElementsAre());
    const std::int64_t now = DateTimeHelper::GetNowTimeStamp();
    // A day has 86400 seconds, so this stored time lies just beyond one.
    Settings::SetText("jux.sdk.ec.device.event.last.send.timestamp", std::to_string(now - 86402));
    EXPECT_THAT(start(), ElementsAre("sdk.device", "!"));
    // The device event is bound to the id as well: a new one is described at once, though the last
    // was sent moments ago.
    UDIDManager::SharedInstance().SetUDID("another");
    EXPECT_THAT(start(), ElementsAre("sdk.device", "!"));
    // Only the first call changes the account. The second brings the same id and must add nothing
    // to the stream.
    hub.OnJUXIdChange("77");
    hub.OnJUXIdChange("77");
    EXPECT_THAT(sdk->Take(), ElementsAre("sdk.device", "!"));
    EXPECT_EQ(Settings::GetText("jux.sdk.ec.juxid"), "77");
}

TEST_F(EventCollection, AListedAccountsLimitsStay) {
    // Logs in first, so that there is an account whose id can be put on the list.
    Start();
    const std::string listed = CurrentId();
    // Levels 1 is level 1 alone, so login with its level 5 is dropped while the "user" section
    // applies.
    Json user = {{"levels", 1}};
    Begin({{"ec", {{"v1", {{"user", user}, {"vips", {listed}}}}}}});
    game->told.clear();
    EXPECT_THAT(Push("login"), ElementsAre());
    LogIn(JUXLoginType::Facebook);
    EXPECT_NE(CurrentId(), listed);
    EXPECT_THAT(Push("login"), ElementsAre()) << "for the next account, too";
    // The limits are chosen anew at a start, and this configuration lists nobody.
    Begin();
    game->told.clear();
    EXPECT_THAT(Push("login"), ElementsAre("game.login"));
}

TEST_F(EventCollection, TakesNothingBeforeItHasBegun) {
    // A hub of its own, because the fixture's constructor has already initialised the shared one.
    EventHub fresh;
    fresh.Init(AccountTest::Configuration());
    fresh.PushGameClient(JUXEvent("login"), JUXEventEscalation::None);
    fresh.OnGameIdChange("1002");
    fresh.OnJUXIdChange("5");
    EXPECT_EQ(Settings::GetText("jux.sdk.ec.juxid"), "");
    // The configuration is kept in the protected store, where an earlier test may have left one.
    // Without it GenerateConfig has nothing to read and fails.
    ProtectedStore::Delete("jux.sdk.ec.config");
    EXPECT_FALSE(fresh.GenerateConfig());
    // Handing over the streams is not enough: without a config the hub must still write nothing to
    // them.
    fresh.Initialize(game, sdk);
    fresh.PushGameClient(JUXEvent("login"), JUXEventEscalation::None);
    EXPECT_THAT(game->told, ElementsAre());
}

}  // namespace
}  // namespace JUX
