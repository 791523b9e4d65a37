#pragma once

#include "shop/InGameShopType.h"

/// What the in-game shop sells. There is no shop yet: asking for a page of it leads nowhere.
class DepositactiveData {
public:
    /// The player has just logged in: what the shop brings up by itself may come again.
    static void SetLoginDepositactiveFlag(bool /*isLogin*/) {}
    /// Asks the server for the shop and opens it on a page once the answer is there.
    static void GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey);
};
