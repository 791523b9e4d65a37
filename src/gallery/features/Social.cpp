/*
 * Registers gallery entries for friends, likes, the leaderboard, a profile and mail. SomePeople
 * supplies four cards with the ids 2 to 5, and the friends, likes and ranking entries refer to
 * people by these ids. Most entries fill the data first and open the window last. ShowFriends goes
 * the other way: it is a routine that opens its window, waits until that is shown and then
 * delivers the lists, as a server would.
 */
#include "engine/core/AtStart.h"
#include "events/SocialEvents.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/PlayerLikes.h"
#include "session/TimeComponent.h"
#include "social/cards/UILikePage.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriend.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/UIMail.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/UIRank.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Social";

/// One of each kind, with words and presents.
void ShowMail() {
    using namespace Protocol::Outer::Mail;
    using enum Protocol::eMailAttachType;
    // In milliseconds. The longest letters last 700 hours, a little over 29 days, and the shortest
    // a single hour.
    const std::uint64_t hour = 3'600'000, now = TimeComponent::GetServerTime();
    const sMailHead heads[] = {
        {1756101, Protocol::eMailType::System, now + 700 * hour, true, true, true},
        {1756102, Protocol::eMailType::System, now + 700 * hour, false, false, false},
        {1756103, Protocol::eMailType::Announcement, now + 48 * hour, true, true, false},
        {1756104, Protocol::eMailType::GameEvent, now + hour, false, true, false},
    };
    PlayerMail& letters = Letters();
    // Emptied first, or each opening would add the same four letters with the ids 1 to 4 once
    // more.
    letters.SettingMultMailHead({});
    for (std::uint64_t id = 1; const sMailHead& head : heads) {
        letters.AddNewMailHeadData({0, id, head});
        // Head and body must carry the same id, so it is raised only here, after the head has used
        // it. The key of the words lies 100 above that of the title: 1756101 goes with 1756201.
        letters.UpdateMailBodyDatas(
            {0, id++, {0, head.PKeyMailTitle + 100, {{{Item, 15005003, 1}, {Currency, 0, 40}}}}});
    }
    UIManager::OpenUI<UIMail>();
}

// Friends, whose lists would come from the server

using Card = Protocol::Outer::Meishi::MeishiGeneric;

std::vector<Card> SomePeople() {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The third card alone has a LastOnline, 9,000,000 milliseconds or two and a half hours ago;
    // the others keep the default.
    std::vector<Card> cards{
        {.PlayerId = 2, .PlayerLevel = 12, .PKeyProfile = 12},
        {.PlayerId = 3, .PlayerLevel = 15, .PKeyProfile = 11, .VIPLevel = 8},
        {.PlayerId = 4, .PlayerLevel = 9, .PKeyProfile = 14, .LastOnline = now - 9'000'000},
        {.PlayerId = 5, .PlayerLevel = 100, .PKeyProfile = 16, .VIPLevel = 12}};
    cards[0].RoleName = "Robin";
    cards[1].RoleName = "Old Tom";
    cards[2].RoleName = "踩水坑的企鹅";
    cards[3].RoleName = "Whistling Mushroom of Wobbly";
    for (Card& card : cards)
        card.GuildName = "The Long Table";
    return cards;
}

Routine ShowFriends() {
    UIManager::OpenUI<UIFriend>();
    // Without this wait the lists would be set before the window is there to take them.
    co_await Until([] { return UIManager::IsShow<UIFriend>(); });
    for (const auto page : {eFriendPageType::Friend, eFriendPageType::InviteSend, eFriendPageType::InviteRecv,
                            eFriendPageType::Black}) {
        // The ids are set before the details, and both name the same four people on each page.
        Friends().SetSocialUIDs(page, {2, 3, 4, 5});
        Friends().SetSocialDetailData(page, SomePeople());
    }
    PlayerData::Of<ActionPtGifts>().SetActionPtInfo({.ReceiveGift = {2}, .TodayAtk = {3}});
}

void ShowLikes() {
    // The lists overlap on purpose of showing each case: player 3 is in both Atk and Def, player 2
    // also in TodayAtk.
    PlayerData::Of<PlayerLikes>().likePush = {
        .Total = 245, .Today = 12, .Atk = {2, 3, 4}, .Def = {3, 5}, .TodayAtk = {2}};
    // The likes hold nothing but ids, so the names and pictures have to be in the cache before the
    // page opens.
    for (const Card& card : SomePeople())
        MeishiManager::Instance().SetMeishiCache(card);
    UIManager::OpenUI<UILikePage>();
}

void ShowRanking() {
    // Sorted from the highest down. The values repeat the levels in SomePeople, such as 100 for
    // player 5, so a change there has to be made here too.
    const RankInfo::Row rows[] = {{5, 100}, {3, 15}, {2, 12}, {4, 9}};
    Rankings().SetFlag(eRankType::PlayerLv, 1, true);
    Rankings().SetRankData(eRankType::PlayerLv, 1, rows);
    Rankings().SetRankDetailData(eMeishiGenericType::Rank_PlayerLv, SomePeople());
    UIManager::OpenUI<UIRank>();
}

const AtStart socialWindows([] {
    // ShowFriends stops in the middle to wait, so it needs StartRoutine to carry it on.
    Gallery::Add(group, "Friends", [] { StartRoutine(UIManager::instance(), ShowFriends()); });
    Gallery::Add(group, "Likes", &ShowLikes);
    Gallery::Add(group, "Leaderboard", &ShowRanking);
    // Opens no window itself; the event does the asking. Place 3 is player 5, who has the longest
    // name.
    Gallery::Add(group, "Profile", [] { ZOREvent::Raise(RequestOtherInfo{SomePeople()[3]}); });
    Gallery::Add(group, "Mail", &ShowMail);
    // The letters must be cleared, since an earlier visit to the mail entry leaves four behind.
    Gallery::Add(group, "No mail", [] {
        Letters().SettingMultMailHead({});
        UIManager::OpenUI<UIMail>();
    });
});

}  // namespace
