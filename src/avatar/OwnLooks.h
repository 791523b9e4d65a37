#pragma once

#include "protocol/records/PlayerRecords.h"

/// The player looks like this now, says the server. Their character follows where it shows something else.
/// What is being changed in the open window stays there, and the window shows the rest.
void TakeOwnLooks(const Protocol::Data::PlayerLooks& now);

/// The server has agreed to what it was asked for.
void KeepOwnLooks();
