// The guild's windows, with the guilds of the game library.

#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "events/FlyToRequests.h"
#include "events/GuildEvents.h"
#include "events/SessionEvents.h"
#include "guild/UIGuild.h"
#include "guild/UIGuild_Emblem.h"
#include "guild/UIGuild_Quest.h"
#include "guild/bonus/UIGuildBonusItem.h"
#include "guild/bonus/UIGuild_Bonus.h"
#include "guild/finding/GuildCreateScrollItem.h"
#include "guild/finding/UIGuild_Create.h"
#include "guild/help/UIConfirmList.h"
#include "guild/help/UIRequestList.h"
#include "guild/members/GuildMemberItems.h"
#include "guild/members/UIGuild_Member.h"
#include "guild/settings/OfficerItems.h"
#include "guild/settings/UIGuild_Setting.h"
#include "player/OfflineWindows.h"
#include "player/cards/MeishiManager.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "player/guild/GuildShareRequests.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/GuildRecords.h"
#include "session/MessageTable.h"
#include "session/ServerTime.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer::Guild;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using enum eGuildRank;

// Server time is counted in milliseconds, so 3 * minute is 180'000.
constexpr std::uint64_t minute = 60'000;
constexpr std::int32_t english = 3010010;

// The helpers name a window by its type and work on the one that is open. Those that cause
// something also run frames, so a test can look at the result at once.
class GuildWindows : public OfflineWindows {
protected:
    // The guild's data is asked for before a test opens a window, and Update lets the answer come
    // in.
    GuildWindows() {
        ZORProtocol::Request_Q_Guild();
        Update();
    }

    template <class Window, class... Args>
    static void Open(const Args&... args) {
        UIManager::OpenUI<Window>(args...);
        Run(20);
    }
    // Pages are numbered from 0, in the order in which the toggles lie below the window.
    template <class Window>
    static void Turn(std::size_t page) {
        In<Window>().template GetAllBelow<Toggle>(true).at(page)->SetValue(true);
        Run();
    }
    // The node has to exist, shown or not, because what FindDeep returns is used at once.
    template <class Window>
    static bool IsSeen(std::string_view node) {
        return In<Window>().FindDeep(node)->IsShown();
    }
    // The click goes straight to the item, with no place on the screen, so the row needn't be
    // scrolled into view. The item must exist, and Row gives null when nothing matches.
    template <class Item>
    static void Tap(Item* item) {
        PointerEvent tap;
        item->Click(tap);
        Run();
    }
    /// The row of a list that has this text.
    template <class Item, class Window>
    static Item* Row(const std::string& text) {
        // One of the row's texts has to equal the wanted one as a whole: "Rain" wouldn't find
        // "Rain Club". The first such row is returned.
        for (Item* item : In<Window>().template GetAllBelow<Item>())
            if (testing::Value(Look::TextsOf(*item->object), Contains(text))) return item;
        return nullptr;
    }
    template <class Item, class Window>
    static std::size_t Rows() {
        return In<Window>().template GetAllBelow<Item>().size();
    }
    static Texts Messages() { return Seen<UIPromptMessage>(); }

    /// Drags the first member of the settings' strip on the first post.
    static bool CanGiveAPost() {
        Turn<UIGuild_Setting>(2);
        const Object& post = *In<UIGuild_Setting>().GetAllBelow<OfficerItem>().at(0)->object;
        const Object& member = *In<UIGuild_Setting>().GetAllBelow<OfficerScrollItem>().at(0)->object;
        const Vector2 from = member.Rect()->ScreenRect().Center(), to = post.Rect()->ScreenRect().Center();
        // The pointer is held for five frames: on the member, 30 and 60 away from it along y, and
        // twice over the post. It is let go only after that, where it already rests.
        for (const Vector2& place : {from, from + Vector2(0, 30), from + Vector2(0, 60), to, to}) {
            Input::PlayPointer(0, place, true);
            Run(1);
        }
        Input::PlayPointer(0, to, false);
        Run();
        // A holder's details are the only sign of success, so the first post has to be empty
        // before the drag.
        return post.FindDeep("DetailObj")->IsShown();
    }

