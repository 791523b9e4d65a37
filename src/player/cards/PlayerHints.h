#pragma once

#include <deque>
#include <map>
#include <span>
#include <vector>

#include "protocol/records/social/HintRecords.h"

/// Whether other players need help, as far as it was asked for: `PlayerData::Of<PlayerHints>()`. Event:
/// `OnGetHintDataSucceed`.
class PlayerHints {
public:
    using HintData = Protocol::Data::HintData;
    using ePlayerHintType = Protocol::ePlayerHintType;

    void SetPlayerHintData(std::uint32_t playerId, std::span<const HintData> data);
    /// Null for a player who wasn't asked for, or was forgotten for newer ones.
    const std::vector<HintData>* GetPlayerHintData(std::uint32_t playerId) const;
    std::uint32_t GetPlayerHintNumByType(std::uint32_t playerId, ePlayerHintType hintType) const;
    void ClearPlayerHintDatas();

private:
    static constexpr std::size_t c_maxKeys = 50;

    std::map<std::uint32_t, std::vector<HintData>> m_playerHintDatas;
    std::deque<std::uint32_t> m_playerHintKeys;  // the oldest first
};

namespace ZORProtocol {

void Request_Q_PlayerHint(std::uint32_t playerId);

}  // namespace ZORProtocol
