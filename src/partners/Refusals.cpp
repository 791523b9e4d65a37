// What the player reads when something can't be done with an animal. The client gets off by itself also
// without one: nobody hears that there was none.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t notYours = 1900066;
const RefusalText refusals[] = {
    {PlayerPartner_PartnerNotExist, notYours},
    {PlayerPartner_PartnerNotOwned, notYours},
    {PlayerPartner_PartnerOwned, 1880026},
    {PlayerPartner_Dispatch, 1800326},
    {PlayerPartner_Rent, 1811388},
    {PlayerPartner_RentExpire, 1811277},
    {PlayerPartner_Failed, 1070221},  // it is saddled, and can't live in the village
    {PlayerPartner_SettledLimit, 1900037},
    {PlayerPartner_NotEnoughGift, 1900073},
    {PlayerPartner_NotEnoughStroke, 1900074},
    {PlayerPartner_NotGift, 1758017},
    {PlayerPartner_ItemError, 1800331},
};

}  // namespace
