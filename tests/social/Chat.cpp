// The chat: what lines say, which of them are kept, and the players who write.

#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"
#include "social/chat/ChatMessages.h"
#include "social/chat/PlayerChat.h"
#include "social/friends/FriendRequests.h"
#include "ui/badges/RedPointKinds.h"
#include "world/World.h"

namespace {

using namespace Protocol::Outer::Chat;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum ChannelType;

// Feeds messages into the client's handlers and notes the events they raise as short words in
// `heard`, in the order of their coming. Tests compare these words with what the channels hold.
class Chat : public OfflinePlayer {
protected:
    static constexpr std::uint32_t somebody = 77;

    Chat() {
        ForgetRedPoints();
        ZOREvent::Register<OnAddChatMsg>(this, [this](const OnAddChatMsg& event) {
            heard.push_back((event.IsNew ? "new " : "old ") + event.chatItemData->msg);
        });
        ZOREvent::Register<OnAddBroadcast>(this, [this](const auto&) { heard.emplace_back("for all"); });
        ZOREvent::Register<OnSetForbiddenWords>(this, [this](const auto&) { heard.emplace_back("ban"); });
    }
    // Empties the list as it returns it, so each call gives only what came since the last one.
    // Tests also call it just to drop what they don't want to check.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    /// As if the server had sent it.
    template <class T>
    static void Receive(ePacketId message, const T& record) {
        // The pointer is used within this one statement, so the bytes need to live no longer than
        // the dispatch.
        MessageTable::Dispatch(static_cast<std::int32_t>(message), ZORProtocol::Bytes(record).data());
    }
    static ChatInfo Said(ChannelType channel, const std::string& content,
                         SenderType sender = SenderType::PERSONAL) {
        return {.nChannelType = channel, .nSenderType = sender, .nPlayerId = somebody, .strContent = content};
    }
    static bool IsLit(ChannelType channel) {
        // Badges can depend on other badges, and one pass may not carry a change all the way up.
        // Three passes are run before the state is read.
        for (int level = 0; level < 3; ++level)
            RedPointManager::Instance()->ProcessChangedRedPoints();
        return RedPointChatTab::GetStatusForCall(channel);
    }
    std::vector<std::string> Texts(ChannelType channel) const {
        std::vector<std::string> texts;
        // Relies on GetChatChannelMsg giving nothing for the first index past the end, which ends
        // the loop.
        for (std::int32_t i = 0; const auto line = chat.GetChatChannelMsg(channel, i); ++i)
            texts.push_back(line->msg);
        return texts;
    }

