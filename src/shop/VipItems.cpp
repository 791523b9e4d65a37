// Items that are points towards the next VIP level.

#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "shop/PlayerVip.h"

static const ItemUse::Kind vipPoints(
    Protocol::eTransformType::PlayerVipPoint,
    [](const Itemlist&) { return PlayerData::Of<PlayerVip>().CheckVipCanAddPoint() ? 0 : -1; },
    ItemUse::When::AtOnce);
