/*
 * Plays the village's lowest window against an offline game and checks what a player would read
 * there, then checks the arithmetic of the maps and the picture of a quest mark. Hud opens the
 * window and moves the game library and the engine on together. Its helpers let a few frames pass
 * between an action and a look at the result, so a test is a chain of presses and readings in
 * which each step builds on the ones before. The map tests need no window: they compare computed
 * positions, or build a single mark from a template.
 */
#include <ctime>

#include "engine/Frame.h"
#include "engine/assets/Template.h"
#include "engine/core/Object.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/QuestEvents.h"
#include "player/OfflinePlayer.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/hud/MapManager.h"
#include "world/hud/MapMarks.h"
#include "world/hud/UIBasicControl.h"

namespace {

/// The village's lowest window, and the offline game behind it.
class Hud : public OfflinePlayer {
protected:
    static constexpr std::uint32_t neighbour = 900001;

    Hud() {
        UIManager::Create().LoadBaseUI();
        UIManager::OpenUI<UIBasicControl>();
        // Opening takes an unknown number of frames, so this waits up to 100 of them, which is ten
        // seconds of game time.
        for (int i = 0; i < 100 && !UIBasicControl::Instance(); ++i)
            Run(1);
        Run(10);
    }
    ~Hud() override {
        UIManager::instance()->LoadBaseUI();  // hides what is still open
        // Comes after the base windows are loaded, and the three frames that follow let the change
        // take effect before the offline game ends.
        UIManager::instance()->UnloadOther();
        Run(3);
    }

    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) {
            // Both clocks move by the same 0.1 seconds, the library's first, so Run(120) is twelve
            // seconds for either side.
            Ivra::Call.Ivra_Update(0.1f);
            Frame::Run(0.1, false);
        }
    }
    // The window has to be open and the name has to exist, as both are dereferenced unchecked.
    static Object& Node(const char* name) { return *UIBasicControl::Instance()->object->FindDeep(name); }

    /// The buttons on a new card of the neighbour.
    static std::string Card() {
        // Closing first makes sure that the buttons belong to a newly opened card and not to one
        // left from before.
        UIBasicControl::Instance()->CloseProfile();
        UIBasicControl::Instance()->ShowProfile(neighbour);
        Run(4);
        return Buttons();
    }
    // Reads the card as it is, without opening it again, so a test can see whether an open card
    // changes by itself. Each word ends in a space, as in "invite block ".
    static std::string Buttons() {
        std::string shown;
        if (Node("SendBtn").IsShown()) shown += "invite ";
        if (Node("BlackListBtn").IsShown()) shown += "block ";
        return shown;
    }
    /// What the player is told then.
    static std::string Press(const Object& button) {
        // Calls the handler itself instead of sending a touch, so whether the button is shown has
        // to be checked apart.
        button.Get<Button>()->click();
        return Message();
    }
    static std::string Message() {
        Run(4);
        // Gives an empty string when no text is found below the group.
        const auto* message =
            UIManager::GetUI<UIPromptMessage>()->object->FindDeep("Group")->GetBelow<Text>();
        return message ? message->GetText() : "";
    }
};

// Invites, waits until the two are friends, then blocks. The order matters: the second invitation
// is refused only because of the first, and the neighbour needs the twelve seconds to accept.
TEST_F(Hud, TheCardShowsHowTheNeighbourStandsToThePlayer) {
    EXPECT_EQ(Card(), "invite block ");
    EXPECT_EQ(Node("TargetRoleName").Get<Text>()->GetText(), "Anna");
    EXPECT_EQ(Press(Node("SendBtn")), "Invitation sent.");
    EXPECT_EQ(Card(), "invite block ");
    EXPECT_EQ(Press(Node("SendBtn")), "You have invited them already.");
    Run(120);
    EXPECT_EQ(Card(), "block ") << "friends now";

    // The answer is ignored, since a question comes first. Until "yes" is pressed the card has to
    // stay as it was.
    Press(Node("BlackListBtn"));
    const Object& question = *UIManager::GetUI<UIHint>()->object->FindDeep("typeYesNo");
    ASSERT_TRUE(question.IsShown());
    EXPECT_EQ(Buttons(), "block ");
    EXPECT_EQ(Press(*question.Find("yes")), "Blocked.");
    EXPECT_EQ(Buttons(), "");
    // Entering again with the same account shows that the block was kept by the game and not just
    // by the window.
    Enter(account);
    EXPECT_EQ(Card(), "");
}

