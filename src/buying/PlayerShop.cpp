/*
 * Builds the goods of each shop and keeps them current. At start every ShopInfo row gets an entry:
 * most shops are filled from the ShopList table at once, while a TimeShop stays empty until the
 * server's A_Information answer names its goods. Both ways join the shop row with its item row and
 * work out prices and limits in one shared step. A purchase lowers the remaining count in place,
 * whereas a new answer rebuilds the list, so pointers into it must not be kept.
 */
#include "buying/PlayerShop.h"

#include <algorithm>
#include <ranges>

#include "data/GameDataManager.h"
#include "data/resources/ItemPrices.h"
#include "data/resources/PlayerHas.h"
#include "data/rows/Prices.h"
#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/PlayerPart.h"
#include "player/progress/ProfessionManager.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"

PLAYER_PART(PlayerShop);

using Protocol::Outer::Shop::ePacketId;
using Protocol::Outer::Shop::ShopGood;
using Protocol::Outer::Shop::ShopInformation;

namespace {

// The column holds a key and then a number: type 1 with [0, 12] asks for player level 12. Fewer
// than two values give no limit at all, and the goods then fail both checks, not pass them.
std::optional<ShopGoodsLimit> LimitOf(std::int32_t type, const NArray& column) {
    const auto values = column.GetArray<std::int32_t>();
    if (!values || values->size() < 2) return std::nullopt;
    return ShopGoodsLimit{static_cast<LimitCheckType>(type), (*values)[0], (*values)[1]};
}

// Logs a missing row itself, so callers only have to skip those goods.
std::optional<ShopList> RowOf(std::int32_t goods) {
    const auto row = GameDataManager::GetData<ShopList>(goods, Key::Full, false);
    if (!row) Log::Error("no shop List Data PKey : {}", goods);
    return row;
}

/// Whether there is something to sell.
bool HasItem(const ShopList& row) {
    if (GameDataManager::GetData<Itemlist>(row.ItemId, Key::Full, false)) return true;
    Log::Error("請調整商店品項表的道具資料，此ID不存在!!! ItemID : {}", row.ItemId);
    return false;
}

void Response_A_Information(const ShopInformation& information) {
    // A refused answer leaves the goods as they were.
    if (SysPluginNet::CheckSuccess(information.ErrorId))
        PlayerData::Of<PlayerShop>().SetShopInformationServer(information);
}
const RegProtocol handlers[] = {{ePacketId::A_Information, &Response_A_Information}};

}  // namespace

bool ShopGoodsLimit::IsMet() const {
    switch (LimitType) {
        case LimitCheckType::PlayerLevel:
            // Compared as signed 64-bit numbers, so a LimitNum of -1 stays below level 0 and
            // doesn't turn into a huge unsigned value.
            return std::int64_t{PlayerHas(Owned::Level, 0)} >= LimitNum;
        case LimitCheckType::Profession: {
            const auto profession = ProfessionManager::GetData(LimitPKey);
            // A profession without data fails even a LimitNum of 0.
            return profession && std::int64_t{profession->Level} >= LimitNum;
        }
        default:
            return false;
    }
}

// Goods

NewShopGoods::NewShopGoods(const ShopList& row) {
    SetData(row, Prices::PercentOf(row));
}

// Only goods from the server are counted. HasLimitTimes tells a count that has run down to 0 from
// goods that have no count.
NewShopGoods::NewShopGoods(const ShopGood& good, const ShopList& row)
    : HasLimitTimes(true), AvailableBuyTimes(good.AvailableBuyTimes) {
    SetData(row, good.DiscountValue);
}

