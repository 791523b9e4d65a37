// Where the player walks, and what they do there: nobody else is there to see it.

#include <cmath>

#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/session/Village.h"
#include "protocol/ErrorId.h"
#include "protocol/records/MoveRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

const network::On move(8401, "Q_PlayerMove", PackedSize<Action::A_PlayerMove>, [](network::Request& request) {
    const auto target = request.Read<Action::Q_PlayerMove>();
    // A broken request or a target that is NaN or infinite ends here, without an answer and before
    // it can get into the kept profile.
    if (request.broken || !std::isfinite(target.Target.x) || !std::isfinite(target.Target.y)) return;
    // Elsewhere the place isn't kept, but the move is still answered with Success below.
    if (village::IsHome()) {
        TheProfile().place = {target.Target.x, target.Target.y};
        state::ChangedALittle();
    }
    network::Send(8402, Action::A_PlayerMove{eErrorId::Success, target.Target, target.TimeLeft});
});

// Accepted without reading anything, and nothing is sent back.
const network::On action(8403, "Q_PlayerAction", 0, [](network::Request&) {});

}  // namespace
