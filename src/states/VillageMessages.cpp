/*
 * Sends the request to enter a village and handles the server's answers about entering and about
 * decorative points. An entry answer is first turned into a scene, then written to CacheLoginData
 * for that scene, and only then leads to further requests. Those follow just when the player is
 * already in StateBasicControl, and they differ between the player's own village and someone
 * else's. The table at the end ties each packet id to its handler.
 */
#include "states/VillageMessages.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectMessages.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "protocol/PacketIds.h"
#include "protocol/records/VillageRecords.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/PlayerOrders.h"
#include "session/MessageTable.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/chat/PlayerChat.h"
#include "ui/badges/RedPointKinds.h"

using Protocol::eErrorId;
using Village = Protocol::Outer::Village::ePacketId;

// Requests

void ZORProtocol::Q_EnterVillage(std::uint32_t village) {
    Log::Info("Q_EnterVillage");
    Send(Village::Q_EnterVillage, village);
}

namespace {

// Into the village

/// The scene that shows a village of that look.
std::optional<SceneList> SceneOf(std::int32_t villageStyle) {
    // Two lookups in a row: the style's row, then the scene its SceneId points to. If no scene
    // comes out, A_EnterVillage treats it like a refused entry.
    const auto look = GameDataManager::GetData<PlayerFarmList>(villageStyle, Key::Row);
    return GameDataManager::GetLinked<SceneList>(look, &PlayerFarmList::SceneId, Key::Any);
}

void A_EnterVillage(const Protocol::Outer::Village::A_EnterVillage& answer) {
    Log::Info("A_EnterVillage");
    const bool entered = SysPluginNet::CheckSuccess(answer.Result);
    // A refusal and a style without a scene end alike: back to StateLaunch, before any of the
    // cached data below has changed.
    const auto scene = entered ? SceneOf(answer.PKeyVillageStyle) : std::nullopt;
    if (!scene) return void(StateManager::ChangeState<StateLaunch>());

    CacheLoginData::SettingDataBeforeEnterScene(*scene, eBigMapUnitType::Village, answer.PKeyVillageStyle,
                                                {answer.X, 0, answer.Y});
    CacheLoginData::set_village_id(static_cast<std::int32_t>(answer.VillageId));
    CacheLoginData::VillageOwnerId = answer.VillageOwnerId;
    if (!StateManager::IsState<StateBigMap>()) {  // it shows first where the player comes from
        CacheLoginData::BigMapId = answer.BigMapId;
        CacheLoginData::BigMapGrid = answer.BigMapGrid;
    }
    RedPointSystem::SetStatusForCall(SystemID::CaravanData, true);
    // In any other state the cache is filled by now, but no lists are requested and the chat keeps
    // the village id it had.
    if (!StateManager::IsState<StateBasicControl>()) return;

    if (CacheLoginData::IsSelfVillage()) {
        auto& unit = PlayerData::Of<PlayerUnit>();
        unit.MapId = answer.BigMapId;
        unit.Unit.Grid = answer.BigMapGrid;
        ZORProtocol::Request_Q_GetVillageCollectList();
    } else {
        ZORProtocol::Request_Q_GuestGetCollectList(CacheLoginData::VillageOwnerId);
        // What its owner needs: the board shows it, and the bar has a button for it.
        PlayerData::Of<PlayerOrders>().ClearVillageHelpOrders();
        // The orders of the village before are cleared ahead of this request, so they can't pass
        // for this owner's while the answer is on its way.
        ZORProtocol::Request_Q_HelpOrderGetList(CacheLoginData::VillageOwnerId, {});
    }

    auto& chat = PlayerData::Of<PlayerChat>();
    // Stores the new id and hands back the old one. With -1 stored, or on coming back to the same
    // village, the messages stay; going from village 7 to village 9 clears them.
    const std::int64_t before = std::exchange(chat.LastVillageChannelId, answer.VillageId);
    if (before != -1 && before != answer.VillageId) chat.ClearChannelChatMsg(ChannelType::Villiage);
}

void Response_A_GetDecorativePoint(eErrorId result, std::uint32_t points) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    // Stored before the event goes out, so a listener that reads the profile finds the new number.
    // A failed answer leaves the old points and raises nothing.
    PlayerData::Of<PlayerProfile>().data.DecorativePoint = points;
    ZOREvent::Raise(OnGetDecorativePoint{points});
}

const RegProtocol handlers[] = {
    {Village::A_EnterVillage, &A_EnterVillage},
    {Village::A_GetDecorativePoint, &Response_A_GetDecorativePoint},
};

}  // namespace
