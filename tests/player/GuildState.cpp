// What the client knows of guilds, as the server tells it.

#include "data/rows/MapRows.h"
#include "events/GuildEvents.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "player/guild/GuildShareRequests.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/badges/RedPointKinds.h"

namespace {

using namespace Protocol::Outer::Guild;
using Protocol::eErrorId;
using Protocol::PktVariableHeader;
using Protocol::Outer::Meishi::MeishiGeneric;
using testing::ElementsAre;
using testing::IsEmpty;
using enum eGuildRank;
using enum GuildSubType;

// The tests send these ids, and self is what the profile holds. That is how the client picks the
// player out of a list of members.
constexpr std::uint32_t self = 7, anna = 11, bert = 12, cleo = 13, dora = 14;

// Messages go in as bytes through MessageTable, and three things are checked afterwards: the guild
// data, the events noted in heard, and the badges. Most tests start with Enter, because a rank and
// a guild decide how later messages are taken.
class GuildState : public PlayerTest {
protected:
    // The profile is filled before any message arrives, since the handlers compare ids with it.
    // The level turns up again in the player's own row of the daily ranking.
    GuildState() {
        PlayerData::Of<PlayerProfile>().data.PlayerId = self;
        PlayerData::Of<PlayerProfile>().data.Level = 8;
        Note<OnUpdateUIGuildMember>("members");
        Note<OnRefreshUIGuildMember>("ranks");
        Note<OnUpdateGuildCreateScrolls>("guilds");
        Note<OnGuildGone>("gone");
        Note<OnLeaveGuild>("left");
        Note<OnJoinGuild>("joined");
        Note<OnGuildSettingProcess>("saved");
        Note<OnHelpDataRemove>("help gone");
        Note<OnUpdateGuildQuestTops>("tops");
        Note<OnRefuseBonus>("no box");
    }
    // Guild data and badges are shared beyond a single test, so the invitation badge is put out by
    // hand along with the reset.
    ~GuildState() override {
        GuildData::ResetGuildData();
        RedPointGuildSub::SetStatusForCall(PlayerAnswerInvite, false);
    }