    // With the default rule applicants wait until somebody accepts them; tests that want newcomers
    // to walk in pass Free.
    void Found(eGuildJoinRule rule = eGuildJoinRule::NeedConfirm) {
        ZORProtocol::Request_Q_CreateGuild(
            {"Owls", {97010003, 97020005}, {"Come in.", eGuildStyle::Positive, rule, 5, english}});
        Run();
    }
    // The search has to be answered before the request is sent, because the guild's id is read
    // from the first result. The second Update brings the player in.
    void JoinLongTable() {
        ZORProtocol::Request_Q_NameSearch("long table");
        Update();
        ZORProtocol::Request_Q_JoinRequest(lists.GetGuildList(CreatePage::Search).at(0).GuildID);
        Update();
    }
    // Moving the clock alone shows nothing; the frames after it let the game and its windows act
    // on the new time.
    void Pass(std::uint64_t time) {
        PassServerTime(time);
        Run();
    }

    // These are the same objects that the game works with, so a test sees what a window has
    // changed, and can also set a value before a window opens.
    GuildData& guild = PlayerData::Of<GuildData>();
    GuildLists& lists = PlayerData::Of<GuildLists>();
    GuildBonuses& bonuses = PlayerData::Of<GuildBonuses>();
};

TEST_F(GuildWindows, FindAGuildByNameOrCode) {
    using Item = GuildCreateScrollItem;
    const auto find = [](const char* wanted) {
        In<UIGuild_Create>().FindDeep("SearchGuildInput")->Get<TextField>()->SetValue(wanted);
        Press<UIGuild_Create>("Find");
    };
    Open<UIGuild_Create>();
    EXPECT_EQ((Rows<Item, UIGuild_Create>()), 5u) << "all of the player's language";
    Tap(Row<Item, UIGuild_Create>("Golden Ears"));
    Press<UIGuild_Create>("Join");
    // The guild can be chosen in the list, and only joining is refused.
    EXPECT_THAT(Messages(), Contains("Your level is too low."));

    // Names of presidents come later, and take nothing away.
    ZOREvent::Raise(OnUpdateGuildCreateScrolls{});
    // The guild tapped before is still chosen after the list was refreshed, so the button for
    // joining it stays.
    EXPECT_TRUE(IsSeen<UIGuild_Create>("BtnJoinObj"));
    find("rain");
    EXPECT_EQ((Rows<Item, UIGuild_Create>()), 1u);
    EXPECT_FALSE(IsSeen<UIGuild_Create>("BtnJoinObj")) << "others are there now";
    // A leading # looks for a guild's code instead of its name. A code that fits nobody is told as
    // a message, while a name that fits nobody is told in the window itself.
    find("#TABLE");
    EXPECT_TRUE((Row<Item, UIGuild_Create>("The Long Table")));
    find("#?");
    EXPECT_THAT(Messages(), Contains("No guild has that id."));
    find("nobody's");
    EXPECT_THAT(Seen<UIGuild_Create>(), Contains("No guild goes by that name."));

    // Asked, it has to decide; the player can take that back.
    find("rain");
    Tap(Row<Item, UIGuild_Create>("Rain Club"));
    Press<UIGuild_Create>("Join");
    EXPECT_THAT(Messages(), Contains("The guild will look at your request."));
    // This page lists the guilds that the player has asked and that haven't decided yet.
    Turn<UIGuild_Create>(3);
    Tap(Row<Item, UIGuild_Create>("Rain Club"));
    Press<UIGuild_Create>("Take back");
    EXPECT_THAT(Seen<UIGuild_Create>(), Contains("You haven't asked any guild."));

    // The invitation is made first, and then shows up as the first row of page 2.
    Do("guildinvitation");
    Turn<UIGuild_Create>(2);
    Tap(In<UIGuild_Create>().GetAllBelow<Item>().at(0));
    // The emblem window lies on top, so that accepting has to close it along with the one below.
    Open<UIGuild_Emblem>(OpenUISource::UIGuild_Create, 97010001, 97020001);
    Press<UIGuild_Create>("Accept");
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIGuild_Create>() || UIManager::IsShow<UIGuild_Emblem>());
    EXPECT_EQ(Says<UIGuild>("NameText"), "The Long Table");
}

