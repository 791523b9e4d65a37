/*
 * Looks up an item's name and icon when the data is constructed, so that showing it needs no
 * table. UpdateTreasureData then only copies the prepared values into the row's widgets.
 */
#include "ui/tips/TreasureBoxItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/graphics/Text.h"
#include "ui/widgets/UIItemIcon.h"

COMPONENT(TreasureBoxItem);

TreasureBoxItemData::TreasureBoxItemData(std::int32_t itemID, std::int32_t count, std::int32_t probability)
    : DropCount(count), DropProbability(probability) {
    const auto item = GameDataManager::GetData<Itemlist>(itemID, Key::Any);
    // For an unknown item the count and probability are kept, while name and icon stay empty.
    if (!item) return;
    DropItemName = StringReader::GetString(item->ItemName);
    DropItemIcon = item->ItemIcon._String();
}

void TreasureBoxItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconImg, DropItemName, DropNumText);
}

void TreasureBoxItem::UpdateTreasureData(const TreasureBoxItemData& data) {
    IconImg->ShowPicture(data.DropItemIcon);
    DropItemName->SetText(data.DropItemName);
    DropNumText->SetText(std::to_string(data.DropCount));
}
