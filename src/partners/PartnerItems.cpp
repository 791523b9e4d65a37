// Partners and rides that are items until the player uses them.

#include "partners/PlayerPartners.h"
#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eTransformType;

namespace {

bool IsNewRide(const Itemlist& item) {
    return !PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(item.Variable01 / 100);
}

bool IsRentedRideAtHome(const Itemlist&) {
    if (!PlayerData::Of<PlayerPartners>().IsRentedRideTrading()) return true;
    UIPromptMessage::CenterMsg(1810965);
    return false;
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Ride, &IsNewRide},
    {eTransformType::RentRide, &IsRentedRideAtHome},
    {eTransformType::Pet, [](const Itemlist&) { return false; }},
};

}  // namespace
