// Name cards, what is made of them, and the check before a visit: the messages alone, then the game library.

#include "engine/assets/Assets.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/CacheLoginData.h"
#include "player/OfflineWindows.h"
#include "player/PlayerTest.h"
#include "player/VillageVisit.h"
#include "player/cards/MeishiData.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/MeishiRequests.h"
#include "player/ranking/RankData.h"
#include "player/ranking/RankItem.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/SocialRecords.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"

namespace {

using namespace Protocol::Outer;
using Meishi::MeishiGeneric;
using Protocol::eErrorId;
using Protocol::PktVariableHeader;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Purposes that no feature has.
constexpr eMeishiGenericType lists{90}, firsts{91}, others{92}, unknown{93};

// One call of a receiver: the purpose it was called for and the ids of the cards it was given. The
// defaulted comparison lets ElementsAre compare whole entries.
struct Taken {
    eMeishiGenericType type;
    std::vector<std::uint32_t> players;
    bool operator==(const Taken&) const = default;
};
// This stands outside the fixture because the receivers below are plain function pointers, which
// can't capture a test object. The constructor of Cards has to clear it, or a test would see the
// calls of the one before.
std::vector<Taken> taken;

// Ids keep the order of the cards, and an empty card shows up as 0 instead of being left out.
std::vector<std::uint32_t> PlayersOf(const MeishiReceiver::Cards& cards) {
    std::vector<std::uint32_t> players;
    for (const MeishiGeneric& card : cards)
        players.push_back(card.PlayerId);
    return players;
}

// The two forms of receiver. The first serves one purpose and is given the whole list. The second
// serves two purposes and is given a single card together with the purpose, so that it can tell
// them apart. They are built before the tests run, and the plus sign turns each lambda into a
// function pointer.
const MeishiReceiver receivers[] = {
    {lists,
     +[](const MeishiReceiver::Cards& cards) {
         taken.push_back({lists, PlayersOf(cards)});
     }},
    {firsts, others,
     +[](eMeishiGenericType type, const MeishiGeneric& card) {
         taken.push_back({type, {card.PlayerId}});
     }},
};

/// Cards as the server would send them.
template <class... Cards>
void Answer(eMeishiGenericType type, eErrorId result, const Cards&... cards) {
    // The purpose travels in the answer between the result and the header, and it alone decides
    // who gets the cards.
    const auto bytes = ZORProtocol::Bytes(result, type, PktVariableHeader{1, sizeof...(cards)}, cards...);
    MessageTable::Dispatch(static_cast<std::int32_t>(Meishi::ePacketId::A_Generic), bytes.data());
}

class Cards : public PlayerTest {
protected:
    // The manager and its cache are shared by all tests, so they are reset before anything is
    // listened to.
    Cards() {
        taken.clear();
        MeishiManager::Instance().Reset();
        ZOREvent::Register<OnGetMeishi>(
            this, [this](const OnGetMeishi& got) { came.push_back(got.Meishi.PlayerId); });
    }
    std::vector<std::uint32_t> came;
};

// Five answers give four calls. A list receiver is called even with an empty list, as it may have
// rows to clear, and it gets the empty card as well. A receiver of single cards gets the first one
// and is not called when there is none. None of these purposes raises OnGetMeishi.
TEST_F(Cards, GoToWhoeverTakesThatPurpose) {
    const MeishiGeneric ann{.PlayerId = 5}, bob{.PlayerId = 6}, nobody;
    Answer(lists, eErrorId::Success, ann, bob, nobody);
    Answer(firsts, eErrorId::Success, ann, bob);
    Answer(others, eErrorId::Success, bob);
    Answer(firsts, eErrorId::Success);
    Answer(lists, eErrorId::Success);
    EXPECT_THAT(taken, ElementsAre(Taken{lists, {5, 6, 0}}, Taken{firsts, {5}}, Taken{others, {6}},
                                   Taken{lists, {}}));
    EXPECT_THAT(came, IsEmpty());

    taken.clear();
    // A refused answer reaches no receiver, although it carries a card.
    Answer(lists, eErrorId::Meishi_Lock, ann);
    TakeLog();
    // A purpose without a receiver is logged and its cards are dropped. The log shows the bare
    // number 93 where the value has no name, and the name where there is one.
    Answer(unknown, eErrorId::Success, ann);
    Answer(eMeishiGenericType::None, eErrorId::Success, ann);
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("例外的類型：93"), HasSubstr("例外的類型：None")));
    EXPECT_THAT(taken, IsEmpty());
    // A purpose can have one receiver only, so a second one for lists throws as it is built.
    EXPECT_THROW(MeishiReceiver(
                     lists, +[](const MeishiReceiver::Cards&) {}),
                 std::logic_error);

    // GetMeishi is the purpose that fills the cache. Empty cards are skipped, so three cards raise
    // one event. Player 5 came earlier under other purposes and is still not cached, and a lookup
    // that finds nothing returns a card with PlayerId 0.
    Answer(eMeishiGenericType::GetMeishi, eErrorId::Success, nobody, bob, nobody);
    EXPECT_THAT(came, ElementsAre(6));
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(6).PlayerId, 6u);
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(5).PlayerId, 0u);
}

