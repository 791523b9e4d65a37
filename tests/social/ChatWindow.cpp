// The chat's window: its list, what can be done with a line, and what may be sent.

#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "events/BigMapEvents.h"
#include "events/GuildEvents.h"
#include "events/PlayerEvents.h"
#include "events/ServiceEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflineWindows.h"
#include "player/PlayerUnit.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/items/PlayerStorage.h"
#include "session/TimeComponent.h"
#include "social/chat/items/UIChatItem.h"
#include "social/chat/window/UIChat.h"
#include "social/chat/window/UIChatInputBox.h"
#include "social/chat/window/UIChatScrollView.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using enum ChannelType;

constexpr std::uint32_t somebody = 900101;

// Say fills the store, Open shows it, and the other helpers find rows and press what is in them.
// CurChannel is static and decides where the window opens, so it is set to World before and after
// a test. A test that wants another channel sets it ahead of Open.
class ChatWindow : public OfflineWindows {
protected:
    ChatWindow() {
        ForgetRedPoints();
        UIChat::CurChannel = World;
    }
    ~ChatWindow() override { UIChat::CurChannel = World; }

    // The index starts at 1 in each test, and RowOf finds lines by it: the first line said is
    // RowOf(1). It isn't set back when the store is cleared. The player's number also serves as
    // juxId, which a report carries.
    void Say(const std::string& content, std::uint32_t player = somebody, ChannelType channel = World,
             SenderType sender = SenderType::PERSONAL) {
        const ChatItemData::ChatInfo line{.nChannelType = channel,
                                          .nSenderType = sender,
                                          .nPlayerId = player,
                                          .strRoleName = "Mira",
                                          .strContent = content,
                                          .nIndex = ++index,
                                          .juxId = player};
        PlayerData::Of<PlayerChat>().AddChatMsg(static_cast<int>(channel), ChatItemData(line), true);
    }
    /// Somebody in the guild could use some wheat.
    void AskForWheat(std::uint32_t id) {
        // The request must be in GuildHelp before the line that points to it is said, because a
        // line whose request isn't open gets no place in the list.
        PlayerData::Of<GuildData>().PlayerGuild.SetGuildID(1);
        GuildHelpItemData::GuildHelpData help{id, somebody, static_cast<std::uint32_t>(wheat), 3};
        // The end lies ahead of the server's time, so that the request still counts as open while
        // the test runs.
        help.EndTime = TimeComponent::GetServerTime() + 60'000;
        PlayerData::Of<GuildHelp>().AddHelpData(GuildHelpItemData(help));
        Say("[Type]5[Msg]" + std::to_string(id) + "[Split]", somebody, Guild);
    }
    static void Open() {
        UIManager::OpenUI<UIChat>();
        Run(20);
    }
    static ScrollView& List() { return *In<UIChat>().FindDeep("ChatScroll")->Get<ScrollView>(); }
    /// How many places the list has.
    static int Places() { return List().Content()->object->ChildCount(); }
    /// The finger pulls the list up, so far.
    static void Pull(float distance) {
        const Vector2 from = List().object->Rect()->ScreenRect().Center() - Vector2(280, 150);
        // For a distance of 250 the finger is at 0, 25, 125 and 250 before it is lifted. The time
        // after that lets the list settle and an answer arrive.
        for (const float share : {0.0f, 0.1f, 0.5f, 1.0f}) {
            Input::PlayPointer(0, from + Vector2(0, distance * share), true);
            Run(1);
        }
        Input::PlayPointer(0, from + Vector2(0, distance), false);
        Run(40);
    }
    /// The row that shows a line.
    static UIChatItem* RowOf(int line) {
        for (auto* row : List().object->GetAllBelow<UIChatItem>())
            if (row->data->dataID == line) return row;
        // Lines without a row give null. The menu helpers use the result as it is, so their line
        // has to be on show.
        return nullptr;
    }
    static void Tap(const Object& node) {
        // Callers name a text or a picture; the click goes to the button that GetAbove finds for
        // it.
        node.GetAbove<Button>()->click();
        Run(1);
    }
    Texts MenuOf(int line) {
        Tap(*RowOf(line)->object->FindDeep("TextMsg"));
        return Look::TextsOf(*In<UIChat>().FindDeep("ChatItemTip"));
    }
    Texts SenderMenuOf(int line) {
        Tap(*RowOf(line)->object->FindDeep("ImgPlayerIcon"));
        return Look::TextsOf(*In<UIChat>().FindDeep("ChatInteractTip"));
    }
    std::string Asked() {
        // Taking the log empties it, so a second call tells only what was asked since. "count:20"
        // gives "20 ", and two questions would give "20 20 ", which shows a question that was sent
        // twice.
        std::string asked;
        for (const std::string& line : TakeLog())
            if (const auto count = line.find("count:"); line.starts_with("Chat_Q_GetChatRecord"))
                asked += line.substr(count + 6) + " ";
        return asked;
    }

