#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <vector>

#include "data/rows/ItemsRows.h"
#include "protocol/records/ShopRecords.h"

/// `ShopInfo.ShopType`.
enum class ShopType : std::int32_t {
    Normal,
    RideShop,
    TimeShop,  // the server chooses its goods, and how often each can be bought
    GuildNormalShop,
    SystemShop,  // never shown
    NpcShop,     // like the first two, but only opened by those who name them
    NpcRideShop,
    All
};

/// What a limit looks at: `ShopList.OnsaleType` and `LimitType`.
enum class LimitCheckType : std::int32_t { None, PlayerLevel, Profession };

/// From when on goods are shown, or can be bought.
struct ShopGoodsLimit {
    LimitCheckType LimitType = LimitCheckType::None;
    std::int32_t LimitPKey = 0;  // an eProfessionType
    std::int32_t LimitNum = 0;   // the level

    /// A limit of no kind is never met.
    bool IsMet() const;
};

/// One line of a shop's goods.
struct NewShopGoods {
    explicit NewShopGoods(const ShopList& row);
    /// As the server offers it.
    NewShopGoods(const Protocol::Outer::Shop::ShopGood& good, const ShopList& row);

    std::int32_t ShopListPKey = 0;
    // Of one purchase, in the currency `ShopTableData.MoneyType`
    std::uint32_t OriginalPrice = 0;
    std::uint32_t DiscountPrice = 0;  // what is shown and charged
    std::uint32_t DiscountPercent = 100;
    bool HasLimitTimes = false;
    std::uint32_t AvailableBuyTimes = 0;
    std::optional<ShopGoodsLimit> ShowGoodsLimit, BuyGoodsLimit;
    ShopList ShopTableData;
    Itemlist ItemTableData;

    /// Goods without a limit are never shown.
    bool checkCanShow() const { return ShowGoodsLimit && ShowGoodsLimit->IsMet(); }
    /// Nor can they be bought in the shop's window.
    bool checkBuyLimit() const { return BuyGoodsLimit && BuyGoodsLimit->IsMet(); }

private:
    void SetData(const ShopList& row, std::uint32_t DiscountValue);
};

struct NewShopInfo {
    explicit NewShopInfo(std::int32_t shopInfoPKey);

    std::int32_t ShopInfoPKey = 0;  // 0 for a shop without a row
    ShopInfo ShopInfoData;
    bool NeedGetServerData = false;
    std::uint64_t RefreshTimeMilliSeconds = 0;  // when the server chooses other goods
    std::vector<NewShopGoods> ShopGoods;

    std::vector<NewShopGoods> GetCanShowGoods() const;
    const NewShopGoods* Find(std::int32_t shopListPKey) const;

    void SettingNewShopInfoUseTable();
    void UpdateNewShopInfoForServer(std::span<const Protocol::Outer::Shop::ShopGood> goods,
                                    std::uint64_t refreshTime);
};

/// All shops for the game's own money: `PlayerData::Of<PlayerShop>()`. The server may replace a shop's goods
/// at any time: windows keep a good's key and look it up.
class PlayerShop {
public:
    std::vector<ShopInfo> ShopInfos;  // in the order in which they are listed

    /// By row id or full key; null, with a line in the log, for a shop that there isn't.
    const NewShopInfo* GetShopInfo(std::int32_t shopInfoPkey) const;
    /// The place in `ShopInfos`; 0 also for a shop that isn't there.
    std::int32_t GetShopIndex(std::int32_t shopID) const;
    /// Whether the server should be asked for other goods.
    bool CheckShopNeedUpdate(std::int32_t shopId) const;

    void InitShopInfo(std::int32_t shopInfoPkey, ShopType shopType);
    void SetShopInformationServer(const Protocol::Outer::Shop::ShopInformation& information);
    /// Raises `OnBuyGoodSucceeded`.
    void BuyGoodSuccess(std::int32_t PKeyGoods, std::uint32_t BuyNum);

    void Init();

private:
    std::map<std::int32_t, NewShopInfo> _map_shopInfoPkey_shopInfoData;
};

namespace ZORProtocol {
/// Asks for the goods that the server chooses.
void Request_Q_Information();
}  // namespace ZORProtocol
