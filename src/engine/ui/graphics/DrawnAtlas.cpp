/*
 * Turns JSON descriptions of sprites into textures. `DrawAtlas` first packs the sizes into rows,
 * then reads the shapes, has the pixels drawn and makes one sprite for each place. `DrawPicture`
 * takes the same path for a single sprite that fills its whole texture. Sprites and places are
 * matched by order alone, so each loop over the JSON must go through it in the same order.
 */
#include "engine/ui/graphics/DrawnAtlas.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/system/Json.h"
#include "engine/ui/graphics/DrawnShape.h"

namespace {

constexpr int atlasWidth = 512;
constexpr int gap = 4;  // keeps neighbours out of each other's edges, also when shown at a quarter

struct Place {
    int x, y, width, height;
};

/// Puts the sprites in rows; gives the height that they take.
int Pack(const Json& sprites, std::vector<Place>& places) {
    // `x` and `y` are the next free corner, `row` the greatest height in the current row. A lone
    // sprite 48 high gives 4 + 48 + 4 = 56.
    int x = gap, y = gap, row = 0;
    for (const auto& [name, sprite] : sprites.items()) {
        Vector2 size;
        ReadValue(sprite.at("size"), size);
        const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
        // The widest sprite, 504, just fits between two gaps. The check comes before the wrap,
        // which could not make room for a wider one.
        if (width < 1 || height < 1 || width > atlasWidth - 2 * gap || height > 1024)
            throw std::runtime_error("sprite '" + name + "' has no usable size");
        // With two sprites 300 wide the second would end at 308 + 300 + 4 = 612, beyond 512, so it
        // starts a new row at x = 4.
        if (x + width + gap > atlasWidth) {
            x = gap;
            y += std::exchange(row, 0) + gap;
        }
        places.push_back({x, y, width, height});
        x += width + gap;
        row = std::max(row, height);
    }
    return y + row + gap;
}

struct Drawing {
    Place place;
    std::vector<DrawnShape> shapes;
};

Drawing ReadDrawing(const Json& sprite, const Place& place) {
    const Json& shapes = sprite.at("shapes");
    return {place, {shapes.begin(), shapes.end()}};
}

void Draw(const Drawing& drawing, int rowWidth, std::vector<std::uint8_t>& pixels) {
    const Place& place = drawing.place;
    for (int y = 0; y < place.height; ++y) {
        // The middle of the row's first pixel, counted from the sprite's middle with y up. In a 48
        // by 48 sprite the top row begins at (-23.5, 23.5).
        const Vector2 fromMiddle(0.5f - static_cast<float>(place.width) / 2,
                                 static_cast<float>(place.height) / 2 - static_cast<float>(y) - 0.5f);
        std::vector<Color> row(static_cast<std::size_t>(place.width), Color{0, 0, 0, 0});
        // Shapes are laid on in their order in the description, so a later one covers or cuts the
        // earlier ones.
        for (const auto& shape : drawing.shapes)
            shape.Paint(fromMiddle, row);
        std::uint8_t* to = &pixels[static_cast<std::size_t>(((place.y + y) * rowWidth + place.x) * 4)];
        for (const Color& pixel : row)
            for (const float part : {pixel.r, pixel.g, pixel.b, pixel.a})
                *to++ = static_cast<std::uint8_t>(std::lround(part * 255));
    }
}

std::shared_ptr<Texture> DrawAll(int width, int height, std::vector<Drawing> drawings) {
    // The drawings move into the function itself, so it needs nothing of the caller's when it runs
    // later.
    const auto draw = [width, height, drawings = std::move(drawings)] {
        std::vector<std::uint8_t> pixels(static_cast<std::size_t>(width * height * 4));
        for (const Drawing& drawing : drawings)
            Draw(drawing, width, pixels);
        return pixels;
    };
    constexpr int few = 32 * 32;  // another thread would take longer to begin
    return width * height <= few ? Texture::Make(width, height, draw())
                                 : Texture::MakeBeside(width, height, draw);
}

}  // namespace

std::shared_ptr<const Atlas> DrawAtlas(std::string name, std::string_view description) {
    const Json sprites = ParseJson(description);
    std::vector<Place> places;
    const int height = Pack(sprites, places);
    std::vector<Drawing> drawings;
    auto place = places.begin();
    // All shapes are read before any drawing begins, so a bad description throws here, to the
    // caller, and not while pixels are made.
    for (const auto& sprite : sprites)
        drawings.push_back(ReadDrawing(sprite, *place++));

    const auto texture = DrawAll(atlasWidth, height, std::move(drawings));
    texture->name = name;
    std::vector<std::shared_ptr<const Sprite>> made;
    // Back to the first place: this loop pairs sprites and places anew.
    place = places.begin();
    for (const auto& [key, sprite] : sprites.items()) {
        Vector4 border{0, 0, 0, 0};
        if (const Json* given = MemberOf(sprite, "border")) ReadValue(*given, border);
        const Rect area{static_cast<float>(place->x), static_cast<float>(place->y),
                        static_cast<float>(place->width), static_cast<float>(place->height)};
        made.push_back(std::make_shared<Sprite>(Sprite{key, texture, area, border}));
        ++place;
    }
    return std::make_shared<Atlas>(std::move(name), std::move(made));
}

std::shared_ptr<Texture> DrawPicture(std::string_view description) {
    const Json sprite = ParseJson(description);
    Vector2 size;
    ReadValue(sprite.at("size"), size);
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    if (width < 1 || height < 1 || width > 1024 || height > 1024)
        throw std::runtime_error("the picture has no usable size");
    return DrawAll(width, height, {ReadDrawing(sprite, {0, 0, width, height})});
}

namespace {

const AtStart drawnAtlas([] {
    Assets::ProvideAsset<Atlas>("ui", []() -> std::shared_ptr<const Atlas> {
        const auto description = Assets::ReadBuiltIn("ui/sprites.json");
        if (!description) throw std::runtime_error("ui/sprites.json is missing");
        return DrawAtlas("ui", *description);
    });
});

}  // namespace
