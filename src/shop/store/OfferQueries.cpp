// What the store has, and what becomes of it between two answers.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "ui/badges/RedPointKinds.h"

using Status = eIngameShopRewardStatus;

namespace {

/// Null where there is none, here and below.
template <class Map>
auto* In(Map& map, std::int32_t key) {
    // Uses find and not operator[], so asking for an unknown page never adds an empty entry to the
    // map.
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}
// The first element whose `by` gives the key. The pointer goes into the vector itself, so it must
// not be kept past a refill of the list.
template <class List, class Key>
auto* With(List& list, std::int32_t key, Key by) {
    const auto found = std::ranges::find(list, key, by);
    return found == list.end() ? nullptr : &*found;
}
// The index is compared as a signed number before the cast; otherwise -1 would become a huge
// position. With three elements, 0 to 2 give an element, while -1 and 3 give null.
template <class T>
const T* At(const std::vector<T>& list, int index) {
    return index < 0 || index >= std::ssize(list) ? nullptr : &list[static_cast<std::size_t>(index)];
}

// One entry with another status than AlreadyGot is enough. An empty list gives false.
bool IsAnythingLeft(const std::vector<IngameShopRewardItem>& list) {
    return std::ranges::any_of(
        list, [](const IngameShopRewardItem& one) { return one.RewardStatus != Status::AlreadyGot; });
}

// The key lies one level down, inside PaymentInfo, where a plain member pointer can't reach; With
// takes this as its `by` instead.
constexpr auto supplyKey = [](const DaySupplyData& pack) { return pack.PaymentInfo.InagmeShopItemPKey; };

}  // namespace

// Money and packs

const std::vector<PaymentItem>* DepositactiveData::GetIngameShopCurrencyItems(eInGameShopType type) const {
    // Only the two money pages have such a list; other types give null, which callers must check.
    if (type == eInGameShopType::BuyCoin) return &_ingameCoinList;
    return type == eInGameShopType::BuyCash ? &_ingameCashList : nullptr;
}

// The position in the list as it is now sorted, got by subtracting the start of the vector from
// the found element: the third item gives 2. An unknown type or key gives -1.
int DepositactiveData::getCurrencyItemIndex(eInGameShopType type, std::int32_t ingameShopListPKey) const {
    const auto* list = GetIngameShopCurrencyItems(type);
    const auto* item = list ? With(*list, ingameShopListPKey, &PaymentItem::InagmeShopItemPKey) : nullptr;
    return item ? static_cast<int>(item - list->data()) : -1;
}

const std::vector<PaymentItem>* DepositactiveData::GetGiftPackItems(eInGameShopType type,
                                                                    std::int32_t ingameShopInfoPKey) const {
    // The page key counts only for cycle packs, which have a list for each page; the plain gift
    // packs share one list.
    if (type == eInGameShopType::GiftPack) return &_giftPackList;
    return type == eInGameShopType::CycleGiftPack ? In(_cycleGiftPack, ingameShopInfoPKey) : nullptr;
}

// True when nothing is filed under the page or its list is empty. CanBuyNum isn't looked at.
bool DepositactiveData::IsCycleGifPackBought(std::int32_t ingameShopInfoPKey) const {
    const auto* packs = In(_cycleGiftPack, ingameShopInfoPKey);
    return !packs || packs->empty();
}

const IngameShopRewardItem* DepositactiveData::GetFreeCycleGiftPack(std::int32_t ingameShopInfoPKey) const {
    return In(_freeCycleGiftPack, ingameShopInfoPKey);
}

// Changes only a pack that is already filed, and tells the red point in the same step so that the
// two agree. NoGet is the one status that passes true.
void DepositactiveData::UpdateFreeCycleItemStatus(std::int32_t ingameShopInfoPKey, Status status) {
    auto* pack = In(_freeCycleGiftPack, ingameShopInfoPKey);
    if (!pack) return;
    pack->UpdateRewardStatus(status);
    RedPointIngameShopPage::SetStatusForCall(ingameShopInfoPKey, status == Status::NoGet);
}

// Gives the stored moment at which the page's pack can be taken again, not one worked out from the
// present time. 0 means that no such moment is known.
std::uint64_t DepositactiveData::GetFreeCycleNextTime(std::int32_t ingameShopInfoPKey) const {
    const auto* pack = GetFreeCycleGiftPack(ingameShopInfoPKey);
    const auto row =
        GameDataManager::GetData<IngameshopList>(pack ? pack->IngameShopPKey : 0, Key::Full, false);
    // A missing pack or row counts as NoReset and so ends in the default branch.
    switch (row ? eIngameshopCycleType{row->BuyRestType} : eIngameshopCycleType::NoReset) {
        case eIngameshopCycleType::Day:
            return NextDayTime;
        case eIngameshopCycleType::Week:
            return NextMondayTime;
        case eIngameshopCycleType::Month:
            return NextMonthTime;
        default:
            return 0;
    }
}

// Each pack is compared with the moments stored earlier. If NextDayTime is 1000 and it is now
// 1005, a daily pack goes back to NoGet, while a weekly one waits until NextMondayTime is reached.
// The update changes values in the map but adds and removes none, so the loop stays valid.
void DepositactiveData::RenewFreeCycleItems() {
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (const auto& [page, pack] : _freeCycleGiftPack)
        if (const std::uint64_t next = GetFreeCycleNextTime(page); next != 0 && now >= next)
            UpdateFreeCycleItemStatus(page, Status::NoGet);
    // Has to come after the loop: moved on first, the moments would lie ahead of the present and
    // no pack would be renewed.
    SetSpecResetTimes();
}

// The plus turns the lambda into a plain function pointer, which is what gets registered.
static const RegEvent newDay(+[](const OnNewDay&) {
    PlayerData::Of<DepositactiveData>().RenewFreeCycleItems();
});

