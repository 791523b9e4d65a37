// The friends' window, likes, leaderboards and profiles, with the people of the game library.

#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "farm/FarmInteractService.h"
#include "farm/UIFarmInteract.h"
#include "player/CacheLoginData.h"
#include "player/OfflineWindows.h"
#include "player/cards/FriendshipRequests.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/PlayerLikes.h"
#include "social/cards/UILikePage.h"
#include "social/cards/UIOtherInfo.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriend.h"
#include "social/friends/UIFriendItems.h"
#include "social/ranking/RankManager.h"
#include "social/ranking/UIRank.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using enum eFriendPageType;

// Pepper's invitation is already waiting when a test begins, and many tests start from it.
constexpr std::uint32_t robin = 900001, mira = 900101, pepper = 900103;

class FriendWindow : public OfflineWindows {
protected:
    // The cards and the login flag belong to objects that outlive the window, so they are set back
    // before it opens.
    FriendWindow() {
        Friends().CloseSocialLoginFlag();
        MeishiManager::Instance().Reset();
        UIManager::OpenUI<UIFriend>();
        Run(20);
    }
    static void Turn(eFriendPageType page) {
        // The value of the page is used as the place of its toggle, so the enum and the toggles
        // must have the same order.
        In<UIFriend>().GetAllBelow<Toggle>(true).at(static_cast<std::size_t>(page))->SetValue(true);
        Run();
    }
    /// The row that shows a player.
    static UIFriendBaseItem* RowOf(std::uint32_t player) {
        // Gives null for a player without a row on the open page. That is how tests ask whether
        // somebody is listed.
        for (auto* row : In<UIFriend>().GetAllBelow<UIFriendBaseItem>())
            if (row->TargetID() == player) return row;
        return nullptr;
    }
    /// What can be done with a player: the buttons beside the row.
    static Texts ActionsFor(std::uint32_t player) {
        // The row must be there. Some tests call this just to open the buttons and don't look at
        // the result.
        PointerEvent tap;
        RowOf(player)->Click(tap);
        Run(2);
        return Look::TextsOf(*In<UIFriend>().FindDeep("FriendActionObj"));
    }
};

TEST_F(FriendWindow, HasTheButtonsThatFitThePage) {
    EXPECT_EQ(Says<UIFriend>("FriendCountMsg"), "0/50") << "who isn't a player doesn't count";
    // The made-up neighbour has a row, though the count above leaves them out, and can only be
    // visited.
    EXPECT_THAT(ActionsFor(MeishiData::NPC_FAKE_PLAYERID), ElementsAre("Visit"));
    ZORProtocol::Request_Q_Subscribe();
    Run(20);
    // The buttons were opened before the lists came, and the new lists must not close them.
    // Turning the page does.
    EXPECT_THAT(Seen<UIFriend>(), Contains("Visit")) << "whoever taps before the lists have come";
    Turn(InviteRecv);
    EXPECT_THAT(Seen<UIFriend>(), Not(Contains("Visit")));
    EXPECT_EQ(Says<UIFriend>("InviteRecvCountMsg"), "1/50");
    EXPECT_THAT(ActionsFor(pepper), ElementsAre("Block them", "Visit"));
    Press<UIFriend>("Accept");
    EXPECT_THAT(Seen<UIFriend>(), Contains(HasSubstr("No invitations today")));
    Turn(Friend);
    // Accepting moves Pepper from one list to the other, and the friends' page then offers "Part
    // ways" as well.
    EXPECT_EQ(Says<UIFriend>("FriendCountMsg"), "1/50");
    EXPECT_THAT(ActionsFor(pepper), ElementsAre("Part ways", "Block them", "Visit"));
    Press<UIFriend>("Part ways");
    EXPECT_THAT(Seen<UIHint>(), Contains("End your friendship with Pepper?"));

    // It was confirmed before, and the answer comes only now.
    const auto answerLate = [this](void (*confirmed)(std::uint32_t)) {
        confirmed(pepper);
        Run(20);
        TakeLog();
        Press<UIHint>("OK");
        Run();
        EXPECT_THAT(TakeLog(), Not(Contains(HasSubstr("Net Error"))));
    };
    answerLate(&ZORProtocol::Request_Q_FriendDel);
    // Pepper is no friend any more, so a new invitation is needed to have a row that can be
    // blocked.
    Do("invite 900103");
    Turn(InviteRecv);
    Run(20);
    ActionsFor(pepper);
    Press<UIFriend>("Block them");
    answerLate(&ZORProtocol::Request_Q_BlackAdd);
}