    std::uint32_t index = 0;
};

// The list

TEST_F(ChatWindow, APullBeyondTheOldestLineBringsMore) {
    const std::string text = "hi", closed = "[Type]5[Msg]9[Split]";  // a request that isn't open
    // With 35 lines the window opens with the newest 20. The first pull takes the other 15 from
    // the store and asks nobody; the second finds the store used up and asks for 20. In the last
    // case the newest 20 of 26 lines include the closed request, so 19 are shown, and the six
    // older ones make 25.
    const struct {
        int before, invalid, after;  // lines in the store, from the oldest on
        int shown;
        std::vector<std::pair<int, std::string>> pulls;  // places then, and what the server is asked for
    } cases[] = {
        {35, 0, 0, 20, {{35, ""}, {35, "20 "}}},
        {0, 0, 0, 0, {{0, "20 "}}},
        {5, 0, 0, 5, {{5, "20 "}}},
        {0, 3, 5, 5, {{5, "12 "}, {5, "20 "}}},
        {10, 1, 15, 19, {{25, ""}, {25, "20 "}}},
    };
    for (const auto& [before, invalid, after, shown, pulls] : cases) {
        PlayerData::Of<PlayerChat>().ClearChannelChatMsg(World);
        for (int i = 0; i < before + invalid + after; ++i)
            Say(i >= before && i < before + invalid ? closed : text);
        Open();
        EXPECT_EQ(Places(), shown);
        for (const auto& [places, asked] : pulls) {
            // The place 0 is the end with the oldest line. The log is emptied after moving there,
            // so that questions caused by the move aren't put down to the pull.
            List().SetPlace({0, 0});
            Run(1);
            TakeLog();
            Pull(40);
            EXPECT_EQ(Asked(), "") << "too short a pull";
            Pull(250);
            EXPECT_EQ(Asked(), asked);
            EXPECT_EQ(Places(), places);
        }
        // The window is closed so that the next case starts with its first lines and not with
        // those pulled in here.
        UIManager::CloseUI<UIChat>();
        Run(2);
    }
}

TEST_F(ChatWindow, TheWheelBringsMoreFromTheOldestLineOn) {
    for (int i = 0; i < 25; ++i)
        Say("hi");
    Open();
    // The pointer rests on the list without a press, because the wheel turns what lies under it.
    Input::PlayPointer(-1, List().object->Rect()->ScreenRect().Center(), false);
    const auto turn = [] {
        Input::PlayWheel({0, -1});
        Run(20);
    };
    turn();
    // The list still stood at its newest line, so the wheel brought nothing. From the oldest line
    // on, the same turn fetches the five that were left.
    EXPECT_EQ(Places(), 20);
    List().SetPlace({0, 0});
    Run(1);
    turn();
    EXPECT_EQ(Places(), 25);
}

TEST_F(ChatWindow, ANewLineDoesntMoveWhatOneReads) {
    for (int i = 0; i < 20; ++i)
        Say("hi");
    Open();
    // Rows carry the number of their line as name. The line must have a row, since the result of
    // Find is used unchecked.
    const auto placeOf = [](int line) {
        return List().Content()->object->Find(std::to_string(line))->Rect()->ScreenRect().y;
    };
    const float top = placeOf(20);
    Say("new");
    Run(5);
    EXPECT_FLOAT_EQ(placeOf(21), top);
    List().SetPlace({0, 0.5f});
    Run(2);
    const float seen = placeOf(10);
    Say("newer");
    Run(5);
    EXPECT_NEAR(placeOf(10), seen, 0.1f);
    EXPECT_TRUE(List().Content()->object->Find("22"));
}

