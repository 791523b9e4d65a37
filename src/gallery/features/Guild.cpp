/*
 * Shows the guild's windows with a made-up guild, its people and its work. BeInGuild makes the
 * player its president. Entries whose data would come as an answer use ShowFilled, which opens the
 * window first and runs a Fill function a moment later. SomePeople gives the cards for the ids 1
 * to 5 that the lists refer to. What is written into PlayerData stays there for the next entry.
 */
#include "engine/core/AtStart.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "guild/UIGuild.h"
#include "guild/UIGuild_Emblem.h"
#include "guild/UIGuild_Quest.h"
#include "guild/bonus/UIGuild_Bonus.h"
#include "guild/finding/UIGuild_Create.h"
#include "guild/help/UIConfirmList.h"
#include "guild/help/UIRequestList.h"
#include "guild/members/UIGuild_Member.h"
#include "guild/settings/UIGuild_Setting.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/items/PlayerStorage.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"

namespace {

using namespace Protocol::Outer::Guild;
using Card = Protocol::Outer::Meishi::MeishiGeneric;

constexpr const char* group = "Guild";
// The player's id, which is also the first in SomePeople, and an hour in milliseconds.
constexpr std::uint32_t self = 1, hour = 3'600'000;
constexpr std::int32_t english = 3010010;
// One header serves the lists of guilds, applicants and boxes, each handed over in a single call.
constexpr Protocol::PktVariableHeader whole{1, 1};

/// As the server would tell; then whatever is shown looks anew.
Routine Show(void (*open)(), void (*fill)()) {
    open();
    co_await Seconds(0.3f);  // it has asked by then
    fill();
}
template <class Window>
void Open() {
    UIManager::OpenUI<Window>();
}
// Both arguments are plain function pointers, so a lambda given here cannot capture anything.
void ShowFilled(void (*open)(), void (*fill)()) {
    StartRoutine(UIManager::instance(), Show(open, fill));
}

std::vector<Card> SomePeople() {
    // Read at each call, so the last two people stay 3 and 90 hours away however late this is
    // opened. 90 hours make 324'000'000, which still fits the 32 bits of hour.
    const std::uint64_t now = TimeComponent::GetServerTime();
    std::vector<Card> cards{
        {.PlayerId = self, .PlayerLevel = 8, .PKeyProfile = 13},
        {.PlayerId = 2, .PlayerLevel = 12, .PKeyProfile = 12},
        {.PlayerId = 3, .PlayerLevel = 15, .PKeyProfile = 11, .VIPLevel = 8},
        {.PlayerId = 4, .PlayerLevel = 9, .PKeyProfile = 14, .LastOnline = now - 3 * hour},
        {.PlayerId = 5,
         .PlayerLevel = 100,
         .PKeyProfile = 16,
         .LastOnline = now - 90 * hour,
         .VIPLevel = 12}};
    const char* const names[] = {"Nia", "Robin", "Old Tom", "踩水坑的企鹅", "Whistling Mushroom of Wobbly"};
    // Names are matched by position, so there must be one for each card.
    for (std::size_t i = 0; i < cards.size(); ++i)
        cards[i].RoleName = names[i];
    return cards;
}

void BeInGuild() {
    auto& player = PlayerData::Of<PlayerProfile>();
    player.data.PlayerId = self;
    player.data.Level = 8;
    player.looks.RoleName = "Nia";
    auto& data = PlayerData::Of<GuildData>();
    Guild& guild = data.PlayerGuild;
    // Replaces the whole guild, so nothing set by an earlier entry remains; the fields set one by
    // one have to follow it.
    guild = {.GuildID = 32'470'670,
             .GuildName = "The Long Table",
             .GuildLevel = 2,
             .GuildExp = 130,
             .MemberCount = 11,
             .EmblemBack = 97010002,
             .EmblemFront = 97020001};
    guild.Announcement = "Sit down, there is bread. Whoever comes last brings the butter.";
    guild.Language = english;
    guild.GuildMoney = 1250;
    // The rank agrees with the player's row in FillMembers.
    data.LoginSelfToMemberData(self, eGuildRank::President);
}

void FillMembers() {
    using enum eGuildRank;
    auto& guild = PlayerData::Of<GuildData>();
    const GuildMemberData members[] = {{self, President, 1200, 40},
                                       {2, VicePresident, 812, 31},
                                       {3, Minister, 640, 12},
                                       {4, Cadre, 90, 4},
                                       {5, Member, 3, 3}};
    // Ranks and numbers go in first, then the cards with names for the same five ids.
    guild.SetMemberBaseDatas(members);
    guild.SetMemberDetailDatas(SomePeople());
}

std::vector<GuildSimpleDataPacket> SomeGuilds() {
    using enum eGuildJoinRule;
    std::vector<GuildSimpleDataPacket> guilds{
        {11, 97010002, 97020001, "The Long Table", 2, 2, 11, english, Free, 5},
        {12, 97010004, 97020007, "Rain Club", 3, 3, 16, english, NeedConfirm, 0},
        {13, 97010005, 97020005, "Night Owls of Lower Wobbly", 2, 5, 9, english, Close, 15}};
    return guilds;
}
template <CreatePage page>
void FillGuilds() {
    auto& lists = PlayerData::Of<GuildLists>();
    // The list is gathered as kept data and then made the page's real one; the presidents' names
    // come last, when the guilds are already there. The card type is the one for searching, so it
    // fits CreatePage::Search, the one page used here.
    lists.AddKeepData(page, whole, SomeGuilds());
    lists.UpdateKeepToRealData(page);
    lists.UpdatePresidentNames(eMeishiGenericType::GuildCreate_Search, SomePeople());
}

void FillApplicants() {
    auto& lists = PlayerData::Of<GuildLists>();
    // Applicants are first given as bare ids; the cards come after, and SomePeople covers 3, 4 and
    // 5.
    lists.AddApplyKeepUIDs(MemberPageType::Join, whole, {3, 4, 5});
    lists.UpdateApplyMeishiData(MemberPageType::Join);
    lists.SetJoinDetailData(SomePeople());
}

void FillBoxes() {
    // In seconds, unlike the times in FillWork and AskForWheat: 20'000 is 5 h 33 min 20 s.
    const std::uint64_t soon = TimeComponent::GetServerTime() / 1000 + 20'000;
    auto& boxes = PlayerData::Of<GuildBonuses>();
    // Empties what an earlier click left, before the three boxes are put in.
    boxes = {};
    boxes.SetKeepBonusData(whole, {{1, 92000001, soon}, {2, 92000002, soon}, {3, 92000003, soon + 9000}});
    boxes.SetBonusInfo(1, 1, 2, 65);
    const GuildMileData open{3, soon};
    boxes.SetMileInfo(2, 100, {&open, 1});
    // Raised after all data is set, so that whatever listens reads the finished boxes.
    ZOREvent::Raise(OnSetBonusUIInfo{});
    ZOREvent::Raise(OnSetMileUIInfo{});
}

void FillWork() {
    A_GetQuest_Result answer{};
    answer.GuildQuestPKey = 93000001;
    answer.NeedCount = 200;
    answer.FinishCount = 146;
    answer.ResetTimeNext = TimeComponent::GetServerTime() + 5 * hour;
    // The three amounts add up to FinishCount: 61 + 48 + 37 = 146. The count below tells how many
    // places are used.
    answer.FinishCountTopList = {{{3, 61}, {2, 48}, {self, 37}}};
    answer.FinishCountTopListCount = 3;
    auto& work = PlayerData::Of<GuildDailyQuest>();
    work.SetGuildQuestInfo(answer);
    work.SetQuestRankMeishiData(SomePeople());
}

void AskForWheat() {
    BeInGuild();
    // The members are filled at once, not after the window as elsewhere, so the givers 2 and 3 are
    // known before it opens.
    FillMembers();
    GuildHelpData help{7, self, 15002001, 6};
    help.EndTime = TimeComponent::GetServerTime() + 5 * hour;
    help.DonateList = {{{2, 2, 1}, {3, 1, 0}}};
    help.DonateListCount = 2;
    PlayerData::Of<GuildHelp>().AddHelpData(GuildHelpItemData(help));
}

const AtStart guildWindows([] {
    Gallery::Add(group, "Our guild", [] {
        BeInGuild();
        UIManager::OpenUI<UIGuild>();
    });
    Gallery::Add(group, "Finding a guild",
                 [] { ShowFilled(&Open<UIGuild_Create>, &FillGuilds<CreatePage::Search>); });
    Gallery::Add(group, "Members", [] {
        BeInGuild();
        ShowFilled(&Open<UIGuild_Member>, &FillMembers);
    });
    Gallery::Add(group, "Applicants", [] {
        BeInGuild();
        ShowFilled([] { UIManager::OpenUI<UIGuild_Member>(MemberPageType::Join); }, &FillApplicants);
    });
    Gallery::Add(group, "Boxes", [] {
        BeInGuild();
        ShowFilled(&Open<UIGuild_Bonus>, &FillBoxes);
    });
    Gallery::Add(group, "An emblem", [] {
        UIManager::OpenUI<UIGuild_Emblem>(OpenUISource::UIGuild_Setting, Guild::DEFAULT_EMBLEMBACK_PKEY,
                                          Guild::DEFAULT_EMBLEMFRONT_PKEY);
    });
    Gallery::Add(group, "Guild settings", [] {
        BeInGuild();
        ShowFilled(&Open<UIGuild_Setting>, &FillMembers);
    });
    Gallery::Add(group, "Work of the day", [] {
        BeInGuild();
        ShowFilled(&Open<UIGuild_Quest>, &FillWork);
    });
    Gallery::Add(group, "Asking the guild", [] {
        BeInGuild();
        PlayerData::Of<PlayerItems>().Of(Protocol::eItemType::Warehouse).SetSingleItem(15002001, 7);
        UIManager::OpenUI<UIRequestList>();
    });
    Gallery::Add(group, "What the guild gave", [] {
        AskForWheat();
        UIManager::OpenUI<UIConfirmList>();
    });
});

}  // namespace
