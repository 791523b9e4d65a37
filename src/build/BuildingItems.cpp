// Buildings, their looks and land that are items until the player uses them.

#include "player/items/ItemUse.h"
#include "world/World.h"

using Protocol::eTransformType;

namespace {

constexpr std::int32_t hasIt = 1880026;

std::int32_t WhyNotOneMore(const Itemlist& item) {
    World::GetBuildingLockInfoData asked;
    asked.pkey = item.Variable01;
    const auto limit = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    return limit.maxCount == 0 || limit.curCount < limit.maxCount ? 0 : -1;
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Building, &WhyNotOneMore, ItemUse::When::AtOnce},
    {eTransformType::BuildingAvatar,
     [](const Itemlist& item) { return World::CheckBuildingAvatar(item.Variable01) ? hasIt : 0; },
     ItemUse::When::AtOnce},
    {eTransformType::RentDomainblock, [](const Itemlist&) { return 0; }},
    {eTransformType::DomainBlock, [](const Itemlist&) { return -1; }},
    {eTransformType::VillageSkin, [](const Itemlist&) { return hasIt; }, ItemUse::When::AtOnce},
};

}  // namespace
