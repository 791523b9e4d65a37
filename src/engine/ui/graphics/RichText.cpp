/*
 * Parts a text with tags into its plain letters and the runs that style them. Read keeps a stack
 * of open tags and begins a run after each tag it knows, styled by what is open then. The runs
 * stand in order without gaps, the first from 0; RunAt and SourceOf rely on this to get from a
 * plain byte to its style and its place in the source.
 */
#include "engine/ui/graphics/RichText.h"

#include <algorithm>

#include "engine/math/Color.h"
#include "engine/system/NumberIn.h"

namespace {

struct Tag {
    std::string_view name;
    float size = 0;
    Color color;
};

std::optional<Tag> BeginningTag(std::string_view inside) {
    if (inside == "b") return Tag{"b"};
    if (inside.starts_with("color=")) {
        const auto color = ParseColor(inside.substr(6));
        return color ? std::optional(Tag{"color", 0, *color}) : std::nullopt;
    }
    if (inside.starts_with("size=")) {
        const auto size = NumberIn<int>(inside.substr(5));
        // An empty optional is less than any number, so a size that can't be read fails here just
        // as 0 does.
        if (size > 0) return Tag{"size", static_cast<float>(*size)};
    }
    return std::nullopt;
}

/// Opens a tag, or closes the innermost one of its name. False when it is no tag of ours.
bool ReadTag(std::string_view inside, std::vector<Tag>& open) {
    if (!inside.starts_with('/')) {
        const auto tag = BeginningTag(inside);
        if (tag) open.push_back(*tag);
        return tag.has_value();
    }
    // Tags may overlap: an outer one that ends first is taken from the middle, and those opened
    // later stay open.
    for (std::size_t i = open.size(); i-- > 0;)
        if (open[i].name == inside.substr(1)) {
            open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
            return true;
        }
    return false;
}

}  // namespace

RichText RichText::Plain(std::string_view text, float size, bool bold) {
    return {std::string(text), {{0, text.size(), 0, size, bold, std::nullopt}}};
}

RichText RichText::Read(std::string_view text, float size, bool bold) {
    if (text.find('<') == std::string_view::npos) return Plain(text, size, bold);

    RichText rich;
    std::vector<Tag> open;
    const auto begin_run = [&](std::size_t source) {
        if (!rich.runs.empty()) rich.runs.back().end = rich.plain.size();
        Run run{rich.plain.size(), 0, source, size, bold, std::nullopt};
        // Later tags win, so an inner size hides the outer one until it ends.
        for (const Tag& tag : open) {
            if (tag.name == "b") run.bold = true;
            if (tag.name == "size") run.size = tag.size;
            if (tag.name == "color") run.color = tag.color;
        }
        rich.runs.push_back(run);
    };

    begin_run(0);
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t close = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
        if (close != std::string_view::npos) {
            const std::string_view inside = text.substr(at + 1, close - at - 1);
            if (ReadTag(inside, open)) {
                at = close + 1;
                begin_run(at);
                continue;
            }
        }
        // Only one byte is taken, so a tag may still begin inside what wasn't one.
        rich.plain += text[at++];
    }
    rich.runs.back().end = rich.plain.size();
    return rich;
}

std::string RichText::OnOneLine(std::string text) {
    // Bytes of letters beyond ASCII are negative where char is signed; without the cast they would
    // become spaces.
    std::ranges::replace_if(
        text, [](char letter) { return static_cast<unsigned char>(letter) < ' '; }, ' ');
    return text;
}

std::string RichText::Quote(std::string_view text) {
    constexpr std::string_view unseen = "\u2060";  // no tag begins with it, and no line ends there
    std::string quoted;
    for (const char letter : OnOneLine(std::string(text))) {
        quoted += letter;
        if (letter == '<') quoted += unseen;
    }
    return quoted;
}

const RichText::Run& RichText::RunAt(std::size_t byte) const {
    // Of runs that begin at the same byte the last is found, which passes over empty ones. For
    // "Hi" after a bold tag of 3 bytes, byte 1 lies in the second run, and SourceOf gives 3 + 1 -
    // 0 = 4.
    const auto after =
        std::upper_bound(runs.begin(), runs.end(), byte, [](auto at, auto& run) { return at < run.begin; });
    return *std::prev(after);
}

std::size_t RichText::SourceOf(std::size_t byte) const {
    const Run& run = RunAt(byte);
    return run.source + byte - run.begin;
}
