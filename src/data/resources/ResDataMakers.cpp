// What amounts of things and money are made from: items, currencies, rewards.

#include "common/enums/EnumUtility.h"
#include "data/GameDataManager.h"
#include "data/resources/ResData.h"
#include "data/resources/ResStuff.h"
#include "data/resources/RowGroups.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"

using Protocol::eCurrencyType;

// From items

ResData ResData::NewItem(std::int32_t itemListPKey, std::int32_t count, bool checkResType) {
    const auto item = GameDataManager::TryGetData<Itemlist>(itemListPKey);
    return item ? NewItem(*item, count, checkResType) : ResData();
}

ResData ResData::NewItem(const Itemlist& itemListData, std::int32_t count, bool checkResType) {
    // Taken from the row, as the caller's key may be a row id. The same item thus carries the same
    // key however it was asked for, which MargeSameData needs to find equals.
    const std::int32_t pkey = itemListData.Pkey;
    if (checkResType) {
        // The order decides for the item of guild coins, 15000056, which is in the maps of both
        // currencies and others: asked first, the currencies make it GuildCoin, not
        // GuildContribution.
        if (const auto currency = ResStuff_Currency::TryGetResType(pkey))
            return NewCurrency(*currency, count);
        if (ResStuff_Cash::TryGetResType(pkey)) return NewCash(count);
        if (const auto other = ResStuff_Other::TryGetResType(pkey)) return NewOther(*other, count);
    }
    constexpr std::int32_t treasureBox = 8;
    // Only this kind makes displayRewardItems look for contents; every other TransformType gives a
    // plain item.
    return {itemListData.TransformType == treasureBox ? ResType::ItemTreasurebox : ResType::Item, pkey,
            count};
}

std::vector<ResData> ResData::NewItems(std::span<const std::int32_t> itemPKeys, std::int32_t allItemCount,
                                       bool checkResType) {
    std::vector<ResData> made;
    // Each item gets the whole count, it isn't shared out: three keys with a count of 2 give three
    // amounts of 2.
    for (const std::int32_t pkey : itemPKeys)
        made.push_back(NewItem(pkey, allItemCount, checkResType));
    return made;
}

std::vector<ResData> ResData::NewItems(std::span<const Itemlist> items, std::int32_t allItemCount,
                                       bool checkResType) {
    std::vector<ResData> made;
    for (const Itemlist& item : items)
        made.push_back(NewItem(item, allItemCount, checkResType));
    return made;
}

ResData ResData::NewDropData(std::int32_t dropListPKey) {
    const auto drop = GameDataManager::TryGetData<DropList>(dropListPKey);
    return drop ? NewDropData(*drop) : ResData();
}

ResData ResData::NewDropData(const DropList& dropListData) {
    // Drops are checked for what they stand for, so a drop of item 15000051 becomes coins.
    // NewProductReward doesn't check and keeps its product as a thing.
    return NewItem(dropListData.DropItemId, dropListData.DropCount, true);
}

ResData ResData::NewProductReward(std::int32_t productListPkey) {
    const auto product = GameDataManager::TryGetData<ProductList>(productListPkey);
    return product ? NewItem(product->ProductId, product->Productcount, false) : ResData();
}

// From money and the like

ResData ResData::NewCash(std::int32_t count) {
    return {ResType::Cash, ResStuff_Cash::ItemPkey_Cash, count};
}

ResData ResData::NewCoin(std::int32_t count) {
    return NewCurrency(ResType_Currency::Coin, count);
}

ResData ResData::NewCurrency(ResType_ShopCurrency type, std::int32_t count) {
    // Cash must leave before the cast below, as ResType_Currency has no value for it and the map
    // no item.
    if (type == ResType_ShopCurrency::Cash) return NewCash(count);
    const auto item =
        ResStuff_Currency::_Map_itemPkey_resType.tryGetA(static_cast<ResType_Currency>(type), false);
    // The cast keeps the kind, as the partial enums use the numbers of ResType.
    if (item) return {static_cast<ResType>(type), *item, count};
    Log::Error("例外的類型：{}", TextOf(type));
    return {};
}

