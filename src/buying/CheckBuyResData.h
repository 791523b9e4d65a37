#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "buying/PlayerShop.h"
#include "data/resources/ResData.h"
#include "player/items/ItemRoom.h"

/// Why something can't be bought; of several reasons the largest counts.
enum class CheckCanBuyResult : std::int32_t {
    CanBuy,
    CurrencyNotEnought,
    WarehouseSlotNotEnought,
    BackpackSlotNotEnought,
    ProfessionLevelNotEnought,
    PlayerLevelNotEnought,
    CountLimited,  // from here on the player can't change it
    NoShopData,
    DataError
};
enum class BuyItemsResult : std::int32_t { None, Success, CantBuy, NetErr };
/// What the player did in the dialogs of a purchase.
enum class PlayerCtrlResult : std::int32_t { None, Continue, Cancle, ShowShopUI };

/// Something to buy: so many purchases of one line of a shop's goods, each of which brings its `ItemStack`.
class CheckBuyResData {
public:
    /// Names nothing, as for a key without a row.
    CheckBuyResData() { setCantBuy(CheckCanBuyResult::NoShopData); }
    CheckBuyResData(const ShopList& shopListData, std::int32_t buyCount);
    /// Looks for it in that shop.
    CheckBuyResData(const ResData& resData, std::int32_t shopInfoPKey, ResType_ShopCurrency currencyType);
    CheckBuyResData(const ResData& resData, const NewShopGoods& itemShopData,
                    ResType_ShopCurrency currencyType);

    /// Whether it can still be bought.
    bool setCantBuy(CheckCanBuyResult result);

    const ResData& resData() const { return _resData; }
    /// None when no shop sells it.
    const std::optional<NewShopGoods>& itemShopData() const { return _itemShopData; }
    ResType_ShopCurrency currencyType() const { return _currencyType; }
    CheckCanBuyResult checkResult() const { return _checkResult; }
    bool canBuy() const { return _checkResult == CheckCanBuyResult::CanBuy; }
    bool cantBuyForever() const { return _checkResult >= CheckCanBuyResult::CountLimited; }
    std::string cantBuyMes() const;

    std::int32_t costPrice() const;
    /// Of the things that it brings.
    std::int64_t itemCount() const;
    /// Further places in a storage.
    std::int32_t needSlotCount() const;

private:
    bool SetResource(const ResData& resData, ResType_ShopCurrency currencyType);

    ResData _resData;
    std::optional<NewShopGoods> _itemShopData;
    ResType_ShopCurrency _currencyType{};
    CheckCanBuyResult _checkResult = CheckCanBuyResult::CanBuy;
};

/// What is bought together. Money and room that one entry takes is gone for those after it. Made for one
/// purchase, which leaves its outcome here.
class CheckBuyResDataPack {
public:
    /// False when it isn't added: nothing is needed of it, it is there already, or it names nothing, which
    /// makes the whole pack impossible to buy.
    bool addCheckItemCanBuy(CheckBuyResData checkItemData);

    const std::vector<CheckBuyResData>& allBuyItems() const { return _allBuyItems; }
    std::vector<CheckBuyResData> canBuyItems() const;
    std::vector<CheckBuyResData> cantBuyItems() const;
    /// The one with the most important reason; null when all can be bought.
    const CheckBuyResData* cantBuyItem_maxPriorityResult() const;
    bool haveAnyItemCantBuyForever() const;
    bool canBuy() const;
    /// Why it wasn't, or can't be bought; empty when there is nothing to say.
    std::string cantBuyMes() const;

    /// Of `Cash`, `Coin`, `Coupon` or `GuildCoin`.
    std::int32_t getTotalCurrencyPrice(ResType_ShopCurrency currencyType) const;
    std::int32_t totalCoinPrice() const { return getTotalCurrencyPrice(ResType_ShopCurrency::Coin); }
    std::int32_t totalCashPrice() const { return getTotalCurrencyPrice(ResType_ShopCurrency::Cash); }
    std::int32_t totalCouponPrice() const { return getTotalCurrencyPrice(ResType_ShopCurrency::Coupon); }
    std::int32_t totalGuildCoinPrice() const {
        return getTotalCurrencyPrice(ResType_ShopCurrency::GuildCoin);
    }

    BuyItemsResult buyResult() const { return _buyResult; }
    const std::string& netErrMes() const { return _netErrMes; }
    PlayerCtrlResult ctrlResult() const { return _ctrlResult; }
    /// The first result stays.
    void setBuyResult(BuyItemsResult buyResult, std::string netErrMes = "");
    void setCtrlResult(PlayerCtrlResult ctrlResult);

private:
    void CheckLimits(CheckBuyResData& entry) const;
    void CheckRoom(CheckBuyResData& entry);
    void CheckMoney(CheckBuyResData& entry) const;

    std::vector<CheckBuyResData> _allBuyItems;
    std::vector<ItemRoom::Gain> allCostStorageItemCountDatas;
    BuyItemsResult _buyResult = BuyItemsResult::None;
    std::string _netErrMes;
    PlayerCtrlResult _ctrlResult = PlayerCtrlResult::None;
};
