/*
 * Shows one storage at a time, warehouse or backpack, as a scrolling grid with a detail panel for
 * the chosen entry. A tab change and a storage event take much the same path: LoadEntries fetches
 * the entries into _nowTabItems, ChooseEntry or KeepChoice settles the selection, and the grid
 * redraws its cells through OnItemUpdated. That callback reads both the entries and the selection,
 * so they have to be ready before Grid().Refresh(). The handlers for selling, using and opening
 * packs leave the list alone and start reward displays or flying icons.
 */
#include "player/bag/UIWarehouseNew.h"

#include <algorithm>
#include <cstdlib>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/PlayerEvents.h"
#include "player/PlayerData.h"
#include "player/bag/StorageSelectItem.h"
#include "player/items/PlayerStorage.h"
#include "player/items/WarehouseExpansion.h"
#include "player/reward/UIQuantityReward.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIItemIcon.h"

using Protocol::eItemType;

COMPONENT(UIWarehouseNew);

static const PlayerItems& Storages() {
    return PlayerData::Of<PlayerItems>();
}

void UIWarehouseNew::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TitleText, SizeText, NoDataObj, BagRedPoint, SubToggleObj, SizeInfoObj, ExpandButton,
                ItemSample, SelectItem, PageObj, MainTabToggles, Scrolls, WarehouseTabToggles);
    BIND_HANDLERS(bind, OnToggleWarehouse, OnToggleBackpack, OnToggleWarehouseAll, OnToggleItemTab1,
                  OnToggleItemTab2, OnToggleItemTab3, OnToggleItemTab4, BtnClick_ExpandWarehouse);
}

void UIWarehouseNew::Init() {
    for (const eItemType storage : {eItemType::Warehouse, eItemType::Backpack}) {
        // The enum value is the index into Scrolls, so the order of the bound lists has to match
        // eItemType.
        auto& grid = *Scrolls.at(static_cast<std::size_t>(storage));
        grid.Initial({this, &UIWarehouseNew::OnItemUpdated}, Storages().GetStorageSize(storage), ItemSample);
        // The click handler is set once per cell object. Which entry a cell stands for is written
        // anew in OnItemUpdated, and OnItemClicked reads it from there.
        for (const UIRect* cell : grid.GetInstantateItems())
            cell->object->Get<UIItemIcon>()->SetClickEvent({this, &UIWarehouseNew::OnItemClicked});
    }
}

void UIWarehouseNew::RegisterEvent() {
    Listen(&UIWarehouseNew::HandleStorageItemModified);
    Listen(&UIWarehouseNew::HandleStorageSizeChanged);
    Listen(&UIWarehouseNew::HandleGetRandomPackReward);
    Listen<OnSellItemSucceeded>(&UIWarehouseNew::HandleSellItemSucceeded);
    Listen(&UIWarehouseNew::HandleUseItemSucceeded);
    const auto light = [this](RedPointResults badge) {
        BagRedPoint->SetActive(badge[RedPointSlot::Shown] != 0);
    };
    RedPointWarehouse::AddItemCallBack(RedPointWarehouseType::Bag, {WhileShown(), light}, true);
    // A badge change redraws the cells but does not load the entries again.
    const auto refresh = [this](RedPointResults) { Grid().Refresh(); };
    RedPointUpdate::AddUpdateCallBack(RedPointUpdateID::Refresh_WarehouseItem, {WhileShown(), refresh},
                                      false);
}

void UIWarehouseNew::Open(eItemType storage) {
    // Forced, because the fields may already hold the wanted tab: on a first opening with
    // Warehouse they equal their initial values, and an unforced call would return before loading
    // anything.
    updateChangeTab(storage, WarehousePage::ShowAll, true);
    // Taken from _nowItemType and not from the argument, so that after a rejected storage the
    // marked tab still fits what is shown.
    MainTabToggles.at(static_cast<std::size_t>(_nowItemType))->SetValueQuietly(true);
    WarehouseTabToggles.at(0)->SetValueQuietly(true);
}

// What is shown

InfiniteScrollVertical& UIWarehouseNew::Grid() const {
    return *Scrolls.at(static_cast<std::size_t>(_nowItemType));
}

Object& UIWarehouseNew::Page() const {
    return *PageObj.at(static_cast<std::size_t>(_nowItemType));
}

