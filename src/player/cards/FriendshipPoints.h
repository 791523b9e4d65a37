#pragma once

#include "protocol/records/social/FriendshipRecords.h"

/// What the player has earned by helping others: `PlayerData::Of<FriendshipPoints>()`.
class FriendshipPoints {
public:
    /// As the server said last.
    Protocol::Outer::Friendship::A_QueryFriendShipPt friendShipPt;
};
