#pragma once

#include <cstdint>

#include "engine/core/life/Ref.h"
#include "engine/math/Rotation.h"

class CollectEntity;
class PlayerEntity;

/// The small map has been emptied, as a village or dungeon is being entered: whoever stands on it says so
/// now.
struct OnOpenUIMap {};

/// The player is in a village or dungeon, and everything there is set up since a second.
struct OnChangedToBasicControlState {};

/// The answer to the question for the player's decoration points; they are in the profile now.
struct OnGetDecorativePoint {
    std::uint32_t DecorativePoint = 0;
};

/// In the player's own village things to collect have grown again on a land block.
struct OnVillageCollectRefreshed {
    std::int32_t PKeyDomainBlock = 0;  // 0 for all
};

/// The player has collected something.
struct OnCollectSuccessed {
    bool IsCollectEntityRemain = false;  // there is more at that place
};

/// The server refused to let the player collect something, in a village or a dungeon.
struct OnCollectFailed {};

/// The ground of a domain is known with all its land blocks: whatever stands on it can find its height.
struct OnDomainGround {
    std::uint64_t DomainID = 0;
};

/// A cut-scene is over, also one that the player has stopped.
struct OnCutSceneEnded {};

/// The village's skins are known, or one more is the player's.
struct OnGetVillageSkin {};

/// The player's character follows a way by itself from now on, or no longer.
struct OnAutoMove {
    bool IsMoving = false;
};

/// What is left to gather at a place is another number.
struct OnCollectPointChanged {
    Ref<CollectEntity> Point;
};
/// The player looks at a place to gather, or at none any more.
struct RequestSelectCollectionPoint {
    Ref<CollectEntity> Point;
};

/// The village's camera is wanted at a place, and held there.
struct RequestLockCamera {
    Vector3 Position{0, 0, 0};
    Quaternion Rotation{1, 0, 0, 0};
    float Time = 0;  // seconds until it is there
};

/// One of the characters to begin with was tapped: the player wants to be that one.
struct RequestSelectPlayer {
    Ref<PlayerEntity> Character;
};