TEST_F(Hud, NobodyKnowsAStranger) {
    UIBasicControl::Instance()->ShowProfile(5);
    EXPECT_EQ(Message(), "There is no such player.");
    EXPECT_FALSE(Node("TargetInfo").IsShown());
}

TEST_F(Hud, TheClockShowsTheServersDay) {
    const auto now = static_cast<std::time_t>(TimeComponent::GetServerTimestamp());
    // Two digits each for month and day, a slash, two spaces and the final zero take 8 of the 16
    // bytes.
    char day[16];
    std::strftime(day, sizeof day, " %m/%d ", std::gmtime(&now));
    EXPECT_THAT(Node("showServerTime").Get<Text>()->GetText(), testing::HasSubstr(day));
}

// Maps

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(glm::distance(a, b), 0, 0.01f) << a.x << " " << a.y << " " << a.z;
}

TEST(Maps, MarksLieWhereThingsAre) {
    using namespace MapManager;
    const Vector3 player{10, 5, 20};
    // Pairs of an offset from the player and the mark expected for it. Height is dropped and z
    // becomes the map's y. Up to 75 the offset is kept, beyond that it is shortened to 75 in the
    // same direction: (-70.71, -70.71) is 100 long, so both parts shrink to -53.03. A zero offset
    // has no direction and stays zero.
    const std::pair<Vector3, Vector3> marks[] = {
        {{0, 9, 74.9f}, {0, 74.9f, 0}}, {{0, 0, 100}, {0, 75, 0}},
        {{100, 0, 0}, {75, 0, 0}},      {{-70.71f, 0, -70.71f}, {-53.03f, -53.03f, 0}},
        {{0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& [away, mark] : marks)
        ExpectNear(ObjectPosToMiniMap(player, player + away, 1), mark);
    ExpectNear(PlayerPosToMiniMap(player, 2), {-20, -40, 0});

    // Both factors apply: 10 * 1.5 * 4 = 60 and 20 * 1.5 * 4 = 120. The way back on the next line
    // can't restore the height, which becomes 0.
    ExpectNear(ObjectPosToMap(player, 1.5f, 4), {60, 120, 0});
    ExpectNear(ClickPosToMovePos({60, 120, 0}, 1.5f, 4), {10, 0, 20});
    ExpectNear(DestinationChange({30, 40, 0}, 1, 2), {60, 80, 0});
    // The map turns the other way round, so 90 becomes -90, read back as 270.
    ExpectNear(Rotation::ToEuler(PlayerRotationInMap(90)), {0, 0, 270});
}

using MapMarks = LoadedTables;

TEST_F(MapMarks, AVillagerIsMarkedWhileThereIsAQuest) {
    Object* object =
        Template::Read(R"({ "widget": "UIMapIcon", "nodes": [{ "name": "IconImg", "picture": "" }] })",
                       "mark")
            ->Make(Interface::Root());
    const Picture& icon = *object->GetBelow<Picture>(true);
    MiniMapNpcQuestData mark(object->Get<UIMapIcon>(), {1, eNPCQuestState::AcceptMainQuest, {1, 0, 2}});
    EXPECT_EQ(mark.QuestRectTransform, object->Rect());
    // An empty string stands for a picture that is switched off or whose object is hidden.
    const auto shown = [&] {
        RunFrames();
        return icon.IsOn() && icon.object->IsShown() ? icon.Address() : "";
    };
    EXPECT_EQ(shown(), "Icon/quest_new");
    mark.UpdateParameter({1, eNPCQuestState::None, {3, 0, 4}});
    EXPECT_EQ(shown(), "");
    // The position is kept up to date even while the mark is hidden.
    ExpectNear(mark.Position, {3, 0, 4});
    mark.UpdateParameter({1, eNPCQuestState::TalkOther, {3, 0, 4}});
    EXPECT_EQ(shown(), "Icon/quest_done");
    object->Destroy();
    // The widget is gone by now; an update that comes late has to be harmless.
    mark.UpdateParameter({1, eNPCQuestState::None, {5, 0, 6}});
}

}  // namespace
