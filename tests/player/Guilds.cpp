// The guilds of the offline game, as a player of level 5 meets them.

#include "buying/BuyRequests.h"
#include "data/rows/MapRows.h"
#include "data/rows/QuestsRows.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflinePlayer.h"
#include "player/cards/MeishiRequests.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "player/guild/GuildShareRequests.h"
#include "protocol/records/social/GuildRecords.h"
#include "session/ServerTime.h"
#include "social/mail/MailRequests.h"
#include "social/mail/PlayerMail.h"

namespace {

using namespace Protocol::Outer::Guild;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;
using enum eGuildRank;

// Times are in milliseconds, so day is 86,400,000. The 64 bits matter for 30 * day, which is
// 2,592,000,000 and too much for a signed 32-bit number.
constexpr std::uint64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
constexpr std::int32_t english = 3010010;

// A test sends a request through Ask, which also runs the round that brings the answer. The
// outcome is then read from the references below, which show the client's own state, or from
// Refused when the server said no. Time moves only when a test calls Pass.
class Guilds : public OfflinePlayer {
protected:
    Guilds() {
        ZORProtocol::Request_Q_Guild();
        Update();
        // The handlers write into members of the fixture, which are already initialised when the
        // constructor's body runs. Each new event overwrites the last one.
        ZOREvent::Register<OnDonateGuildHelp>(this, [this](const auto& event) { thanks = event; });
        ZOREvent::Register<OnGetBonusResult>(this,
                                             [this](const auto& event) { taken = event.LastGotBonusId; });
    }

    /// What the client asks, and whatever comes of it.
    template <class... Args, class... Given>
    static void Ask(void (*request)(Args...), const Given&... given) {
        // Args and Given are deduced apart, so an argument such as 12345u or a string literal is
        // converted to the request's own parameter type here. With a single pack the two
        // deductions would clash.
        request(given...);
        Update();
    }
    /// By name; the client knows it afterwards.
    std::uint64_t Find(const std::string& name) {
        // The search replaces the client's Search page, and some tests read that page right after
        // calling Find. No match and several matches both give 0, so only a name that fits exactly
        // one guild is of use.
        Ask(&ZORProtocol::Request_Q_NameSearch, name);
        const auto& found = lists.GetGuildList(CreatePage::Search);
        return found.size() == 1 ? found[0].GuildID : 0;
    }
    // Gives the refusals logged since the last call, joined without a separator, or an empty
    // string. The tests count on a refusal being handed out once: some expect "" after an earlier
    // refusal was read.
    std::string Refused() {
        std::string refusals;
        for (const std::string& line : TakeLog())
            if (line.find("Net Error") != line.npos) refusals += line;
        return refusals;
    }
    // The 5 is the join level, equal to the player's own. A higher one is refused, as the restart
    // test shows with 6.
    static void Found(const char* name, eGuildJoinRule rule = eGuildJoinRule::Free) {
        Ask(&ZORProtocol::Request_Q_CreateGuild,
            Q_CreateGuild{name, {97010003, 97020005}, {"Come in.", eGuildStyle::Positive, rule, 5, english}});
    }
    // Steps add up: Pass(3 * minute) and then Pass(20 * minute) stand 23 minutes after the start.
    // The Update lets what has fallen due reach the client.
    void Pass(std::uint64_t time) {
        PassServerTime(time);
        Update();
    }
    // Fetches the list anew at each call, so it is also called just to refresh what
    // GetGuildMemberByPID finds. The result is a copy and stays as it was when later requests
    // change the guild.
    std::vector<GuildMember> Members() {
        guild.GetMemberDataFromServer();
        Update();
        return guild.GetAllMemeber();
    }
    std::int32_t MembersOf(eGuildRank rank) {
        return static_cast<std::int32_t>(std::ranges::count(Members(), rank, &GuildMember::Rank));
    }

