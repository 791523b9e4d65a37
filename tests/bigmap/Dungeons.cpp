// Dungeons: the way in, what lies there, and the way out.

#include "bigmap/OpenBigMap.h"
#include "bigmap/dungeons/DungeonRequests.h"
#include "bigmap/dungeons/UIMapDungeon.h"
#include "data/rows/MapRows.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectMessages.h"
#include "farm/gathering/DungeonCollects.h"
#include "protocol/PacketIds.h"
#include "quests/guide/PlayerGuideManager.h"
#include "quests/window/UIQuest.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"

namespace {

using namespace Protocol::Outer::Dungeon;
using Protocol::eErrorId;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Follows dungeons from the bare list of counts, through the window on the map, to a whole visit
// with its way home. The window tests change the player's candles, level and visits and then look
// at the enter button. The visit tests send requests or hand in the server's messages, and read
// the outcome from the player's DungeonCollects and from CacheLoginData. These keys of dungeons,
// items and collect points are shared by all three parts.
constexpr std::int32_t cellar = 59000031, cave = 59000032, candle = 15005701, honey = 15002022;
constexpr std::int32_t stones = 50000101, shelf = 50000102, hand = 26000008;

TEST(DungeonCollects, CountsOutsideOfTheListAreNone) {
    DungeonCollects collects;
    // No list has come yet, so this update has nothing to change and the count reads 0.
    collects.UpdateDungeonCollectData({cellar, stones, 0, 3});
    EXPECT_EQ(collects.GetDungeonCollectRemainTimes(stones, 0), 0);
    collects.DungeonCollectData.emplace(DungeonCollectInfo{cellar});
    collects.DungeonCollectData->CollectPointDatas[0] = {stones, {3, 0, 1}};
    // Just the first of the four fits: it turns place 2 from 1 into 5. The others name another
    // dungeon, a point that isn't in the list, and place 10, which lies outside of it.
    for (const N_DungeonCollectUpdate& update : std::vector<N_DungeonCollectUpdate>{
             {cellar, stones, 2, 5}, {cave, stones, 0, 9}, {cellar, shelf, 0, 9}, {cellar, stones, 10, 9}})
        collects.UpdateDungeonCollectData(update);
    const auto left = [&](int place) { return collects.GetDungeonCollectRemainTimes(stones, place); };
    // Places -1 and 10 are asked for on purpose: reading outside of the list has to give 0, as for
    // a point that isn't known.
    EXPECT_THAT((std::vector{left(0), left(2), left(-1), left(10)}), ElementsAre(3, 5, 0, 0));
    EXPECT_EQ(collects.GetDungeonCollectRemainTimes(shelf, 0), 0);
}

class MapDungeon : public OpenBigMap {
protected:
    MapDungeon() { profile.data.Level = 8; }

