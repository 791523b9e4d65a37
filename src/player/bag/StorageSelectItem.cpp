/*
 * Shows the chosen item and offers either to use it or to sell some of it. The row and the owned
 * number are stored first, and the texts, buttons and price follow from them. Each change of the
 * number to sell, by button or by typing, is held between 1 and what the player owns. The main
 * button then uses the item, or asks before it sends the sale.
 */
#include "player/bag/StorageSelectItem.h"

#include <algorithm>

#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerRequests.h"
#include "player/bag/RentItem.h"
#include "player/items/ItemUse.h"
#include "player/items/PlayerStorage.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/UITreasureBoxTips.h"

COMPONENT(StorageSelectItem);

namespace {

std::uint16_t OwnedCount(const Itemlist& item) {
    return PlayerData::Of<PlayerItems>().GetSingleStorageItem(item.Pkey).Num;
}

std::int32_t SellPrice(const Itemlist& item) {
    return BuyItemUtility::GetItemSellPrice(item, Protocol::eCurrencyType::Coin);
}

}  // namespace

void StorageSelectItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ItemIcon, SellCoinObj, ItemName, ItemDesc, ItemCountText, BtnText, ItemSellPrice,
                BtnObj, TreasureInfoObj, SellItemObj, ItemSellCount, less, more);
    BIND_HANDLERS(bind, BtnClick_ItemProcess, BtnClick_AddSellCount, BtnClick_ReduceSellCount,
                  BtnClick_OpenTreasureBox, OnSellCountEntered, ShowPriceOfTyped);
}

void StorageSelectItem::UpdateItemUI(const Itemlist& row) {
    constexpr std::int32_t use = 1810308, sell = 1810309;
    _nowItemData = row;
    // The number must be known before `SetSellCount` below, which limits the sale by it.
    _nowItemCount = OwnedCount(row);
    ItemName->SetText(StringReader::GetString(row.ItemName));
    ItemDesc->SetText(StringReader::GetString(row.ItemDesc));
    ItemIcon->Reload(row.ItemIcon._String());
    ShowCount();
    BtnText->SetText(StringReader::GetString(IsUsable() ? use : sell));
    // An item that can neither be used nor has a price gets no button at all.
    const bool isSold = !IsUsable() && SellPrice(row) > 0;
    SellItemObj->SetActive(isSold);
    BtnObj->SetActive(IsUsable() || isSold);
    if (isSold) SetSellCount(1);
    const auto box = static_cast<std::int32_t>(Protocol::eTransformType::TreasureBox);
    TreasureInfoObj->SetActive(row.TransformType == box);
}

void StorageSelectItem::ShowCount() {
    constexpr std::int32_t owned = 1880039;
    ItemCountText->SetText(StringReader::GetString(owned, _nowItemCount));
}

bool StorageSelectItem::HandleUpdateCount() {
    const std::uint16_t count = OwnedCount(_nowItemData);
    // Returns before anything changes, so the old item stays on display until the caller chooses
    // another.
    if (count == 0) return false;
    _nowItemCount = count;
    ShowCount();
    // Only the price is refreshed while the player types; setting the number would overwrite the
    // text.
    if (ItemSellCount->IsTyping())
        ShowPriceOfTyped(ItemSellCount->Value());  // things may come meanwhile
    else if (!IsUsable())
        SetSellCount(1);
    // With stacks of 99, owning 150 gives true, while 198 fills two stacks and gives false. A
    // stack size of 0 is tested first, as the remainder would divide by zero.
    return _nowItemData.ItemMaxStack == 0 || count % _nowItemData.ItemMaxStack != 0;
}

// How many are sold

std::uint16_t StorageSelectItem::Possible(int count) const {
    // With 5 owned, 0 becomes 1 and 9 becomes 5. The inner `max` keeps the upper limit from
    // falling below the lower one, which `std::clamp` requires. Taking an `int` lets the buttons
    // pass one too few or too many without wrapping round.
    return static_cast<std::uint16_t>(std::clamp(count, 1, std::max<int>(_nowItemCount, 1)));
}

void StorageSelectItem::SetSellCount(int count) {
    _nowSellCount = Possible(count);
    ShowSellPrice(_nowSellCount);
    ItemSellCount->SetValueQuietly(std::to_string(_nowSellCount));
    // At 1 there is nothing to take away, and at the owned number nothing to add; with a single
    // item both buttons are off.
    less->SetUsable(_nowSellCount > 1);
    more->SetUsable(_nowSellCount < _nowItemCount);
}

void StorageSelectItem::ShowSellPrice(std::uint16_t count) {
    // Multiplied in 64 bits: a price of 100'000 for 50'000 items is 5'000'000'000, too much for
    // 32.
    ItemSellPrice->SetText(std::to_string(std::int64_t{SellPrice(_nowItemData)} * count));
}

/// While the player types, for the next tap may be on the button.
void StorageSelectItem::ShowPriceOfTyped(std::string text) {
    // Leaves `_nowSellCount` alone; text without a usable number shows the price of the last
    // accepted one.
    ShowSellPrice(Possible(NumberIn<std::uint16_t>(text).value_or(_nowSellCount)));
}

void StorageSelectItem::OnSellCountEntered(std::string text) {
    // Writes the accepted number back into the field: 12 typed with 5 owned turns into 5.
    SetSellCount(NumberIn<std::uint16_t>(text).value_or(_nowSellCount));
}

void StorageSelectItem::BtnClick_AddSellCount() {
    SetSellCount(_nowSellCount + 1);
}

void StorageSelectItem::BtnClick_ReduceSellCount() {
    SetSellCount(_nowSellCount - 1);
}

// The buttons

void StorageSelectItem::BtnClick_OpenTreasureBox() {
    UIManager::OpenUI<UITreasureBoxTips>(_nowItemData.Pkey);
}

void StorageSelectItem::BtnClick_ItemProcess() {
    if (IsUsable()) {
        // Checked at the tap, since the item may have become unusable while it was on display.
        const auto item = ItemUse::CheckItemValid(_nowItemData.Pkey);
        return item ? RentItem::Use(*item) : ItemUse::ShowCanNotUseMsg(_nowItemData);
    }
    // Another item may be chosen behind the question: what was asked about is sold.
    constexpr std::int32_t sellThis = 1900177;
    const auto sell = [key = _nowItemData.Pkey, count = _nowSellCount] {
        ZORProtocol::Request_Q_Item_Sell(key, count);
    };
    const std::string name = StringReader::GetString(_nowItemData.ItemName);
    UIConfirmBox::Show_YesNo({}, StringReader::GetString(sellThis, name, _nowSellCount), {this, sell});
}
