/*
 * Plays pointer, key and text input into one text field and checks its value and what it tells its
 * listeners. Press(), Type() and Keys() play their input and then run a frame, so a test sees the
 * outcome as soon as they return. Both listeners write into one shared log, where "[x]" is a
 * change to x and "end:x" is the end of typing with x, so one comparison covers the texts and
 * their order.
 */
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/TextField.h"

namespace {

class TextFields : public testing::Test {
protected:
    TextFields() {
        top = Template::Read(R"({"name": "top", "interface": true, "nodes": [{"field": "Name"}]})", "Test")
                  ->Make(Interface::Root());
        Frame::Run(0.1, false);
        field = top->Child(0)->Get<TextField>();
        field->change.Add({field, [this](const std::string& text) { told += "[" + text + "]"; }});
        field->endEdit.Add({field, [this](const std::string& text) { told += "end:" + text; }});
    }
    ~TextFields() override {
        if (top) top->Destroy();
        Frame::Run(0, false);
    }
    static void Press(Vector2 place) {
        Input::PlayPointer(0, place, true);
        Input::PlayPointer(0, place, false);
        Frame::Run(0.1, false);
    }
    static void Type(std::string_view text) {
        Input::PlayText(text);
        Frame::Run(0.1, false);
    }
    // All strokes fall into one frame and have to be taken in the order given. A key that must
    // stay down over several strokes is played directly with Input::PlayKey() instead.
    static void Keys(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            Input::PlayKey(name, true);
            Input::PlayKey(name, false);
        }
        Frame::Run(0.1, false);
    }

    Ref<Object> top;
    Ref<TextField> field;
    std::string told;
};

TEST_F(TextFields, TypingBeginsWithAPressAndEndsElsewhere) {
    Type("lost");
    EXPECT_EQ(field->Value(), "");
    EXPECT_TRUE(field->placeholder->IsShownItself());
    Press(field->object->Rect()->ScreenRect().Center());
    EXPECT_TRUE(field->IsTyping());
    Type("农场");
    EXPECT_FALSE(field->placeholder->IsShownItself());
    Press({1, 1});
    EXPECT_FALSE(field->IsTyping());
    EXPECT_EQ(told, "[农场]end:农场");

    told.clear();
    field->Select();
    Type("村");  // in place of what was selected
    Keys({"return"});
    EXPECT_EQ(told, "[村]end:村");

    told.clear();
    field->Select();
    // No frame runs after this, so the end has to be told within SetActive() itself. Nothing was
    // typed, hence no "[...]" before it.
    top->SetActive(false);
    EXPECT_EQ(told, "end:村");
    EXPECT_FALSE(field->IsTyping());
}

TEST_F(TextFields, WhatIsTypedFirstReplacesANumber) {
    const Vector2 place = field->object->Rect()->ScreenRect().Center();
    field->wholeNumbers = true;
    field->SetValueQuietly("1");
    Press(place);
    // A refused letter must leave the selection made by the press as it is, or the first 9 would
    // join the 1 instead of replacing it.
    Type("x");
    EXPECT_EQ(field->Value(), "1");
    Type("9");
    Type("9");
    EXPECT_EQ(field->Value(), "99");
    Press(place);  // sets the caret
    Type("5");
    // The caret lands where the press hit, so the 5 may stand anywhere around the 99 and only the
    // length is certain. The log is compared up to there for the same reason.
    EXPECT_EQ(field->Value().size(), 3U);
    EXPECT_EQ(told.substr(0, 7), "[9][99]");

    Press({1, 1});
    field->wholeNumbers = false;
    field->SetValueQuietly("Rosa");
    Press(place);
    Type("!");
    EXPECT_EQ(field->Value().size(), 5U);
}

