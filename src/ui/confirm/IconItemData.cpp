/*
 * Builds the descriptions of icons and tips that confirm pages show. Most icon makers look up a
 * table row through FromRow, take the picture from it and attach a tip; a missing row gives an
 * empty icon instead of a failure. The cost variants also read what the player owns. A finished
 * TipData later writes itself into a TipOperate through UpdateTip, which picks the call by tip
 * type.
 */
#include "ui/confirm/IconItemData.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/ResData.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "protocol/enums/PlayerEnums.h"
#include "ui/confirm/Mes.h"
#include "ui/tips/TipOperate.h"

namespace ConfirmBoxUI {

namespace {

/// Makes the icon of a row; an empty one when there is no row.
template <class Row, class Make>
IconItemData FromRow(std::int32_t pkey, Make make) {
    // The row is tested here, so the makers passed in can use it without a check of their own.
    const auto row = GameDataManager::GetData<Row>(pkey, Key::Any, false);
    return row ? make(*row) : IconItemData();
}

std::uint32_t MoneyOf(Protocol::eCurrencyType type) {
    return PlayerHas(Owned::Currency, static_cast<std::int32_t>(type));
}

std::string Amount(std::uint32_t number, std::string_view color) {
    const std::string written = StringReader::GetCurrencyString(number);
    // An empty color leaves the number plain; otherwise it is wrapped in a color tag for the text
    // to draw.
    return color.empty() ? written : StringHelper::Format("<color={0}>{1}</color>", color, written);
}

}  // namespace

// Tips

TipData TipData::Create_TextOnly(std::string tipTitle, std::string tipContent) {
    return {TipType::Text, std::move(tipTitle), std::move(tipContent)};
}
TipData TipData::Create_OnlyTitle(std::string title) {
    return {TipType::Text_OnlyTitle, std::move(title)};
}
TipData TipData::Create_OnlyContent(std::string content) {
    return {TipType::Text_OnlyContent, "", std::move(content)};
}
TipData TipData::Create_Item(std::int32_t itemPKey) {
    // The last field holds an item key here and a reward key in Create_Reward; only the type tells
    // which.
    return {TipType::Text_ItemPKey, "", "", itemPKey};
}
TipData TipData::Create_Reward(std::int32_t rewardPKey) {
    return {TipType::Reward, "", "", rewardPKey};
}
TipData TipData::Create_Reward(const Reward& reward) {
    // Shows the tip of the item that the reward gives, while the overload with a key makes a tip
    // of type Reward.
    return Create_Item(reward.GetRewardId());
}

void TipData::UpdateTip(TipOperate& tipOperate) const {
    // The three text types share one call, with the unused title or content left empty. The last
    // two cases only log and leave the tip as it was.
    switch (tipType) {
        case TipType::Text_ItemPKey:
            return tipOperate.UpdateTipItemData(tipType, tipRewardOrItemPkey);
        case TipType::Text:
        case TipType::Text_OnlyTitle:
        case TipType::Text_OnlyContent:
            return tipOperate.UpdateTipData(tipType, tipTitle, tipContent);
        case TipType::Reward:
            return tipOperate.UpdateTipRewardData(tipType, tipRewardOrItemPkey, "");
        case TipType::None:
            return Log::Error("例外的 Tip 類型：None");
        case TipType::Text_ItemHasCount:
            return Log::Error("例外的 Tip 類型：Text_ItemHasCount");
    }
}

// Icons

IconItemData IconItemData::Create(std::string iconName, std::string text, std::optional<TipData> tipData) {
    return {std::move(iconName), std::move(text), std::move(tipData)};
}

IconItemData IconItemData::Create_Item(std::int32_t itemListPKey, std::string text) {
    // The text can be moved out of the capture because FromRow calls the maker at most once.
    return FromRow<Itemlist>(itemListPKey,
                             [&](const Itemlist& item) { return Create_Item(item, std::move(text)); });
}
IconItemData IconItemData::Create_Item(const Itemlist& itemData, std::string text) {
    return {itemData.ItemIcon._String(), std::move(text), TipData::Create_Item(itemData.Pkey)};
}

IconItemData IconItemData::CreateItem(const ResData& resData, const std::string& colorStr) {
    // The count must not be negative: the cast would turn -1 into 4294967295.
    return Create_Item(resData.itemListPKey(), Amount(static_cast<std::uint32_t>(resData.count), colorStr));
}

std::vector<IconItemData> IconItemData::Create_ResDatas(const std::vector<ResData>& resDatas) {
    std::vector<IconItemData> icons;
    // Keeps the order and the length of the list, as an item without a row still adds an empty
    // icon.
    for (const ResData& resData : resDatas)
        icons.push_back(CreateItem(resData, ""));
    return icons;
}

IconItemData IconItemData::Create_Biology(std::int32_t biologyPKey) {
    return FromRow<BiologyList>(biologyPKey, [](const BiologyList& row) {
        return Create(row.BiologyIcon._String(), "",
                      TipData::Create_TextOnly(StringReader::GetString(row.BiologyNameId),
                                               StringReader::GetString(row.BiologyDescription)));
    });
}

IconItemData IconItemData::Create_Avatar(std::int32_t avatarListPKey) {
    return FromRow<AvatarList>(avatarListPKey, [](const AvatarList& row) {
        // The tip has the type with title and content, though the content is empty.
        return Create(row.AvatarIcon._String(), "",
                      TipData::Create_TextOnly(StringReader::GetString(row.AvatarNameId), ""));
    });
}

IconItemData IconItemData::Create_Diamond(std::int32_t diamondNum) {
    // Written as plain digits, without the currency format that Amount uses.
    return Create_Item(Reward::DIAMOND_ITEM_PKEY, std::to_string(diamondNum));
}

IconItemData IconItemData::Create_Addressable(std::int32_t addressableLoadingPKey) {
    return FromRow<AddressableLoading>(addressableLoadingPKey,
                                       [](const AddressableLoading& row) { return Create_Addressable(row); });
}
IconItemData IconItemData::Create_Addressable(const AddressableLoading& addressableLoadingData) {
    // Having no tip data makes IconItem switch its tip off.
    return {addressableLoadingData.LoadPath._String(), "", std::nullopt};
}

// Costs

IconItemData IconItemData::Create_Cost(std::string iconName, std::uint32_t playerHaveNum,
                                       std::uint32_t costCount, std::optional<TipData> tipData) {
    // The text holds both numbers, what the player has and what is needed, unlike Create_CostCoin.
    return {std::move(iconName), StringReader::GetOwnedOfNeeded(playerHaveNum, costCount),
            std::move(tipData)};
}

IconItemData IconItemData::Create_CostDiamond(std::uint32_t costCount) {
    return FromRow<Itemlist>(Reward::DIAMOND_ITEM_PKEY, [&](const Itemlist& item) {
        // Icon and tip come from the item row, but the amount owned is read from the Cash
        // currency, not from the items.
        return Create_Cost(item.ItemIcon._String(), MoneyOf(Protocol::eCurrencyType::Cash), costCount,
                           TipData::Create_Item(item.Pkey));
    });
}

IconItemData IconItemData::Create_CostItem(std::int32_t itemListPKey, std::uint32_t costCount) {
    return FromRow<Itemlist>(itemListPKey,
                             [&](const Itemlist& item) { return Create_CostItem(item, costCount); });
}
IconItemData IconItemData::Create_CostItem(const Itemlist& itemData, std::uint32_t costCount) {
    // Counts by the key of the row itself, not by the one the caller passed for the lookup.
    return Create_Cost(itemData.ItemIcon._String(), PlayerHas(Owned::Item, itemData.Pkey), costCount,
                       TipData::Create_Item(itemData.Pkey));
}

IconItemData IconItemData::Create_CostCoin(std::uint32_t costCount) {
    // Only a real shortage turns the cost red: 50 coins against 80 do, exactly 80 don't. The
    // amount owned isn't shown.
    const bool isShort = MoneyOf(Protocol::eCurrencyType::Coin) < costCount;
    return Create_Item(Reward::COIN_ITEM_PKEY, Amount(costCount, isShort ? "red" : ""));
}

}  // namespace ConfirmBoxUI
