/*
 * Works out whether a set of goods can be bought together, and if not, why. A `CheckBuyResData`
 * ties a resource to the shop line that sells it; `addCheckItemCanBuy` then tests it against
 * limits, storage room and money, in view of the entries added before it. Reasons go through
 * `setCantBuy`, which keeps the gravest. An entry is stored only after its checks, so the sums
 * made during them don't include it yet. The pack also carries the outcome of the purchase, which
 * can be set once.
 */
#include "buying/CheckBuyResData.h"

#include <algorithm>
#include <utility>

#include "common/enums/EnumUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/progress/ProfessionManager.h"

using enum CheckCanBuyResult;
using Protocol::eItemType;

namespace {

// Negative amounts become 0, and 3,000,000,000 becomes 2,147,483,647.
std::int32_t Capped(std::int64_t amount) {
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(amount, 0, INT32_MAX));
}

Protocol::eCurrencyType MoneyOf(const ShopList& row) {
    return EnumUtility::ToEnum(row.MoneyType, Protocol::eCurrencyType::Cash, false);
}

/// Of the others there are no sums.
bool IsAddedUp(ResType_ShopCurrency type) {
    using enum ResType_ShopCurrency;
    return type == Cash || type == Coin || type == Coupon || type == GuildCoin;
}

std::string ProfessionIsTooLow(const NewShopGoods& goods) {
    // Goods without a limit look up key 0. When no row is found the name is left out and only the
    // fixed text remains.
    const auto row = GameDataManager::GetData<TalentList>(
        goods.BuyGoodsLimit ? goods.BuyGoodsLimit->LimitPKey : 0, Key::Any);
    return (row ? StringReader::GetString(row->TalentName) : "") + StringReader::GetString(1800325);
}

}  // namespace

CheckBuyResData::CheckBuyResData(const ShopList& shopListData, std::int32_t buyCount) {
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.getA(MoneyOf(shopListData));
    // `SetResource` has recorded the reason by the time it returns false, so the entry can stay
    // without shop data.
    if (!SetResource(ResData::NewItem(shopListData.ItemId, buyCount, true), currency)) return;
    const NewShopInfo* shop = PlayerData::Of<PlayerShop>().GetShopInfo(shopListData.ShopId);
    // The line is looked up in the shop as the player has it now, since the price in `costPrice`
    // and the limits are read from there and not from the table row alone.
    if (const NewShopGoods* goods = shop ? shop->Find(shopListData.Pkey) : nullptr)
        _itemShopData = *goods;
    else
        setCantBuy(NoShopData);
}

CheckBuyResData::CheckBuyResData(const ResData& resData, std::int32_t shopInfoPKey,
                                 ResType_ShopCurrency currencyType) {
    if (!SetResource(resData, currencyType)) return;
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.tryGetB(currencyType, true);
    if (const NewShopInfo* shop = PlayerData::Of<PlayerShop>().GetShopInfo(shopInfoPKey)) {
        // The same item may be sold for different money, so a line has to match in both item and
        // currency.
        for (const NewShopGoods& goods : shop->ShopGoods)
            if (goods.ItemTableData.Pkey == resData.itemListPKey() &&
                MoneyOf(goods.ShopTableData) == currency)
                _itemShopData = goods;  // the last one counts
    } else {
        Log::Error("找不到 Shop 資料！ itemPKey: {}, shopInfoPKey: {}", resData.itemListPKey(), shopInfoPKey);
    }
    // Covers an unknown shop as well as a shop without a fitting line.
    if (!_itemShopData) setCantBuy(NoShopData);
}

CheckBuyResData::CheckBuyResData(const ResData& resData, const NewShopGoods& itemShopData,
                                 ResType_ShopCurrency currencyType) {
    if (SetResource(resData, currencyType)) _itemShopData = itemShopData;
}

bool CheckBuyResData::SetResource(const ResData& resData, ResType_ShopCurrency currencyType) {
    _resData = resData;
    _currencyType = currencyType;
    if (_resData && !_resData.canBuyOnShop()) Log::Error("物件不可購買！");
    // `setCantBuy` returns `canBuy()`, which is false once a reason is set, so a refused resource
    // makes the whole expression false.
    return (_resData && _resData.canBuyOnShop()) || setCantBuy(NoShopData);
}

// Relies on the order of the enum: `CurrencyNotEnought` (1) followed by `CountLimited` (6) leaves
// 6, and a later `WarehouseSlotNotEnought` (2) changes nothing. A reason can't be weakened or
// taken back.
bool CheckBuyResData::setCantBuy(CheckCanBuyResult result) {
    if (result == CanBuy)
        Log::Error("此方法無法設定為可以購買！");
    else
        _checkResult = std::max(_checkResult, result);
    return canBuy();
}

