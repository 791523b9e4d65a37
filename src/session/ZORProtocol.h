#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "native/Read.h"

/// Everything that the client says to the game servers. Each feature opens this namespace in its own header
/// for its requests; their answers arrive at its handlers (`session/MessageTable.h`).
namespace ZORProtocol {

/// Sends the values back to back. False when the message didn't go out.
bool SendBytes(std::int32_t message, std::span<std::byte> bytes);

/// Messages of the big map wait until the client knows where on it the player lives (`states/GameEntry.cpp`).
bool SendCheck(std::int32_t type);

/// The values as a message holds them.
template <class... T>
auto Bytes(const T&... values) {
    std::array<std::byte, (PackedSize<T> + ... + 0)> bytes{};
    std::size_t end = 0;
    [[maybe_unused]] const auto add = [&]<class Value>(const Value& value) {
        Pack(bytes.data() + end, value);
        end += PackedSize<Value>;
    };
    (add(values), ...);
    return bytes;
}

/// The record with which a message begins; one without a record throws. Handlers in `session/MessageTable.h`
/// get theirs without asking.
template <class T>
T GetProtocolData(const void* buffer) {
    return InpPtrEX::ToStruct<T>(buffer);
}

template <class Number, class... T>
bool Send(Number message, const T&... values) {
    auto bytes = Bytes(values...);
    return SendBytes(static_cast<std::int32_t>(message), bytes);
}

}  // namespace ZORProtocol
