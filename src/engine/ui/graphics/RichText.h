#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

/// A text without its tags, and how each stretch of it looks.
struct RichText {
    struct Run {
        std::size_t begin, end;  // in `plain`
        std::size_t source;      // where it begins in the text with its tags
        float size;
        bool bold;
        std::optional<Color> color;  // none: the text's own
    };
    std::string plain;
    std::vector<Run> runs;  // never empty

    /// Reads `<color=#RRGGBB>`, `<color=red>`, `<b>`, `<size=20>` and their ends. Other tags stay as they
    /// stand, also the end of what never began.
    static RichText Read(std::string_view text, float size, bool bold);
    /// The whole text as it stands.
    static RichText Plain(std::string_view text, float size, bool bold);
    /// With spaces for line breaks and the like: a name, say, stays off the lines of others.
    static std::string OnOneLine(std::string text);
    /// The same for a text whose tags are read: those in the name stay as they stand.
    static std::string Quote(std::string_view text);

    const Run& RunAt(std::size_t byte) const;
    std::size_t SourceOf(std::size_t byte) const;
};
