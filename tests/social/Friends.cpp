// The lists of friends, gifts and leaderboards: the messages alone, then the people of the game library.

#include "events/SocialEvents.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/OfflineWindows.h"
#include "player/PlayerTest.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerHints.h"
#include "player/progress/ActionPoints.h"
#include "protocol/PacketIds.h"
#include "quests/guide/PlayerGuideManager.h"
#include "session/TimeComponent.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendNativeManager.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/GuestCounts.h"
#include "social/friends/PlayerFriends.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/RankNativeManager.h"
#include "social/ranking/RankRequests.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer;
using namespace ZORProtocol;
using Meishi::MeishiGeneric;
using Protocol::eErrorId;
using Rank::sRankData;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using enum eFriendPageType;
using Ids = std::vector<std::uint32_t>;

constexpr std::uint32_t own = 50, greta = 1;

// Packs the values one behind the other and hands the dispatcher a bare pointer. No length goes
// with it, so the values need the types and the order that the handler reads. The bytes die with
// this call, so nothing may point into them later.
template <class Number, class... T>
void Receive(Number number, const T&... values) {
    const auto bytes = ZORProtocol::Bytes(values...);
    MessageTable::Dispatch(static_cast<std::int32_t>(number), bytes.data());
}
// The header takes its count from the pack itself, so it can't disagree with the cards that
// follow. A blank card counts as well: three real ones and a blank one make a header of 4.
template <class... Cards>
void ReceiveCards(eMeishiGenericType type, const Cards&... cards) {
    Receive(Meishi::ePacketId::A_Generic, eErrorId::Success, type,
            Protocol::PktVariableHeader{1, sizeof...(cards)}, cards...);
}
// The village is the player's number plus one, so a test can tell which of the two came back:
// asked for the village of player 5, the lists have to answer 6.
MeishiGeneric Card(std::uint32_t player, std::uint32_t level, std::uint64_t lastOnline = 0) {
    return {.PlayerId = player, .VillageId = player + 1, .PlayerLevel = level, .LastOnline = lastOnline};
}

// Asks for one index after the other until the page has nothing there. The result keeps the order
// of the page, which the tests compare as well as the players.
Ids On(eFriendPageType page) {
    Ids players;
    for (int i = 0; const MeishiData* player = Friends().GetSocialData(page, i); ++i)
        players.push_back(player->PlayerId);
    return players;
}
// Works off the changes that are waiting before it reads the status. Without that step a test
// could see the badge as it was before the last message.
bool HasBadge(eFriendPageType page) {
    RedPointManager::Instance()->ProcessChangedRedPoints();
    return RedPointSocial::GetStatusForCall(page);
}

