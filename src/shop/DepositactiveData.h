#pragma once

#include "shop/InGameShopType.h"

/// What the in-game shop sells. There is no shop yet: asking for a page of it leads nowhere.
class DepositactiveData {
public:
    /// Asks the server for the shop and opens it on a page once the answer is there.
    static void GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey);
};