// Packs for a while

const SingleGiftPackData* DepositactiveData::GetMainGiftPack(std::int32_t ingameShopInfoPKey) const {
    return In(_mainGiftPack, ingameShopInfoPKey);
}
const SingleGiftPackData* DepositactiveData::GetTriggerGiftPack(std::int32_t ingameShopInfoPKey) const {
    return In(_triggerGiftPack, ingameShopInfoPKey);
}

// Goes by the IsEnd flag and not by the clock. The flag is set when the pack is filed or by
// SetGiftPackTimeOver, so a pack that runs out in between counts as open until then.
bool DepositactiveData::IsMainGifPackCanBuy(std::int32_t ingameShopInfoPKey) const {
    const auto* pack = GetMainGiftPack(ingameShopInfoPKey);
    return pack && pack->PackPaymentItem.CanBuyNum != 0 && pack->IsStart && !pack->IsEnd;
}

// Ends the pack by its flag alone and leaves EndTimeSeconds as it was. Other types and unknown
// pages change nothing and give null.
const SingleGiftPackData* DepositactiveData::SetGiftPackTimeOver(eInGameShopType type,
                                                                 std::int32_t ingameShopInfoPKey) {
    SingleGiftPackData* pack = nullptr;
    if (type == eInGameShopType::TriggerPack) pack = In(_triggerGiftPack, ingameShopInfoPKey);
    if (type == eInGameShopType::MainGiftPack) pack = In(_mainGiftPack, ingameShopInfoPKey);
    if (pack) pack->SetTimeOver();
    return pack;
}

// Picks the pack that ends soonest among those still running with purchases left. The comparison
// is strict, so of the end times 500, 300 and 300 the first 300 met is kept. Null when none
// qualifies.
const SingleGiftPackData* DepositactiveData::GetMainUIShowTrigger() const {
    const SingleGiftPackData* first = nullptr;
    for (const auto& [page, pack] : _triggerGiftPack)
        if (!pack.IsOver() && pack.PackPaymentItem.CanBuyNum > 0 &&
            (!first || pack.EndTimeSeconds < first->EndTimeSeconds))
            first = &pack;
    return first;
}

// Counts down here without waiting for a new list from the server. At 0 the pack drops out of
// GetMainUIShowTrigger.
void DepositactiveData::BuyTriggerPackSuccess(std::int32_t ingameShopInfoPKey) {
    if (auto* pack = In(_triggerGiftPack, ingameShopInfoPKey)) pack->PackPaymentItem.ReduceCanBuyNum();
}

// For diamonds bought

void DepositactiveData::SetAccuBaseData(std::uint32_t total, std::uint64_t expiredTime) {
    AccuPayTotal = total;
    AccuExpiredTime = expiredTime;
}
// The index is a position in the order of SortIndex, not a key.
const IngameShopRewardItem* DepositactiveData::GetAccuPaymentData(int index) const {
    return At(_accuPKeyList, index);
}
void DepositactiveData::UpdateAccuItemStatus(std::int32_t ingameShopListPKey, Status status) {
    // Keys that aren't in the list are passed over, so a late answer for a tier that is gone does
    // no harm to the others.
    if (auto* tier = With(_accuPKeyList, ingameShopListPKey, &IngameShopRewardItem::IngameShopPKey))
        tier->UpdateRewardStatus(status);
}
bool DepositactiveData::IsAccuPaymentCanGet() const {
    return IsAnythingLeft(_accuPKeyList);
}

// For levels

const IngameShopRewardItem* DepositactiveData::GetGrowthFundData(int index) const {
    return At(_growthFundList, index);
}
void DepositactiveData::UpdateGrowthFundItemStatus(std::int32_t ingameShopListPKey, Status status) {
    if (auto* tier = With(_growthFundList, ingameShopListPKey, &IngameShopRewardItem::IngameShopPKey))
        tier->UpdateRewardStatus(status);
}
// The first step speaks for the whole fund, since that is the one that gets bought. NoGet when it
// isn't in the list.
Status DepositactiveData::GetGrowthFundStatus() const {
    const auto* first = With(_growthFundList, FirstGrowthFundPKey, &IngameShopRewardItem::IngameShopPKey);
    return first ? first->RewardStatus : Status::NoGet;
}
// True while at least one step has a status other than AlreadyGot; false for an empty list.
bool DepositactiveData::IsAllGrowthFundBought() const {
    return IsAnythingLeft(_growthFundList);
}

// For days

const DaySupplyData* DepositactiveData::GetDaySupplyData(int index) const {
    return At(_daySupplyDataList, index);
}
const DaySupplyData* DepositactiveData::GetDaySupplyDataByPKey(std::int32_t ingameShopListPKey) const {
    return With(_daySupplyDataList, ingameShopListPKey, supplyKey);
}
// Goes through the pack's own update, which also moves NextTime when the status is AlreadyGot.
void DepositactiveData::UpdateDaySupplyItemStatus(std::int32_t ingameShopListPKey, Status status) {
    if (auto* pack = With(_daySupplyDataList, ingameShopListPKey, supplyKey))
        pack->UpdateDaySupplyRewardStatus(status);
}
// A pack that isn't listed counts as CanBuy.
Status DepositactiveData::GetDaySupplyStatus(std::int32_t ingameShopListPKey) const {
    const auto* pack = GetDaySupplyDataByPKey(ingameShopListPKey);
    return pack ? pack->RewardStatus : Status::CanBuy;
}

// VIP packs

const PaymentItem* DepositactiveData::GetVipPack(std::int32_t vip) const {
    // The level must match exactly: asking for 5 doesn't find a pack for level 4.
    return With(_vipList, vip, &PaymentItem::NeedVIPLevel);
}