// Turns the events into words and keeps them in the order in which they come. A test feeds
// messages through Receive, or lists through Bring and BringRows, then compares the words. Heard
// empties the log, so an expectation covers what has happened since the call before it, and an
// event too many fails the test just like a missing one.
class FriendMessages : public PlayerTest {
protected:
    FriendMessages() {
        MessageTable::BeginConnection();
        // The level is also the player's score in the PlayerLv ranking, where the row 50:7 is
        // expected though no message brings it.
        PlayerData::Of<PlayerProfile>().data = {.PlayerId = own, .Level = 7};
        // The tag is there so that the event's type can be deduced, as a call to a lambda has no
        // handy place to name it. The inner handler copies say, because it outlives this call.
        const auto hear = [this]<class Event>(std::type_identity<Event>, auto say) {
            ZOREvent::Register<Event>(this, [=, this](const Event& event) { heard.push_back(say(event)); });
        };
        hear(std::type_identity<OnUpdateUIFriend>(), [](auto& event) { return TextOf(event.updateType); });
        hear(std::type_identity<OnFinishSubscribe>(), [](auto&) { return "lists"; });
        hear(std::type_identity<OnSendInviteAfterRemoveBlack>(), [](auto&) { return "unblocked"; });
        // One event, two words: the flag separates news about the gifts sent from a gift that was
        // taken.
        hear(std::type_identity<OnUpdateActionPtInfo>(),
             [](auto& event) { return event.UpdateSendCountFlag ? "gifts" : "gift taken"; });
        hear(std::type_identity<OnRankDataUpdate>(),
             [](auto& event) { return event.RefreshListFlag ? "ranking" : "part"; });
        hear(std::type_identity<OnRefreshRankUI>(), [](auto&) { return "names"; });
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    /// Part of a list, as the library hands it over.
    static void Bring(void (FriendNativeManager::*list)(const Social::SendUIDsInfo&), const Ids& players,
                      bool isLast = true) {
        // The pointer to a member chooses the list to be filled. An empty list goes over as a null
        // pointer with a count of 0, so the receiver has to look at the count first.
        const auto count = static_cast<std::uint32_t>(players.size());
        (FriendNativeManager::_instance()->*list)({{count ? players.data() : nullptr, count}, isLast});
    }
    static void BringRows(eRankType type, std::uint32_t begin, const std::vector<sRankData>& rows,
                          bool isLast = true, eErrorId result = eErrorId::Success) {
        // A row takes 8 bytes, so the third one begins at byte 16. The view counts rows and not
        // bytes.
        std::vector<std::byte> bytes(rows.size() * 8 + 1);
        for (std::size_t i = 0; i < rows.size(); ++i)
            Pack(bytes.data() + i * 8, rows[i]);
        const NArray view{rows.empty() ? nullptr : bytes.data(), static_cast<std::uint32_t>(rows.size())};
        RankNativeManager::_instance()->AddRankList({result, type, begin, view, isLast});
    }
    // Each row leaves a space behind it, the last one too, so the expected texts end with a space.
    static std::string Ranks(eRankType type) {
        std::string text;
        for (const RankData& row : Rankings().GetRankData(type))
            text += fmt::format("{}:{} ", row.ID, row.RankScore);
        return text;
    }

    std::vector<std::string> heard;
};

TEST_F(FriendMessages, ListsFillWithEachPartAndThenWithCards) {
    Bring(&FriendNativeManager::AddFriendList, {5, 6}, false);
    EXPECT_THAT(On(Friend), ElementsAre(5, 6, greta));
    Bring(&FriendNativeManager::AddFriendList, {7, 8});
    EXPECT_THAT(On(Friend), ElementsAre(5, 6, 7, 8, greta));
    Bring(&FriendNativeManager::AddBlackList, {9, 9});
    Bring(&FriendNativeManager::AddBlackList, {9});
    EXPECT_THAT(On(Black), ElementsAre(9)) << "the next list begins anew";
    // Numbers alone change the pages in silence. The window hears of a page when its cards come.
    EXPECT_THAT(Heard(), IsEmpty());
    // Friend has numbers without cards and isn't ready. InviteSend, for which no number has come,
    // has nothing to wait for.
    EXPECT_FALSE(Friends().CheckFriendReadyGet(Friend));
    EXPECT_TRUE(Friends().CheckFriendReadyGet(InviteSend) && Friends().CheckFriendReadyGet(All));

    // The zeros are empty places and stand for nobody. Player 8 has sent a gift, 5 and 6 have had
    // one today.
    Receive(Friendship::ePacketId::A_ActionPtGiftInfo,
            Friendship::A_ActionPtGiftInfo_Result{.ReceiveGift = {0, 8}, .TodayAtk = {5, 0, 6}});
    ReceiveCards(eMeishiGenericType::InitFriend, Card(5, 50, 1), Card(6, 40), Card(7, 40), MeishiGeneric());
    // The cards of one list may come in several messages. The blank card before and the card of
    // 99, who is no friend, leave no entry, and both messages are announced.
    ReceiveCards(eMeishiGenericType::InitFriend, Card(8, 10, 1), Card(99, 1));
    // The cards have brought a new order: before them it was 5, 6, 7, 8 and Greta. Players 6 and 7
    // have the same level and the same LastOnline and stay as they were.
    EXPECT_THAT(On(Friend), ElementsAre(greta, 8, 6, 7, 5));
    EXPECT_THAT(Heard(), ElementsAre("gifts", "Friend", "Friend"));
    EXPECT_TRUE(Friends().CheckFriendReadyGet(Friend));
    EXPECT_EQ(Friends().GetSocialVillageIdByPlayerID(Friend, 5), 6u);
    ReceiveCards(eMeishiGenericType::InitBlack, Card(9, 5));
    // The card of 9 names village 10, but for a blocked player the answer is 0.
    EXPECT_EQ(Friends().GetSocialVillageIdByPlayerID(Black, 9), 0u);

    Friends().OpenUIFriendClearLists();
    // Even Greta is gone after the clearing. With nobody to choose from, the random friend is 0,
    // which callers have to expect.
    EXPECT_EQ(Friends().GetSocialCountByType(Friend), 0);
    EXPECT_EQ(Friends().GetRandomFriendPlayerID(), 0u);
}

TEST_F(FriendMessages, NoticesAddAndTakeAway) {
    using enum Social::ePacketId;
    using enum Social::eListChange;
    const auto tell = [](Social::ePacketId list, auto change, std::uint32_t player) {
        Receive(list, Social::N_UpdateList{Social::eListChange{change}, player});
    };
    tell(N_UpdateInviteRecv, Joined, 5);
    tell(N_UpdateInviteRecv, Joined, 6);
    // Said twice, 5 still gets one entry. The badge doesn't wait for cards as the event does: it
    // is lit by the numbers alone.
    tell(N_UpdateInviteRecv, Joined, 5);
    EXPECT_TRUE(HasBadge(InviteRecv));
    EXPECT_THAT(Heard(), IsEmpty()) << "until the cards are there";
    ReceiveCards(eMeishiGenericType::UpdateInviteRecv, Card(6, 9));
    ReceiveCards(eMeishiGenericType::UpdateInviteRecv, Card(7, 9));
    EXPECT_THAT(On(InviteRecv), ElementsAre(6, 5));
    EXPECT_TRUE(Friends().CheckCanAddFriend(5)) << "who has invited the player may be invited";

    tell(N_UpdateFriend, Joined, 5);
    tell(N_UpdateBlack, Joined, 8);
    tell(N_UpdateInviteSend, Joined, 9);
    // Four players, four reasons: the player's own number, a friend, a blocked one, and one who
    // has been invited already.
    for (const std::uint32_t player : {own, 5u, 8u, 9u})
        EXPECT_FALSE(Friends().CheckCanAddFriend(player)) << player;
    // Gives 5 a waiting gift, so that the end of the friendship has something to take along.
    Receive(Friendship::ePacketId::A_ActionPtGiftInfo,
            Friendship::A_ActionPtGiftInfo_Result{.ReceiveGift = {5}});
    Heard();
    tell(N_UpdateFriend, Left, 5);
    // A change with the value 2 neither removes 8 nor raises an event, so the words below have no
    // "Black" among them.
    tell(N_UpdateBlack, Social::eListChange{2}, 8);
    tell(N_UpdateInviteRecv, Left, 5);
    tell(N_UpdateInviteRecv, Left, 6);
    EXPECT_FALSE(HasBadge(InviteRecv));
    EXPECT_THAT(On(Black), ElementsAre(8));
    EXPECT_FALSE(PlayerData::Of<ActionPtGifts>().CheckHasSentPtForMe(5)) << "it went with the friend";
    EXPECT_THAT(Heard(), ElementsAre("Friend", "InviteRecv", "InviteRecv"));
}

TEST_F(FriendMessages, TheFirstSubscriptionIsTheClientsOwn) {
    // The first answer is kept quiet whatever its result. If the failure didn't count as the
    // first, the success after it would be silent and "lists" would be missing.
    Receive(Social::ePacketId::A_SocialSubscribe, eErrorId::SocialSubscribe_Failed);
    EXPECT_THAT(Heard(), IsEmpty());
    Receive(Social::ePacketId::A_SocialSubscribe, eErrorId::Success);
    EXPECT_THAT(Heard(), ElementsAre("lists")) << "a failed one counts, too";
    Receive(Social::ePacketId::A_BlackDel, eErrorId::SocialBlackDel_NotExist);
    Receive(Social::ePacketId::A_BlackDel, eErrorId::Success);
    EXPECT_THAT(Heard(), ElementsAre("unblocked"));
}

TEST_F(FriendMessages, GuestsStayForThreeMinutes) {
    // Read before the message goes in, so the bound holds however long the handling takes: three
    // minutes are 180,000 milliseconds from this moment or a later one.
    const std::uint64_t before = TimeComponent::GetServerTime();
    // The middle entry has player 0 and is skipped, so 5 and 6 end up next to each other. The
    // second number becomes LastOnline.
    Village::A_VillageVisitorList guests{.VisitorDatas = {{{5, 100}, {0, 1}, {6, 90}}}};
    Receive(Village::ePacketId::A_VillageVisitorList, guests);
    // A failed answer brings no guests, but it doesn't wipe out those of the answer before.
    guests = {.Result = eErrorId::EnterVillage_NoVillage};
    Receive(Village::ePacketId::A_VillageVisitorList, guests);
    EXPECT_THAT(On(Visitor), ElementsAre(5, 6));
    EXPECT_EQ(Friends().GetSocialData(Visitor, 0)->LastOnline, 100u);
    EXPECT_GE(Friends().ResetVisitorTime, before + 180'000);
    // Visitors can't be removed one by one: the call leaves both of them on the page.
    Friends().DelSocialData(Visitor, 5);
    EXPECT_EQ(Friends().GetSocialCountByType(Visitor), 2);

    // The player's own help as a guest counts from the first part on.
    constexpr auto harvest = Protocol::eHelpActionType::Harvest;
    Receive(Information::ePacketId::A_GuestList, Protocol::PktVariableHeader{0, 1},
            Protocol::Data::PlayerGuestTimes{harvest, 3});
    EXPECT_EQ(PlayerData::Of<GuestCounts>().GetGuestCount(harvest), 3u);
}

TEST_F(FriendMessages, FiveGiftsADayOneForEachFriend) {
    auto& gifts = PlayerData::Of<ActionPtGifts>();
    using enum Friendship::ePacketId;
    Friends().SetSocialUIDs(Friend, {});
    Receive(A_ActionPtGiftInfo, Friendship::A_ActionPtGiftInfo_Result{});
    EXPECT_FALSE(HasBadge(Friend)) << "Greta takes no gifts";
    Friends().SetSocialUIDs(Friend, {1, 4, 5, 6, 7});
    // Three of the four places are filled, so three of the day's five gifts are gone and two are
    // left. The zero between them doesn't count.
    Receive(A_ActionPtGiftInfo,
            Friendship::A_ActionPtGiftInfo_Result{.ReceiveGift = {4}, .TodayAtk = {1, 2, 0, 3}});
    EXPECT_TRUE(HasBadge(Friend));
    Receive(A_ActionPtGiftSend, eErrorId::Success, 5u);
    // A second success for 5 uses up nothing, nor does the failure for 6. So 2 - 1 = 1 gift is
    // left until 6 really gets one.
    Receive(A_ActionPtGiftSend, eErrorId::Success, 5u);
    Receive(A_ActionPtGiftSend, eErrorId::Friendship_ActionPtFull, 6u);
    EXPECT_EQ(gifts.GetCanSendCount(), 1);
    Receive(A_ActionPtGiftSend, eErrorId::Success, 6u);
    EXPECT_EQ(gifts.GetCanSendCount(), 0);
    // The badge goes with the last gift that can be sent, although 7 has had none and the one from
    // 4 is still waiting to be taken.
    EXPECT_FALSE(HasBadge(Friend));
    Receive(A_ActionPtGiftTake, eErrorId::Success, 4u);
    Receive(A_ActionPtGiftTake, eErrorId::Success, 4u);
    // Two lists and the two gifts that counted make four times "gifts". The repeated sending, the
    // failure and the second taking are silent.
    EXPECT_THAT(Heard(), ElementsAre("gifts", "gifts", "gifts", "gifts", "gift taken"));
}

TEST_F(FriendMessages, AWholeRankingHasThePlayersPlace) {
    using enum eRankType;
    // Says which ranking is awaited, from which place on, and that it is a whole one. Rows that
    // nobody waits for are dropped, so this has to come before BringRows.
    Rankings().SetFlag(PlayerLv, 1, true);
    EXPECT_TRUE(Rankings().CheckCanGetNewData(PlayerLv));
    BringRows(PlayerLv, 1, {{5, 9}, {6, 7}}, false);
    EXPECT_THAT(Heard(), IsEmpty());
    // The last part ends the list and raises the one event. Player 5 comes a second time and keeps
    // one row, with the later score of 8 instead of 9. The player's own row is added from the
    // profile.
    BringRows(PlayerLv, 1, {{8, 3}, {5, 8}});
    EXPECT_EQ(Ranks(PlayerLv), "5:8 6:7 50:7 8:3 ") << "behind who has as much";
    EXPECT_THAT(Heard(), ElementsAre("ranking"));
    EXPECT_FALSE(Rankings().CheckCanGetNewData(PlayerLv));
    PlayerData::Of<PlayerProfile>().data.Level = 20;
    // The player has a row already, so its score changes to 20 but it stays in third place. The
    // rows are therefore out of order until the next list.
    Rankings().CheckPlayerSelfInRank(PlayerLv, 0);
    EXPECT_EQ(Ranks(PlayerLv), "5:8 6:7 50:20 8:3 ") << "the next list will have the place";
    ReceiveCards(eMeishiGenericType::Rank_PlayerLv, Card(6, 4), Card(99, 4));
    // Of the three cards one fits a row that is there. The message for the other ranking raises
    // nothing, so "names" is heard once.
    ReceiveCards(eMeishiGenericType::Rank_Decorate, Card(6, 4));
    EXPECT_THAT(Heard(), ElementsAre("names"));
    EXPECT_EQ(Rankings().GetRankDataByID(PlayerLv, 6)->Level, 4u);

    std::vector<sRankData> hundred;
    // Scores run from 200 down to 101. With no points the player isn't among them. With 150 the
    // player lands behind the row that has as much, which is at index 50, and so gets index 51.
    // Nobody drops out: 100 rows become 101.
    for (std::uint32_t i = 0; i < 100; ++i)
        hundred.push_back({1000 + i, 200 - i});
    Rankings().SetFlag(PlayPoint, 1, true);
    BringRows(PlayPoint, 1, hundred);
    EXPECT_EQ(Rankings().GetRankIndexByID(PlayPoint, own), -1);
    PlayerData::Of<PlayerProfile>().data.PlayPoint = 150;
    Rankings().CheckPlayerSelfInRank(PlayPoint, 0);
    EXPECT_EQ(Rankings().GetRankIndexByID(PlayPoint, own), 51);
    EXPECT_EQ(Rankings().GetRankData(PlayPoint).size(), 101u);
}

TEST_F(FriendMessages, PartsAndFailuresLeaveAWholeRankingAlone) {
    using enum eRankType;
    Rankings().SetFlag(Activity1, 1, true);
    // The second ranking is awaited as a part that begins at 51, while the first is awaited as a
    // whole. The two are kept apart, so neither may overwrite the other.
    Rankings().SetFlag(PlayerLv, 51, false);
    BringRows(Activity1, 1, {{5, 9}, {own, 7}});
    EXPECT_EQ(Ranks(Activity1), "5:9 50:7 ") << "the passed score is for later";
    BringRows(PlayerLv, 51, {{7, 3}, {8, 2}});
    // In a part the index counts from the place where it begins: 51 is the row of 7, 52 the row of
    // 8, and 53 is past the end and gives 0. In the whole ranking index 1 is simply the second
    // row.
    EXPECT_EQ(Rankings().GetRankScoreByIndex(PlayerLv, 52), 2u);
    EXPECT_EQ(Rankings().GetRankScoreByIndex(PlayerLv, 53), 0u);
    EXPECT_EQ(Rankings().GetRankScoreByIndex(Activity1, 1), 7u);
    EXPECT_THAT(Heard(), ElementsAre("ranking", "part"));

    // A failure is treated differently in the two: the whole ranking keeps its old rows and
    // ignores the one that came along, the part is emptied.
    BringRows(Activity1, 1, {{6, 1}}, false, eErrorId::Rank_QueryDelegate);
    EXPECT_EQ(Ranks(Activity1), "5:9 50:7 ");
    BringRows(PlayerLv, 51, {}, true, eErrorId::Rank_QueryDelegate);
    EXPECT_EQ(Rankings().RankArea()->GetRankDataCount(), 0);
    EXPECT_THAT(Heard(), ElementsAre("names", "ranking", "part"));

    // Takes back the waiting but leaves the rows, so the list that comes now changes nothing.
    Rankings().Clear();
    BringRows(Activity1, 1, {{6, 1}});
    EXPECT_EQ(Ranks(Activity1), "5:9 50:7 ") << "nobody waits for it any more";
}

/// With the people of the game library
class FriendsOffline : public OfflineWindows {
protected:
    static constexpr std::uint32_t robin = 900001, mira = 900101, captainJo = 900104;

    FriendsOffline() {
        Friends().CloseSocialLoginFlag();
        // Invitations from others are reported to those who have subscribed. Run lets the answers
        // come in before a test looks at the lists.
        Request_Q_Subscribe();
        Run();
    }
    /// What the player reads then.
    static std::string Ask(void (*request)(std::uint32_t player), std::uint32_t player) {
        Run(40);  // the message before goes
        request(player);
        Run(3);
        // The last text counts, as others may have been seen before it. An empty result means that
        // the player was told nothing.
        const Texts texts = Seen<UIPromptMessage>();
        return texts.empty() ? "" : texts.back();
    }
    static void Befriend(std::uint32_t player) {
        Request_Q_Invite(player);
        Run(120);
        // A failed ASSERT leaves this function alone and the test goes on, so one wrong friendship
        // can show up as several failures.
        ASSERT_TRUE(Friends().CheckTargetInFriend(player));
    }
};

TEST_F(FriendsOffline, MostAgreeToBeFriends) {
    constexpr std::uint32_t nobody = 77, oldTom = 900102, fritz = 900110, badger = 900111;
    // The order matters: the second question about Mira has to find the first invitation still
    // open, so it comes before she has had time to agree.
    const std::pair<std::uint32_t, const char*> answers[] = {
        {mira, "Invitation sent."},
        {mira, "You have invited them already."},
        {captainJo, "Invitation sent."},
        {nobody, "There is no such player."},
        {oldTom, "Their friends list is full."},
        {fritz, "They have too many invitations."},
        {badger, "One of you has blocked the other."},
        {greta, "You are friends already."},
    };
    for (const auto& [player, text] : answers)
        EXPECT_EQ(Ask(&Request_Q_Invite, player), text) << player;
    Run(120);
    EXPECT_THAT(On(Friend), ElementsAre(greta, mira));
    EXPECT_THAT(On(InviteSend), IsEmpty()) << "Captain Jo has said no";

    Do("invite 900001");
    Run();
    EXPECT_THAT(On(InviteRecv), Contains(robin));
    EXPECT_EQ(Ask(&Request_Q_Invite, robin), "They have invited you already.");
    Request_Q_InviteAgree(robin);
    // Blocking ends the friendship, too. Lifting the block later doesn't bring it back: Mira is
    // missing from the friends at the end.
    Request_Q_BlackAdd(mira);
    Run();
    EXPECT_THAT(On(Friend), ElementsAre(greta, robin));
    EXPECT_THAT(On(Black), ElementsAre(mira));
    EXPECT_EQ(Ask(&Request_Q_Invite, mira), "One of you has blocked the other.");
    Request_Q_BlackDel(mira);
    Request_Q_FriendDel(robin);
    Run();
    EXPECT_THAT(On(Friend), ElementsAre(greta));
    EXPECT_THAT(On(Black), IsEmpty());

    Request_Q_Unsubscribe();
    Do("invite 900001");
    Run();
    EXPECT_THAT(On(InviteRecv), Not(Contains(robin))) << "nobody listens";
    EXPECT_EQ(Ask(&Request_Q_BlackAdd, captainJo), "Blocked.");
    // The refusal is used up by the next question, the one about Greta. The one about Mira goes
    // through.
    Do("refuse Q_BlackAdd 3007008");
    Request_Q_BlackAdd(greta);
    Request_Q_BlackAdd(mira);
    Run();
    EXPECT_THAT(On(Black), ElementsAre(captainJo, mira)) << "what the player does is known all the same";
    Request_Q_BlackDel(captainJo);
    Do("silent Q_BlackAdd");
    // Two questions are open and one answer comes. It has to be matched with Robin and not with
    // Captain Jo, who was asked about first.
    Request_Q_BlackAdd(captainJo);
    Request_Q_BlackAdd(robin);
    Run();
    EXPECT_THAT(On(Black), ElementsAre(mira, robin)) << "the first question got lost";
}

/// After a login the list holds numbers alone, and Greta has no village.
TEST_F(FriendsOffline, AreVisitedOnceTheirCardsAreThere) {
    // A mark: a visit writes the village's number here, so as long as it is 7 nobody has gone
    // anywhere.
    CacheLoginData::set_village_id(7);
    // The plus sign makes the lambda a plain function pointer, which Ask takes. The player's
    // number is ignored, since the guide chooses the friend itself.
    const auto visit = +[](std::uint32_t) { PlayerGuideManager::GuideToFriendFarm(); };
    EXPECT_EQ(Ask(visit, 0), "You have no friend to visit yet. Look who has invited you.");
    EXPECT_EQ(CacheLoginData::village_id(), 7);

    Befriend(mira);
    // Puts the bare number in place of the entry with its card. The question for the card then
    // gets lost, so the first try ends in a message and the second one gets to the village mira +
    // 1.
    Friends().SetSocialUIDs(Friend, {mira});
    Do("silent Q_Generic");
    EXPECT_EQ(Ask(visit, 0), "");
    Run(100);  // until the screen is free again
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("That didn't work. Look again."));
    EXPECT_EQ(CacheLoginData::village_id(), 7);
    EXPECT_EQ(Ask(visit, 0), "");
    Run();
    EXPECT_EQ(CacheLoginData::village_id(), static_cast<std::int32_t>(mira + 1));
    // The cache isn't part of the fixture, so the test clears what it has put there.
    CacheLoginData::DelNCacheData();
}

TEST_F(FriendsOffline, GiveEachOtherStrength) {
    auto& gifts = PlayerData::Of<ActionPtGifts>();
    Befriend(mira);
    Request_Q_ActionPtGiftInfo();
    Run();
    ASSERT_TRUE(gifts.CheckHasSentPtForMe(mira)) << "friends begin";
    const std::int32_t before = PlayerData::Of<ActionPoints>().ActionPt();
    // Two taps may bring 5 points once, not 10, and the second mustn't earn a complaint about a
    // friend who is one.
    for (int tap = 0; tap < 2; ++tap)  // the second one before the answer
        Request_Q_ActionPtGiftTake(mira);
    Run(3);
    EXPECT_THAT(Seen<UIPromptMessage>(), Not(Contains("This player isn't your friend.")));
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), before + 5);
    EXPECT_FALSE(gifts.CheckHasSentPtForMe(mira));

    const std::uint32_t fun = profile.data.PlayPoint;
    EXPECT_EQ(Ask(&Request_Q_ActionPtGiftSend, robin), "This player isn't your friend.");
    Request_Q_ActionPtGiftSend(mira);
    Run();
    EXPECT_TRUE(gifts.CheckSentPtToFriend(mira));
    EXPECT_EQ(profile.data.PlayPoint, fun + 1);
    EXPECT_EQ(Ask(&Request_Q_ActionPtGiftSend, mira), "You have given them some today.");
}

