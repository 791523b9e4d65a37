#pragma once

#include <cstdint>

struct NewShopGoods;

/// The shop for the game's own money. There is no window yet.
class UIShopNew {
public:
    /// So many purchases of a line. `OnBuyGoodSucceeded` follows.
    static void BuyGoods(bool isGeneralElseGuildGoods, const NewShopGoods& goodsData, std::int32_t buyCount);
};
