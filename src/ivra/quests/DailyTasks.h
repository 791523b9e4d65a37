#pragma once

namespace quests {

/// If another day has begun since the last time: yesterday's tasks, points and boxes go, and new tasks come.
void BeginDay();
/// Today's tasks that the player's level and favours allow by now.
void GiveTasks();

}  // namespace quests
