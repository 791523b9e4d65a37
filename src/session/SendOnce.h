#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "session/ZORProtocol.h"

namespace ZORProtocol {

bool SendBytesUpTo(std::size_t most, std::int32_t message, std::span<std::byte> bytes);

/// For what can be done only so many times, such as using the last of something. On a slow line the player
/// taps again, and would read a refusal: nothing is sent, and the result is false, while so many of the very
/// same wait for their answers, the messages with the next number.
template <class Number, class... T>
bool SendUpTo(std::size_t most, Number message, const T&... values) {
    auto bytes = Bytes(values...);
    return SendBytesUpTo(most, static_cast<std::int32_t>(message), bytes);
}
/// The same for what can be done only once, such as taking a reward.
template <class Number, class... T>
bool SendOnce(Number message, const T&... values) {
    return SendUpTo(1, message, values...);
}

std::ptrdiff_t CountWaiting(std::int32_t message, std::span<const std::byte> bytes);

/// Whether the very same has been sent like that and waits for its answer.
template <class Number, class... T>
bool IsWaiting(Number message, const T&... values) {
    return CountWaiting(static_cast<std::int32_t>(message), Bytes(values...)) > 0;
}

/// A message has come: the oldest request that it answers waits no longer.
void EndWait(std::int32_t answer);

}  // namespace ZORProtocol