TEST_F(FriendWindow, TellsHowManyGiftsAreLeftAlsoAfterAnotherPage) {
    EXPECT_EQ(Says<UIFriend>("SendPtGiftCount"), "5/5");
    Turn(InviteRecv);
    // The gift is booked while the friends' page is hidden, so the page has to read the count
    // again when it is turned to.
    PlayerData::Of<ActionPtGifts>().AddSentGift(mira);
    Turn(Friend);
    EXPECT_EQ(Says<UIFriend>("SendPtGiftCount"), "4/5");
}

TEST_F(FriendWindow, SaysThatAPageIsEmptyOnceItIsKnown) {
    UIManager::CloseUI<UIFriend>();
    // Setting the time to 0 makes the guests be asked for anew. It has to happen before the window
    // opens.
    Friends().ResetVisitorTime = 0;
    UIManager::OpenUI<UIFriend>();
    for (const eFriendPageType page : {InviteSend, InviteRecv, Black, Visitor}) {
        // The toggle is set directly because Turn would run frames, and the answers could come.
        // Here no page knows its list yet, so none may claim to be empty.
        In<UIFriend>().GetAllBelow<Toggle>(true).at(static_cast<std::size_t>(page))->SetValue(true);
        for (const std::string& text : Seen<UIFriend>())
            EXPECT_THAT(text, Not(testing::AnyOf(HasSubstr("Nobody"), HasSubstr("No invitations"))));
    }
    // Visitor was the last page chosen, so it is the one that tells it is empty after the answers.
    Run(20);
    EXPECT_THAT(Seen<UIFriend>(), Contains(HasSubstr("Nobody has come by yet")));
}

TEST_F(FriendWindow, CardsThatDontComeAreAskedForAgain) {
    // One question for cards gets no answer, so Pepper has no row at first. The long run below
    // leaves time to ask again.
    Do("silent Q_Generic");
    Turn(InviteRecv);
    EXPECT_FALSE(RowOf(pepper));
    Run(120);
    EXPECT_TRUE(RowOf(pepper));
}

TEST_F(FriendWindow, GuestsComeToTheirOpenPage) {
    Turn(Visitor);
    EXPECT_THAT(Seen<UIFriend>(), Contains(HasSubstr("Nobody has come by yet")));
    // The server sends this list unasked, while the page for it is open.
    Tell(8623, Protocol::Outer::Village::A_VillageVisitorList{.VisitorDatas = {{{robin, 1}}}});
    Run();
    EXPECT_TRUE(RowOf(robin));
    EXPECT_THAT(Seen<UIFriend>(), Not(Contains(HasSubstr("Nobody has come by yet"))));
}

TEST_F(FriendWindow, ATapBesideTheButtonsClosesThemAndGoesThrough) {
    // The touch goes through the input and not to a button's click, so whatever lies on top at
    // that point gets it first.
    const auto touch = [](const Object& node) {
        for (const bool pressed : {true, false}) {
            Input::PlayPointer(0, node.Rect()->ScreenRect().Center(), pressed);
            Run(2);
        }
        Run();
    };
    Turn(InviteRecv);
    ActionsFor(pepper);
    // The first toggle belongs to the friends' page. That its count is shown proves that the same
    // touch which closed the buttons also turned the page.
    touch(*In<UIFriend>().GetAllBelow<Toggle>().front()->object);
    EXPECT_TRUE(In<UIFriend>().FindDeep("FriendCountMsg")->IsShown());
    EXPECT_FALSE(In<UIFriend>().FindDeep("FriendActionObj")->IsShown());
    EXPECT_FALSE(In<UIFriend>().FindDeep("MaskObj")->IsShown());
}

