#pragma once

#include <cstdint>
#include <vector>

/// Says that something was paid. It lies in the game's data folder, as a file of its own, until the goods
/// have been delivered: so nothing is lost when the program ends in between.
struct Receipt {
    std::uint64_t number = 0;  // a random one: whoever delivers remembers it
    std::uint32_t player = 0;  // who gets the goods
    std::int32_t offer = 0;    // key of `IngameshopList`
    bool isOpen = false;       // the payment isn't through yet
};

namespace Receipts {

void Write(const Receipt& receipt);
/// Of all players, in no order. What is no receipt is passed over.
std::vector<Receipt> All();
void Remove(std::uint64_t number);

}  // namespace Receipts