TEST_F(GuildWindows, FoundAGuildWithACheckedName) {
    Open<UIGuild_Create>();
    Turn<UIGuild_Create>(1);
    Press<UIGuild_Create>("Found the guild");
    EXPECT_THAT(Messages(), Contains("Check the name first."));
    auto& name = *In<UIGuild_Create>().FindDeep("GuildNameInput")->Get<TextField>();
    // Plays a whole entry: the text, the end of the edit, which is raised by hand, and the check
    // of the name.
    const auto type = [&](const char* typed) {
        name.SetValue(typed);
        name.endEdit(name.Value());
        Press<UIGuild_Create>("Check");
    };
    // Nine characters are typed and eight stay. "Pie and Quiet" has thirteen and passes below, so
    // the limit goes by size and not by number: each of these takes three bytes in UTF-8, 24 for
    // the eight.
    name.TypeText("一二三四五六七八九");
    EXPECT_EQ(name.Value(), "一二三四五六七八") << "no more can be sent";
    // A guild of this name is already there, so the check fails and empties the field.
    type("Rain Club");
    Press<UIGuild_Create>("Found the guild");
    EXPECT_THAT(Seen<UIHint>(), Contains(HasSubstr("This name can't be used.")));
    EXPECT_EQ(name.Value(), "");
    Press<UIHint>("OK");
    type("Pie and Quiet");
    // The button was pressed a moment ago, for the name that was refused. This press does nothing,
    // and the 40 frames let the rest run out before the next one.
    Press<UIGuild_Create>("Found the guild");
    EXPECT_FALSE(UIManager::IsShow<UIGuild>()) << "the button takes a rest";
    Run(40);

    // The emblem costs nothing yet.
    Press<UIGuild_Create>("Emblem");
    Run();
    // The third emblem has the id that ends in 3, which the new guild must carry at the end.
    Tap(In<UIGuild_Emblem>().GetAllBelow<EmblemScrollItem>().at(2));
    Press<UIGuild_Emblem>("Take it");
    // Read after the emblem was taken, so the 10 that are missing later are the price of founding.
    const std::uint32_t cash = PlayerData::Of<PlayerMoney>().currency.Cash;
    Press<UIGuild_Create>("Found the guild");
    Run();
    EXPECT_THAT(Seen<UIGuild>(), testing::IsSupersetOf({"Pie and Quiet", "1/10", "0/60"}));
    EXPECT_EQ(guild.PlayerGuild.EmblemFront, 97020003);
    EXPECT_EQ(PlayerData::Of<PlayerMoney>().currency.Cash, cash - 10);
}

TEST_F(GuildWindows, MembersHaveTheButtonsThatFitTheirRank) {
    using Item = GuildMemberScrollItem;
    // Gives the texts on the buttons below a member's row, or none if the row has no buttons to
    // show. The tapped row stays chosen afterwards.
    const auto actionsFor = [](const std::string& name) {
        Tap(Row<Item, UIGuild_Member>(name));
        const Object* actions = In<UIGuild_Member>().FindDeep("ActionTransform");
        return actions->IsShown() ? Look::TextsOf(*actions) : Texts();
    };
    JoinLongTable();
    // Answers are held back, so that the window can be seen between two of them: the list of
    // members has come, but not yet who they are.
    Do("slow 1");
    Open<UIGuild_Member>(MemberPageType::Join);
    // Waits for the members themselves, for 200 frames at most, so that a lost answer fails the
    // test and doesn't hang it.
    for (int frame = 0; frame < 200 && guild.GetAllMemeber().empty(); ++frame)
        Run(1);
    Run(2);
    EXPECT_EQ((Rows<Item, UIGuild_Member>()), 0u) << "who they are isn't known yet";
    Do("slow 0");
    Run(100);
    // The page of requests was asked for, but a plain member gets the list of members instead.
    EXPECT_EQ(Says<UIGuild_Member>("UIMemberTitle"), "Members") << "may not answer requests";
    EXPECT_THAT(actionsFor("Robin"), ElementsAre("Visit"));
    EXPECT_THAT(actionsFor(profile.looks.RoleName), ElementsAre("Leave"));
    // Ranks are chosen in dropdowns, and a plain member may give none.
    EXPECT_THAT(In<UIGuild_Member>().GetAllBelow<Dropdown>(), IsEmpty());

    // A list that knows more stays where it is.
    auto& list = *In<UIGuild_Member>().GetBelow<ScrollView>();
    // Scrolled away from the top, so that a list that was built anew and jumped back would be
    // noticed.
    list.Content()->SetAnchoredPosition({0, 300});
    Run(2);
    ZOREvent::Raise(OnUpdateUIGuildMember{});
    Run(2);
    EXPECT_FLOAT_EQ(list.Content()->AnchoredPosition().y, 300);
    // The player's own row was the last one tapped, which is why this button is there.
    Press<UIGuild_Member>("Leave");
    Press<UIHint>("OK");
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIGuild_Member>());
    EXPECT_EQ(guild.PlayerGuild.GuildID, 0u);
}

