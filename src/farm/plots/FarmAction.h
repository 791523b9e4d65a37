#pragma once

#include <cstdint>

#include "protocol/enums/FarmActiveType.h"
#include "protocol/enums/ToolFuncType.h"
#include "protocol/records/farm/PlantRecords.h"
#include "protocol/records/social/FriendshipRecords.h"

struct FarmPreData;

/// Something that can be done on plots, with all that it asks for and brings along. A new one is a line in
/// the source file, its rule in `ivra/farm/plots/Requests.cpp`, and a tool on the farm's bar (`farm/tools/`).
struct FarmAction {
    using Test = bool (*)(const UpdatePlant* plot, std::uint64_t now);

    ToolFuncType tool;
    FarmActiveType action;
    bool isGuest;  // done on others' farms; all else on the own one

    /// Whether it can be queued, and whether it can still be done when its turn has come. `plot` is null
    /// where there is none.
    Test suits, isStillDue;
    /// It can be queued where something else is queued already.
    bool joinsOthers;
    /// From so many in the queue on, the player must have enough of what it uses up; 0: it uses nothing.
    std::size_t usesFrom;
    Protocol::eHelpActionType help;

    /// The text for whoever pulls it where nothing suits.
    std::int32_t whyNothing;
    /// Rows of `MotionList`; none: the crop names it.
    std::int32_t motion, loopMotion;
    /// Asks the game library for it. `plot` is null only for a new one.
    void (*ask)(const FarmPreData& wanted, std::uint64_t domainID, const UpdatePlant* plot);

    /// Null for a tool or action that does nothing here.
    static const FarmAction* Of(ToolFuncType tool);
    static const FarmAction* Of(FarmActiveType action);

    /// The item that one such action uses up; 0 when the tables don't know.
    static std::int32_t ItemFor(FarmActiveType action, std::uint32_t productID);
    /// What the character does on one plot.
    std::int32_t MotionOn(const FarmPreData& wanted, const UpdatePlant* plot) const;
};