    template <class Event>
    void Note(std::string text) {
        // The text is captured by copy because the parameter is gone long before the event is
        // raised.
        ZOREvent::Register<Event>(this, [this, text](const Event&) { heard.push_back(text); });
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // The number's type is left open because the messages come from more than one enum, one for
    // guilds and one for the player's information.
    template <class Number, class... T>
    static void Receive(Number message, const T&... values) {
        const auto bytes = ZORProtocol::Bytes(values...);
        MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
    }
    /// A list's part, then maybe the next one.
    template <class... Element>
    static void List(ePacketId message, const Element&... elements) {
        // A part has no result of its own. It is gathered until the closing answer to the request
        // says whether the whole list counts.
        Receive(message, PktVariableHeader{1, sizeof...(elements)}, elements...);
    }
    // What the server says of the player's guild on connecting: the guild, the player's rank, and
    // whether applicants or invitations are waiting. Guild 0 with rank None means that the player
    // has no guild.
    static void Enter(std::uint64_t guild, eGuildRank rank, bool applicants = false,
                      bool invitations = false) {
        Receive(Protocol::Outer::Information::ePacketId::A_Guild,
                A_Guild{eErrorId::Success, {guild, rank, applicants, invitations, "Owls"}});
    }
    static bool IsLit(GuildSubType badge) {
        // Changes to badges are collected and take effect only when processed, so without this
        // call the answer could be the old state.
        RedPointManager::Instance()->ProcessChangedRedPoints();
        return RedPointGuildSub::GetStatusForCall(badge);
    }
    // The ids in the order the member list would show them, which is what most tests compare.
    std::vector<std::uint32_t> Members() const {
        std::vector<std::uint32_t> ids;
        for (const GuildMember& member : guild.GetAllMemeber())
            ids.push_back(member.PlayerId);
        return ids;
    }

    GuildData& guild = PlayerData::Of<GuildData>();
    GuildLists& lists = PlayerData::Of<GuildLists>();
    GuildBonuses& bonuses = PlayerData::Of<GuildBonuses>();
    GuildHelp& help = PlayerData::Of<GuildHelp>();
    GuildDailyQuest& quest = PlayerData::Of<GuildDailyQuest>();
    std::vector<std::string> heard;
};

// Without cards everybody counts as present and rank decides: president, cadre, then the two
// members in the order they were sent.
TEST_F(GuildState, MembersStandByPresenceThenRank) {
    Enter(9, Cadre);
    List(ePacketId::N_MemberList, GuildMemberData{anna, Member}, GuildMemberData{bert, President, 30, 5},
         GuildMemberData{self, Cadre}, GuildMemberData{dora, Member});
    EXPECT_THAT(Members(), ElementsAre(bert, self, anna, dora));
    EXPECT_EQ(guild.GetGuildMemberByPID(bert)->TotalContribtion, 30);
    EXPECT_FALSE(guild.CheckGuildMemberReadyGet());

    // A LastOnline other than 0 means that the player is away. Bert and Anna therefore move behind
    // the others, and rank orders only those within each half: self and Dora, then Bert and Anna.
    // Bert is president and still comes third.
    std::vector<MeishiGeneric> cards{
        {.PlayerId = bert, .PlayerLevel = 4, .RoleName = "Bert", .LastOnline = 5},
        {.PlayerId = anna, .VillageId = 77, .LastOnline = 5},
        {.PlayerId = cleo}};
    guild.SetMemberDetailDatas(cards);
    EXPECT_THAT(Members(), ElementsAre(self, dora, bert, anna));
    EXPECT_EQ(guild.GetGuildMemberByPID(bert)->RoleName, "Bert");
    EXPECT_EQ(guild.GetGuildVillageId(anna), 77u);
    // The card for Cleo doesn't make her a member. Somebody who isn't in the list is given the
    // lowest rank, and an index past the end gives a null pointer that callers have to check.
    EXPECT_EQ(guild.GetGuildRank(cleo), Member);
    EXPECT_EQ(guild.GetGuildMemberByIndex(4), nullptr);

    // The own rank stays while the list is on its way.
    guild.GetMemberDataFromServer();
    // The others are dropped as soon as the list is asked for, not when the new one arrives.
    EXPECT_THAT(Members(), ElementsAre(self));
    EXPECT_EQ(guild.GetGuildRank(self), Cadre);
}

TEST_F(GuildState, RightsFollowFromTheLowestRankThatHasThem) {
    // Each row names a single rank for a right, and every rank above it has the right as well.
    // RankSetting reaches down to Cadre, so Member is left out; StoreSetting stops at President,
    // so even the vice president lacks it.
    SetTable<GuildAuthority>("Pkey,AuthorityName,AuthorityClass\n2,0,95000004\n3,0,95000001\n");
    const auto may = [](AuthorityType right, eGuildRank rank) {
        return GuildData::GetAuthority(right, rank) == AuthorityStatus::CanUse;
    };
    EXPECT_TRUE(may(AuthorityType::RankSetting, Cadre));
    EXPECT_FALSE(may(AuthorityType::RankSetting, Member));
    // None is not a low rank but no rank at all, and it gets no right.
    EXPECT_FALSE(may(AuthorityType::RankSetting, None));
    EXPECT_TRUE(may(AuthorityType::StoreSetting, President));
    EXPECT_FALSE(may(AuthorityType::StoreSetting, VicePresident));
    EXPECT_FALSE(may(AuthorityType::JoinMember, President));  // no such row
    // The statuses run from the highest rank to the lowest, so the single refusal at the end is
    // Member's. A right without a row is refused to everyone, the president included.
    EXPECT_EQ(GuildData::GetAllAuthority().at(AuthorityType::RankSetting),
              (std::vector{AuthorityStatus::CanUse, AuthorityStatus::CanUse, AuthorityStatus::CanUse,
                           AuthorityStatus::NoAuthoority}));
    // A rank the table doesn't know gives an empty name.
    EXPECT_EQ(GuildData::GetRankName(eGuildRank{95000009}), "");
}

TEST_F(GuildState, WhoHandsTheGuildOverIsAMember) {
    Enter(9, President, true);
    EXPECT_TRUE(IsLit(GuildAnswerJoin));
    List(ePacketId::N_MemberList, GuildMemberData{self, President}, GuildMemberData{anna, Member});
    // The message names only the new president. The client has to work out that the one who held
    // the rank before, here the player, becomes a Member.
    Receive(ePacketId::A_ChangePresident, eErrorId::Success, anna);
    EXPECT_EQ(guild.GetGuildRank(self), Member);
    EXPECT_EQ(guild.GetGuildRank(anna), President);
    // Nor may they answer applicants.
    EXPECT_FALSE(IsLit(GuildAnswerJoin));

    Heard();
    // The refused change leaves Anna's rank alone but still raises the event, so a window that has
    // already shown the new rank can go back to the right one.
    Receive(ePacketId::A_SetRank, eErrorId::Guild_Manager_PermissionCheck_Permission, anna, Cadre);
    EXPECT_EQ(guild.GetGuildRank(anna), President);
    EXPECT_THAT(Heard(), ElementsAre("ranks"));
    // In this message the player's id comes before the result, the other way round from the rank
    // messages above.
    Receive(ePacketId::A_KickMember, anna, eErrorId::Success);
    EXPECT_THAT(Members(), ElementsAre(self));
}

TEST_F(GuildState, AListTakesThePlaceOfTheOneBeforeWhenItIsComplete) {
    // Both guilds have the same president, which matters further down when only one card arrives.
    const GuildSimpleDataPacket owls{.Id = 1, .Name = "Owls", .PresidentId = anna},
        rain{.Id = 2, .Name = "Rain", .PresidentId = anna};
    const auto found = [this] {
        std::vector<std::uint64_t> ids;
        for (const Guild& one : lists.GetGuildList(CreatePage::Search))
            ids.push_back(one.GuildID);
        return ids;
    };
    // Two parts have arrived, but nothing can be seen until the answer to the search closes the
    // list. Then both appear together, with one event.
    List(ePacketId::N_SearchResult, owls);
    List(ePacketId::N_SearchResult, rain);
    EXPECT_THAT(found(), IsEmpty());
    Receive(ePacketId::A_NameSearch, eErrorId::Success);
    EXPECT_THAT(found(), ElementsAre(1, 2));
    EXPECT_THAT(Heard(), ElementsAre("guilds"));  // before any card

    // One card names the president of one guild. The second guild has the same president and keeps
    // an empty name until it gets a card as well.
    lists.UpdatePresidentNames(eMeishiGenericType::GuildCreate_Search,
                               {{.PlayerId = anna, .RoleName = "Anna"}});
    EXPECT_EQ(lists.GetGuildList(CreatePage::Search)[0].PresidentName, "Anna");
    EXPECT_EQ(lists.GetGuildList(CreatePage::Search)[1].PresidentName, "");

    // A refused one leaves nothing behind for the next.
    List(ePacketId::N_SearchResult, owls);
    Receive(ePacketId::A_IdSearch, eErrorId::Guild_NameSearch_GetIdListFail);
    // The refused search throws away its own part and keeps the list that was complete before it.
    EXPECT_THAT(found(), ElementsAre(1, 2));
    List(ePacketId::N_SearchResult, rain);
    Receive(ePacketId::A_RecommendSearch, eErrorId::Success);
    // Had the part with guild 1 survived the refusal, it would appear here beside guild 2.
    EXPECT_THAT(found(), ElementsAre(2));
}

TEST_F(GuildState, BadgesTellOfApplicantsAndInvitations) {
    Enter(9, Cadre);
    List(ePacketId::N_GuildJoinList, anna, bert);
    Receive(ePacketId::A_GetGuildJoinList, eErrorId::Success);
    EXPECT_EQ(lists.GetApplyCountByType(MemberPageType::Join), 2);
    // The time until which the list of applicants holds is in the future and in milliseconds, like
    // the server time it is compared with.
    EXPECT_GT(lists.ResetJoinTime(), TimeComponent::GetServerTime());
    EXPECT_TRUE(IsLit(GuildAnswerJoin));
    // One applicant is left after Anna, so the badge stays lit. Bert's answer fails because he has
    // found a guild elsewhere, yet he is taken off the list too, as there is nothing left to
    // decide. With nobody waiting the badge goes out.
    Receive(ePacketId::A_GuildAnswerJoin, A_GuildAnswerJoin{anna, true, eErrorId::Success});
    EXPECT_TRUE(IsLit(GuildAnswerJoin));
    Receive(ePacketId::A_GuildAnswerJoin,
            A_GuildAnswerJoin{bert, true, eErrorId::Guild_Manager_CreateMemberVerify_PlayerAlreadyHaveGuild});
    EXPECT_FALSE(IsLit(GuildAnswerJoin));

    Receive(ePacketId::A_MemberLeave, eErrorId::Success);
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u);
    // The flag alone lights the badge, before the list of invitations has been asked for. The list
    // then brings two, and refusing guild 2 leaves one, so it stays lit.
    Enter(0, None, false, true);
    EXPECT_TRUE(IsLit(PlayerAnswerInvite));
    List(ePacketId::N_PlayerInviteList, GuildSimpleDataPacket{.Id = 1}, GuildSimpleDataPacket{.Id = 2});
    Receive(ePacketId::A_GetPlayerInviteList, eErrorId::Success);
    Receive(ePacketId::A_PlayerAnswerInvite, A_PlayerAnswerInvite{2, false, eErrorId::Success});
    EXPECT_TRUE(IsLit(PlayerAnswerInvite));
    // Any way into a guild ends them.
    Heard();
    Receive(ePacketId::A_JoinRequest, A_JoinRequest{eErrorId::Success, 5, true});
    EXPECT_EQ(guild.PlayerGuild.GuildID, 5u);
    EXPECT_THAT(Heard(), ElementsAre("joined"));
    EXPECT_FALSE(IsLit(PlayerAnswerInvite));
}

// Coming back without a guild clears the guild and all members, the player among them, and raises
// "gone" once. The end time for help requests is left as it was, so leaving does not shorten that
// wait.
TEST_F(GuildState, WhoWasSentOutWhileAwayKeepsNothing) {
    Enter(9, Member);
    help.requestGuildDataCDEndTime = 123;
    Heard();
    Enter(0, None);
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u);
    EXPECT_THAT(Members(), IsEmpty());
    EXPECT_EQ(help.requestGuildDataCDEndTime, 123u);
    EXPECT_THAT(Heard(), ElementsAre("gone"));

