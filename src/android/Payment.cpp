#include "android/Payment.h"

#include <algorithm>
#include <utility>

#include "engine/core/time/Arrivals.h"

namespace Payment {
namespace {

std::vector<std::string> products;
bool isBuying = false;

bool IsKnown(std::string_view productId) {
    return std::find(products.begin(), products.end(), productId) != products.end();
}

}  // namespace

void LoadProducts(std::vector<std::string> productIds, Callback<void(bool loaded)> done) {
    Arrivals::Post([=] {
        products = productIds;
        done(true);
    });
}

std::string PriceText(std::string_view productId) {
    if (!IsKnown(productId)) return {};
    int sum = 0;  // the same product always has the same price
    for (const unsigned char letter : productId)
        sum += letter;
    return "$" + std::to_string(1 + sum % 20) + ".99";
}

void Buy(const std::string& productId, Callback<void(bool paid)> done) {
    const bool starts = !isBuying && IsKnown(productId);
    isBuying = isBuying || starts;
    Arrivals::Post([=] {
        if (starts) isBuying = false;
        done(starts);
    });
}

}  // namespace Payment