void NewShopGoods::SetData(const ShopList& row, std::uint32_t DiscountValue) {
    ShopListPKey = row.Pkey;
    ShopTableData = row;
    // The prices below are worked out from this item row, and the discount from the original
    // price, so the order of these steps matters.
    ItemTableData = GameDataManager::GetData<Itemlist>(row.ItemId, Key::Full).value_or(Itemlist());
    const auto currency = static_cast<Protocol::eCurrencyType>(row.MoneyType);
    DiscountPercent = DiscountValue;
    OriginalPrice = Prices::OfStack(BuyItemUtility::GetItemBuyPrice(ItemTableData, currency), row.ItemStack);
    DiscountPrice = Prices::Discounted(OriginalPrice, DiscountPercent);
    ShowGoodsLimit = LimitOf(row.OnsaleType, row.OnsaleMin);
    BuyGoodsLimit = LimitOf(row.LimitType, row.LimitValue);
}

// A shop

NewShopInfo::NewShopInfo(std::int32_t shopInfoPKey) {
    const auto row = GameDataManager::GetData<ShopInfo>(shopInfoPKey, Key::Full);
    // Without a row ShopInfoPKey stays 0, and both methods that fill the shop then leave it empty.
    if (!row) return;
    ShopInfoPKey = shopInfoPKey;
    ShopInfoData = *row;
    NeedGetServerData = static_cast<ShopType>(row->ShopType) == ShopType::TimeShop;
}

// Returns copies, which stay valid when the shop is filled again but don't follow later changes of
// the count.
std::vector<NewShopGoods> NewShopInfo::GetCanShowGoods() const {
    std::vector<NewShopGoods> shown;
    std::ranges::copy_if(ShopGoods, std::back_inserter(shown), &NewShopGoods::checkCanShow);
    return shown;
}

// The pointer leads into ShopGoods and dangles once the shop is filled again. Null means that the
// goods aren't in this shop.
const NewShopGoods* NewShopInfo::Find(std::int32_t shopListPKey) const {
    const auto found = std::ranges::find(ShopGoods, shopListPKey, &NewShopGoods::ShopListPKey);
    return found == ShopGoods.end() ? nullptr : &*found;
}

void NewShopInfo::SettingNewShopInfoUseTable() {
    ShopGoods.clear();
    if (ShopInfoPKey < 1) return;
    GameDataManager::LoopTable<ShopList>([this](const ShopList& row) {
        // Goods whose item doesn't exist are left out here, before the constructor would fall back
        // to an empty item row.
        if (row.ShopId == ShopInfoPKey && HasItem(row)) ShopGoods.emplace_back(row);
    });
}

// Replaces the whole list, so it needs all goods of this shop in one call. Goods with a missing
// row or item are dropped one by one, and the others keep the server's order.
void NewShopInfo::UpdateNewShopInfoForServer(std::span<const ShopGood> goods, std::uint64_t refreshTime) {
    ShopGoods.clear();
    if (ShopInfoPKey < 1) return;
    for (const ShopGood& good : goods)
        if (const auto row = RowOf(good.PKeyShop); row && HasItem(*row)) ShopGoods.emplace_back(good, *row);
    RefreshTimeMilliSeconds = refreshTime;
}

// All shops

void PlayerShop::Init() {
    GameDataManager::LoopTable<ShopInfo>([this](const ShopInfo& row) {
        ShopInfos.push_back(row);
        InitShopInfo(row.Pkey, static_cast<ShopType>(row.ShopType));
    });
    // Shops with the same ShopQueue keep their table order.
    std::ranges::stable_sort(ShopInfos, {}, &ShopInfo::ShopQueue);
}

void PlayerShop::InitShopInfo(std::int32_t shopInfoPkey, ShopType shopType) {
    // An entry that exists already is left alone, along with its goods.
    const auto [shop, isNew] = _map_shopInfoPkey_shopInfoData.try_emplace(shopInfoPkey, shopInfoPkey);
    if (isNew && shopType != ShopType::TimeShop) shop->second.SettingNewShopInfoUseTable();
}

