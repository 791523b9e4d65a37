/*
 * Remembers requests that were sent and not yet answered, to hold back identical ones.
 * `SendBytesUpTo` counts them and adds to the list, `EndWait` removes one when its answer comes,
 * and `CountWaiting` first drops those that no answer can reach any more.
 */
#include "session/SendOnce.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/time/Clock.h"
#include "session/MessageTable.h"

namespace {

struct Waiting {
    std::int32_t message;
    std::vector<std::byte> bytes;
    std::uint32_t connection;  // on another one no answer will come,
    double until;              // nor after this game time
};
std::vector<Waiting> waiting;  // the oldest first

}  // namespace

std::ptrdiff_t ZORProtocol::CountWaiting(std::int32_t message, std::span<const std::byte> bytes) {
    std::erase_if(waiting, [](const Waiting& one) {
        return one.connection != MessageTable::Connection() || one.until < Clock::Now();
    });
    return std::ranges::count_if(waiting, [=](const Waiting& one) {
        return one.message == message && std::ranges::equal(one.bytes, bytes);
    });
}

bool ZORProtocol::SendBytesUpTo(std::size_t most, std::int32_t message, std::span<std::byte> bytes) {
    constexpr double patience = 9;  // who gives up after ten seconds may ask anew
    // With `most` 1, a single waiting twin is enough to stop the message; the same number with
    // other bytes doesn't count.
    if (std::cmp_greater_equal(CountWaiting(message, bytes), most)) return false;
    // Only a message that went out is noted, so a failed send doesn't block the next try.
    if (SendBytes(message, bytes))
        waiting.push_back(
            {message, {bytes.begin(), bytes.end()}, MessageTable::Connection(), Clock::Now() + patience});
    return true;
}

void ZORProtocol::EndWait(std::int32_t answer) {
    // Answer 501 ends the oldest wait for message 500, whatever its bytes were.
    const auto answered = std::ranges::find(waiting, answer - 1, &Waiting::message);
    if (answered != waiting.end()) waiting.erase(answered);
}
