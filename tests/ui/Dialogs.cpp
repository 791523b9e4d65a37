/*
 * Opens the common dialogs through the manager of the windows, presses their buttons and compares
 * the texts that they show and the callbacks that they make. The fixture loads four windows
 * beforehand, so most tests find them at once; two unload one again to see what happens to calls
 * that come too early. Time is counted in frames, ten to a second. Callbacks from Note write into
 * told, where order and number both matter.
 */
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/assets/Template.h"
#include "engine/render/Camera.h"
#include "engine/system/Unicode.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "ui/TestWindows.h"
#include "ui/UIManagerC.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIEditInput.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIInputField.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

struct Dialogs : WindowTest {
    Dialogs() {
        for (const auto* name : {"UIHint", "UIEditInput", "UIScreenBlock"})
            UIManager::instance()->Load(name, false);
        UIManager::instance()->Load("UIPromptMessage", true);
        // The tests use the windows without asking whether they are there, so loading has to be
        // done by now.
        Run(30);
    }

    /// The texts of a window that can be seen.
    template <class T>
    static std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        // Empty texts are left out, so a hint without a title has its question at 0.
        for (const Text* text : UIManager::GetUI<T>()->object->template GetAllBelow<Text>())
            if (!text->GetText().empty()) texts.push_back(text->GetText());
        return texts;
    }
    /// From the left.
    template <class T>
    static void Press(std::size_t button) {
        // A button that isn't there throws and fails the test. The click is called directly,
        // without a finger or a frame.
        UIManager::GetUI<T>()->object->template GetAllBelow<Button>().at(button)->click();
    }

    Callback<void()> Note(std::string text) {
        return {UIManager::instance(), [this, text] { told.push_back(text); }};
    }
    std::vector<std::string> told;
};
using Told = std::vector<std::string>;

TEST_F(Dialogs, AHintCallsWhatItsButtonMeans) {
    // The next hint takes the place of this one, whose callback is then never called.
    UIHint::ShowHint(HintType::YesNo, "", "First?", Note("lost"));
    UIHint::ShowHint(HintType::YesNo, "Sell", "All?", Note("yes"), Note("never"));
    Told texts = Texts<UIHint>();
    texts.resize(2);  // the buttons have theirs from the tables
    EXPECT_EQ(texts, (Told{"Sell", "All?"}));
    EXPECT_EQ(UIManager::GetUI<UIHint>()->object->GetAllBelow<Button>().size(), 2u);
    // The left button of this kind only closes the hint: neither "yes" nor "never" is told.
    Press<UIHint>(0);
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    UIHint::ShowHint(HintType::CancelBlack, "", "All?", Note("yes"), Note("no"));
    Press<UIHint>(0);  // neither
    UIHint::ShowHint(HintType::CancelBlack, "", "All?", Note("yes"), Note("no"));
    // The second button calls the second callback. Of its three outcomes only this one says "no";
    // the "yes" in told comes from the single button of the last hint.
    Press<UIHint>(1);
    UIHint::ShowHint(HintType::Yes, "", "All?", Note("yes"));
    Press<UIHint>(0);
    EXPECT_EQ(told, (Told{"no", "yes"}));
}

TEST_F(Dialogs, AHintMayLeadToTheNext) {
    UIHint::ShowHint(HintType::Yes, "", "Sell?", {UIManager::instance(), [this] {
                                                      told.push_back("sold");
                                                      UIHint::ShowHint(HintType::Yes, "", "Buy?",
                                                                       Note("bought"));
                                                  }});
    // The callback opens the window again while its button is still at work. Were the window
    // closed after the callback, the second question would vanish with it.
    Press<UIHint>(0);
    EXPECT_EQ(Texts<UIHint>().at(0), "Buy?");
    Press<UIHint>(0);
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    EXPECT_EQ(told, (Told{"sold", "bought"}));
}

