// What the player reads when something isn't exchanged, or VIP and the top-up store give nothing.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

const RefusalText exchange[] = {
    {PlayerExchange_AlreadyExchange, 1780052}, {PlayerExchange_RequireNotFinish, 1620005},
    {PlayerExchange_ExchangeFail, 1748001},    {PlayerExchange_ErrPosition, lookAgain},
    {PlayerExchange_ErrPKeyItem, lookAgain},   {PlayerExchange_ErrPKeyExchange, lookAgain},
};

const RefusalText vip[] = {
    {PlayerVip_TableFail, 1810969},
    {PlayerVip_RewardCheck, 1810967},
    {PlayerVip_NotYet, 1810970},
    {PlayerVipPoint_Limit, 1811331},
};

const RefusalText store[] = {
    {PlayerShop_LaveBuyNum, 1800323},
    {PlayerShop_NotInSchedule, 1800324},
    {PlayerShop_VipLvLimit, 1781009},
    {PlayerShop_RewardStatus, 1810969},
};

}  // namespace
