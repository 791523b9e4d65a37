// Items that are points towards the next VIP level.

#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "shop/vip/PlayerVip.h"

static const ItemUse::Kind vipPoints(
    Protocol::eTransformType::PlayerVipPoint,
    [](const Itemlist&) {
        constexpr std::int32_t highestReached = 1811331;
        return PlayerData::Of<PlayerVip>().CheckVipCanAddPoint() ? 0 : highestReached;
    },
    ItemUse::When::AtOnce);
