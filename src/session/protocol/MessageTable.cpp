/*
 * Keeps one handler for each message number and calls it when such a message is dispatched. It
 * also counts connections, so that a number noted earlier can be compared with the present one.
 */
#include "session/protocol/MessageTable.h"

#include <unordered_map>

#include "engine/core/Log.h"

namespace {

auto& Handlers() {
    // Never deleted, so that static objects of other files can use it while the program starts or
    // ends, in whatever order.
    static auto& handlers = *new std::unordered_map<std::int32_t, MessageTable::RespNotifyCallback>;
    return handlers;
}
std::uint32_t connection = 0;

}  // namespace

// A later handler replaces the earlier one; an empty one removes the entry.
void MessageTable::Set(std::int32_t message, RespNotifyCallback handler) {
    if (handler)
        Handlers().insert_or_assign(message, std::move(handler));
    else
        Handlers().erase(message);
}

void MessageTable::Dispatch(std::int32_t message, const void* buffer) {
    const auto found = Handlers().find(message);
    if (found == Handlers().end() || !found->second) return Log::Warning("Unknown Packet ID : {}", message);
    const RespNotifyCallback handler = found->second;  // it may take itself off
    handler(message, buffer);
}

std::uint32_t MessageTable::Connection() {
    return connection;
}
void MessageTable::BeginConnection() {
    ++connection;
}

const Life& MessageTable::Always() {
    static const Life& life = *new Life(Life::Begin());
    return life;
}

void MessageTable::DropEmpty(std::int32_t message) {
    Log::Error("Message {} came without its record", message);
}
