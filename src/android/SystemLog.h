#pragma once

/// The system's own log, where the account SDK writes. The game's log handler doesn't see it.
namespace SystemLog {

/// Errors are always seen in the terminal, the rest only from now on.
void ShowAll();

}  // namespace SystemLog
