#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "ui/widgets/SelectItemModel.h"

class AutoRawImage;
class Text;

/// An item with its count, wherever items are shown: `{ "name": "seed", "template": "widgets/UIItemIcon" }`.
///
///     seed->SetItem(itemPKey, 12);
///     seed->SetClickEvent({this, &UIBarn::ChooseItem});
class UIItemIcon : public Component, public TakesClick {
public:
    /// The key of the shown item; 0 for none.
    std::int32_t ItemId() const { return _itemId; }
    std::int32_t Num() const { return _num; }

    void SetItem(std::int32_t itemId, std::int32_t num);
    void SetItemWithoutNum(std::int32_t itemId);
    void SetNum(std::int32_t num);
    void SetNumObjActive(bool show);
    /// Writes the name below, in windows that have room for it.
    void SetName();
    void SetEmpty();

    /// Any picture and any short text, for what is no item. An empty text shows none.
    void ShowPicture(const std::string& address);
    void ShowText(std::string text);

    void SetClickEvent(Callback<void(UIItemIcon&)> clicked) { m_clickAction = std::move(clicked); }
    void Click(PointerEvent&) override { m_clickAction(*this); }

    // In lists of which one item is chosen

    const SelectItemModel& GetSelectItemModel() const { return _selectItemModel; }
    void SetSelectItemIndex(SelectItemModel model) { _selectItemModel = model; }
    /// Chosen, it has been seen: its badge goes out.
    void SetSelect(bool selected);
    /// Whether the item's badge is shown here when it is lit.
    void SetRedPoint(bool need);
    void clickEvent_closeRedPoint();

    void Bind(Binder& bind) override;

private:
    void SetIcon();

    Ref<AutoRawImage> m_iconImage;
    Ref<Text> m_numText, m_itemName;
    Ref<Object> m_numObj, m_selectObj, m_itemObj, m_RedPoint;
    bool m_NeedRedPoint = false;
    Callback<void(UIItemIcon&)> m_clickAction;
    std::int32_t _itemId = 0, _num = 0;
    SelectItemModel _selectItemModel;
};
