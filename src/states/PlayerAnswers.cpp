// What the server says of the player when they enter the game.

#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "world/World.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::eErrorId;
using Protocol::Outer::Information::ePacketId;
using namespace Protocol::Data;

PlayerProfile& Profile() {
    return ::PlayerData::Of<PlayerProfile>();
}

void A_PlayerData(eErrorId result, const Protocol::Data::PlayerData& data) {
    Log::Info("A_PlayerData");
    if (!SysPluginNet::CheckSuccess(result)) return;
    Profile().data = data;
    Log::Info("Player ID : {}", data.PlayerId);
}

void A_Locate(eErrorId result, const PlayerLocate& locate) {
    Log::Info("A_Locate");
    if (!SysPluginNet::CheckSuccess(result)) return;
    Profile().locate = locate;
    if (PlayerEntity* player = PlayerEntity::mainPlayer())
        World::UpdatePlayerPos::Do(World::Instance(), player->object->transform.Position());
}

void A_Currency(eErrorId result, const PlayerCurrency& currency) {
    Log::Info("A_Currency");
    if (SysPluginNet::CheckSuccess(result)) ::PlayerData::Of<PlayerMoney>().currency = currency;
}

void A_Looks(eErrorId result, const PlayerLooks& looks) {
    Log::Info("A_Looks");
    if (SysPluginNet::CheckSuccess(result)) Profile().looks = looks;
}

void A_Resume(eErrorId result, const PlayerResume& resume) {
    Log::Info("A_Resume");
    if (SysPluginNet::CheckSuccess(result)) Profile().resume = resume;
}

void A_Village(eErrorId result, const PlayerVillage& village) {
    Log::Info("A_Village");
    if (SysPluginNet::CheckSuccess(result)) Profile().village = village;
}

const RegProtocol handlers[] = {
    {ePacketId::A_PlayerData, &A_PlayerData}, {ePacketId::A_Locate, &A_Locate},
    {ePacketId::A_Currency, &A_Currency},     {ePacketId::A_Looks, &A_Looks},
    {ePacketId::A_Resume, &A_Resume},         {ePacketId::A_Village, &A_Village},
};

}  // namespace
