/*
 * Trades speeding cards for milliseconds, by the first table row that fits both the item and the
 * kind of wait.
 */
#include "ivra/farm/SpeedUp.h"

#include "data/rows/ItemsRows.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"

std::optional<std::uint64_t> speedcards::Use(std::int32_t item, std::int32_t count, Kind kind) {
    constexpr std::uint64_t minute = 60 * 1000;
    for (const SpeedingCardList& card : tables::Rows<SpeedingCardList>()) {
        if (card.ItemPkey != item || (card.Type != AnyWait && card.Type != kind)) continue;
        // Take comes last, so a bad count or row uses nothing up.
        if (count < 1 || card.DecreasingTime < 1 || !items::Take(item, count)) return std::nullopt;
        deeds::Did(Protocol::eQuestCondition::SpeedingCard, item, count);
        // Three cards of 5 minutes give 3 * 5 * 60000 = 900000.
        return static_cast<std::uint64_t>(count) * static_cast<std::uint64_t>(card.DecreasingTime) * minute;
    }
    return std::nullopt;
}
