/*
 * Shapes text with HarfBuzz and draws glyphs with FreeType, both from the same face of one font
 * file. `Shape` turns UTF-8 into glyph numbers and places as shares of the letters' size, and
 * remembers the results. `Draw` turns such a number into coverage at a pixel size and stores it in
 * `GlyphPages`, which both weights share. The language is shared too; changing it makes each font
 * drop its shaped texts at the next `Shape`.
 */
#include "engine/ui/graphics/Font.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include "engine/system/Unicode.h"
#include "engine/ui/graphics/GlyphPages.h"

namespace {

/// Its glyphs serve all languages: which form of a character is taken is decided when a text is shaped.
constexpr std::string_view family = "Noto Sans CJK SC";

hb_language_t& Language() {
    static hb_language_t language = hb_language_from_string("zh-Hans", -1);
    return language;
}

std::string FindFile(bool bold) {
    const std::string name = bold ? "NotoSansCJK-Bold.ttc" : "NotoSansCJK-Regular.ttc";
    for (const char* folder : {"/usr/share/fonts/opentype/noto/", "/usr/share/fonts/noto-cjk/",
                               "/usr/share/fonts/google-noto-cjk/", "/usr/local/share/fonts/"})
        if (std::error_code error; std::filesystem::exists(folder + name, error)) return folder + name;
    throw std::runtime_error("the font " + name + " is missing: install the package fonts-noto-cjk");
}

GlyphPages& Pages() {
    static GlyphPages pages;
    return pages;
}

// Lets a `unique_ptr` free a C library's object with the function that belongs to it, at no cost
// in size.
template <class T, void (*Free)(T*)>
struct Freed {
    void operator()(T* thing) const { Free(thing); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

struct DoneGlyph {
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using OwnedGlyph = std::unique_ptr<FT_GlyphRec_, DoneGlyph>;

FT_Library Library() {
    struct Started {
        FT_Library library = nullptr;
        Started() {
            if (FT_Init_FreeType(&library)) throw std::runtime_error("the font library can't start");
        }
        ~Started() { FT_Done_FreeType(library); }
    };
    // Started on first use, within the constructor of a `Font`. It is thus complete before that
    // static font and is destroyed after it, when the font's face and stroker are already
    // released.
    static const Started started;
    return started.library;
}

}  // namespace

struct Font::Faces {
    // Lets `known` be searched with a `string_view`, without building a string for each lookup.
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    bool bold = false;
    FT_Face drawn = nullptr;
    FT_Stroker stroker = nullptr;
    Owned<hb_font_t, hb_font_destroy> shaped;
    Owned<hb_buffer_t, hb_buffer_destroy> buffer;
    std::unordered_map<std::string, std::vector<Placed>, TextHash, std::equal_to<>> known;
    hb_language_t knownIn = nullptr;

    // The stroker and the face must go before the library that made them.
    ~Faces() {
        if (stroker) FT_Stroker_Done(stroker);
        if (drawn) FT_Done_Face(drawn);
    }
};

Font& Font::Get(bool bold) {
    if (bold) {
        static Font font(true);
        return font;
    }
    static Font font(false);
    return font;
}

void Font::SetLanguage(std::string_view language) {
    Language() = hb_language_from_string(language.data(), static_cast<int>(language.size()));
}

Font::Font(bool bold) : _faces(std::make_unique<Faces>()) {
    const std::string file = FindFile(bold);
    Faces& faces = *_faces;
    faces.bold = bold;
    // A `.ttc` file holds several faces. Their number is known only once the first is open, so
    // `count` starts at 1 and is then corrected.
    long index = 0, count = 1;
    for (; index < count; ++index) {
        if (FT_New_Face(Library(), file.c_str(), index, &faces.drawn))
            throw std::runtime_error("the font " + file + " can't be read");
        count = faces.drawn->num_faces;
        if (faces.drawn->family_name == family) break;
        // Set to null as it is released, so that neither the check after the loop nor the
        // destructor meets a dead face.
        FT_Done_Face(std::exchange(faces.drawn, nullptr));
    }
    if (!faces.drawn) throw std::runtime_error("the font " + file + " has no face " + std::string(family));
    FT_Stroker_New(Library(), &faces.stroker);

    const Owned<hb_blob_t, hb_blob_destroy> blob(hb_blob_create_from_file(file.c_str()));
    // The same index as FreeType's face: `Draw` takes the glyph numbers that `Shape` gives, and
    // these mean the same only within one face.
    const Owned<hb_face_t, hb_face_destroy> face(hb_face_create(blob.get(), static_cast<unsigned>(index)));
    // HarfBuzz counts references: the font keeps its face and the face its blob, so the local
    // owners may let go.
    faces.shaped.reset(hb_font_create(face.get()));
    faces.buffer.reset(hb_buffer_create());
}

Font::~Font() = default;

const std::vector<Font::Placed>& Font::Shape(std::string_view text) {
    Faces& faces = *_faces;
    // HarfBuzz keeps one pointer for each language, so comparing pointers is enough. The exchange
    // notes the new language in the same step.
    const bool isOtherLanguage = std::exchange(faces.knownIn, Language()) != Language();
    // Clearing destroys the vectors given out earlier, so a caller can't hold on to a result over
    // another call.
    if (isOtherLanguage || faces.known.size() > 8192) faces.known.clear();
    if (const auto known = faces.known.find(text); known != faces.known.end()) return known->second;

    hb_buffer_t* buffer = faces.buffer.get();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
    hb_buffer_guess_segment_properties(buffer);
    // Set after the guess, which would otherwise choose the direction by the script.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, Language());
    // Each character keeps its own glyph, so that a caret fits between any two.
    static constexpr hb_feature_t features[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    hb_shape(faces.shaped.get(), buffer, features, 1);

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    // HarfBuzz's default scale is the face's own units. With 1000 units to the em an advance of
    // 500 becomes 0.5, which fits any size.
    const auto unit = 1 / static_cast<float>(faces.drawn->units_per_EM);
    std::vector<Placed> placed(count);
    for (unsigned i = 0; i < count; ++i)
        placed[i] = {
            glyphs[i].codepoint,
            glyphs[i].cluster,
            static_cast<float>(places[i].x_advance) * unit,
            {static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit}};
    return faces.known.emplace(text, std::move(placed)).first->second;
}

bool Font::Has(char32_t letter) {
    // Glyph 0 is the font's box for a missing character, so a single 0 makes the answer false.
    return std::ranges::all_of(Shape(Unicode::ToUtf8(std::u32string(1, letter))), &Placed::glyph);
}

Font::Drawn Font::Draw(std::uint32_t glyph, int size, float outline) {
    Faces& faces = *_faces;
    // FreeType's stroker counts in 64ths of a pixel: an outline of 1.5 becomes 96.
    const auto radius = static_cast<std::uint64_t>(std::lround(outline * 64));
    // The glyph starts at bit 0, the size at 24, the radius at 40, and bit 63 is the weight. Both
    // weights need that last bit, since they number their glyphs alike in one store.
    const std::uint64_t key = std::uint64_t{glyph} | static_cast<std::uint64_t>(size) << 24 | radius << 40 |
                              std::uint64_t{faces.bold} << 63;
    if (auto known = Pages().Find(key)) return *known;

    // The face is shared by all sizes, so the size is set anew before each load.
    FT_Set_Pixel_Sizes(faces.drawn, 0, static_cast<FT_UInt>(size));
    FT_Glyph shape = nullptr;
    if (FT_Load_Glyph(faces.drawn, glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) ||
        FT_Get_Glyph(faces.drawn->glyph, &shape))
        return {};
    if (radius) {
        FT_Stroker_Set(faces.stroker, static_cast<FT_Fixed>(radius), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Keeps the outer border only, which is a filled, fatter glyph. The old shape is freed and
        // `shape` replaced.
        FT_Glyph_StrokeBorder(&shape, faces.stroker, false, true);
    }
    const bool failed = FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true);
    // Owned only now, because stroking and rendering may each replace the pointer. On failure it
    // still holds the old glyph, which is freed as well.
    const OwnedGlyph owned(shape);
    if (failed) return {};

    const auto* image = reinterpret_cast<FT_BitmapGlyph>(shape);
    const int width = static_cast<int>(image->bitmap.width), height = static_cast<int>(image->bitmap.rows);
    std::vector<std::uint8_t> coverage;
    coverage.reserve(static_cast<std::size_t>(width * height));
    for (int y = 0; y < height; ++y) {
        // Rows in the bitmap lie `pitch` bytes apart, which may be more than the width, so they
        // are copied one by one.
        const std::uint8_t* row = image->bitmap.buffer + y * image->bitmap.pitch;
        coverage.insert(coverage.end(), row, row + width);
    }
    return Pages().Add(key, width, height, coverage, image->left, image->top);
}