    // Only some ways to become a member are news.
    using enum eGuildEventJoinType;
    // The first kind of notice is passed over and the guild stays 0; the second puts the player
    // into guild 4.
    for (const auto& [type, now] :
         {std::pair(PlayerAcceptInvite, 0u), std::pair(GuildAcceptJoinRequest, 4u)}) {
        // The guild's id is spelled as a 64-bit value because a plain 4 would be sent in half as
        // many bytes.
        Receive(ePacketId::N_NotifyJoinGuild, type, std::uint64_t{4});
        EXPECT_EQ(guild.PlayerGuild.GuildID, now);
    }
}

// What happens to the known members depends on the guild's id. The same guild again keeps Anna and
// only renews the player's own entry, so a lost connection costs nothing. A different guild clears
// the members and the version of the bonus list, and counts as leaving the old one.
TEST_F(GuildState, WhoConnectsAgainKnowsTheOthers) {
    Enter(9, Member);
    List(ePacketId::N_MemberList, GuildMemberData{anna, President});
    Enter(9, Cadre, true);
    EXPECT_THAT(Members(), ElementsAre(anna, self));
    EXPECT_TRUE(IsLit(GuildAnswerJoin));

    bonuses.GuildBonusVersion = 3;
    Heard();
    Enter(8, Member);  // another guild
    EXPECT_THAT(Members(), ElementsAre(self));
    EXPECT_EQ(bonuses.GuildBonusVersion, 0);
    EXPECT_THAT(Heard(), ElementsAre("gone"));

    Enter(8, Cadre, true);
    PlayerData::Reset();  // somebody else
    // After the reset there is no former guild to compare with, so the badge must go out even
    // though nothing seems to have changed.
    Enter(0, None);
    EXPECT_FALSE(IsLit(GuildAnswerJoin));
}

