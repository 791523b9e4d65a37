#pragma once

#include <string>
#include <string_view>

class Text;

/// Fits typed texts into chat bubbles and lines. Widths are those that a text component would give them.
namespace TextUtil {

/// The character, or what stands for those beyond the basic plane, which the chat doesn't show.
char32_t CheckCharAvaliable(char32_t c);

/// Of those that make up words: a to z, A to Z and the digits.
bool IsLetter(char32_t c);
/// A comma or full stop, which belongs to the word before it.
bool isInterpunctionFollowBefore(char32_t c);
/// No sign belongs to the word after it.
constexpr bool isInterpunctionFollowAfter(char32_t) {
    return false;
}

struct Lines {
    std::string text;  // with line feeds where it reaches the width
    int count = 1;
};
/// Breaks between words, and beside every character that is neither letter nor digit. A word that is too wide
/// itself is cut. A space that no longer fits needs no line feed: the line ends with it.
Lines SplitText(std::string_view msg, float textWidth, const Text& TextMsg);

/// Shows the text, or as much of it as leaves room for the omission mark.
void SetTextOmit(std::string_view msg, float textWidth, Text& TextMsg);

}  // namespace TextUtil