ResData ResData::NewCurrency(ResType_Currency type, std::int32_t count) {
    // Goes by way of the shop currencies, so that the item of a currency is looked up in one
    // place. A number that isn't among them gives an empty amount.
    ResType_ShopCurrency same;
    if (!EnumUtility::TryToEnum(static_cast<std::int32_t>(type), same, {}, true)) return {};
    return NewCurrency(same, count);
}

ResData ResData::NewCurrency(eCurrencyType type, std::int32_t count) {
    return NewCurrency(Switch_ShopCurrency_eCurrencyType.getA(type), count);
}

ResData ResData::NewOther(ResType_Other type, std::int32_t count) {
    const std::int32_t item = ResStuff_Other::_Map_itemPkey_resType.getA(type);
    // A kind without an item is logged but still made. It keeps its kind, so it counts as true,
    // and its item key is 0, which MargeSameData leaves unmerged.
    if (!item) Log::Error("例外的類型：{}", TextOf(type));
    return {static_cast<ResType>(type), item, count};
}

// From rewards

ResData ResData::NewReward(eRewardType type, std::int32_t id, std::int32_t count,
                           bool getGuildCoinElseGuildContribution) {
    // The id is ignored for experience, whose item is fixed.
    if (type == eRewardType::PlayerExp) return NewOther(ResType_Other::PlayerExp, count);
    // Stays a thing even if the item stands for money: id 15000051 as an Item reward is that item,
    // while coins come as a Currency reward with the number of the currency as id.
    if (type == eRewardType::Item) return NewItem(id, count, false);
    if (type != eRewardType::Currency) {
        Log::Error("例外的獎勵類型：{}", TextOf(type));
        return {};
    }
    eCurrencyType currency;
    // For a currency the id is a number of eCurrencyType, not an item key; an unknown one gives an
    // empty amount.
    if (!EnumUtility::TryToEnum(id, currency, {}, true)) return {};
    if (currency == eCurrencyType::WhiteGem) {
        Log::Error("例外的貨幣類型：{}", TextOf(currency));
        return {};
    }
    // Must come before NewCurrency, whose switch from eCurrencyType has no pair for DailyActive.
    if (currency == eCurrencyType::DailyActive) return NewOther(ResType_Other::DailyActive, count);
    // With the flag set, guild coins pass on to NewCurrency and become GuildCoin.
    if (currency == eCurrencyType::GuildCoin && !getGuildCoinElseGuildContribution)
        return NewOther(ResType_Other::GuildContribution, count);
    return NewCurrency(currency, count);
}

ResData ResData::NewReward(std::int32_t type, std::int32_t id, std::int32_t count,
                           bool getGuildCoinElseGuildContribution) {
    // Numbers that the enum doesn't know turn into None here and end as an empty amount, without
    // the log line that the overload below writes for types it can't make.
    const auto known = EnumUtility::ToEnum(type, eRewardType::None, true);
    if (known == eRewardType::None) return {};
    return NewReward(known, id, count, getGuildCoinElseGuildContribution);
}

ResData ResData::NewReward(const Reward& reward, bool getGuildCoinElseGuildContribution) {
    return NewReward(reward.RewardType, reward.rewardId, reward.Num, getGuildCoinElseGuildContribution);
}

std::vector<ResData> ResData::NewRewards(std::span<const Reward> rewards,
                                         bool getGuildCoinElseGuildContribution) {
    std::vector<ResData> made;
    for (const Reward& reward : rewards)
        made.push_back(NewReward(reward, getGuildCoinElseGuildContribution));
    return made;
}

std::vector<ResData> ResData::NewRewardList(std::int32_t rewardListPkey) {
    const auto row = GameDataManager::TryGetData<RewardList>(rewardListPkey);
    return row ? NewRewardList(*row) : std::vector<ResData>();
}

std::vector<ResData> ResData::NewRewardList(const RewardList& rewardList) {
    std::vector<ResData> made;
    for (const Reward& reward : RewardsOf(rewardList)) {
        // Negative numbers are left out as well as 0.
        if (reward.Num < 1) continue;
        const auto type = static_cast<std::int32_t>(reward.RewardType);
        // Passed on as a number to reach the overload that checks the type first, so that unused
        // entries of type None drop out without its log line. Guild coins count as the currency
        // here.
        if (const ResData data = NewReward(type, reward.rewardId, reward.Num, true)) made.push_back(data);
    }
    return made;
}
