/*
 * Declares the storage screen: the bound widgets, the current tab and page, the loaded entries and
 * the chosen one. Tab toggles and storage events change that state through a few private steps,
 * and the grid asks for its cells by index. Widgets that exist once per storage are kept in lists
 * indexed by the enum value, so a change of _nowItemType also changes what Grid() and Page()
 * return.
 */
#pragma once

#include <vector>

#include "protocol/enums/PlayerEnums.h"
#include "protocol/records/PlayerRecords.h"
#include "ui/UIBase.h"
#include "ui/widgets/SelectItemModel.h"

class InfiniteScrollVertical;
class StorageSelectItem;
class Text;
class Toggle;
class UIItemIcon;
// The handlers take these events by reference, so declarations are enough here.
struct OnGetRandomPackReward;
struct OnStorageItemModified;
struct OnStorageSizeChanged;
struct OnUseItemSucceeded;

/// The pages of the warehouse: all, or the things of one tab.
enum class WarehousePage : std::int32_t { ShowAll, ItemTab1, ItemTab2, ItemTab3, ItemTab4 };

/// Shows what lies in the player's warehouse and backpack, sells and uses it, and makes the warehouse larger:
///
///     UIManager::OpenUI<UIWarehouseNew>(Protocol::eItemType::Backpack);
class UIWarehouseNew : public UIBase {
public:
    void Open(Protocol::eItemType storage = Protocol::eItemType::Warehouse);
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    // What is shown
    void updateChangeTab(Protocol::eItemType storage, WarehousePage page, bool force);
    void updateMainContent();
    // Replaces _nowTabItems, after which the old SelectIndex may point elsewhere; ChooseEntry or
    // KeepChoice has to follow.
    void LoadEntries();
    void ChooseEntry(int index);
    void KeepChoice();
    InfiniteScrollVertical& Grid() const;
    Object& Page() const;
    // The index counts places of the storage and may lie beyond the end of _nowTabItems.
    void OnItemUpdated(int index, Object& cell);
    void OnItemClicked(UIItemIcon& icon);

    // Tabs and buttons
    void ChooseStorage(bool isOn, Protocol::eItemType storage);
    // The toggles report both on and off; ChooseStorage and ChoosePage act on the first.
    void OnToggleWarehouse(bool isOn) { ChooseStorage(isOn, Protocol::eItemType::Warehouse); }
    void OnToggleBackpack(bool isOn) { ChooseStorage(isOn, Protocol::eItemType::Backpack); }
    void ChoosePage(bool isOn, WarehousePage page);
    void OnToggleWarehouseAll(bool isOn) { ChoosePage(isOn, WarehousePage::ShowAll); }
    void OnToggleItemTab1(bool isOn) { ChoosePage(isOn, WarehousePage::ItemTab1); }
    void OnToggleItemTab2(bool isOn) { ChoosePage(isOn, WarehousePage::ItemTab2); }
    void OnToggleItemTab3(bool isOn) { ChoosePage(isOn, WarehousePage::ItemTab3); }
    void OnToggleItemTab4(bool isOn) { ChoosePage(isOn, WarehousePage::ItemTab4); }
    void BtnClick_ExpandWarehouse();

    // What happens meanwhile
    void HandleStorageItemModified(const OnStorageItemModified& event);
    void HandleStorageSizeChanged(const OnStorageSizeChanged& event);
    void HandleGetRandomPackReward(const OnGetRandomPackReward& event);
    void HandleSellItemSucceeded();
    void HandleUseItemSucceeded(const OnUseItemSucceeded& event);

    Ref<Text> TitleText, SizeText;
    Ref<Object> NoDataObj, BagRedPoint, SubToggleObj, SizeInfoObj, ExpandButton, ItemSample;
    Ref<StorageSelectItem> SelectItem;
    // By storage
    std::vector<Ref<Object>> PageObj;
    std::vector<Ref<Toggle>> MainTabToggles;
    // One grid for each storage, set up once in Init, so both exist while one is shown.
    std::vector<Ref<InfiniteScrollVertical>> Scrolls;
    std::vector<Ref<Toggle>> WarehouseTabToggles;  // by page

    Protocol::eItemType _nowItemType = Protocol::eItemType::Warehouse;
    // Has a meaning for the warehouse alone; going to another storage sets it to ShowAll.
    WarehousePage _warehousePage = WarehousePage::ShowAll;
    // The entries of the current storage and page, in the order in which the grid shows them.
    std::vector<ItemData> _nowTabItems;
    // Key and index of the chosen entry in _nowTabItems; key 0 when none is chosen.
    SelectItemModel _nowSelectItemModel;
};