// Here requests really go out and are answered, so the results show up only after Run(). The
// counter came adds up both card events, whichever kind of request caused them.
class OwnCards : public OfflineWindows {
protected:
    static constexpr std::uint32_t neighbour = 900001, nobody = 900111;

    OwnCards() {
        MeishiManager::Instance().Reset();
        ZOREvent::Register<OnGetMeishi>(this, [this](const auto&) { ++came; });
        ZOREvent::Register<OnGetHelpPlayerMeishiSuccess>(this, [this](const auto&) { ++came; });
    }
    // Time passes in frames of one second instead of one long frame, so work that is done at
    // intervals gets its turn each time. A fraction is rounded up to a whole frame.
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 1)
            Frame::Run(1, false);
    }

    int came = 0;
};

TEST_F(OwnCards, AreAskedForTenAtATimeAndKeptForSomeMinutes) {
    // Eleven ids are one more than fit into a single request. They are all the same player, and
    // still eleven cards come back: repeated ids are not merged.
    std::vector<std::uint32_t> players(11, neighbour);
    SendServerToGetGeneric(eMeishiGenericType::GetMeishi, players);
    Run();
    EXPECT_EQ(came, 11);
    // Neither a request without a purpose nor one without players brings a card. The count goes
    // from 11 to 12 through the social request alone.
    SendServerToGetGeneric(eMeishiGenericType::None, players);
    SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {});
    SendServerToGetSocial(eMeishiSocialType::OrderHelp, {neighbour});
    Run();
    EXPECT_EQ(came, 12);

    EXPECT_TRUE(CardOf(neighbour));
    // Asking for a card that is not cached returns nothing at once but sends for it, so the same
    // call succeeds after Run() and the count rises to 13. The neighbour's card was cached already
    // and cost no request.
    EXPECT_FALSE(CardOf(profile.PlayerId()));
    Run();
    EXPECT_TRUE(CardOf(profile.PlayerId()));
    EXPECT_EQ(came, 13);

    auto& cards = MeishiManager::Instance();
    // A new profile picture changes a card that is in the cache but never creates one, so nobody
    // still has no card afterwards.
    cards.UpdateMeishiCacheProfile(neighbour, 5);
    cards.UpdateMeishiCacheProfile(nobody, 5);
    EXPECT_EQ(cards.GetMeishiInCache(neighbour).PKeyProfile, 5);
    EXPECT_EQ(cards.GetMeishiInCache(nobody).PlayerId, 0u);
    // The cache looks for old cards at intervals, not when a card is read. After 130 seconds it
    // has looked twice and kept this one. The jump to the next day makes the card old at once, but
    // it stays readable until the next look, which the 62 seconds that follow are long enough to
    // include.
    Pass(130);
    EXPECT_EQ(cards.GetMeishiInCache(neighbour).PlayerId, neighbour) << "two looks, and it is still young";
    Do("day 1");
    EXPECT_EQ(cards.GetMeishiInCache(neighbour).PlayerId, neighbour) << "nobody has looked yet";
    Pass(62);
    EXPECT_EQ(cards.GetMeishiInCache(neighbour).PlayerId, 0u);
    // The day is put back so that the jump doesn't outlast the test.
    Do("day 0");
}

