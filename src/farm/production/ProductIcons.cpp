/*
 * Finds pictures through the tables: a product's row names the item it makes, and that item's row
 * names the icon.
 */
#include "farm/production/ProductIcons.h"

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "ui/look/AutoRawImage.h"

std::string ProductIcons::AddressOfItem(std::int32_t itemID) {
    // The minus turns a currency's key into the number in its name: -3 gives `Icon/I_currency_03`,
    // and 0 gives `Icon/I_currency_00`.
    if (itemID < 1) return "Icon/I_currency_0" + std::to_string(-itemID);
    const auto item = GameDataManager::GetData<Itemlist>(itemID, Key::Full);
    return item ? item->ItemIcon._String() : "";
}

std::string ProductIcons::AddressOfProduct(std::int32_t produceID) {
    const auto product = GameDataManager::GetData<ProductList>(produceID, Key::Full);
    return product ? AddressOfItem(product->ProductId) : "";
}

void ProductIcons::SetupProduceIcon(std::int32_t produceID, AutoRawImage& image) {
    image.Reload(AddressOfProduct(produceID));
}
