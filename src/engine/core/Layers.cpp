/*
 * Numbers layer names in order of first use; asking for an unknown name adds it.
 */
#include "engine/core/Layers.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

int Layers::Find(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    // LayerMask has 32 bits, one per layer, so 31 is the last number.
    if (names.size() == 32) throw std::runtime_error("no room for the layer '" + std::string(name) + "'");
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}
