// How the store's goods are filed: each kind in its own way. How they are found is in OfferQueries.cpp.

#include <algorithm>
#include <utility>

#include "common/Periods.h"
#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "ui/badges/RedPointKinds.h"

using Status = eIngameShopRewardStatus;

// Ties a type of offer to the method that files one of its goods and to the one that puts the
// whole list in order. A null `sort` means that no sorting is needed for that entry.
struct DepositactiveData::Kind {
    eInGameShopType type;
    void (DepositactiveData::*file)(const IngameshopList& row, const Goods& goods);
    void (DepositactiveData::*sort)();
};
// A new kind of offer needs an entry here, or SetIngameShopAllItem skips its goods. BuyCoin has no
// sort of its own because sortCurrencyList, called for BuyCash, orders both money lists.
const DepositactiveData::Kind DepositactiveData::kinds[] = {
    {eInGameShopType::BuyCash, &DepositactiveData::setCurrencyData, &DepositactiveData::sortCurrencyList},
    {eInGameShopType::BuyCoin, &DepositactiveData::setCurrencyData, nullptr},
    {eInGameShopType::MainGiftPack, &DepositactiveData::setMainGiftPack, nullptr},
    {eInGameShopType::CycleGiftPack, &DepositactiveData::setCycleGiftPack,
     &DepositactiveData::sortCycleGiftPack},
    {eInGameShopType::GiftPack, &DepositactiveData::setGiftPack, &DepositactiveData::sortGiftPack},
    {eInGameShopType::DaySupply, &DepositactiveData::setDaySupplyItem, &DepositactiveData::sortDaySupply},
    {eInGameShopType::GrowthFund, &DepositactiveData::setGrowthFundItem, &DepositactiveData::sortGrowthFund},
    {eInGameShopType::AccuPayment, &DepositactiveData::setAccuItem, &DepositactiveData::sortAccPayment},
    {eInGameShopType::TriggerPack, &DepositactiveData::setTriggerGiftPack, nullptr},
    {eInGameShopType::CycleFree, &DepositactiveData::setFreeCycleGiftPack, nullptr},
};

namespace {

// Looks the product up at the time of the call and copies it into the item, so items made before
// the products were loaded have to be made again.
PaymentItem Made(const IngameshopList& row, const PaymentItem::Goods& goods) {
    PaymentItem item;
    item.UpdatePaymentItem(goods, FindProduct(row.PaymentId));
    return item;
}
// For things that are taken, BuyNum carries the status and not a number of purchases.
IngameShopRewardItem MadeReward(const IngameshopList& row, const PaymentItem::Goods& goods) {
    return {goods.Id, Status{goods.BuyNum}, row.InGameShopSort};
}

/// In place of the one with the same key, or behind the others.
template <class T>
void Put(std::vector<T>& list, T item, std::int32_t T::*key) {
    // A repeated key overwrites the older entry where it stands, so the list keeps its length and
    // order.
    const auto same = std::ranges::find(list, item.*key, key);
    if (same == list.end())
        list.push_back(std::move(item));
    else
        *same = std::move(item);
}

}  // namespace

// Filing

void DepositactiveData::SetIngameShopAllItem(const std::vector<Goods>& goods) {
    // The lists are emptied first, since several filing methods simply append and would double
    // their goods at the next answer.
    initDepositDatas();
    for (const Goods& one : goods) {
        // The offer for the first purchase is not filed here; the handler of the answer passes the
        // same goods to SetFirstBuyStatus.
        if (one.Id == 0 || one.Id == FirstBuyPKey) continue;
        const auto row = GameDataManager::GetData<IngameshopList>(one.Id, Key::Full, false);
        // A key without a row is treated like a type without an entry: both end at std::end and
        // the goods are skipped.
        const auto kind = row ? std::ranges::find(kinds, eInGameShopType{row->InGameShopType}, &Kind::type)
                              : std::end(kinds);
        if (kind != std::end(kinds)) (this->*kind->file)(*row, one);
    }
    // Sorting waits until all goods are filed and runs for every kind, also for one that got
    // nothing.
    for (const Kind& kind : kinds)
        if (kind.sort) (this->*kind.sort)();
    // Needs the packs already filed, because a page whose pack isn't found counts as finished.
    RemoveFinishedPages();
    SetSpecResetTimes();
}

