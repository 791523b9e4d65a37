/*
 * Holds pictures, letters and tables of numbers in memory and takes them to the graphics card when
 * `Id` is first asked for. Until then no driver call is made, so textures can be made before there
 * is a window. Pixels may also come from another thread, and whatever needs them passes through
 * `WaitForPixels` first. Render textures follow the same lazy path, but create framebuffers:
 * drawing goes between `Begin` and `End`, and only then does the texture hold the result.
 */
#include "engine/render/Texture.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <chrono>
#include <cstring>
#include <future>
#include <stdexcept>
#include <utility>

#include <GLES3/gl3.h>
#include <SDL2/SDL_video.h>

#include "engine/core/Log.h"
#include "engine/render/Png.h"
#include "engine/render/Screen.h"

// Counts the changes to all textures together, leaving out those that `Update` refused.
static std::atomic<int> updates = 0;

static bool AreSolid(std::span<const std::uint8_t> pixels) {
    for (std::size_t alpha = 3; alpha < pixels.size(); alpha += 4)
        if (pixels[alpha] != 255) return false;
    return true;
}

/// Half as large each way: a pixel for every four.
static std::vector<std::uint8_t> Half(std::span<const std::uint8_t> pixels, int width, int height) {
    // A column one pixel wide is treated as a row, so the loop below needs no case for it.
    if (width == 1) std::swap(width, height);  // the same bytes
    const std::size_t row = std::size_t{4} * width;
    std::vector<std::uint8_t> half(std::size_t{4} * (width / 2) * std::max(height / 2, 1));
    std::uint8_t* to = half.data();
    for (int y = 0; y < std::max(height / 2, 1); ++y) {
        const std::uint8_t* above = pixels.data() + 2 * y * row;
        // A single row is averaged with itself. Of an odd width or height the last column or row
        // is left out: 5 pixels become 2.
        const std::uint8_t* below = height > 1 ? above + row : above;
        // Adding 2 before dividing by 4 rounds to the nearest: 1, 2, 2, 2 add up to 7 and give 2,
        // not 1.
        for (int x = 0; x < width / 2; ++x, above += 8, below += 8)
            for (int i = 0; i < 4; ++i)
                *to++ =
                    static_cast<std::uint8_t>((above[i] + above[i + 4] + below[i] + below[i + 4] + 2) / 4);
    }
    return half;
}

std::shared_ptr<Texture> Texture::Make(int width, int height, std::span<const std::uint8_t> pixels) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Kind::Picture));
    texture->_pixels.assign(pixels.begin(), pixels.end());
    // Too few bytes are filled up with zeros and too many cut off, so the upload never reads past
    // the end.
    texture->_pixels.resize(std::size_t{4} * width * height);
    texture->_solid = AreSolid(texture->_pixels);
    return texture;
}

struct Texture::Coming {
    std::future<std::vector<std::uint8_t>> pixels;
};

std::shared_ptr<Texture> Texture::MakeBeside(int width, int height,
                                             std::function<std::vector<std::uint8_t>()> make) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Kind::Picture));
    // `make` starts at once on a thread of its own, so what it uses must stay valid until it is
    // done. Dropping the texture earlier waits for it, as futures from `std::async` do.
    texture->_coming = std::make_shared<Coming>(std::async(std::launch::async, std::move(make)));
    return texture;
}

bool Texture::IsComing() const {
    // Waiting for no time only asks, without blocking.
    return _coming && _coming->pixels.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void Texture::WaitForPixels() const {
    if (!_coming) return;
    // Taken out first, because a future gives its result only once; later calls return above.
    const auto coming = std::exchange(_coming, nullptr);
    try {
        _pixels = coming->pixels.get();
    } catch (const std::exception& fault) {
        Log::Error("picture '{}': {}", name, fault.what());
    }
    // After a fault the pixels are empty, and this makes the picture wholly transparent.
    _pixels.resize(std::size_t{4} * _width * _height);
    // Judged at full size, before a `Halve` that was asked for in the meantime is carried out.
    _solid = AreSolid(_pixels);
    if (_halved) _pixels = Half(_pixels, _width, _height);
}

bool Texture::IsSolid() const {
    WaitForPixels();
    return _solid;
}

std::shared_ptr<Texture> Texture::MakeLetters(int width, int height) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Kind::Letters));
    texture->_pixels.resize(std::size_t{1} * width * height);
    return texture;
}

std::shared_ptr<Texture> Texture::MakeNumbers(int width, int height, std::span<const Vector4> numbers) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Kind::Numbers));
    const auto bytes = std::as_bytes(numbers);
    // Four floats of four bytes each. Missing numbers stay 0, and surplus ones are dropped by the
    // `min` below.
    texture->_pixels.resize(std::size_t{16} * width * height);
    std::memcpy(texture->_pixels.data(), bytes.data(), std::min(bytes.size(), texture->_pixels.size()));
    return texture;
}

