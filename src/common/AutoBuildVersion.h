#pragma once

/// The client's build number. It follows the program's version wherever that is shown or sent.
struct AutoBuildVersion {
    static constexpr int _VersionBuildNum = 591;
};
