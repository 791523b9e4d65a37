#pragma once

#include <cstdint>

/// The systems that the tutorial locks. Each is the full key of its `TutorialUnlockList` row.
enum class TutorialSystemLockType : std::int32_t {
    none = 0,
    Rider = 113000100,
    Shop,
    Build,
    Mall,
    Guild = 113000201,
    Friend,
    Partner,
    Talent,
    DomainBlock,
    Bag,
    Set,
    BlockMaker,
    Farming = 113000301,
    Fishing,
    Collecting,
    Harvest,
    Order = 113000501,
    Quest,
    PlayerInfo = 113000601,
    UIBuildLevel = 113000701,
    UIProduct = 113000801,
    UIAnimalHouse,
    Chat = 113000901,
    UIEvent = 113001001,
    AD = 113001101
};
