// Clothes that are items until the player uses them.

#include "avatar/PlayerClothes.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "ui/badges/RedPointKinds.h"

using Protocol::eTransformType;

namespace {

std::int32_t WhyNotTake(const Itemlist& item) {
    constexpr std::int32_t hasIt = 1880026;
    return PlayerData::Of<PlayerClothes>().HaveCloth(item.Variable01) ? hasIt : 0;
}

void Take(const Itemlist& item) {
    PlayerData::Of<PlayerClothes>().AddCloth(item.Variable01);
    RedPointClothUnit::SetStatusForCall(item.Variable01, true);
    ZOREvent::Raise(OnWardrobeChanged{});
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Wardrobe, &WhyNotTake, ItemUse::When::AtOnce, &Take},
    {eTransformType::RentWardrobe, [](const Itemlist&) { return 0; }},
};

}  // namespace
