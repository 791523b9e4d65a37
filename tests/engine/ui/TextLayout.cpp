/*
 * Lays out short texts and checks what comes back: where lines break, how big a text is, when it
 * is cut, how tags are read and where a caret stands. Width sets a size at which widths can be
 * counted by hand, five Chinese letters to a line of 100. Lines turns a layout back into strings,
 * so that its breaks can be compared as they are read.
 */
#include "engine/ui/TextLayout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/math/Color.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/TextLines.h"

using testing::ElementsAre;

namespace {

/// Letters are 20 high, so each Chinese one is 20 wide.
TextStyle Width(float width, int maxLines = 0) {
    TextStyle style;
    style.size = 20;
    style.wrapWidth = width;
    style.maxLines = maxLines;
    return style;
}

// Rebuilds a line from the bytes at which its glyphs begin. A line's last is one past its end, so
// an empty line gives an empty string.
std::vector<std::string> Lines(std::string_view text, const TextStyle& style) {
    const TextLines lines(text, style);
    std::vector<std::string> found;
    for (const auto& line : lines.Lines()) {
        std::string& shown = found.emplace_back();
        for (std::size_t i = line.first; i < line.last; ++i) {
            const std::size_t begin = lines.Glyphs()[i].byte;
            std::size_t end = begin + 1;
            // Takes in the bytes that carry on a UTF-8 character, those of the form 10xxxxxx. For
            // 一, e4 b8 80, end moves from 1 to 3 and the three bytes are copied together.
            while (end < lines.Text().plain.size() && (lines.Text().plain[end] & 0xc0) == 0x80)
                ++end;
            shown += lines.Text().plain.substr(begin, end - begin);
        }
    }
    return found;
}

TEST(TextLayout, BreaksLinesWhereReadersExpectIt) {
    EXPECT_THAT(Lines("一二三四五六七", Width(100)), ElementsAre("一二三四五", "六七"));
    // Five letters would fit, but a comma may not begin a line, so the fifth goes down with it. In
    // the next case the opening bracket would fit as the fifth, but may not end a line.
    EXPECT_THAT(Lines("一二三四五，六", Width(100)), ElementsAre("一二三四", "五，六"));
    EXPECT_THAT(Lines("一二三四（五六）", Width(100)), ElementsAre("一二三四", "（五六）"));
    EXPECT_THAT(Lines("the mill turns", Width(100)), ElementsAre("the mill ", "turns"));
    EXPECT_THAT(Lines("磨坊the mill", Width(100)), ElementsAre("磨坊the ", "mill"));
    EXPECT_THAT(Lines("ab\n\ncd\n", Width(100)), ElementsAre("ab", "", "cd", ""));
    EXPECT_THAT(Lines("一<b>二三</b>四五六", Width(100)), ElementsAre("一二三四五", "六"));
    EXPECT_THAT(Lines("一二三四五六七", Width(0)), ElementsAre("一二三四五六七"));
    EXPECT_THAT(Lines("一二", Width(3)), ElementsAre("一", "二")) << "a line holds at least one letter";

    const auto parts = Lines("Donaudampfschifffahrt!", Width(100));
    EXPECT_GT(parts.size(), 1u);
    EXPECT_GT(parts.back().size(), 1u) << "punctuation stays with a letter";
}

TEST(TextLayout, ATextGetsOnOneLineInItsOwnWidth) {
    for (const char* text : {"Hello, world", "购买 x 12", "Preis: 3,50", "AVAVA To"})
        for (float size : {13.0f, 24.0f, 31.0f}) {
            TextStyle style = Width(0);
            style.size = size;
            // A label as wide as its measured text must not wrap, so measuring and layout have to
            // agree to the last fraction.
            style.wrapWidth = MeasureText(text, style).x;
            EXPECT_EQ(LayOutText(text, style).lines, 1) << text << " at " << size;
        }
}

TEST(TextLayout, WhatDoesNotFitEndsInAMark) {
    // Fifteen letters, of which two lines of five hold ten.
    const auto cut = LayOutText("一二三四五六七八九十一二三四五", Width(100, 2));
    EXPECT_TRUE(cut.cut);
    EXPECT_EQ(cut.lines, 2);
    EXPECT_LE(cut.size.x, 100);
    EXPECT_FALSE(LayOutText("一二三四五六七八九十", Width(100, 2)).cut);
    EXPECT_FALSE(LayOutText("一二三\n", Width(100, 1)).cut) << "nothing to be seen is missing";
    EXPECT_TRUE(LayOutText("一\n二", Width(0, 1)).cut);
}

TEST(TextLayout, ReadsTagsAndLeavesOthersAsTheyStand) {
    const std::string text = "a<color=#ff0000>b<color=blue>c</color>d</color>e<i>f</b>1<2";
    const auto layout = LayOutText(text, Width(0));
    std::string shown;
    for (const auto& letter : layout.letters) {
        shown += text[static_cast<std::size_t>(letter.index)];
        const char* color = shown.back() == 'c' ? "blue" : "#ff0000";
        // The second to fourth letters, b, c and d, lie inside a color tag. When the inner tag
        // ends, d must be red again, so colors nest.
        const bool own = shown.size() >= 2 && shown.size() <= 4;
        EXPECT_EQ(letter.ownColor, own) << shown;
        EXPECT_EQ(letter.color, own ? *ParseColor(color) : Color({1, 1, 1, 1})) << shown;
    }
    EXPECT_EQ(shown, "abcde<i>f</b>1<2");

    EXPECT_GT(MeasureText("a<size=40>b</size>", Width(0)).y, MeasureText("ab", Width(0)).y);
    EXPECT_GT(MeasureText("<b>mill</b>", Width(0)).x, MeasureText("mill", Width(0)).x);
    TextStyle plain = Width(0);
    plain.rich = false;
    EXPECT_EQ(LayOutText("<b>x</b>", plain).letters.size(), 8u);

    const auto name = LayOutText("Block " + RichText::Quote("<color=red>Bob\nBill") + '?', Width(0));
    EXPECT_EQ(name.lines, 1);
    for (const auto& letter : name.letters)
        EXPECT_FALSE(letter.ownColor) << "a person's name";
}

TEST(TextLayout, TakesAnyBytes) {
    // Broken UTF-8, half tags, huge sizes and piled-up accents: the test passes if layout and
    // caret simply come to an end.
    for (const std::string_view text :
         {"\xff\xfe", "a\xe4\xb8", "\xe4\xb8\xad\x80\x80 b", "\xf0\x9f", "\xed\xa0\x80",
          "<color=", "<size=999999999999>x", "<size=100000>x", "</color>", "\r\n\t", "e\xcc\x81\xcc\x81"})
        for (float width : {0.0f, 1.0f, 50.0f}) {
            LayOutText(text, Width(width));
            LayOutText(text, Width(width, 1));
            for (int i = -1; i <= static_cast<int>(text.size()) + 1; ++i)
                CaretPlace(text, Width(width), i);
        }
    std::string all;
    // Gives the same mixed bytes at each run: for i = 1, 7919 >> 3 is 989, whose low byte is 221.
    for (int i = 0; i < 2000; ++i)
        all += static_cast<char>(i * 7919 >> 3);
    LayOutText(all, Width(200, 5));
}

TEST(TextLayout, CharactersTakeTheFormsOfTheLanguage) {
    const auto glyph = [](std::string_view character) { return Font::Get(false).Shape(character)[0].glyph; };
    Font::SetLanguage("zh-Hans");
    const auto simplified = glyph("骨"), letter = glyph("a");
    Font::SetLanguage("zh-Hant");
    EXPECT_NE(glyph("骨"), simplified);
    EXPECT_EQ(glyph("a"), letter);
    Font::SetLanguage("zh-Hans");
    EXPECT_EQ(glyph("骨"), simplified);
}

TEST(TextLayout, ACaretStandsBetweenLetters) {
    const float line = LineHeight(20);
    const auto at = [](std::string_view text, int index) { return CaretPlace(text, Width(100), index); };
    EXPECT_EQ(at("", 0), Vector2(0, -line));
    EXPECT_EQ(at("一二", 3), Vector2(20, -line));
    EXPECT_EQ(at("一二", 6), Vector2(40, -line));
    // Indices count bytes, so 15 lies behind five letters. That is the end of one line and the
    // start of the next, and the start wins.
    EXPECT_EQ(at("一二三四五六七", 15), Vector2(0, -2 * line)) << "at the begin of the next line";
    EXPECT_EQ(at("一\n二", 3), Vector2(20, -line));
    EXPECT_EQ(at("一\n二", 4), Vector2(0, -2 * line));
    EXPECT_EQ(at("一\n", 4), Vector2(0, -2 * line));
    EXPECT_GT(at("a ", 2).x, at("a ", 1).x) << "a space at the end counts";
    // A font may draw fi as one glyph; the caret must still find a place inside it.
    EXPECT_GT(at("fi", 1).x, 0);
    EXPECT_LT(at("fi", 1).x, at("fi", 2).x);
}

}  // namespace
