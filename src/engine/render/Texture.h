#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

/// A picture on the graphics card. Kept by whoever shows it: the last one to let go frees it.
class Texture {
public:
    /// Four bytes a pixel, the top row first.
    static std::shared_ptr<Texture> Make(int width, int height, std::span<const std::uint8_t> pixels);
    /// Another thread makes the pixels. Whoever needs them before they are there waits.
    static std::shared_ptr<Texture> MakeBeside(int width, int height,
                                               std::function<std::vector<std::uint8_t>()> make);
    /// One byte a pixel, for letters: empty at first.
    static std::shared_ptr<Texture> MakeLetters(int width, int height);
    /// Four floats a pixel for shaders to read with `texelFetch`: the first row has y 0.
    static std::shared_ptr<Texture> MakeNumbers(int width, int height, std::span<const Vector4> numbers);
    /// Null when the bytes are no picture (PNG).
    static std::shared_ptr<Texture> Decode(std::string_view bytes);
    /// One white pixel.
    static const std::shared_ptr<Texture>& White();

    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    /// Replaces a part, from the top left, with as many bytes a pixel as the texture has.
    void Update(int left, int top, int width, int height, std::span<const std::uint8_t> pixels);

    /// Keeps half the pixels each way, which saves memory. To all who use it it has its old size; it can't be
    /// changed any more.
    void Halve();

    int Width() const { return _width; }
    int Height() const { return _height; }
    /// Its pixels are numbers, never blended with each other.
    bool HoldsNumbers() const { return _kind == Kind::Numbers; }
    /// Nothing can be seen through any of its pixels.
    bool IsSolid() const;
    /// Another thread is still making its pixels.
    bool IsComing() const;
    /// How often any texture was changed by `Update` since the start.
    static int UpdateCount();
    /// The graphics library's name for it; 0 while there is no screen.
    unsigned Id() const;

    std::string name;

protected:
    enum class Kind { Picture, Letters, Numbers };
    Texture(int width, int height, Kind kind) : _width(width), _height(height), _kind(kind) {}

    /// Makes the texture on the card. Runs when it is first drawn, so that no screen is needed before.
    virtual void Create() const;

    mutable unsigned _id = 0;
    int _width, _height;

private:
    void WaitForPixels() const;
    int PixelBytes() const { return _kind == Kind::Letters ? 1 : _kind == Kind::Picture ? 4 : 16; }

    Kind _kind;
    bool _halved = false;
    mutable bool _solid = false;
    struct Coming;
    mutable std::shared_ptr<Coming> _coming;    // pixels that another thread makes
    mutable std::vector<std::uint8_t> _pixels;  // until they are on the card; letters keep them
};

/// A texture to draw into, with alpha. Like all textures it has its top row first.
class RenderTexture final : public Texture {
public:
    /// More than one sample a pixel smooths the edges.
    static std::shared_ptr<RenderTexture> Make(int width, int height, bool depth = true, int samples = 1);
    /// Without depth, of half floats, which may lie below 0 and above 1. Null where the driver can't draw
    /// into such.
    static std::shared_ptr<RenderTexture> MakeHalfFloats(int width, int height);
    ~RenderTexture() override;

    /// What follows is drawn here, over the whole texture.
    void Begin() const;
    /// Nothing more comes: the samples are put together.
    void End() const;
    /// The graphics library's name for the finished surface.
    unsigned Surface() const;

    std::vector<std::uint8_t> ReadPixels() const;

private:
    using Texture::Texture;
    void Create() const override;
    void CreateSurfaces() const;
    void CreateSamples(int samples) const;

    bool _depth = true;
    bool _halfFloats = false;
    int _samples = 1;
    mutable unsigned _surface = 0;
    mutable unsigned _depthBuffer = 0;
    mutable unsigned _sampledSurface = 0;
    mutable unsigned _sampledColor = 0;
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
    bool IsComing() const { return !_sprites.empty() && _sprites[0]->texture->IsComing(); }

private:
    std::string _name;
    std::vector<std::shared_ptr<const Sprite>> _sprites;
};
