// What the player reads when something isn't sold, or an advert brings nothing.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t notSold = 1800324, lowLevel = 1900114, noAdverts = 1800334;

const RefusalText refusals[] = {
    {PlayerShop_NoSpace, 1810967},
    {PlayerShop_Refresh, 1780051},
    {PlayerShop_BuyGoodsId, notSold},
    {PlayerShop_CantBuy, notSold},
    {PlayerShop_Currency, notSold},
    {PlayerShop_BuyGoodsNum, lookAgain},
    {PlayerShop_LVError, lowLevel},
    {PlayerShop_PlayerLVLimit, lowLevel},
    {Ad_Limit, 1810283},
    {Ad_NotFound, noAdverts},
    {Ad_TypeError, noAdverts},
};

}  // namespace
