#include "session/SysPluginNet.h"

#include <map>

#include "engine/core/Log.h"
#include "native/Ivra.h"

COMPONENT(SysPluginNet);

namespace {

auto& Handlers() {
    static auto& handlers = *new std::map<std::int32_t, SysPluginNet::RespNotifyCallback>;
    return handlers;
}

void OnConnectClosed(std::int32_t error) {
    Log::Warning("The connection has ended : {}", error);
}

void OnMessage(std::int32_t message, void* buffer) {
    const auto found = Handlers().find(message);
    if (found == Handlers().end()) return Log::Warning("Unknown Packet ID : {}", message);
    const auto handler = found->second;  // it may take itself off
    handler(message, buffer);
}

}  // namespace

void SysPluginNet::RegCallback(std::int32_t type, RespNotifyCallback callback) {
    Handlers().erase(type);
    if (callback) Handlers()[type] = std::move(callback);
}

void SysPluginNet::Sys_RegistConnectCloseNotify() {
    Ivra::Call.GameNet_RegistConnectCloseNotify(OnConnectClosed);
}
void SysPluginNet::Sys_RegisterMessageHandlerCallback() {
    Ivra::Call.GameNet_RegisterMessageHandlerCallback(OnMessage);
}
