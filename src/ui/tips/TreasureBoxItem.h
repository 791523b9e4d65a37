#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Binder.h"

class Text;
class UIItemIcon;

/// One of the things that may be in a treasure box.
struct TreasureBoxItemData {
    TreasureBoxItemData(std::int32_t itemID, std::int32_t count, std::int32_t probability);

    std::int32_t DropCount, DropProbability;
    std::string DropItemName, DropItemIcon;  // empty for an item that isn't known
};

/// Shows it in a list.
class TreasureBoxItem : public Component {
public:
    void UpdateTreasureData(const TreasureBoxItemData& data);
    void Bind(Binder& bind) override;

private:
    Ref<UIItemIcon> IconImg;
    Ref<Text> DropItemName, DropNumText;
};
