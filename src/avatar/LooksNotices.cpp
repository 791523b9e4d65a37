// What the server says of the player's name and of how players look.

#include <utility>

#include "avatar/OwnLooks.h"
#include "avatar/UIAvatarSet.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/UIManager.h"
#include "world/entities/players/AvatarMessages.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::Avatar;
using Protocol::Data::PlayerLooks;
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

template <auto part>
void Refresh(const std::remove_reference_t<decltype(std::declval<Avatar>().*part)>& value) {
    PlayerLooks looks = Profile().looks;
    looks.Avatar.*part = value;
    TakeOwnLooks(looks);
}
constexpr auto Response_N_RefreshFaceData = &Refresh<&Avatar::FaceData>;
constexpr auto Response_N_RefreshStyleData = &Refresh<&Avatar::StyleData>;
constexpr auto Response_N_RefreshColorData = &Refresh<&Avatar::ColorData>;

void Response_N_RefreshFishingRod(std::int32_t pkey) {
    Log::Info("N_RefreshFishingRod");
    Refresh<&Avatar::FishingRodPKey>(pkey);
}

void A_Avatar(eErrorId result, std::uint32_t playerId, const PlayerLooks& looks,
              std::uint64_t /*lookUpdateTime*/) {
    Log::Info("A_Avatar");
    if (!SysPluginNet::CheckSuccess(result)) return;
    playerId == Profile().PlayerId() ? TakeOwnLooks(looks)
                                     : ZOREvent::Raise(OnAvatarChanged{playerId, looks});
}

void A_AlterAvatar(eErrorId result) {
    Log::Info("A_AlterAvatar");
    // The character still shows what is refused, and an earlier answer may have been taken for this one's.
    SysPluginNet::CheckSuccess(result) ? KeepOwnLooks() : ZORProtocol::Q_Avatar(OwnId());
}

const RegProtocol handlers[] = {
    {ePacketId::N_RefreshRoleName, &Response_N_RefreshRoleName},
    {ePacketId::N_RefreshGender, &Response_N_RefreshGender},
    {ePacketId::N_RefreshFaceData, Response_N_RefreshFaceData},
    {ePacketId::N_RefreshStyleData, Response_N_RefreshStyleData},
    {ePacketId::N_RefreshColorData, Response_N_RefreshColorData},
    {ePacketId::N_RefreshFishingRod, &Response_N_RefreshFishingRod},
    {Protocol::Outer::Character::ePacketId::A_Avatar, &A_Avatar},
    {Protocol::Outer::Character::ePacketId::A_AlterAvatar, &A_AlterAvatar},
};

}  // namespace

void TakeOwnLooks(const PlayerLooks& now) {
    const PlayerLooks before = std::exchange(Profile().looks, now);
    if (before.RoleName != now.RoleName) ZOREvent::Raise(OnRoleNameChanged{});
    auto* window = UIManager::GetUI<UIAvatarSet>();
    if (window && window->isShow()) return window->FollowLooks(before);
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (ZORProtocol::Bytes(player ? player->looks : before) != ZORProtocol::Bytes(now))
        ZOREvent::Raise(OnAvatarChanged{Profile().PlayerId(), now});
}

/// The player's character shows it. In a window that was opened again meanwhile it shows more than that, and
/// nothing of it once that was left without changes. Then the server says how the player looks.
void KeepOwnLooks() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const bool isAsBefore =
        player && ZORProtocol::Bytes(player->looks) == ZORProtocol::Bytes(Profile().looks);
    isAsBefore || UIManager::IsShow<UIAvatarSet>() ? ZORProtocol::Q_Avatar(OwnId())
                                                   : ZORProtocol::AlterAvatar();
}
