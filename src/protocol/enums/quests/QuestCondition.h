/*
 * Numbers quest conditions in blocks of a hundred, where an entry without a number is one more
 * than the entry above. A new one belongs at its block's end: put in the middle, it shifts those
 * after it off the table's numbers.
 */
#pragma once

#include <cstdint>

namespace Protocol {

/// What a quest may ask for: `QuestList.ConditionType`.
enum class eQuestCondition : std::uint32_t {
    None = 0,
    Dialog = 101,
    Locate = 201,
    DungeonEnterAny,
    DungeonEnter,
    ItemGive = 301,
    ItemGain,
    ItemHas,
    OrderAny = 401,
    OrderQuality,
    OrderType,
    BuildingCount = 501,
    BuildingLevel,
    BuildingAny,
    BuildingLevelupAny,
    CurrencyUse = 601,
    PlayerLevel = 701,
    DomainBlockSpaceUnlock = 801,
    DomainBlockModify,
    DomainBlockLevel,
    Format = 901,
    PlantingAny,
    Planting,
    Watering,
    HarvestAny,
    Harvest,
    HarvestItem,
    Fishing,
    CollectAny,
    // 910, counted on from `Format` at 901.
    Collect,
    Shop = 1001,
    FriendCount = 1101,
    VisitAny = 1201,
    VisitFriend,
    // No condition has a number in the 1300s.
    ProduceStart = 1401,
    AnimalProduceStart,
    ProduceStartAny,
    AnimalProduceStartAny,
    BigMapSend = 1501,
    BigMapTrade,
    BigMapStayUnit,
    SpeedingCardAny = 1601,
    SpeedingCard,
    GuildJoin = 1701,
    GuildDonateHelp,
    ActionPtGift = 1801,
    AdAny = 1901,
    Ad,
};

}  // namespace Protocol
