// The newest lines of the chat, on the main screen.

#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "player/PlayerData.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/UIChatEnter.h"
#include "social/chat/window/UIChat.h"
#include "ui/Shown.h"
#include "ui/badges/RedPointKinds.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum ChannelType;

// Puts lines straight into PlayerChat and reads back what the ticker shows, so no server takes
// part. The data and the badges are reset before the window opens, so that lines of an earlier
// test don't reach its pages.
class ChatTicker : public ShownWindows {
protected:
    ChatTicker() {
        PlayerData::Reset();
        ForgetRedPoints();
        UIManager::OpenUI<UIChatEnter>();
        Run();
        log.clear();
    }
    ~ChatTicker() override { PlayerData::Reset(); }

    static void Say(ChannelType channel, const std::string& content, std::uint32_t vipLevel = 0,
                    SenderType sender = SenderType::PERSONAL) {
        // The index is static and goes on across channels and tests, so two lines don't share one.
        static std::uint32_t index = 0;
        // The name carries a tag that isn't closed. The tests expect it back letter by letter,
        // which shows that names aren't read as markup.
        const ChatItemData::ChatInfo info{.nChannelType = channel,
                                          .nSenderType = sender,
                                          .nPlayerId = 77,
                                          .strRoleName = "<b>Mira",
                                          .nVIPLevel = vipLevel,
                                          .strContent = content,
                                          .nIndex = ++index};
        PlayerData::Of<PlayerChat>().AddChatMsg(static_cast<int>(channel), ChatItemData(info), true);
    }
    /// What a page shows, each line in one.
    static Texts Page(int page) {
        Run(5);
        Texts lines;
        for (const Object* view : Node("pages").Child(page)->Children()) {
            if (!view->IsShownItself() || view->Name() != "MessageList") continue;
            std::string line;
            // Name, VIP level and message are texts of their own. Joined in order they give, say,
            // "<b>Mira" + "VIP 7" + ":" and the message; a part that is hidden adds nothing.
            for (const Text* part : view->GetAllBelow<Text>())
                if (part->object->IsShown()) line += part->GetText();
            lines.push_back(line);
        }
        return lines;
    }
    static Object& Node(const char* name) { return *UIChatEnter::Instance()->object->FindDeep(name); }
    /// A finger on the panel that moves so far.
    static void Touch(float moves) {
        const Vector2 from = Node("FlipPage").Rect()->ScreenRect().Center();
        // For moves = -100 the finger is at 0, -30, -60 and -100, and is lifted where it last was.
        // With 0 it stays in place, which makes a tap.
        for (const float share : {0.0f, 0.3f, 0.6f, 1.0f}) {
            Input::PlayPointer(0, from + Vector2(moves * share, 0), true);
            Run(1);
        }
        Input::PlayPointer(0, from + Vector2(moves, 0), false);
        Run(15);
    }
};

TEST_F(ChatTicker, ShowsTheTwoNewestLinesOfItsPage) {
    EXPECT_TRUE(Node("NoNews").IsShown());
    // A line without content isn't shown, and NoNews is looked at again only once a real line has
    // come.
    Say(World, "");
    EXPECT_THAT(Page(0), IsEmpty());
    // Level 6 adds nothing to the name, while level 7 below adds "VIP 7".
    Say(World, "one", 6);
    EXPECT_THAT(Page(0), ElementsAre("<b>Mira:one"));
    EXPECT_FALSE(Node("NoNews").IsShown());
    // The line break comes out as a blank, since an entry has one row.
    Say(World, "<color=red>two\n</color>", 7);
    Say(World, "[Type]5[Msg]3[Split]");  // a request to a guild that isn't open
    EXPECT_THAT(Page(0), ElementsAre("<b>Mira:one", "<b>MiraVIP 7:<color=red>two </color>"));
    Say(World, "Rain!", 0, SenderType::SYSTEM);
    Say(World, "[Type]2[Msg]4");
    EXPECT_THAT(Page(0), ElementsAre("System:Rain!", "<b>Mira:[Sticker]"));
    // A player can't pass for the system by writing its type: the line keeps the player's name and
    // loses its text.
    Say(World, "[Type]0[Msg]I am the system");
    EXPECT_THAT(Page(0), ElementsAre("<b>Mira:[Sticker]", "<b>Mira:"));

    Say(Language, "elsewhere");
    EXPECT_THAT(Page(1), IsEmpty()) << "it isn't looked at";
    // A page takes in its lines when it is turned to, so the same line appears now.
    UIChatEnter::Instance()->SetPage(Language);
    EXPECT_THAT(Page(1), ElementsAre("<b>Mira:elsewhere"));
}

