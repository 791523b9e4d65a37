#pragma once

#include <cstdint>

#include "ui/UIBase.h"
#include "ui/lists/LongList.h"
#include "ui/tips/TreasureBoxItem.h"

class Text;

/// Shows what may be in a treasure box:
///
///     UIManager::OpenUI<UITreasureBoxTips>(itemPKey);
///
/// It stays closed for any other item, and for boxes that are no random pack and let nobody choose.
class UITreasureBoxTips : public UIBase {
public:
    void Open(std::int32_t treasureItemID);
    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    bool setTreasureData(std::int32_t treasureItemID);
    void OnTreasureItemUpdated(TreasureBoxItem& item, const TreasureBoxItemData& drop);

    Ref<Text> TreasureTitle, TreasureContent;
    LongList<TreasureBoxItem, TreasureBoxItemData> TreasureScroll;
    Ref<Object> DefaultTreasureItem;
};
