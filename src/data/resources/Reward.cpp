/*
 * Resolves a reward, a type with an id and a number, to what shows it, to the item that stands for
 * it and to how many the player has. The meaning of the id depends on the type, so nearly
 * everything branches on RewardType first; getItemPKey turns experience, currencies and items into
 * one item key, and FindLook builds icon and name on top of that. Failed lookups are logged and
 * give an empty or zero result. RewardService at the end reads the entries of a RewardList row and
 * filters them by type.
 */
#include "data/resources/Reward.h"

#include "common/enums/EnumUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/RowGroups.h"
#include "data/resources/TwoEnumOrIntSwitch.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"

using Protocol::eCurrencyType;

namespace {

// Read in both directions: from a currency to its item for display, and from an item to its
// currency for counting. Both the currencies and the items must stay unique. Items for action
// points, experience and guild funds have no pair, so they aren't taken for currencies here.
constexpr TwoEnumOrIntSwitch currencyItems = std::to_array<std::pair<std::int32_t, eCurrencyType>>({
    {Reward::COIN_ITEM_PKEY, eCurrencyType::Coin},
    {Reward::DIAMOND_ITEM_PKEY, eCurrencyType::Cash},
    {Reward::COUPON_ITEM_PKEY, eCurrencyType::Coupon},
    {Reward::DAILYACTIVE_ITEM_PKEY, eCurrencyType::DailyActive},
    {Reward::CHAMBER_COMMERCE_CONTRIBUTION_ITEM_PKEY, eCurrencyType::GuildCoin},
    {Reward::TRADE_GRASS_ITEM_PKEY, eCurrencyType::TradeGrass},
    {Reward::TRADE_SAND_ITEM_PKEY, eCurrencyType::TradeSand},
    {Reward::TRADE_ICE_ITEM_PKEY, eCurrencyType::TradeIce},
});

/// Whether an item tells how it is shown.
bool HasItem(eRewardType type) {
    // For these types getItemPKey leads to a row of Itemlist.
    return type == eRewardType::PlayerExp || type == eRewardType::Currency || type == eRewardType::Item;
}

/// The row of the tool at the player's level, or at the next one.
std::optional<ToolBarFunctionLevel> FindToolLevel(std::int32_t toolPkey, bool isToolAlreadyLevelUp) {
    const auto tool = GameDataManager::GetData<ToolBarFunctionList>(toolPkey, Key::Full);
    if (!tool) {
        Log::Error("No ToolBarFunctionList data = {}", toolPkey);
        return std::nullopt;
    }
    // For a tool at level 1 this looks for level 2, the one the reward would bring. Once the
    // player has got it, PlayerHas already counts it, so nothing may be added or the row would be
    // one level too high.
    const std::uint32_t level = PlayerHas(Owned::ToolLevel, tool->Pkey) + (isToolAlreadyLevelUp ? 0 : 1);
    const auto found = GameDataManager::FirstRow<ToolBarFunctionLevel>([&](const ToolBarFunctionLevel& row) {
        return row.ToolGroup == tool->ToolGroup && static_cast<std::uint32_t>(row.ToolLevel) == level;
    });
    // Also reached when the table has no row for the next level, as for a tool at its last one.
    if (!found) Log::Error("No ToolBarFunctionLevel data");
    return found;
}

// What the icon and the name of a reward both come from. The name is still the key of a text, so
// that asking for an icon doesn't read any text.
struct Look {
    std::string icon;
    std::int32_t name = 0;
};

/// `noItem` begins the line that names a missing item.
std::optional<Look> FindLook(const Reward& reward, bool isToolAlreadyLevelUp,
                             std::string_view noItem = "No Itemlist data") {
    switch (reward.RewardType) {
        case eRewardType::PlayerExp:
        case eRewardType::Currency:
        case eRewardType::Item: {
            const std::int32_t pkey = reward.getItemPKey();
            if (const auto item = GameDataManager::GetData<Itemlist>(pkey, Key::Full))
                return Look{item->ItemIcon._String(), item->ItemName};
            Log::Error("{} = {}", noItem, pkey);
            return std::nullopt;
        }
        case eRewardType::ProfessionExp:
            if (const auto talent = GameDataManager::GetData<TalentList>(reward.rewardId, Key::Full))
                return Look{talent->Talenticon._String(), talent->TalentName};
            Log::Error("No TalentList data = {}", reward.rewardId);
            return std::nullopt;
        case eRewardType::PlayerTool:
            // FindToolLevel has already logged what was missing, so a failure adds no second line
            // here.
            if (const auto tool = FindToolLevel(reward.rewardId, isToolAlreadyLevelUp))
                return Look{tool->ItemIcon._String(), tool->ToolNameId};
            return std::nullopt;
        // Types without a picture or name of their own, such as SystemFlag and
        // GuildQuestFinishCount, end here.
        default:
            Log::Error("例外的獎勵類型：{}", TextOf(reward.RewardType));
            return std::nullopt;
    }
}

}  // namespace

Reward::Reward(const Itemlist& item, std::int32_t num) : Reward(eRewardType::Item, item.Pkey, num) {}

std::string Reward::GetRewardIconPath(bool isToolAlreadyLevelUp) const {
    const auto look = FindLook(*this, isToolAlreadyLevelUp);
    return look ? look->icon : "";
}

std::string Reward::GetRewardName(bool isToolAlreadyLevelUp) const {
    const bool isExp = RewardType == eRewardType::PlayerExp;
    // The type changes only how the log line for a missing item begins.
    const auto look = FindLook(*this, isToolAlreadyLevelUp, isExp ? "No data" : "No Itemlist data");
    return look ? StringReader::GetString(look->name) : "";
}

