// What the server says of the player when they enter the game.

#include <utility>

#include "avatar/OwnLooks.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerMoney.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/progress/ProgressMessages.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "world/World.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::eErrorId;
using Protocol::Outer::Information::ePacketId;
using namespace Protocol::Data;

PlayerProfile& Profile() {
    return ::PlayerData::Of<PlayerProfile>();
}

// Without these nobody can play

/// Which of them have ever come.
struct EntryRecords {
    bool profile = false, place = false, money = false, village = false;
};

/// Whether a record came. One that is refused while nothing is known yet ends the session: the player would
/// come in as a stranger of level 0.
bool Comes(eErrorId result, bool EntryRecords::*record) {
    bool& isKnown = ::PlayerData::Of<EntryRecords>().*record;
    if (SysPluginNet::CheckSuccess(result)) return isKnown = true;
    if (!isKnown) {
        SysPluginNet::Sys_CloseConnect();
        SysPluginNet::OnRespDisconnect(static_cast<std::int32_t>(result));
    }
    return false;
}

// After a lost connection windows may be open that show what was known before: they hear of each change.

void A_PlayerData(eErrorId result, const Protocol::Data::PlayerData& data) {
    Log::Info("A_PlayerData");
    if (!Comes(result, &EntryRecords::profile)) return;
    const auto before = std::exchange(Profile().data, data);
    Log::Info("Player ID : {}", data.PlayerId);
    if (before.PlayerId != data.PlayerId) return;
    if (before.Level != data.Level) ZOREvent::Raise(OnLevelChanged{before.Level, data.Level});
    if (before.Exp != data.Exp) ZOREvent::Raise(OnExpChanged{before.Exp, data.Exp});
    if (before.DecorativePoint != data.DecorativePoint)
        ZOREvent::Raise(OnGetDecorativePoint{data.DecorativePoint});
    if (before.PlayPoint != data.PlayPoint)
        ZORProtocol::onRefreshPlayerPointEvent()(before.PlayPoint, data.PlayPoint);
}

void A_Locate(eErrorId result, const PlayerLocate& locate) {
    Log::Info("A_Locate");
    if (!Comes(result, &EntryRecords::place)) return;
    Profile().locate = locate;
    if (PlayerEntity* player = PlayerEntity::mainPlayer())
        World::UpdatePlayerPos::Do(World::Instance(), player->object->transform.Position());
}

void A_Currency(eErrorId result, const PlayerCurrency& currency) {
    Log::Info("A_Currency");
    if (Comes(result, &EntryRecords::money)) ::PlayerData::Of<PlayerMoney>().SetCurrencies(currency);
}

void A_Looks(eErrorId result, const PlayerLooks& looks) {
    Log::Info("A_Looks");
    if (SysPluginNet::CheckSuccess(result)) TakeOwnLooks(looks);
}

void A_Resume(eErrorId result, const PlayerResume& resume) {
    Log::Info("A_Resume");
    if (SysPluginNet::CheckSuccess(result)) Profile().resume = resume;
}

void A_Village(eErrorId result, const PlayerVillage& village) {
    Log::Info("A_Village");
    if (Comes(result, &EntryRecords::village)) Profile().village = village;
}

const RegProtocol handlers[] = {
    {ePacketId::A_PlayerData, &A_PlayerData}, {ePacketId::A_Locate, &A_Locate},
    {ePacketId::A_Currency, &A_Currency},     {ePacketId::A_Looks, &A_Looks},
    {ePacketId::A_Resume, &A_Resume},         {ePacketId::A_Village, &A_Village},
};

}  // namespace
