/*
 * Checks the card of another player, the invitations and blocks made on it, and the clock. Each
 * test begins with the window open and the offline game running. Cards are asked for by events and
 * buttons are clicked through their handlers; the game's answers take frames, so the helpers run
 * some before they read the nodes or the newest message.
 */
#include <ctime>

#include "engine/Frame.h"
#include "engine/core/Object.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflinePlayer.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControl.h"

namespace {

/// The village's lowest window, and the offline game behind it.
class Hud : public OfflinePlayer {
protected:
    static constexpr std::uint32_t neighbour = 900001;

    Hud() {
        UIManager::Create().LoadBaseUI();
        UIManager::OpenUI<UIBasicControl>();
        // The window takes some frames to open; the limit of 100 keeps a failure from hanging the
        // test.
        for (int i = 0; i < 100 && !UIBasicControl::Instance(); ++i)
            Run(1);
        Run(10);
    }
    ~Hud() override {
        UIManager::instance()->LoadBaseUI();  // hides what is still open
        UIManager::instance()->UnloadOther();
        Run(3);
    }

    // Scripts and frames move on by the same 0.1 seconds, so Run(120) plays 12 seconds.
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) {
            Ivra::Call.Ivra_Update(0.1f);
            Frame::Run(0.1, false);
        }
    }
    static Object& Node(const char* name) { return *UIBasicControl::Instance()->object->FindDeep(name); }

    /// The buttons on a new card of the neighbour.
    static std::string Card() {
        // The empty request comes first, so that the second isn't for a card already there.
        ZOREvent::Raise(RequestShowProfile{});
        ZOREvent::Raise(RequestShowProfile{neighbour});
        Run(4);
        return Buttons();
    }
    static std::string Buttons() {
        std::string shown;
        if (Node("SendBtn").IsShown()) shown += "invite ";
        if (Node("BlackListBtn").IsShown()) shown += "block ";
        return shown;
    }
    /// What the player is told then.
    static std::string Press(const Object& button) {
        button.Get<Button>()->click();
        return Message();
    }
    static std::string Message() {
        Run(4);
        const auto messages =
            UIManager::GetUI<UIPromptMessage>()->object->FindDeep("Group")->GetAllBelow<Text>();
        // The newest message is the last of the group.
        return messages.empty() ? "" : messages.back()->GetText();
    }
};

TEST_F(Hud, TheCardShowsHowTheNeighbourStandsToThePlayer) {
    EXPECT_EQ(Card(), "invite block ");
    EXPECT_EQ(Node("TargetRoleName").Get<Text>()->GetText(), "Robin");
    EXPECT_EQ(Press(Node("SendBtn")), "Invitation sent.");
    EXPECT_EQ(Card(), "invite block ");
    EXPECT_EQ(Press(Node("SendBtn")), "You have invited them already.");
    Run(120);
    EXPECT_EQ(Card(), "block ") << "friends now";

    Press(Node("BlackListBtn"));
    const Object& question = *UIManager::GetUI<UIHint>()->object->FindDeep("typeYesNo");
    ASSERT_TRUE(question.IsShown());
    // Nothing is blocked until the question is answered with yes.
    EXPECT_EQ(Buttons(), "block ");
    EXPECT_EQ(Press(*question.Find("yes")), "Blocked.");
    EXPECT_EQ(Buttons(), "");
    // The same account enters again, so the block must have outlasted the session.
    Enter(account);
    EXPECT_EQ(Card(), "");
}

TEST_F(Hud, NobodyKnowsAStranger) {
    ZOREvent::Raise(RequestShowProfile{5});
    EXPECT_EQ(Message(), "There is no such player.");
    EXPECT_FALSE(Node("TargetInfo").IsShown());
}

TEST_F(Hud, TheClockShowsTheServersDay) {
    const auto now = static_cast<std::time_t>(TimeComponent::GetServerTimestamp());
    char day[16];
    // Taken in UTC, and the spaces make sure that the whole date matches.
    std::strftime(day, sizeof day, " %m/%d ", std::gmtime(&now));
    EXPECT_THAT(Node("showServerTime").Get<Text>()->GetText(), testing::HasSubstr(day));
}

}  // namespace
