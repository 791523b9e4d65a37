#pragma once

#include <cstdint>

#include "engine/core/Component.h"
#include "session/protocol/ErrorId.h"
#include "session/protocol/MessageTable.h"

/// The client's end of the game connection. The game library runs the connection; its messages go to the
/// handlers of `MessageTable`, requests come from `ZORProtocol`.
class SysPluginNet : public Component {
public:
    /// False when the message didn't go out.
    static bool Sys_SendNetMessage(std::int32_t type, void* ptr, std::int32_t size);

    /// Whether an answer's result is success. Any other is logged, kept as the last error, and told to the
    /// player where there is a text for it.
    static bool CheckSuccess(Protocol::eErrorId errorId);

    /// In place of the number's handler so far; null takes it off.
    static void RegCallback(std::int32_t type, MessageTable::RespNotifyCallback callback) {
        MessageTable::Set(type, std::move(callback));
    }

    static void Sys_RegistConnectCloseNotify();
    static void Sys_RegisterMessageHandlerCallback();
};