// One answer can mix the goods of several shops, so they are grouped first: goods of shops 7, 9, 7
// become two goods for 7 and one for 9. Updating good by good would clear shop 7 twice and keep
// only its last one. A shop that isn't in the answer keeps its goods.
void PlayerShop::SetShopInformationServer(const ShopInformation& information) {
    std::vector<std::pair<std::int32_t, std::vector<ShopGood>>> shops;  // as they come first
    for (const ShopGood& good : information.ShopGoods) {
        const auto row = RowOf(good.PKeyShop);
        if (!row) continue;
        auto shop = std::ranges::find(shops, row->ShopId, [](const auto& known) { return known.first; });
        // The insertion may move the vector's contents, so the iterator is taken anew from its
        // result.
        if (shop == shops.end()) shop = shops.insert(shop, {row->ShopId, {}});
        shop->second.push_back(good);
    }
    for (const auto& [key, goods] : shops) {
        _map_shopInfoPkey_shopInfoData.try_emplace(key, key).first->second.UpdateNewShopInfoForServer(
            goods, information.RefreshTimeMilliSeconds);
        // Raised after the update, so that listeners find the new goods.
        ZOREvent::Raise(OnShopInfoUpdated{key});
    }
}

const NewShopInfo* PlayerShop::GetShopInfo(std::int32_t shopInfoPkey) const {
    // The map holds full keys, so a number small enough to be a row id is completed first.
    const std::int32_t key =
        shopInfoPkey < TableName::rowsPerTable ? TableTool<ShopInfo>::MakeFullID(shopInfoPkey) : shopInfoPkey;
    const auto found = _map_shopInfoPkey_shopInfoData.find(key);
    if (found != _map_shopInfoPkey_shopInfoData.end()) return &found->second;
    Log::Error("要求取得不存在的商店資料：{}", key);
    return nullptr;
}

std::int32_t PlayerShop::GetShopIndex(std::int32_t shopID) const {
    const auto found = std::ranges::find(ShopInfos, shopID, &ShopInfo::Pkey);
    return found == ShopInfos.end() ? 0 : static_cast<std::int32_t>(found - ShopInfos.begin());
}

bool PlayerShop::CheckShopNeedUpdate(std::int32_t shopId) const {
    const auto found = _map_shopInfoPkey_shopInfoData.find(shopId);
    if (found == _map_shopInfoPkey_shopInfoData.end() || !found->second.NeedGetServerData) return true;
    // RefreshTimeMilliSeconds starts at 0, so a TimeShop that was never filled is due at once. The
    // time only matters for shops whose goods the server chooses; other keys give true above.
    return TimeComponent::GetServerTime() >= found->second.RefreshTimeMilliSeconds;
}

void PlayerShop::BuyGoodSuccess(std::int32_t PKeyGoods, std::uint32_t BuyNum) {
    const auto row = RowOf(PKeyGoods);
    if (!row) return;
    const auto shopRow = GameDataManager::GetData<ShopInfo>(row->ShopId, Key::Full, false);
    if (!shopRow) return Log::Error("no shop Info Data PKey : {}", row->ShopId);
    bool isMagicShop = false;
    const auto shop = _map_shopInfoPkey_shopInfoData.find(row->ShopId);
    if (static_cast<ShopType>(shopRow->ShopType) == ShopType::TimeShop &&
        shop != _map_shopInfoPkey_shopInfoData.end()) {
        auto& goods = shop->second.ShopGoods;
        if (const auto good = std::ranges::find(goods, PKeyGoods, &NewShopGoods::ShopListPKey);
            good != goods.end()) {
            // Takes off no more than is left, because the count is unsigned: with 3 left and 5
            // bought it ends at 0 and doesn't wrap around.
            good->AvailableBuyTimes -= std::min(good->AvailableBuyTimes, BuyNum);
            isMagicShop = true;
        }
    }
    // Sent for goods of any shop with valid rows, after the count has changed. The flag is true
    // only if the goods were found in a TimeShop.
    ZOREvent::Raise(OnBuyGoodSucceeded{PKeyGoods, isMagicShop});
}

// Response_A_Information takes the answer.
void ZORProtocol::Request_Q_Information() {
    Send(ePacketId::Q_Information);
}
