#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"

namespace Protocol::Outer::InGameShop {

/// Something that the store offers this player now.
struct InGameShopGoods {
    std::int32_t Id = 0;          // full `IngameshopList` key
    std::uint64_t ResetTime = 0;  // server time in seconds at which it begins anew, or ends
    std::uint32_t BuyNum = 0;     // purchases left; of what can be taken its `eIngameShopRewardStatus`
};
static_assert(PackedSize<InGameShopGoods> == 16);

/// The goods follow.
struct A_InGameShopInfo_Result {
    eErrorId ErrorId{};
    std::uint8_t iEndFlag = 0;
    std::uint8_t iUpdateFlag = 0;              // 1: a pack has just begun
    std::int32_t iRewardCount = 0;             // 1: the present for the first purchase was taken
    std::uint32_t uAccuPayAmt = 0;             // diamonds bought in this period
    std::uint64_t uAccuPayAmtExpiredTime = 0;  // its end, in server milliseconds
    PktVariableHeader AllGoods;
};
static_assert(PackedSize<A_InGameShopInfo_Result> == 26);

}  // namespace Protocol::Outer::InGameShop