std::shared_ptr<Texture> Texture::Decode(std::string_view bytes) {
    const auto read = ReadPng(bytes);
    return read ? Make(read->width, read->height, read->bytes) : nullptr;
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto white = Make(1, 1, std::vector<std::uint8_t>(4, 255));
    return white;
}

Texture::~Texture() {
    // At the program's end `HasGraphics` turns false, and the driver is no longer called.
    if (_id && Screen::HasGraphics()) glDeleteTextures(1, &_id);
}

void Texture::Halve() {
    // Works only before the upload, and once. `_width` and `_height` keep the full size; only the
    // stored pixels shrink, which `Create` takes into account.
    if (_id || _halved || _kind != Kind::Picture || _width < 2 || _height < 2) return;
    _halved = true;
    if (!_coming) _pixels = Half(_pixels, _width, _height);
}

unsigned Texture::Id() const {
    // Without graphics this is 0 and the pixels are kept, so a later call can still upload them.
    if (_id || !Screen::HasGraphics()) return _id;
    Create();
    // Letters keep theirs, since `Update` has the whole texture uploaded again from them.
    if (_kind != Kind::Letters) _pixels = std::vector<std::uint8_t>();  // `{}` would keep the memory
    return _id;
}

void Texture::Create() const {
    WaitForPixels();
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    // Rows of letters have one byte a pixel and needn't be a multiple of four long, which is what
    // GL expects by default.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (_kind == Kind::Numbers) {
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA32F, _width, _height);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, _width, _height, GL_RGBA, GL_FLOAT, _pixels.data());
        // OpenGL ES 3.0 can't filter 32-bit floats, and with the default filter, which wants
        // smaller levels, the texture would count as incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        return;
    }
    const bool shrinks = _kind == Kind::Picture;  // icons are mostly shown smaller than they are
    int width = _halved ? _width / 2 : _width, height = _halved ? _height / 2 : _height;
    // Enough levels to get down to one pixel: a longer side of 100 gives 7, namely 100, 50, 25,
    // 12, 6, 3 and 1.
    const int levels = shrinks ? std::bit_width(static_cast<unsigned>(std::max(width, height))) : 1;
    glTexStorage2D(GL_TEXTURE_2D, levels, shrinks ? GL_RGBA8 : GL_R8, width, height);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, shrinks ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE,
                    _pixels.data());
    // Software drivers take ten times as long, and make a program for each kind of size first.
    for (int level = 1; level < levels; ++level) {
        // Each level is made from the one before, in place, so the full picture is gone after
        // this.
        _pixels = Half(_pixels, width, height);
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, _pixels.data());
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shrinks ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

int Texture::UpdateCount() {
    return updates;
}

void Texture::Update(int left, int top, int width, int height, std::span<const std::uint8_t> pixels) {
    // Checked before anything changes, so a refused part leaves the texture as it was.
    if (left < 0 || top < 0 || width < 0 || height < 0 || left + width > _width || top + height > _height ||
        pixels.size() < std::size_t{1} * width * height * PixelBytes())
        throw std::invalid_argument("the part doesn't fit the texture");
    // The stored pixels of a halved texture no longer match `_width`, by which the places below
    // are reckoned.
    if (_halved || HoldsNumbers()) throw std::logic_error("this texture can't be changed");
    // Pixels that arrived later would overwrite the change.
    WaitForPixels();
    ++updates;
    // Can only turn from true to false: a solid part doesn't show that the rest is solid.
    _solid = _solid && AreSolid(pixels);
    // The copy in memory was dropped at the upload, so the card's texture is changed itself, and
    // its smaller levels are made again from it.
    if (_id && _kind == Kind::Picture) {
        glBindTexture(GL_TEXTURE_2D, _id);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    if (_id &&
        Screen::HasGraphics()) {  // a new one: the last picture may still be drawn with the old letters
        glDeleteTextures(1, &_id);
        // The next `Id` makes a texture from `_pixels`, which therefore get the change below.
        _id = 0;
    }
    // Rows are copied singly because the part may be narrower than the texture. In one 100 wide, a
    // part at left 10, top 2 begins at pixel 210.
    const std::size_t line = std::size_t{1} * width * PixelBytes();
    for (int row = 0; row < height; ++row)
        std::copy_n(pixels.begin() + static_cast<std::ptrdiff_t>(row * line), line,
                    _pixels.begin() + (std::ptrdiff_t{1} * (top + row) * _width + left) * PixelBytes());
}

std::shared_ptr<RenderTexture> RenderTexture::Make(int width, int height, bool depth, int samples) {
    std::shared_ptr<RenderTexture> texture(new RenderTexture(width, height, Kind::Picture));
    texture->_depth = depth;
    texture->_samples = samples;
    return texture;
}

std::shared_ptr<RenderTexture> RenderTexture::MakeHalfFloats(int width, int height) {
    // Must come before the static below: extensions can only be asked about once there is a
    // context, and the first answer is kept for good.
    if (!Screen::HasGraphics()) return nullptr;
    static const bool possible = SDL_GL_ExtensionSupported("GL_EXT_color_buffer_half_float") ||
                                 SDL_GL_ExtensionSupported("GL_EXT_color_buffer_float");
    if (!possible) return nullptr;
    auto texture = Make(width, height, false);
    texture->_halfFloats = true;
    return texture;
}

RenderTexture::~RenderTexture() {
    // Without an `_id` none of the surfaces was ever made. The texture itself is left to the base
    // class's destructor.
    if (!_id || !Screen::HasGraphics()) return;
    glDeleteFramebuffers(1, &_surface);
    glDeleteFramebuffers(1, &_sampledSurface);  // 0 is passed over
    glDeleteRenderbuffers(1, &_depthBuffer);
    glDeleteRenderbuffers(1, &_sampledColor);
}

/// What was being drawn into goes on after it: the texture may be made because it is shown there.
void RenderTexture::Create() const {
    // `CreateSurfaces` binds its own framebuffers and switches the scissor test off, so all three
    // states are noted here and put back afterwards.
    int drawn = 0, read = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &read);
    const bool isCut = glIsEnabled(GL_SCISSOR_TEST);
    CreateSurfaces();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<unsigned>(drawn));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(read));
    if (isCut) glEnable(GL_SCISSOR_TEST);
}

