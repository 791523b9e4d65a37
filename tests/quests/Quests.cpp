// What the client keeps of quests, what it says about them, and the offline game's rules.

#include <fstream>
#include <set>

#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/Frame.h"
#include "engine/system/Json.h"
#include "engine/system/WholeFile.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/OfflinePlayer.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "quests/QuestService.h"
#include "ui/badges/RedPointKinds.h"

namespace {

using Protocol::eQuestCondition;
using Protocol::eQuestUpdate;
using Protocol::Data::QuestData;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Turns a short row number into the full key, so Quest(23) is 57000023. The tests go back with %
// 1000000.
constexpr std::int32_t Quest(std::int32_t row) {
    return 57000000 + row;
}

// Drives PlayerQuests directly through made-up tables, or through the offline game with requests
// and cheat commands. The reference to PlayerQuests is bound before the constructor's body calls
// Reset, so the tests rely on Reset leaving that object in its place.
class Quests : public OfflinePlayer {
protected:
    Quests() { PlayerData::Reset(); }
    ~Quests() override { quests.SetQuestDatas({}); }  // their badges go, too

    // Keeps the order of the list, which several tests compare, and shortens the keys: 57000201
    // becomes 201.
    std::vector<std::int32_t> Listed() const {
        std::vector<std::int32_t> rows;
        for (const QuestData& quest : quests.GetAllQuests())
            rows.push_back(quest.PKeyQuest % 1000000);
        return rows;
    }
    /// As at game entry.
    void EnterGame() {
        // The account has to be entered before its quests, progress and daily boxes are asked for.
        // Update then lets the answers arrive.
        Enter(account);
        ZORProtocol::Request_Q_Quest();
        ZORProtocol::Request_Q_QuestProgress();
        ZORProtocol::Request_Info_Q_DailyReward();
        Update();
    }
    /// The answer: the quest's row, 0 for a refusal.
    std::int32_t Report(std::int32_t row) {
        // Stays -1 if no answer comes during this call, which keeps silence apart from a refusal.
        std::int32_t answer = -1;
        // The handler writes to a local variable, so its registration is tied to another local
        // that is destroyed before answer is.
        const Tracked whileAsking;
        ZOREvent::Register<OnQuestCompleted>(
            &whileAsking, [&](const OnQuestCompleted& done) { answer = done.PKeyQuest % 1000000; });
        ZORProtocol::Request_Q_QuestReport(Quest(row));
        Update();
        return answer;
    }
    std::string Progress(std::int32_t row) const {
        const QuestData data = quests.GetQuest(Quest(row));
        return fmt::format("{}/{}", data.Current, data.Target);
    }

