/*
 * Keeps the server's raw bonus numbers by type and turns them into plain values and texts.
 * _buffData holds what the player has and is emptied and refilled through CleanBuff and AddBuff.
 * _buffShowData holds the table rows; Init fills it and has to run before names, icons or
 * descriptions are asked for. The kinds table says by how much a raw number is divided and what
 * the description takes besides it.
 */
#include "player/progress/PlayerBuffs.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerBuffs);

namespace {

// How to read a type's raw number. None has a scale of 0, which must be kept from becoming a
// divisor.
struct Kind {
    std::int32_t scale = 1;  // the server's number for 1
    std::int32_t name = 0;   // a text that the description names first: a terrain or a currency
    bool hasValue = true;    // the description has a place for the number
};

constexpr std::int32_t grass = 1900083, sand = 1900084, forest = 1900081, ice = 1900082, rock = 1900085,
                       swamp = 1900086;
constexpr Kind plain{}, tenths{10}, hundredths{100}, textOnly{1, 0, false};

/// In the order of eBuffType, without its last.
constexpr Kind kinds[] = {
    {0},         // None
    plain,       // Buff_FarmCountLimit
    hundredths,  // Buff_IncrVariativeRate
    textOnly,    // Buff_ProduceBuildingQuickSwitch
    textOnly,    // Buff_AnimalHouseQuickSwitch
    hundredths,  // Buff_IncrFishingTreasureRate
    plain,       // Buff_TradeTeamNum
    tenths,      // Buff_HorseSpeedUp
    {10, grass},   {10, sand}, {10, forest}, {10, ice}, {10, rock}, {10, swamp},
    tenths,  // Buff_HorseDistUp
    {10, grass},   {10, sand}, {10, forest}, {10, ice}, {10, rock}, {10, swamp},
    plain,          // Buff_GuestTimesHarvest
    plain,          // Buff_HelpOrderTimes
    tenths,         // Buff_OrderRewardCurrency
    {10, 1000003},  // Buff_OrderRewardCoin
    {10, 1800049},  // Buff_OrderRewardGrass
    {10, 1800051},  // Buff_OrderRewardIce
    {10, 1800050},  // Buff_OrderRewardSand
    plain,          // Buff_ActionPtRestoreSec
    hundredths,     // Buff_CollectSpirtRate
    tenths,         // Buff_ReduceGuildHelpCdTime
    textOnly,       // Buff_OnlineBroadcast
    tenths          // Buff_AbortOrderCDDown
};
// KindOf uses the type's number as the index, so a new type needs its entry at the same place.
// This checks the count, not the order.
static_assert(std::size(kinds) == static_cast<std::size_t>(eBuffType::Buff_Max));

/// A type without a meaning counts as nothing.
const Kind& KindOf(eBuffType type) {
    // A negative type becomes a huge index here and so falls back to the entry for None as well.
    const auto place = static_cast<std::size_t>(type);
    return place < std::size(kinds) ? kinds[place] : kinds[0];
}

}  // namespace

void PlayerBuffs::Init() {
    GameDataManager::LoopTable<BuffType>([this](const BuffType& row) {
        // emplace keeps the first row of a type; a later one is logged and dropped.
        if (!_buffShowData.emplace(eBuffType{row.Type}, row).second)
            Log::Error("BuffType {} has the type {} of an earlier row", row.Pkey, row.Type);
    });
}

std::int32_t PlayerBuffs::GetBuffValueOrg(eBuffType type) const {
    const auto found = _buffData.find(type);
    return found == _buffData.end() ? -1 : found->second;
}

std::int32_t PlayerBuffs::GetBuffIntValue(eBuffType type) const {
    const Kind& kind = KindOf(type);
    // Whole units, with the rest cut off: 25 in tenths gives 2. The contains check keeps the -1 of
    // a missing bonus from coming out as a value.
    return _buffData.contains(type) && kind.scale > 0 ? GetBuffValueOrg(type) / kind.scale : 0;
}

float PlayerBuffs::GetBuffFloatValue(eBuffType type) const {
    const std::int32_t scale = type == eBuffType::Buff_ActionPtRestoreSec ? 10 : KindOf(type).scale;
    return scale > 0 ? static_cast<float>(GetBuffValueOrg(type)) / static_cast<float>(scale) : 0;
}

const BuffType* PlayerBuffs::FindShowData(eBuffType type) const {
    const auto found = _buffShowData.find(type);
    // Points into the map, so it holds as long as the entry does.
    if (found != _buffShowData.end()) return &found->second;
    Log::Error("BuffType has no type {}", TextOf(type));
    return nullptr;
}

std::string PlayerBuffs::GetBuffName(eBuffType type) const {
    const BuffType* row = FindShowData(type);
    return row ? StringReader::GetString(row->NameId) : std::string();
}

std::string PlayerBuffs::GetBuffIconAddress(eBuffType type) const {
    const BuffType* row = FindShowData(type);
    return row ? row->Icon._String() : std::string();
}

std::string PlayerBuffs::GetBuffDescription(eBuffType type) const {
    const BuffType* row = FindShowData(type);
    if (!row) return {};
    const std::int32_t text = row->DescriptionId;
    const Kind& kind = KindOf(type);
    const std::int32_t value = GetBuffValueOrg(type);
    if (!kind.hasValue) return StringReader::GetString(text);
    // The name goes first, then whole units: 25 in tenths shows as 2.
    if (kind.name)
        return StringReader::GetString(text, StringReader::GetString(kind.name), value / kind.scale);
    // Here the fraction is kept: 25 in tenths gives 2.5, and 150 in hundredths gives 1.5.
    if (kind.scale > 1) return StringReader::GetString(text, static_cast<double>(value) / kind.scale);
    // The scale is 1 here, or 0 for None, whose text then gets 0.
    return StringReader::GetString(text, value * kind.scale);
}

std::string PlayerBuffs::GetBuffDescriptionByPkey(std::int32_t buffListPkey) const {
    const auto buff = GameDataManager::GetData<BuffList>(buffListPkey, Key::Full);
    const BuffType* row = buff ? FindShowData(eBuffType{buff->Type}) : nullptr;
    if (!row) return {};
    const std::int32_t text = row->DescriptionId;
    const Kind& kind = KindOf(eBuffType{buff->Type});
    const auto values = buff->TypeValue.GetArray<std::int32_t>();
    // The row's first value counts, or 0 without values. max keeps the 0 of None from being a
    // divisor; 25 in tenths gives 2.
    const std::int32_t value = (values ? values->front() : 0) / std::max(kind.scale, 1);
    if (!kind.hasValue) return StringReader::GetString(text);
    if (kind.name) return StringReader::GetString(text, StringReader::GetString(kind.name), value);
    return StringReader::GetString(text, value);
}

static const AtStart buffCommand([] {
    // The bonuses are looked up when the command runs, not when it is added.
    Script::AddCommand("showallbuff",
                       [](const std::string&) { PlayerData::Of<PlayerBuffs>().ShowAllBuff(); });
});

void PlayerBuffs::ShowAllBuff() const {
    for (const auto& [type, value] : _buffData)
        Log::Info("Buff:{} Value[{}]", TextOf(type), value);
}
