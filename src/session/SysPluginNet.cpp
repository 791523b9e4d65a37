#include "session/SysPluginNet.h"

#include "engine/core/Log.h"
#include "native/Ivra.h"
#include "native/NCacheData.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(SysPluginNet);

using Protocol::eErrorId;

namespace {

void OnRespDisconnect(std::int32_t error) {
    Log::Error("A network error has occurred!! ({})", error);
}

/// Text for the player; 0 when the error has none.
std::int32_t TextOfError(eErrorId error) {
    switch (error) {
        case eErrorId::PlayerItem_Full:
            return 1810053;
        case eErrorId::PlayerShop_NoSpace:
            return 1810967;
        case eErrorId::PlayerVip_TableFail:
            return 1810969;
        case eErrorId::PlayerVip_RewardCheck:
            return 1810967;
        case eErrorId::PlayerVip_NotYet:
            return 1810970;
        default:
            return 0;
    }
}

}  // namespace

bool SysPluginNet::Sys_SendNetMessage(std::int32_t type, void* ptr, std::int32_t size) {
    return Ivra::Call.GameNet_SendNetMessage(type, ptr, size, true, true);
}

bool ZORProtocol::SendBytes(std::int32_t message, std::span<std::byte> bytes) {
    return SysPluginNet::Sys_SendNetMessage(message, bytes.empty() ? nullptr : bytes.data(),
                                            static_cast<std::int32_t>(bytes.size()));
}

bool SysPluginNet::CheckSuccess(eErrorId errorId) {
    if (errorId == eErrorId::Success) return true;
    constexpr std::uint32_t lastOfSession = 102999;
    const auto number = static_cast<std::uint32_t>(errorId);
    NCacheData::set_error(static_cast<std::int32_t>(number));
    Log::Error("Net Error : {}({})", number, Protocol::NameOf(errorId));
    if (const std::int32_t text = TextOfError(errorId)) UIPromptMessage::CenterMsg(text);
    if (number <= lastOfSession) OnRespDisconnect(static_cast<std::int32_t>(number));
    return false;
}

void SysPluginNet::Sys_RegistConnectCloseNotify() {
    Ivra::Call.GameNet_RegistConnectCloseNotify(OnRespDisconnect);
}
void SysPluginNet::Sys_RegisterMessageHandlerCallback() {
    Ivra::Call.GameNet_RegisterMessageHandlerCallback(
        [](std::int32_t type, void* buffer) { MessageTable::Dispatch(type, buffer); });
}
