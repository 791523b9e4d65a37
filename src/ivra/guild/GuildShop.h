#pragma once

#include "protocol/ErrorId.h"

struct ShopList;

namespace guilds {

/// Only members buy in the guild's shop, and some goods only when the guild has unlocked them.
Protocol::eErrorId WhyNotBuy(const ShopList& goods);

}  // namespace guilds
