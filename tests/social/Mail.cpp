// Letters: the messages alone, the words that the maker's web service has, then the mailbox with the game
// library.

#include <numeric>

#include "account/sdk/BraskData.h"
#include "engine/system/Settings.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "native/Read.h"
#include "player/OfflineWindows.h"
#include "player/PlayerTest.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/PacketIds.h"
#include "services/AccountService.h"
#include "session/TimeComponent.h"
#include "social/mail/GmMailTexts.h"
#include "social/mail/MailNativeManager.h"
#include "social/mail/MailRequests.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/UIMail.h"
#include "social/mail/UIMailScrollItem.h"
#include "social/mail/WebServiceManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer::Mail;
using enum Protocol::eMailAttachType;
using Packet = Protocol::Outer::Mail::ePacketId;
using Protocol::eErrorId;
using Protocol::eItemType;
using Protocol::eMailType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Ids = std::vector<std::uint64_t>;

// Works off the waiting changes first, so the answer fits the letters as they are at this moment
// and not as they were a frame ago.
bool HasBadge() {
    RedPointManager::Instance()->ProcessChangedRedPoints();
    return RedPointDrawerSub::GetStatusForCall(DrawerSubType::Mail);
}

// Writes three kinds of events into one log, in the order in which they come, so a test can check
// both what was said and what came first. Receive plays answers and notices, Bring plays the
// bodies of letters. Heard hands the log over and leaves it empty for the next step.
class MailMessages : public PlayerTest {
protected:
    MailMessages() {
        MessageTable::BeginConnection();
        ZOREvent::Register<OnUpdateMail>(
            this, [this](const OnUpdateMail& update) { heard.push_back(TextOf(update.updateType)); });
        ZOREvent::Register<OnGetMailProcess>(
            this, [this](const OnGetMailProcess&) { heard.emplace_back("words"); });
        ZOREvent::Register<OnShowReceiveMail>(this, [this](const OnShowReceiveMail& received) {
            // The number comes from the event's own list, so a test sees how many letters were
            // reported and not just that some were.
            heard.push_back(fmt::format("{} taken", received.Mails.size()));
        });
    }
    static sPlayerMailHead Head(std::uint64_t id, sMailHead head = {}) {
        // Left at 0, the end is set a minute ahead, so a plain letter is valid during its test.
        // One that should have expired needs another number, such as 1.
        if (head.ExpiredTime == 0) head.ExpiredTime = TimeComponent::GetServerTime() + 60'000;
        return {9, id, head};
    }
    static sPlayerMailHead WithPresents(std::uint64_t id) { return Head(id, {.HasAttach = true}); }
    template <class... T>
    static void Receive(Packet number, const T&... values) {
        const auto bytes = ZORProtocol::Bytes(values...);
        MessageTable::Dispatch(static_cast<std::int32_t>(number), bytes.data());
    }
    /// Part of a list, as the library hands it over.
    static void Bring(std::uint64_t id, const std::array<sMailAttach, 4>& presents, bool isLast = true,
                      eErrorId result = eErrorId::Success) {
        // Packs one body with its four places for presents. The view points into these bytes,
        // which last until the call is over. With isLast false the request stays open, and the
        // letters count as incomplete until its end has come.
        const auto bytes = ZORProtocol::Bytes(sPlayerMailBody{9, id, {.Attach = presents}});
        MailNativeManager::_instance()->AddMailBodyList({result, {bytes.data(), 1}, isLast});
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    PlayerMail& letters = Letters();
    std::vector<std::string> heard;
};

TEST_F(MailMessages, ALetterKnowsHowLongItLastsAndWhoWrites) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // A letter that ends at this very moment has expired already. The next one has 7,200,000
    // milliseconds left, which is two hours.
    EXPECT_EQ(MailData(Head(1, {.ExpiredTime = now})).GetExpiredTime(), "Expired");
    EXPECT_THAT(MailData(Head(1, {.ExpiredTime = now + 7'200'000})).GetExpiredTime(),
                testing::StartsWith("Time left: "));
    EXPECT_EQ(MailData(Head(1, {.MailType = eMailType::GM})).GetSender(), "Support");
    // A type without a sender of its own gets the text for an unknown sender, not an empty one.
    EXPECT_EQ(MailData(Head(1, {.MailType = eMailType{4}})).GetSender(), "未知的寄件者");