TEST_F(FriendWindow, AQuestionIsAboutWhomItWasAskedFor) {
    Turn(InviteRecv);
    ActionsFor(pepper);
    Press<UIFriend>("Block them");
    // Robin's invitation adds a row while the question about Pepper is open. A question that
    // remembered a place in the list could now block the wrong player.
    Do("invite 900001");  // the list changes behind the question
    Run();
    EXPECT_THAT(Seen<UIHint>(), Contains("Block Pepper?"));
    Press<UIHint>("OK");
    Run();
    EXPECT_TRUE(Friends().CheckTargetInBlack(pepper));
    EXPECT_TRUE(Friends().CheckTargetInRecv(robin));

    // Refused, the wish to invite is forgotten with the next question
    Turn(Black);
    // The next Q_BlackDel is refused, so Pepper stays blocked although "And invite" was pressed.
    Do("refuse Q_BlackDel 3008002");
    Press<UIFriend>("Unblock");
    EXPECT_THAT(Seen<UIHint>(), Contains("Unblock Pepper?"));
    Press<UIHint>("And invite");
    Run();
    EXPECT_TRUE(Friends().CheckTargetInBlack(pepper));
    Press<UIFriend>("Unblock");
    Press<UIHint>("Unblock");
    Run();
    // This time the plain "Unblock" was chosen. An invitation to Pepper now would be a leftover of
    // the refused try.
    EXPECT_FALSE(Friends().CheckTargetInBlack(pepper) || Friends().CheckTargetInSend(pepper));
    ZORProtocol::Request_Q_BlackAdd(pepper);
    Run(40);
    Press<UIFriend>("Unblock");
    Look::Press(In<UIHint>(), "And invite");
    // The window is closed right after the press. The invitation must go out all the same, so it
    // can't depend on the window being open.
    UIManager::CloseUI<UIFriend>();
    Run(3);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Invitation sent."));
}

TEST_F(FriendWindow, EverybodyWhoIsUnblockedForItIsInvited) {
    for (const std::uint32_t player : {robin, mira})
        ZORProtocol::Request_Q_BlackAdd(player);
    Run(40);
    Turn(Black);
    // Both players are unblocked without a frame in between, so two wishes to invite are open at
    // once and the second must not replace the first.
    for (const std::uint32_t player : {robin, mira}) {
        Look::Press(*RowOf(player)->object, "Unblock");
        Look::Press(In<UIHint>(), "And invite");
    }
    // This question about Mira is opened while her removal is on its way. When it is answered
    // below she is off the list, and no request may go out that the server would refuse.
    Look::Press(*RowOf(mira)->object, "Unblock");
    Run(20);
    EXPECT_TRUE(Friends().CheckTargetInSend(robin));
    EXPECT_TRUE(Friends().CheckTargetInSend(mira));
    Look::Press(In<UIHint>(), "Unblock");
    Run();
    EXPECT_THAT(Seen<UIPromptMessage>(), Not(Contains("This player isn't on your list.")));

    ZORProtocol::Request_Q_BlackAdd(pepper);
    Run(40);
    Do("silent Q_BlackDel");
    Look::Press(*RowOf(pepper)->object, "Unblock");
    Press<UIHint>("And invite");
    // The answer to Q_BlackDel was held back, and its success is told by hand without a change of
    // the list. The invitation that follows therefore meets a block that still stands.
    Tell(10622, Protocol::eErrorId::Success);
    Run();
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("One of you has blocked the other."))
        << "asked for before the list has changed";
}

TEST_F(FriendWindow, FindsPlayersByNumber) {
    const auto isLocked = [] { return In<UIFriend>().FindDeep("SearchCountMsg")->IsShown(); };
    // Going to another page and back begins the search page anew before each search.
    const auto find = [](const char* number) {
        Turn(Friend);
        Turn(InviteSend);
        In<UIFriend>().FindDeep("SearchInput")->Get<TextField>()->SetValue(number);
        Press<UIFriend>("Find");
    };
    find("900101");
    EXPECT_THAT(Seen<UIFriend>(), Contains("Mira"));
    EXPECT_TRUE(isLocked());
    Press<UIFriend>("Invite");
    find("900101");
    EXPECT_THAT(Seen<UIFriend>(), Contains("You have invited them already."));
    find(std::to_string(profile.PlayerId()).c_str());
    EXPECT_THAT(Seen<UIFriend>(), Not(Contains("Invite"))) << "oneself";
    find("900103");
    EXPECT_THAT(Seen<UIFriend>(), Contains("Accept")) << "they have asked first";
    // An empty number is answered at once and doesn't start the wait between searches.
    find("");
    EXPECT_FALSE(isLocked()) << "nobody was searched for";
    EXPECT_THAT(Seen<UIFriend>(), Contains("There is no such player."));
    find("77");
    Run(20);
    // The wait is still on after the first 20 and over after 20 more, which is why 40 are run
    // further down before searching again.
    EXPECT_TRUE(isLocked());
    Run(20);
    EXPECT_FALSE(isLocked());

    find("900103");
    Run(40);
    // Here the page isn't turned, so Pepper's result is still on show. It has to go when the next
    // search begins, or "Accept" would belong to a player who wasn't looked for.
    In<UIFriend>().FindDeep("SearchInput")->Get<TextField>()->SetValue("77");
    Press<UIFriend>("Find");
    EXPECT_THAT(Seen<UIFriend>(), Not(Contains("Accept"))) << "that was somebody else";
}

