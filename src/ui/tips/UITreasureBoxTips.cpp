/*
 * Fills a window with the possible drops of one treasure box. Open looks up the item, then its box
 * row, then the drop rows of the box's groups, and closes the window when one of the checks on
 * item or box fails. Init ties the scroll list to its entry template first, and the list then
 * fills entries through OnTreasureItemUpdated.
 */
#include "ui/tips/UITreasureBoxTips.h"

#include <algorithm>
#include <vector>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/RowGroups.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/graphics/Text.h"
#include "protocol/enums/PlayerEnums.h"

COMPONENT(UITreasureBoxTips);

namespace {

// Collects the distinct groups in the order they come, leaving out 0, which names no group. Groups
// 5, 0, 5, 7 become 5, 7, so the rows of group 5 are listed once, followed by those of 7.
std::vector<TreasureBoxItemData> DropsOf(const TreasureboxList& box) {
    std::vector<std::int32_t> groups;
    for (const std::int32_t group : DropGroupsOf(box))
        if (group != 0 && std::find(groups.begin(), groups.end(), group) == groups.end())
            groups.push_back(group);
    std::vector<TreasureBoxItemData> drops;
    // Reads the whole drop table once for each group, which keeps the drops of a group together.
    for (const std::int32_t group : groups)
        GameDataManager::LoopTable<DropList>([&](const DropList& row) {
            if (row.DropGroupId == group) drops.emplace_back(row.DropItemId, row.DropCount, row.DropWeight);
        });
    return drops;
}

}  // namespace

void UITreasureBoxTips::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TreasureTitle, TreasureContent, TreasureScroll, DefaultTreasureItem);
}

void UITreasureBoxTips::Init() {
    TreasureScroll.SetUp(this, DefaultTreasureItem, &UITreasureBoxTips::OnTreasureItemUpdated);
}

void UITreasureBoxTips::OnTreasureItemUpdated(TreasureBoxItem& item, const TreasureBoxItemData& drop) {
    item.UpdateTreasureData(drop);
}

void UITreasureBoxTips::Open(std::int32_t treasureItemID) {
    if (!setTreasureData(treasureItemID)) Close();
}

// All checks come before the first change to the window, so a refused item leaves its texts and
// list untouched.
bool UITreasureBoxTips::setTreasureData(std::int32_t treasureItemID) {
    const auto item = GameDataManager::GetData<Itemlist>(treasureItemID, Key::Any);
    const auto isBox = static_cast<std::int32_t>(Protocol::eTransformType::TreasureBox);
    if (!item || item->TransformType != isBox) return false;
    // The item's Variable01 holds the group of its box; when several rows share that group, the
    // first one counts.
    const auto box = GameDataManager::FirstRow<TreasureboxList>(
        [&](const TreasureboxList& row) { return row.TreasureboxGroup == item->Variable01; });
    if (!box) return false;
    const auto pickType = static_cast<GiftPackType>(box->TreasueboxType);
    // The cast accepts any number from the table, so a value other than these two kinds is turned
    // away here.
    if (pickType != GiftPackType::RandPack && pickType != GiftPackType::SelectPack) return false;

    TreasureScroll.Show(DropsOf(*box));
    TreasureTitle->SetText(StringReader::GetString(item->ItemName));
    TreasureContent->SetText(StringReader::GetString(box->TreasureBoxTips));
    return true;
}
