/*
 * Keeps the hints of a limited number of players. An answer from the server replaces that player's
 * hints, pushes out the oldest entry when there are too many, and raises an event.
 */
#include "player/cards/PlayerHints.h"

#include <algorithm>

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

PLAYER_PART(PlayerHints);

using namespace Protocol::Outer::Hint;

void PlayerHints::SetPlayerHintData(std::uint32_t playerId, std::span<const HintData> data) {
    // The queue holds each player once, in the order of first arrival. New hints for a known
    // player don't move them back, so they go no later than before.
    if (!m_playerHintDatas.contains(playerId)) m_playerHintKeys.push_back(playerId);
    m_playerHintDatas[playerId].assign(data.begin(), data.end());
    if (m_playerHintKeys.size() > c_maxKeys) {
        m_playerHintDatas.erase(m_playerHintKeys.front());
        m_playerHintKeys.pop_front();
    }
    ZOREvent::Raise(OnGetHintDataSucceed{playerId});
}

// Points into the store: it ends when the player is pushed out or everything is cleared.
const std::vector<PlayerHints::HintData>* PlayerHints::GetPlayerHintData(std::uint32_t playerId) const {
    const auto found = m_playerHintDatas.find(playerId);
    return found == m_playerHintDatas.end() ? nullptr : &found->second;
}

// Gives 0 both for a player without hints and for a type that isn't among them.
std::uint32_t PlayerHints::GetPlayerHintNumByType(std::uint32_t playerId, ePlayerHintType hintType) const {
    const auto* hints = GetPlayerHintData(playerId);
    if (!hints) return 0;
    const auto found = std::ranges::find(*hints, hintType, &HintData::Type);
    return found == hints->end() ? 0 : found->Value;
}

// Both must go together, since a number left in the queue would still count towards the limit.
void PlayerHints::ClearPlayerHintDatas() {
    m_playerHintDatas.clear();
    m_playerHintKeys.clear();
}

void ZORProtocol::Request_Q_PlayerHint(std::uint32_t playerId) {
    Send(ePacketId::Q_PlayerHint, playerId);
}

static void Response_A_PlayerHint(const A_PlayerHint& answer) {
    if (SysPluginNet::CheckSuccess(answer.ErrorId))
        PlayerData::Of<PlayerHints>().SetPlayerHintData(answer.TargetPlayerId, answer.HintDatas);
}
static const RegProtocol handlers[] = {{ePacketId::A_PlayerHint, &Response_A_PlayerHint}};
