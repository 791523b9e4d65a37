/*
 * Answers questions about an amount from two things it holds: its kind and the key of an item.
 * Names, icons and storage come from the item's row, which is looked up anew on each call, and the
 * player's stock comes from PlayerHas. Amounts of money carry an item key too, so checks of the
 * kind come first wherever the item's row would mislead. MargeSameData works on a whole list and
 * changes it in place.
 */
#include "data/resources/ResData.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <unordered_map>

#include "common/enums/EnumUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/rows/ItemsRows.h"
#include "native/Read.h"
#include "protocol/records/PlayerRecords.h"

namespace {

/// The kinds of resources as the log names them.
std::string_view KindName(const ResData& data) {
    // Cash needs its own case: it is a shop currency as well, so the default would name it
    // ResStuff_Currency.
    switch (data.resType()) {
        case ResType::None:
            return "Null";
        case ResType::Cash:
            return "ResStuff_Cash";
        case ResType::Item:
            return "ResStuff_Item";
        case ResType::ItemTreasurebox:
            return "ResStuff_ItemTreasurebox";
        default:
            return data.isResType_shopCurrency() ? "ResStuff_Currency" : "ResStuff_Other";
    }
}

}  // namespace

bool ResData::isResType_item() const {
    return _resType == ResType::Item || _resType == ResType::ItemTreasurebox;
}

bool ResData::isResType_shopCurrency() const {
    // The partial enums share their numbers with ResType, so a kind belongs to a part when its
    // number is defined there.
    return EnumUtility::IsDefined<ResType_ShopCurrency>(static_cast<std::int32_t>(_resType), false);
}

bool ResData::isResType_other() const {
    return EnumUtility::IsDefined<ResType_Other>(static_cast<std::int32_t>(_resType), false);
}

std::optional<Itemlist> ResData::itemListData() const {
    return GameDataManager::GetData<Itemlist>(_itemListPKey, Key::Full);
}

std::string ResData::iconPath() const {
    const auto item = itemListData();
    return item ? item->ItemIcon._String() : "";
}

std::string ResData::displayName() const {
    const auto item = itemListData();
    return item ? StringReader::GetString(item->ItemName) : "";
}

Protocol::eItemType ResData::spaceType() const {
    using Protocol::eItemType;
    // Money has an item row too, and without this check it would report the deposit type of that
    // row.
    if (!isResType_item()) return eItemType::None;
    const auto item = itemListData();
    return item ? EnumUtility::ToEnum(item->ItemDepositType, eItemType::None, true) : eItemType::None;
}

bool ResData::canPutInBackpackOrWarehouse() const {
    const auto item = itemListData();
    return item && item->ItemMaxStack > 0;
}

bool ResData::canBuyOnShop() const {
    return isResType_item() || (isResType_shopCurrency() && _resType != ResType::Cash);
}

std::uint32_t ResData::playerOwneCount() const {
    if (isResType_item()) return PlayerHas(Owned::Item, _itemListPKey);
    // Covers just the currencies paired in the switch. DailyActive is a currency for PlayerHas but
    // has no pair there, so it gets its own case below.
    if (const auto currency = Switch_ResType_eCurrencyType.tryGetB(_resType, false))
        return PlayerHas(Owned::Currency, static_cast<std::int32_t>(*currency));
    switch (_resType) {
        case ResType::ActionPoint:
            return PlayerHas(Owned::ActionPt, 0);
        case ResType::PlayerExp:
            return PlayerHas(Owned::Exp, 0);
        case ResType::DailyActive:
            return PlayerHas(Owned::Currency,
                             static_cast<std::int32_t>(Protocol::eCurrencyType::DailyActive));
        case ResType::GuildFunds:
            Log::Error("例外的遊戲貨幣類型：{}", TextOf(_resType));
            return 0;
        case ResType::GuildContribution:
            Log::Error("待取得玩家公會貢獻值資料");
            return 0;
        default:
            Log::Error("例外的類型：{}", TextOf(_resType));
            return 0;
    }
}

ItemData ResData::playerItemData() const {
    if (!isResType_item()) return {};
    // The count is cut to 16 bits, so it is capped first. A stock of 70000 becomes 65535; without
    // the cap it would wrap to 4464, and 65536 would wrap to 0 and make playerOwneItem say that
    // there is none.
    constexpr std::uint32_t most = std::numeric_limits<std::uint16_t>::max();
    return {_itemListPKey, static_cast<std::uint16_t>(std::min(playerOwneCount(), most))};
}

bool ResData::playerOwneItem() const {
    // Goes through playerItemData, so it is false for money and experience, however much the
    // player has.
    return playerItemData().Num != 0;
}

std::vector<ResData> ResData::displayRewardItems() const {
    if (_resType != ResType::ItemTreasurebox) return {};
    const auto item = itemListData();
    if (!item) return {};
    // In the row of a box, Variable01 holds the key of its TreasureboxList row.
    const auto box = GameDataManager::TryGetData<TreasureboxList>(item->Variable01);
    if (!box) {
        Log::Error("寶箱道具設定的寶箱表資料 PKey 找不到資料！ItemList：{} => {}", item->Pkey,
                   item->Variable01);
        return {};
    }
    std::vector<ResData> contents;
    const auto tips = ListOf<std::int32_t>(box->RewardTips);
    // The tips are a flat list of item key and count in turn: four numbers k1, 2, k2, 5 give k1 x2
    // and k2 x5. The bound on i + 1 skips a last key without a count, and items that the tables
    // don't know are left out.
    for (std::size_t i = 0; i + 1 < tips.size(); i += 2)
        if (const ResData content = NewItem(tips[i], tips[i + 1], false)) contents.push_back(content);
    return contents;
}

std::string ResData::ToString() const {
    return fmt::format("{{ResData:{} x{}, {}:{}}}", TextOf(_resType), count, KindName(*this),
                       getDebugString());
}

std::string ResData::getDebugString() const {
    if (isResType_item()) return std::to_string(_itemListPKey);
    return *this ? TextOf(_resType) : "Null";
}

void ResData::MargeSameData(std::vector<ResData>& resDatas) {
    // Points into resDatas, so the vector must not grow or shrink until the loop is done.
    std::unordered_map<std::int32_t, ResData*> kept;
    // Going backwards makes the last entry of each item the one that is kept. From A x2, B x1, A
    // x3 comes B x1, A x5.
    for (ResData& data : std::views::reverse(resDatas)) {
        if (!data) continue;
        // Without an item key there is nothing to compare by, so such an entry stays in the list
        // as it is.
        if (data._itemListPKey < 1) {
            Log::Warning("無法檢查是否為相同物件的物品：{}", data.ToString());
            continue;
        }
        // emplace leaves an existing entry alone, so place leads to the kept amount if this item
        // was met before.
        const auto [place, isFirst] = kept.emplace(data._itemListPKey, &data);
        if (isFirst) continue;
        place->second->count += data.count;
        // Only blanked here, which makes it false; erasing it now would move the elements under
        // the loop and the pointers in kept. The erase_if below removes it, along with entries
        // that named nothing from the start.
        data = ResData();
    }
    std::erase_if(resDatas, [](const ResData& data) { return !data; });
}
