#include "shop/UIIngameshop.h"

#include "events/RegEvent.h"
#include "events/ShopEvents.h"

static const RegEvent listener = +[](const RequestOpenInGameShop& request) {
    UIIngameshop::OpenAt(request.ShopType, request.ShopInfoPKey);
};
