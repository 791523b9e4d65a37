/*
 * Works out what land and which buildings an invented player has, from the plan of their village
 * and their level alone. Nothing is stored: each call builds its list again, and the same person
 * at the same level gets the same one. BuildingsOf asks LandOf first, since a building needs its
 * land, and then MostOf for how many of a kind may stand.
 */
#include "ivra/world/others/OthersVillages.h"

#include <algorithm>
#include <map>
#include <span>

#include "data/rows/BuildingsRows.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/others/OthersLayouts.h"

namespace others {
namespace {

/// What the level has opened of a kind: how many there may be; any number where the row doesn't say.
std::int32_t MostOf(const BuildingListList& row, std::uint32_t level) {
    // The two arrays belong together by index, with levels rising. With levels 1, 5, 10 and counts
    // 1, 2, 4, level 7 passes the first two and stops at 10 with 2. Below the first level there
    // are none; past the last one its count holds.
    const auto levels = row.UnlockLevel.GetArray<std::int32_t>();
    const auto counts = row.UnlockQuantity.GetArray<std::int32_t>();
    std::int32_t most = INT32_MAX;
    for (std::size_t i = 0; levels && i < levels->size(); ++i) {
        if (std::cmp_greater((*levels)[i], level)) return i == 0 ? 0 : most;
        if (counts && i < counts->size()) most = (*counts)[i];
    }
    return most;
}

}  // namespace

std::vector<land::Block> LandOf(std::uint32_t owner) {
    // The step of ten keeps the group as the last digit of the key, which isLaid in BuildingsOf
    // relies on; groups therefore have to stay below 10.
    constexpr std::int32_t nextStep = 10;  // from a row to that of the land's next level
    const people::Person person = people::Of(owner);
    std::vector<land::Block> all;
    for (const Land& laid : LayoutOf(person.village).land) {
        if (person.level < OpensAt(laid.group)) continue;
        std::int32_t pkey = laid.group;
        for (const std::uint32_t level : {8, 12}) {
            // Field goes from row 1 to 11 at level 8 and to 21 at level 12. Where the next row is
            // missing or belongs to another group, the land stays at the row it has.
            const auto* next = tables::Find<DomainBlockList>(pkey + nextStep);
            if (person.level >= level && next && next->GroupId == laid.group) pkey += nextStep;
        }
        all.push_back({laid.slot, pkey, 0});
    }
    return all;
}

std::vector<UpdateBuilding> BuildingsOf(std::uint32_t owner) {
    const people::Person person = people::Of(owner);
    const auto land = LandOf(owner);
    const auto isLaid = [&](std::int32_t group) {
        return std::ranges::any_of(land, [=](const land::Block& block) { return block.pkey % 10 == group; });
    };
    // Counted by kind over the whole village, not by entry: if ten fences are allowed, the
    // orchard's first run takes eight and the second gets two.
    std::map<std::int32_t, std::int32_t> counts;
    std::vector<UpdateBuilding> all;
    const auto build = [&](const Stands& what) {
        const auto* row = tables::Find<BuildingListList>(what.building);
        if (!row || !isLaid(what.land)) return;
        for (std::int32_t i = 0; i < what.count; ++i) {
            // Ends this entry only; other kinds further down may still be built.
            if (counts[what.building] >= MostOf(*row, person.level)) return;
            ++counts[what.building];
            UpdateBuilding& made = all.emplace_back();
            // The new building is already in the list, so the first one gets firstBuilding itself.
            // The numbers follow the order of the tables.
            made.DomainObjectId = firstBuilding + all.size() - 1;
            made.PKeyBuilding = row->Pkey;
            made.Position = {
                static_cast<std::uint16_t>(what.land), static_cast<std::int8_t>(what.x + i * what.stepX),
                static_cast<std::int8_t>(what.y + i * what.stepY), static_cast<std::uint8_t>(what.turn)};
            constexpr std::uint8_t inUse = 2;
            made.Status = inUse;
        }
    };
    // What every village has comes first and so has the lowest numbers and the first claim on the
    // counts.
    std::ranges::for_each(everywhere, build);
    std::ranges::for_each(LayoutOf(person.village).buildings, build);
    return all;
}

}  // namespace others
