#pragma once

#include <array>
#include <cstdint>

#include "native/Packed.h"
#include "protocol/ErrorId.h"

namespace Protocol::Outer::Shop {

/// One good of a shop whose goods the server chooses.
struct ShopGood {
    std::int32_t PKeyShop = 0;        // a `ShopList` key; 0 for an unused place
    std::uint32_t DiscountValue = 0;  // what is charged, in percent
    std::uint32_t AvailableBuyTimes = 0;
};
static_assert(PackedSize<ShopGood> == 12);

struct ShopInformation {
    eErrorId ErrorId{};
    std::uint64_t RefreshTimeMilliSeconds = 0;  // by the server's clock
    std::array<ShopGood, 30> ShopGoods{};
};
static_assert(PackedSize<ShopInformation> == 372);

struct ShopBuyResult {
    eErrorId ErrorId{};
    std::int32_t PKeyGoods = 0;
    std::uint32_t BuyNum = 0;  // purchases
};
static_assert(PackedSize<ShopBuyResult> == 12);

}  // namespace Protocol::Outer::Shop
