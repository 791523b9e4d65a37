/*
 * Keeps the guild's bonus boxes and its mile treasure as the server reports them. A list of boxes
 * is gathered by SetKeepBonusData until SetBonusInfo takes it and, if its version is new, replaces
 * the stored boxes. ResetBonusData then drops expired boxes and moves those not yet taken to the
 * front.
 */
#include "player/guild/GuildBonuses.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "player/PlayerPart.h"
#include "session/TimeComponent.h"

PLAYER_PART(GuildBonuses);

using Protocol::Outer::Guild::GuildBonusData;
using Protocol::Outer::Guild::GuildMileData;

// Records give end times in seconds, while the stored ones are in milliseconds: 1700000000 becomes
// 1700000000000. The 64-bit type keeps the product from overflowing 32 bits.
static constexpr std::uint64_t second = 1000;

// Boxes

const GuildBonusSingleData* GuildBonuses::GetGuildBonusData(std::int32_t index) const {
    return index >= 0 && index < GetGuildBonusCount() ? &bonusDatas[static_cast<std::size_t>(index)]
                                                      : nullptr;
}
const GuildBonusSingleData* GuildBonuses::GetGuildBonusDataByID(std::int64_t id) const {
    const auto found = std::ranges::find(bonusDatas, id, &GuildBonusSingleData::BonusID);
    return found == bonusDatas.end() ? nullptr : &*found;
}

bool GuildBonuses::CheckCanGetNextBonus() const {
    return std::ranges::any_of(bonusDatas,
                               [this](const auto& box) { return box.BonusID > LastGotGuildBonusId; });
}

// BonusPoint is a running total, so the need is a difference: with 500 at this level and 800 at
// the next, it is 300. A missing row for either level gives 0.
std::int32_t GuildBonuses::GetNextLevelNeedExp() const {
    constexpr std::int32_t table = 100'000'000;
    const auto now = GameDataManager::GetData<GuildBonusLevel>(table + GuildBonusLv, Key::Full, false);
    const auto next = GameDataManager::GetData<GuildBonusLevel>(table + GuildBonusLv + 1, Key::Full, false);
    return now && next ? next->BonusPoint - now->BonusPoint : 0;
}

void GuildBonuses::SetKeepBonusData(const Protocol::PktVariableHeader& header,
                                    const std::vector<GuildBonusData>& boxes) {
    _keepBonusData.Add(header, boxes);
}

void GuildBonuses::SetBonusInfo(std::int64_t lastGotId, std::int32_t version, std::int32_t level,
                                std::int32_t exp) {
    // Taken even if the version is known, so that these boxes don't mix with the next list.
    const auto boxes = _keepBonusData.Take();
    LastGotGuildBonusId = lastGotId;
    // The comparison has to come before the new version is stored.
    if (version != GuildBonusVersion) SetBonusDatas(boxes);
    GuildBonusVersion = version;
    GuildBonusLv = level;
    GuildBonusExp = exp;
    // Comes last because the order depends on LastGotGuildBonusId, which may change even when the
    // list doesn't.
    ResetBonusData();
}

void GuildBonuses::SetBonusDatas(const std::vector<GuildBonusData>& boxes) {
    bonusDatas.clear();
    for (const GuildBonusData& box : boxes)
        bonusDatas.push_back({box.Id, box.PKey, box.ExpiredTime * second});
    std::ranges::stable_sort(bonusDatas, {}, &GuildBonusSingleData::BonusID);
}

void GuildBonuses::ResetBonusData() {
    if (bonusDatas.empty()) return;
    const std::uint64_t now = TimeComponent::GetServerTime();
    std::erase_if(bonusDatas, [=](const auto& box) { return box.ExpiredTime <= now; });
    // With ids 3, 4, 5, 6 and 4 as the last one taken, the order becomes 5, 6, 3, 4. Being stable,
    // it keeps the boxes still to be taken in ascending order.
    std::ranges::stable_partition(bonusDatas,
                                  [this](const auto& box) { return box.BonusID > LastGotGuildBonusId; });
}

void GuildBonuses::RemoveOverTimeBonus(std::int64_t id) {
    std::erase_if(bonusDatas, [=](const auto& box) { return box.BonusID == id; });
}

// The mile treasure

std::int32_t GuildBonuses::GetGuildMileIndex() const {
    return guildMileDatas.empty() ? 0 : guildMileDatas[0].Index;
}
std::uint64_t GuildBonuses::GetGuildMileTime() const {
    return guildMileDatas.empty() ? 0 : guildMileDatas[0].ExpiredTime;
}

bool GuildBonuses::CheckTakeNewMileBonus() const {
    constexpr std::int32_t neededMiles = 2000128, usually = 200'000;
    // An empty list is refused first, because both getters return 0 for it, just as for an entry
    // that isn't open.
    if (guildMileDatas.empty() || GetGuildMileIndex() != 0 || GetGuildMileTime() != 0) return false;
    return GuildMileExp >= GameDataManager::GetVariableInteger(neededMiles, usually);
}

void GuildBonuses::SetMileInfo(std::int32_t lastGotIndex, std::int32_t exp,
                               std::span<const GuildMileData> treasures) {
    LastGotGuildMileIndex = lastGotIndex;
    GuildMileExp = exp;
    guildMileDatas.clear();
    // An end time of 0 stays 0, so it still means that the treasure doesn't run.
    for (const GuildMileData& treasure : treasures)
        guildMileDatas.push_back({treasure.Index, treasure.ExpiredTime * second});
}
