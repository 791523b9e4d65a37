#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "protocol/enums/InGameShopType.h"
#include "shop/store/PaymentItem.h"

struct IngameshopInfo;
struct IngameshopList;

/// Whether the present for the first purchase is on offer, and whether it was taken.
enum class eFirstPaymentStatus : std::int32_t { NoStored, Stored_NoGet, Got };

/// A page of the store.
struct InGameShopInfo {
    std::int32_t ShopPKey = 0;  // full `IngameshopInfo` key
    std::string ShopTitle;
    eInGameShopType ShopType = eInGameShopType::None;
    std::int32_t Sort = -1;
    std::string PropagandaTextMain, PropagandaTextSub;

    void UpdateGameShopInfo(const IngameshopInfo& row);
};

/// What the top-up store sells for real money, and gives for nothing: `PlayerData::Of<DepositactiveData>()`.
/// Each answer of the server replaces all goods: whoever shows one keeps its key. Pages are named by full
/// keys of `IngameshopInfo`, goods by those of `IngameshopList`.
class DepositactiveData {
public:
    using Goods = PaymentItem::Goods;
    template <class T>
    using ByPage = std::map<std::int32_t, T>;

    // Opening

    /// Asks the server for the goods, then opens the store on a page: on the first of that kind for key 0, on
    /// none for `None`. Everybody opens it like this.
    static void GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey);
    /// The next question is the silent one after the login.
    static void SetLoginDepositactiveFlag(bool isInit);
    static void SetDepositactiveCanUse(bool isCanUse);
    /// After an answer: the page that was asked for, or what has just begun.
    void OpenUIIngameshop(bool isTriggerPack);
    void OnTriggerGiftPack();
    /// The store has closed. The player is told; with more than the message its window closes, too.
    void InGameshopIsCloseProcess(bool isMsgOnly);

    bool LoginDepositactiveFlag = false;
    bool DepositactiveCanUseStatus = true;  // the store is open
    /// A page for a player who has come back after a long time, until the village opens; 0 for none.
    std::int32_t ReturnGameTriggerPKey = 0;
    void ClearReturnGameTriggerPKey() { ReturnGameTriggerPKey = 0; }

    // Pages, in their order

    void InitInGameShopInfos();
    const std::vector<InGameShopInfo>& GetAllShopInfo() const { return _inGameShopInfos; }
    /// -1 for none. Any page of that kind for key 0, here and below.
    int GetShopInfoIndex(eInGameShopType targetType, std::int32_t ingameShopInfoPKey) const;
    const InGameShopInfo* GetInGameShopInfo(eInGameShopType targetType,
                                            std::int32_t ingameShopInfoPKey) const;
    void RemoveInGameShopPage(eInGameShopType removeType, std::int32_t ingameShopInfoPKey);
    /// Where the store opens when nobody asks for a page.
    eInGameShopType GetFirstShowIngameType() const;
    static std::int32_t GetIngameShopInfoPkeyByItemPKey(std::int32_t ingameShopListPKey);

    // The present for the first purchase

    std::int32_t FirstBuyPKey = 0;
    eFirstPaymentStatus FirstPaymentStatus = eFirstPaymentStatus::NoStored;
    void SetFirstBuyStatus(std::int32_t firstServerStatus, const std::vector<Goods>& goods);
    void updateGetFirstBuyRewardStatus();

    // Goods (store/Offers.cpp, store/OfferQueries.cpp)

    /// Files all goods of an answer and takes away the pages that have none left.
    void SetIngameShopAllItem(const std::vector<Goods>& goods);
    /// Something was taken for nothing.
    void TakeIngameShopRewardProcess(std::int32_t ingameshopListPKey);

    /// Null for kinds that have no such list.
    const std::vector<PaymentItem>* GetIngameShopCurrencyItems(eInGameShopType type) const;
    int getCurrencyItemIndex(eInGameShopType type, std::int32_t ingameShopListPKey) const;
    const std::vector<PaymentItem>* GetGiftPackItems(eInGameShopType type,
                                                     std::int32_t ingameShopInfoPKey) const;
    bool IsAllGifPackBought() const { return _giftPackList.empty(); }
    bool IsCycleGifPackBought(std::int32_t ingameShopInfoPKey) const;

    const IngameShopRewardItem* GetFreeCycleGiftPack(std::int32_t ingameShopInfoPKey) const;
    void UpdateFreeCycleItemStatus(std::int32_t ingameShopInfoPKey, eIngameShopRewardStatus status);
    /// When that page's pack is there anew, in server milliseconds; 0: there is none, or the tables don't
    /// say.
    std::uint64_t GetFreeCycleNextTime(std::int32_t ingameShopInfoPKey) const;
    /// Those whose time has come can be taken again.
    void RenewFreeCycleItems();

    // Packs for a while

    const SingleGiftPackData* GetMainGiftPack(std::int32_t ingameShopInfoPKey) const;
    const SingleGiftPackData* GetTriggerGiftPack(std::int32_t ingameShopInfoPKey) const;
    bool IsMainGifPackCanBuy(std::int32_t ingameShopInfoPKey) const;
    /// It is no longer on offer. Null when there is no such pack.
    const SingleGiftPackData* SetGiftPackTimeOver(eInGameShopType type, std::int32_t ingameShopInfoPKey);
    /// Of what has begun, the one that ends first; null when nothing can be bought.
    const SingleGiftPackData* GetMainUIShowTrigger() const;
    void BuyTriggerPackSuccess(std::int32_t ingameShopInfoPKey);

    // What is taken step by step: for diamonds bought, for levels, for days

    std::uint32_t AccuPayTotal = 0;
    std::uint64_t AccuExpiredTime = 0;  // in server milliseconds
    void SetAccuBaseData(std::uint32_t total, std::uint64_t expiredTime);
    int GetAccuPaymentCount() const { return static_cast<int>(_accuPKeyList.size()); }
    const IngameShopRewardItem* GetAccuPaymentData(int index) const;
    void UpdateAccuItemStatus(std::int32_t ingameShopListPKey, eIngameShopRewardStatus status);
    /// Something is left there, also when it can't be taken yet.
    bool IsAccuPaymentCanGet() const;

    std::int32_t FirstGrowthFundPKey = 0, LastGrowthFundPKey = 0;
    std::optional<PaymentItem> GrowthFundPayment;
    int GetGrowthFundCount() const { return static_cast<int>(_growthFundList.size()); }
    const IngameShopRewardItem* GetGrowthFundData(int index) const;
    void UpdateGrowthFundItemStatus(std::int32_t ingameShopListPKey, eIngameShopRewardStatus status);
    /// `NoGet` until the fund is bought.
    eIngameShopRewardStatus GetGrowthFundStatus() const;
    /// Whether some step is still to be taken, whatever the name says.
    bool IsAllGrowthFundBought() const;

    int GetDaySupplyCount() const { return static_cast<int>(_daySupplyDataList.size()); }
    const DaySupplyData* GetDaySupplyData(int index) const;
    const DaySupplyData* GetDaySupplyDataByPKey(std::int32_t ingameShopListPKey) const;
    void UpdateDaySupplyItemStatus(std::int32_t ingameShopListPKey, eIngameShopRewardStatus status);
    eIngameShopRewardStatus GetDaySupplyStatus(std::int32_t ingameShopListPKey) const;

    // VIP packs, which only the tables list

    const PaymentItem* GetVipPack(std::int32_t vip) const;
    void sortVipPack();

    // When days, weeks and months begin anew, in server milliseconds

    std::uint64_t NextDayTime = 0, NextMondayTime = 0, NextMonthTime = 0;
    void SetSpecResetTimes();

    // The beginning

    /// What the tables alone tell.
    void Init();
    /// The platform's store has told its products: all begins anew.
    void ResetForProducts();