    // Finds the row by its Variable, since the window wants a whole row and the tests know just
    // the key. For an unknown key the row stays as it was made.
    void Open(std::int32_t dungeon, Vector3 place = Vector3(1)) {
        MapAreaStronghold row;
        GameDataManager::LoopTable<MapAreaStronghold>([&](const MapAreaStronghold& one) {
            if (one.Variable == dungeon) row = one;
        });
        // Closed first, so that a second call in the same test opens the window anew with its own
        // row.
        UIManager::CloseUI<UIMapDungeon>();
        UIManager::OpenUI<UIMapDungeon>(row, place);
        Run();
    }
    static void Visits(std::int32_t dungeon, std::int16_t visits) {
        Tell(static_cast<int>(ePacketId::A_QueryDungeonTimes), A_QueryDungeonTimes{{}, dungeon, visits});
    }
    static bool CanEnter() { return In<UIMapDungeon>().FindDeep("enterButton")->Get<Control>()->IsUsable(); }
};

// Entry needs three things at once: the candles, a visit left and the level. Each step below takes
// away or gives back one of them while the other two hold.
TEST_F(MapDungeon, LetsInWhoHasACandleAndAVisitLeft) {
    Open(cellar);
    EXPECT_FALSE(CanEnter());
    Do("additem 15005701 1");
    Run();
    EXPECT_TRUE(CanEnter());
    Visits(cave, 3);  // of another one
    EXPECT_TRUE(CanEnter());
    Visits(cellar, 3);
    EXPECT_FALSE(CanEnter());
    EXPECT_EQ(Says<UIMapDungeon>("DungeonEnterText"), "Visits today: 3/3");

    // With the query unanswered no new count can come, so a usable button shows that the 3/3 from
    // before has been dropped.
    Do("silent Q_QueryDungeonTimes");
    Open(cellar);  // what was known of the one before doesn't count
    EXPECT_TRUE(CanEnter());
    EXPECT_FALSE(In<UIMapDungeon>().FindDeep("DungeonEnterText")->IsShown());
    Open(cave);  // which takes two
    EXPECT_FALSE(CanEnter());

    // The candle is still there and no visits are known, so the level alone decides: 6 is too low,
    // 7 is enough.
    profile.data.Level = 6;
    Open(cellar);
    EXPECT_FALSE(CanEnter());
    Do("level 7");  // a caravan may bring it while the window is open
    Run();
    EXPECT_TRUE(CanEnter());
}

TEST_F(MapDungeon, IsKeptInThePlayersOwnRegionOnly) {
    const auto canKeep = [] { return In<UIMapDungeon>().FindDeep("bookmarkButton")->IsShown(); };
    // The two places are 1269 - 469 = 800 apart in x and equal in z, so nothing but the region
    // tells them apart.
    Open(cellar, {1269, 0, 349});
    EXPECT_TRUE(canKeep());
    Open(cellar, {469, 0, 349});  // the next region has one at the same place
    EXPECT_FALSE(canKeep());
}

TEST_F(MapDungeon, QuestsLeadToTheNearestThatCanBeSeen) {
    PlayerGuideManager::GuideToDungeonByPKey(cave);  // under the clouds
    Run(3);
    EXPECT_FALSE(UIManager::IsShow<UIMapDungeon>());
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("It still lies under clouds. Tap the lock at their edge."));
    PlayerGuideManager::GuideToDungeonByPKey(cellar);
    Run();
    EXPECT_EQ(Says<UIMapDungeon>("DungeonTitle"), "Old cellar");
    // Opened just to see it go: being led to a place under clouds has to close this window as well
    // as the dungeon's, which is still open from the step before.
    UIManager::OpenUI<UIQuest>();
    Run();
    PlayerGuideManager::GuideToDungeonByPKey(cave);
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIMapDungeon>()) << "the map shows the lock instead";
    EXPECT_FALSE(UIManager::IsShow<UIQuest>()) << "it lies over the lock";
}

// Plays visits against the offline server, with level 8 and five candles: enough for three visits
// to the cellar and one to the cave.
class Dungeons : public VillageTest {
protected:
    Dungeons() {
        Do("level 8");
        OfflinePlayer::Enter(account += 2);
        Do("additem 15005701 5");
    }
    void Enter(std::int32_t dungeon) {
        // The id has to be set before the state changes, because the change itself isn't told
        // which dungeon is meant.
        CacheLoginData::set_dungeon_id(dungeon);
        StateManager::ChangeState<StateBasicControl>();
        RunFrame();
        Arrive();
    }
    static bool IsAt(std::string_view scene) { return CacheLoginData::sceneModelName == scene; }
    void Gather(std::int32_t kind, std::uint8_t place, std::int32_t tool) {
        ZORProtocol::Request_Q_CollectItem({kind, place, tool, 0});
        Update();
    }
    int Left(std::int32_t kind, int place) const { return here.GetDungeonCollectRemainTimes(kind, place); }
    // Hands the message straight to the table, so its effect can be checked on the next line,
    // without running a frame.
    template <class... Parts>
    static void Tell(ePacketId message, const Parts&... parts) {
        MessageTable::Dispatch(static_cast<int>(message), ZORProtocol::Bytes(parts...).data());
    }

    DungeonCollects& here = PlayerData::Of<DungeonCollects>();
};