void UIWarehouseNew::updateChangeTab(eItemType storage, WarehousePage page, bool force) {
    if (storage != eItemType::Warehouse && storage != eItemType::Backpack)
        return Log::Error("例外的類型：{}", static_cast<int>(storage));
    if (!force && storage == _nowItemType && page == _warehousePage) return;
    // Page() depends on _nowItemType, so the old page has to be hidden before the field changes.
    // LoadEntries shows the new one if it has entries.
    Page().SetActive(false);
    _nowItemType = storage;
    _warehousePage = page;
    updateMainContent();
    LoadEntries();
    ChooseEntry(0);
    // The size comes from the freshly loaded list, so this has to follow LoadEntries.
    Grid().SetContentSize(static_cast<int>(_nowTabItems.size()));
    Grid().ResetToBegining();
    Grid().Refresh();
}

void UIWarehouseNew::updateMainContent() {
    constexpr std::int32_t warehouse = 1810319, backpack = 1810320;
    const bool isWarehouse = _nowItemType == eItemType::Warehouse;
    TitleText->SetText(StringReader::GetString(isWarehouse ? warehouse : backpack));
    SizeInfoObj->SetActive(isWarehouse);
    ExpandButton->SetActive(!WarehouseExpansion::checkUnlockWarehouseIsMax());
    // The figures are those of the warehouse in either tab; with the backpack their box is hidden.
    SizeText->SetText(fmt::format("{}/{}", Storages().GetStorageUseCount(eItemType::Warehouse),
                                  Storages().GetStorageSize(eItemType::Warehouse)));
}

void UIWarehouseNew::LoadEntries() {
    const bool isWarehouse = _nowItemType == eItemType::Warehouse;
    // The backpack has no pages, so it is read with tab 0, the same number as ShowAll.
    const std::int32_t tab = isWarehouse ? static_cast<std::int32_t>(_warehousePage) : 0;
    _nowTabItems = Storages().GetStorageItems(_nowItemType, tab);
    const bool hasAny = !_nowTabItems.empty();
    // Depends on the whole warehouse and not on the current page: an empty page must keep its
    // tabs, or the player could not go back to one that has things.
    SubToggleObj->SetActive(isWarehouse && Storages().GetStorageUseCount(eItemType::Warehouse) > 0);
    SelectItem->object->SetActive(hasAny);
    Page().SetActive(hasAny);
    NoDataObj->SetActive(!hasAny);
}

/// The last one when there are fewer.
void UIWarehouseNew::ChooseEntry(int index) {
    // Cleared first, so that an empty list or an unknown item leaves nothing chosen instead of an
    // outdated entry.
    _nowSelectItemModel = {};
    if (_nowTabItems.empty()) return;
    // With 5 entries, index 5 becomes 4. The size is cast before 1 is taken off, which keeps the
    // comparison signed.
    index = std::min(index, static_cast<int>(_nowTabItems.size()) - 1);
    const std::int32_t key = _nowTabItems[index].PKeyItem;
    const auto item = GameDataManager::GetData<Itemlist>(key, Key::Full);
    if (!item) return;
    _nowSelectItemModel = {key, index};
    SelectItem->UpdateItemUI(*item);
}

/// The same thing, wherever it lies now. In place of what has gone comes its neighbour.
void UIWarehouseNew::KeepChoice() {
    const int before = _nowSelectItemModel.SelectIndex;
    // One key may lie in several places, so the nearest to the old one wins. If it was at 3 and is
    // now at 1 and 4, the distances are 2 and 1 and 4 is taken; on a tie the lower index stays.
    int now = -1;
    for (int i = 0; i < static_cast<int>(_nowTabItems.size()); ++i)
        if (_nowTabItems[i].PKeyItem == _nowSelectItemModel.PkeyItem &&
            (now < 0 || std::abs(i - before) < std::abs(now - before)))
            now = i;
    // The item is gone from the list. ChooseEntry gets the old index, where the following entry
    // has moved up, or takes the last one if the index is now past the end.
    if (now < 0) {
        Input::EndTaps();  // on "Use"
        return ChooseEntry(before);
    }
    // The new place has to be stored, since OnItemUpdated compares each cell's model with this one
    // to mark the chosen cell.
    _nowSelectItemModel.SelectIndex = now;
    SelectItem->HandleUpdateCount();
}

void UIWarehouseNew::OnItemUpdated(int index, Object& cell) {
    // With a storage size of 20 and 8 entries, cells 0 to 7 are filled, 8 to 19 are shown empty,
    // and any other index is hidden.
    const bool isPlace = index >= 0 && index < Storages().GetStorageSize(_nowItemType);
    cell.SetActive(isPlace);
    if (!isPlace) return;
    auto& icon = *cell.Get<UIItemIcon>();
    const bool isFilled = index < static_cast<int>(_nowTabItems.size());
    if (isFilled)
        icon.SetItem(_nowTabItems[index].PKeyItem, _nowTabItems[index].Num);
    else
        icon.SetEmpty();
    icon.SetRedPoint(isFilled && _nowItemType == eItemType::Backpack);
    // Has to come before SetSelect below, which reads this model back; a reused cell would
    // otherwise be compared by its former place.
    icon.SetSelectItemIndex({icon.ItemId(), index});
    icon.SetSelect(icon.GetSelectItemModel() == _nowSelectItemModel);
}