    // These are bound once for the whole test. The restart test still reads through them after
    // Enter, so the objects have to be refilled in place, not replaced.
    GuildData& guild = PlayerData::Of<GuildData>();
    GuildLists& lists = PlayerData::Of<GuildLists>();
    GuildBonuses& bonuses = PlayerData::Of<GuildBonuses>();
    GuildHelp& help = PlayerData::Of<GuildHelp>();
    // The latest donation's reward, for one donation and not a sum.
    OnDonateGuildHelp thanks;
    // The id of the box taken last, as the server reported it; the box test passes it on to the
    // client's data.
    std::int64_t taken = 0;
};

TEST_F(Guilds, EachKindAnswersARequestInItsOwnWay) {
    Ask(&ZORProtocol::Request_Q_RecommendSearch, english);
    EXPECT_THAT(lists.GetGuildList(CreatePage::Search), SizeIs(5));
    // Each guild turns the player down for a different reason, so the text of the refusal also
    // shows that Find met the right guild.
    const struct {
        const char *name, *refusal;
    } others[] = {{"golden ears", "LevelNotMatchJoinLevel"},
                  {"Night Owls", "JoinRuleIsClose"},
                  {"Not One More", "MemberFull"}};
    for (const auto& [name, refusal] : others) {
        Ask(&ZORProtocol::Request_Q_JoinRequest, Find(name));
        EXPECT_THAT(Refused(), HasSubstr(refusal)) << name;
    }
    // An id without a guild fails on the lookup, before any rule about joining is reached.
    Ask(&ZORProtocol::Request_Q_JoinRequest, 12345u);
    EXPECT_THAT(Refused(), HasSubstr("GetGuildDataFail"));

    // One lets the player in after a while.
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("Rain"));
    // No refusal and no guild yet: the request is pending and is listed under SendJoin until the
    // guild answers.
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u);
    Ask(&ZORProtocol::Request_Q_GetPlayerJoinList);
    EXPECT_EQ(lists.GetGuildListCount(CreatePage::SendJoin), 1);
    Pass(21'000);
    // This Find also refills the Search page, from which the member count is read below.
    EXPECT_EQ(guild.PlayerGuild.GuildID, Find("Rain"));
    Update();
    EXPECT_EQ(guild.PlayerGuild.GuildName, "Rain Club") << "from the player's own card";
    EXPECT_EQ(lists.GetGuildList(CreatePage::Search)[0].MemberCount, 17);
    // Of 17 members 9 hold other ranks, which leaves 8 with the rank Member.
    EXPECT_EQ(MembersOf(Member), 17 - 1 - 1 - 3 - 4);

    // Searching still works for a member; it is the join request that is refused.
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    EXPECT_THAT(Refused(), HasSubstr("PlayerAlreadyHaveGuild"));
    SendServerToGetGeneric(eMeishiGenericType::GuildMember, {profile.PlayerId()});
    Update();
    EXPECT_FALSE(guild.GetGuildMemberByPID(profile.PlayerId())->RoleName.empty());
}

TEST_F(Guilds, WhoIsInvitedIsLetInAtOnce) {
    Pass(day);  // the first one comes by itself
    Do("guildinvitation");
    Ask(&ZORProtocol::Request_Q_GetPlayerInviteList);
    ASSERT_EQ(lists.GetGuildListCount(CreatePage::Invited), 2);
    // A copy, because each answer takes an invitation off the client's list, while both guilds are
    // still needed further down.
    const std::vector<Guild> invited = lists.GetGuildList(CreatePage::Invited);
    Ask(&ZORProtocol::Request_Q_PlayerAnswerInvite, invited[0].GuildID, false);
    EXPECT_EQ(lists.GetGuildListCount(CreatePage::Invited), 1);
    // This guild normally confirms its applicants. The invitation stands in for that, so the
    // player is in with no time passing.
    EXPECT_EQ(invited[1].JoinRule, eGuildJoinRule::NeedConfirm);
    Ask(&ZORProtocol::Request_Q_PlayerAnswerInvite, invited[1].GuildID, true);
    EXPECT_EQ(guild.PlayerGuild.GuildID, invited[1].GuildID);
    Update();
    EXPECT_EQ(guild.PlayerGuild.GuildName, invited[1].GuildName);
    // A declined invitation is gone for good. Its absence is what gets reported, although the
    // player has a guild by now.
    Ask(&ZORProtocol::Request_Q_PlayerAnswerInvite, invited[0].GuildID, true);
    EXPECT_THAT(Refused(), HasSubstr("NotExist"));
}

