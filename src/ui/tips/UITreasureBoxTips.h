#pragma once

#include <cstdint>

#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class ScrollView;
class Text;
class TreasureBoxItem;

/// Shows what may be in a treasure box:
///
///     UIManager::OpenUI<UITreasureBoxTips>(itemPKey);
///
/// It stays closed for any other item, and for boxes that are no random pack and let nobody choose.
class UITreasureBoxTips : public UIBase {
public:
    void Open(std::int32_t treasureItemID);
    void Bind(Binder& bind) override;

private:
    bool setTreasureData(std::int32_t treasureItemID);

    Ref<Text> TreasureTitle, TreasureContent;
    Ref<ScrollView> TreasureScroll;
    CloneList<TreasureBoxItem> DefaultTreasureItem;
};