TEST_F(GuildWindows, APresidentGivesRanksAndHandsOver) {
    using Item = GuildMemberScrollItem;
    Found();
    // Two applicants, since the post of deputy can go to only one of them.
    Do("guildapplicant");
    Do("guildapplicant");
    Open<UIGuild>();
    EXPECT_TRUE(IsSeen<UIGuild>("RedPointMember")) << "they weren't there at the login";
    Open<UIGuild_Member>(MemberPageType::Join);
    // Each press answers one request, so two of them empty the page.
    Press<UIGuild_Member>("Accept");
    Press<UIGuild_Member>("Accept");
    EXPECT_THAT(Seen<UIGuild_Member>(), Contains("Nobody is at the door."));
    Turn<UIGuild_Member>(0);
    ASSERT_EQ((Rows<Item, UIGuild_Member>()), 3u);
    // Looked up again on every use, because the rows can change after each answer. Value 0 is the
    // deputy and 3 a plain member.
    const auto ranks = [] { return In<UIGuild_Member>().GetAllBelow<Dropdown>(); };
    ranks().at(0)->SetValue(0);
    Run();
    ranks().at(1)->SetValue(0);  // there is one deputy
    Run();
    EXPECT_EQ(ranks().at(0)->Value(), 0);
    EXPECT_EQ(ranks().at(1)->Value(), 3) << "the choice goes back";
    // The request gets no answer, so the dropdown must not keep a rank that was never given.
    Do("silent Q_SetRank");
    ranks().at(1)->SetValue(1);
    Run();
    EXPECT_EQ(ranks().at(1)->Value(), 3) << "nobody has given it";

    // A president can't do anything to himself here, not even leave.
    Tap(Row<Item, UIGuild_Member>(profile.looks.RoleName));
    EXPECT_FALSE(IsSeen<UIGuild_Member>("ActionTransform"));
    // The president and two others make three rows. The third is sent out, and the second is then
    // the only one left to hand over to.
    Tap(In<UIGuild_Member>().GetAllBelow<Item>().at(2));
    Press<UIGuild_Member>("Send out");
    Press<UIHint>("OK");
    EXPECT_EQ((Rows<Item, UIGuild_Member>()), 2u);
    Tap(In<UIGuild_Member>().GetAllBelow<Item>().at(1));
    Press<UIGuild_Member>("Hand over");
    Press<UIHint>("OK");
    EXPECT_EQ(guild.GetGuildRank(profile.PlayerId()), Member);
    // Now a plain member, the player loses the dropdowns while the window is still open.
    EXPECT_THAT(ranks(), IsEmpty());
}

TEST_F(GuildWindows, TheGuildsWindowFollowsWhatIsChangedOverIt) {
    Found(eGuildJoinRule::Free);
    Do("guildapplicant");
    Open<UIGuild>();
    EXPECT_EQ(Says<UIGuild>("MemberCountText"), "1/10");
    // The guild's window stays open underneath and is never opened again in this test, so each new
    // text in it comes from following the change.
    Open<UIGuild_Member>(MemberPageType::Join);
    Press<UIGuild_Member>("Accept");
    EXPECT_EQ(Says<UIGuild>("MemberCountText"), "2/10");
    Turn<UIGuild_Member>(0);
    Tap(In<UIGuild_Member>().GetAllBelow<GuildMemberScrollItem>().at(1));
    Press<UIGuild_Member>("Send out");
    Press<UIHint>("OK");
    Run();
    EXPECT_EQ(Says<UIGuild>("MemberCountText"), "1/10");
    // Under the rule Free a newcomer needs nobody's yes: after three minutes the count is 2 again,
    // with no press on Accept.
    Pass(3 * minute);
    Turn<UIGuild_Member>(1);
    Turn<UIGuild_Member>(0);
    EXPECT_EQ(Says<UIGuild>("MemberCountText"), "2/10") << "somebody has come by themselves";

    Open<UIGuild_Setting>();
    In<UIGuild_Setting>().FindDeep("AnnouncementInput")->Get<TextField>()->SetValue("Pie at noon.");
    Press<UIGuild_Setting>("Save");
    Run();
    EXPECT_EQ(Says<UIGuild>("AnnouncementText"), "Pie at noon.");
}

