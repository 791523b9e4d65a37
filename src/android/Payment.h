#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/life/Callback.h"

/// The payment of the platform's store. The stand-in takes no money: every product has a made-up price and
/// every purchase succeeds. Answers come in a later frame.
namespace Payment {

void LoadProducts(std::vector<std::string> productIds, Callback<void(bool loaded)> done);
/// As the store shows it; empty for a product that wasn't loaded.
std::string PriceText(std::string_view productId);

/// One purchase at a time; a second one fails.
void Buy(const std::string& productId, Callback<void(bool paid)> done);

}  // namespace Payment