TEST_F(ChatWindow, LinesThatWaitDontComeIntoAnotherChannel) {
    Open();
    Say("there", somebody, Guild);
    Run(2);
    EXPECT_TRUE(RedPointChatItem::GetStatusForCall(Guild));
    // No frame runs between these lines and the change of channel, so they are still waiting when
    // the list is emptied for Language.
    for (int i = 0; i < 5; ++i)
        Say("hi");
    UIChat::instance()->SetChannel(Language);
    Run(10);
    EXPECT_EQ(Places(), 0);
    PlayerData::Of<GuildData>().PlayerGuild.SetGuildID(1);
    UIChat::instance()->SetChannel(Guild);
    Run(5);
    EXPECT_FALSE(RedPointChatItem::GetStatusForCall(Guild));
    Say("again", somebody, Guild);
    Run(2);
    EXPECT_FALSE(RedPointChatItem::GetStatusForCall(Guild)) << "it is looked at";
}

TEST_F(ChatWindow, LongLinesBreakWhereverTheyAreFull) {
    // One more letter in front shifts the whole sentence, so the place where the row is full falls
    // on different letters, and once on a blank.
    for (std::size_t i = 1; i < 12; ++i)  // also at a space
        Say(std::string(i, 'i') + " hens lay eggs for money. They don't know what money is.");
    Open();
    for (const auto* row : List().object->GetAllBelow<UIChatItem>()) {
        const Vector2 size = row->object->FindDeep("TextMsg")->Rect()->Size();
        EXPECT_LE(size.x, 450) << row->data->msg;
        // A height over 40 shows that the text has really been broken into rows and not just cut
        // at 450.
        EXPECT_GT(size.y, 40) << row->data->msg;
    }
}

// What can be done with a line

TEST_F(ChatWindow, AMenuOffersWhatTheLineAllows) {
    Say("hi");
    Say("mine", profile.PlayerId());
    // Type 3 is a place, with its name, map and cell. Type 4 asks for help, here with 3 of 5
    // given.
    Say("[Type]3[Msg]Port[Split]1[Split]41[Split]7[Split]");
    Say("[Type]4[Msg]Bread[Split]3[Split]5[Split]");
    Open();
    EXPECT_THAT(MenuOf(1), ElementsAre("Copy", "Report"));
    EXPECT_EQ(RowOf(1)->GetCopyMsg(), "hi");
    EXPECT_THAT(MenuOf(2), ElementsAre("Copy"));
    EXPECT_THAT(MenuOf(3), ElementsAre("Go there"));
    UIChat::instance()->SetChannel(World);
    Run(5);
    Tap(*RowOf(4)->object->FindDeep("TextMsg"));
    EXPECT_FALSE(In<UIChat>().FindDeep("ChatItemTip")->IsShown());
    Press<UIChat>("Give one");
    Press<UIChat>("Give one");
    // Two gifts lead from 3/5 to 5/5, and then the button has to go out of use.
    EXPECT_EQ(RowOf(4)->object->FindDeep("TxtProgress2")->Get<Text>()->GetText(), "5/5");
    EXPECT_FALSE(RowOf(4)->object->FindDeep("BtnHelp2")->Get<Button>()->IsUsable());

    EXPECT_THAT(SenderMenuOf(1), ElementsAre("Visit", "Befriend", "Block them", "Report"));
    Press<UIChat>("Block them");
    EXPECT_THAT(Seen<UIHint>(), Contains("Block Mira?"));
    UIChat::instance()->SetChannel(World);
    Run(5);
    Tap(*RowOf(2)->object->FindDeep("ImgPlayerIcon"));
    EXPECT_FALSE(In<UIChat>().FindDeep("ChatInteractTip")->IsShown()) << "nobody befriends themselves";
}

