// The player's wardrobe as the server has it, and what they ask to wear.

#include "avatar/OwnLooks.h"
#include "avatar/PlayerClothes.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "world/entities/players/AvatarMessages.h"
#include "world/entities/players/PlayerEntity.h"

using Protocol::eErrorId;
using Protocol::Outer::Information::ePacketId;
using Clothes = Protocol::Outer::Wardrobe::ePacketId;

namespace {

/// Something was asked for since the last refusal: of several refusals only the first asks for the looks.
bool bClothOK = false;

void Ask(const char* name, Clothes request, std::int32_t avatarListKey) {
    Log::Info("{}", name);
    bClothOK = true;
    ZORProtocol::Send(request, avatarListKey);
}

/// The character shows the change already. When it may not, the server says how it really looks.
void Answer(const char* name, eErrorId result) {
    Log::Info("{}", name);
    if (SysPluginNet::CheckSuccess(result)) return KeepOwnLooks();
    if (std::exchange(bClothOK, false) && PlayerEntity::mainPlayer()) ZORProtocol::Q_Avatar(OwnId());
}

void A_WardrobeList(const Protocol::PktVariableHeader& header, const std::vector<std::int32_t>& pkeys) {
    static MessageList<std::int32_t> list;
    Log::Info("A_WardrobeList");
    if (!list.Add(header, pkeys)) return;
    auto& wardrobe = PlayerData::Of<PlayerClothes>();
    wardrobe.ClearCloth();
    for (const std::int32_t pkey : list.Take())
        wardrobe.AddCloth(pkey);
}
void A_Wardrobe(eErrorId result) {
    Log::Info("A_Wardrobe");
    SysPluginNet::CheckSuccess(result);
}

const RegProtocol handlers[] = {
    {ePacketId::A_WardrobeList, &A_WardrobeList},
    {ePacketId::A_Wardrobe, &A_Wardrobe},
    {Clothes::A_EquipClothes, +[](eErrorId result) { Answer("A_EquipClothes", result); }},
    {Clothes::A_UnEquipClothes, +[](eErrorId result) { Answer("A_UnEquipClothes", result); }},
};

}  // namespace

void ZORProtocol::Q_Wardrobe() {
    Send(ePacketId::Q_Wardrobe);
}
void ZORProtocol::Q_EquipClothes(std::int32_t avatarListKey) {
    Ask("Q_EquipClothes", Clothes::Q_EquipClothes, avatarListKey);
}
void ZORProtocol::Q_UnEquipClothes(std::int32_t avatarListKey) {
    Ask("Q_UnEquipClothes", Clothes::Q_UnEquipClothes, avatarListKey);
}
