#pragma once

#include <cstdint>

#include "protocol/records/social/FriendshipRecords.h"

/// What the player does for others in their villages: so often a day, by kind.
namespace help {

std::uint8_t Left(Protocol::eHelpActionType kind);
/// One less is left. The client is told.
void Give(Protocol::eHelpActionType kind);

}  // namespace help