std::string CheckBuyResData::cantBuyMes() const {
    switch (_checkResult) {
        case CurrencyNotEnought:
            return StringReader::GetString(1880018);
        case WarehouseSlotNotEnought:
            return StringReader::GetString(1810053);
        case BackpackSlotNotEnought:
            return StringReader::GetString(1810055);
        case ProfessionLevelNotEnought:
            // `CheckLimits` sets this reason only for an entry with shop data, which the
            // dereference depends on.
            return ProfessionIsTooLow(*_itemShopData);
        case PlayerLevelNotEnought:
            return StringReader::GetString(1900146);
        case CountLimited:
            return StringReader::GetString(1800323);
        case CanBuy:
            Log::Error("例外的購買失敗狀態：{}", static_cast<std::int32_t>(_checkResult));
            [[fallthrough]];
        default:
            return StringReader::GetString(1800324);
    }
}

std::int32_t CheckBuyResData::costPrice() const {
    // Multiplied in 64 bits and then capped: 50,000 purchases at 50,000 make 2,500,000,000, which
    // becomes 2,147,483,647 instead of overflowing. Without shop data the price is 0.
    return _itemShopData ? Capped(std::int64_t{_itemShopData->DiscountPrice} * _resData.count) : 0;
}

std::int64_t CheckBuyResData::itemCount() const {
    // Three purchases of a line whose `ItemStack` is 10 bring 30 things.
    return std::int64_t{_resData.count} * (_itemShopData ? _itemShopData->ShopTableData.ItemStack : 1);
}

std::int32_t CheckBuyResData::needSlotCount() const {
    const auto item = _resData.itemListData();
    return item ? ItemRoom::GetNeedSlotCount(*item, itemCount()) : 0;
}

// Several

bool CheckBuyResDataPack::addCheckItemCanBuy(CheckBuyResData entry) {
    // Blocks the pack unless it has an outcome already, since `setBuyResult` refuses a second one.
    const auto isUnknown = [this] {
        if (_buyResult == BuyItemsResult::None) setBuyResult(BuyItemsResult::CantBuy);
        return false;
    };
    if (!entry.resData()) {
        Log::Error("要求加入檢查 null 物品！");
        return isUnknown();
    }
    // Nothing is needed, so the pack stays as it was. This stands before the test for item data,
    // so such an entry can't block the pack.
    if (entry.resData().count < 1) return false;
    if (!entry.resData().itemListData()) {
        Log::Error("加入購買的物品必須要有物品資料：{}", entry.resData().ToString());
        return isUnknown();
    }
    // Entries are told apart by item key alone: the same item for another currency or from another
    // line is refused too.
    const std::int32_t key = entry.resData().itemListPKey();
    if (std::ranges::any_of(_allBuyItems,
                            [&](const auto& known) { return known.resData().itemListPKey() == key; })) {
        Log::Error("加入檢查結果失敗！重複加入判斷物品：{}", key);
        return false;
    }
    // All three run even when one has found a reason, so that the gravest wins.
    CheckLimits(entry);
    CheckRoom(entry);
    CheckMoney(entry);
    // One entry that can't be bought blocks the whole pack; later ones are still checked, but the
    // result is set already.
    if (!entry.canBuy() && _buyResult == BuyItemsResult::None) setBuyResult(BuyItemsResult::CantBuy);
    if (entry.checkResult() < NoShopData && !IsAddedUp(entry.currencyType()))
        Log::Error("例外的商店貨幣類型：{}", static_cast<std::int32_t>(entry.currencyType()));
    // Refused entries are stored as well, so that `cantBuyItems` and
    // `cantBuyItem_maxPriorityResult` can find them and callers can match entries by index.
    _allBuyItems.push_back(std::move(entry));
    return true;
}

void CheckBuyResDataPack::CheckLimits(CheckBuyResData& entry) const {
    // An entry without shop data has `NoShopData` already, which outranks every reason that could
    // be found here.
    if (!entry.itemShopData()) return;
    const NewShopGoods& goods = *entry.itemShopData();
    const auto& limit = goods.BuyGoodsLimit;
    switch (static_cast<LimitCheckType>(goods.ShopTableData.LimitType)) {
        case LimitCheckType::Profession:
            // A profession that nobody knows is in nobody's way.
            if (limit && ProfessionManager::GetData(limit->LimitPKey) && !limit->IsMet())
                entry.setCantBuy(ProfessionLevelNotEnought);
            break;
        case LimitCheckType::PlayerLevel:
            if (limit && !limit->IsMet()) entry.setCantBuy(PlayerLevelNotEnought);
            break;
        default:
            Log::Error("例外的等級限制：{}", goods.ShopTableData.LimitType);
    }
    // Tested whatever the level check has found, as `CountLimited` outranks both of its reasons.
    if (goods.HasLimitTimes && goods.AvailableBuyTimes == 0) entry.setCantBuy(CountLimited);
}