void RenderTexture::CreateSurfaces() const {
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    // Software drivers copy the window's own order more quickly. Samples are put together in theirs.
    static const bool hasWindowsOrder = SDL_GL_ExtensionSupported("GL_EXT_texture_format_BGRA8888");
    constexpr unsigned bgra = 0x80E1;
    // With samples the texture must stay RGBA8, because OpenGL ES resolves samples only between
    // equal formats, and `CreateSamples` uses that one.
    if (hasWindowsOrder && !_halfFloats && _samples <= 1)
        glTexImage2D(GL_TEXTURE_2D, 0, bgra, _width, _height, 0, bgra, GL_UNSIGNED_BYTE, nullptr);
    else
        glTexStorage2D(GL_TEXTURE_2D, 1, _halfFloats ? GL_RGBA16F : GL_RGBA8, _width, _height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &_surface);
    glBindFramebuffer(GL_FRAMEBUFFER, _surface);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _id, 0);
    // Clearing obeys the scissor rectangle and would leave the rest of the new texture undefined.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    int most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asking for 8 where the card has at most 4 gives 4; with 1 or fewer there is no sampled
    // surface.
    const int samples = std::min(_samples, most);
    if (samples > 1) CreateSamples(samples);
    if (!_depth) return;
    glGenRenderbuffers(1, &_depthBuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, _depthBuffer);
    // Depth goes to the framebuffer bound last: the sampled one if `CreateSamples` ran, otherwise
    // the texture's own. Its sample count must equal the colour's, or the framebuffer is
    // incomplete.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH_COMPONENT24, _width,
                                     _height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depthBuffer);
}

// Leaves its framebuffer bound, on which the depth buffer's attachment relies.
void RenderTexture::CreateSamples(int samples) const {
    glGenFramebuffers(1, &_sampledSurface);
    glBindFramebuffer(GL_FRAMEBUFFER, _sampledSurface);
    glGenRenderbuffers(1, &_sampledColor);
    glBindRenderbuffer(GL_RENDERBUFFER, _sampledColor);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, _width, _height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _sampledColor);
}

unsigned RenderTexture::Surface() const {
    // Called for its effect: it creates the surfaces if they aren't there yet.
    Id();
    return _surface;
}

void RenderTexture::Begin() const {
    Id();
    glBindFramebuffer(GL_FRAMEBUFFER, _sampledSurface ? _sampledSurface : _surface);
    glViewport(0, 0, _width, _height);
}

// Puts the samples together into the texture. Until then it shows nothing of what was drawn since
// `Begin`; without samples the drawing went straight into it.
void RenderTexture::End() const {
    if (!_sampledSurface) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _sampledSurface);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _surface);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

std::vector<std::uint8_t> RenderTexture::ReadPixels() const {
    std::vector<std::uint8_t> pixels(std::size_t{4} * _width * _height);
    // Without graphics the result has the full size, but is all zeros.
    if (!Id()) return pixels;
    // Reads the texture's own surface, so with samples `End` must have come first. It stays bound
    // afterwards.
    glBindFramebuffer(GL_FRAMEBUFFER, _surface);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

std::shared_ptr<const Sprite> Atlas::Find(std::string_view sprite) const {
    // Looks through them in order; of two with the same name the first is found.
    for (const auto& one : _sprites)
        if (one->name == sprite) return one;
    return nullptr;
}