TEST_F(GuildWindows, OnTheLastLevelNoMoreExperienceIsAskedFor) {
    Found();
    // Set straight in the data before the window opens, as if the guild had grown. A new guild
    // shows "0/60"; here there is no next level, so the part after the slash has to go.
    guild.PlayerGuild.GuildLevel = 5;
    guild.PlayerGuild.GuildExp = 1600;
    Open<UIGuild>();
    EXPECT_EQ(Says<UIGuild>("ExpText"), "1600");
}

TEST_F(GuildWindows, BoxesAreTakenOneByOneOrAllAtOnce) {
    Found();
    Open<UIGuild_Bonus>();
    // A new guild comes with three boxes, enough to take two one by one and leave one for later.
    ASSERT_EQ((Rows<UIGuildBonusItem, UIGuild_Bonus>()), 3u);
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusCountMsg"), "3/30");
    // The first box brings 10 towards the 50 of the next level.
    Press<UIGuild_Bonus>("Take");
    Run(20);
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusExpText"), "10/50");
    EXPECT_THAT(Seen<UIQuantityReward>(), Contains("60"));
    UIManager::CloseUI<UIQuantityReward>();

    // Only what this one brings is added, although the number of the last is still to be seen.
    Press<UIGuild_Bonus>("Take");
    Run(20);
    // The second brings 20, and 10 + 20 = 30.
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusExpText"), "30/50");
    UIManager::CloseUI<UIQuantityReward>();
    // Four new boxes and the one left over make five. The window is closed and opened again before
    // they are taken.
    for (int i = 0; i < 4; ++i)
        Do("guildbox");
    UIManager::CloseUI<UIGuild_Bonus>();
    Open<UIGuild_Bonus>();
    Press<UIGuild_Bonus>("Take all");
    Run(60);
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusLvText"), "Lv. 2");
    // The window adds up what the boxes bring by itself. These sums are kept to compare with what
    // is there after it has been opened again.
    const std::int32_t exp = bonuses.GuildBonusExp, miles = bonuses.GuildMileExp;
    EXPECT_FALSE(IsSeen<UIGuild_Bonus>("AllTakeBtn"));
    UIManager::CloseUI<UIQuantityReward>();
    UIManager::CloseUI<UIGuild_Bonus>();
    Open<UIGuild_Bonus>();
    EXPECT_EQ(bonuses.GuildBonusExp, exp) << "the server has reckoned alike";
    EXPECT_EQ(bonuses.GuildMileExp, miles);
}

TEST_F(GuildWindows, ARefusedBoxEndsTheRunWithWhatWasTaken) {
    Found();
    Open<UIGuild_Bonus>();
    // Plays the server's answer to a request for a box, so that the test decides when each one
    // comes and how it ends.
    const auto answer = [](Protocol::eErrorId result, std::int64_t box) {
        Tell(static_cast<std::int32_t>(ePacketId::A_GetBonus), result, box);
    };
    // Holds back the answer to the next request only, so it has to be given again for each answer
    // that the test wants to play itself.
    Do("silent Q_GetBonus");
    Press<UIGuild_Bonus>("Take all");
    // Given before the first answer, because that answer makes the run ask for the next box at
    // once.
    Do("silent Q_GetBonus");
    answer(Protocol::eErrorId::Success, bonuses.GetGuildBonusData(0)->BonusID);
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIQuantityReward>()) << "it goes on";
    // The refusal ends the run. Only the first box counts, so the reward is its 60 and the bar
    // stands at 10.
    answer(Protocol::eErrorId::PlayerItem_Full, 0);
    Run(20);
    EXPECT_THAT(Seen<UIQuantityReward>(), Contains("60"));
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusExpText"), "10/50");
    UIManager::CloseUI<UIQuantityReward>();
    Do("silent Q_GetBonus");
    Press<UIGuild_Bonus>("Take all");
    // The connection breaks while an answer is awaited. If the run were still held to be going on,
    // the next press would do nothing.
    ZOREvent::Raise(OnConnectionLost{});
    MessageTable::BeginConnection();
    Press<UIGuild_Bonus>("Take all");
    Run(20);
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>()) << "an answer that never came holds nothing up";
    UIManager::CloseUI<UIQuantityReward>();
    // The run before has emptied the list, so a new box is needed for the last case.
    Do("guildbox");
    UIManager::CloseUI<UIGuild_Bonus>();
    Open<UIGuild_Bonus>();
    Do("silent Q_GetBonus");
    Press<UIGuild_Bonus>("Take all");
    // One single step of ten seconds, long enough for the window to give up waiting without a new
    // connection.
    Frame::Run(10, false);
    Press<UIGuild_Bonus>("Take all");
    Run(20);
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>()) << "nor on the same connection";
    UIManager::CloseUI<UIQuantityReward>();

    // A day later the boxes from before are gone, and the count comes from new ones alone.
    Pass(24 * 60 * minute);
    EXPECT_EQ(Says<UIGuild_Bonus>("BonusCountMsg"), "2/30") << "all have run out, and two have come";
}

