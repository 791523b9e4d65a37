// The server's notices of the player's name and looks.

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::Data::Avatar;
using Protocol::Outer::Refresh::ePacketId;

PlayerProfile& Profile() {
    return PlayerData::Of<PlayerProfile>();
}

void Response_N_RefreshRoleName(const FixedText<33>& name) {
    Profile().looks.RoleName = name;
    auto& cards = MeishiManager::Instance();
    auto card = cards.GetMeishiInCache(Profile().PlayerId());
    if (card.PlayerId != 0) {
        card.RoleName = name;
        cards.SetMeishiCache(card);
    }
    ZOREvent::Raise(OnRoleNameChanged{});
}

void Response_N_RefreshGender(std::uint32_t gender) {
    Profile().looks.Gender = gender;
}

/// A part of the looks that the player's character shows at once.
template <auto part>
void Refresh(const std::remove_reference_t<decltype(std::declval<Avatar>().*part)>& value) {
    Profile().looks.Avatar.*part = value;
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->LoadFromLooks(Profile().looks);
}

void Response_N_RefreshFishingRod(std::int32_t rod) {
    Log::Info("N_RefreshFishingRod");
    Profile().looks.Avatar.FishingRodPKey = rod;
    ZOREvent::Raise(OnAvatarChanged{Profile().PlayerId(), Profile().looks});
}

const RegProtocol handlers[] = {
    {ePacketId::N_RefreshRoleName, &Response_N_RefreshRoleName},
    {ePacketId::N_RefreshGender, &Response_N_RefreshGender},
    {ePacketId::N_RefreshFaceData, &Refresh<&Avatar::FaceData>},
    {ePacketId::N_RefreshStyleData, &Refresh<&Avatar::StyleData>},
    {ePacketId::N_RefreshColorData, &Refresh<&Avatar::ColorData>},
    {ePacketId::N_RefreshFishingRod, &Response_N_RefreshFishingRod},
};

}  // namespace
