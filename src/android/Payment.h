#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/life/Callback.h"

/// The payment of the platform's store. The stand-in takes no money, and asks before each purchase as a store
/// does. What was paid it hands over as a `Receipt`. Answers come in a later frame.
namespace Payment {

/// Something that the store sells.
struct Product {
    std::string id;
    std::string price;  // as the player reads it
};

/// Asks the store for these, in place of those before. A store has its own prices; the stand-in takes those
/// that are given.
void LoadProducts(std::vector<Product> wanted, Callback<void(bool loaded)> done);
/// A purchase may begin: there is something to buy.
bool IsReady();
/// Null for one that wasn't loaded.
const Product* Find(std::string_view productId);

struct Order {
    std::string product;
    std::uint32_t player = 0;
    std::int32_t offer = 0;  // what the game sells for it: a key of `IngameshopList`
};
/// How a purchase ended. One that is open may still be paid: later, or never.
enum class End { Paid, Cancelled, Failed, Open };

/// One at a time: a purchase that the player hasn't answered yet gives way to the next.
void Buy(const Order& order, Callback<void(End end)> done);

/// Puts the question to the player, for the stand-in has no windows. Gives back who did so until now.
using Question = void (*)(const Order& order, Callback<void(bool pays)> answer);
Question SetQuestion(Question question);
/// The next purchase that the player agrees to ends like this. An open one is through at the next start.
void EndNext(End end);

}  // namespace Payment