void CheckBuyResDataPack::CheckRoom(CheckBuyResData& entry) {
    const auto item = entry.resData().itemListData();
    if (!item || item->ItemMaxStack <= 0) return;
    const auto storage = static_cast<eItemType>(item->ItemDepositType);
    if (storage == eItemType::None) return;
    if (storage != eItemType::Warehouse && storage != eItemType::Backpack)
        return Log::Error("例外的存放空間：{}", item->ItemDepositType);
    // Added before the question, which thus covers this entry together with those before it. It
    // stays in the list even when there is no room, so later entries are measured with it too.
    allCostStorageItemCountDatas.push_back({*item, static_cast<std::uint32_t>(Capped(entry.itemCount()))});
    const std::int32_t why = ItemRoom::WhyNoRoom(allCostStorageItemCountDatas);
    if (why == ItemRoom::warehouseIsFull) entry.setCantBuy(WarehouseSlotNotEnought);
    if (why == ItemRoom::backpackIsFull) entry.setCantBuy(BackpackSlotNotEnought);
}

void CheckBuyResDataPack::CheckMoney(CheckBuyResData& entry) const {
    const ResType_ShopCurrency type = entry.currencyType();
    if (!IsAddedUp(type)) return Log::Error("例外的貨幣消耗類型：{}", static_cast<std::int32_t>(type));
    // The total doesn't hold this entry yet, so its price is added here. With 60 coins owned and
    // entries of 40 and 30, the first passes at 40 and the second fails at 70.
    const auto all = static_cast<std::uint32_t>(getTotalCurrencyPrice(type)) +
                     static_cast<std::uint32_t>(entry.costPrice());  // neither is above half of it
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.getB(type);
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(currency, all)) entry.setCantBuy(CurrencyNotEnought);
}

std::vector<CheckBuyResData> CheckBuyResDataPack::canBuyItems() const {
    std::vector<CheckBuyResData> found;
    std::ranges::copy_if(_allBuyItems, std::back_inserter(found), &CheckBuyResData::canBuy);
    return found;
}
std::vector<CheckBuyResData> CheckBuyResDataPack::cantBuyItems() const {
    std::vector<CheckBuyResData> found;
    std::ranges::remove_copy_if(_allBuyItems, std::back_inserter(found), &CheckBuyResData::canBuy);
    return found;
}

const CheckBuyResData* CheckBuyResDataPack::cantBuyItem_maxPriorityResult() const {
    const CheckBuyResData* most = nullptr;
    for (const CheckBuyResData& entry : _allBuyItems)  // of equal ones the last
        if (!entry.canBuy() && (!most || entry.checkResult() >= most->checkResult())) most = &entry;
    return most;
}

bool CheckBuyResDataPack::haveAnyItemCantBuyForever() const {
    return std::ranges::any_of(_allBuyItems, &CheckBuyResData::cantBuyForever);
}

bool CheckBuyResDataPack::canBuy() const {
    // A pack without an outcome yet, and one that ended in `NetErr`, still answer true.
    return _buyResult != BuyItemsResult::CantBuy;
}

std::string CheckBuyResDataPack::cantBuyMes() const {
    // A pack blocked by something that named nothing may hold no refused entry; then the general
    // text of an empty `CheckBuyResData` is used. The net error's text comes last and is empty
    // unless one was set.
    if (const CheckBuyResData* entry = cantBuyItem_maxPriorityResult()) return entry->cantBuyMes();
    if (_buyResult == BuyItemsResult::CantBuy) return CheckBuyResData().cantBuyMes();
    return _netErrMes;
}

std::int32_t CheckBuyResDataPack::getTotalCurrencyPrice(ResType_ShopCurrency currencyType) const {
    if (!IsAddedUp(currencyType)) {
        Log::Error("例外的貨幣消耗類型：{}", static_cast<std::int32_t>(currencyType));
        return 0;
    }
    std::int64_t total = 0;
    // Entries with `NoShopData` or worse are left out. Those refused for another reason still
    // count, so the total also shows what would be needed if money is all that is short.
    for (const CheckBuyResData& entry : _allBuyItems)
        if (entry.currencyType() == currencyType && entry.checkResult() < NoShopData)
            total += entry.costPrice();
    return Capped(total);
}

void CheckBuyResDataPack::setBuyResult(BuyItemsResult buyResult, std::string netErrMes) {
    if (buyResult == BuyItemsResult::None) return Log::Error("無法設定成 None 的購買結果");
    // Once there is an outcome, further calls are logged and change nothing, the message included.
    if (_buyResult != BuyItemsResult::None) return Log::Error("無法重複設定購買結果！");
    _buyResult = buyResult;
    if (buyResult != BuyItemsResult::NetErr) return;
    if (netErrMes.empty()) Log::Error("網路錯誤需要錯誤訊息！");
    _netErrMes = std::move(netErrMes);
}

void CheckBuyResDataPack::setCtrlResult(PlayerCtrlResult ctrlResult) {
    if (ctrlResult == PlayerCtrlResult::None) return Log::Error("無法設定成 None 的操作結果");
    // Unlike the buy result, this one may be replaced: the latest stays.
    _ctrlResult = ctrlResult;
}
