#pragma once

#include "social/FriendshipRecords.h"

/// The player's help in others' villages. Nothing is shown of it yet.
class FarmInteractService {
public:
    /// The server has taken the help: the player sees what it cost. `pkey` is the row of what was worked on.
    static void DoCost(Protocol::eHelpActionType /*type*/, std::int32_t /*pkey*/) {}
};
