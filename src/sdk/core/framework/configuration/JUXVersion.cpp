/*
 * Turns a map of named text fields into a version and writes it out again as text. The constructor
 * reads the fields and derives the compact pre-release from them; SemanticVersion puts that into
 * its text, and GeneralName extends the result. GetVersion sends the SDK's own fixed fields
 * through the same constructor.
 */
#include "sdk/core/framework/configuration/JUXVersion.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/core.h>

#include "engine/system/NumberIn.h"
#include "engine/system/Unicode.h"
#include "sdk/modules/services/KWTybridHelper.h"

namespace JUX {
namespace {

using Fields = std::map<std::string, std::string>;

int NumberOf(const Fields& fields, const char* name) {
    const auto number = NumberIn<int>(fields.at(name));
    if (!number) throw std::invalid_argument("a version's part is no number");
    return *number;
}

}  // namespace

// The compact form reads the member preRelease, so it must stay declared after it in the struct:
// members are filled in that order.
JUXVersion::JUXVersion(const Fields& fields)
    : major(NumberOf(fields, "major")),
      minor(NumberOf(fields, "minor")),
      patch(NumberOf(fields, "patch")),
      preRelease(fields.at("pre_release")),
      build(fields.at("build")),
      update(NumberOf(fields, "update")),
      compactPreRelease(CompactPreRelease(preRelease)) {}

std::string JUXVersion::CompactPreRelease(std::string_view raw) {
    const std::size_t space = raw.find(' ');
    // Checked before the split, so space is a real position below: "RC 2" gives "rc.2", while
    // "beta.1.1" has no space and stays.
    if (std::count(raw.begin(), raw.end(), ' ') != 1) return std::string(raw);
    return Unicode::LowerCase(raw.substr(0, space)) + '.' + std::string(raw.substr(space + 1));
}

std::string JUXVersion::SemanticVersion() const {
    std::string text = fmt::format("{}.{}.{}", major, minor, patch);
    if (!preRelease.empty()) text += '-' + compactPreRelease;
    if (!build.empty()) text += '+' + build;
    return text;
}

std::string JUXVersion::GeneralName() const {
    return update >= 1 ? fmt::format("{} with SU{}", SemanticVersion(), update) : SemanticVersion();
}

JUXVersion VantleVersion::GetVersion() {
    [[maybe_unused]] static const KWTybridHelper helper;  // the device makes its help desk ready
    static const Fields versionInfo{{"major", "0"}, {"minor", "2"},
                                    {"patch", "0"}, {"pre_release", "beta.1.1"},
                                    {"build", ""},  {"update", "0"}};
    // Reads as "0.2.0-beta.1.1" under both names, since the build is empty and the update is 0.
    return JUXVersion(versionInfo);
}

}  // namespace JUX
