/*
 * Turns a row of the offer table and the server's figures into an item that can be shown and
 * bought. UpdatePaymentItem joins the row, the goods and the platform's product, while GetItemList
 * later reads the row again to list what the buyer gets. The timed and daily packs build on such
 * an item and compare its times with the server's clock, so all times here are in milliseconds.
 */
#include "shop/store/PaymentItem.h"

#include "common/Periods.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "session/TimeComponent.h"

// Two steps: the payment key leads to a row, and its CashId as text is the product's id.
// StorePurchase::LoadProducts asks the platform with ids built the same way, so both must change
// together.
const Payment::Product* FindProduct(std::int32_t paymentId) {
    const auto row = GameDataManager::GetData<CashDataList>(paymentId, Key::Full, false);
    return row ? Payment::Find(std::to_string(row->CashId)) : nullptr;
}

/// On the pages for money it names the amount.
static std::string BonusOf(const IngameshopList& row) {
    // The same condition sets HasBonus, so the text is empty exactly when there is no bonus.
    if (row.BonusLanguage <= 0) return {};
    const auto kind = eInGameShopType{row.InGameShopType};
    const bool isMoney = kind == eInGameShopType::BuyCash || kind == eInGameShopType::BuyCoin;
    return isMoney ? StringReader::GetString(row.BonusLanguage, row.GetCash)
                   : StringReader::GetString(row.BonusLanguage);
}

std::int32_t PaymentItem::UpdatePaymentItem(const Goods& goods, const Payment::Product* product) {
    const auto row = GameDataManager::GetData<IngameshopList>(goods.Id, Key::Full);
    // Left before the first assignment, so an item that was filled earlier keeps all its values.
    if (!row) return -1;
    InagmeShopItemPKey = goods.Id;
    SortIndex = row->InGameShopSort;
    PaymentName = StringReader::GetString(row->NameId);
    Description = row->DescriptionId == 0 ? "" : StringReader::GetString(row->DescriptionId);
    IconName = row->IconId._String();
    NeedVIPLevel = row->NeedVipLevel;
    HasBonus = row->BonusLanguage > 0;
    BonusContent = BonusOf(*row);
    // The server sends seconds: 1700000000 becomes 1700000000000, which can be compared with
    // GetServerTime.
    ResetTime = goods.ResetTime * 1000;
    IsDisposable = row->Disposable == 1;
    CanBuyNum = goods.BuyNum;
    CycleResetType = eIngameshopCycleType{row->BuyRestType};
    GetCash = row->GetCash;
    RewardPKey = row->RewardNumber;
    // Copied, so the item stays usable when the product is unknown and holds no pointer to it.
    JuxGameItem = product ? *product : Payment::Product();
    if (const auto price = GameDataManager::GetData<CashDataList>(row->PaymentId, Key::Full, false))
        Price = price->Usd._String();
    // The price of the platform's store wins over the one from the table, which only fills in when
    // the store gives none.
    if (!JuxGameItem.price.empty()) Price = JuxGameItem.price;
    return row->InGameShopType;
}

std::vector<ItemData> PaymentItem::GetItemList() const {
    std::vector<ItemData> items;
    const auto row = GameDataManager::GetData<IngameshopList>(InagmeShopItemPKey, Key::Full, false);
    // Money comes first, as an item of its own: with GetCash at 300, a BuyCoin row gives 300 coins
    // and another row 300 diamonds. If the row is missing, the money is left out but the rewards
    // still follow.
    if (row && GetCash > 0) {
        const bool isCoins = eInGameShopType{row->InGameShopType} == eInGameShopType::BuyCoin;
        items.push_back({isCoins ? Reward::COIN_ITEM_PKEY : Reward::DIAMOND_ITEM_PKEY,
                         static_cast<std::uint16_t>(GetCash)});
    }
    if (RewardPKey <= 0) return items;
    // Rewards that have no item key are passed over.
    for (const Reward& reward : RewardService::GetRewards(RewardPKey, false, false))
        if (const std::int32_t item = reward.getItemPKey(); item > 0)
            items.push_back({item, static_cast<std::uint16_t>(reward.Num)});
    return items;
}

bool SingleGiftPackData::IsOver() const {
    // The flag can end a pack early, and the clock ends it by itself. The exact end time already
    // counts as over.
    return IsEnd || TimeComponent::GetServerTime() >= EndTimeSeconds;
}

void DaySupplyData::UpdateDaySupplyRewardStatus(eIngameShopRewardStatus status) {
    RewardStatus = status;
    // NextTime moves only when something was taken; other statuses leave the earlier value.
    if (status == eIngameShopRewardStatus::AlreadyGot)
        NextTime = periods::NextDay(TimeComponent::GetServerTime());
}
