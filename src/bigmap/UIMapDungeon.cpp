/*
 * Listens for changed dungeon times and hands id and count on.
 */
#include "bigmap/UIMapDungeon.h"

#include "events/BigMapEvents.h"
#include "events/RegEvent.h"

static const RegEvent listener = +[](const OnDungeonTimesChanged& event) {
    UIMapDungeon::RefreshDungeonTimes(event.PKeyDungeon, event.Times);
};
