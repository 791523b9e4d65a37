/*
 * Gives the land windows shared helpers for item icons and text tips.
 */
#include "build/blocks/BlockIcons.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/graphics/Picture.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"

void SetupItemIcon(std::int32_t key, Picture& icon) {
    const auto item = GameDataManager::GetData<Itemlist>(key == -1 ? Reward::COIN_ITEM_PKEY : key, Key::Any);
    // An unknown key leaves the picture as it was.
    if (item) IconManager::GetRawImageIcon(&icon, item->ItemIcon._String());
}

void SetTextTip(Object& node, std::int32_t title, std::int32_t content) {
    if (auto* graphic = node.Get<Graphic>()) graphic->touchable = true;
    const auto text = [](std::int32_t id) { return id == 0 ? "" : StringReader::GetString(id); };
    // The tip component is reused when the node has one, so a later call replaces the texts. ID 0
    // stands for no text.
    node.GetOrAdd<TipOperate>()->UpdateTipData(TipType::Text, text(title), text(content));
}
