/*
 * Answers each request for the real-money shop, called directly or raised as an event, with a
 * message, whatever page was asked for.
 */
#include "shop/UIIngameshop.h"

#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "ui/dialog/UIPromptMessage.h"

void UIIngameshop::OpenAt(eInGameShopType /*page*/, std::int32_t /*shopInfo*/) {
    constexpr std::int32_t notOpenYet = 1900108;
    UIPromptMessage::StackMsg(notOpenYet);
}

static const RegEvent listener = +[](const RequestOpenInGameShop& request) {
    UIIngameshop::OpenAt(request.ShopType, request.ShopInfoPKey);
};
