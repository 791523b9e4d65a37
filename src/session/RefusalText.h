#pragma once

#include <cstdint>
#include <map>

#include "protocol/ErrorId.h"

/// "That didn't work. Look again.", for what only a window meets that shows something old.
constexpr std::int32_t lookAgain = 1810056;

/// What the player reads when the server refuses something. Each feature has a list of its own:
///
///     const RefusalText refusals[] = {
///         {Building_DomainSpace, 1723001},
///     };
///
/// `SysPluginNet::CheckSuccess` tells it. A code without a text only goes to the log: that suits what the
/// client asks by itself. Throws, and so ends the program at once, for a code that has a text already.
struct RefusalText {
    RefusalText(Protocol::eErrorId code, std::int32_t text);

    /// 0 for none.
    static std::int32_t Of(Protocol::eErrorId code);
    static const std::map<Protocol::eErrorId, std::int32_t>& All();
};