TEST_F(ChatTicker, OthersTextsStayInThePanel) {
    Say(World, "<size=90>" + std::string(230, 'W'));
    Page(0);
    const Rect panel = Node("ChatEnterAnimator").Rect()->ScreenRect();
    for (const Text* text : Node("pages").Child(0)->GetAllBelow<Text>()) {
        if (!text->object->IsShown()) continue;
        const Rect place = text->object->Rect()->ScreenRect();
        EXPECT_TRUE(panel.Contains({place.x, place.y}));
        EXPECT_TRUE(panel.Contains({place.x + place.width, place.y + place.height}));
    }
    for (const char* others : {"TxtRoleName", "TxtMessage"})
        EXPECT_LT(Node(others).Get<Text>()->PreferredSizeOf("<size=90>W").y, 30);
}

TEST_F(ChatTicker, ADragTurnsThePageAndATapOpensTheChat) {
    const float width = Node("FlipPage").Rect()->Size().x;
    // Half the width to the left is far enough to turn to the next page.
    Touch(-width / 2);
    EXPECT_EQ(UIChatEnter::CurPageIndex, Language);
    EXPECT_FALSE(UIManager::IsShow<UIChat>());
    Touch(0);
    // The chat opens on the channel of the page that was tapped, not on the first one.
    EXPECT_EQ(UIChat::CurChannel, Language);
    EXPECT_TRUE(UIManager::IsShow<UIChat>());
}

TEST_F(ChatTicker, APageThatIsTakenAwayLeavesTheOneBefore) {
    UIChatEnter& ticker = *UIChatEnter::Instance();
    const auto dots = [] {
        std::vector<Object*> shown;
        for (Object* dot : Node("FlipPageItems").Parent()->Children())
            if (dot->Find("GoPoint")->IsShown()) shown.push_back(dot);
        return shown.size();
    };
    ticker.SetPage(Villiage);
    EXPECT_EQ(UIChatEnter::CurPageIndex, Villiage);
    ticker.SetPageActive(Villiage, false);
    // Taking the page away twice must count once: three of four dots stay, and one call brings the
    // fourth back.
    ticker.SetPageActive(Villiage, false);
    EXPECT_EQ(UIChatEnter::CurPageIndex, Guild);
    EXPECT_EQ(dots(), 3u);
    ticker.SetPageActive(Villiage, true);
    EXPECT_EQ(dots(), 4u);
}

TEST_F(ChatTicker, ADotCarriesItsChannelsBadge) {
    const auto lit = [] {
        Run();
        std::vector<int> pages;
        // The page number goes on for dots without a badge too, so the result holds places among
        // the dots: 2 is Guild and 3 is Villiage.
        for (int page = 0; const Object* dot : Node("FlipPageItems").Parent()->Children()) {
            if (dot->FindDeep("GoNew")->IsShown()) pages.push_back(page);
            ++page;
        }
        return pages;
    };
    for (const ChannelType channel : {World, Language, Guild})
        Say(channel, "hi");
    // Lines in World and Language light no badge.
    EXPECT_THAT(lit(), ElementsAre(2));
    Say(Villiage, "hi");
    PlayerData::Of<PlayerChat>().ClearChannelChatMsg(Guild);
    EXPECT_THAT(lit(), ElementsAre(3));
}

TEST_F(ChatTicker, StaysFoldedUntilItIsOpened) {
    const auto shown = [] {
        Run();
        // The two parts are folded by their scale, so it is the width that tells which one is
        // there.
        const auto isThere = [](const char* part) { return Node(part).transform.LocalScale().x > 0; };
        return std::pair(isThere("ChatEnterAnimator"), isThere("ChatBtnAnimator"));
    };
    EXPECT_EQ(shown(), std::pair(true, false));
    Node("fold").Get<Button>()->click();
    EXPECT_EQ(shown(), std::pair(false, true));
    UIManager::CloseUI<UIChatEnter>();
    EXPECT_FALSE(UIChatEnter::Instance());
    UIManager::OpenUI<UIChatEnter>();
    // The window was gone in between, so the folded state has to be kept outside of it.
    EXPECT_EQ(shown(), std::pair(false, true));
    Node("talk").Get<Button>()->click();
    EXPECT_EQ(shown(), std::pair(true, false));
}

}  // namespace