private:
    using Rewards = std::vector<IngameShopRewardItem>;

    /// Where goods of a kind belong.
    struct Kind;
    static const Kind kinds[];

    void setCurrencyData(const IngameshopList& row, const Goods& goods);
    void setGiftPack(const IngameshopList& row, const Goods& goods);
    void setCycleGiftPack(const IngameshopList& row, const Goods& goods);
    void setFreeCycleGiftPack(const IngameshopList& row, const Goods& goods);
    void setMainGiftPack(const IngameshopList& row, const Goods& goods);
    void setTriggerGiftPack(const IngameshopList& row, const Goods& goods);
    void setDaySupplyItem(const IngameshopList& row, const Goods& goods);
    void setGrowthFundItem(const IngameshopList& row, const Goods& goods);
    void setAccuItem(const IngameshopList& row, const Goods& goods);

    void sortCurrencyList();
    void sortGiftPack();
    void sortCycleGiftPack();
    void sortDaySupply();
    void sortGrowthFund();
    void sortAccPayment();

    bool checkMainGiftIsEnd(std::int32_t ingameShopInfoPKey) const;
    bool checkTriggerGiftIsEnd(std::int32_t ingameShopInfoPKey) const;
    void RemoveFinishedPages();

    // Before an answer is filed, and before all begins anew

    void initDepositDatas();
    void initCurrency();
    void initGiftPackList();
    void initGiftPacks();
    void initFundList();
    void initGrowthFund();
    void initAccuList();
    void initAccuPayment();
    void initDaySupply();
    void initVipPack();
    void setVipPack();
    void initSetFirstPaymentPKey();

    std::vector<InGameShopInfo> _inGameShopInfos;
    eInGameShopType _cacheOpenType = eInGameShopType::None;  // what to open with the next answer
    std::int32_t _cacheInfoPKey = 0;

    std::vector<PaymentItem> _ingameCashList, _ingameCoinList, _giftPackList, _vipList;
    ByPage<std::vector<PaymentItem>> _cycleGiftPack;
    ByPage<IngameShopRewardItem> _freeCycleGiftPack;
    ByPage<SingleGiftPackData> _mainGiftPack, _triggerGiftPack;
    ByPage<SingleGiftPackData> _oldTriggerGiftPack;  // before the last answer
    Rewards _growthFundList, _accuPKeyList;
    std::vector<Goods> _keepServerList;  // of the growth fund
    std::vector<DaySupplyData> _daySupplyDataList;
};
