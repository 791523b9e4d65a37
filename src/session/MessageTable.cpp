/*
 * Holds one handler for each message number and calls it when that message is dispatched. It also
 * counts connections, so that lists and waiting questions can tell whether theirs is still the
 * current one.
 */
#include "session/MessageTable.h"

#include <array>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/core/Log.h"
#include "session/SendOnce.h"

namespace {

using Handler = MessageTable::RespNotifyCallback;

constexpr std::size_t numbers = 1 << 16;
// Plain pointers start as null before any constructor runs, so static `RegProtocol` objects of
// other files can enter handlers at once.
std::array<Handler*, numbers> handlers;  // by message number
std::uint32_t connection = 0;

}  // namespace

Handler MessageTable::Set(std::int32_t message, RespNotifyCallback handler) {
    // The cast turns a negative number into a huge one, so a single comparison refuses both -1 and
    // 65536.
    if (static_cast<std::size_t>(message) >= numbers) {
        Log::Error("No message has the number {}", message);
        return {};
    }
    // The old handler is owned here until its copy has been returned; an empty new one is stored
    // as null.
    const std::unique_ptr<Handler> before(
        std::exchange(handlers[message], handler ? new Handler(std::move(handler)) : nullptr));
    return before ? *before : Handler();
}

void MessageTable::RefuseSecond(std::int32_t message) {
    if (static_cast<std::size_t>(message) < numbers && handlers[message])
        throw std::logic_error("message " + std::to_string(message) + " has two handlers");
}

void MessageTable::Dispatch(std::int32_t message, const void* buffer) {
    // Done for every message, even one without a handler.
    ZORProtocol::EndWait(message);
    const Handler* handler = static_cast<std::size_t>(message) < numbers ? handlers[message] : nullptr;
    if (!handler || !*handler) return Log::Warning("Unknown Packet ID : {}", message);
    (*handler)(message, buffer);  // it may take itself off meanwhile: a callback that runs bears that
}

std::uint32_t MessageTable::Connection() {
    return connection;
}
void MessageTable::BeginConnection() {
    ++connection;
}

void MessageTable::DropEmpty(std::int32_t message) {
    Log::Error("Message {} came without its record", message);
}