/// A report without words never leaves: the player is asked for some.
TEST_F(ChatWindow, WhoeverWasChosenIsReported) {
    Say("", 7);
    Open();
    std::vector<std::string> reported;
    ZOREvent::Register<RequestReport>(
        this, [&](const RequestReport& report) { reported.push_back(report.JUXID + " " + report.Content); });
    MenuOf(1);
    Press<UIChat>("Report");
    PlayerData::Of<PlayerChat>().ClearChannelChatMsg(World);  // its row shows the next line
    Say("a kind word", 8);
    Run(5);
    EXPECT_THAT(Seen<UIHint>(), Contains("Report Mira?"));
    Press<UIHint>("OK");
    // The result is the juxId 7, a blank and an empty content. The row showed the line of player 8
    // when OK was pressed, so the question has to remember the player and not the row.
    EXPECT_THAT(reported, ElementsAre("7 "));

    MenuOf(2);
    UIChat::instance()->SetChannel(Language);
    Run(2);
    EXPECT_FALSE(In<UIChat>().FindDeep("ChatItemTip")->IsShown()) << "its line has gone";
}

TEST_F(ChatWindow, OnlyRealCellsCanBeJumpedTo) {
    // The player is on the map that the places below name.
    PlayerData::Of<PlayerUnit>().MapId = 1;
    std::vector<std::pair<int, int>> jumps;
    ZOREvent::Register<RequestJumpToCoordinate>(
        this, [&](const RequestJumpToCoordinate& place) { jumps.emplace_back(place.X, place.Y); });
    // Cells are written from 1 to 800 and jumped to from 0 on, so "800[Split]1" becomes (799, 0).
    // The others are one too high, one too low, not whole, too large for an int, and not a number.
    for (const char* cell :
         {"800[Split]1", "801[Split]1", "1[Split]0", "2.5[Split]1", "1e30[Split]1", "x[Split]1"})
        Say(std::string("[Type]3[Msg]Port[Split]1[Split]") + cell + "[Split]");
    Open();
    for (int line = 1; line <= 6; ++line) {
        MenuOf(line);
        Press<UIChat>("Go there");
        if (line == 1) {
            EXPECT_THAT(Seen<UIHint>(), Contains("Go to Port?"));
            Press<UIHint>("OK");
        } else {
            // The cell is checked before the question is put, so a wrong one opens no hint.
            EXPECT_THAT(Seen<UIHint>(), IsEmpty()) << "nobody is asked in vain";
        }
    }
    EXPECT_THAT(jumps, ElementsAre(std::pair(799, 0)));
}

// The guild's requests

TEST_F(ChatWindow, TheButtonLeadsFromOneOpenRequestToTheNext) {
    Do("silent Q_GetMemberList");  // the guild is made up
    for (std::uint32_t id = 1; id <= 3; ++id) {
        // The lines between the requests keep them apart, so the button has to move the list and
        // not just the mark.
        AskForWheat(id);
        for (int i = 0; i < 4; ++i)
            Say("hi", somebody, Guild);
    }
    UIChat::CurChannel = Guild;
    Open();
    EXPECT_EQ(Says<UIChat>("TextRequestLocate"), "3");
    ZOREvent::Raise(OnLevelChanged{});
    EXPECT_EQ(Says<UIChat>("TextRequestLocate"), "3") << "nothing is counted anew";
    // Gives the number of the request whose line is marked. Requests are numbered from 1, so 0 is
    // free to mean that no line is marked.
    const auto next = [&] {
        Tap(*In<UIChat>().FindDeep("TextRequestLocate"));
        Run(3);
        for (const auto& line : UIChat::instance()->Lines())
            if (line->select) return line->intValue1;
        return 0;
    };
    // Braces evaluate their values from left to right, so the four presses happen in this order.
    // As arguments of a function they might not.
    const std::array found{next(), next(), next(), next()};
    // The way leads from the newest request to the oldest and then starts over.
    EXPECT_THAT(found, ElementsAre(3, 2, 1, 3));
    auto& all = PlayerData::Of<GuildHelp>();
    all.RemoveHelpData(2);
    all.RemoveHelpData(1);
    // With 2 and 1 gone, the next request after 3 is 3 itself.
    EXPECT_EQ(next(), 3);
    all.RemoveHelpData(3);
    EXPECT_EQ(next(), 0);
}