TEST_F(Guilds, WhoFoundsOneSoonHasCompany) {
    // The name differs only in case from the Night Owls that exist already, and is refused.
    // Nothing was founded, so the second attempt can go through.
    Found("night owls");
    EXPECT_THAT(Refused(), HasSubstr("SensitiveWord"));
    Found("Three Spoons");
    EXPECT_EQ(guild.PlayerGuild.GuildName, "Three Spoons");
    EXPECT_EQ(guild.GetGuildRank(profile.PlayerId()), President);
    EXPECT_EQ(PlayerData::Of<PlayerMoney>().currency.Cash, 90u);

    // The player is counted too: one companion after 3 minutes, five after 23, and a sixth a day
    // later. The ranks below need at least five others.
    Pass(3 * minute);
    EXPECT_THAT(Members(), SizeIs(2));
    Pass(20 * minute);
    EXPECT_THAT(Members(), SizeIs(6));
    Pass(day);
    EXPECT_THAT(Members(), SizeIs(7));

    // Ranks have room for so many.
    std::vector<std::uint32_t> others;
    for (const GuildMember& member : Members())
        if (member.PlayerId != profile.PlayerId()) others.push_back(member.PlayerId);
    // Tries to give a rank and returns the refusal, or "" if it worked. Reading it each time keeps
    // one refusal from showing up in the next check.
    const auto give = [&](std::size_t place, eGuildRank rank) {
        Ask(&ZORProtocol::Request_Q_SetRank, others[place], static_cast<std::int32_t>(rank));
        return Refused();
    };
    // There is room for one Minister, so the second is refused but can still become Cadre.
    // President can't be given this way at all; that takes Request_Q_ChangePresident.
    EXPECT_EQ(give(0, Minister), "");
    EXPECT_THAT(give(1, Minister), HasSubstr("RankNotSupport"));
    EXPECT_EQ(give(1, Cadre), "");
    EXPECT_THAT(give(2, President), HasSubstr("InvalidRank"));

    // A president can't just go.
    Ask(&ZORProtocol::Request_Q_MemberLeave);
    EXPECT_THAT(Refused(), HasSubstr("PresidentCanNotLeave"));
    Ask(&ZORProtocol::Request_Q_DisbandGuild);
    EXPECT_THAT(Refused(), HasSubstr("MemberExist"));
    // Handing over the presidency is the way out. It costs the player the right to kick at once,
    // and only then is leaving allowed.
    Ask(&ZORProtocol::Request_Q_ChangePresident, others[3]);
    EXPECT_EQ(guild.GetGuildRank(others[3]), President);
    Ask(&ZORProtocol::Request_Q_KickMember, others[4]);
    EXPECT_THAT(Refused(), HasSubstr("Permission"));
    Ask(&ZORProtocol::Request_Q_MemberLeave);
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u);

    // It goes on without the player, who has to wait a day.
    const std::uint64_t id = Find("Three Spoons");
    // Seven members less the player.
    EXPECT_EQ(lists.GetGuildList(CreatePage::Search)[0].MemberCount, 6);
    Ask(&ZORProtocol::Request_Q_JoinRequest, id);
    EXPECT_THAT(Refused(), HasSubstr("HaveJoinLock"));
    // The lock holds even for the guild the player founded. Once it has run out, the guild's Free
    // rule lets the player in without a wait.
    Pass(day);
    Ask(&ZORProtocol::Request_Q_JoinRequest, id);
    EXPECT_EQ(guild.PlayerGuild.GuildID, id);
}

