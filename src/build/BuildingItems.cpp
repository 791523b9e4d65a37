// Buildings, their looks and land that are items until the player uses them.

#include <algorithm>

#include "build/DBSetManager.h"
#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "player/bag/RentItem.h"
#include "player/items/ItemUse.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "world/World.h"

using Protocol::eTransformType;

namespace {

// Given as the reason against using an item. The checks below answer 0 when nothing stands in the
// way.
constexpr std::int32_t hasIt = 1880026;

// A maxCount of 0 means no limit. With a limit of 3, the third building is allowed at a curCount
// of 2, and a count of 3 gives -1.
std::int32_t WhyNotOneMore(const Itemlist& item) {
    World::GetBuildingLockInfoData asked;
    asked.pkey = item.Variable01;
    const auto limit = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    return limit.maxCount == 0 || limit.curCount < limit.maxCount ? 0 : -1;
}

// Each kind of item has its own check. DomainBlock and VillageSkin refuse whatever the item is,
// while rented land passes here and has its conditions looked at in RentLand.
const ItemUse::Kind kinds[] = {
    {eTransformType::Building, &WhyNotOneMore, ItemUse::When::AtOnce},
    {eTransformType::BuildingAvatar,
     [](const Itemlist& item) { return World::CheckBuildingAvatar(item.Variable01) ? hasIt : 0; },
     ItemUse::When::AtOnce},
    {eTransformType::RentDomainblock, [](const Itemlist&) { return 0; }},
    {eTransformType::DomainBlock, [](const Itemlist&) { return -1; }},
    {eTransformType::VillageSkin, [](const Itemlist&) { return hasIt; }, ItemUse::When::AtOnce},
};

/// One rented land block at a time, and none while another one lies in the village.
void RentLand(const Itemlist& item) {
    const auto rents = DBSetManager::GetUsingRent();
    // The rents hold row numbers and the item a full id, so the row is converted before the two
    // are compared.
    const auto isThis = [&](std::int32_t row) {
        return TableTool<DomainBlockList>::MakeFullID(row) == item.Variable01;
    };
    // Other land in Scene ends it with a notice.
    if (!rents.Scene.empty() && std::ranges::none_of(rents.Scene, isThis)) {
        constexpr std::int32_t notice = 1810029, hasOne = 1811280;
        UIConfirmBox::Show_Yes(notice, hasOne);
        return;
    }
    // With Scene empty but other land in Total, the player is asked about replacing it, and the
    // icon shown is that of the first entry. If the same land is in either list, or both are
    // empty, the item is used directly.
    if (rents.Scene.empty() && !rents.Total.empty() && std::ranges::none_of(rents.Total, isThis))
        if (const auto land = GameDataManager::GetData<DomainBlockList>(rents.Total[0], Key::Row))
            return RentItem::AskToReplace(
                ConfirmBoxUI::IconItemData::Create(land->DomainIcon2._String(), "", {}), item);
    ItemUse::UseStorage(item.Pkey);
}

const RentItem land(eTransformType::RentDomainblock, &RentLand);

}  // namespace
