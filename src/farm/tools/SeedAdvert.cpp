// Seeds for watching an advert.

#include "farm/plots/FarmlandData.h"
#include "farm/tools/UIFarmTool.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "shop/AdMobManager.h"

namespace {

void AskForSeeds() {
    ZORProtocol::Request_Q_ADBuySeed(std::exchange(PlayerData::Of<FarmlandData>().PKeyPlant, 0));
}
const AdReward seeds(eAdType::SeedSupply, &AskForSeeds);

void Response_A_ADBUYSeed(Protocol::eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    if (UIFarmTool* bar = UIFarmTool::Instance()) bar->UpdateAllPage();
}
const RegProtocol handler(Protocol::Outer::Shop::ePacketId::A_ADBUYSeed, &Response_A_ADBUYSeed);

}  // namespace