    PlayerQuests& quests = PlayerData::Of<PlayerQuests>();
};

TEST_F(Quests, AListKeepsWhatChangedLastInFront) {
    SetTable<QuestList>("Pkey,Type,Page,QuestFlag,ReturnBiology\n1,1,1,64,7\n2,2,1,5,0\n3,4,4,6,0\n");
    int added = 0, refreshed = 0;
    quests.OnAddQuestEvent.Add({this, [&](const QuestData&) { ++added; }});
    ZOREvent::Register<RequestQuestRefresh>(this, [&](const auto&) { ++refreshed; });
    // Each newcomer goes to the front, so the list now reads 9, 3, 2, 1.
    for (const int row : {1, 2, 3, 9})  // nobody knows the last one
        quests.UpdateQuest(eQuestUpdate::Add, {Quest(row), 0, 2});
    EXPECT_EQ(added, 4);
    EXPECT_TRUE(RedPointQuest::GetStatusForCall(Quest(1))) << "it is new";
    // Add for a quest that is already held updates it and moves it to the front, without another
    // OnAddQuestEvent. At 1/2 it is neither new nor complete, so its badge goes out.
    quests.UpdateQuest(eQuestUpdate::Add, {Quest(1), 1, 2});
    RedPointManager::Instance()->ProcessChangedRedPoints();
    EXPECT_FALSE(RedPointQuest::GetStatusForCall(Quest(1)));
    quests.UpdateQuest(eQuestUpdate::Add, {Quest(1), 2, 2});
    RedPointManager::Instance()->ProcessChangedRedPoints();
    EXPECT_TRUE(RedPointQuest::GetStatusForCall(Quest(1))) << "it is complete";
    EXPECT_EQ(added, 4);
    // Quest 1 was updated last and has moved ahead of 9, 3 and 2.
    EXPECT_THAT(Listed(), ElementsAre(1, 9, 3, 2));
    // Only rows 1 and 2 have page 1. Row 3 lies on page 4, and 9 has no row to name a page.
    EXPECT_EQ(quests.GetQuests(eQuestTabType::Story).size(), 2u);
    // Closing the page puts the badge out although quest 1 is still complete.
    quests.CloseQuestRedPointByPage(eQuestTabType::Story);
    RedPointManager::Instance()->ProcessChangedRedPoints();
    EXPECT_FALSE(RedPointQuest::GetStatusForCall(Quest(1)));
    quests.UpdateQuest(eQuestUpdate::Del, {Quest(2), 0, 0});
    // Deleting a quest that is already gone leaves the list as it is, but still asks for a
    // refresh.
    quests.UpdateQuest(eQuestUpdate::Del, {Quest(2), 0, 0});
    EXPECT_THAT(Listed(), ElementsAre(1, 9, 3));
    // Every UpdateQuest counts: four additions, two updates of quest 1 and two deletions.
    EXPECT_EQ(refreshed, 8);

    std::int32_t found = 0;
    // Quest 1 fits because it is at 2/2, goes back to villager 7 and has type 1. Asked for another
    // type, the search fails and sets found back to 0.
    EXPECT_TRUE(QuestService::CheckHasNpcQuestComplete(7, found, eQuestDataType::Main));
    EXPECT_EQ(found, Quest(1));
    EXPECT_FALSE(QuestService::CheckHasNpcQuestComplete(7, found, eQuestDataType::Branch));
    EXPECT_EQ(found, 0);
}

TEST_F(Quests, ThatAreGoneAfterALostConnectionLeaveNoBadge) {
    RedPointManager::Instance()->Reset();  // whoever played before has left some
    SetTable<QuestList>("Pkey,Type,Page\n1,3,3\n2,3,3\n");
    const auto isPageLit = [] {
        // Several passes, so that a change at a quest has time to reach the badge of its page.
        for (int frame = 0; frame < 3; ++frame)
            RedPointManager::Instance()->ProcessChangedRedPoints();
        return RedPointQuestPage::GetStatusForCall(eQuestTabType::Season);
    };
    // Only quest 1, at 2/2, lights the page. Quest 2 at 0/2 doesn't count as new when the whole
    // list is set, unlike after an Add, and so the page goes dark once quest 1 is missing from the
    // next list.
    quests.SetQuestDatas({{Quest(1), 2, 2}, {Quest(2), 0, 2}});
    EXPECT_TRUE(isPageLit());
    quests.SetQuestDatas({{Quest(2), 0, 2}});
    EXPECT_FALSE(isPageLit()) << "it has ended meanwhile";
}

TEST_F(Quests, FlagsLieInWordsOf64) {
    SetTable<QuestList>("Pkey,QuestFlag\n1,64\n");
    // Before any flags have come, a quest counts as not done, while setting a flag only writes a
    // line to the log.
    EXPECT_FALSE(quests.isQuestComplete(Quest(1)));
    quests.SetSingleQuestFlag(64, true);
    EXPECT_THAT(log, Contains("m_allQuestFlags == null !!"));
    // Flag 64 is the lowest bit of the second word (64 / 64 = 1, 64 % 64 = 0), so the words 0 and
    // 1 mark just that quest as done.
    quests.SetQuestFlags({0, 1}, 100);
    EXPECT_TRUE(quests.isQuestComplete(Quest(1)));
    // 65536 + 64 cut to 16 bits is 64 again.
    EXPECT_TRUE(quests.GetSingleQuestFlag(65536 + 64)) << "ids have 16 bits";
    // Two words have room for flags 0 to 127, beyond the 100 that were named. 128 would need a
    // third word and is ignored.
    quests.SetSingleQuestFlag(127, true);
    quests.SetSingleQuestFlag(128, true);
    EXPECT_TRUE(quests.GetSingleQuestFlag(127));
    EXPECT_FALSE(quests.GetSingleQuestFlag(128));
}

TEST_F(Quests, AreOfferedByLevelAndByWhatWasDone) {
    // Pkey is written short here, but RequestQuestId needs the full key, as in 57000001.
    SetTable<QuestList>(
        "Pkey,Type,QuestFlag,LevelMinimun,LevelMaximun,RequestQuestId\n"
        "1,1,1,1,99,0\n2,1,2,5,10,57000001\n3,2,3,5,0,0\n4,2,4,1,99,57000077\n");
    // No words are given, yet the count of 300 makes room, so that flag 1 can be set further down.
    quests.SetQuestFlags({}, 300);
    // A reference into the profile: each assignment below changes the level that CheckAcceptQuest
    // sees.
    auto& level = profile.data.Level;
    const auto canTake = [](std::int32_t row, eQuestDataType type = eQuestDataType::None) {
        return QuestService::CheckAcceptQuest(Quest(row), type);
    };
    level = 0;
    EXPECT_FALSE(canTake(1));
    level = 10;
    // A type other than None must match the quest's own, so quest 1 passes as Main and fails as
    // Branch.
    EXPECT_TRUE(canTake(1, eQuestDataType::Main));
    EXPECT_FALSE(canTake(1, eQuestDataType::Branch));
    EXPECT_FALSE(canTake(2)) << "the first isn't done";
    EXPECT_FALSE(canTake(3)) << "without a highest level nobody gets it";
    EXPECT_FALSE(canTake(4)) << "what it asks for doesn't exist";
    // One flag turns both answers round: quest 1 can't be taken again, and quest 2, which asked
    // for it, now can.
    quests.SetSingleQuestFlag(1, true);
    EXPECT_FALSE(canTake(1));
    EXPECT_TRUE(canTake(2));
    // Quest 2 is for levels 5 to 10, and 10 itself was accepted above. These two lie just outside.
    for (const std::uint32_t other : {4u, 11u}) {
        level = other;
        EXPECT_FALSE(canTake(2)) << other;
    }
}

TEST_F(Quests, SayWhatIsToBeDone) {
    SetTable<QuestList>(
        "Pkey,DescId,UseLanguage,ReturnBiology,ConditionType,ConditionParam01,ConditionParam02\n"
        "1,0,1,25001001,301,15002001,4\n"  // bring wheat to Anna
        "2,0,1,25000077,301,15002001,4\n"  // to nobody
        "3,0,1,0,910,26000006,5\n"         // with the pick
        "4,1772002,0,0,201,0,80\n"         // to a place, in its own words
        "5,0,1,0,201,0,80\n"               // and without
        "6,0,1,0,701,9,0\n"                // a level
        "7,0,1,0,402,1,2\n"                // an order of grade S
        "8,0,1,0,1401,34000999,2\n"        // goods that there aren't
        "9,0,1,0,901,4,0\n"                // fields
        "10,0,1,0,1901,0,2\n"              // nobody has words for it
        "11,0,1,0,1602,4,1\n"              // a card for a building site
        "12,0,1,25001001,101,0,0\n");      // a talk
    // An unknown villager empties the whole text, as in row 2, while unknown goods or a condition
    // without words still leave the count, as in rows 8 and 10. Places, levels and talks show no
    // count.
    const std::map<std::int32_t, std::string> texts{{1, "Bring Wheat to Miller Anna  2/4"},
                                                    {2, ""},
                                                    {3, "Break stone  2/4"},
                                                    {4, "Tap here and run up the road"},
                                                    {5, ""},
                                                    {6, "Reach level 9"},
                                                    {7, "Deliver an order of grade S  2/4"},
                                                    {8, "  2/4"},
                                                    {9, "Dig 4 fields  2/4"},
                                                    {10, "  2/4"},
                                                    {11, "Speed up a building site with a card  2/4"},
                                                    {12, "Talk to Miller Anna"},
                                                    {99, ""}};
    // The count comes from the quest's data and not from the table: row 3 asks for 5 there and
    // still shows 2/4.
    for (const auto& [row, text] : texts)
        EXPECT_EQ(QuestService::GetQuestConditionContent({Quest(row), 2, 4}), text) << row;
}

TEST_F(Quests, AreTakenBackByWhoHasThemOnTheList) {
    // Runs over the game's own table, as no other is set here. A failed ASSERT leaves only the
    // lambda for that row, so the remaining quests are still checked.
    GameDataManager::LoopTable<QuestList>([](const QuestList& quest) {
        if (quest.ReturnBiology == 0) return;
        const auto villager = GameDataManager::GetData<BiologyList>(quest.ReturnBiology, Key::Full);
        ASSERT_TRUE(villager) << quest.Pkey;
        EXPECT_THAT(ListOf<std::int32_t>(villager->BtnMissionId), Contains(quest.Pkey));
    });
}

/// The last that is said after one is what the next begins with: else the player does a favour that nobody
/// has asked for.
TEST_F(Quests, OfTheStoryLeadFromOneToTheNext) {
    // Lines are gathered in the order of the table, which is what makes back and front the last
    // and the first thing said.
    const auto linesOf = [](std::int32_t group) {
        std::vector<std::int32_t> lines;
        GameDataManager::LoopTable<DialogList>([&](const DialogList& row) {
            if (row.DialogGroup == group) lines.push_back(row.DialogTextId);
        });
        return lines;
    };
    GameDataManager::LoopTable<QuestList>([&](const QuestList& quest) {
        const auto next = GameDataManager::GetLinked<QuestList>(&quest, &QuestList::ConnectedQuestId);
        // A quest at the end of its chain, or one that closes without a dialog, has nothing to
        // join.
        if (!next || quest.ReturnDialog == 0) return;
        EXPECT_EQ(linesOf(quest.ReturnDialog).back(), linesOf(next->ReceiveDialog).front()) << quest.Pkey;
    });
}

// The offline game

TEST_F(Quests, TheStoryGoesOnByItself) {
    Do("newplayer");
    EnterGame();
    EXPECT_THAT(Listed(), ElementsAre(1, 201, 202, 203));
    EXPECT_EQ(Report(1), 0) << "nobody has said hello";
    EXPECT_EQ(Report(2), 0) << "that comes later";
    ZORProtocol::Request_Q_UpdateQuestProgress(
        {eQuestCondition::Dialog, 25001002, 0, 0});  // to somebody else
    // Neither another villager nor another kind of condition may move quest 1, which waits for a
    // talk with 25001001.
    ZORProtocol::Request_Q_UpdateQuestProgress({eQuestCondition::Format, 4, 0, 0});
    Update();
    EXPECT_EQ(Progress(1), "0/1");
    ZORProtocol::Request_Q_UpdateQuestProgress({eQuestCondition::Dialog, 25001001, 0, 0});
    Update();
    EXPECT_EQ(Progress(1), "1/1");
    const auto coins = Coins();
    constexpr std::int32_t noAnswer = -1;
    // From here the report gets no answer, and asking again while the first is under way gets none
    // either.
    Do("silent Q_Report");
    EXPECT_EQ(Report(1), noAnswer);
    EXPECT_EQ(Report(1), noAnswer) << "the first is still on its way";
    // Lets the wait for the lost answer run out. After that the quest can be reported again.
    Frame::Run(11, false);
    EXPECT_EQ(Report(1), 1);
    // Three reports were made, but the reward of 10 coins is paid once.
    EXPECT_EQ(Coins(), coins + 10);
    EXPECT_TRUE(quests.isQuestComplete(Quest(1)));
    // Completing quest 1 brings quest 2 to the front by itself, without a request to start it.
    EXPECT_EQ(Listed().front(), 2);
    EXPECT_EQ(Report(1), 0) << "once is enough";
    ZORProtocol::Request_Q_QuestAbort(Quest(2));
    Update();
    EXPECT_EQ(Listed().front(), 2) << "nobody gives up the story";

    Do("quest 7");  // needs level 2
    EXPECT_THAT(Listed(), testing::Not(Contains(7)));
    Do("addexp 60");
    EXPECT_THAT(Listed(), Contains(7));
    // Entering again reads the account back, so both the held quest and the flags of finished ones
    // must have been saved.
    EnterGame();
    EXPECT_THAT(Listed(), Contains(7)) << "it was kept";
    EXPECT_TRUE(quests.isQuestComplete(Quest(6)));
}

/// An older game kept a player who had done all that there was.
TEST_F(Quests, OfALongerStoryWaitForWhoTellsOfThem) {
    EnterGame();
    Do("quest 2");
    // Another account is entered first, so that the file edited below isn't the one being played.
    Enter(account + 1);
    const std::string file = fmt::format("{}/player-{}.json", folder, account);
    Json saved = Json::parse(WholeFile::Read(file).value());
    // Quest 1 stays done while nothing is held: the story has stopped between two quests.
    saved["quests"]["held"] = Json::array();
    std::ofstream(file) << saved;

    EnterGame();
    Do("addexp 2000");
    // A new level usually hands out what has become due, as quest 7 shows in the test above, but
    // here the next chapter has to wait until it is asked for.
    EXPECT_FALSE(quests.HasQuest(Quest(2))) << "also after a new level";
    const auto next = QuestService::GetWaitingChapter();
    ASSERT_TRUE(next);
    EXPECT_EQ(next->Pkey, Quest(2));
    EXPECT_EQ(QuestService::GetWaitingContent(*next), "Go back to Little Nia");
    // An explicit start takes the quest up. From then on the story goes on as usual, and reporting
    // quest 2 brings quest 3.
    ZORProtocol::Request_Q_QuestStart(Quest(2));
    ZORProtocol::Request_Q_UpdateQuestProgress({eQuestCondition::Locate, 0, 80, 104});
    Update();
    EXPECT_EQ(Report(2), 2);
    EXPECT_TRUE(quests.HasQuest(Quest(3)));
}

TEST_F(Quests, ThingsAreCountedWhileTheyAreThere) {
    constexpr std::int32_t flour = 15003001;
    EnterGame();
    Do("quest 8");
    EXPECT_EQ(Progress(8), "0/2");
    // The count stops at the target: five in the bag show as 2/2.
    Do(fmt::format("additem {} 5", flour));
    EXPECT_EQ(Progress(8), "2/2");
    // Dropping four leaves one, so progress falls back to 1/2 and the report is refused.
    ZORProtocol::Request_Q_Item_Drop(flour, 4);
    Update();
    EXPECT_EQ(Progress(8), "1/2");
    EXPECT_EQ(Report(8), 0);
    // One and two make three. The report takes the two that were asked for and leaves one.
    Do(fmt::format("additem {} 2", flour));
    EXPECT_EQ(Report(8), 8);
    EXPECT_EQ(Count(flour), 1) << "Anna has two";

    Do("addexp 40000");
    Do("quest 52");
    // Progress is taken from how things stand when the quest comes, not counted from zero.
    EXPECT_EQ(Progress(52), "6/6") << "all land lies open already";
}

TEST_F(Quests, FavoursAreTakenOnAndGivenUp) {
    EnterGame();
    const auto start = [](std::int32_t row) {
        ZORProtocol::Request_Q_QuestStart(Quest(row));
        Update();
    };
    start(103);
    EXPECT_EQ(Listed().front(), 103);
    // The three refusals differ: already held, level too low, and no such quest.
    start(103);
    EXPECT_THAT(log, Contains("Net Error : 215004(PlayerQuestProgress_Exist)"));
    start(30);
    EXPECT_THAT(log, Contains("Net Error : 215008(PlayerQuestProgress_LevelLower)"));
    start(999);
    EXPECT_THAT(log, Contains("Net Error : 215013(PlayerQuestProgress_NotFound)"));
    ZORProtocol::Request_Q_QuestAbort(Quest(103));
    // Both requests leave before Update, while the first is still unanswered. The second must not
    // reach the point where it would be refused as not held.
    ZORProtocol::Request_Q_QuestAbort(Quest(103));  // a second tap on a slow line
    Update();
    EXPECT_FALSE(quests.HasQuest(Quest(103)));
    EXPECT_THAT(log, testing::Not(Contains("Net Error : 215012(PlayerQuestProgress_NotExist)")));
}

TEST_F(Quests, PointsOfTheDayOpenItsBoxes) {
    constexpr std::int32_t dailyPoints = 3;
    EnterGame();
    const auto isOpen = [this](std::size_t box) { return quests.GetSingleDailyQuestAvtiveRewardFlag(box); };
    const auto open = [](std::uint16_t box) {
        // Update follows each request, so an answer is in before the next box is asked for.
        ZORProtocol::Request_Q_DailyReward(box);
        Update();
    };
    open(0);
    EXPECT_THAT(log, Contains("Net Error : 217002(PlayerDailyReward_NotEnough)"));
    Do(fmt::format("addmoney {} 40", dailyPoints));
    const auto coins = Coins();
    // With 40 points, box 0 opens once and is refused the second time, box 1 opens, box 2 costs
    // more than there is, and 9 is no box at all.
    for (const std::uint16_t box : {0, 0, 1, 2, 9})
        open(box);
    EXPECT_TRUE(isOpen(0) && isOpen(1) && !isOpen(2));
    // The 50 coins are for boxes 0 and 1 together. The repeated request adds nothing.
    EXPECT_EQ(Coins(), coins + 50);
    EXPECT_THAT(log, Contains("Net Error : 217001(PlayerDailyReward_AlreadyDone)"));
    EXPECT_THAT(log, Contains("Net Error : 217004(PlayerDailyReward_OutOfRange)"));

    // A new day closes the boxes and takes the points back to zero.
    Do("day 1");
    EXPECT_FALSE(isOpen(0) || isOpen(1));
    EXPECT_EQ(PlayerData::Of<PlayerMoney>().GetCurrency(Protocol::eCurrencyType::DailyActive), 0u);
    Do("day 0");
}

TEST_F(Quests, OfTheDayAreOthersThanYesterday) {
    const auto today = [this] {
        // A set, so a task drawn twice would bring the size below the six expected for each day.
        std::set<std::int32_t> rows;
        for (const QuestData& quest : quests.GetQuests(eQuestTabType::Daily))
            rows.insert(quest.PKeyQuest % 1000000);
        return rows;
    };
    EnterGame();
    Do("addexp 2500");  // level 8
    Do("quest 45");
    // A set of whole days: seven entries at the end mean that no two days had the same six tasks.
    std::set<std::set<std::int32_t>> days;
    auto yesterday = today();
    for (int day = 1; day <= 7; ++day) {
        Do(fmt::format("day {}", day));
        const auto tasks = today();
        EXPECT_EQ(tasks.size(), 6u);
        for (const std::int32_t task : tasks)
            EXPECT_FALSE(yesterday.contains(task)) << task << " on day " << day;
        days.insert(tasks);
        yesterday = tasks;
    }
    EXPECT_EQ(days.size(), 7u);

    // After the loop this holds the tasks of day 7, which is still the current day.
    const std::int32_t one = *yesterday.begin();
    const auto row = GameDataManager::GetData<QuestList>(Quest(one), Key::Full);
    // The deed is built from the task's own condition, so the test works whichever task was drawn.
    Do(fmt::format("deed {} {} 50", row->ConditionType, row->ConditionParam01));
    EXPECT_EQ(Report(one), one);
    EXPECT_EQ(today().size(), 5u) << "what is done isn't replaced";
    Do("day 0");
}

TEST_F(Quests, OfTheSeasonComeWithTheirFavourAndStayForTheDay) {
    EnterGame();
    const auto ofSeason = [this] {
        std::vector<std::int32_t> rows;
        for (const QuestData& quest : quests.GetQuests(eQuestTabType::Season))
            rows.push_back(quest.PKeyQuest % 1000000);
        return rows;
    };
    EXPECT_THAT(ofSeason(), IsEmpty());
    Do("quest 23");
    const std::vector<std::int32_t> tasks = ofSeason();
    ASSERT_EQ(tasks.size(), 2u);
    // Rows of one season share all digits but the last: 311 and 312 would both give 31.
    EXPECT_EQ(tasks[0] / 10, tasks[1] / 10) << "two of one season";

    // The season's tasks aren't known beforehand, so a deed of each kind is done 30 times to
    // complete either.
    for (const char* deed : {"902 0", "909 0", "905 0", "908 0", "401 0", "1403 0", "910 26000005", "1001 0"})
        Do(fmt::format("deed {} 30", deed));
    EXPECT_EQ(Report(tasks[0]), tasks[0]);
    Do("addexp 10000");  // another level, another look at what is due
    // The reported task doesn't return on the same day, and the other stays until it is reported,
    // too.
    EXPECT_THAT(ofSeason(), ElementsAre(tasks[1]));
    Do("day 1");
    // The next day brings the season back to two tasks.
    EXPECT_EQ(ofSeason().size(), 2u);
    Do("day 0");
}

}  // namespace