TEST_F(Dialogs, TextInputGivesOnlyWhatWasTypedThisTime) {
    // Opens the dialog anew and gives its field. Button 1 confirms and button 0 cancels.
    const auto ask = [this] {
        UIEditInput::ShowEditInput(
            {UIManager::instance(), [this](std::string text) { told.push_back(text); }});
        return UIManager::GetUI<UIEditInput>()->object->GetBelow<TextField>();
    };
    ask()->SetValue("Rosa");
    Press<UIEditInput>(1);
    ask();
    // Neither the "Rosa" of the last time nor an empty text is given.
    Press<UIEditInput>(1);  // nothing typed
    ask()->SetValue("Tom");
    Press<UIEditInput>(0);  // cancelled
    EXPECT_EQ(told, Told{"Rosa"});
    EXPECT_FALSE(UIManager::IsShow<UIEditInput>());
}

TEST_F(Dialogs, FieldsKeepOutWhatTheirPurposeRefuses) {
    // Tries each letter by itself and gives those that are refused, in their order.
    const auto refused = [](CheckIllegalType type) {
        UIInputField field;
        field.IllegalType = type;
        // Must follow the choice of the type, which it puts into effect.
        field.SetIllegalType();
        std::string all;
        // In this form each letter is one element, even the last, which takes four bytes as UTF-8.
        for (const char32_t letter : std::u32string(U"aZ9é中_- ,©★😀")) {
            const std::string one = Unicode::ToUtf8({&letter, 1});
            if (field.CheckHasIllegal(one)) all += one;
        }
        return all;
    };
    EXPECT_EQ(refused(CheckIllegalType::Name), "_- ,©★😀");
    // The name of a player may hold the four signs "_- ," that the stricter type refuses.
    EXPECT_EQ(refused(CheckIllegalType::PlayerName), "©★😀");

    UIInputField name;
    name.SetIllegalType();
    // A letter that is allowed comes back as it is.
    EXPECT_EQ(name.OnValidateInputCheckIllegal('a'), U'a');
    // Without tables the text that holds the stand-in is its own number: what was typed is dropped.
    EXPECT_EQ(name.OnValidateInputCheckIllegal('-'), GameDataManager::IsLoaded() ? U'□' : U'\0');
}

TEST_F(Dialogs, MessagesStayUntilTheyCanHaveBeenRead) {
    const auto seconds = [](int count) { Run(count * 10); };
    UIPromptMessage::StackMsg("one");
    UIPromptMessage::CenterMsg(
        "two, which is much longer, and so it is still there when the first one has gone");
    // The first "one" is still there, so the message isn't added again.
    UIPromptMessage::StackMsg("one");
    EXPECT_EQ(Texts<UIPromptMessage>().size(), 2u) << "told again it isn't there twice";
    // Both are there after one second; after three the short one has gone, and after seven the
    // long one, too.
    seconds(1);
    EXPECT_EQ(Texts<UIPromptMessage>().size(), 2u);
    seconds(2);
    EXPECT_EQ(Texts<UIPromptMessage>().size(), 1u);
    seconds(4);
    EXPECT_EQ(Texts<UIPromptMessage>(), Told());

    for (const char* message : {"1", "2", "3", "4"})
        UIPromptMessage::StackMsg(message);
    // Half a second is too short for any of them to run out, so the "1" was pushed out by the
    // fourth.
    Run(5);
    EXPECT_EQ(Texts<UIPromptMessage>(), (Told{"2", "3", "4"})) << "for more there is no room";
}