TEST_F(GuildState, BoxesThatCanBeTakenComeFirst) {
    // The server time is in milliseconds and the boxes expire by the second, hence the division.
    // The boxes then have about 1000 seconds left.
    const std::uint64_t later = TimeComponent::GetServerTime() / 1000 + 1000;
    const auto order = [this] {
        std::vector<std::int64_t> ids;
        // The loop ends at the first null pointer, which is what an index past the last box gives.
        for (int i = 0; const auto* box = bonuses.GetGuildBonusData(i); ++i)
            ids.push_back(box->BonusID);
        return ids;
    };
    const auto tell = [](std::int64_t lastTaken, std::int32_t version) {
        Receive(ePacketId::A_BonusList, A_BonusList_Result{eErrorId::Success, lastTaken, version, 2, 10});
    };
    List(ePacketId::N_BonusList, GuildBonusData{8, 1, 1}, GuildBonusData{6, 1, later},
         GuildBonusData{5, 1, later}, GuildBonusData{7, 1, later});
    // Box 8 ran out long ago and is dropped. The last one taken is 6, so only 7 can still be taken
    // and goes first; 5 and 6 follow in order of their ids.
    tell(6, 1);
    EXPECT_THAT(order(), ElementsAre(7, 5, 6));  // 8 has expired
    EXPECT_TRUE(bonuses.CheckCanGetNextBonus());
    // The version that is known: what came along doesn't count.
    List(ePacketId::N_BonusList, GuildBonusData{9, 1, later});
    // The version is the one already held, so box 9 is ignored and the old list stays in its old
    // order. The number of the last box taken does count: it is 7 now, so nothing is left to take.
    tell(7, 1);
    EXPECT_THAT(order(), ElementsAre(7, 5, 6));
    EXPECT_FALSE(bonuses.CheckCanGetNextBonus());
    Receive(ePacketId::A_GetBonus, eErrorId::Guild_Manager_QueryNowGuildBonus_NoGuildBonus, std::int64_t{7});
    EXPECT_THAT(Heard(), ElementsAre("no box"));

    // The points are totals, so the step from level 2 to level 3 is 150 less 50, which makes 100.
    // Level 3 has no row after it and needs 0.
    SetTable<GuildBonusLevel>("Pkey,BonusLv,BonusPoint,BonusGroup\n2,2,50,1\n3,3,150,1\n");
    EXPECT_EQ(bonuses.GetNextLevelNeedExp(), 100);
    bonuses.SetBonusLevel(3);
    EXPECT_EQ(bonuses.GetNextLevelNeedExp(), 0);
}