std::string Reward::GetRewardDesc() const {
    // These two have an icon and a name but no description, so they return empty without a log
    // line. They must leave before the next check, which logs every other type without an item.
    if (RewardType == eRewardType::ProfessionExp || RewardType == eRewardType::PlayerTool) return {};
    if (!HasItem(RewardType)) {
        Log::Error("No Itemlist data = {}", TextOf(RewardType));
        return {};
    }
    const std::int32_t pkey = getItemPKey();
    if (const auto item = GameDataManager::GetData<Itemlist>(pkey, Key::Full))
        return StringReader::GetString(item->ItemDesc);
    Log::Error("No Itemlist data = {}", pkey);
    return {};
}

std::int32_t Reward::getItemPKey() const {
    switch (RewardType) {
        case eRewardType::PlayerExp:
            return ROLEEXP_ITEM_PKEY;
        case eRewardType::Currency:
            // The id is cast unchecked; a number without a pair in currencyItems is logged there
            // and gives 0.
            return GetCurrencyItemPKey(static_cast<eCurrencyType>(rewardId));
        case eRewardType::Item:
            return rewardId;
        case eRewardType::ProfessionExp:
        case eRewardType::PlayerTool:
            // Having no item is normal for these two, so it isn't logged here; GetRewardId does
            // log it.
            return 0;
        default:
            Log::Error("例外的獎勵類型：{}", TextOf(RewardType));
            return 0;
    }
}

std::int32_t Reward::GetRewardId() const {
    // Whatever has an item is answered here. The switch below only picks the log line, and each of
    // its paths ends in 0.
    if (HasItem(RewardType)) return getItemPKey();
    switch (RewardType) {
        case eRewardType::SystemFlag:
            break;
        case eRewardType::ProfessionExp:
            Log::Error("專精等級沒有對應的 Item 資料！");
            break;
        case eRewardType::PlayerTool:
            Log::Error("工具獎勵類型沒有對應的 Item 資料！");
            break;
        case eRewardType::GuildQuestFinishCount:
            Log::Error("公會任務完成次數類型沒有對應的 Item 資料！");
            break;
        default:
            Log::Error("獎勵類型沒有對應的 Item 資料：{}", TextOf(RewardType));
    }
    return 0;
}

std::optional<Itemlist> Reward::getItemListData() const {
    return GameDataManager::GetData<Itemlist>(getItemPKey(), Key::Full);
}

std::int32_t Reward::GetItemPKey(eRewardType type, std::int32_t id) {
    // A temporary Reward keeps the rules for each type in one place; its Num stays 0 and plays no
    // part.
    return Reward(type, id).getItemPKey();
}
std::optional<Itemlist> Reward::GetItemListData(eRewardType type, std::int32_t id) {
    return Reward(type, id).getItemListData();
}

std::int32_t Reward::GetCurrencyItemPKey(eCurrencyType type) {
    const auto item = currencyItems.tryGetA(type, false);
    if (!item) Log::Error("例外的類型：{}", TextOf(type));
    return item.value_or(0);
}

std::uint32_t Reward::GetPlayerHaveNum() const {
    // The id is handed on as it is, so it must be the full key by which PlayerHas counts items.
    if (RewardType == eRewardType::Item) return PlayerHas(Owned::Item, rewardId);
    if (RewardType != eRewardType::Currency) {
        Log::Error("例外的獎勵類型：{}", TextOf(RewardType));
        return 0;
    }
    const auto currency = static_cast<eCurrencyType>(rewardId);
    // The id is already the number of the currency, so it serves as the key. Currencies without an
    // item are refused, although the item itself isn't needed here.
    if (currencyItems.containB(currency)) return PlayerHas(Owned::Currency, rewardId);
    Log::Error("例外的貨幣類型：{}", TextOf(currency));
    return 0;
}

std::uint32_t Reward::GetPlayerHaveNum(std::int32_t itemPKey) {
    // Item 15000051 asks for the player's coins, while 15002001 has no pair and asks for the stock
    // of that item. A key that stands for experience or action points is also counted as an item.
    if (const auto currency = currencyItems.tryGetB(itemPKey, false))
        return PlayerHas(Owned::Currency, static_cast<std::int32_t>(*currency));
    return PlayerHas(Owned::Item, itemPKey);
}

std::vector<Reward> RewardService::GetRewards(std::int32_t rewardListId, bool allowZeroPKey,
                                              bool withSystemFlag) {
    const auto row = GameDataManager::GetData<RewardList>(rewardListId, Key::Row);
    if (!row) {
        // With allowZeroPKey, negative ids stay silent as well as 0; a positive id without a row
        // is logged either way.
        if (rewardListId > 0 || !allowZeroPKey) Log::Error("Reward id = {} not in data", rewardListId);
        return {};
    }
    std::vector<Reward> rewards;
    for (const Reward& reward : RewardsOf(*row))
        if (CheckReward(static_cast<std::int32_t>(reward.RewardType), withSystemFlag))
            rewards.push_back(reward);
    return rewards;
}

bool RewardService::CheckReward(std::int32_t rewardType, bool withSystemFlag) {
    // None marks an unused entry and is left out whatever the flag says. SystemFlag needs the
    // flag, and all other types are listed with or without it.
    if (EnumUtility::Equals(rewardType, eRewardType::None, true)) return false;
    return withSystemFlag || !EnumUtility::Equals(rewardType, eRewardType::SystemFlag, true);
}
