/*
 * Builds the two pick lists of the fishing panel, one for rods and one for lures, and passes the
 * player's choice to FishingManager. A list clones its sample row for each key that Keys()
 * returns, and SetPkey fills the row from the game tables. The tick in a row is the only record of
 * the choice: GetSelectedPkey searches the rows for it, so whatever rebuilds the rows has to put
 * it back. Submitting calls the subclass's Choose and then returns to UIFishingSet, while leaving
 * does only the latter. Game events rebuild an open list through Renew.
 */
#include "farm/fishing/UIFishingItemList.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/FishingSpot.h"
#include "farm/fishing/UIFishingSet.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/items/PlayerStorage.h"
#include "player/unlock/UnlockService.h"
#include "protocol/enums/PlayerEnums.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIUnlockConfirm.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIFishingItem_Lure);
COMPONENT(UIFishingItem_Rod);
COMPONENT(UIFishingRod);
COMPONENT(UIFishingLure);

// One of them

void UIFishingItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _toggle, _focus, _icon, _tip);
}

// A row without a toggle counts as not chosen.
bool UIFishingItem::CheckSelected() const {
    return _toggle && _toggle->Value();
}
void UIFishingItem::SetSelected() {
    _toggle->SetValue(true);
}

// Marks the row and ticks it in one go. The tick is set quietly because it only reflects the
// present state and isn't a tap by the player.
void UIFishingItem::ShowUse(bool isInUse) {
    _focus->SetActive(isInUse);
    _toggle->SetValueQuietly(isInUse);
}

void UIFishingItem_Lure::Bind(Binder& bind) {
    UIFishingItem::Bind(bind);
    BIND_FIELDS(bind, _quantity);
}

// The key is stored before the lookup, so GetPkey answers even when the item has no table row. In
// that case the row keeps the looks of the sample it was cloned from.
void UIFishingItem_Lure::SetPkey(std::int32_t pkey) {
    UIFishingItem::SetPkey(pkey);
    const auto item = GameDataManager::GetData<Itemlist>(pkey, Key::Full);
    if (!item) return;
    _icon->Reload(item->ItemIcon._String());
    _quantity->SetText(std::to_string(FishingManager::CountOf(pkey)));
    _tip->UpdateTipItemData(TipType::Text_ItemPKey, pkey);
    ShowUse(FishingManager::Lure() == pkey);
}

void UIFishingItem_Rod::Bind(Binder& bind) {
    UIFishingItem::Bind(bind);
    BIND_FIELDS(bind, _recommand, _lock, _unlock, _reqLevel, _button);
    BIND_HANDLERS(bind, BtnClick_Unlock);
}

// Fills the row and works out which of three states the rod is in: out of reach, ready to unlock,
// or unlocked. It is also called again from the unlock dialog to redraw a single row, so it has to
// set every mark both ways and not just switch things on.
void UIFishingItem_Rod::SetPkey(std::int32_t pkey) {
    UIFishingItem::SetPkey(pkey);
    const auto rod = GameDataManager::GetData<FishingRod>(pkey, Key::Any);
    if (!rod) return;
    // Rods are compared by HalfKey, so two keys that differ only in the rest count as the same
    // rod. Zero stands for no rod and is ruled out first.
    const auto isThisRod = [&](std::int32_t key) {
        return key != 0 && GameDataManager::HalfKey(key) == GameDataManager::HalfKey(pkey);
    };
    _icon->Reload(rod->RodIcon._String());
    _recommand->SetActive(isThisRod(FishingSpot::Here().rodKey));
    _tip->UpdateTipData(TipType::Text, StringReader::GetString(rod->RodName),
                        StringReader::GetString(rod->RodDes));

    // With RequireLevel 10, a player of level 7 gets _lock and a dead button; at level 10 _lock
    // gives way to _unlock and the button works. Once the rod is unlocked both marks are off. A
    // rod whose UnlockResourse is 0 needs no unlocking, and one whose step has no table row counts
    // as below the level.
    const auto step = GameDataManager::GetData<UnlockResourseList>(rod->UnlockResourse, Key::Any, false);
    const bool levelOk = step && OwnLevel() >= step->RequireLevel;
    const bool isUnlocked = rod->UnlockResourse == 0 || UnlockService::IsUnlock(rod->UnlockResourse);
    _lock->SetActive(!levelOk && !isUnlocked);
    _unlock->SetActive(levelOk && !isUnlocked);
    _reqLevel->SetText(step ? StringReader::GetLevel(step->RequireLevel) : "");
    _button->SetUsable(levelOk);
    // The toggle is hidden until the rod is unlocked, so a locked rod can't be ticked by a tap.
    _toggle->object->SetActive(isUnlocked);
    ShowUse(isThisRod(FishingManager::Rod()));
}