TEST_F(GuildWindows, WhatTheGuildGivesIsTakenHome) {
    JoinLongTable();
    Open<UIRequestList>();
    EXPECT_EQ(Says<UIRequestList>("TextName"), "Wheat") << "the player has none";
    Press<UIRequestList>("Ask for it");
    EXPECT_FALSE(UIManager::IsShow<UIRequestList>());
    Open<UIConfirmList>();
    EXPECT_THAT(Seen<UIConfirmList>(), Contains("0/6"));
    // Help comes once a minute. The extra second makes sure that the second one is past its time.
    Pass(2 * minute + 1000);
    Run();
    EXPECT_EQ(Says<UIConfirmList>("TxtProgress"), "2/6");
    // The cards that were kept are forgotten, so the helpers' names have to be fetched again, and
    // still no row may stay without one.
    MeishiManager::Instance().Reset();  // as some minutes later
    Pass(minute);
    Run();
    EXPECT_EQ(Says<UIConfirmList>("TxtProgress"), "3/6");
    for (const auto* row : In<UIConfirmList>().GetAllBelow<UIConfirmListItem>())
        EXPECT_NE(row->object->FindDeep("TxtPlayerName")->Get<Text>()->GetText(), "");

    // A new connection asks for all of it again, while the window is open.
    const auto canTake = [] { return In<UIConfirmList>().FindDeep("BtnGet")->Get<Control>()->IsUsable(); };
    // The guild's data comes anew under the open window, which must still know that there are
    // three to take.
    ZORProtocol::Request_Q_Guild();
    Run(20);
    EXPECT_TRUE(canTake());

    // Something more may come before the answer does: what was taken flies.
    std::vector<std::int32_t> flown;
    ZOREvent::Register<RequestFlyObjectByRewards>(
        this, [&](const RequestFlyObjectByRewards& things) { flown.push_back(things.Rewards[0].Num); });
    // Counted just before, because the player may have got wheat in other ways.
    const std::int32_t before = Count(wheat);
    Press<UIConfirmList>("Take");
    Run();
    // One flight that carries three, not three flights of one.
    EXPECT_THAT(flown, ElementsAre(3));
    EXPECT_EQ(Count(wheat), before + 3);
    EXPECT_FALSE(canTake());
}

TEST_F(GuildWindows, SettingsAreForThoseWhoMay) {
    JoinLongTable();
    Open<UIGuild_Setting>();
    EXPECT_THAT(Seen<UIGuild_Setting>(), Contains("Leave"));
    // The parts that change the guild are hidden from a plain member. The name is still shown, but
    // its field can't be used.
    for (const char* node : {"SaveSettingObj", "EmblemObj", "DisbandObj"})
        EXPECT_FALSE(IsSeen<UIGuild_Setting>(node)) << node;
    EXPECT_FALSE(In<UIGuild_Setting>().FindDeep("GuildNameInput")->Get<TextField>()->IsUsable());
    // The same drag succeeds further down for a president, so here it is the rank that stops it.
    EXPECT_FALSE(CanGiveAPost());
    UIManager::CloseUI<UIGuild_Setting>();
    // The dismissal takes a day, and the second on top puts the clock past its end. Only after the
    // guild is gone can the player found one.
    Do("guilddismissal");
    Pass(24 * 60 * minute + 1000);
    ZORProtocol::Request_Q_Guild();
    Update();
    Found();
    Open<UIGuild_Setting>();
    // A president can't leave the guild.
    EXPECT_FALSE(IsSeen<UIGuild_Setting>("LeaveGuildObj"));
    In<UIGuild_Setting>().FindDeep("AnnouncementInput")->Get<TextField>()->SetValue("Who?");
    Press<UIGuild_Setting>("Save");
    EXPECT_THAT(Messages(), Contains("Saved."));
    EXPECT_EQ(guild.PlayerGuild.Announcement, "Who?");
    EXPECT_TRUE(CanGiveAPost());
    // The drag has left the window on the page of posts, and the emblem's button is on the first.
    Turn<UIGuild_Setting>(0);

    // An emblem of a guild that there is has its price.
    const std::uint32_t coins = Coins();
    Press<UIGuild_Setting>("Emblem");
    Run();
    // The button carries the price as its text, and appears only when there is something to pay
    // for.
    EXPECT_FALSE(IsSeen<UIGuild_Emblem>("CostBtnObj")) << "nothing has been chosen";
    Tap(In<UIGuild_Emblem>().GetAllBelow<EmblemScrollItem>().at(0));
    Press<UIGuild_Emblem>("200");
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIGuild_Emblem>());
    EXPECT_EQ(guild.PlayerGuild.EmblemFront, 97020001);
    EXPECT_EQ(Coins(), coins - 200);
}

