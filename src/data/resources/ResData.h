#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "data/resources/Reward.h"
#include "data/resources/TwoEnumOrIntSwitch.h"

struct DropList;
struct ItemData;
struct RewardList;

/// An amount of something: a thing, a box, money, experience. Costs, prices and drops are made of it.
///
///     if (const auto price = ResData::NewItem(key, 3, false)) ShowIcon(price.iconPath());
///
/// One that names nothing is false: the makers below give it for what the tables don't know, and say so in
/// the log.
class ResData {
public:
    std::int32_t count = 0;

    ResData() = default;
    explicit operator bool() const { return _resType != ResType::None; }

    ResType resType() const { return _resType; }
    /// A thing, boxes included.
    bool isResType_item() const;
    bool isResType_shopCurrency() const;
    bool isResType_other() const;

    /// The item that it is, or that stands for it.
    std::int32_t itemListPKey() const { return _itemListPKey; }
    std::optional<Itemlist> itemListData() const;
    std::string iconPath() const;
    std::string displayName() const;

    /// Where the player keeps it; `None` for all but things.
    Protocol::eItemType spaceType() const;
    bool canPutInBackpackOrWarehouse() const;
    bool canBuyOnShop() const;
    std::uint32_t playerOwneCount() const;
    /// The player's stock of a thing; the count 0 when there is none, and for all but things.
    ItemData playerItemData() const;
    bool playerOwneItem() const;
    /// What a box shows as its contents.
    std::vector<ResData> displayRewardItems() const;

    /// The same with another count.
    ResData clone(std::int32_t count) const { return {_resType, _itemListPKey, count}; }
    /// For the log: "{ResData:Item x3, ResStuff_Item:15002001}".
    std::string ToString() const;
    /// Which one it is: an item's key, else the kind's name.
    std::string getDebugString() const;

    // Made from items. With `checkResType`, items that stand for something else, as for coins, become that.
    // Keys are row ids or full keys, here and below.
    static ResData NewItem(std::int32_t itemListPKey, std::int32_t count, bool checkResType);
    static ResData NewItem(const Itemlist& itemListData, std::int32_t count, bool checkResType);
    /// One for each, also for those that name nothing.
    static std::vector<ResData> NewItems(std::span<const std::int32_t> itemPKeys, std::int32_t allItemCount,
                                         bool checkResType);
    static std::vector<ResData> NewItems(std::span<const Itemlist> items, std::int32_t allItemCount,
                                         bool checkResType);
    static ResData NewDropData(std::int32_t dropListPKey);
    static ResData NewDropData(const DropList& dropListData);
    static ResData NewProductReward(std::int32_t productListPkey);

    // Made from money and the like
    static ResData NewCash(std::int32_t count);
    static ResData NewCoin(std::int32_t count);
    static ResData NewCurrency(ResType_ShopCurrency type, std::int32_t count);
    static ResData NewCurrency(ResType_Currency type, std::int32_t count);
    static ResData NewCurrency(Protocol::eCurrencyType type, std::int32_t count);
    static ResData NewOther(ResType_Other type, std::int32_t count);

    // Made from rewards: experience, money and things. Guild coins become either that currency or what the
    // player adds to the guild.
    static ResData NewReward(eRewardType type, std::int32_t id, std::int32_t count,
                             bool getGuildCoinElseGuildContribution);
    static ResData NewReward(std::int32_t type, std::int32_t id, std::int32_t count,
                             bool getGuildCoinElseGuildContribution);
    static ResData NewReward(const Reward& reward, bool getGuildCoinElseGuildContribution);
    /// One for each, also for those that name nothing.
    static std::vector<ResData> NewRewards(std::span<const Reward> rewards,
                                           bool getGuildCoinElseGuildContribution);
    /// The entries of a row that name something, without those whose number is 0.
    static std::vector<ResData> NewRewardList(std::int32_t rewardListPkey);
    static std::vector<ResData> NewRewardList(const RewardList& rewardList);

    /// Adds up what has the same item and drops what names nothing. The last of each kind keeps its place.
    static void MargeSameData(std::vector<ResData>& resDatas);

    // The currencies as the messages number them
    static constexpr TwoEnumOrIntSwitch Switch_ResType_eCurrencyType =
        std::to_array<std::pair<ResType, Protocol::eCurrencyType>>({
            {ResType::Cash, Protocol::eCurrencyType::Cash},
            {ResType::Coin, Protocol::eCurrencyType::Coin},
            {ResType::Coupon, Protocol::eCurrencyType::Coupon},
            {ResType::TradeGrass, Protocol::eCurrencyType::TradeGrass},
            {ResType::TradeSand, Protocol::eCurrencyType::TradeSand},
            {ResType::TradeIce, Protocol::eCurrencyType::TradeIce},
            {ResType::GuildCoin, Protocol::eCurrencyType::GuildCoin},
        });
    static constexpr TwoEnumOrIntSwitch Switch_ShopCurrency_eCurrencyType =
        std::to_array<std::pair<ResType_ShopCurrency, Protocol::eCurrencyType>>({
            {ResType_ShopCurrency::Cash, Protocol::eCurrencyType::Cash},
            {ResType_ShopCurrency::Coin, Protocol::eCurrencyType::Coin},
            {ResType_ShopCurrency::Coupon, Protocol::eCurrencyType::Coupon},
            {ResType_ShopCurrency::TradeGrass, Protocol::eCurrencyType::TradeGrass},
            {ResType_ShopCurrency::TradeSand, Protocol::eCurrencyType::TradeSand},
            {ResType_ShopCurrency::TradeIce, Protocol::eCurrencyType::TradeIce},
            {ResType_ShopCurrency::GuildCoin, Protocol::eCurrencyType::GuildCoin},
        });

private:
    ResData(ResType type, std::int32_t itemListPKey, std::int32_t count)
        : count(count), _resType(type), _itemListPKey(itemListPKey) {}

    ResType _resType = ResType::None;
    std::int32_t _itemListPKey = 0;
};
