#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "android/Payment.h"
#include "protocol/enums/InGameShopType.h"
#include "protocol/records/InGameShopRecords.h"
#include "protocol/records/PlayerRecords.h"

/// Something that the store sells for real money.
struct PaymentItem {
    using Goods = Protocol::Outer::InGameShop::InGameShopGoods;

    std::int32_t InagmeShopItemPKey = 0;  // full `IngameshopList` key
    std::int32_t SortIndex = -1;
    std::string PaymentName, Description;
    std::string IconName;
    std::int32_t NeedVIPLevel = 0;
    bool HasBonus = false;
    std::string BonusContent;
    std::uint64_t ResetTime = 0;  // in server milliseconds
    bool IsDisposable = false;    // can be bought only so often, ever
    std::uint32_t CanBuyNum = 0;  // purchases left
    eIngameshopCycleType CycleResetType = eIngameshopCycleType::NoReset;
    std::int32_t GetCash = 0;      // money of the game that comes with it
    std::int32_t RewardPKey = 0;   // and things
    Payment::Product JuxGameItem;  // of the platform's store; without an id when that doesn't know it
    std::string Price;

    /// Fills it from its row and gives the page that it belongs to. -1 for a missing row: then nothing
    /// changes.
    std::int32_t UpdatePaymentItem(const Goods& goods, const Payment::Product* product);
    /// All that it gives.
    std::vector<ItemData> GetItemList() const;
    void ReduceCanBuyNum() {
        if (CanBuyNum > 0) --CanBuyNum;
    }
};

/// Something that can be taken there for nothing.
struct IngameShopRewardItem {
    std::int32_t IngameShopPKey = 0;
    eIngameShopRewardStatus RewardStatus{};
    std::int32_t SortIndex = 0;

    void UpdateRewardStatus(eIngameShopRewardStatus status) { RewardStatus = status; }
};

/// A pack that is on offer for a while.
struct SingleGiftPackData {
    PaymentItem PackPaymentItem;
    bool IsStart = true;
    bool IsEnd = false;
    std::uint64_t EndTimeSeconds = 0;  // in server milliseconds

    void SetTimeOver() { IsEnd = true; }
    /// Also when nobody has said so.
    bool IsOver() const;
};

/// Something that is bought for many days, and taken on each.
struct DaySupplyData {
    PaymentItem PaymentInfo;
    eIngameShopRewardStatus RewardStatus{};
    std::uint64_t NextTime = 0;  // the midnight after it was taken, in server milliseconds

    void UpdateDaySupplyRewardStatus(eIngameShopRewardStatus status);
};

/// The store's product for a row of `CashDataList`; null when there is none.
const Payment::Product* FindProduct(std::int32_t paymentId);
