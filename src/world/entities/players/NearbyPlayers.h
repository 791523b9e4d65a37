#pragma once

#include "engine/core/life/Ref.h"
#include "protocol/records/MoveRecords.h"

class BlockEntityManager;

/// Keeps the other players of a village where the server says they are, and measures how soon it answers the
/// player's own moves. The village state owns one for as long as it lasts:
///
///     std::optional<NearbyPlayers> _nearby;
///     _nearby.emplace(*blockEntityManager);
class NearbyPlayers : public Tracked {
public:
    explicit NearbyPlayers(BlockEntityManager& players);

private:
    void A_PlayerMove(const Protocol::Outer::Action::A_PlayerMove& answer);
    void N_AOIUpdate(const Protocol::Outer::AOI::N_AOIUpdate& notice);
    void N_PlayerAction(const Protocol::Outer::Action::N_PlayerAction& notice);

    Ref<BlockEntityManager> _players;
};
