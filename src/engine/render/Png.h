#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Pixels of four bytes, the top row first.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> bytes;
};

/// None when the bytes are no PNG picture.
std::optional<Pixels> ReadPng(std::string_view bytes);
/// How wide and high the picture says that it is.
std::optional<std::pair<int, int>> PngSize(std::string_view bytes);
/// False when the file can't be written.
bool WritePng(const std::string& file, int width, int height, std::span<const std::uint8_t> pixels);