TEST_F(TextFields, ANumberIsReplacedAlsoAfterASecondTapOrASlip) {
    const Rect area = field->object->Rect()->ScreenRect();
    const Vector2 place = area.Center(), edge(area.x + 1, place.y);
    field->wholeNumbers = true;
    field->SetValueQuietly("1");
    Press(place);
    Press(place);
    Type("99");
    EXPECT_EQ(field->Value(), "99");

    Press({1, 1});
    for (const Vector2& finger : {place, edge}) {
        Input::PlayPointer(0, finger, true);
        Frame::Run(0.1, false);
    }
    Input::PlayPointer(0, edge, false);
    Frame::Run(0.1, false);
    Type("7");
    EXPECT_EQ(field->Value(), "7");

    const Vector2 end(area.x + area.width - 1, place.y);
    // Coming back to where the drag began leaves an empty selection with the caret before the 7,
    // so the 4 is put in front of it.
    for (const Vector2& finger : {edge, end, edge}) {  // over the number and back
        Input::PlayPointer(0, finger, true);
        Frame::Run(0.1, false);
    }
    Input::PlayPointer(0, edge, false);
    Frame::Run(0.1, false);
    Type("4");
    EXPECT_EQ(field->Value(), "47") << "nothing is selected any more";
}

TEST_F(TextFields, KeysMoveOverWholeLetters) {
    field->SetValueQuietly("我的小村");
    field->Select();
    Keys({"end", "left", "backspace"});
    EXPECT_EQ(field->Value(), "我的村");
    Keys({"home", "delete"});
    Type("你");
    EXPECT_EQ(field->Value(), "你的村");
    Input::PlayKey("left shift", true);
    Keys({"right", "end"});
    Input::PlayKey("left shift", false);
    Keys({"backspace"});
    EXPECT_EQ(field->Value(), "你");
    EXPECT_EQ(told, "[我的村][的村][你的村][你]");
}

/// Russian keyboards have "ф" where others have "a", and the window system sends it as a text, too.
TEST_F(TextFields, ShortcutsWorkOnKeyboardsWithOtherLetters) {
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
    field->SetValueQuietly("село");
    Press(field->object->Rect()->ScreenRect().Center());
    const auto push = [](Uint32 type, SDL_Scancode place, SDL_Keycode letter) {
        SDL_Event event{};
        event.key = {.type = type, .keysym = {.scancode = place, .sym = letter, .mod = KMOD_LCTRL}};
        SDL_PushEvent(&event);
    };
    constexpr SDL_Keycode ef = 0x444;
    push(SDL_KEYDOWN, SDL_SCANCODE_LCTRL, SDLK_LCTRL);
    push(SDL_KEYDOWN, SDL_SCANCODE_A, ef);
    SDL_Event typed{};
    typed.text = {.type = SDL_TEXTINPUT, .text = "ф"};
    SDL_PushEvent(&typed);
    push(SDL_KEYUP, SDL_SCANCODE_A, ef);
    push(SDL_KEYUP, SDL_SCANCODE_LCTRL, SDLK_LCTRL);
    Frame::Run(0.1, false);
    // Had the "ф" been taken as text, it would have replaced the selected word and would now stand
    // before this one.
    Type("город");  // in place of all, which is selected
    EXPECT_EQ(field->Value(), "город");
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST_F(TextFields, OnlyWhatIsAllowedGetsIn) {
    field->longest = 3;
    field->Select();
    // The limit counts letters, not bytes: the three that stay are nine bytes in UTF-8.
    Type("一二三四");
    EXPECT_EQ(field->Value(), "一二三");

    field->longest = 0;
    // Returns the letter to put in, or 0 to drop it. The first "a" is at position 0 and becomes
    // "A", the "x" is dropped, and the second "a" stays as it is. The line break passes the
    // filter, but the field itself keeps it out.
    field->filter = [](const std::string&, int position, char32_t letter) {
        return letter == U'x' ? 0 : position == 0 && letter == U'a' ? U'A' : letter;
    };
    field->Select();
    Type("axa\n");
    EXPECT_EQ(field->Value(), "Aa");

    field->filter = nullptr;
    field->wholeNumbers = true;
    field->Select();
    // A minus counts only at the front. The point, the second minus and the "x" are dropped one by
    // one, and the digits after them still get in.
    Type("-1.5-x2");
    EXPECT_EQ(field->Value(), "-152");

    field->readOnly = true;
    field->Select();
    Type("7");
    Keys({"backspace"});
    EXPECT_EQ(field->Value(), "-152");
}

}  // namespace
