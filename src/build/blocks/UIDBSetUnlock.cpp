/*
 * Shows the price of the next slot of the player's farm and asks to open the slot that has the
 * focus. Shown picks the price row once and ShowPrice draws it against what the player owns; Renew
 * repeats only the drawing. BtnClick_OK checks focus, level, coins and items in this order, and
 * Ask sends the request at the end. Open is the way in from the world and puts the editor's focus
 * on the slot under the player.
 */
#include "build/blocks/UIDBSetUnlock.h"

#include <algorithm>

#include "build/blocks/BlockIcons.h"
#include "build/blocks/UIDomainblockGridItem.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/RowGroups.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIGray.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"

COMPONENT(UIDBSetUnlock);

void UIDBSetUnlock::Bind(Binder& bind) {
    BIND_FIELDS(bind, _materialIcon, _materialCount, _level, _ok);
    BIND_HANDLERS(bind, BtnClick_OK, BtnClick_Cancel);
}

// The way here

void UIDBSetUnlock::Open() {
    // Read before the editor opens and kept by value for the callback. An editor already on screen
    // gets the focus at once; otherwise the callback is added before OpenUI, so that it is there
    // when the editor becomes enabled.
    const int index = GetCurDBIndex();
    if (index < 0) return;
    const UIDomainblockSetNew* editor = UIDomainblockSetNew::Instance();
    if (editor && editor->isShow()) return UIDomainblockSetNew::SetFocusIndex(index);
    UIDomainblockSetNew::_OnEnableEvent().Add(
        {DBSetManager::_instance(), [index] { UIDomainblockSetNew::SetFocusIndex(index); }});
    UIManager::OpenUI<UIDomainblockSetNew>();
}

int UIDBSetUnlock::GetCurDBIndex() {
    const DomainBlock* block = Domain::GetCurDomain() ? Domain::GetCurDomainBlock() : nullptr;
    return block ? block->blockIndex : -1;
}

// Counts the entries that aren't 0 and adds one, as row ids start at 1. For {1, 1, 0, 0} this is 4
// - 2 + 1 = 3. With every slot open the result is one past the last, and Shown then depends on
// whether a row exists for it.
std::int32_t UIDBSetUnlock::GetNextDomainSpacePkey() {
    Domain* farm = Domain::GetMyDomain();
    const auto open = farm ? Domain::GetLicenceC::Ask(farm).GetArray<std::uint8_t>() : std::nullopt;
    if (!open) return 0;
    return static_cast<std::int32_t>(open->size() - static_cast<std::size_t>(std::ranges::count(*open, 0)) +
                                     1);
}

// What it costs

void UIDBSetUnlock::Created() {
    // Pictures have to be touchable for their tips to open. SetMaterial fetches the TipOperate
    // added here without testing for null, so this must have run before any price is drawn.
    for (const auto& icon : _materialIcon) {
        icon->touchable = true;
        icon->object->GetOrAdd<TipOperate>();
    }
}

void UIDBSetUnlock::Shown() {
    // Emptied first, so that the price of an earlier visit doesn't stay when there is no next row.
    // Without a row the button isn't usable and the cells are blank.
    _data.reset();
    if (const std::int32_t next = GetNextDomainSpacePkey(); next != 0)
        _data = GameDataManager::GetData<DomainBlockSpaceUnlock>(next, Key::Row);
    _ok->SetUsable(_data.has_value());
    ShowPrice();
}

/// The price stays: while the answer is on its way, the next place may have another.
void UIDBSetUnlock::Renew() {
    if (object->IsShown()) ShowPrice();
}

// Fills the cells from the front: coins if any, then items, leaving out keys of 0, so there are no
// gaps. A price of coins and one item takes cells 0 and 1, and the loop at the end hides 2 and 3.
void UIDBSetUnlock::ShowPrice() {
    std::size_t slot = 0;
    if (_data && _data->Coin != 0) SetMaterial(slot++, -1, _data->Coin);
    if (_data) {
        const auto items = ItemsOf(*_data);
        for (std::size_t i = 0; i < 3; ++i)  // there is no place for a fourth
            if (items[i].pkey != 0) SetMaterial(slot++, items[i].pkey, items[i].count);
    }
    for (; slot < 4; ++slot)
        SetMaterial(slot, 0, 0);
    constexpr std::int32_t levelTooLow = 1800046, level = 1800024;
    const std::int32_t own = OwnLevel();
    _level->SetText(_data ? StringReader::GetString(own < _data->Level ? levelTooLow : level, _data->Level)
                          : "");
    auto* button = _ok->object->Get<Graphic>();  // grey, it still tells what is missing
    UIGray::SetUIGray(button, true, _data && (own < _data->Level || !CanPay(*_data)));
}

