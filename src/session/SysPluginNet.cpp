#include "session/SysPluginNet.h"

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/system/Device.h"
#include "native/Ivra.h"
#include "native/NCacheData.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(SysPluginNet);

using Protocol::eErrorId;

namespace {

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
        // Fields
        case eErrorId::PlayerItem_NotEnough:
            return 1748001;
        case eErrorId::Plant_FarmCountReachMax:
            return 1748002;
        case eErrorId::Plant_DomainSpace:
            return 1748003;
        case eErrorId::Plant_Q_Format_ToolLevelNotEnough:
            return 1111000;
        case eErrorId::Plant_Q_Planting_PlayerLevelNotEnough:
            return 1748004;
        case eErrorId::VillagePlantingQWatering_AlreadyWatering:
            return 1748005;
        case eErrorId::VillagePlantingQ_Harvest_FinishTimeCheckFail:
            return 1748006;
        case eErrorId::VillagePlantingQ_Harvest_AlreadyHarvest:
            return 1748007;
        case eErrorId::Friendship_NoActionPt:
            return 1900030;
        case eErrorId::Friendship_HelpNum:
            return 1748024;
        // Letters
        case eErrorId::Mail_AttachNotReceive:
            return 1756311;
        case eErrorId::Mail_AttachReceived:
            return 1756312;
        case eErrorId::Mail_NoAttach:
            return 1756313;
        case eErrorId::Mail_ErrMailId:
            return 1756314;
        case eErrorId::Mail_MailExpired:
            return 1756315;
        default:
            return 0;
    }
}

}  // namespace

bool SysPluginNet::Sys_SendNetMessage(std::int32_t type, void* ptr, std::int32_t size) {
    return ZORProtocol::SendCheck(type) && Ivra::Call.GameNet_SendNetMessage(type, ptr, size, true, true);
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

void SysPluginNet::Sys_ConnectLoginServer(const std::string& ip, std::uint32_t port, std::uint64_t JuxID,
                                          std::uint64_t juxGameID, const std::string& juxToken,
                                          std::uint32_t AppVer) {
    Ivra::Call.GameNet_ConnectLoginServer(ip.c_str(), port, JuxID, juxGameID, juxToken.c_str(), AppVer);
}

// No exception may cross into the library.
void SysPluginNet::Sys_RegistConnectCloseNotify() {
    Ivra::Call.GameNet_RegistConnectCloseNotify([](std::int32_t error) {
        Guarded("the lost connection", nullptr, [=] { OnRespDisconnect(error); });
    });
}
void SysPluginNet::Sys_RegisterMessageHandlerCallback() {
    Ivra::Call.GameNet_RegisterMessageHandlerCallback([](std::int32_t type, void* buffer) {
        Guarded("a message", nullptr, [=] { MessageTable::Dispatch(type, buffer); });
    });
}

std::string SysPluginNet::GetMacAddress() {
    return Device::HardwareAddress();
}