TEST_F(FriendsOffline, AreInTheRankingsWithThePlayer) {
    // Fetches the player's own decoration points first, so there is a score above 0 before the
    // Decorate ranking is asked for.
    Request_Q_GetDecorativePoint();
    Run();
    EXPECT_GT(profile.data.DecorativePoint, 0u);
    for (const eRankType type :
         {eRankType::PlayerLv, eRankType::Decorate, eRankType::LikePush, eRankType::PlayPoint}) {
        Request_Q_QueryRank(type, 1, 100, true);
        Run();
        const auto& rows = Rankings().GetRankData(type);
        EXPECT_GT(rows.size(), 80u);
        // Sorted from high to low, with equal neighbours allowed.
        EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(), &RankData::RankScore)) << TextOf(type);
        EXPECT_TRUE(Rankings().GetRankDataByID(type, profile.PlayerId())) << TextOf(type);
        EXPECT_GT(rows.front().RankScore, 0u) << TextOf(type);
        EXPECT_FALSE(rows.front().PlayerName.empty());
    }
    // A better place is a smaller index, so after the experience it has to be less than this one.
    const std::int32_t before = Rankings().GetRankIndexByID(eRankType::PlayerLv, profile.PlayerId());
    Do("addexp 3000");
    Request_Q_QueryRank(eRankType::PlayerLv, 1, 100, true);
    Run();
    EXPECT_LT(Rankings().GetRankIndexByID(eRankType::PlayerLv, profile.PlayerId()), before);

    Request_Q_PlayerHint(robin);
    Run();
    EXPECT_EQ(
        PlayerData::Of<PlayerHints>().GetPlayerHintNumByType(robin, Protocol::ePlayerHintType::HelpOrder),
        3u);
}

}  // namespace
