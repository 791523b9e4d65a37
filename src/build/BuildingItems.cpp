// Buildings, their looks and land that are items until the player uses them.

#include "player/items/ItemUse.h"
#include "world/World.h"

using Protocol::eTransformType;

namespace {

bool MayHaveOneMore(const Itemlist& item) {
    World::GetBuildingLockInfoData asked;
    asked.pkey = item.Variable01;
    const auto limit = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    return limit.maxCount == 0 || limit.curCount < limit.maxCount;
}

bool Never(const Itemlist&) {
    return false;
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Building, &MayHaveOneMore},
    {eTransformType::BuildingAvatar,
     [](const Itemlist& item) { return !World::CheckBuildingAvatar(item.Variable01); }},
    {eTransformType::RentDomainblock, [](const Itemlist&) { return true; }},
    {eTransformType::DomainBlock, &Never},
    {eTransformType::VillageSkin, &Never},
};

}  // namespace