TEST_F(Dialogs, MessagesLieBelowAllThatShallBeRead) {
    UIPromptMessage::StackMsg("one");
    const auto top = [] {
        const Rect place = UIManager::GetUI<UIPromptMessage>()
                               ->object->GetAllBelow<Text>()
                               .at(0)
                               ->object->Rect()
                               ->ScreenRect();
        // Y grows upwards, so this is the upper edge of the message.
        return place.y + place.height;
    };
    const float usual = top();
    // The two windows serve only as names for who needs the room; each has one place of its own.
    const auto& title = *UIManager::GetUI<UIHint>();
    const auto& above = *UIManager::GetUI<UIEditInput>();
    // This place reaches from 60 to 10 below the usual upper edge, so the message has to go
    // beneath it.
    UIPromptMessage::StayClearOf(title, {0, usual - 60, 500, 50});
    const float below = top();
    EXPECT_LT(below, usual - 60);
    // This one alone would need less, but the lower of the two decides.
    UIPromptMessage::StayClearOf(above, {0, usual - 10, 500, 20});
    EXPECT_LT(top(), usual - 60);
    // An empty place gives the room back, for this window only.
    UIPromptMessage::StayClearOf(above, {});
    EXPECT_EQ(top(), below) << "the window below still has its title";
    UIPromptMessage::StayClearOf(title, {});
    EXPECT_EQ(top(), usual);
}

TEST_F(Dialogs, MessagesLieBelowATitleThatHasJustBeenLoaded) {
    const Ref<Object> title = Template::Read(R"({ "interface": true, "anchor": "fill", "nodes": [{
        "text": "Who goes?", "anchor": "top", "at": [0, -10], "box": [500, 40],
        "components": { "StaysReadable": {} } }] })",
                                             "title")
                                  ->Make(Interface::Root());
    // The title needs frames to be laid out and to claim its room before the message comes.
    Run(2);
    UIPromptMessage::StackMsg("one");
    const auto place = [](Object& of) { return of.GetAllBelow<Text>().at(0)->object->Rect()->ScreenRect(); };
    const Rect message = place(*UIManager::GetUI<UIPromptMessage>()->object);
    EXPECT_LT(message.y + message.height, place(*title).y);
    title->Destroy();
}

TEST_F(Dialogs, OfMessagesAtAPlaceTheNewestIsSeen) {
    // Both messages come before their window does. They have to wait for it, and the later one
    // replaces the earlier.
    UIManager::instance()->Unload(UIManager::HashOf<UIPromptMessage>());
    UIPromptMessage::PositionMsg("early");
    UIPromptMessage::PositionMsg("later");
    Run();
    EXPECT_EQ(Texts<UIPromptMessage>(), Told{"later"});
    UIPromptMessage::PositionMsg("now", eFlyObjPositionType::SceneObj, {0, 0, 5});
    // With the window loaded no frame is needed.
    EXPECT_EQ(Texts<UIPromptMessage>(), Told{"now"});
    Run(22);
    EXPECT_EQ(Texts<UIPromptMessage>(), Told());
}

TEST_F(Dialogs, AMessageStandsWhereItsPlaceIsSeen) {
    Object* eye = Object::Create("eye");
    eye->Add<Camera>()->main = true;
    Run(1);
    const auto* message = UIManager::GetUI<UIPromptMessage>()->object->Find("positionMsg");
    const Vector2 middle = Interface::Root()->Rect()->Size() / 2.0f;
    // Straight ahead of the camera and the middle of the interface are the same spot on the
    // screen, reached from the scene's and from the interface's coordinates.
    const std::pair<eFlyObjPositionType, Vector3> places[] = {
        {eFlyObjPositionType::SceneObj, {0, 0, 5}}, {eFlyObjPositionType::UIObj, Vector3(middle, 0)}};
    for (const auto& [kind, place] : places) {
        UIPromptMessage::PositionMsg("here", kind, place);
        const Vector3 seen = message->transform.Position();
        EXPECT_NEAR(seen.x, middle.x, 1);
        EXPECT_NEAR(seen.y, middle.y, 1);
    }
    eye->Destroy();
}

