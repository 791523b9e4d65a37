#include "shop/UIShopNew.h"

#include "shop/buying/BuyItemUtility.h"

void UIShopNew::BuyGoods(bool isGeneralElseGuildGoods, const NewShopGoods& goodsData, std::int32_t buyCount) {
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.getA(
        static_cast<Protocol::eCurrencyType>(goodsData.ShopTableData.MoneyType));
    const CheckBuyResData entry(ResData::NewItem(goodsData.ItemTableData, buyCount, false), goodsData,
                                currency);
    BuyItemUtility::CheckAndBuyShopItem(isGeneralElseGuildGoods, entry, true, {});
}
