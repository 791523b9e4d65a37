// Partners and rides that are items until the player uses them.

#include "partners/PlayerPartners.h"
#include "player/PlayerData.h"
#include "player/items/ItemUse.h"

using Protocol::eTransformType;

namespace {

std::int32_t WhyNotTakeRide(const Itemlist& item) {
    constexpr std::int32_t hasIt = 1880026;
    return PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(item.Variable01 / 100) ? hasIt : 0;
}

std::int32_t WhyNotRentRide(const Itemlist&) {
    constexpr std::int32_t isTrading = 1810965;
    return PlayerData::Of<PlayerPartners>().IsRentedRideTrading() ? isTrading : 0;
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Ride, &WhyNotTakeRide, ItemUse::When::AtOnce},
    {eTransformType::RentRide, &WhyNotRentRide},
    {eTransformType::Pet, [](const Itemlist&) { return -1; }},
};

}  // namespace