    MailData mail(Head(1, {.PKeyMailTitle = 1900015, .MailType = eMailType::GM}));
    EXPECT_EQ(mail._title, "") << "the web service has it";
    // Two of the four places are filled, but four attachments are kept, so an index is the place
    // in the message. An empty place has the item 0, which callers have to tell from a real one.
    mail.UpdateBodyData({.PKeyMailContent = 1900015, .Attach = {{{Exp, 0, 5}, {Currency, 1, 2}}}});
    EXPECT_EQ(mail._content, "");
    ASSERT_EQ(mail._mailAttachs.size(), 4u);
    EXPECT_EQ(mail._mailAttachs[0].RewardType, eRewardType::PlayerExp);
    EXPECT_EQ(MailData::ItemOf(mail._mailAttachs[1]), Reward::DIAMOND_ITEM_PKEY);
    EXPECT_EQ(MailData::ItemOf(mail._mailAttachs[3]), 0);
}

TEST_F(MailMessages, NewLettersLightTheBadgeUntilTheyAreReadAndEmpty) {
    Receive(Packet::N_NewMailHead, WithPresents(7));
    // The same number comes again and is announced again, but what is known of the letter stays,
    // so it is still unread.
    Receive(Packet::N_NewMailHead, Head(7, {.IsRead = true}));
    EXPECT_THAT(Heard(), ElementsAre("NewMail", "NewMail"));
    EXPECT_FALSE(letters.GetMail(7)->_isRead) << "a known letter stays as it is";
    EXPECT_TRUE(HasBadge());
    // Reading isn't enough for the badge to go out, as the presents are still inside. It takes
    // both: read and emptied.
    letters.UpdateMailReadStatus(7);
    letters.UpdateRedPointStatus();
    EXPECT_TRUE(HasBadge());
    letters.UpdateMailGetRewardStatus(7);
    letters.UpdateRedPointStatus();
    EXPECT_FALSE(HasBadge());

    // The new list takes the place of the old one, so letter 7 isn't shown any more. Of the four
    // heads one has expired and one repeats number 2, which leaves 2 and 3. The expired one can
    // still be found by its number.
    letters.SettingMultMailHead({Head(1, {.ExpiredTime = 1}), Head(2), Head(2, {.IsRead = true}), Head(3)});
    EXPECT_THAT(Heard(), ElementsAre("NewMail")) << "an open mailbox shows those of the new login";
    EXPECT_EQ(letters.GetAllMail().size(), 2u);
    EXPECT_TRUE(letters.GetMail(1)) << "expired, it only is out of sight";
}

TEST_F(MailMessages, EachKindOfRequestWaitsForItsOwnAnswers) {
    // One more than fits into a request: 51 letters are split into 50 and 1, so two answers have
    // to come before the matter is closed. The letters 1 and 51 exist, one for each of the two
    // requests.
    Ids all(51);
    std::iota(all.begin(), all.end(), 1);
    letters.SettingMultMailHead({WithPresents(1), WithPresents(51)});
    Heard();
    letters.MultiMailBatchProcess({}, MailProsessType::DeleteMail);
    letters.MultiMailBatchProcess(all, MailProsessType::ReceiveMailAttach);
    EXPECT_EQ(letters.GetSendProtocolCount(MailProsessType::ReceiveMailAttach), 2);
    letters.MultiMailBatchProcess(all, MailProsessType::GetMailBody);
    letters.MultiMailBatchProcess(all, MailProsessType::ReadMail);

    A_MultiMail_Result first{.MailIDs = {1}}, second{.MailIDs = {51}};
    Receive(Packet::A_ReceiveMailAttach, first);
    Bring(1, {}, false);
    // Ends the first of the two requests for bodies. The second is still open, as is one for the
    // presents, so nothing is announced and the bodies aren't marked as complete.
    Bring(51, {});
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_FALSE(letters.GetMail(1)->_fullDataFlag);
    // A failure closes its request just as a success does. If it didn't, one bad letter would keep
    // the other fifty waiting.
    Bring(2, {}, true, eErrorId::Mail_ErrMailId);
    EXPECT_THAT(Heard(), ElementsAre("words")) << "also when some can't be had";
    EXPECT_TRUE(letters.GetMail(1)->_fullDataFlag && letters.GetMail(51)->_fullDataFlag);
    // Refuses every place of the second answer. What is reported as taken are the 50 of the first,
    // and letter 51 keeps its presents.
    second.ErrorIds.fill(eErrorId::Mail_NoAttach);
    Receive(Packet::A_ReceiveMailAttach, second);
    EXPECT_THAT(Heard(), ElementsAre("50 taken", "ReceiveItem"));
    EXPECT_TRUE(letters.GetMail(1)->_isReceived);
    EXPECT_FALSE(letters.GetMail(51)->_isReceived);

    letters.MultiMailBatchProcess({all.data(), 1}, MailProsessType::ReceiveMailAttach);
    // The request is answered, so its end is announced, but with nothing taken there is no list of
    // presents to show.
    Receive(Packet::A_ReceiveMailAttach, second);
    EXPECT_THAT(Heard(), ElementsAre("ReceiveItem")) << "nothing was taken";

    letters.MultiMailBatchProcess(all, MailProsessType::DeleteMail);
    // A new connection forgets the two deletions that were still open. Otherwise the one answer
    // below wouldn't be enough to close the matter, and "DeleteMail" wouldn't be heard.
    MessageTable::BeginConnection();
    letters.MultiMailBatchProcess({all.data(), 1}, MailProsessType::DeleteMail);
    Receive(Packet::A_DeleteMail, first);
    Receive(Packet::A_DeleteMail, second);  // that nobody has asked for
    EXPECT_THAT(Heard(), ElementsAre("DeleteMail"));
    EXPECT_FALSE(letters.GetMail(1));
    EXPECT_TRUE(letters.GetMail(51));
}

