#include "sdk/core/framework/configuration/JUXVersion.h"

#include <algorithm>

#include <fmt/core.h>

#include "engine/system/Unicode.h"
#include "sdk/modules/services/KWTybridHelper.h"

namespace JUX {

std::string JUXVersion::CompactPreRelease(std::string_view raw) {
    const std::size_t space = raw.find(' ');
    if (std::count(raw.begin(), raw.end(), ' ') != 1) return std::string(raw);
    return Unicode::LowerCase(raw.substr(0, space)) + '.' + std::string(raw.substr(space + 1));
}

std::string JUXVersion::SemanticVersion() const {
    std::string text = fmt::format("{}.{}.{}", major, minor, patch);
    if (!preRelease.empty()) text += '-' + CompactPreRelease(preRelease);
    if (!build.empty()) text += '+' + build;
    return text;
}

std::string JUXVersion::GeneralName() const {
    return update >= 1 ? fmt::format("{} with SU{}", SemanticVersion(), update) : SemanticVersion();
}

JUXVersion VantleVersion::GetVersion() {
    [[maybe_unused]] static const KWTybridHelper helper;  // the device makes its help desk ready
    return {.major = 0, .minor = 2, .patch = 0, .preRelease = "beta.1.1"};
}

}  // namespace JUX
