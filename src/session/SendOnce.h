#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "session/ZORProtocol.h"

namespace ZORProtocol {

bool SendBytesOnce(std::int32_t message, std::span<std::byte> bytes);

/// Sends a request that the message with the next number answers. On a slow line the player taps again, and
/// would read a refusal: nothing is sent, and the result is false, while the very same waits for its answer.
template <class Number, class... T>
bool SendOnce(Number message, const T&... values) {
    auto bytes = Bytes(values...);
    return SendBytesOnce(static_cast<std::int32_t>(message), bytes);
}

/// A message has come: the oldest request that it answers waits no longer.
void EndWait(std::int32_t answer);

}  // namespace ZORProtocol
