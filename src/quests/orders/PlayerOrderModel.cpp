/*
 * Derives the status and rewards of one slot on the player's board from the order the server sent.
 * The base reward joins the order's table reward with the worth of the goods to be delivered, and
 * is computed once. The player's bonuses are applied to a copy on each call of recordRewards, so a
 * bonus that begins or ends shows at the next call.
 */
#include "quests/orders/PlayerOrderModel.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/resources/BuffMaps.h"
#include "data/resources/ItemPrices.h"
#include "data/rows/ItemsRows.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerBuffs.h"

using Protocol::eCurrencyType;

PlayerOrderModel::PlayerOrderModel(std::uint8_t orderIndex, const Protocol::Data::Order& order)
    : _order(order), _orderIndex(orderIndex) {
    if (order.PKeyOrder > 0) _orderList = GameDataManager::GetData<OrderList>(order.PKeyOrder, Key::Full);
}

eOrderStatus PlayerOrderModel::OrderStatus() const {
    // The cooldown wins over the key, and any value but 0 counts, even a time already past. Only a
    // new model in the slot or another answer ends it.
    if (_order.GaveUpCooldown != 0) return eOrderStatus::Cooldown;
    return _order.PKeyOrder > 0 ? eOrderStatus::Active : eOrderStatus::None;
}

void PlayerOrderModel::SetAbortOrder(const Protocol::Outer::Order::RequestAbortOrder& data) {
    // The row looked up at construction and any cached rewards stay, so ask for the status before
    // relying on orderList.
    _order.PKeyOrder = 0;
    _order.GaveUpCooldown = data.GiveupOrder;
}

const PlayerOrderModel::Base& PlayerOrderModel::BaseRewards() const {
    if (!_baseRecordRewards) _baseRecordRewards = checkBaseReward();
    return *_baseRecordRewards;
}

/// The order's own rewards, and the worth of what is delivered: that joins a reward of the same kind, or
/// comes first. True when it joined one.
PlayerOrderModel::Base PlayerOrderModel::checkBaseReward() const {
    Base base;
    if (_orderList) base.rewards = RewardService::GetRewards(_orderList->OrderReward, true, false);

    // Coins are always added below; a second currency is added only if the order names one other
    // than coins.
    const bool hasAutoReward = autoRewardCurrencyType() != eCurrencyType::Coin;
    std::int32_t coins = 0, exp = 0, currency = 0;
    for (const ResData& thing : conditionDatas()) {
        const auto item = thing.itemListData();
        // A thing without an item row adds nothing to the worth.
        if (!item) continue;
        coins += item->ItemPrice * thing.count;
        exp += item->ItemExp * thing.count;
        if (hasAutoReward)
            currency += BuyItemUtility::GetItemBuyPrice(*item, autoRewardCurrencyType()) * thing.count;
    }

    const auto add = [&](const Reward& worth, auto isSame) {
        const auto same = std::ranges::find_if(base.rewards, isSame);
        // Noted before the insert, which invalidates `same`.
        const bool isThere = same != base.rewards.end();
        if (isThere)
            same->Num += worth.Num;
        else
            base.rewards.insert(base.rewards.begin(), worth);
        return isThere;
    };
    const auto standsFor = [](std::int32_t item) {
        return [item](const Reward& reward) { return reward.getItemPKey() == item; };
    };
    // Each insert goes to the front, so with nothing to join the list ends up as currency, coins,
    // experience, then the order's own rewards. Where one is there, they merge: 50 coins in the
    // table and 3 goods at 20 give 110, and extraGold is true.
    base.extraExp = add({eRewardType::PlayerExp, 0, exp},
                        [](const Reward& reward) { return reward.RewardType == eRewardType::PlayerExp; });
    base.extraGold = add({eRewardType::Currency, static_cast<std::int32_t>(eCurrencyType::Coin), coins},
                         standsFor(Reward::COIN_ITEM_PKEY));
    // extraGold stays true if the coins joined a reward, whether or not this currency does.
    if (hasAutoReward)
        base.extraGold |=
            add({eRewardType::Currency, static_cast<std::int32_t>(autoRewardCurrencyType()), currency},
                standsFor(Reward::GetCurrencyItemPKey(autoRewardCurrencyType())));
    return base;
}

std::vector<Reward> PlayerOrderModel::recordRewards() const {
    // A copy, since the bonuses must not pile up in the cached base.
    std::vector<Reward> rewards = BaseRewards().rewards;
    const PlayerBuffs& buffs = PlayerData::Of<PlayerBuffs>();
    const auto share = [&](eBuffType type) {
        return buffs.CheckHaveBuffByServer(type) ? buffs.GetBuffFloatValue(type) / 100 : 0.0f;
    };
    // The general and the currency's own bonus are added, not multiplied: 25 and 50 percent give a
    // factor of 1.75, which turns 10 into 17, as the cast drops the fraction.
    const float all = 1 + share(eBuffType::Buff_OrderRewardCurrency);
    for (Reward& reward : rewards) {
        if (reward.RewardType != eRewardType::Currency) continue;
        // A currency without a bonus of its own still gets the general one.
        const auto own =
            RewardUpMap_Currency_BuffType.tryGetB(static_cast<eCurrencyType>(reward.rewardId), false);
        const float factor = all + (own ? share(*own) : 0);
        reward.Num = static_cast<std::int32_t>(factor * static_cast<float>(reward.Num));
    }
    return rewards;
}