TEST_F(ChatWindow, EachRequestSaysWhatThePlayerHasNow) {
    Do("silent Q_GetMemberList");
    AskForWheat(1);
    AskForWheat(2);
    UIChat::CurChannel = Guild;
    Open();
    // The count is read from the storage at each call, so it can be compared before and after.
    const auto owned = [] {
        const int count = PlayerData::Of<PlayerItems>().GetSingleStorageItem(wheat).Num;
        return "Owned: " + std::to_string(count);
    };
    const std::string before = owned();
    EXPECT_EQ(std::ranges::count(Seen<UIChat>(), before), 2);
    Do("additem " + std::to_string(wheat) + " 3");
    Run();
    // Had the count stayed the same, the last check would hold even for rows that weren't renewed.
    EXPECT_NE(owned(), before);
    EXPECT_EQ(std::ranges::count(Seen<UIChat>(), owned()), 2);
}

// Writing

TEST_F(ChatWindow, TextsAreCutByTheirWeight) {
    // The letter is passed as a string because 好 takes several bytes, which std::string's count
    // and char can't repeat.
    const auto repeat = [](const char* letter, int count) {
        std::string text;
        while (count-- > 0)
            text += letter;
        return text;
    };
    // An "a" weighs 1, a 好 weighs 2, and 60 is the limit. After 59 times "a" the 好 would make 61,
    // so it is dropped whole and 59 remain. Line breaks are taken out, too, but that doesn't count
    // as a cut.
    const struct {
        std::string text, sent;
        bool isCut;
    } cases[] = {
        {repeat("a", 60), repeat("a", 60), false},
        {repeat("a", 61), repeat("a", 60), true},
        {repeat("好", 30), repeat("好", 30), false},
        {repeat("好", 31), repeat("好", 30), true},
        {repeat("a", 59) + "好", repeat("a", 59), true},
        {"a\r\nb\n", "ab", false},
        {"\n\r", "", false},
    };
    for (const auto& [text, sent, isCut] : cases) {
        std::string msg = text;
        EXPECT_EQ(UIChatInputBox::CutoutInputMsg(msg), isCut) << text;
        EXPECT_EQ(msg, sent);
    }
}

TEST_F(ChatWindow, EachChannelRestsForItself) {
    constexpr std::int32_t readyGame = 7811;
    ZORProtocol::Send(readyGame);
    Open();
    const auto write = [](const char* text) {
        In<UIChat>().FindDeep("InputTxt")->Get<TextField>()->SetValue(text);
        Tap(*In<UIChat>().FindDeep("BtnSend"));
        Run(3);
        // The prompt is read while it is still up. The longer run afterwards lets it go, so that
        // the next call doesn't find it again.
        const Texts told = Seen<UIPromptMessage>();
        Run(30);
        return told;
    };
    const auto newest = [] { return UIChat::instance()->Lines().back()->msg; };
    EXPECT_THAT(write("\n"), Contains("Please write something."));
    EXPECT_THAT(write("one"), IsEmpty());
    EXPECT_EQ(newest(), "one");
    EXPECT_THAT(write("two"), Contains("Not so fast."));
    // A refused text stays in the field, and so it can be sent in Language below, where nothing
    // has been said yet.
    EXPECT_EQ(In<UIChat>().FindDeep("InputTxt")->Get<TextField>()->Value(), "two");
    UIChat::instance()->SetChannel(Language);
    In<UIChat>().FindDeep("InputTxt")->Get<TextField>()->Select();
    Input::PlayKey("return", true);
    Input::PlayKey("return", false);
    Run(3);
    EXPECT_EQ(newest(), "two") << "the return key sends, too";

    // A place goes to a channel that has rested, and the window follows
    Run(100);
    UIChat::ShareCoordinate("Port", 1, 41, 7);
    Run(2);
    EXPECT_FALSE(In<UIChat>().FindDeep("ChatSelectChannelBox")->Child(1)->Child(2)->IsShown()) << "no guild";
    Tap(*In<UIChat>().FindDeep("ChatSelectChannelBox")->Child(1)->Child(0));
    Run(10);
    EXPECT_EQ(UIChat::CurChannel, World);
    EXPECT_EQ(UIChat::instance()->Lines().back()->stringValue1, "Port");
    // The shared place counts as a line of World, so World has to rest again.
    EXPECT_THAT(write("too soon"), Contains("Not so fast."));

    Do("ban");
    Run(3);
    EXPECT_THAT(Seen<UIChat>(), Contains("You may not write now."));
    EXPECT_FALSE(In<UIChat>().FindDeep("InputTxt")->IsShown());
}

}  // namespace