    PlayerChat& chat = PlayerData::Of<PlayerChat>();
    std::vector<std::string> heard;
};

TEST_F(Chat, AContentSaysWhatALineIs) {
    using enum ChatItemType;
    // Tags count only when the content begins with [Type]; otherwise the whole content is plain
    // text. After the first [Msg] further tags stay in the text, as in "a[Split][Msg]". The type
    // may have spaces and a sign around it, so " +2 " is 2, while "x" falls back to System and the
    // unknown 99 is kept as it is.
    const struct {
        const char* content;
        ChatMsgType kind;
        // The type expected when the player wrote the line, and when somebody else did.
        ChatItemType own, others;
        const char* msg;
        // Holds intValue1, intValue3 and intValue4, in this order. A number must be readable as a
        // whole: "12x" gives 0, not 12.
        std::vector<std::int32_t> numbers;
        // Cells are written counting from 1 and kept counting from 0, so 41 and 7 become 40 and 6.
        // An unreadable part counts as 0 and ends as -1. When a part is missing, nothing is taken
        // over and the cell stays at 0, 0.
        Vector2 cell{0, 0};
    } cases[] = {
        {"abc", ChatMsgType::Text, MeTalk, OtherTalk, "abc", {0, 0, 0}},
        {"abc[Msg]def", ChatMsgType::Text, MeTalk, OtherTalk, "abc[Msg]def", {0, 0, 0}},
        {"[Msg]a[Type]1", ChatMsgType::Text, MeTalk, OtherTalk, "[Msg]a[Type]1", {0, 0, 0}},
        {"[Type]1[Msg]a[Split][Msg]", ChatMsgType::Text, MeTalk, OtherTalk, "a[Split][Msg]", {0, 0, 0}},
        {"[Type] +2 [Msg]12", ChatMsgType::Sticker, MeTalk, OtherTalk, "", {12, 0, 0}},
        {"[Type]2[Msg]12x", ChatMsgType::Sticker, MeTalk, OtherTalk, "", {0, 0, 0}},
        {"[Type]x[Msg]hi", ChatMsgType::System, MeTalk, MeTalk, "", {0, 0, 0}},
        {"[Type]99[Msg]hi", ChatMsgType{99}, MeTalk, MeTalk, "", {0, 0, 0}},
        {"[Type]3[Msg]Port[Split]3[Split]41[Split]7[Split]",
         ChatMsgType::Coordinate,
         MeHelp,
         OtherHelp,
         "",
         {3, 0, 0},
         {40, 6}},
        {"[Type]3[Msg]Port[Split]3[Split]nan[Split]x[Split]",
         ChatMsgType::Coordinate,
         MeHelp,
         OtherHelp,
         "",
         {3, 0, 0},
         {-1, -1}},
        {"[Type]3[Msg]Port[Split]3[Split]41[Split]",
         ChatMsgType::Coordinate,
         MeHelp,
         OtherHelp,
         "",
         {0, 0, 0}},
        {"[Type]4[Msg]Bread[Split]2[Split]5[Split]",
         ChatMsgType::Help_,
         MeHelp,
         OtherHelp,
         "Bread",
         {0, 2, 5}},
        {"[Type]5[Msg]12[Split]", ChatMsgType::Help_Crops, MeHelp, OtherHelp, "", {12, 0, 0}},
        {"[Type]6[Msg]", ChatMsgType::VipInform, VipInform, VipInform, "", {0, 0, 0}},
    };
    for (const auto& [content, kind, own, others, msg, numbers, cell] : cases) {
        ChatInfo info = Said(World, content, SenderType::SYSTEM_BROADCAST);
        const ChatItemData line(info);
        EXPECT_EQ(std::tuple(line.msgType, line.type, line.msg, line.vec2Value),
                  std::tuple(kind, others, msg, cell))
            << content;
        EXPECT_THAT(numbers, ElementsAre(line.intValue1, line.intValue3, line.intValue4)) << content;
        // The same content again, now from the player: only the sender differs, and with it the
        // type.
        info.nPlayerId = profile.PlayerId();
        EXPECT_EQ(ChatItemData(info).type, own) << content;
    }
    // With SYSTEM as the sender the content isn't taken apart: its tags stay in the text.
    const ChatItemData notice(Said(World, "[Type]1[Msg]x", SenderType::SYSTEM));
    EXPECT_EQ(std::tuple(notice.type, notice.msg), std::tuple(SystemTalk, "[Type]1[Msg]x"));
}

TEST_F(Chat, PartsArePackedAsTheyAreRead) {
    using Parts = std::vector<std::string>;
    const auto pack = [](int type, const Parts& parts) {
        return ChatItemData::PackChatMsgContent(ChatMsgType{type}, parts);
    };
    // A sticker has room for one part, so "13" is left out. Without parts only the head is
    // written, whatever the type.
    EXPECT_EQ(pack(2, {"12", "13"}), "[Type]2[Msg]12");
    EXPECT_EQ(pack(1, {}), "[Type]1[Msg]");
    EXPECT_EQ(pack(5, {}), "[Type]5[Msg]");
    // Packing writes the numbers as given, and the step from 41 and 7 to 40 and 6 happens on
    // reading alone.
    const ChatItemData place(Said(World, pack(3, {"Port", "3", "41", "7"})));
    EXPECT_EQ(std::tuple(place.stringValue1, place.vec2Value), std::tuple("Port", Vector2(40, 6)));
}

TEST_F(Chat, AFullChannelLosesItsOldestLineAndTakesNoOlderOne) {
    // The number of lines each channel keeps at most.
    for (const auto& [channel, most] : {std::pair(World, 1000), std::pair(Villiage, 200)}) {
        const auto add = [this, channel = channel](int number, bool isNew) {
            chat.AddChatMsg(static_cast<int>(channel), ChatItemData(Said(channel, std::to_string(number))),
                            isNew);
        };
        for (int i = 0; i < most; ++i)
            add(i, true);
        Take();
        // An older line belongs in front of the oldest one, and a full channel has no room there.
        // It is dropped without an event.
        add(-1, false);
        EXPECT_THAT(Take(), IsEmpty());
        // World holds "0" to "999" here. Adding "1000" pushes out "0", so the count stays at 1000,
        // the first line is "1" and the last is "1000".
        add(most, true);
        EXPECT_EQ(chat.GetChatChannelMsgCount(channel), most);
        EXPECT_EQ(chat.GetChatChannelMsg(channel, 0)->msg, "1");
        EXPECT_EQ(chat.GetChatChannelMsg(channel, most - 1)->msg, std::to_string(most));
        EXPECT_FALSE(chat.GetChatChannelMsg(channel, most));
        EXPECT_FALSE(chat.GetChatChannelMsg(channel, -1));
    }
}

TEST_F(Chat, NewLinesAreToldAndLightTheirBadge) {
    // A personal broadcast raises two events, first the one for the chat line and then the one for
    // the banner. The World tab has no badge to light for it, unlike Guild below.
    Receive(ePacketId::N_SendChat, Said(World, "hi", SenderType::PERSONAL_BROADCAST));
    EXPECT_THAT(Take(), ElementsAre("new hi", "for all"));
    EXPECT_FALSE(IsLit(World));
    Receive(ePacketId::N_SendChat, Said(Guild, "[Type]5[Msg]12[Split]"));  // a request that nobody knows
    EXPECT_THAT(Take(), IsEmpty());
    Receive(ePacketId::N_SendChat, Said(Guild, "hi"));
    EXPECT_TRUE(IsLit(Guild));
    // Clearing a channel must put out its badge as well, or it would point to lines that are gone.
    chat.ClearChannelChatMsg(Guild);
    EXPECT_FALSE(IsLit(Guild));
    EXPECT_EQ(chat.GetChatChannelMsgCount(Guild), 0);

    Take();
    log.clear();
    // The log shows All as 4. Neither 4 nor -1 is a channel that can take lines, so both are
    // refused with a log entry and without an event.
    Receive(ePacketId::N_SendChat, Said(All, "hi"));
    Receive(ePacketId::N_SendChat, Said(ChannelType{-1}, "hi"));
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_THAT(log, ElementsAre(HasSubstr("wrong channelType! channelType is:4"), HasSubstr("is:-1")));
}

TEST_F(Chat, ThePastComesInPairsAndHoldsBackFurtherQuestions) {
    // A record always carries two lines, the newer one first, and `count` says how many of them to
    // read. A count of 7 is held to the two that are there.
    const auto receive = [](std::uint32_t count, std::uint32_t tag) {
        Receive(ePacketId::N_SendChatRecordInfo,
                N_SendChatRecordInfo{
                    {Said(Guild, "b", SenderType::SYSTEM_BROADCAST), Said(Guild, "a")}, count, tag});
    };
    // A reference, so it follows the flag through the whole test.
    const bool& isHeld = chat.InStateRequestHistroy[static_cast<int>(Guild)];
    receive(7, 0);
    EXPECT_THAT(Take(), ElementsAre("old b", "old a"));
    // Each old line is put in front of those already there, so "b" then "a" ends up as "a", "b".
    EXPECT_THAT(Texts(Guild), ElementsAre("a", "b"));
    EXPECT_TRUE(isHeld);
    // Tag 1 with a count of 0 doesn't lift the hold; tag 1 with one line does.
    receive(0, 1);
    EXPECT_TRUE(isHeld);
    receive(1, 1);
    EXPECT_FALSE(isHeld);

    receive(1, 0);
    // Losing the connection lifts the hold and also empties the channel.
    ZOREvent::Raise(OnConnectionLost{});
    EXPECT_FALSE(isHeld) << "the rest will never come";
    EXPECT_THAT(Texts(Guild), IsEmpty());

    receive(1, 0);
    ZOREvent::Raise(OnReadyGame{});
    EXPECT_FALSE(isHeld) << "nor when the client closed the connection itself";
}

TEST_F(Chat, ABanIsToldOnce) {
    // The first 1 sets the ban and is told, the second changes nothing and is not, and the 2 lifts
    // the ban and is told. Three messages thus bring two events.
    for (const std::uint32_t type : {1, 1, 2}) {
        Receive(ePacketId::A_OperateBan, A_OperateBan{type, 0});
        EXPECT_EQ(chat.ForbiddenWords(), type == 1);
    }
    EXPECT_THAT(Take(), ElementsAre("ban", "ban"));
}

// The offline game

class Talk : public Chat {
protected:
    // Begin empties `heard` into `past`, so a test body starts with nothing heard.
    Talk() { Begin(); }
    /// The client is in the game: it hears of the newest lines, then of each new one.
    void Begin() {
        constexpr std::int32_t readyGame = 7811;
        ZORProtocol::Send(readyGame);
        Update();
        past = Take();
    }
    // Four updates make up one second.
    void Wait(int seconds) {
        for (int i = 0; i < seconds * 4; ++i)
            Update();
    }
    // Returns the first log entry, or an empty string when the line was accepted. The log is
    // cleared first, so that an earlier entry can't pass for a refusal.
    std::string Say(ChannelType channel, const char* text, SenderType sender = SenderType::PERSONAL) {
        log.clear();
        ZORProtocol::Chat_Q_SendChat(channel, text, sender);
        Update();
        return log.empty() ? "" : log[0];
    }
    std::vector<std::string> Ask(ChannelType channel, std::uint32_t count) {
        ZORProtocol::Chat_Q_GetChatRecord(channel, count);
        Update();
        // One update must bring the whole answer: if its last part were still to come, the channel
        // would still be held.
        EXPECT_FALSE(chat.InStateRequestHistroy[static_cast<int>(channel)]);
        return Take();
    }

