#include "shop/DepositactiveData.h"

void DepositactiveData::GetDepositactiveDataToServer(eInGameShopType, std::int32_t) {}
