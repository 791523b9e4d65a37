/*
 * Joins the client to the library's network calls. Messages go out through `SendBytes` and
 * `Sys_SendNetMessage`; incoming ones and lost connections enter by two registered callbacks,
 * which hand them to `OnRespNotify` and `OnRespDisconnect`. `CheckSuccess` turns a result code
 * into a log line, a prompt and an event.
 */
#include "session/SysPluginNet.h"

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/system/Device.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "native/Ivra.h"
#include "native/NCacheData.h"
#include "session/RefusalText.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(SysPluginNet);

using Protocol::eErrorId;

bool SysPluginNet::Sys_SendNetMessage(std::int32_t type, void* ptr, std::int32_t size) {
    // When `SendCheck` says no, the library isn't called at all and the result is false.
    return ZORProtocol::SendCheck(type) && Ivra::Call.GameNet_SendNetMessage(type, ptr, size, true, true);
}

bool ZORProtocol::SendBytes(std::int32_t message, std::span<std::byte> bytes) {
    // An empty span may still carry a pointer, so a message without content is passed as null with
    // size 0.
    return SysPluginNet::Sys_SendNetMessage(message, bytes.empty() ? nullptr : bytes.data(),
                                            static_cast<std::int32_t>(bytes.size()));
}

bool SysPluginNet::CheckSuccess(eErrorId errorId) {
    if (errorId == eErrorId::Success) return true;
    // Codes up to this one, success aside, are also handled as a lost connection: 102999 is,
    // 103000 is only refused.
    constexpr std::uint32_t lastOfSession = 102999;
    const auto number = static_cast<std::uint32_t>(errorId);
    // Stored before the event is raised, so the code is already in place when listeners run.
    NCacheData::set_error(static_cast<std::int32_t>(number));
    Log::Error("Net Error : {}({})", number, Protocol::NameOf(errorId));
    UIPromptMessage::Refuse(RefusalText::Of(errorId));
    ZOREvent::Raise(OnRefused{errorId});
    if (number <= lastOfSession) OnRespDisconnect(static_cast<std::int32_t>(number));
    return false;
}

void SysPluginNet::Sys_ConnectLoginServer(const std::string& ip, std::uint32_t port, std::uint64_t JuxID,
                                          std::uint64_t juxGameID, const std::string& juxToken,
                                          std::uint32_t AppVer) {
    // Both text pointers are good only as long as the caller's strings live.
    Ivra::Call.GameNet_ConnectLoginServer(ip.c_str(), port, JuxID, juxGameID, juxToken.c_str(), AppVer);
}

// No exception may cross into the library.
void SysPluginNet::Sys_RegistConnectCloseNotify() {
    Ivra::Call.GameNet_RegistConnectCloseNotify([](std::int32_t error) {
        Guarded("the lost connection", nullptr, [=] { OnRespDisconnect(error); });
    });
}
void SysPluginNet::Sys_RegisterMessageHandlerCallback() {
    // The buffer is passed on as it came, without a copy.
    Ivra::Call.GameNet_RegisterMessageHandlerCallback([](std::int32_t type, void* buffer) {
        Guarded("a message", nullptr, [=] { OnRespNotify(type, buffer); });
    });
}

std::string SysPluginNet::GetMacAddress() {
    return Device::HardwareAddress();
}