TEST_F(Dungeons, WhoLosesTheConnectionFindsTheSameThings) {
    Enter(cellar);
    ASSERT_TRUE(IsAt("scenes/OldCellar"));
    EXPECT_EQ(CacheLoginData::VillageOwnerId, 0u);
    EXPECT_EQ(Count(candle), 4);
    EXPECT_TRUE(testing::Value(log, testing::Not(testing::Contains(HasSubstr("error")))));
    // Counts the points that can be gathered right now, among all that the scene has made.
    int growing = 0;
    for (const auto* place : Object::FindAll<CollectEntity>())
        growing += place->PKeyCollectPoint == stones && place->IsCollect();
    EXPECT_EQ(growing, 4);

    const int before = Left(shelf, 0), jars = Count(honey);
    Gather(shelf, 0, hand);
    EXPECT_EQ(Left(shelf, 0), before - 1);
    EXPECT_GT(Count(honey), jars);
    // The room's number is kept, then the client's own data is thrown away, as after a lost
    // connection. Asking with dungeon 0 means the one the player is in. It has to bring back the
    // same room with its used-up count, and take no second candle: 5 - 1 = 4 both times.
    const auto room = here.DungeonData->DungeonRoomId;
    here.ClearDungeonData();
    ZORProtocol::Request_Q_EnterDungeon(0);
    Update();
    ASSERT_TRUE(here.DungeonData);
    EXPECT_EQ(here.DungeonData->DungeonRoomId, room);
    EXPECT_EQ(Left(shelf, 0), before - 1);
    EXPECT_EQ(Count(candle), 4);
}

TEST_F(Dungeons, RefusesWhatIsWrong) {
    const auto entry = [this](std::int32_t dungeon) {
        // Cleared before each request, so that data found afterwards can only come from this one.
        here.ClearDungeonData();
        ZORProtocol::Request_Q_EnterDungeon(dungeon);
        Update();
        return here.DungeonData.has_value();
    };
    EXPECT_FALSE(entry(0)) << "the player is in none";
    EXPECT_FALSE(entry(59000999));
    const int candles = Count(candle);
    // Visits 0, 1 and 2 are let in and the fourth is refused. The refused one costs nothing, so
    // three candles are gone and two are left.
    for (int visit = 0; visit < 4; ++visit)
        EXPECT_EQ(entry(cellar), visit < 3);
    EXPECT_EQ(Count(candle), candles - 3);
    EXPECT_TRUE(entry(cave));  // which takes the last two
    EXPECT_FALSE(entry(cave));
}

TEST_F(Dungeons, CloseAndLeadHome) {
    Enter(cellar);
    Tell(ePacketId::N_DungeonClose, cellar, eDungeonReason::Debug);
    RunFrame();
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    // A question left open, to see that the closing dungeon takes it away before the player is led
    // home.
    UIConfirmBox::Show_YesNo({}, "Dig here?");
    Tell(ePacketId::N_DungeonClose, cellar, eDungeonReason::Maintain);
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIHint>(); }));
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>()) << "it would stay open at home";
    // Makes the inherited Press callable from here.
    struct Hint : ShownWindows {
        using ShownWindows::Press;
    };
    Hint::Press(*UIManager::GetUI<UIHint>()->object, "OK");
    RunFrame();
    Arrive();
    EXPECT_TRUE(IsAt("scenes/Village"));
    EXPECT_FALSE(here.DungeonData);
    EXPECT_FALSE(CacheLoginData::has_dungeon_id());

    // A switch changes the scene at once. The answer's X and Y become x and z of the player's
    // place, while y, the height, stays 0.
    Tell(ePacketId::A_SwitchDungeon, EnterDungeon_Response{.PKeyDungeon = cave, .X = 3, .Y = 4});
    EXPECT_TRUE(IsAt("scenes/GlassCave"));
    EXPECT_EQ(CacheLoginData::playerPos, Vector3(3, 0, 4));
    EXPECT_FALSE(here.DungeonData);
    // An answer with an error leads back to the player's own village instead of into a dungeon.
    Tell(ePacketId::A_SwitchDungeon, EnterDungeon_Response{.ErrorId = eErrorId::Dungeon_ErrRoomId});
    EXPECT_EQ(CacheLoginData::village_id(), static_cast<std::int32_t>(profile.village.VillageId));
}

}  // namespace
