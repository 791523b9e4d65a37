// An invented neighbour who comes by while the player is in a village, waves, looks around and goes home.

#include "ivra/world/Neighbour.h"

#include <cmath>
#include <numbers>

#include <glm/geometric.hpp>

#include "ivra/avatar/Looks.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/session/Village.h"
#include "ivra/social/Chat.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Ground.h"
#include "protocol/ErrorId.h"
#include "protocol/records/MoveRecords.h"
#include "protocol/records/PlayerRecords.h"

namespace {

using namespace Protocol::Outer;
using Protocol::eErrorId;
using Protocol::Data::PlayerLooks;

constexpr std::int32_t waving = 1;  // row of `MotionList`
constexpr float speed = 4;          // units a second, as the player's

Vector3 place;    // where the neighbour is, or is going
double wait = 0;  // seconds until the next step
int step = -1;    // of the visit, -1: there is no village

void Notify(AOI::eAOIStatus status, float moveTime) {
    network::Send(11801, AOI::N_AOIUpdate{neighbour::id, place.x, place.z, moveTime, status, 1});
}

/// A point so far from the player, on the side of an angle in degrees, or on the next side where nothing
/// stands between the two.
Vector3 Beside(float distance, float angle) {
    const Vector3 player = ground::PlayerPosition();
    const auto at = [&](float degrees) {
        const float turn = degrees * std::numbers::pi_v<float> / 180;
        return player + Vector3(std::sin(turn), 0, std::cos(turn)) * distance;
    };
    for (float more = 0; more < 360; more += 30)
        if (ground::IsFree(player, at(angle + more))) return at(angle + more);
    return at(angle);
}

void WalkTo(Vector3 target) {
    const float seconds = glm::distance(place, target) / speed;
    place = target;
    Notify(AOI::eAOIStatus::Move, seconds);
    wait = seconds + 0.5;
}

void Wave() {
    const Vector3 way = ground::PlayerPosition() - place;
    const float direction = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    network::Send(8404, Action::N_PlayerAction{neighbour::id, waving, direction, place.x, place.z, 0});
    chat::TalkInVillage(neighbour::id);
    wait = 5;
}

void NextStep() {
    switch (step++) {
        case 0:
            place = Beside(16, 3);
            Notify(AOI::eAOIStatus::Enter, 0);
            if (village::IsHome()) village::Receive(neighbour::id);
            wait = 0.2;
            return;
        case 1:
            return WalkTo(Beside(2.5f, 40));
        case 3:
            return WalkTo(Beside(5, 110));
        case 4:
            return WalkTo(Beside(4, -60));
        case 2:
        case 5:
            return Wave();
        case 6:
            return WalkTo(Beside(18, -60));
        default:
            Notify(AOI::eAOIStatus::Leave, 0);
            step = 0;
            wait = 45;
    }
}

void Update(double seconds) {
    if (!network::IsConnected() || !FindTwin("World")) {
        step = -1;
        return;
    }
    if (step < 0) {
        step = 0;
        wait = 8;
    }
    wait -= seconds;
    if (wait <= 0) NextStep();
}

[[maybe_unused]] const bool started = (library::EachUpdate(Update), true);

/// The neighbour comes now, or takes the next step of the visit.
const Command comes("neighbour", [](const Words&) { wait = 0; });

const network::On move(8401, "Q_PlayerMove", PackedSize<Action::A_PlayerMove>, [](network::Request& request) {
    const auto target = request.Read<Action::Q_PlayerMove>();
    if (request.broken || !std::isfinite(target.Target.x) || !std::isfinite(target.Target.y)) return;
    if (village::IsHome()) {
        TheProfile().place = {target.Target.x, target.Target.y};
        state::ChangedALittle();
    }
    network::Send(8402, Action::A_PlayerMove{eErrorId::Success, target.Target, target.TimeLeft});
});

/// Nobody is there to see it.
const network::On action(8403, "Q_PlayerAction", 0, [](network::Request&) {});

}  // namespace

PlayerLooks neighbour::Looks() {
    PlayerLooks robin = looks::OfPreset(tables::Variable(79, 2));
    robin.RoleName = "Robin";
    robin.Avatar.ColorData = {0, 73000015, 73000023, 73000033, 73000042, 73000052};
    return robin;
}