TEST_F(GuildState, ATrunkIsDueWhenThereAreMilesAndNoneIsOpen) {
    // The value 100 is the number of miles a new trunk costs: 99 are too few, and 100 are enough.
    SetTable<VariableIntegerint>("Pkey,Value\n128,100\n");
    const auto tell = [](std::int32_t miles, GuildMileData trunk) {
        Receive(ePacketId::A_MileList, A_MileList_Result{eErrorId::Success, 0, miles, {trunk}});
    };
    // Before the server has said anything, no trunk may be claimed.
    EXPECT_FALSE(bonuses.CheckTakeNewMileBonus());
    tell(99, {});
    EXPECT_FALSE(bonuses.CheckTakeNewMileBonus());
    tell(100, {});
    EXPECT_TRUE(bonuses.CheckTakeNewMileBonus());
    // The miles would do, but a trunk is open already, and one at a time is the rule. Its time is
    // sent as 60 seconds and given back as 60'000 milliseconds.
    tell(100, {3, 60});
    EXPECT_FALSE(bonuses.CheckTakeNewMileBonus());
    EXPECT_EQ(bonuses.GetGuildMileTime(), 60'000u);
}

TEST_F(GuildState, TheDaysBestMayHaveThePlayerAmongThem) {
    // The count claims 200 entries while the list has three places. The number taken has to be
    // held to the size of the list, or reading would run past its end.
    A_GetQuest_Result answer{.NeedCount = 200, .FinishCount = 50, .FinishCountTopListCount = 200};
    answer.FinishCountTopList = {{{anna, 30}, {self, 15}, {bert, 5}}};
    answer.FinishSelf = {self, 15};
    Receive(ePacketId::A_GetQuest, answer);
    ASSERT_EQ(quest.TopRanks.size(), 3u);  // no more places than there are
    // Until a card arrives the id stands in for the name. The player's own row takes its level
    // from the profile and doesn't have to wait.
    EXPECT_EQ(quest.TopRanks[0].PlayerName, "11");
    EXPECT_EQ(quest.SelfRank.RankScore, 15u);
    EXPECT_EQ(quest.SelfRank.Level, 8u);
    quest.SetQuestRankMeishiData({{.PlayerId = anna, .RoleName = "Anna"}});
    EXPECT_EQ(quest.TopRanks[0].PlayerName, "Anna");

    Heard();
    // The list still holds three names, but the count says that none of them applies, so the
    // ranking is emptied. The player's own score is read from its own field and is there all the
    // same.
    answer.FinishCountTopListCount = 0;
    answer.FinishSelf.Count = 2;
    Receive(ePacketId::A_GetQuest, answer);
    EXPECT_THAT(quest.TopRanks, IsEmpty());
    EXPECT_EQ(quest.SelfRank.RankScore, 2u);
    EXPECT_THAT(Heard(), ElementsAre("tops"));  // there are no cards to wait for
}

TEST_F(GuildState, RequestsForHelpHoldWhileThereIsSomethingToDo) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Builds a request for four items with one giver. As with the ranking above, the count of 255
    // goes beyond what the list can hold, and the reader has to cope with it.
    const auto request = [&](std::uint32_t id, std::uint32_t owner, std::uint64_t end, std::uint8_t given,
                             std::uint8_t taken) {
        GuildHelpData data{
            .HelpId = id, .OwnerId = owner, .ItemCount = 4, .EndTime = end, .DonateListCount = 255};
        data.DonateList[0] = {cleo, given, taken};
        return data;
    };
    const auto tell = [](eGuildHelpUpdateType change, const GuildHelpData& data) {
        Receive(ePacketId::N_HelpUpdate, N_HelpUpdate{change, data});
    };
    using enum eGuildHelpUpdateType;
    const std::uint64_t open = now + 100'000, over = 1;
    // The player's own request holds while it is open, and after that for as long as something
    // given has not been taken: with 2 given and 1 taken, one is left. Somebody else's holds only
    // while it is open and short of the four items, so 3 given is valid and 4 is not.
    const struct {
        std::uint32_t owner;
        std::uint64_t end;
        std::uint8_t given, taken;
        bool isValid;
    } cases[] = {{self, open, 0, 0, true}, {self, over, 2, 1, true},  {self, over, 2, 2, false},
                 {anna, open, 3, 0, true}, {anna, open, 4, 0, false}, {anna, over, 1, 0, false}};
    // Ids count up from 1 with the cases, so each request is a new one, and the number printed on
    // a failure points to its row.
    for (std::uint32_t id = 1; const auto& [owner, end, given, taken, isValid] : cases) {
        tell(Add, request(id, owner, end, given, taken));
        EXPECT_EQ(help.CheckHelpDataValid(id), isValid) << id;
        ++id;
    }
    // An update for a request that was never added is dropped and doesn't create one.
    tell(Update, request(99, self, open, 1, 0));
    EXPECT_EQ(help.GetHelpData(99), nullptr);

    // The badge tells of what is there to take.
    const auto isLit = [] {
        RedPointManager::Instance()->ProcessChangedRedPoints();
        return RedPointChatHelp::GetStatusForCall(ChannelType::Guild);
    };
    // The badge follows the player's newest request. Request 2 from the cases still has an item to
    // take, and yet the badge is dark, because nothing has been given for request 20.
    tell(Add, request(20, self, open, 0, 0));
    EXPECT_FALSE(isLit());
    tell(Update, request(20, self, open, 1, 0));
    EXPECT_TRUE(isLit());
    EXPECT_EQ(help.SelfGuildHelpData()->donateCount, 1);
    Heard();
    // Deleting the request puts out the badge as well, although an item was still there to be
    // taken.
    tell(Delete, request(20, self, open, 1, 0));
    EXPECT_THAT(Heard(), ElementsAre("help gone"));
    EXPECT_FALSE(isLit());
    tell(Add, request(21, self, open, 1, 0));
    // Requests for help belong to the guild, so clearing the guild's data removes the player's own
    // request and its badge too.
    GuildData::ResetGuildData();
    EXPECT_FALSE(isLit());
    EXPECT_EQ(help.SelfGuildHelpData(), nullptr);
}

}  // namespace