// The time of a visit and the time last online share one field. UpdateVisitorData fills in the
// card but leaves the 4 set before it, while UpdateMeishiData overwrites it with the card's 10.
TEST_F(OwnCards, FillLists) {
    MeishiData friendly(7);
    MeishiGeneric card{.PlayerId = 7, .VillageId = 8, .PlayerLevel = 9, .PKeyProfile = 3, .LastOnline = 10};
    card.RoleName = "Ann";
    friendly.UpdateVisitorTime(4);
    friendly.UpdateVisitorData(card);
    EXPECT_EQ(friendly.LastOnline, 4u);
    friendly.UpdateMeishiData(card);
    EXPECT_EQ(friendly.LastOnline, 10u);
    EXPECT_EQ(friendly.ProfileIcon, "Icon/profile_theo");
    EXPECT_EQ(friendly.RoleName, "Ann");
    EXPECT_TRUE(friendly.DetailFlag);

    // Until a card arrives, a ranking row shows the player's id as the name and the traveller as
    // the picture.
    RankData row(Rank::sRankData{7, 250});
    EXPECT_EQ(row.PlayerName, "7");
    EXPECT_EQ(row.MainIconString, "Icon/profile_traveller");
    row.UpdateRankPlayerDetail(card);
    EXPECT_EQ(row.MainIconString, "Icon/profile_theo");
    // A card without a profile picture is treated differently by the two: the ranking row keeps
    // the picture it had, and the friend's entry goes back to the traveller.
    card.PKeyProfile = 0;
    row.UpdateRankPlayerDetail(card);
    friendly.UpdateMeishiData(card);
    EXPECT_EQ(row.MainIconString, "Icon/profile_theo") << "it keeps the one it has";
    EXPECT_EQ(friendly.ProfileIcon, "Icon/profile_traveller");
}

TEST_F(OwnCards, ShowTheRowsOfARanking) {
    Object* made = nullptr;
    // The widget is handed over through the callback and is there only after Run(), so the pointer
    // is checked before the lambdas below use it.
    Assets::Instantiate("widgets/RankPlayerItem", nullptr, {this, [&](Object* node) { made = node; }});
    Run();
    ASSERT_TRUE(made);
    auto& item = *made->Get<RankPlayerItem>();
    // Several children share the name TopRankImgs, so they are counted by hand instead of being
    // looked up by name.
    const auto medals = [&] {
        int shown = 0;
        for (const Object* node : made->Children())
            if (node->Name() == "TopRankImgs" && node->IsShownItself()) ++shown;
        return shown;
    };
    const auto isWhite = [&](std::string_view node) {
        return made->FindDeep(node)->Get<Text>()->GetColor() == Color(1, 1, 1, 1);
    };

    // Ranks count from 0 in the data and from 1 on screen: rank 2 is shown as 3 and has a medal,
    // rank 3 is shown as 4 and has none. An empty fifth value adds no text, while "Table" appears
    // between name and score. The tag in the name comes through as it was typed.
    item.UpdateRankData(2, {profile.PlayerId(), 250, 4, "<b>Ann", "", "Icon/profile_theo"});
    EXPECT_THAT(Look::TextsOf(*made), ElementsAre("3", "4", "<b>Ann", "250"));
    EXPECT_EQ(medals(), 1);
    EXPECT_TRUE(isWhite("RankText") && isWhite("PlayerName"));
    EXPECT_TRUE(made->FindDeep("SelfImgObj")->IsShownItself());

    item.UpdateRankData(3, {7, 250, 4, "Bob", "Table", ""});
    EXPECT_THAT(Look::TextsOf(*made), ElementsAre("4", "4", "Bob", "Table", "250"));
    EXPECT_EQ(medals(), 0);
    EXPECT_FALSE(isWhite("RankText") || isWhite("PlayerName"));
    EXPECT_FALSE(made->FindDeep("SelfImgObj")->IsShownItself());
    made->Destroy();
}

