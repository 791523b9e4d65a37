#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/Binder.h"
#include "protocol/records/PlayerRecords.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Picture;
class Text;
class Toggle;
class UIItemIcon;
enum class WarehousePage : std::int32_t;
struct Itemlist;

/// The thing that is about to be asked for.
class UIRequestSelectItem : public Component {
public:
    void SetInfo(const Itemlist& row);
    void Bind(Binder& bind) override;

private:
    void BtnClick_OnClickRequest();

    Ref<Picture> ImgIcon;
    Ref<Text> TextName, TextDesc, TextStoreageCount;
    std::int32_t _item = 0;
};

/// What the player can ask the guild for, in the tabs of the warehouse.
class UIRequestList : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override { _itemDataDic.clear(); }

private:
    void Toggle_SelectPage(int page) {
        if (page >= 0 && page < std::ssize(Toggles)) SelectPage(WarehousePage{page});
    }
    void SelectPage(WarehousePage page);
    const std::vector<ItemData>& GetItemlist(WarehousePage page);
    void OnItemUpdated(UIItemIcon& icon, const ItemData& item);
    void OnItemClicked(UIItemIcon& icon);
    void SelectItemOf(const Itemlist& row);
    void BtnClick_Close() { Close(); }

    std::vector<Ref<Toggle>> Toggles;  // by page
    LongList<UIItemIcon, ItemData> Scroll;
    Ref<Object> ItemSample, NoItemObj;
    Ref<UIRequestSelectItem> SelectItem;

    std::int32_t _selected = 0;                                   // a key of `Itemlist`
    std::map<WarehousePage, std::vector<ItemData>> _itemDataDic;  // made once in each showing
};
