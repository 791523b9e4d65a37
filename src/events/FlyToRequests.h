#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector.h"
#include "events/eFlyObjPositionType.h"
#include "protocol/records/PlayerRecords.h"

struct Reward;
class ResData;

// What the player gets flies from where it was earned to its counter on the screen. `UIFlyObject` does it
// while it is shown. It reads the request during the raise and derives each counter from what flies.

enum class UIFlyObjEffect { FlyToTarget, DropAndFlyToTarget };

/// The counters. The two on the right are the shop's.
enum class eFlyEndType { Exp, Coin, Diamonnd, Bag, ShopBag, ActionPt, CoinRight, DiamonndRight };

/// One thing.
struct RequestFlyObject {
    using Shared = void;
    std::int32_t ItemPKey = 0;
    UIFlyObjEffect FlyEffect = UIFlyObjEffect::DropAndFlyToTarget;
    eFlyObjPositionType FlyObjPositionType{};
    Vector3 FromPosition;
    eFlyEndType FlyEndType{};
    bool CoinGoldToRight = false;  // coins and cash go to the shop's counters
};

// Several things. Each starts at its own place; those without one at the last.

struct RequestFlyObjectByItems {
    using Shared = void;
    std::vector<ItemData> Items;
    UIFlyObjEffect FlyEffect = UIFlyObjEffect::DropAndFlyToTarget;
    eFlyObjPositionType FlyObjPositionType{};
    std::vector<Vector3> FromPositions;
    bool IsSameTime = false;
    bool CoinGoldToRight = false;
};
struct RequestFlyObjectByResDatas {
    using Shared = void;
    std::vector<ResData> Rewards;
    UIFlyObjEffect FlyEffect = UIFlyObjEffect::DropAndFlyToTarget;
    eFlyObjPositionType FlyObjPositionType{};
    std::vector<Vector3> FromPositions;
    bool IsSameTime = false;
    bool CoinGoldToRight = false;
};
struct RequestFlyObjectByRewards {
    using Shared = void;
    std::vector<Reward> Rewards;
    UIFlyObjEffect FlyEffect = UIFlyObjEffect::DropAndFlyToTarget;
    eFlyObjPositionType FlyObjPositionType{};
    std::vector<Vector3> FromPositions;
    bool IsSameTime = false;
    bool CoinGoldToRight = false;
};