/// The player on the way to others, whose answers a test may give.
class Visit : public VillageTest {
protected:
    // The badger refuses visitors and the neighbour doesn't. A village has an id of its own, apart
    // from its owner's, and both are passed to the check.
    static constexpr std::uint32_t neighbour = 900001, neighboursVillage = 900002, badger = 900111;

    struct Look : ShownWindows {
        using ShownWindows::TextsOf;
    };

    Visit() {
        ZOREvent::Register<OnEnterVilliageOtherProcess>(this, [this](const auto&) { ++entered; });
    }
    /// Whether the player is on their way now.
    bool Leads(eErrorId result) {
        // The counter is compared before and after because the answer is handled within Dispatch,
        // with no frame in between. Only a departure caused by this very answer counts.
        const int before = entered;
        const auto bytes = ZORProtocol::Bytes(Social::A_CheckBlack{result});
        MessageTable::Dispatch(10628, bytes.data());
        return entered > before;
    }

    int entered = 0;
};

TEST_F(Visit, BeginsWhenTheOwnerHasNothingAgainstIt) {
    Begin();
    Arrive();
    CheckBeforeEnterVillage(badger, 5);
    // The refusal arrives some frames later, so the test waits for the dialog first. Only then
    // does it mean something that nobody has left and the player is still in their own village.
    EXPECT_TRUE(Until([] {
        return testing::Value(Look::TextsOf<UIPromptMessage>(),
                              Contains("This player doesn't want visitors."));
    }));
    EXPECT_EQ(entered, 0);
    EXPECT_TRUE(CacheLoginData::IsSelfVillage());

    CheckBeforeEnterVillage(neighbour, neighboursVillage);
    ASSERT_TRUE(Until([&] { return entered == 1; }));
    Arrive();
    EXPECT_EQ(CacheLoginData::VillageOwnerId, neighbour);
}

// An answer leads somewhere only while a check is waiting for it. A wait of eleven seconds, a
// change of state or a lost connection each end the check, and a late Success then does nothing.
TEST_F(Visit, GoesWhereThePlayerWantedLast) {
    // The owner is the badger every time, so where the player ends up can depend only on the
    // village id.
    const auto check = [](std::uint32_t village) { CheckBeforeEnterVillage(badger, village); };
    using enum eErrorId;
    EXPECT_FALSE(Leads(Success)) << "nobody has asked";
    check(5);
    Frame::Run(11, false);
    EXPECT_FALSE(Leads(Success)) << "too late";
    check(5);
    StateManager::ChangeState<StateEmpty>();
    EXPECT_FALSE(Leads(Success)) << "the player has gone elsewhere";
    check(5);
    ZOREvent::Raise(OnConnectionLost{});
    // Two checks are made in a row and the second replaces the goal of the first. The first answer
    // belongs to village 5 and leads nowhere, the next one leads to the neighbour's village. Its
    // result is an error other than a refusal by the owner, which is no reason to stay.
    check(5);
    check(neighboursVillage);
    EXPECT_FALSE(Leads(Success)) << "the other one's check is still out";
    EXPECT_TRUE(Leads(SocialSubscribe_Failed)) << "the village itself has the last word";
    Arrive();
    EXPECT_EQ(CacheLoginData::VillageOwnerId, neighbour);
}

}  // namespace
