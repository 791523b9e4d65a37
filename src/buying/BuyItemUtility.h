#pragma once

#include <memory>
#include <vector>

#include "buying/CheckBuyResData.h"
#include "data/resources/ItemPrices.h"
#include "engine/core/life/Callback.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/Mes.h"

/// Everything that is bought for the game's own money is bought here:
///
///     BuyItemUtility::CheckAndDirectBuyItem(seed, 1, true, {this, [this](const CheckBuyResDataPack& pack) {
///         if (pack.buyResult() == BuyItemsResult::Success) Plant();
///     }});
///
/// The player is told what is in the way. With `showCostDiamonConfirmBox` they are asked before diamonds are
/// spent. `isGeneralElseGuildGoods` says who sells: the village, or the guild.
namespace BuyItemUtility {

using Pack = std::shared_ptr<CheckBuyResDataPack>;
/// Hears once how it ended, from the pack.
using BuyEnd = Callback<void(const CheckBuyResDataPack&)>;

/// The shop that sells what is missing, for diamonds.
std::int32_t DefaultShop();

/// What an item would cost in the default shop. Nothing is bought.
Pack GetCheckBuyItemResult(std::int32_t itemListPKey, std::int32_t buyCount);

/// From the default shop.
void CheckAndDirectBuyItem(std::int32_t itemListPKey, std::int32_t buyCount, bool showCostDiamonConfirmBox,
                           BuyEnd onEndFunc);
/// One line of a shop's goods.
void CheckAndDirectBuyItem(bool isGeneralElseGuildGoods, std::int32_t itemShopListPKey, std::int32_t buyCount,
                           bool showCostDiamonConfirmBox, BuyEnd onEndFunc);
void CheckAndBuyShopItem(bool isGeneralElseGuildGoods, const CheckBuyResData& buyItemData,
                         bool showCostDiamonConfirmBox, BuyEnd onEndFunc);
void CheckAndBuyShopItems(bool isGeneralElseGuildGoods, const std::vector<CheckBuyResData>& buyItemDatas,
                          bool showCostDiamonConfirmBox, BuyEnd onEndFunc);
/// One after the other; the first that fails ends it, and what was bought before stays bought.
void BuyShopItems(bool isGeneralElseGuildGoods, Pack checkBuyItemsData, bool showCostDiamonConfirmBox,
                  BuyEnd onEndFunc);

/// Says that money is missing, and leads to where there is more. `onCancelFunc` runs whatever the player
/// does.
void CurrencyNotEnoughShowMsg(const std::vector<ConfirmBoxUI::IconItemData>& iconItemDatas,
                              ResType_ShopCurrency currencyType, Callback<void()> onCancelFunc = {},
                              Callback<void(PlayerCtrlResult)> onEndFunc = {});

/// Asks before an action that costs diamonds itself. Nothing is bought: `onContinueFunc` sends the request.
void CheckCostDiamond(const ConfirmBoxUI::Mes& title, const ConfirmBoxUI::Mes& content,
                      const std::vector<ConfirmBoxUI::IconItemData>& iconItemDatas, std::uint32_t costNum,
                      Callback<void()> onContinueFunc, Callback<void()> onCancelFunc = {});

}  // namespace BuyItemUtility