TEST_F(Dialogs, AMessageAtTheEdgeStaysOnTheScreen) {
    const float width = Interface::Root()->Rect()->Size().x;
    // With its middle at 0 or at the full width, half of the box would stick out; it has to be
    // pushed back inside.
    for (const float x : {0.0f, width}) {
        UIPromptMessage::PositionMsg("There isn't enough room.", eFlyObjPositionType::UIObj, {x, 100, 0});
        const Object* message = UIManager::GetUI<UIPromptMessage>()->object->Find("positionMsg");
        const Rect box = message->Find("box")->Rect()->ScreenRect();
        EXPECT_GT(box.x, 0);
        EXPECT_LT(box.x + box.width, width);
    }
}

TEST_F(Dialogs, TheScreenBlockCountsItsLocks) {
    // Heard once: the lock further down doesn't add a second "lifted".
    UIScreenBlock::OnUnLockEventOneTime().Add(Note("lifted"));
    UIScreenBlock::Lock(true);
    UIScreenBlock::Lock(true);
    UIScreenBlock::Lock(false);
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    UIScreenBlock::Lock(false);
    // The count must not fall below zero, or the next lock would be swallowed.
    UIScreenBlock::Lock(false);  // one too many
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
    EXPECT_EQ(told, Told{"lifted"});

    // A lock that nobody opens goes by itself; whoever waits for that may lock anew.
    const Object* sign = UIManager::GetUI<UIScreenBlock>()->object->Find("sign");
    // Lasts two seconds, which are 20 frames. The sign is still hidden after 9 and shown after 11.
    UIScreenBlock::Lock(true, false, 2);
    UIScreenBlock::OnUnLockEventOneTime().Add(
        {UIManager::instance(), [] { UIScreenBlock::Lock(true, true, 2); }});
    Run(9);
    EXPECT_FALSE(sign->IsShown());
    Run(2);
    EXPECT_TRUE(sign->IsShown());
    // 21 frames in all: the first lock has run out, and its callback has set the second.
    Run(10);
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());  // the second lock
    // Now 36 frames, about 16 into the second lock. The first would have its sign by then; this
    // one, locked with true, goes without.
    Run(15);
    EXPECT_FALSE(sign->IsShown());
    // At 46 frames the second has had its 20 as well.
    Run(10);
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
}

TEST_F(Dialogs, ALateAnswerLeavesTheLockToWhoWaitsByThen) {
    using Question = AnswerLock<class AQuestion>;
    Question::Begin();
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    // True says that the lock was still its own and has been opened.
    EXPECT_TRUE(Question::End());
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());

    Question::Begin();
    // A little over ten seconds, after which the question's lock has given up.
    Run(101);
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
    UIScreenBlock::Lock(true);
    // Opening here would take away the lock of somebody else, so the late answer only says false.
    EXPECT_FALSE(Question::End());
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    UIScreenBlock::Lock(false);
}

TEST_F(Dialogs, TheGameLibraryLocksAndSpeaks) {
    // Finds the function by its name and hands it the address of its arguments. The value is a
    // copy that lives until the call returns, and a literal becomes a pointer.
    const auto call = [](const char* method, auto value) {
        UIManagerC door;
        (*NativeTable::Of<UIManagerC>().FindFunction(method))(door, &value);
    };
    call("ScreenLockCS", std::int32_t{1});
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    call("ScreenLockCS", std::int32_t{0});
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
    call("CenterMsg", "The mail is here");  // its block holds a pointer to the text
    EXPECT_EQ(Texts<UIPromptMessage>(), Told{"The mail is here"});
    call("CenterMsgByPkey", std::int32_t{1800010});
    // The last one, as the message before it is still shown.
    EXPECT_EQ(Texts<UIPromptMessage>().back(), StringReader::GetString(1800010));
}

TEST_F(Dialogs, AnUnlockBeforeTheBlockIsLoadedCounts) {
    UIManager::instance()->Unload(UIManager::HashOf<UIScreenBlock>());
    UIScreenBlock::Lock(true);
    UIScreenBlock::Lock(false);
    // When the window arrives, it has to go by the count, which is back at 0, and not by the lock
    // that had it loaded.
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
}

}  // namespace