void DepositactiveData::setCurrencyData(const IngameshopList& row, const Goods& goods) {
    // Both money types share this method, so the row decides on the list.
    const bool isCoins = eInGameShopType{row.InGameShopType} == eInGameShopType::BuyCoin;
    (isCoins ? _ingameCoinList : _ingameCashList).push_back(Made(row, goods));
}
void DepositactiveData::setGiftPack(const IngameshopList& row, const Goods& goods) {
    _giftPackList.push_back(Made(row, goods));
}
void DepositactiveData::setCycleGiftPack(const IngameshopList& row, const Goods& goods) {
    // The brackets create the page's list when its first pack arrives. The same pack listed twice
    // is kept once.
    Put(_cycleGiftPack[row.InGameShopInfopkey], Made(row, goods), &PaymentItem::InagmeShopItemPKey);
}
void DepositactiveData::setFreeCycleGiftPack(const IngameshopList& row, const Goods& goods) {
    const IngameShopRewardItem pack = MadeReward(row, goods);
    // A page holds a single free pack; a later one for the same page replaces it.
    _freeCycleGiftPack[row.InGameShopInfopkey] = pack;
    // Such a pack is still filed, but GetFreeCycleNextTime gives 0 for it, so a new day never
    // renews it.
    if (eIngameshopCycleType{row.BuyRestType} == eIngameshopCycleType::NoReset)
        Log::Error("Table Data Has Error Need Check PKey : {}", goods.Id);
    RedPointIngameShopPage::SetStatusForCall(row.InGameShopInfopkey, pack.RewardStatus == Status::NoGet);
}
void DepositactiveData::setMainGiftPack(const IngameshopList& row, const Goods& goods) {
    SingleGiftPackData& pack = _mainGiftPack[row.InGameShopInfopkey];
    // Assigning a whole new value also puts IsStart, IsEnd and EndTimeSeconds back to their
    // defaults, so nothing of an earlier offer on this page remains.
    pack = {.PackPaymentItem = Made(row, goods)};
    pack.EndTimeSeconds = pack.PackPaymentItem.ResetTime;
    // Must follow the end time: with EndTimeSeconds still 0, IsOver would be true for every pack.
    pack.IsEnd = pack.IsOver();
}
void DepositactiveData::setTriggerGiftPack(const IngameshopList& row, const Goods& goods) {
    // The map isn't emptied between answers, so this may be a pack from before. It is then
    // overwritten, and a flag set by SetGiftPackTimeOver is lost in favour of the new end time.
    SingleGiftPackData& pack = _triggerGiftPack[row.InGameShopInfopkey];
    pack = {.PackPaymentItem = Made(row, goods)};
    pack.EndTimeSeconds = pack.PackPaymentItem.ResetTime;
}
void DepositactiveData::setDaySupplyItem(const IngameshopList& row, const Goods& goods) {
    // BuyNum is used twice here: as CanBuyNum inside PaymentInfo and as the status on the next
    // line.
    _daySupplyDataList.emplace_back().PaymentInfo = Made(row, goods);
    _daySupplyDataList.back().UpdateDaySupplyRewardStatus(Status{goods.BuyNum});
}
void DepositactiveData::setGrowthFundItem(const IngameshopList& row, const Goods& goods) {
    Put(_growthFundList, MadeReward(row, goods), &IngameShopRewardItem::IngameShopPKey);
    // Which step comes first is known only after sorting, so the goods are kept for sortGrowthFund
    // to build the payment from.
    _keepServerList.push_back(goods);
}
void DepositactiveData::setAccuItem(const IngameshopList& row, const Goods& goods) {
    Put(_accuPKeyList, MadeReward(row, goods), &IngameShopRewardItem::IngameShopPKey);
}

// Sorting