TEST_F(Guilds, ApplicantsAndInvitationsWaitForAnAnswer) {
    Found("Three Spoons", eGuildJoinRule::NeedConfirm);
    // With NeedConfirm those who come turn up as applicants, not as members.
    Pass(5 * minute);
    Ask(&ZORProtocol::Request_Q_GetGuildJoinList);
    ASSERT_EQ(lists.GetApplyCountByType(MemberPageType::Join), 2);
    // Copied before answering, since an answered applicant leaves the list. The second one then
    // moves to index 0, where the next answer looks for it.
    const MeishiData first = *lists.GetGuildApplyByIndex(MemberPageType::Join, 0);
    EXPECT_FALSE(first.RoleName.empty());
    Ask(&ZORProtocol::Request_Q_GuildAnswerJoin, first.PlayerId, true);
    Ask(&ZORProtocol::Request_Q_GuildAnswerJoin,
        lists.GetGuildApplyByIndex(MemberPageType::Join, 0)->PlayerId, false);
    EXPECT_EQ(lists.GetApplyCountByType(MemberPageType::Join), 0);
    // The player and the one applicant who was accepted.
    EXPECT_THAT(Members(), SizeIs(2));

    constexpr std::uint32_t robin = 900001, wilma = 900109, fritz = 900110, badger = 900111;
    // The order counts: wilma's first invitation must go out for the second to meet AlreadyInvite.
    // The others fail on their own state, or on an id that is nobody's.
    const struct {
        std::uint32_t player;
        const char* refusal;
    } cases[] = {{robin, "TargetHaveGuild"},
                 {fritz, "TargetPlayerLevelNotEnough"},
                 {badger, "RecvInviteCountReachLimit"},
                 {5, "InvalidTargetPlayerId"},
                 {wilma, ""},
                 {wilma, "AlreadyInvite"}};
    for (const auto& [player, refusal] : cases) {
        Ask(&ZORProtocol::Request_Q_InvitePlayer, player);
        EXPECT_THAT(Refused(), HasSubstr(refusal)) << player;
    }
    // Eleven seconds are enough for wilma to accept, which makes three members.
    Pass(11'000);
    EXPECT_THAT(Members(), SizeIs(3));
    // Being kicked brings the same lock as leaving, and it stops an invitation as well as a
    // request to join.
    Ask(&ZORProtocol::Request_Q_KickMember, wilma);
    Ask(&ZORProtocol::Request_Q_InvitePlayer, wilma);
    EXPECT_THAT(Refused(), HasSubstr("HaveJoinLock"));
}

TEST_F(Guilds, MembersGiveWhatThePlayerAsksFor) {
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    const std::int32_t before = Count(wheat);
    // Not every item can be asked for; this one is refused, and the wheat after it is accepted.
    Ask(&ZORProtocol::Request_Q_CreateHelp, giftBox);
    EXPECT_THAT(Refused(), HasSubstr("InvalidItemRequestCount"));
    Ask(&ZORProtocol::Request_Q_CreateHelp, wheat);
    // Points at the client's live entry, so donateCount below changes as members give. It must not
    // be used once the request is finished and SelfGuildHelpData returns null.
    const GuildHelpItemData* own = help.SelfGuildHelpData();
    ASSERT_TRUE(own);
    EXPECT_EQ(own->data.ItemCount, 6);
    Ask(&ZORProtocol::Request_Q_TakeHelpItem, own->helpId);
    EXPECT_THAT(Refused(), HasSubstr("NoItemTake"));

    // Two of the six have come. Taking them empties what is waiting but leaves the request open,
    // so CanTake is false until somebody gives more.
    Pass(2 * minute);
    EXPECT_EQ(own->donateCount, 2);
    Ask(&ZORProtocol::Request_Q_TakeHelpItem, own->helpId);
    EXPECT_EQ(Count(wheat), before + 2);
    EXPECT_FALSE(own->CanTake());
    // The other four arrive, and 2 + 4 makes the six asked for. The finished request then goes
    // away within two seconds.
    Pass(10 * minute);
    Ask(&ZORProtocol::Request_Q_TakeHelpItem, own->helpId);
    EXPECT_EQ(Count(wheat), before + 6);
    Pass(2000);
    EXPECT_EQ(help.SelfGuildHelpData(), nullptr);

    // The next one has to wait, also in another guild.
    Ask(&ZORProtocol::Request_Q_CreateHelp, wheat);
    EXPECT_EQ(help.SelfGuildHelpData(), nullptr);
    // The end of the wait belongs to the player and not to the guild, so leaving doesn't clear it.
    Ask(&ZORProtocol::Request_Q_MemberLeave);
    EXPECT_GT(help.requestGuildDataCDEndTime, TimeComponent::GetServerTime());
}

TEST_F(Guilds, WhatWasGivenFollowsWhoLeaves) {
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    Ask(&ZORProtocol::Request_Q_CreateHelp, wheat);
    // As in the test before, two have been given by now, but here they are not taken before
    // leaving.
    Pass(2 * minute);
    const std::int32_t before = Count(wheat);
    Ask(&ZORProtocol::Request_Q_MemberLeave);
    Ask(&ZORProtocol::Q_MailHead);
    ASSERT_FALSE(Letters().Mails().empty());
    // The newest letter carries the wheat that was still waiting, so the count rises by the same 2
    // once its attachment is received.
    const std::uint64_t letter[] = {Letters().Mails().back()._mailUID};
    ZORProtocol::Request_Q_ReceiveMailAttach(letter);
    Update();
    EXPECT_EQ(Count(wheat), before + 2);
}

TEST_F(Guilds, ThereIsAlwaysSomebodyToHelp) {
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    Ask(&ZORProtocol::Request_Q_GetMainData);
    // Both are read before anything is given, as the sums below are differences from here.
    const std::uint32_t money = guild.PlayerGuild.GuildMoney, coins = Coins();
    ASSERT_THAT(help.guildHelpDataDic(), SizeIs(1));
    // A copy, because the request disappears from the dictionary once it is filled, and its id and
    // count are needed after that.
    const GuildHelpItemData asked = help.guildHelpDataDic().begin()->second;
    const auto item = static_cast<std::int32_t>(asked.data.ItemPKey);
    EXPECT_GE(Count(item), asked.data.ItemCount);  // what the player has

    // Leaves the next donation without an answer. The client has to give up waiting by itself
    // after some frames, or it could never donate again.
    Do("silent Q_DonateHelp");
    help.requestDonateHelpID = asked.helpId;
    Ask(&ZORProtocol::Request_Q_DonateHelp, asked.helpId);
    EXPECT_FALSE(help.requestDonateHelpFinish());
    Frame::Run(10, false);
    EXPECT_TRUE(help.requestDonateHelpFinish()) << "no answer came";

    // One item for each request. The unanswered one didn't count, so it takes the full ItemCount
    // to fill the request and one more is refused.
    for (int i = 0; i < asked.data.ItemCount; ++i)
        Ask(&ZORProtocol::Request_Q_DonateHelp, asked.helpId);
    EXPECT_EQ(Refused(), "");
    EXPECT_GT(thanks.GetGuildContribution, 0);
    // thanks holds a single donation's reward, so it is multiplied by the number given. The
    // guild's money grows by 10 an item in the same way.
    EXPECT_EQ(Coins(), coins + thanks.GetCoin * asked.data.ItemCount);
    Ask(&ZORProtocol::Request_Q_DonateHelp, asked.helpId);
    EXPECT_THAT(Refused(), HasSubstr("HelpWasFinished"));
    Ask(&ZORProtocol::Request_Q_GetMainData);
    EXPECT_EQ(guild.PlayerGuild.GuildMoney, money + 10u * asked.data.ItemCount);
    // Called only to refresh the list, so that the contribution read next is the current one.
    Members();
    EXPECT_EQ(guild.GetGuildMemberByPID(profile.PlayerId())->Contribtion,
              thanks.GetGuildContribution * asked.data.ItemCount);

    // The next one comes soon. Later the others fill it, and leave a newer one.
    for (const std::uint64_t time : {7000ul, hour, 9 * hour}) {
        Pass(time);
        EXPECT_TRUE(std::ranges::any_of(help.guildHelpDataDic(),
                                        [](const auto& one) { return one.second.CanDonate(); }));
        EXPECT_THAT(help.guildHelpDataDic(), Not(Contains(testing::Key(asked.helpId))));
    }
}

TEST_F(Guilds, BoxesAreReckonedAsTheClientDoes) {
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    // Fetches the server's figures over whatever the client has reckoned, sending the version the
    // client already holds.
    const auto look = [] {
        Ask(&ZORProtocol::Request_Q_BonusList, PlayerData::Of<GuildBonuses>().GuildBonusVersion);
        Ask(&ZORProtocol::Request_Q_MileList);
    };
    /// As the window does it.
    const auto takeAll = [&] {
        // The server answers with an id only, so the client works out level and experience by
        // itself. A refusal has to end the loop, as the last id would not move on and the
        // condition would stay true.
        while (bonuses.CheckCanGetNextBonus()) {
            Ask(&ZORProtocol::Request_Q_GetBonus);
            if (!Refused().empty()) break;
            bonuses.UpdateLastGotBonusId(taken);
            const auto row = GameDataManager::GetData<GuildBonusReward>(
                bonuses.GetGuildBonusDataByID(taken)->BonusPKey, Key::Full);
            // The need is read before the level is raised. If 100 are needed, 80 are there and the
            // box gives 30, then 110 reaches the next level and 10 carry over. A need of 0 or less
            // means there is no next level, and experience just adds up.
            const std::int32_t exp = bonuses.GuildBonusExp + row->BonusExp,
                               need = bonuses.GetNextLevelNeedExp();
            const bool isNext = need > 0 && exp >= need;
            bonuses.SetBonusLevel(bonuses.GuildBonusLv + isNext);
            bonuses.SetBonusExp(isNext ? exp - need : exp);
            bonuses.SetMileExp(bonuses.GuildMileExp + row->MileExp);
        }
    };
    look();
    EXPECT_EQ(bonuses.GetGuildBonusCount(), 3);
    const std::uint32_t coins = Coins();
    for (int i = 0; i < 8 && !bonuses.CheckTakeNewMileBonus(); ++i) {
        takeAll();
        // Kept by value, since look overwrites the three figures. If the client's sums differ from
        // the server's, the comparison below fails.
        const auto reckoned = std::tuple(bonuses.GuildBonusLv, bonuses.GuildBonusExp, bonuses.GuildMileExp);
        look();
        EXPECT_EQ(std::tuple(bonuses.GuildBonusLv, bonuses.GuildBonusExp, bonuses.GuildMileExp), reckoned);
        // Stops before more time passes, because the trunk is only open for a day and is looked at
        // after the loop.
        if (bonuses.GetGuildMileIndex() != 0) break;
        Pass(12 * hour);
        look();
    }
    EXPECT_GT(Coins(), coins);
    EXPECT_GT(bonuses.GuildBonusLv, 1);

    // The trunk is open for a day.
    EXPECT_EQ(bonuses.GetGuildMileIndex(), 1);
    Ask(&ZORProtocol::Request_Q_GetMile);
    EXPECT_EQ(Count(15005013), 1);
    Ask(&ZORProtocol::Request_Q_GetMile);
    EXPECT_THAT(Refused(), HasSubstr("Guild_Mile"));
    // An hour past the day, the trunk has closed and its experience starts again from 0.
    Pass(day + hour);
    look();
    EXPECT_EQ(bonuses.GetGuildMileIndex(), 0);
    EXPECT_EQ(bonuses.GuildMileExp, 0);
    // Whatever the time away was, no more than the boxes of a day wait.
    Pass(30 * day);
    look();
    EXPECT_EQ(bonuses.GetGuildBonusCount(), 2);
}

TEST_F(Guilds, TheDaysWorkCountsWhatMembersDo) {
    // The rows are fixed here so that the day's work asks for 2, which the two donations below
    // meet exactly.
    SetTable<GuildQuest>(
        "Pkey,QuestText,QuestId,QuestValue,QuestValueEx,RewardId,GuildExp\n1,1755041,57000401,2,0,17000411,"
        "20\n");
    SetTable<QuestList>("Pkey,Type,ConditionType,ConditionParam01\n401,5,1702,2\n");
    auto& quest = PlayerData::Of<GuildDailyQuest>();
    Found("Three Spoons");
    Ask(&ZORProtocol::Request_Q_GetQuestReward);
    EXPECT_THAT(Refused(), HasSubstr("QuestNotComplete"));
    // Three minutes bring the first companion, and the help request follows only after that, hence
    // the second step.
    Pass(3 * minute);
    Pass(2000);  // who has joined asks
    ASSERT_THAT(help.guildHelpDataDic(), SizeIs(1));
    const std::uint32_t id = help.guildHelpDataDic().begin()->first;
    for (int i = 0; i < 2; ++i)
        Ask(&ZORProtocol::Request_Q_DonateHelp, id);
    // The quest's figures are fetched anew before they are read. RankScore is the player's own
    // share, exactly 2, while FinishCount can be higher and is only checked from below.
    Ask(&ZORProtocol::Request_Q_GetQuest);
    EXPECT_EQ(quest.SelfRank.RankScore, 2u);
    EXPECT_GE(quest.FinishCount, 2);
    const std::int32_t boxes = Count(giftBox);
    Ask(&ZORProtocol::Request_Q_GetQuestReward);
    EXPECT_EQ(Count(giftBox), boxes + 1);
    EXPECT_TRUE(quest.AlreadyTakedReward);
    // A new day brings new work, and the reward can be earned again.
    Pass(day);
    Ask(&ZORProtocol::Request_Q_GetQuest);
    EXPECT_FALSE(quest.AlreadyTakedReward);
}

TEST_F(Guilds, AllOfItIsThereAgainAfterARestart) {
    Found("Three Spoons");
    Pass(5 * minute);
    // The first number is the back and the second the front. One is checked now, the other after
    // the restart.
    Ask(&ZORProtocol::Request_Q_ChangeEmblem, GuildEmblemPacket{97010007, 97020007});
    EXPECT_EQ(guild.PlayerGuild.EmblemBack, 97010007);
    GuildSettingPacket setting{"Closed on Mondays.", eGuildStyle::Casual, eGuildJoinRule::Close, 5, english};
    Ask(&ZORProtocol::Request_Q_ChangeSetting, setting);
    setting.JoinLevel = 6;
    // Sent with one field changed: 6 is above the player's level. The client must go on showing
    // the 5 that was accepted before.
    Ask(&ZORProtocol::Request_Q_ChangeSetting, setting);
    EXPECT_THAT(Refused(), HasSubstr("InvalidJoinLevel"));
    EXPECT_EQ(guild.PlayerGuild.Announcement, "Closed on Mondays.");
    EXPECT_EQ(guild.PlayerGuild.JoinLevel, 5) << "what was refused isn't kept";
    // Another account in between shows that the guild is kept for each account. Enter alone
    // doesn't fetch the guild, so the request from the constructor is repeated after it.
    Enter(account + 1);
    ZORProtocol::Request_Q_Guild();
    Update();
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u) << "somebody else";
    Enter(account);
    ZORProtocol::Request_Q_Guild();
    Update();
    EXPECT_EQ(guild.PlayerGuild.GuildName, "Three Spoons");
    EXPECT_EQ(guild.GetGuildRank(profile.PlayerId()), President);
    EXPECT_THAT(help.guildHelpDataDic(), SizeIs(1));
    EXPECT_EQ(guild.PlayerGuild.EmblemFront, 97020007);

    // A member who is sent out isn't told.
    Do("guilddismissal");
    EXPECT_NE(guild.PlayerGuild.GuildID, 0u);
    // The client still believes it has a guild. The refusal of this request is what clears it.
    Ask(&ZORProtocol::Request_Q_GetMemberList);
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u) << "any refusal does";
}