TEST_F(MailMessages, PresentsAreTakenAsFarAsThereIsRoom) {
    items.SetStorageSize(eItemType::Backpack, 2);
    items.SetStorageItems(eItemType::Backpack, {{wheat, 15}});
    letters.SettingMultMailHead({WithPresents(1), WithPresents(2), WithPresents(3), WithPresents(4),
                                 WithPresents(5), Head(6, {.ExpiredTime = 1, .HasAttach = true})});
    // Letter 5 is left out, so its contents stay unknown. Letter 6 is asked for, but it has
    // expired and mustn't be taken either.
    letters.MultiMailBatchProcess({{1, 2, 3, 4, 6}}, MailProsessType::GetMailBody);
    Bring(1, {{{Currency, 0, 9}, {Item, token, 70'000}, {Item, 15'009'999, 9}}}, false);
    Bring(2, {{{Item, wheat, 3}}}, false);
    Bring(3, {{{Item, wheat, 3}}}, false);  // one too many
    Bring(4, {{{Item, wheat, 1}}}, false);
    // The last body closes the request. Before that none of the five counts as known.
    Bring(6, {{{Item, wheat, 1}}});
    Ids taken;
    // Counts as if the presents were already in the backpack: 15 wheat and 3 from letter 2 make
    // 18, and 3 more would be 21, one above the room. Letter 4 with its single piece would fit,
    // but the search ends at letter 3. False says that something had to stay behind.
    EXPECT_FALSE(letters.GetOneClickMailAttachs(taken));
    EXPECT_THAT(taken, ElementsAre(1, 2)) << "in their order, up to the first that doesn't fit";
    EXPECT_TRUE(PlayerMail::checkAttachCanGet(*letters.GetMail(3))) << "alone it would";
    items.SetStorageSize(eItemType::Backpack, 3);
    // With a third place all 22 pieces fit. The list is filled anew and not continued, or 1 and 2
    // would stand in it twice.
    EXPECT_TRUE(letters.GetOneClickMailAttachs(taken));
    EXPECT_THAT(taken, ElementsAre(1, 2, 3, 4)) << "nobody knows yet what is in the fifth";
}

// Words of the maker's web service

class MakersLetters : public MailMessages {
protected:
    // Texts are kept under the game's number together with their own, so there has to be a game
    // before a text can be stored or found.
    MakersLetters() { Settings::SetText("current_gameid", "1001"); }
    ~MakersLetters() override {
        // Address and game number are kept outside the fixture and would otherwise reach the tests
        // that follow.
        BraskData::Instance().SetGMMailURL("");
        Settings::Delete("current_gameid");
    }
    GmMailTexts& texts = PlayerData::Of<GmMailTexts>();
};

TEST_F(MakersLetters, AreKeptByGameAndText) {
    // Nothing at all, the wrong kind of value, a missing text number and a title that is a list:
    // none of them may throw or leave an entry.
    for (const char* unusable :
         {"", "[]", "{}", R"({"data": 3})", R"({"data": {"game_id": "1001", "title": "A"}})",
          R"({"data": {"game_id": "1001", "text_id": "7", "title": ["A"]}})"})
        texts.ParseJsonAndKeepMailDict(unusable);
    EXPECT_FALSE(texts.GetMailInfo(7));
    // Numbers may come as numbers or as strings and mean the same text. That is why the second
    // answer replaces A, and fields that nobody knows are passed over.
    texts.ParseJsonAndKeepMailDict(R"({"data": {"game_id": 1001, "text_id": 7, "title": "A"}})");
    ASSERT_TRUE(texts.GetMailInfo(7));
    EXPECT_EQ(texts.GetMailInfo(7)->MailTitle, "A");
    texts.ParseJsonAndKeepMailDict(
        R"({"data": {"game_id": "1001", "text_id": "7", "title": "B", "content": "C", "more": {}}})");
    EXPECT_EQ(texts.GetMailInfo(7)->MailTitle + texts.GetMailInfo(7)->MailContent, "BC");
    Settings::SetText("current_gameid", "1002");
    EXPECT_FALSE(texts.GetMailInfo(7));
}

TEST_F(MakersLetters, ComeFromTheServiceOneRequestAFrame) {
    AccountService service;
    // A frame drives the client, the short sleep gives the service real time to answer. Frames
    // alone could be over before anything has come back.
    const auto frames = [&](int count) {
        for (int i = 0; i < count; ++i) {
            Frame::Run(0.01, false);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    };
    const sPlayerMailHead fromMakers = Head(1, {.PKeyMailTitle = 1, .MailType = eMailType::GM});
    Receive(Packet::N_NewMailHead, fromMakers);
    frames(5);
    EXPECT_EQ(service.CountOf("mail"), 0) << "the configuration names no address";

    BraskData::Instance().SetGMMailURL("http://" + service.HostAndPort() + "/mail/{0}/{1}");
    EXPECT_EQ(GmMailTexts::WordsOf(*letters.GetMail(1)).MailTitle, "1") << "meanwhile its number";
    // Asked for before and after the reset, 404 goes out once. Together with the text of letter 1
    // that makes the two requests counted below.
    texts.updateGmMailTextByTextID(404);
    WebServiceManager::Instance().Reset();
    texts.LoginAllGmMailTexts();
    texts.updateGmMailTextByTextID(404);
    // Ends as soon as both requests have been made and the title is there. The limit of 4000
    // frames keeps a service that doesn't answer from holding up the test for good.
    for (int tries = 0; tries < 4000 && (!texts.GetMailInfo(1) || service.CountOf("mail") < 2); ++tries)
        frames(1);
    EXPECT_EQ(GmMailTexts::WordsOf(*letters.GetMail(1)).MailTitle, "From the workshop");
    EXPECT_EQ(service.CountOf("mail"), 2);
    // Leaves time for the answer to 404, so that its missing text is not just a matter of looking
    // too early.
    frames(10);
    EXPECT_FALSE(texts.GetMailInfo(404));
}

// The mailbox

class Mailbox : public OfflineWindows {
protected:
    Mailbox() { OpenMail(); }
    // Asks for the heads before the window opens, so the window has letters to show. It is called
    // again by tests that have closed it or logged in anew.
    static void OpenMail() {
        ZORProtocol::Q_MailHead();
        Update();
        UIManager::OpenUI<UIMail>();
        Run(30);
    }
    // Reads the rows on the screen and not the stored letters, so it also shows what the window
    // leaves out and in which order it lists the rest.
    static Texts Titles() {
        Texts titles;
        for (UIMailScrollItem* row : In<UIMail>().GetAllBelow<UIMailScrollItem>())
            titles.push_back(row->object->FindDeep("MailTitle")->Get<Text>()->GetText());
        return titles;
    }
    static void Tap(const std::string& title) {
        for (UIMailScrollItem* row : In<UIMail>().GetAllBelow<UIMailScrollItem>())
            if (row->object->FindDeep("MailTitle")->Get<Text>()->GetText() == title) {
                PointerEvent event;
                // Stops at the first match: titles can repeat, and a click may change the rows
                // that the loop is walking through.
                return row->Click(event);
            }
        // A missing letter ends the test with its title instead of letting it go on without the
        // tap.
        throw std::runtime_error("no letter says " + title);
    }
    // The node has to exist in the window even when it is hidden, as the result is used without a
    // look.
    static bool IsSeen(std::string_view node) { return In<UIMail>().FindDeep(node)->IsShown(); }
    static bool IsLocked() { return IsSeen("MaskForProcess"); }

    static constexpr std::int32_t flour = 15003001;
};

TEST_F(Mailbox, OpensWhileAllPresentsAreBeingTaken) {
    EXPECT_EQ(Says<UIMail>("MailCount"), "5/50");
    EXPECT_THAT(Titles(), Contains("A fish, postage paid"));
    const std::uint32_t coins = Coins();
    Look::Press(In<UIMail>(), "Take all");
    // Falls into the time when "Take all" still waits for its answers. The lock has to hold for
    // both and open after both: later the letter is open and the presents are taken.
    Tap("A fish, postage paid");
    EXPECT_TRUE(IsLocked());
    Run();
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Coins(), coins + 40);
    EXPECT_TRUE(IsSeen("LetterObj") && IsSeen("RemoveBtn"));
    EXPECT_TRUE(IsSeen("AllRemoveBtn"));
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>());
    EXPECT_FALSE(HasBadge());
    UIManager::CloseUI<UIQuantityReward>();

    Press<UIMail>("Delete all");
    Run();
    EXPECT_EQ(Says<UIMail>("MailCount"), "0/50");
    EXPECT_TRUE(IsSeen("NoMailObj"));
    EXPECT_FALSE(IsSeen("LetterObj") || IsSeen("AllReceiveBtn") || IsSeen("AllRemoveBtn"));
}

TEST_F(Mailbox, WhatHasExpiredGoesWithTheNextTap) {
    Press<UIMail>("Take all");
    Run();
    UIManager::CloseUI<UIQuantityReward>();
    Do("mail 4");
    Run();
    // Moves the day past the end of the letter while its row is still on the screen. The next tap
    // finds nothing to take and clears the row away.
    Do("day 2");
    Press<UIMail>("Take all");
    Run();
    EXPECT_THAT(Titles(), testing::Not(Contains("Scarecrow of the week")));
    EXPECT_TRUE(IsSeen("AllRemoveBtn")) << "nothing is left to take";
    // Sets the day back. The checks above are EXPECTs, so this is reached even when one of them
    // fails.
    Do("day 0");
}

TEST_F(Mailbox, TellsWhyNotAndKeepsTheBadge) {
    Look::Press(In<UIMail>(), "Take all");
    UIManager::CloseUI<UIMail>();
    EXPECT_TRUE(HasBadge()) << "the letters weren't known yet, so nothing is taken";
    OpenMail();
    Press<UIMail>("Take all");
    Run();
    UIManager::CloseUI<UIQuantityReward>();
    // Fills the storage before the new letter comes, so its presents have no room. Neither of the
    // two tries may put out the badge or let any flour in.
    Do("additem 2001 1260");
    Do("mail 9");
    Run();
    EXPECT_TRUE(HasBadge());
    for (int i = 0; i < 2; ++i) {  // the first time it asks what is in it
        Press<UIMail>("Take all");
        Run();
        EXPECT_TRUE(HasBadge());
    }
    EXPECT_EQ(Count(flour), 0);

    // What the client lets pass the library refuses.
    const auto refusal = [this](std::uint64_t id, MailProsessType what) {
        // Drops the older lines, so an error found below belongs to this request.
        log.clear();
        for (int tap = 0; tap < 2; ++tap)  // the second one before the answer
            Letters().MultiMailBatchProcess({&id, 1}, what);
        Update();
        // Gives the first error from its bracket on. "done" means that neither of the two taps led
        // to one, so it also shows that the second tap did no harm.
        for (const std::string& line : log)
            if (line.starts_with("Net Error")) return line.substr(line.find('('));
        return std::string("done");
    };
    using enum MailProsessType;
    EXPECT_EQ(refusal(6, DeleteMail), "(Mail_AttachNotReceive)");
    EXPECT_EQ(refusal(6, ReceiveMailAttach), "(PlayerItem_Full)");
    EXPECT_EQ(refusal(5, ReceiveMailAttach), "(Mail_AttachReceived)");
    EXPECT_EQ(refusal(2, ReceiveMailAttach), "(Mail_NoAttach)");
    EXPECT_EQ(refusal(77, GetMailBody), "(Mail_ErrMailId)");
    Do("day 40");
    // On day 40 the presents of letter 6 are out of reach, and so they no longer stand in the way
    // of its deletion. This comes last because the letter is gone afterwards.
    EXPECT_EQ(refusal(6, ReceiveMailAttach), "(Mail_MailExpired)");
    EXPECT_EQ(refusal(6, DeleteMail), "done");
    Do("day 0");
}

TEST_F(Mailbox, SaysWhichStorageIsFull) {
    Tap("Scarecrow of the week");
    Run();
    // Shrinks the backpack after the letter has been opened, so its contents are known and the
    // client can say no by itself. The button stays for another try.
    PlayerData::Of<PlayerItems>().SetStorageSize(eItemType::Backpack, 0);
    Press<UIMail>("Take");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Your backpack is full. Use something up."));
    EXPECT_TRUE(IsSeen("ReceiveBtn"));
}

TEST_F(Mailbox, ALetterWhoseWordsDontComeCanBeTappedAgain) {
    // One answer is a refusal, the other never comes. In both cases the lock has to open again
    // with no letter shown, or the third tap couldn't work.
    for (const char* failure : {"refuse Q_GetMailBody 3101007", "silent Q_GetMailBody"}) {
        Do(failure);
        Tap("A fish, postage paid");
        Run(120);
        EXPECT_FALSE(IsLocked() || IsSeen("LetterObj")) << failure;
    }
    Tap("A fish, postage paid");
    Run();
    EXPECT_TRUE(IsSeen("LetterObj") && IsSeen("ReceiveBtn"));
}

TEST_F(Mailbox, ALetterWhoseEndIsntAnsweredCanBeDeletedAgain) {
    Tap("Somebody next door waved");
    Run();
    Do("silent Q_DeleteMail");
    // Presses three times, five seconds apart by its own count. The first answer is lost, so a
    // later press has to get through once the waiting is over.
    for (int seconds = 0; seconds <= 10; seconds += 5) {
        Press<UIMail>("Delete");
        Run(44);
    }
    EXPECT_THAT(Titles(), testing::Not(Contains("Somebody next door waved")));
}

TEST_F(Mailbox, HasRoomForFiftyLetters) {
    // Five letters are there already, and 47 more make 52, two above the limit.
    for (int i = 0; i < 47; ++i)
        Do("mail 2");
    Run();
    // The first has been read and taken; all others wait for the player, and so do two new ones.
    EXPECT_EQ(Says<UIMail>("MailCount"), "<color=red>50</color>/50");
    EXPECT_FALSE(Letters().GetMail(1));
    Tap("Somebody next door waved");
    Run();
    Press<UIMail>("Delete");
    Run();
    EXPECT_EQ(Says<UIMail>("MailCount"), "<color=red>50</color>/50");
    // The place of the deleted letter is filled right away: the count stays at 50, and number 52,
    // the last of 5 + 47, is in the box.
    EXPECT_TRUE(Letters().GetMail(52));
}

TEST_F(Mailbox, WelcomesNewPlayersAndWritesAgainWhenTheyGetOn) {
    UIManager::CloseUI<UIMail>();
    Do("newplayer");
    // Logs in again as the new player. The window was closed before and is opened afterwards, so
    // it shows this player's letters and not the earlier ones.
    Enter(account);
    OpenMail();
    EXPECT_THAT(Titles(), ElementsAre("The key is under the third stone"));
    while (profile.data.Level < 3)
        Do("addexp 50");
    Run();
    // The newer letter stands above the older one.
    EXPECT_THAT(Titles(), ElementsAre("Somebody next door waved", "The key is under the third stone"));
}

TEST_F(Mailbox, LettersAlsoComeWhileNobodyPlays) {
    UIManager::CloseUI<UIMail>();
    // Closes the connection before the days pass, so the letters of that week can't arrive as
    // notices and have to come with the next login.
    Ivra::Call.GameNet_CloseConnect();
    Do("day 7");
    Enter(account);
    OpenMail();
    EXPECT_THAT(Titles(), Contains("The hens have voted"));
    EXPECT_THAT(Titles(), Contains("Found: one boot"));
    EXPECT_THAT(Titles(), testing::Not(Contains("Scarecrow of the week"))) << "it had a day";
    EXPECT_EQ(Says<UIMail>("MailCount"), "5/50") << "the makers' had a week";
    Do("day 0");
}

}  // namespace