// An item key of 0 is an empty place in the price and counts as paid.
bool UIDBSetUnlock::CanPay(const DomainBlockSpaceUnlock& price) {
    return PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Coin, price.Coin) &&
           std::ranges::all_of(ItemsOf(price), [](const ItemCount& item) {
               return item.pkey == 0 || std::int64_t{Reward::GetPlayerHaveNum(item.pkey)} >= item.count;
           });
}

void UIDBSetUnlock::SetMaterial(std::size_t index, std::int32_t key, std::int32_t count) {
    // ShowPrice asks for four cells whatever the layout has, so an index beyond the shorter of the
    // two lists is ignored.
    if (index >= std::min(_materialIcon.size(), _materialCount.size())) return;
    Picture& icon = *_materialIcon[index];
    // The parent is switched, not the icon, so that everything under it goes along.
    icon.object->Parent()->SetActive(key != 0);
    if (key == 0) return;
    SetupItemIcon(key, icon);
    const bool isCoins = key == -1;
    const auto owned = isCoins ? static_cast<std::int32_t>(PlayerData::Of<PlayerMoney>().currency.Coin)
                               : PlayerData::Of<PlayerItems>().GetSingleStorageItem(key).Num;
    constexpr std::int32_t coins = 1000003;
    auto* tip = icon.object->Get<TipOperate>();
    isCoins ? tip->UpdateTipData(TipType::Text_OnlyTitle, StringReader::GetString(coins), "")
            : tip->UpdateTipItemData(TipType::Text_ItemPKey, key);
    _materialCount[index]->SetText(StringReader::GetOwnedOfNeeded(owned, count));
}

// Opening it

void UIDBSetUnlock::BtnClick_OK() {
    constexpr std::int32_t levelTooLow = 1900114;
    const UIDomainblockGridItem* focus = UIDomainblockSetNew::_FocusGridItem();
    // Without a price or a fitting focus the tap ends silently. From here on each obstacle is told
    // to the player, the level first, because no purchase helps against it.
    if (!_data || !focus || focus->_Index < 0 || !UIDomainblockSetNew::CheckLockedPkey(focus->_Pkey) ||
        !UIDomainblockSetNew::CheckSpaceOpen(focus->_Index))
        return;
    if (OwnLevel() < _data->Level) return UIPromptMessage::CenterMsg(levelTooLow);
    // The slot's number is copied into the callback: the focus may have moved by the time the item
    // check calls back.
    if (PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Coin, _data->Coin))
        return CheckItemCostUtility::Check(ItemsOf(*_data), true, true,
                                           {this, [this, slot = focus->_Index] { Ask(slot); }});
    BuyItemUtility::CurrencyNotEnoughShowMsg(
        {ConfirmBoxUI::IconItemData::Create_CostCoin(static_cast<std::uint32_t>(_data->Coin))},
        ResType_ShopCurrency::Coin, {}, {this, [](PlayerCtrlResult result) {
                                             // On the way to the shop the focus is dropped; any
                                             // other result leaves it on the slot.
                                             if (result == PlayerCtrlResult::ShowShopUI)
                                                 UIDomainblockSetNew::SetFocusIndex(-1);
                                         }});
}

// The lock belongs to this very request and begins right after it is sent.
void UIDBSetUnlock::Ask(int slot) {
    DBSetManager::Q_DomainBlockUnlock::Do(DBSetManager::_instance(), slot);
    AnswerLock<DBSetManager::Q_DomainBlockUnlock>::Begin();
}

void UIDBSetUnlock::BtnClick_Cancel() {
    UIDomainblockSetNew::SetFocusIndex(-1);
}
