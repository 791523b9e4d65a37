// What the player reads when a dungeon doesn't let them in.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

const RefusalText dungeons[] = {
    {Dungeon_ErrLevel, 1757202},         {PlayerDungeonEnterTimes_OutOfRange, 1757203},
    {Dungeon_ErrPKeyDungeon, lookAgain}, {Dungeon_NotInDungeon, lookAgain},
    {Dungeon_ErrRoomId, lookAgain},
};

}  // namespace
