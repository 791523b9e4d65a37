#pragma once

#include <string>
#include <vector>

#include "protocol/enums/InGameShopType.h"

enum class eFirstPaymentStatus : std::int32_t { NoStored, Stored_NoGet, Got };

/// A pack that is on offer for a while.
struct GiftPack {
    eInGameShopType ShopType = eInGameShopType::None;  // `MainGiftPack` or `TriggerPack`
    std::int32_t InGameShopInfoPKey = 0;
    std::uint64_t EndTime = 0;  // in server milliseconds
    bool CanBuy = true;
    struct {
        std::int32_t InagmeShopItemPKey = 0;  // an `IngameshopList` key
        std::string IconName;
    } PaymentItem;
};

/// What the in-game shop sells: `PlayerData::Of<DepositactiveData>()`. There is no shop yet: nothing is on
/// offer, and who asks for a page of it is told so.
class DepositactiveData {
public:
    /// The player has just logged in: what the shop brings up by itself may come again.
    static void SetLoginDepositactiveFlag(bool /*isLogin*/) {}
    /// Asks the server for the shop and opens it on a page once the answer is there.
    static void GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey);

    // What the main screen offers

    /// The shop is open.
    bool DepositactiveCanUseStatus = false;
    eFirstPaymentStatus FirstPaymentStatus = eFirstPaymentStatus::NoStored;
    std::int32_t FirstBuyPKey = 0;      // what the first purchase brings: an `IngameshopList` key
    std::uint64_t AccuExpiredTime = 0;  // in server milliseconds
    /// A reward for what was bought so far can be taken.
    bool IsAccuPaymentCanGet() const { return false; }

    struct InGameShopInfo {
        eInGameShopType ShopType = eInGameShopType::None;
        std::int32_t Pkey = 0;
    };
    std::vector<InGameShopInfo> pages;
    /// Any page of that type for key 0. Null when there is none.
    const InGameShopInfo* GetInGameShopInfo(eInGameShopType targetType,
                                            std::int32_t ingameShopInfoPKey) const;
    static std::int32_t GetIngameShopInfoPkeyByItemPKey(std::int32_t ingameShopListPKey);

    std::vector<GiftPack> giftPacks;  // in the order in which they are shown
    const GiftPack* GetMainGiftPack(std::int32_t ingameshopInfoPKey) const;
    bool IsMainGifPackCanBuy(std::int32_t ingameshopInfoPKey) const;
    /// The first trigger pack that can be bought now; null when there is none.
    const GiftPack* GetMainUIShowTrigger() const;
    /// It is no longer on offer.
    void SetGiftPackTimeOver(eInGameShopType shopType, std::int32_t ingameshopInfoPKey);
};