void DepositactiveData::sortCurrencyList() {
    // Stable, as are the other sorts: items with the same SortIndex stay in the order in which the
    // server sent them.
    for (auto* list : {&_ingameCashList, &_ingameCoinList})
        std::ranges::stable_sort(*list, {}, &PaymentItem::SortIndex);
}
void DepositactiveData::sortGiftPack() {
    std::ranges::stable_sort(_giftPackList, {}, &PaymentItem::SortIndex);
}
void DepositactiveData::sortCycleGiftPack() {
    // Each page is ordered by itself; the order of the pages isn't touched.
    for (auto& [page, packs] : _cycleGiftPack)
        std::ranges::stable_sort(packs, {}, &PaymentItem::SortIndex);
}
void DepositactiveData::sortDaySupply() {
    std::ranges::stable_sort(_daySupplyDataList, {},
                             [](const DaySupplyData& pack) { return pack.PaymentInfo.SortIndex; });
}
void DepositactiveData::sortAccPayment() {
    std::ranges::stable_sort(_accuPKeyList, {}, &IngameShopRewardItem::SortIndex);
}
void DepositactiveData::sortVipPack() {
    std::ranges::stable_sort(_vipList, {}, &PaymentItem::NeedVIPLevel);
}
/// The first step is what is bought; the others come with it.
void DepositactiveData::sortGrowthFund() {
    std::ranges::stable_sort(_growthFundList, {}, &IngameShopRewardItem::SortIndex);
    if (_growthFundList.empty()) return;
    // Front and back are the lowest and highest SortIndex, so this relies on the sort above. With
    // steps sorted 1, 2 and 3, the keys of 1 and 3 are kept.
    FirstGrowthFundPKey = _growthFundList.front().IngameShopPKey;
    LastGrowthFundPKey = _growthFundList.back().IngameShopPKey;
    const auto row = GameDataManager::GetData<IngameshopList>(FirstGrowthFundPKey, Key::Full);
    // The payment needs both the row and what the server sent for the first step. If either is
    // missing it is emptied, so callers must check it.
    const auto goods = std::ranges::find(_keepServerList, FirstGrowthFundPKey, &Goods::Id);
    GrowthFundPayment =
        row && goods != _keepServerList.end() ? std::optional(Made(*row, *goods)) : std::nullopt;
}

// Pages that have nothing left

bool DepositactiveData::checkMainGiftIsEnd(std::int32_t ingameShopInfoPKey) const {
    // Judged by the flag that setMainGiftPack worked out from the clock; a missing pack counts as
    // ended.
    const auto* pack = GetMainGiftPack(ingameShopInfoPKey);
    return !pack || pack->IsEnd || pack->PackPaymentItem.CanBuyNum == 0;
}
bool DepositactiveData::checkTriggerGiftIsEnd(std::int32_t ingameShopInfoPKey) const {
    const auto* pack = GetTriggerGiftPack(ingameShopInfoPKey);
    // Asks the clock through IsOver, because filing a trigger pack doesn't set IsEnd, and a pack
    // the server no longer lists stays in the map.
    return !pack || pack->IsOver() || pack->PackPaymentItem.CanBuyNum == 0;
}

// Takes away only pages for main and trigger packs. It works on _inGameShopInfos, which must have
// been filled anew before, since a page removed here isn't put back by filing.
void DepositactiveData::RemoveFinishedPages() {
    std::erase_if(_inGameShopInfos, [this](const InGameShopInfo& page) {
        switch (page.ShopType) {
            case eInGameShopType::MainGiftPack:
                return checkMainGiftIsEnd(page.ShopPKey);
            case eInGameShopType::TriggerPack:
                return checkTriggerGiftIsEnd(page.ShopPKey);
            case eInGameShopType::AccuPayment:
                Log::Warning("check has AccuPayment : {}", IsAccuPaymentCanGet() ? "True" : "False");
                return false;
            default:
                return false;
        }
    });
}

// What the player takes

void DepositactiveData::TakeIngameShopRewardProcess(std::int32_t ingameshopListPKey) {
    // Only the key comes with the answer, so the row tells which list holds the offer.
    const auto row = GameDataManager::GetData<IngameshopList>(ingameshopListPKey, Key::Full);
    if (!row) return;
    switch (eInGameShopType{row->InGameShopType}) {
        case eInGameShopType::FirstBuy:
            updateGetFirstBuyRewardStatus();
            // The first purchase has its own event and leaves here, so OnIngameshopRewardSuccess
            // isn't raised for it.
            return ZOREvent::Raise(OnGotFirstBuyReward{});
        case eInGameShopType::DaySupply:
            UpdateDaySupplyItemStatus(ingameshopListPKey, Status::AlreadyGot);
            break;
        case eInGameShopType::GrowthFund:
            UpdateGrowthFundItemStatus(ingameshopListPKey, Status::AlreadyGot);
            break;
        case eInGameShopType::AccuPayment:
            UpdateAccuItemStatus(ingameshopListPKey, Status::AlreadyGot);
            break;
        case eInGameShopType::CycleFree:
            // Free packs are filed by page, so the key of the page is passed and not that of the
            // offer. CanBuy differs from NoGet, so the red point is given false.
            UpdateFreeCycleItemStatus(row->InGameShopInfopkey, Status::CanBuy);
            break;
        default:
            // Other types change nothing and raise no event.
            return;
    }
    // Raised after the status has changed, so listeners that read the store see the new one.
    ZOREvent::Raise(OnIngameshopRewardSuccess{ingameshopListPKey});
}

