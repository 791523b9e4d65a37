// The server's notices of the player's wardrobe.

#include "avatar/PlayerClothes.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "ui/badges/RedPointKinds.h"

namespace {

enum class eWardrobeUpdate : std::uint32_t { Add, Del };

void N_RefreshWardrobe(eWardrobeUpdate type, std::int32_t pkey) {
    auto& clothes = PlayerData::Of<PlayerClothes>();
    if (type == eWardrobeUpdate::Add) {
        Log::Info("N_RefreshWardrobe Add : {}", pkey);
        clothes.AddCloth(pkey);
    } else if (type == eWardrobeUpdate::Del) {
        Log::Info("N_RefreshWardrobe Remove : {}", pkey);
        clothes.RemoveCloth(pkey);
    } else {
        return;
    }
    RedPointClothUnit::SetStatusForCall(pkey, type == eWardrobeUpdate::Add);
}

const RegProtocol handlers[] = {{Protocol::Outer::Refresh::ePacketId::N_RefreshWardrobe, &N_RefreshWardrobe}};

}  // namespace
