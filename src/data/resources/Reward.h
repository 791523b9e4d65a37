#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/resources/ResTypes.h"
#include "protocol/enums/PlayerEnums.h"

struct Itemlist;

/// One entry of what the player receives, as tables and answers name it.
struct Reward {
    eRewardType RewardType = eRewardType::None;
    /// By type: a key of `Itemlist`, `TalentList` or `ToolBarFunctionList`, or an eCurrencyType.
    std::int32_t rewardId = 0;
    std::int32_t Num = 0;

    Reward() = default;
    Reward(eRewardType type, std::int32_t id, std::int32_t num = 0)
        : RewardType(type), rewardId(id), Num(num) {}
    Reward(std::int32_t type, std::int32_t id, std::int32_t num = 0) : Reward(eRewardType(type), id, num) {}
    Reward(const Itemlist& item, std::int32_t num);

    // How it is shown. Empty, with a line in the log, for what the tables don't know. A tool shows its next
    // level, unless the player has just got that one.
    std::string GetRewardIconPath(bool isToolAlreadyLevelUp = false) const;
    std::string GetRewardName(bool isToolAlreadyLevelUp = false) const;
    std::string GetRewardDesc() const;

    // The item that stands for it, or 0. `GetRewardId` logs every reward without one, except for system
    // flags.
    std::int32_t getItemPKey() const;
    std::int32_t GetRewardId() const;
    std::optional<Itemlist> getItemListData() const;
    static std::int32_t GetItemPKey(eRewardType type, std::int32_t id);
    static std::optional<Itemlist> GetItemListData(eRewardType type, std::int32_t id);
    /// 0, with a line in the log, for a currency without an item.
    static std::int32_t GetCurrencyItemPKey(Protocol::eCurrencyType type);

    /// How many the player has; known for things and money.
    std::uint32_t GetPlayerHaveNum() const;
    /// By item key, also that of a currency.
    static std::uint32_t GetPlayerHaveNum(std::int32_t itemPKey);

    // Items that stand for what isn't a thing
    static constexpr std::int32_t COIN_ITEM_PKEY = 15000051;
    static constexpr std::int32_t ROLEEXP_ITEM_PKEY = 15000052;
    static constexpr std::int32_t DIAMOND_ITEM_PKEY = 15000053;
    static constexpr std::int32_t COUPON_ITEM_PKEY = 15000054;
    static constexpr std::int32_t DAILYACTIVE_ITEM_PKEY = 15000055;
    static constexpr std::int32_t CHAMBER_COMMERCE_CONTRIBUTION_ITEM_PKEY = 15000056;
    static constexpr std::int32_t CHAMBER_COMMERCE_FUNDS_ITEM_PKEY = 15000057;
    static constexpr std::int32_t AP_ITEM_PKEY = 15000059;
    static constexpr std::int32_t TRADE_GRASS_ITEM_PKEY = 15000060;
    static constexpr std::int32_t TRADE_SAND_ITEM_PKEY = 15000061;
    static constexpr std::int32_t TRADE_ICE_ITEM_PKEY = 15000062;
};

/// Rewards as `RewardList` names them.
namespace RewardService {

/// The entries of a row, by row id or full key, also those with the number 0. A missing row gives none; that
/// is logged, except for the id 0 if `allowZeroPKey`.
std::vector<Reward> GetRewards(std::int32_t rewardListId, bool allowZeroPKey, bool withSystemFlag);

inline Reward GetReward(std::int32_t type, std::int32_t id, std::int32_t num) {
    return {type, id, num};
}

/// Whether entries of that type are listed.
bool CheckReward(std::int32_t rewardType, bool withSystemFlag);

}  // namespace RewardService
