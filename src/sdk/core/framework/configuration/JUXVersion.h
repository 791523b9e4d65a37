#pragma once

#include <string>
#include <string_view>

namespace JUX {

struct JUXVersion {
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
};

namespace VantleVersion {
/// This SDK's.
JUXVersion GetVersion();
}  // namespace VantleVersion

}  // namespace JUX