// Times

void DepositactiveData::SetSpecResetTimes() {
    // The time is read once, so all three moments belong to the same instant even at the turn of a
    // day.
    const std::uint64_t now = TimeComponent::GetServerTime();
    NextDayTime = periods::NextDay(now);
    NextMondayTime = periods::NextMonday(now);
    NextMonthTime = periods::NextMonth(now);
}

// The beginning

void DepositactiveData::initDepositDatas() {
    // Empties the lists for a new answer but keeps what doesn't come with the goods, such as
    // AccuPayTotal; ResetForProducts clears that too.
    initCurrency();
    initGiftPackList();
    initFundList();
    initAccuList();
    initDaySupply();
}

void DepositactiveData::initCurrency() {
    _ingameCashList.clear();
    _ingameCoinList.clear();
}
/// What began stays, also when the server no longer lists it.
void DepositactiveData::initGiftPackList() {
    _giftPackList.clear();
    _mainGiftPack.clear();
    _freeCycleGiftPack.clear();
    _cycleGiftPack.clear();
    // Copies the trigger packs as they were before the new goods are filed over them. An empty map
    // leaves the earlier copy in place.
    if (!_triggerGiftPack.empty()) _oldTriggerGiftPack = _triggerGiftPack;
}
void DepositactiveData::initGiftPacks() {
    // Has to run before the two clears below, since it copies the trigger packs into
    // _oldTriggerGiftPack.
    initGiftPackList();
    _triggerGiftPack.clear();
    _oldTriggerGiftPack.clear();
    ClearReturnGameTriggerPKey();
}
void DepositactiveData::initFundList() {
    _growthFundList.clear();
    _keepServerList.clear();
}
void DepositactiveData::initGrowthFund() {
    // Beyond the lists, this also forgets what sortGrowthFund derived from them.
    FirstGrowthFundPKey = LastGrowthFundPKey = 0;
    GrowthFundPayment.reset();
    initFundList();
}
void DepositactiveData::initAccuList() {
    _accuPKeyList.clear();
}
void DepositactiveData::initAccuPayment() {
    SetAccuBaseData(0, 0);
    initAccuList();
}
void DepositactiveData::initDaySupply() {
    _daySupplyDataList.clear();
}
void DepositactiveData::initVipPack() {
    // Cleared first, so that calling Init again doesn't list the packs twice.
    _vipList.clear();
    setVipPack();
}
void DepositactiveData::setVipPack() {
    GameDataManager::LoopTable<IngameshopList>([this](const IngameshopList& row) {
        // VIP packs come from the table and not from the server's goods, which is why `kinds` has
        // no entry for them. Only the key is given; the rest is read from the row.
        if (eInGameShopType{row.InGameShopType} == eInGameShopType::VipGiftPack)
            _vipList.push_back(Made(row, {row.Pkey}));
    });
}
void DepositactiveData::initSetFirstPaymentPKey() {
    const auto first = GameDataManager::FirstRow<IngameshopList>([](const IngameshopList& row) {
        return eInGameShopType{row.InGameShopType} == eInGameShopType::FirstBuy;
    });
    // SetIngameShopAllItem skips this key, so it has to be known before the first answer is filed.
    // Without such a row it stays as it was.
    if (first) FirstBuyPKey = first->Pkey;
}

void DepositactiveData::Init() {
    InitInGameShopInfos();
    initVipPack();
    initSetFirstPaymentPKey();
}

void DepositactiveData::ResetForProducts() {
    // Everything that holds a product's price is dropped and built anew. Clearing comes before
    // Init, which fills the pages and the VIP packs again; the other lists stay empty until the
    // server answers.
    initCurrency();
    initGiftPacks();
    initGrowthFund();
    initAccuPayment();
    initDaySupply();
    Init();
    FirstPaymentStatus = eFirstPaymentStatus::NoStored;
    // At 0 the moments count as unknown, so a new day renews no free pack until SetSpecResetTimes
    // has run.
    NextDayTime = NextMondayTime = NextMonthTime = 0;
}