TEST_F(Guilds, OnlyMembersBuyWhatTheirGuildHasUnlocked) {
    // Goods 85010903 and 85010904 need an unlock. buy(3) asks for the first of them, while buy(1)
    // asks for 85010901, which isn't in the table and so is open to members.
    SetTable<GuildShopUnlock>(
        "Pkey,Coincount,UnlockShopId,UnlockGuildLevel\n1,500,85010903,2\n2,1500,85010904,3\n");
    Do("addmoney 4 500");
    const auto buy = [this](std::int32_t goods) {
        // Called directly and not through Ask, because a bare {} gives a template nothing to
        // deduce a type from.
        ZORProtocol::GuildRequest_Q_BuyShopItem(85010900 + goods, 1, {});
        Update();
        return Refused();
    };
    EXPECT_THAT(buy(1), HasSubstr("PlayerNotGuildMember"));
    Ask(&ZORProtocol::Request_Q_JoinRequest, Find("The Long Table"));
    EXPECT_EQ(buy(1), "");
    EXPECT_THAT(buy(3), HasSubstr("ShopItemNotUnlock"));
    // Someone who has just joined may buy but not unlock, so the guild's rank rules decide here.
    ZORProtocol::Request_Q_UnlockShopItem(94000001, {});
    Update();
    EXPECT_THAT(Refused(), HasSubstr("Permission"));
}

}  // namespace
