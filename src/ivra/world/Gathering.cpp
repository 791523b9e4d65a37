/*
 * Sets up places to gather at and takes things from them. Fresh gives a place its starting counts;
 * Gather lowers the one count it is handed. Gather makes every check before it books anything,
 * with paying as the last, so a refusal costs the player nothing.
 */
#include "ivra/world/Gathering.h"

#include <algorithm>

#include "data/rows/ProductionRows.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"

using Protocol::eErrorId;

Protocol::Outer::VillageCollect::CollectPointData gathering::Fresh(const CollectionList& kind) {
    Protocol::Outer::VillageCollect::CollectPointData points{kind.Pkey, {}};
    auto& counts = points.AllCollectsCount;
    // With CollectionNum 3 and CollectionTimes 2 the first three counts become 2 and the rest stay
    // 0. Clamping keeps the fill inside the array and the value inside a byte.
    std::fill_n(counts.begin(), std::clamp<std::int64_t>(kind.CollectionNum, 0, counts.size()),
                static_cast<std::uint8_t>(std::clamp(kind.CollectionTimes, 0, 255)));
    return points;
}

static std::vector<ItemData> DrawThings(const CollectionList& kind, bool isLucky) {
    std::vector<ItemData> things;
    for (const std::int32_t group : {kind.ToolDrop00, isLucky ? kind.SpirtDrop : 0})
        if (const DropList* drop = drops::Draw(group))
            things.push_back({drop->DropItemId, static_cast<std::uint16_t>(drop->DropCount)});
    return things;
}

eErrorId gathering::Gather(const CollectionList& kind, std::int32_t tool, std::int32_t item, bool isLucky,
                           std::uint8_t& left, std::vector<ItemData>& things) {
    if (tool != kind.ToolBarFunction) return eErrorId::Collect_ErrPKeyTool;
    if (tools::Level(tool) < kind.ToolLimited) return eErrorId::Collect_ErrToolLevel;
    if (item != 0) return eErrorId::Collect_ErrPKeyItem;  // bare hands and the tool do
    // Drawn first because the room needed depends on the draw; after a later refusal the list
    // still holds things that the player did not get.
    things = DrawThings(kind, isLucky);
    if (!items::HaveRoom(things)) return eErrorId::PlayerItem_Full;
    if (!actionpoints::Pay(kind.ConsumeAp)) return eErrorId::Friendship_NoActionPt;

    // Has to be above 0 on entry: an unsigned byte would wrap from 0 to 255.
    --left;
    state::Changed();
    items::Add(things);
    if (kind.GetXp > 0) AddPlayerExp(static_cast<std::uint32_t>(kind.GetXp));
    professions::AddExp(static_cast<std::int32_t>(Protocol::eProfessionType::Collect), 1);
    deeds::Did(Protocol::eQuestCondition::Collect, tool);
    return eErrorId::Success;
}