// Opens no window of its own, unlike FriendWindow; its tests open what they need.
class SocialWindows : public OfflineWindows {};

TEST_F(SocialWindows, ARefusedLikeIsTakenBack) {
    // Mira is liked first and the day moved on, so that she has a row whose button can be used
    // again.
    ZORProtocol::Q_LikePushPlayer(mira);
    Run();
    Do("day 1");
    ZORProtocol::Q_QueryLikePush();
    Run();
    UIManager::OpenUI<UILikePage>();
    Run(20);
    EXPECT_THAT(Seen<UILikePage>(), Contains("Mira"));
    // A missing row gives false as well. The ASSERT below makes sure that Mira has one, so the
    // later checks speak of the button.
    const auto canLike = [] {
        for (auto* row : In<UILikePage>().GetAllBelow<UILikePageItem>())
            if (row->PlayerID() == mira) return row->object->FindDeep("likeBtn")->IsShown();
        return false;
    };
    const auto like = [&] {
        // Presses the button in every row, Mira's among them.
        for (auto* row : In<UILikePage>().GetAllBelow<UILikePageItem>())
            row->object->FindDeep("likeBtn")->Get<Button>()->click();
    };
    ASSERT_TRUE(canLike());
    Do("refuse Q_LikePushPlayer 2701011");
    like();
    EXPECT_FALSE(canLike()) << "until the answer";
    Run();
    EXPECT_TRUE(canLike());
    // The refused like must not use up one of the ten.
    EXPECT_THAT(Says<UILikePage>("likeCount"), HasSubstr("0/10"));

    Object* village = Object::Create("village");
    village->Add<FarmInteractService>();
    Do("silent Q_LikePushPlayer");
    like();
    Run();
    EXPECT_FALSE(canLike());
    // The answer belonged to the lost connection and can't come any more, so the like has to be
    // free again once the game is ready.
    ZOREvent::Raise(OnConnectionLost{});
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_TRUE(canLike()) << "the answer got lost";
    village->Destroy();

    Do("silent Q_LikePushPlayer");
    like();
    Run();
    EXPECT_FALSE(canLike());
    Frame::Run(10, false);
    Run();
    EXPECT_TRUE(canLike()) << "no answer came";

    // The like itself is accepted here, but the record that would show it is held back.
    Do("silent Q_QueryLikePush");
    like();
    Run();
    // Changing the page and coming back fills the rows again from the old record. The button must
    // stay hidden, or Mira could be liked twice.
    In<UILikePage>().GetAllBelow<Toggle>().at(1)->SetValue(true);
    In<UILikePage>().GetAllBelow<Toggle>().at(0)->SetValue(true);
    EXPECT_FALSE(canLike()) << "the new record takes a while";
    ZORProtocol::Q_QueryLikePush();
    Run();
    EXPECT_FALSE(canLike());
    EXPECT_THAT(Says<UILikePage>("likeCount"), HasSubstr("1/10"));
    // Undoes the "day 1" from above.
    Do("day 0");
}

TEST_F(SocialWindows, ALikeThatComesMeanwhileShowsWhoseItIs) {
    UIManager::OpenUI<UILikePage>();
    Run(20);
    // The second page is open when the like arrives, and Robin's name has to be fetched before it
    // can be shown.
    In<UILikePage>().GetAllBelow<Toggle>().at(1)->SetValue(true);
    PlayerData::Of<PlayerLikes>().likePush.Def[0] = robin;
    ZOREvent::Raise(OnLikePushChanged{});
    Run(20);
    EXPECT_THAT(Seen<UILikePage>(), Contains("Robin"));
}

