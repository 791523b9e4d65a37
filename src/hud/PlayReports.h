#pragma once

#include <string>

#include "account/InitFlowHelper.h"

/// What the makers learn of how the game is played. Whoever does something worth knowing raises its event;
/// the list is in the source file.
namespace PlayReports {

/// Goes with the player's id and level.
void Track(const std::string& event, const TrackedValues& more = {});

}  // namespace PlayReports
