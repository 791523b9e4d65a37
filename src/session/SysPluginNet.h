#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Component.h"

/// The client's end of the game connection: messages from the game library go to the handler of their number.
class SysPluginNet : public Component {
public:
    using RespNotifyCallback = std::function<void(std::int32_t message, void* buffer)>;

    /// In place of the number's handler so far; null takes it off.
    static void RegCallback(std::int32_t type, RespNotifyCallback callback);

    static void Sys_RegistConnectCloseNotify();
    static void Sys_RegisterMessageHandlerCallback();
};
