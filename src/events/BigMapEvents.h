#pragma once

#include <string>
#include <vector>

#include "engine/core/life/Callback.h"
#include "protocol/records/bigmap/CaravanRecords.h"
#include "protocol/records/bigmap/DungeonRecords.h"

// The player's caravans. The list of them is up to date already.

/// The whole list has come.
struct OnGetCaravanSucceed {};
/// One caravan has changed.
struct OnCaravanUpdated {
    std::uint8_t CaravanIndex = 0;
};
/// The player tapped the sign of a caravan of theirs that isn't waiting with its result. The map is asked to
/// follow it first.
struct OnCaravanTeamIconClicked {
    std::int32_t CaravanIndex = 0;
};

// Caravans on the map. The index of another player's caravan is its place in the latest view, without the
// player's own.

/// What is in view now, the player's own caravans included.
struct OnViewCaravanUpdated {
    std::vector<Protocol::Data::sCaravanMoveData> CaravanMoveDatas;
};
/// The player tapped a caravan on the map. The map is asked to follow it afterwards.
struct OnCaravanModelClicked {
    std::int32_t CaravanIndex = 0;
    Protocol::Data::sCaravanMoveData CaravanMoveData;
};
/// Asks the map to follow a caravan.
struct RequestFocusCaravan {
    bool IsSelfCaravan = false;
    std::int32_t CaravanIndex = 0;
};
/// Asks the map to follow none.
struct RequestUnFocusCaravan {};

/// The server has answered the player who collects what a caravan has brought: `A_CaravanPluck.Res` says how
/// it went.
struct OnCaravanPlucked {
    Protocol::Outer::BigMap::A_CaravanPluck Answer;
};
/// Asks the map, if the player is on it, to ask again what is in view.
struct RequestRefreshBigMapView {};

// Trade points

/// A caravan has left for an order.
struct OnTradePointOrderStarted {};
/// Which trade points show their offer has changed. Comes also when the big map isn't open.
struct OnTradeUseInfoSuccessed {};

/// A trade point's offer as the query for it gives it to its caller.
struct OnGetTradeStrongholdInfoSucceed {
    Protocol::Data::sTradeMissionData OrderMissionData;
    Protocol::Data::sTradeMissionData StationMissionData;
};

/// Asks the chat to tell others of a place. Players count its column and row from 1.
struct RequestShareCoordinate {
    std::string Name;
    std::uint32_t MapId = 0;  // its region
    std::int32_t X = 0, Y = 0;
};
/// Asks the map to show a cell of the region that the player is in: the camera flies there, or the map opens
/// with it. Here cells count from 0.
struct RequestJumpToCoordinate {
    std::int32_t X = 0, Y = 0;
    Callback<void()> Leaves;  // told when the way there begins
};

// The map itself, and dungeons

/// The server has told where the player's village lies and how it looks.
struct OnPlayerUnitChanged {};

/// The player's bookmarks have changed, or all have come.
struct OnUpdateBigMapBookmark {};

/// The player is on the big map, and it is all there.
struct OnChangedToBigMapState {};
/// The player sets out for it.
struct OnLeaveForBigMap {};
/// The player goes home from it, or to somebody whose village was tapped there.
struct OnHomeFromBigMap {};
struct OnVisitFromBigMap {};

/// How often the player has been in a dungeon today.
struct OnDungeonTimesChanged {
    std::int32_t PKeyDungeon = 0;
    std::int32_t Times = 0;
};
/// The server closes a dungeon.
struct OnDungeonClose {
    std::int32_t PKeyDungeon = 0;
    Protocol::Outer::Dungeon::eDungeonReason CloseReason{};
};