TEST_F(GuildWindows, PostsHaveOneHolderEach) {
    JoinLongTable();
    Open<UIGuild_Setting>();
    Turn<UIGuild_Setting>(2);
    // One entry for each post in the order of the window, empty where nobody holds it. The name
    // counts only while the details are shown.
    const auto holders = [] {
        Texts names;
        for (auto* post : In<UIGuild_Setting>().GetAllBelow<OfficerItem>()) {
            const Object* held = post->object->FindDeep("DetailObj");
            names.push_back(held->IsShown() ? held->FindDeep("RoleName")->Get<Text>()->GetText() : "");
        }
        return names;
    };
    constexpr std::uint32_t robin = 900001, mira = 900101;
    using enum OfficerType;
    // Raised here without asking the server. Robin gets Farm and gives it up for Fish, Mira then
    // takes Fish from Robin, and the player is refused Mine, so that only Mira is left.
    for (const OnSetOfficer& change : {OnSetOfficer{Farm, robin}, OnSetOfficer{Fish, robin},
                                       OnSetOfficer{Fish, mira}, OnSetOfficer{Mine, profile.PlayerId()}})
        ZOREvent::Raise(change);
    EXPECT_THAT(holders(), ElementsAre("", "", "Mira", "", "", "")) << "a plain member can't have one";
    EXPECT_EQ(guild.GetGuildMemberByPID(robin)->OfficerType, None);
    // Coming back to the page brings the server's list, which knows nothing of these changes.
    Turn<UIGuild_Setting>(0);
    Turn<UIGuild_Setting>(2);
    EXPECT_THAT(holders(), ElementsAre("", "", "", "", "", "")) << "nothing is kept";
    EXPECT_EQ(guild.GetGuildMemberByPID(mira)->OfficerType, None);

    // With this rank the strip of members has something to offer: all five of them are in it.
    Do("guildrank 1");
    ZORProtocol::Request_Q_GetMemberList();
    Run();
    ASSERT_EQ((Rows<OfficerScrollItem, UIGuild_Setting>()), 5u);
    // While everything fits, the strip has nothing to scroll, so a pull in any direction can take
    // a member along.
    EXPECT_FALSE(In<UIGuild_Setting>().FindDeep("OfficerScroll")->GetAbove<ScrollView>()->HasMore())
        << "as many as there is room for can be pulled any way";
}

TEST_F(GuildWindows, TheWorkOfTheDayTellsWhoDidMost) {
    JoinLongTable();
    Open<UIGuild_Quest>();
    EXPECT_NE(Says<UIGuild_Quest>("QuestContent"), "");
    EXPECT_EQ(Says<UIGuild_Quest>("SelfName"), profile.looks.RoleName);
    // An answer full of zeros stands for a day without work. The window has to show 0/0, and must
    // not call it locked.
    A_GetQuest_Result nothingToDo{};
    Tell(static_cast<std::int32_t>(ePacketId::A_GetQuest), nothingToDo);
    EXPECT_EQ(Says<UIGuild_Quest>("QuestFinishText"), "0/0");
    EXPECT_THAT(Seen<UIGuild_Quest>(), Not(Contains("Still locked")));
}

}  // namespace
