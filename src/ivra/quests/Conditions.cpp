/*
 * Answers how far a condition is met by looking at what the player has now: things, buildings,
 * land, level, friends or guild. It only reads and keeps nothing of its own, so it can be asked at
 * any time. The condition picks the source, and the key is passed on where that source needs one.
 */
#include "ivra/quests/Conditions.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Plots.h"

namespace {

using enum Protocol::eQuestCondition;
using Protocol::eQuestCondition;

// What is there

/// Finished buildings of the same kind that are as good, or better.
std::int64_t CountBuildings(std::int32_t key) {
    const auto* wanted = tables::Find<BuildingListList>(key);
    return std::ranges::count_if(buildings::All(), [&](const UpdateBuilding& building) {
        const auto* row = buildings::RowOf(building);
        // Buildings that aren't in use yet don't count, and for an unknown key the result is 0.
        if (!row || !wanted || building.Status != buildings::InUse) return false;
        // Level 2 of a group is also met by its level 3, but not by level 1. A `LevelGroup` of 0
        // is no group, so there only the very same row counts.
        return row == wanted || (wanted->LevelGroup != 0 && row->LevelGroup == wanted->LevelGroup &&
                                 row->Level >= wanted->Level);
    });
}

std::int64_t BestLevelOf(std::int32_t key) {
    const auto* wanted = tables::Find<BuildingListList>(key);
    std::int64_t best = 0;
    for (const UpdateBuilding& building : buildings::All()) {
        const auto* row = buildings::RowOf(building);
        // Unlike in `CountBuildings`, lower levels than the wanted one count too, since the best
        // level itself is the answer.
        if (row && wanted && building.Status == buildings::InUse &&
            (row == wanted || (wanted->LevelGroup != 0 && row->LevelGroup == wanted->LevelGroup)))
            best = std::max<std::int64_t>(best, row->Level);
    }
    return best;
}

std::int64_t LevelOfLand(std::int32_t group) {
    const auto* row = blocks::OwnedOf(group);
    return row ? row->DomainLevel : 0;
}

}  // namespace

std::optional<std::int64_t> conditions::Standing(const QuestList& quest) {
    return Standing(eQuestCondition{static_cast<std::uint32_t>(quest.ConditionType)}, quest.ConditionParam01);
}

std::optional<std::int64_t> conditions::Standing(eQuestCondition condition, std::int32_t key) {
    switch (condition) {
        case ItemGive:
        case ItemHas:
            // Both only look at the count; nothing is taken from the player here.
            return items::Count(key);
        case BuildingCount:
            return CountBuildings(key);
        case BuildingLevel:
            return BestLevelOf(key);
        case Format:
            return plots::Count();
        case PlayerLevel:
            return TheProfile().data.Level;
        case eQuestCondition::DomainBlockSpaceUnlock:
            return blocks::Opened();
        case FriendCount:
            return std::ssize(people::Friends());
        case DomainBlockLevel:
            return LevelOfLand(key);
        case GuildJoin:
            // Becomes 1 or 0, so it can be compared with a wanted number like the rest.
            return guilds::SignOf(TheProfile().data.PlayerId).id != 0;
        default:
            // Not the same as 0, which would say that the condition looks at what is there and
            // finds nothing.
            return std::nullopt;
    }
}