// Asks first and sends the unlock request only from the dialog's callback. Nothing in the row
// changes on sending; the list is rebuilt when OnFeatureUnlockSucceed arrives, which UIFishingRod
// listens for.
void UIFishingItem_Rod::BtnClick_Unlock() {
    constexpr std::int32_t unlock = 1800115;
    const auto rod = GameDataManager::GetData<FishingRod>(_pkey, Key::Any);
    const auto step =
        GameDataManager::GetLinked<UnlockResourseList>(rod, &FishingRod::UnlockResourse, Key::Any);
    if (!step) return;
    // The key is copied into the callback because rod is a local that is gone by the time the
    // player answers. The conditions are checked at that moment, as they may have changed while
    // the dialog was open.
    const auto ask = [this, key = rod->UnlockResourse] {
        constexpr std::int32_t notEnough = 1620005;
        SetPkey(_pkey);
        if (!UnlockService::IsReachUnlockConditions(key)) return UIPromptMessage::CenterMsg(notEnough);
        ZORProtocol::Request_Q_Unlock(key);
    };
    UIManager::OpenUI<UIUnlockConfirm>(*step, StringReader::GetString(step->UnlockTips),
                                       StringReader::GetString(unlock), Callback<void()>(this, ask));
}

// The lists

void UIFishingItemList::Bind(Binder& bind) {
    BIND_FIELDS(bind, _item);
    BIND_HANDLERS(bind, OnSubmit, OnExit);
}

// Throws all rows away and clones new ones from _item beside it. Each SetPkey ticks its row if
// that one is in use; if none is ticked after that, the first row is.
void UIFishingItemList::UpdateList() {
    // The exchange empties _rows before the old objects are destroyed, so the member never holds
    // rows that are on their way out.
    for (const auto& row : std::exchange(_rows, {}))
        if (row) row->object->Destroy();
    for (const std::int32_t key : Keys()) {
        Object* row = _item->object->Clone(_item->object->Parent());
        row->SetActive(true);
        _rows.emplace_back(row->Get<UIFishingItem>());
        _rows.back()->SetPkey(key);
    }
    // The one in use may have been the last of its kind.
    if (GetSelectedPkey() == 0 && !_rows.empty()) _rows.front()->SetSelected();
}

// The choice must be read before UpdateList, which destroys the rows that hold it. Say rod 11 is
// in use and the player has ticked 12: the rebuild ticks 11, and the search then ticks 12 again.
// If 12 is no longer listed, the tick set by UpdateList stands.
void UIFishingItemList::Renew() {
    if (!IsActive()) return;
    const std::int32_t chosen = GetSelectedPkey();
    UpdateList();
    const auto same = std::ranges::find(_rows, chosen, [](const auto& row) { return row->GetPkey(); });
    if (same != _rows.end()) (*same)->SetSelected();
}

// The first ticked row in list order decides.
std::int32_t UIFishingItemList::GetSelectedPkey() const {
    const auto chosen = std::ranges::find_if(_rows, [](const auto& row) { return row->CheckSelected(); });
    return chosen == _rows.end() ? 0 : (*chosen)->GetPkey();
}

// With nothing chosen the list stays open. Otherwise the choice is passed on before the list
// closes, because closing makes UIFishingSet draw the tackle in use.
void UIFishingItemList::OnSubmit() {
    const std::int32_t key = GetSelectedPkey();
    if (key == 0) return;
    Choose(key);
    OnExit();
}

void UIFishingItemList::OnExit() {
    if (UIFishingSet* panel = UIFishingSet::Instance()) panel->OnCloseTool();
}

void UIFishingRod::Created() {
    // The level matters as well as the unlock, since SetPkey compares it with RequireLevel to pick
    // between _lock and _unlock.
    ZOREvent::Register<OnFeatureUnlockSucceed, OnLevelChanged>(this, &UIFishingRod::Renew);
}

std::vector<std::int32_t> UIFishingRod::Keys() const {
    std::vector<std::int32_t> keys;
    GameDataManager::LoopTable<FishingRod>([&](const FishingRod& rod) { keys.push_back(rod.Pkey); });
    return keys;
}

void UIFishingRod::Choose(std::int32_t key) {
    constexpr std::int32_t changed = 1900045;
    FishingManager::TakeRod(key);
    UIPromptMessage::CenterMsg(changed);
}

/// The store can be opened beside it.
void UIFishingLure::Created() {
    // The amounts are read only when a row is filled, so a change in the storage calls for new
    // rows. This also drops lures that have run out and adds new ones.
    ZOREvent::Register<OnStorageItemModified>(this, &UIFishingLure::Renew);
}

std::vector<std::int32_t> UIFishingLure::Keys() const {
    std::vector<std::int32_t> keys;
    for (const ItemData& lure : FishingManager::Lures())
        keys.push_back(lure.PKeyItem);
    return keys;
}

void UIFishingLure::Choose(std::int32_t key) {
    constexpr std::int32_t changed = 1900046;
    FishingManager::TakeLure(key);
    UIPromptMessage::CenterMsg(changed);
}
