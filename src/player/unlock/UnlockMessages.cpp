// What the player unlocks, as the server says.

#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/unlock/NativePlayerDataManager.h"
#include "player/unlock/PlayerUnlocks.h"
#include "protocol/PacketIds.h"
#include "protocol/records/RefreshRecords.h"
#include "session/SysPluginNet.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer;
using Protocol::eErrorId;

/// The game library has handed over all flags.
void Response_Info_A_Unlock(eErrorId result) {
    const bool isSuccess = SysPluginNet::CheckSuccess(result);
    NativePlayerDataManager* flags = NativePlayerDataManager::_instance();
    if (!flags) return;
    isSuccess ? flags->SetUnlockFlagsToPlayerData() : flags->ForgetUnlockFlags();
}

void Response_A_Unlock(eErrorId result, std::int32_t unlockPKey) {
    if (!SysPluginNet::CheckSuccess(result)) return ZOREvent::Raise(OnFeatureUnlockFailed{unlockPKey});
    UIPromptMessage::CenterMsg(1810057);
    ZOREvent::Raise(OnFeatureUnlockSucceed{unlockPKey});
}

void Response_N_RefreshUnlockFlag(const Refresh::RefreshUnlockFlag& flag) {
    PlayerData::Of<PlayerUnlocks>().SetSingleUnlockFlag(flag.Id, flag.value);
}

const RegProtocol handlers[] = {
    {Information::ePacketId::A_Unlock, &Response_Info_A_Unlock},
    {Unlock::ePacketId::A_Unlock, &Response_A_Unlock},
    {Refresh::ePacketId::N_RefreshUnlockFlag, &Response_N_RefreshUnlockFlag},
};

}  // namespace
