#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

class Texture;

enum class TextAlign { Left, Center, Right };

struct TextStyle {
    float size = 24;  // height of a line's letters in picture pixels
    bool bold = false;
    TextAlign align = TextAlign::Left;
    float wrapWidth = 0;  // 0: lines end only where the text says so
    float lineSpacing = 1;
    int maxLines = 0;   // 0: any number; what doesn't fit ends in an omission mark
    bool rich = true;   // reads `<color=#RRGGBB>`, `<color=red>`, `<b>`, `<size=20>`
    float outline = 0;  // how far letters are drawn fatter behind themselves
};

/// A text broken into lines and placed letters, ready to paint. Its lines are aligned to each other within
/// the widest one; whoever paints it aligns the whole.
struct TextLayout {
    struct Letter {
        std::shared_ptr<const Texture> texture;
        Rect area;  // from the text's top left, y up: the first line lies below 0
        Rect uv;
        Color color;
        bool ownColor = false;  // else the text's colour
        int index = 0;          // byte in the text that it stands for
    };
    std::vector<Letter> letters;
    std::vector<Letter> outlines;  // painted behind all letters
    Vector2 size{0, 0};
    int lines = 0;
    bool cut = false;
    float sharpness = 1;  // of the screen that its letters were drawn for
};

/// The height that one line takes.
constexpr float LineHeight(float size) {
    return size * 1.25f;
}

TextLayout LayOutText(std::string_view text, const TextStyle& style);
/// The size alone, without drawing letters that may never be shown.
Vector2 MeasureText(std::string_view text, const TextStyle& style);
/// Foot of a caret that stands before a byte of the text, from the text's top left; it is `LineHeight` high.
Vector2 CaretPlace(std::string_view text, const TextStyle& style, int index);
