// The player's VIP standing, as the server answers at game entry.

#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "shop/PlayerVip.h"

namespace {

void N_Information(const Protocol::Outer::VipInfo::N_Information& info) {
    PlayerData::Of<PlayerVip>().SetVipInfo(info);
}

const RegProtocol handlers[] = {{Protocol::Outer::VipInfo::ePacketId::N_Information, &N_Information}};

}  // namespace
