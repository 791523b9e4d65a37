#pragma once

#include <cstdint>

/// Posts in a guild: keys of `GuildOfficer`.
enum class OfficerType : std::int32_t { None = 0, Farm = 103000001, Pastoral, Fish, Trade, Forest, Mine };

/// Whether a rank may do something.
enum class AuthorityStatus : std::int32_t {
    NoAuthoority = -1,  // can't be given
    CanNotUse,
    CanUse
};
