#include "android/Payment.h"

#include <algorithm>
#include <random>
#include <utility>

#include "common/Receipts.h"
#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"

namespace Payment {
namespace {

std::vector<Product> products;
Question ask = nullptr;
End nextEnd = End::Paid;
Callback<void(End)> waits;  // for the player's answer to the last question
std::uint32_t questions = 0;

void TellLater(const Callback<void(End)>& done, End end) {
    Arrivals::Post([=] { done(end); });
}

/// Without a receipt nothing was paid.
End Pay(const Order& order) {
    const End end = std::exchange(nextEnd, End::Paid);
    if (end != End::Paid && end != End::Open) return end;
    std::random_device random;
    const auto number = std::uint64_t{random()} << 32 | random() | 1;
    try {
        Receipts::Write({number, order.player, order.offer, end == End::Open});
        return end;
    } catch (const std::exception& error) {
        Log::Error("No receipt could be written: {}", error.what());
        return End::Failed;
    }
}

/// What was open when the program ended has been paid meanwhile.
void FinishOpen() {
    try {
        for (Receipt receipt : Receipts::All())
            if (std::exchange(receipt.isOpen, false)) Receipts::Write(receipt);
    } catch (const std::exception& error) {
        Log::Error("An open payment stays open: {}", error.what());
    }
}

}  // namespace

void LoadProducts(std::vector<Product> wanted, Callback<void(bool loaded)> done) {
    Arrivals::Post([=] {
        products = wanted;
        FinishOpen();
        done(true);
    });
}

bool IsReady() {
    return !products.empty();
}

const Product* Find(std::string_view productId) {
    const auto found = std::ranges::find(products, productId, &Product::id);
    return found == products.end() ? nullptr : &*found;
}

void Buy(const Order& order, Callback<void(End)> done) {
    if (!Find(order.product) || !ask) return TellLater(done, End::Failed);
    TellLater(std::exchange(waits, done), End::Cancelled);
    static const Tracked store;
    ask(order, {&store, [=, question = ++questions](bool pays) {
                    if (question != questions || !waits.IsSet()) return;
                    TellLater(std::exchange(waits, {}), pays ? Pay(order) : End::Cancelled);
                }});
}

Question SetQuestion(Question question) {
    return std::exchange(ask, question);
}

void EndNext(End end) {
    nextEnd = end;
}

}  // namespace Payment
