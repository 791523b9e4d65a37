/*
 * Turns a styled text into glyphs and lines, all in the constructor. The text is read into runs,
 * each run is shaped by its font, line breaks become glyphs of their own, and Break groups the
 * glyphs into lines, one paragraph at a time. Glyphs point to the runs in _text, so those mustn't
 * move afterwards. The style is only referred to, and Left reads it later, so it must live as long
 * as this object.
 */
#include "engine/ui/graphics/TextLines.h"

#include <algorithm>
#include <cmath>

#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utext.h>
#include <unicode/utf8.h>

namespace {

constexpr float slack = 0.01f;  // sums of the same widths differ in their last digits

float UsableSize(float size) {
    return std::clamp(std::round(size), 1.0f, 200.0f);
}

UBreakIterator* LineBreaks() {
    static const auto breaks = [] {
        UErrorCode status = U_ZERO_ERROR;
        return std::unique_ptr<UBreakIterator, void (*)(UBreakIterator*)>(
            ubrk_open(UBRK_LINE, "zh", nullptr, 0, &status), ubrk_close);
    }();
    return breaks.get();
}

}  // namespace

TextLines::TextLines(std::string_view text, const TextStyle& style)
    : _style(style),
      _text(style.rich ? RichText::Read(text, style.size, style.bold)
                       : RichText::Plain(text, style.size, style.bold)) {
    for (auto& run : _text.runs) {
        run.size = UsableSize(run.size);
        for (std::size_t at = run.begin; at < run.end;) {
            // The search may find a line break of a later run, or none, so the run's end limits
            // it. Where the result is less than that end, a line break really stands there.
            const std::size_t end = std::min(_text.plain.find('\n', at), run.end);
            Shape(run, at, end);
            if (end < run.end) _glyphs.push_back({&run, 0, end, 0, {0, 0}, Glyph::NewLine});
            at = end + 1;
        }
    }
    Break();
}

void TextLines::Shape(const RichText::Run& run, std::size_t begin, std::size_t end) {
    if (begin == end) return;
    const auto part = std::string_view(_text.plain).substr(begin, end - begin);
    for (const auto& placed : Font::Get(run.bold).Shape(part)) {
        const std::size_t byte = begin + placed.byte;
        const char letter = _text.plain[byte];
        const bool space = letter == ' ' || letter == '\t' || letter == '\r';
        const bool unseen = letter == '\r';
        _glyphs.push_back({&run, placed.glyph, byte, unseen ? 0 : placed.advance * run.size,
                           placed.offset * run.size, space ? Glyph::Space : Glyph::Letter});
    }
}

void TextLines::Break() {
    // Goes on until first equals the glyph count, so an empty text, or one that ends in a line
    // break, still gets its empty last line.
    for (std::size_t first = 0; first <= _glyphs.size();) {
        std::size_t last = first;
        while (last < _glyphs.size() && _glyphs[last].kind != Glyph::NewLine)
            ++last;
        // A paragraph that fits is spared the search, as LineEnd then never has to choose a break.
        if (_style.wrapWidth > 0 && Width(first, last) > _style.wrapWidth + slack) FindBreaks(first, last);

        std::size_t start = first;
        do {
            const std::size_t end = LineEnd(start, last);
            const bool isLast = _style.maxLines > 0 && static_cast<int>(_lines.size()) + 1 >= _style.maxLines;
            // Only letters left over call for a mark; spaces and empty lines are left out without
            // one.
            if (isLast && HasMore(end)) return AddCutLine(start, last);
            AddLine(start, end, end < last);
            if (isLast) return;
            start = end;
        } while (start < last);
        first = last + 1;
    }
}

void TextLines::FindBreaks(std::size_t first, std::size_t last) {
    const std::size_t begin = _glyphs[first].byte;
    const std::size_t end = last < _glyphs.size() ? _glyphs[last].byte : _text.plain.size();
    _breaks.resize(_text.plain.size() + 1);

    UErrorCode status = U_ZERO_ERROR;
    UText text = UTEXT_INITIALIZER;
    utext_openUTF8(&text, _text.plain.data() + begin, static_cast<std::int64_t>(end - begin), &status);
    ubrk_setUText(LineBreaks(), &text, &status);
    // Positions count from the paragraph's beginning, hence the sum. On failure none of its bytes
    // is marked, and LineEnd breaks between letters instead.
    if (U_SUCCESS(status))
        for (int at = ubrk_first(LineBreaks()); at != UBRK_DONE; at = ubrk_next(LineBreaks()))
            _breaks[begin + static_cast<std::size_t>(at)] = true;
    utext_close(&text);
}

