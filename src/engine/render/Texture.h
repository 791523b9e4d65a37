#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Vector.h"

/// A picture on the graphics card. Kept by whoever shows it: the last one to let go frees it.
class Texture {
public:
    /// Four bytes a pixel, the top row first.
    static std::shared_ptr<Texture> Make(int width, int height, std::span<const std::uint8_t> pixels);
    /// One byte a pixel, for letters: empty at first.
    static std::shared_ptr<Texture> MakeLetters(int width, int height);
    /// Null when the bytes are no picture (PNG).
    static std::shared_ptr<Texture> Decode(std::string_view bytes);
    /// One white pixel.
    static const std::shared_ptr<Texture>& White();

    /// Replaces a part, from the top left, with as many bytes a pixel as the texture has.
    void Update(int left, int top, int width, int height, std::span<const std::uint8_t> pixels);

    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return _width; }
    int Height() const { return _height; }
    /// The graphics library's name for it.
    unsigned Id() const { return _id; }

    std::string name;

protected:
    Texture(unsigned id, int width, int height) : _id(id), _width(width), _height(height) {}

    unsigned _id;
    int _width, _height;
};

/// A part of a texture, with borders that keep their size when the rest is stretched.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect area;       // in pixels, from the texture's top left
    Vector4 border;  // left, bottom, right, top; all 0: stretched as a whole
};

/// Sprites that came together, found by name.
class Atlas {
public:
    Atlas(std::string name, std::vector<std::shared_ptr<const Sprite>> sprites)
        : _name(std::move(name)), _sprites(std::move(sprites)) {}

    const std::string& Name() const { return _name; }
    std::shared_ptr<const Sprite> Find(std::string_view sprite) const;

private:
    std::string _name;
    std::vector<std::shared_ptr<const Sprite>> _sprites;
};
