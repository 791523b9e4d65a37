#pragma once

#include <map>
#include <string>
#include <string_view>

namespace JUX {

struct JUXVersion {
    JUXVersion() = default;
    /// From "major", "minor", "patch", "pre_release", "build" and "update". A missing one, or a number that
    /// is none, throws.
    explicit JUXVersion(const std::map<std::string, std::string>& fields);

    /// "Beta 3" as "beta.3"; what isn't two words stays.
    static std::string CompactPreRelease(std::string_view raw);

    /// "1.0.0-beta.3+42".
    std::string SemanticVersion() const;
    /// The same, with " with SU2" after an update.
    std::string GeneralName() const;

    int major = 0;
    int minor = 0;
    int patch = 0;
    std::string preRelease;
    std::string build;
    int update = 0;
    std::string compactPreRelease;
};

namespace VantleVersion {
/// This SDK's.
JUXVersion GetVersion();
}  // namespace VantleVersion

}  // namespace JUX