// Gives the glyph after the line's last. With glyphs 10 wide and a width of 100, "hello world"
// runs over at its last letter, 110, and breaks before glyph 6, the w. Spaces may hang over the
// edge. The first glyph is taken however wide it is, so Break moves on with each line.
std::size_t TextLines::LineEnd(std::size_t first, std::size_t last) const {
    if (_style.wrapWidth <= 0) return last;
    float width = 0;
    std::size_t wordBegin = first;
    for (std::size_t i = first; i < last; ++i) {
        const Glyph& glyph = _glyphs[i];
        if (!_breaks.empty() && _breaks[glyph.byte]) wordBegin = i;
        width += glyph.advance;
        if (glyph.kind == Glyph::Space || i == first || width <= _style.wrapWidth + slack) continue;
        if (wordBegin > first) return wordBegin;
        // A word longer than the line.
        while (i > first + 1 && !MayBegin(i))
            --i;
        // At the least this is the line's second glyph, so one glyph stays even if no place was
        // good.
        return i;
    }
    return last;
}

bool TextLines::MayBegin(std::size_t glyph) const {
    const std::size_t byte = _glyphs[glyph].byte;
    // Glyphs that share a byte come from the same letters and mustn't be parted.
    if (byte == _glyphs[glyph - 1].byte) return false;
    UChar32 letter = 0;
    U8_GET_OR_FFFD(reinterpret_cast<const std::uint8_t*>(_text.plain.data()), 0, static_cast<int>(byte),
                   static_cast<int>(_text.plain.size()), letter);
    switch (u_getIntPropertyValue(letter, UCHAR_LINE_BREAK)) {
        case U_LB_CLOSE_PUNCTUATION:
        case U_LB_CLOSE_PARENTHESIS:
        case U_LB_EXCLAMATION:
        case U_LB_INFIX_NUMERIC:
        case U_LB_NONSTARTER:
        case U_LB_COMBINING_MARK:
            return false;
        default:
            return true;
    }
}

bool TextLines::HasMore(std::size_t from) const {
    return std::any_of(_glyphs.begin() + static_cast<std::ptrdiff_t>(from), _glyphs.end(),
                       [](auto& glyph) { return glyph.kind == Glyph::Letter; });
}

void TextLines::AddLine(std::size_t first, std::size_t last, bool wrapped) {
    // Spaces before a wrap stay in the line but not in its width, or they would push centred and
    // right-aligned lines aside.
    std::size_t seen = last;
    while (wrapped && seen > first && _glyphs[seen - 1].kind == Glyph::Space)
        --seen;
    Line line{first, last, Width(first, seen), 0, 0};
    for (std::size_t i = first; i < last; ++i)
        line.size = std::max(line.size, _glyphs[i].run->size);
    if (first == last) {
        // An empty line has no glyphs to take its height from, so the run at its place gives it.
        const std::size_t byte = first < _glyphs.size() ? _glyphs[first].byte : _text.plain.size();
        line.size = _text.RunAt(byte).size;
    }
    if (!_lines.empty()) line.top = _lines.back().top + LineHeight(_lines.back().size) * _style.lineSpacing;
    _lines.push_back(line);
}

void TextLines::AddCutLine(std::size_t first, std::size_t last) {
    _cut = true;
    const RichText::Run& run = first < last ? *_glyphs[first].run : _text.RunAt(0);
    const auto mark = Font::Get(run.bold).Shape("...");
    // The mark claims its width first: if it takes 15, with glyphs of 10 and a width of 100, eight
    // fit (95) and the ninth would make 105.
    float width = 0;
    for (const auto& dot : mark)
        width += dot.advance * run.size;

    std::size_t end = first;
    for (; end < last; ++end) {
        width += _glyphs[end].advance;
        if (_style.wrapWidth > 0 && width > _style.wrapWidth + slack) break;
    }
    while (end > first && _glyphs[end - 1].kind == Glyph::Space)
        --end;
    // Read before the resize, which removes this glyph and those after it, later paragraphs
    // included.
    const std::size_t byte = end < _glyphs.size() ? _glyphs[end].byte : _text.plain.size();
    _glyphs.resize(end);
    for (const auto& dot : mark)
        _glyphs.push_back({&run, dot.glyph, byte, dot.advance * run.size, {0, 0}, Glyph::Letter});
    AddLine(first, _glyphs.size(), false);
}

float TextLines::Width(std::size_t first, std::size_t last) const {
    float width = 0;
    for (std::size_t i = first; i < last; ++i)
        width += _glyphs[i].advance;
    return width;
}

Vector2 TextLines::Size() const {
    if (_glyphs.empty()) return {0, 0};
    float width = 0;
    for (const Line& line : _lines)
        width = std::max(width, line.width);
    // The slack goes off before rounding up, so that 100.004 gives 100 and not 101.
    return {std::ceil(width - slack), std::ceil(_lines.back().top + LineHeight(_lines.back().size) - slack)};
}

float TextLines::Left(const Line& line) const {
    const float share = _style.align == TextAlign::Left ? 0 : _style.align == TextAlign::Center ? 0.5f : 1;
    return std::round((Size().x - line.width) * share);
}
