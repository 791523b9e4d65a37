/*
 * Reads PNG pictures from memory and writes them to files through the stb libraries, which are
 * built into this unit as static code. Reading always yields four bytes a pixel, whatever the file
 * holds, and writing expects the same. The writer hands its packing to `Compress`, which uses
 * zlib.
 */
#include "engine/render/Png.h"

#include <climits>
#include <cstdlib>

#include <zlib.h>

/// Quicker than what the library below has, and better at it.
static unsigned char* Compress(const unsigned char* bytes, int length, int* newLength, int) {
    constexpr int quickly = 3;
    // The bound is the most that zlib can need for this length, so `compress2` doesn't run out of
    // room. It then sets `size` to what was really used.
    uLongf size = compressBound(static_cast<uLong>(length));
    auto* compressed = static_cast<unsigned char*>(std::malloc(size));  // which it frees
    if (compressed && compress2(compressed, &size, bytes, static_cast<uLong>(length), quickly) == Z_OK) {
        *newLength = static_cast<int>(size);
        return compressed;
    }
    // Freeing null does nothing, so both failures end here. The null makes the writer give up, and
    // `WritePng` returns false.
    std::free(compressed);
    return nullptr;
}

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wall"
#pragma GCC diagnostic ignored "-Wextra"
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_NO_STDIO
#define STBI_MAX_DIMENSIONS 8192  // a small file may claim any size
#include <stb/stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
// Must stand before the include, which otherwise takes its own packer.
#define STBIW_ZLIB_COMPRESS Compress
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

std::optional<Pixels> ReadPng(std::string_view bytes) {
    // The library takes the length as an int, which a larger size wouldn't fit.
    if (bytes.size() > INT_MAX) return std::nullopt;
    Pixels read;
    int channels = 0;
    stbi_uc* pixels =
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()),
                              &read.width, &read.height, &channels, 4);
    if (!pixels) return std::nullopt;
    read.bytes.assign(pixels, pixels + std::size_t{4} * read.width * read.height);
    stbi_image_free(pixels);
    return read;
}

std::optional<std::pair<int, int>> PngSize(std::string_view bytes) {
    int width = 0, height = 0, channels = 0;
    // Only the header is looked at, so a picture that gets a size here may still fail in
    // `ReadPng`.
    if (bytes.size() > INT_MAX ||
        !stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()),
                               &width, &height, &channels))
        return std::nullopt;
    return std::pair(width, height);
}

bool WritePng(const std::string& file, int width, int height, std::span<const std::uint8_t> pixels) {
    constexpr int toTheLineAbove = 2;
    stbi_write_force_png_filter = toTheLineAbove;  // to try all takes longer and saves nothing
    // Too few pixels give false before any file is opened, since the writer would read past their
    // end.
    return pixels.size() >= std::size_t{4} * width * height &&
           stbi_write_png(file.c_str(), width, height, 4, pixels.data(), width * 4) != 0;
}
