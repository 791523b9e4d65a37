/*
 * Turns text ids and item keys into the strings that confirm pages show.
 */
#include "ui/confirm/Mes.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"

using ConfirmBoxUI::Mes;

Mes::Mes(std::int32_t textId) : str(StringReader::GetString(textId)) {}

std::string Mes::ItemName(std::int32_t itemPKey) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any);
    // An unknown key, say 7, gives [ErrItemName 7] instead of a name.
    return item ? StringReader::GetString(item->ItemName) : "[ErrItemName " + std::to_string(itemPKey) + "]";
}
