/*
 * Turns HTML into titled lines of plain text in one pass, without building a tree. A Reader eats
 * _rest from the front: letters gather in _text, and tags decide when that text becomes a line and
 * of which kind. _kind and _address describe the line still being gathered, so a tag must end the
 * line before it sets them. Broken markup never fails; an unfinished tag or comment just uses up
 * the rest.
 */
#include "ui/web/PageText.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>

#include "engine/system/Unicode.h"

namespace {

// Bounds for what one page may become: 400 lines and 131072 bytes of text. Read checks both before
// each tag or letter.
constexpr std::size_t mostLines = 400, mostText = 1 << 17;

bool IsSpace(char letter) {
    return letter == ' ' || letter == '\n' || letter == '\t' || letter == '\r' || letter == '\f';
}
char Lower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
}
std::string Lower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](char letter) { return Lower(letter); });
    return lower;
}

/// "&amp;", "&#228;", "&#xe4;"; none for what isn't one.
std::optional<std::string> ReadEntity(std::string_view name) {
    // Names match by exact case. The space that can't break becomes a plain one here, so a block
    // that holds nothing else is trimmed to nothing and gives no line.
    constexpr std::array<std::pair<std::string_view, std::string_view>, 8> known{{{"amp", "&"},
                                                                                  {"lt", "<"},
                                                                                  {"gt", ">"},
                                                                                  {"quot", "\""},
                                                                                  {"apos", "'"},
                                                                                  {"nbsp", " "},
                                                                                  {"mdash", "—"},
                                                                                  {"hellip", "…"}}};
    for (const auto& [entity, text] : known)
        if (name == entity) return std::string(text);
    if (!name.starts_with('#')) return std::nullopt;
    name.remove_prefix(1);
    const bool isHex = name.starts_with('x') || name.starts_with('X');
    if (isHex) name.remove_prefix(1);
    std::uint32_t number = 0;
    const auto [end, error] =
        std::from_chars(name.data(), name.data() + name.size(), number, isHex ? 16 : 10);
    // Control characters, surrogate halves and numbers past the last code point are refused, since
    // they can't stand as text. "#xe4" is read as hex 228 and passes; "#10" doesn't, so "&#10;"
    // stays in the text as written.
    const bool isLetter = number >= 32 && number < 0x110000 && (number < 0xd800 || number > 0xdfff);
    // The number has to reach the end of the name: "#12z" stops at the z and is none.
    if (error != std::errc() || end != name.data() + name.size() || !isLetter) return std::nullopt;
    return Unicode::ToUtf8(std::u32string(1, static_cast<char32_t>(number)));
}

class Reader {
public:
    explicit Reader(std::string_view html) : _rest(html) {}

    // Can be called once, as it moves the page out.
    PageText Read() {
        while (!_rest.empty() && _page.lines.size() < mostLines && _length + _text.size() < mostText) {
            if (_rest.front() == '<')
                ReadTag();
            else
                ReadLetter();
        }
        // Text after the last tag has nothing else to end it. When the loop stopped at the limit
        // of lines, _text is already empty and no further line is added.
        EndLine();
        return std::move(_page);
    }

private:
    using Kind = PageText::Kind;

    void ReadLetter() {
        if (_rest.front() == '&') {
            // Looks for the semicolon only in the next 12 bytes, so a lone ampersand doesn't
            // search the whole page. For "&amp;" it lies at 4, the name is the 3 bytes between,
            // and 5 are removed. Without a match the ampersand counts as a letter.
            const std::size_t end = _rest.substr(0, 12).find(';');
            if (end != _rest.npos)
                if (const auto text = ReadEntity(_rest.substr(1, end - 1))) {
                    _text += *text;
                    return _rest.remove_prefix(end + 1);
                }
        }
        const char letter = _rest.front();
        _rest.remove_prefix(1);
        // A run of white space becomes one space, and none at the start of a line: "a \n b" gives
        // "a b".
        if (!IsSpace(letter))
            _text += letter;
        else if (!_text.empty() && _text.back() != ' ')
            _text += ' ';
    }

