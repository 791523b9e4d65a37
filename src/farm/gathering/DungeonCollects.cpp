/*
 * Keeps the remaining gather counts of the current dungeon. Updates and queries share one lookup
 * by kind and index, so both treat unknown places alike.
 */
#include "farm/gathering/DungeonCollects.h"

#include <algorithm>

#include "player/PlayerPart.h"

PLAYER_PART(DungeonCollects);

using Protocol::Outer::Dungeon::CollectPointData;

/// What is left at a place; null when it isn't listed.
template <class Info>
static auto* FindCount(Info& info, std::int32_t pKeyCollect, std::int32_t index) {
    auto& all = info.CollectPointDatas;
    const auto found = std::ranges::find(all, pKeyCollect, &CollectPointData::PKeyCollect);
    // The index is checked while still signed, before the cast: with counts 2, 0, 1 index 2 finds
    // the 1, while 3 and -1 give null.
    const bool isThere = found != all.end() && index >= 0 && index < std::ssize(found->AllCollectsCount);
    return isThere ? &found->AllCollectsCount[static_cast<std::size_t>(index)] : nullptr;
}

void DungeonCollects::UpdateDungeonCollectData(const Protocol::Outer::Dungeon::N_DungeonCollectUpdate& data) {
    // Without a list, or with one for another dungeon, the update is dropped.
    if (!DungeonCollectData || DungeonCollectData->PKeyDungeon != data.PKeyDungeon) return;
    if (std::uint8_t* left = FindCount(*DungeonCollectData, data.PKeyCollect, data.CollectIndex))
        *left = data.RemainTimes;
}

std::int32_t DungeonCollects::GetDungeonCollectRemainTimes(std::int32_t pKeyCollect,
                                                           std::int32_t index) const {
    if (!DungeonCollectData) return 0;
    const std::uint8_t* left = FindCount(*DungeonCollectData, pKeyCollect, index);
    // A listed place that is used up gives 0 as well, so callers can't tell it from an unlisted
    // one.
    return left ? *left : 0;
}