TEST_F(SocialWindows, AProfileShowsItsOwnTotals) {
    ZOREvent::Raise(RequestOtherInfo{{.PlayerId = mira, .PlayerLevel = 9}});
    Run(20);
    const std::string likes = Says<UIOtherInfo>("LikePushTotal");
    EXPECT_NE(likes, "");
    EXPECT_THAT(Seen<UIOtherInfo>(), Contains("No guild"));
    // The answer is about Robin while Mira's profile is open, so its 12345 must not be taken over.
    ZOREvent::Raise(OnGetTargetRankInfo{{.TargetId = robin, .LikePushNum = 12345}});
    EXPECT_EQ(Says<UIOtherInfo>("LikePushTotal"), likes);
    UIManager::CloseUI<UIOtherInfo>();
    // Without an answer for Robin the total has to be empty, since Mira's number is what the
    // window showed last.
    Do("refuse Q_QueryRankInfo 2201002");
    ZOREvent::Raise(RequestOtherInfo{{.PlayerId = robin}});
    Run(20);
    EXPECT_EQ(Says<UIOtherInfo>("LikePushTotal"), "") << "not those of the one before";
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("There is no such player."));
}

TEST_F(SocialWindows, WhatTheOldConnectionTookAlongIsAskedForAgain) {
    // The owner is static, so the old value is kept and put back at the end. The checks are
    // EXPECTs, which go on after a failure and so reach that line.
    const std::uint32_t home = std::exchange(CacheLoginData::VillageOwnerId, mira);
    // Each entry has the question that gets no answer, what asks it, and a test for whether the
    // answer is in.
    const std::tuple<std::string, void (*)(), bool (*)()> windows[] = {
        {"Q_QueryRank", [] { UIManager::OpenUI<UIRank>(); },
         [] { return testing::Value(Seen<UIRank>(), Contains("Old Tom")); }},
        {"Q_QueryTotalLikePushNum", [] { UIManager::OpenUI<UIFarmInteract>(); },
         [] { return !Says<UIFarmInteract>("likeNumberText").empty(); }},
        {"Q_QueryHelpActionNum", [] { Object::Create("village")->Add<FarmInteractService>(); },
         [] { return FarmInteractService::HelpNumber(Protocol::eHelpActionType::Collect) > 0; }},
    };
    for (const auto& [question, open, isThere] : windows) {
        Do("silent " + question);
        open();
        Run(20);
        // Shows that the question was really lost, as otherwise the check after OnReadyGame would
        // prove nothing.
        EXPECT_FALSE(isThere()) << question;
        ZOREvent::Raise(OnReadyGame{});
        Run(20);
        EXPECT_TRUE(isThere()) << question;
    }
    // The last entry made the service on an object of its own, which no window takes away.
    FarmInteractService::instance->object->Destroy();
    CacheLoginData::VillageOwnerId = home;
}

TEST_F(SocialWindows, ALeaderboardEndsWithThePlayersPlace) {
    // Answers are slowed down so that the first list arrives after the fourth toggle was chosen.
    // It must not overwrite the player's row of that board.
    Do("slow 1");
    UIManager::OpenUI<UIRank>();
    Run(3);
    In<UIRank>().GetAllBelow<Toggle>().at(3)->SetValue(true);  // before the first list has come
    Run(30);
    Do("slow 0");
    EXPECT_EQ(In<UIRank>().FindDeep("RankMine")->FindDeep("Level")->Get<Text>()->GetText(),
              std::to_string(profile.data.Level));
    UIManager::CloseUI<UIRank>();

    UIManager::OpenUI<UIRank>();
    Run(20);
    EXPECT_EQ(Says<UIRank>("TitleName"), "Levels");
    // Places count from 0 here and from 1 on the screen, hence the + 1 below.
    const std::int32_t place = Rankings().GetRankIndexByID(eRankType::PlayerLv, profile.PlayerId());
    EXPECT_EQ(Says<UIRank>("RankText"), "1");
    EXPECT_EQ(In<UIRank>().FindDeep("RankMine")->FindDeep("RankText")->Get<Text>()->GetText(),
              std::to_string(place + 1));
    // The reference is kept over both rises in level, so the row has to be updated in place.
    const Object& own = *In<UIRank>().FindDeep("RankMine");
    Do("addexp 800");
    Run();
    EXPECT_EQ(own.FindDeep("Score")->Get<Text>()->GetText(), std::to_string(profile.data.Level));
    In<UIRank>().GetAllBelow<Toggle>().at(3)->SetValue(true);
    Press<UIRank>("?");
    EXPECT_THAT(Seen<UIRank>(), Contains("Play together to collect fun points."));
    Do("addexp 800");
    Run();
    // This board shows the level in "Level", while the board of levels has it in "Score". Both
    // have to follow when the player rises.
    EXPECT_EQ(own.FindDeep("Level")->Get<Text>()->GetText(), std::to_string(profile.data.Level));
}

}  // namespace