void UIWarehouseNew::OnItemClicked(UIItemIcon& icon) {
    // An id of 0 means that the cell has no item, so a tap on an empty place keeps the present
    // choice.
    if (icon.ItemId() == 0) return;
    ChooseEntry(icon.GetSelectItemModel().SelectIndex);
    Grid().Refresh();
}

// Tabs and buttons

void UIWarehouseNew::ChooseStorage(bool isOn, eItemType storage) {
    // A toggle also reports being switched off. Acting on that would load the tab that is being
    // left.
    if (!isOn) return;
    updateChangeTab(storage, WarehousePage::ShowAll, false);
    // updateChangeTab was given ShowAll, so the page toggles have to go back to the first one as
    // well.
    WarehouseTabToggles.at(0)->SetValueQuietly(true);
}

void UIWarehouseNew::ChoosePage(bool isOn, WarehousePage page) {
    // Pages belong to the warehouse. Without this check a page toggle could change _warehousePage
    // while the backpack is shown.
    if (isOn && _nowItemType == eItemType::Warehouse) updateChangeTab(_nowItemType, page, false);
}

void UIWarehouseNew::BtnClick_ExpandWarehouse() {
    if (_nowItemType == eItemType::Warehouse)
        PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
}

// What happens meanwhile

void UIWarehouseNew::HandleStorageItemModified(const OnStorageItemModified& event) {
    // News of the other storage can be skipped, because updateChangeTab loads the entries afresh
    // when the player goes there.
    if (event.StorageType != _nowItemType) return;
    updateMainContent();
    LoadEntries();
    // KeepChoice needs an earlier choice to look for; key 0 means that there was none.
    if (_nowTabItems.empty() || _nowSelectItemModel.PkeyItem == 0)
        ChooseEntry(0);
    else
        KeepChoice();
    // Unlike a tab change, this does not call ResetToBegining, as the player is still in the same
    // list.
    Grid().SetContentSize(static_cast<int>(_nowTabItems.size()));
    Grid().Refresh();
}

void UIWarehouseNew::HandleStorageSizeChanged(const OnStorageSizeChanged& event) {
    if (event.StorageType == _nowItemType) updateMainContent();
}

void UIWarehouseNew::HandleGetRandomPackReward(const OnGetRandomPackReward& event) {
    std::vector<Reward> rewards;
    // Zero keys and keys without a DropList row are passed over: for 0, 31, 0 at most one reward
    // is shown.
    for (const std::int32_t key : event.DropResult.Drops)
        if (const auto drop = key != 0 ? GameDataManager::GetData<DropList>(key, Key::Full) : std::nullopt)
            rewards.emplace_back(eRewardType::Item, drop->DropItemId, drop->DropCount);
    UIQuantityReward::ShowRewards(rewards);
}

void UIWarehouseNew::HandleSellItemSucceeded() {
    RequestFlyObject coins;
    coins.ItemPKey = Reward::COIN_ITEM_PKEY;
    coins.FlyObjPositionType = eFlyObjPositionType::UIObj;
    // The coins start at the coin object of the detail panel, where the sale was made.
    coins.FromPosition = SelectItem->SellCoinObj->transform.Position();
    coins.FlyEndType = eFlyEndType::Coin;
    ZOREvent::Raise(coins);
}

void UIWarehouseNew::HandleUseItemSucceeded(const OnUseItemSucceeded& event) {
    const auto item = GameDataManager::GetData<Itemlist>(event.pkey, Key::Full);
    const auto energy = static_cast<std::int32_t>(Protocol::eTransformType::ActionPt);
    // Just items that restore action points send icons flying; an unknown item or another
    // transform type ends here.
    if (!item || item->TransformType != energy) return;
    RequestFlyObject points;
    points.ItemPKey = Reward::AP_ITEM_PKEY;
    points.FlyObjPositionType = eFlyObjPositionType::UIObj;
    points.FromPosition = SelectItem->ItemIcon->object->transform.Position();
    points.FlyEndType = eFlyEndType::ActionPt;
    ZOREvent::Raise(points);
}
