// The player in the chat: whether they are heard.

#include "ivra/social/Chat.h"

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/player/things/Items.h"
#include "ivra/session/Entry.h"
#include "ivra/social/ChatRooms.h"
#include "ivra/tables/Tables.h"
#include "protocol/PacketIds.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::Chat;

bool isBanned = false;
const state::Kept keptChatBan("chatBan", isBanned);

void TellOfBan() {
    network::Send(ePacketId::A_OperateBan, A_OperateBan{isBanned ? 1u : 0u, TheProfile().data.PlayerId});
}
const entry::Ready ready(&TellOfBan);

/// The player may no longer write; `ban 0` allows it again.
const Command ban("ban", [](const Words& words) {
    isBanned = NumberAt(words, 1, 1) != 0;
    state::Changed();
    TellOfBan();
});

/// Why the player isn't heard.
eErrorId Refusal(const Q_SendChat& said) {
    constexpr std::int32_t farCooldown = 38, nearCooldown = 39, neededLevel = 129, broadcastItem = 121;
    const bool isFar = said.nChannelType == ChannelType::World || said.nChannelType == ChannelType::Language;
    const bool isToGuild = said.nChannelType == ChannelType::Guild;
    if (isToGuild && guilds::SignOf(TheProfile().data.PlayerId).id == 0)
        return eErrorId::Guild_Common_PlayerNotGuildMember;
    if (!isFar && !isToGuild && said.nChannelType != ChannelType::Villiage)
        return eErrorId::PlayerChat_NoPlayer;
    if (said.nSenderType != SenderType::PERSONAL && said.nSenderType != SenderType::PERSONAL_BROADCAST)
        return eErrorId::PlayerChat_NoPlayer;  // the system has no player
    if (isBanned) return eErrorId::PlayerChat_Ban;
    if (std::cmp_less(TheProfile().data.Level, tables::Variable(neededLevel, 0)))
        return eErrorId::PlayerChat_LevelLimit;
    constexpr double slack = 1;  // the client's clock is another one
    const double wait = tables::Variable(isFar ? farCooldown : nearCooldown, 0) - slack;
    if (library::Seconds() - chat::RoomOf(said.nChannelType).spoke < wait) return eErrorId::PlayerChat_InCD;
    if (said.nSenderType == SenderType::PERSONAL_BROADCAST &&
        !items::Take(tables::Variable(broadcastItem, 0), 1))
        return eErrorId::PlayerChat_BroadcastChatCostItemLimit;
    return eErrorId::Success;
}

const network::On send(16003, "Q_SendChat", PackedSize<eErrorId>, [](auto& request) {
    const auto said = request.template Read<Q_SendChat>();
    if (request.broken) return;
    if (const eErrorId refusal = Refusal(said); refusal != eErrorId::Success)
        return network::Send(ePacketId::A_SendChatError, refusal);
    const std::string content = said.strContent;
    chat::RoomOf(said.nChannelType).spoke = library::Seconds();
    chat::Say(said.nChannelType,
              {.player = TheProfile().data.PlayerId, .sender = said.nSenderType, .text = content});
    if (constexpr std::string_view text = "[Type]1[Msg]"; content.starts_with(text))
        chat::AnswerPlayer(said.nChannelType, content.substr(text.size()));
});

}  // namespace
