/*
 * Measures text with the component that will show it and fits it to a width. SplitText has the
 * message cut into pieces that must stay whole, then lays them out line by line and counts the
 * lines. SetTextOmit keeps to one line and shortens it from the end. Both work on code points, so
 * no character is cut in the middle of its UTF-8 bytes.
 */
#include "ui/look/TextUtil.h"

#include <vector>

#include "data/StringReader.h"
#include "engine/system/Unicode.h"
#include "engine/ui/graphics/Text.h"

namespace TextUtil {
namespace {

constexpr char32_t noCharacter = U'\u2341';

float WidthOf(std::u32string_view text, const Text& shown) {
    return shown.PreferredSizeOf(Unicode::ToUtf8(text)).x;
}

/// Never begins a line.
bool EndsWhatIsBefore(char32_t c) {
    constexpr std::u32string_view others = U"!?:;)\u2026\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u300D";
    return isInterpunctionFollowBefore(c) || others.find(c) != others.npos;
}

/// As in "I'm"
bool IsApostrophe(char32_t c) {
    return c == U'\'' || c == U'\u2019';
}

/// Whole words, or as much of one as fits into the width, and all other characters one by one.
std::vector<std::u32string> Pieces(std::string_view msg, float textWidth, const Text& shown) {
    std::vector<std::u32string> pieces;
    float width = 0;  // of the word that is being read; 0 between words
    for (const char32_t c : Unicode::FromUtf8(msg)) {
        const bool follows = !pieces.empty() && pieces.back() != U" " && pieces.back() != U"\n";
        // The sign joins the piece before it only while both fit on one line. Setting the width to
        // 0 ends the word: "a.b" gives "a." and "b".
        if (follows && EndsWhatIsBefore(c) && WidthOf(pieces.back() + c, shown) < textWidth) {
            pieces.back() += c;
            width = 0;
            continue;
        }
        if (!IsLetter(c) && !(width > 0 && IsApostrophe(c))) {
            // A character beyond the basic plane counts twice, as it does in the message's length.
            pieces.emplace_back(1, CheckCharAvaliable(c));
            if (c > 0xffff) pieces.push_back(pieces.back());
            width = 0;
            continue;
        }
        const float own = WidthOf({&c, 1}, shown);
        // With a width of 100 and letters of 30, three letters make 90; a fourth would make 120
        // and starts a new piece.
        if (width == 0 || width + own > textWidth) {
            pieces.emplace_back();
            width = 0;
        }
        pieces.back() += c;
        width += own;
    }
    return pieces;
}

}  // namespace

char32_t CheckCharAvaliable(char32_t c) {
    // Surrogate values are replaced too, as they are no characters by themselves.
    return c > 0xffff || (c >= 0xd800 && c <= 0xdfff) ? noCharacter : c;
}

bool IsLetter(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

bool isInterpunctionFollowBefore(char32_t c) {
    return c == U',' || c == U'.' || c == U'\uFF0C' || c == U'\u3002';
}

Lines SplitText(std::string_view msg, float textWidth, const Text& TextMsg) {
    std::u32string text;
    // An empty message still counts as one line.
    int count = 1;
    float width = 0;
    for (const std::u32string& piece : Pieces(msg, textWidth, TextMsg)) {
        if (piece == U"\n") {
            ++count;
            width = 0;
        } else {
            const float own = WidthOf(piece, TextMsg);
            // Reaching the width is enough to break: at 70 of 100, a piece of 30 goes to the next
            // line. The first piece of a line is never moved, however wide it is, which avoids
            // empty lines.
            if (width > 0 && width + own >= textWidth) {
                if (piece != U" ") text += '\n';
                ++count;
                width = 0;
            }
            width += own;
        }
        text += piece;
    }
    return {Unicode::ToUtf8(text), count};
}

void SetTextOmit(std::string_view msg, float textWidth, Text& TextMsg) {
    const std::u32string all = Unicode::FromUtf8(msg);
    std::size_t fits = 0;
    // Counts the leading characters that fit without the mark. If that is all of them, the text is
    // shown unchanged.
    while (fits < all.size() && WidthOf({all.data(), fits + 1}, TextMsg) < textWidth)
        ++fits;
    if (fits == all.size()) return TextMsg.SetText(std::string(msg));

    const std::u32string mark = Unicode::FromUtf8(StringReader::GetString(1800026));
    std::u32string shown = mark;
    // Takes characters off until the mark fits as well. With characters of 10, a mark of 20 and a
    // width of 85, 8 fit alone, but only 6 with the mark. If not even one fits beside it, the mark
    // stands alone.
    for (std::size_t head = fits; head > 0; --head) {
        shown = all.substr(0, head) + mark;
        if (WidthOf(shown, TextMsg) <= textWidth) break;
        shown = mark;
    }
    TextMsg.SetText(Unicode::ToUtf8(shown));
}

}  // namespace TextUtil
