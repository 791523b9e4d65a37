#include "engine/core/Layers.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

namespace Layers {
namespace {
std::vector<std::string>& Names() {
    static std::vector<std::string> names{"Default"};
    return names;
}
}  // namespace

int Find(std::string_view name) {
    auto& names = Names();
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    if (names.size() == 32) throw std::runtime_error("no room for the layer '" + std::string(name) + "'");
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string_view NameOf(int layer) {
    const auto& names = Names();
    return layer >= 0 && layer < static_cast<int>(names.size()) ? names[layer] : std::string_view();
}

}  // namespace Layers
