#include "engine/system/Json.h"

#include <algorithm>
#include <stdexcept>

Json ParseJson(std::string_view text) {
    try {
        return Json::parse(text, nullptr, true, true);
    } catch (const Json::parse_error& error) {
        const std::size_t end = std::min(error.byte, text.size());
        const auto line = 1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(end), '\n');
        throw std::runtime_error("line " + std::to_string(line) + ": not valid JSON");
    }
}
