#pragma once

#include <cstdint>

/// After a refusal the client may still show what it has asked for: it hears again how that building or plot
/// is. Call it before the answer.
void TellAgain(std::uint64_t id);
