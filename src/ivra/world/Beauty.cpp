/*
 * Adds up the decorative points of a village and answers the client's question about the player's
 * own. Both kinds of village go through Count, which passes over what has no row and buildings
 * that aren't in use. The sum is worked out anew at each call; only the player's own is also
 * stored, in the profile.
 */
#include "ivra/world/Beauty.h"

#include <vector>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/others/OthersVillages.h"

namespace {

std::uint32_t Count(std::span<const UpdateBuilding> buildings, std::span<const land::Block> land) {
    std::int32_t points = 0;
    for (const UpdateBuilding& building : buildings)
        if (const auto* row = buildings::RowOf(building); row && buildings::IsInUse(building))
            points += row->DecorativePoint;
    for (const land::Block& block : land)
        if (const auto* row = blocks::RowOf(block.pkey)) points += row->DecorativePoint;
    return static_cast<std::uint32_t>(points);
}

const network::On question(8624, "Q_GetDecorativePoint", 8, [](auto&) {
    network::Send(Protocol::Outer::Village::ePacketId::A_GetDecorativePoint, Protocol::eErrorId::Success,
                  BeautyOf(TheProfile().data.PlayerId));
});

}  // namespace

std::uint32_t BeautyOf(std::uint32_t player) {
    auto& own = TheProfile().data;
    if (player != own.PlayerId) return Count(others::BuildingsOf(player), others::LandOf(player));
    const std::uint32_t points = Count(buildings::All(), blocks::TheState().laid);
    // Stores the new sum and compares the old one, so that asking again without a change doesn't
    // mark the state as changed.
    if (std::exchange(own.DecorativePoint, points) != points) state::Changed();
    return points;
}