    std::vector<std::string> past;
};

TEST_F(Talk, ThePlayerIsHeardButNotTooOftenNorAsTheSystem) {
    EXPECT_EQ(Say(World, "[Type]1[Msg]Well then"), "");
    EXPECT_THAT(Take(), ElementsAre("new Well then"));
    // Lines are kept oldest first, so the newest is at count - 1.
    const ChatItemData& line = *chat.GetChatChannelMsg(World, chat.GetChatChannelMsgCount(World) - 1);
    EXPECT_EQ(std::tuple(line.type, std::string(line.data().strRoleName), line.data().nLevel),
              std::tuple(ChatItemType::MeTalk, std::string(profile.looks.RoleName), profile.data.Level));

    // World has just been used and must rest. The attempts after this one go to other channels, so
    // that each meets a reason of its own.
    EXPECT_THAT(Say(World, "again"), HasSubstr("PlayerChat_InCD"));
    EXPECT_THAT(Say(Guild, "nobody here"), HasSubstr("PlayerNotGuildMember"));
    EXPECT_THAT(Say(Language, "I rule", SenderType::SYSTEM), HasSubstr("PlayerChat_NoPlayer"));
    EXPECT_THAT(Say(Language, "for all", SenderType::PERSONAL_BROADCAST), HasSubstr("CostItemLimit"));
    Do("ban");
    EXPECT_TRUE(chat.ForbiddenWords());
    EXPECT_THAT(Say(Language, "but"), HasSubstr("PlayerChat_Ban"));
    EXPECT_THAT(Take(), ElementsAre("ban"));
}

TEST_F(Talk, WhatWasSaidBeforeCanBeAskedFor) {
    EXPECT_EQ(past.size(), 40u) << "the newest of both channels that are for all";
    std::size_t older = 0;
    // Asks for 40 lines at a time until an answer brings none. Each request has to go on from the
    // oldest line held, or the loop would never end.
    while (const std::size_t more = Ask(World, 40).size())
        older += more;
    // More than 80 lines in portions of 40 means that at least three requests had lines to bring.
    EXPECT_GT(older, 80u);
    Say(Language, "first");
    Wait(12);
    Take();

    // After entering anew, the line said before comes back as an old one, within the same 40.
    Enter(account);
    Begin();
    EXPECT_THAT(past, testing::Contains("old first"));
    EXPECT_EQ(past.size(), 40u);
    // This time Begin is put off. The client holds no lines, and what is said now is accepted but
    // not told, until Begin delivers it as part of the past.
    Enter(account);
    EXPECT_EQ(chat.GetChatChannelMsgCount(World), 0);
    EXPECT_EQ(Say(Language, "too early"), "") << "the client doesn't know yet what came before";
    EXPECT_THAT(Take(), IsEmpty());
    Begin();
    EXPECT_THAT(past, testing::Contains("old too early"));
}

TEST_F(Talk, OthersAnswerInTheLanguageOfTheLine) {
    // The {} stands for the player's name, and nullptr means that nobody answers. The fourth line
    // gets its answer in simplified characters, the fifth, with 誰 and 雞, in traditional ones.
    const struct {
        const char *text, *answer;
    } cases[] = {{"[Type]1[Msg]Hello!", "Hello, {}! The kettle is on."},
                 {"[Type]1[Msg]Is there more soup?", "I wanted to ask you that, {}."},
                 {"[Type]1[Msg]robin should see this", "Here I am, {}. I was in the barn."},
                 {"[Type]1[Msg]大家早上好", "{}，看到你的字真高兴。"},
                 {"[Type]1[Msg]誰有雞蛋？", "{}，你試試，再告訴我們。"},
                 {"[Type]1[Msg]This isn't for anybody.", nullptr}};
    for (const auto& [text, answer] : cases) {
        Take();
        Say(Language, text);
        Wait(12);
        const auto lines = Take();
        // The player's own line comes first and the answer second. This must stop the test on a
        // mismatch, because lines[1] is read below.
        ASSERT_EQ(lines.size(), answer ? 2u : 1u) << text;
        if (!answer) continue;
        std::string expected = answer;
        expected.replace(expected.find("{}"), 2, std::string(profile.looks.RoleName));
        EXPECT_EQ(lines[1], "new " + expected);
    }
}

TEST_F(Talk, EachVillageHasItsOwnLines) {
    constexpr std::int32_t enterVillage = 8601;
    constexpr std::uint32_t mira = 900101;
    // Goes to a village, stays for a second and leaves again, then returns everything heard on the
    // way.
    const auto arrive = [this](std::uint32_t village) {
        ZORProtocol::Send(enterVillage, village);
        Update();
        const Ref<::World> place = Object::Create("village")->Add<::World>();
        Wait(1);
        place->object->Destroy();
        // A frame has to pass after Destroy, so that this place is gone before the next visit
        // creates another.
        Frame::Run(0.1, false);
        Update();
        return Take();
    };
    EXPECT_THAT(arrive(profile.village.VillageId), ElementsAre(HasSubstr("Whoever comes by")));
    Say(Villiage, "[Type]1[Msg]at home");
    EXPECT_THAT(Take(), ElementsAre("new at home"));
    EXPECT_THAT(arrive(profile.village.VillageId), IsEmpty()) << "the client has them still";
    // Mira's village has the number of her player id plus one, 900102.
    EXPECT_THAT(arrive(mira + 1), ElementsAre("old Mira lives here, and reads along."));
    // The visit elsewhere replaced the lines of home, so they are sent again. They come newest
    // first, and the player's own line is now an old one.
    EXPECT_THAT(arrive(profile.village.VillageId), ElementsAre("old at home", HasSubstr("Whoever comes by")));
    // These fields are static and would stay set after the test, so they are put back by hand.
    CacheLoginData::SettingDataBeforeEnterScene("", eBigMapUnitType::None, 0, {}, 0, 0, 0);
    CacheLoginData::VillageOwnerId = CacheLoginData::BigMapId = CacheLoginData::BigMapGrid = 0;
    CacheLoginData::DelNCacheData();
}

TEST_F(Talk, WhoIsBlockedSaysNothingInTheVillage) {
    constexpr std::uint32_t robin = 900001;
    const Ref<::World> village = Object::Create("village")->Add<::World>();
    Update();
    // Lets the neighbours take some steps and returns how many lines the village then holds in
    // all, not how many were added.
    const auto linesAfter = [this](int steps) {
        for (int step = 0; step < steps; ++step) {
            Do("neighbour");
            Update();
        }
        return Texts(Villiage).size();
    };
    // Declarators are evaluated from left to right, so `before` is counted before the steps are
    // taken.
    const std::size_t before = Texts(Villiage).size(), greeted = linesAfter(3);
    EXPECT_EQ(greeted, before + 1);
    ZORProtocol::Request_Q_BlackAdd(robin);
    Say(Villiage, "[Type]1[Msg]Hello Robin!");
    Wait(8);
    EXPECT_EQ(Texts(Villiage).back(), "Hello Robin!") << "no answer";
    // The one line more is the player's own greeting: Robin, now blocked, has added nothing.
    EXPECT_EQ(linesAfter(4), greeted + 1) << "nor a farewell";
    village->object->Destroy();
}

TEST_F(Talk, TheOthersWriteInThePlayersLanguageButForAFew) {
    const Ref<::World> village = Object::Create("village")->Add<::World>();
    Update();
    const auto countChinese = [this] {
        Take();
        for (int i = 0; i < 48; ++i)
            Do("talk");
        const auto lines = Take();
        EXPECT_GE(lines.size(), 48u);
        // Counts lines by their last byte. Bytes of Chinese characters and punctuation in UTF-8
        // are 0x80 or higher, which is negative in a signed char, while a line ending in an ASCII
        // full stop isn't counted.
        return std::ranges::count_if(lines, [](const std::string& line) { return line.back() < 0; });
    };
    // At least one and at most seven lines are in the other language. After the switch below the
    // proportions turn round, and at least 39 must be Chinese.
    EXPECT_THAT(countChinese(), testing::AllOf(testing::Gt(0), testing::Lt(8)));
    ZORProtocol::Send(7813, std::uint16_t{41});
    EXPECT_THAT(countChinese(), testing::Gt(38));
    ZORProtocol::Send(7813, std::uint16_t{10});
    village->object->Destroy();
}

}  // namespace