    void ReadTag() {
        if (_rest.starts_with("<!--")) return SkipPast("-->");
        // Without a ">" the tag is all that remains, and the skip below then empties _rest.
        const std::string_view tag = _rest.substr(1, _rest.find('>') - 1);
        SkipPast(">");
        std::size_t end = 0;
        // A slash counts only as the first letter, so "/a" keeps it while "br/" gives "br".
        while (end < tag.size() && !IsSpace(tag[end]) && (end == 0 || tag[end] != '/'))
            ++end;
        const std::string name = Lower(tag.substr(0, end));
        // What lies within is code, not text, and may hold "<" of its own, so it is skipped as a
        // whole up to its closing tag.
        if (name == "script" || name == "style") {
            SkipPast("</" + name);
            return SkipPast(">");
        }
        // A link gets a line of its own, even amid a sentence: "See <a href=x>this</a> now" gives
        // the paragraph "See", the link "this" and the paragraph "now".
        if (name == "a") {
            EndLine();
            _kind = Kind::Link;
            _address = Attribute(tag, "href");
        } else if (name == "/a") {
            EndLine();
        } else if (name == "title") {
            _text.clear();
        } else if (name == "/title") {
            // Goes to the title instead of the lines and doesn't count towards the limit of text.
            _page.title = Taken();
        } else if (name.size() == 2 && name[0] == 'h' && name[1] >= '1' && name[1] <= '6') {
            EndLine();
            _kind = Kind::Heading;
        } else if (name == "li") {
            EndLine();
            _kind = Kind::Entry;
        } else if (EndsLine(name)) {
            EndLine();
        }
    }

    // Holds for the opening and the closing tag alike, as a leading slash is dropped first.
    static bool EndsLine(std::string_view name) {
        if (name.starts_with('/')) name.remove_prefix(1);
        constexpr std::array<std::string_view, 14> blocks{
            "p", "br", "div", "ul", "ol", "li", "tr", "hr", "h1", "h2", "h3", "table", "section", "body"};
        return std::ranges::find(blocks, name) != blocks.end();
    }

    static std::string Attribute(std::string_view tag, std::string_view name) {
        // The name is sought in the lowered copy but the value is cut from the tag itself, since
        // addresses may depend on case. Lowering changes no lengths, so places fit both.
        const std::string lower = Lower(tag);
        std::size_t place = lower.find(std::string(name) + "=");
        if (place == lower.npos) return {};
        place += name.size() + 1;
        if (place >= tag.size()) return {};
        const char quote = tag[place];
        const bool isQuoted = quote == '"' || quote == '\'';
        const std::size_t first = place + isQuoted;
        const std::size_t end = isQuoted ? tag.find(quote, first) : tag.find(' ', first);
        std::string value(tag.substr(first, end == tag.npos ? tag.npos : end - first));
        // Keeps the "&" and erases the four letters after it: "?a=1&amp;b=2" becomes "?a=1&b=2".
        // Stepping past it decodes just once, so "&amp;amp;" ends as "&amp;".
        for (std::size_t amp = 0; (amp = value.find("&amp;", amp)) != value.npos; ++amp)
            value.erase(amp + 1, 4);
        return value;
    }

    // Case doesn't matter. If the mark isn't found, all of _rest is used up, which also makes sure
    // that Read comes to an end.
    void SkipPast(std::string_view mark) {
        const std::string wanted = Lower(mark);
        const auto found = std::search(_rest.begin(), _rest.end(), wanted.begin(), wanted.end(),
                                       [](char a, char b) { return Lower(a) == b; });
        const auto place = static_cast<std::size_t>(found - _rest.begin());
        _rest.remove_prefix(std::min(place + mark.size(), _rest.size()));
    }

    std::string Taken() {
        while (!_text.empty() && _text.back() == ' ')
            _text.pop_back();
        return std::exchange(_text, {});
    }
    // Stores the gathered text, if there is any, and goes back to a plain paragraph either way. So
    // a link's kind and address can't leak into the next line.
    void EndLine() {
        std::string text = Taken();
        _length += text.size();
        if (!text.empty()) _page.lines.push_back({_kind, std::move(text), _address});
        _kind = Kind::Paragraph;
        _address.clear();
    }

    // Views the caller's text, which has to outlive the reader; the page holds copies.
    std::string_view _rest;
    PageText _page;
    Kind _kind = Kind::Paragraph;
    std::string _text, _address;
    std::size_t _length = 0;  // of all lines
};

}  // namespace

PageText ReadPage(std::string_view html) {
    return Reader(html).Read();
}
