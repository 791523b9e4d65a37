// Who comes by while the player is at home: every few minutes the neighbour, or a friend who is online. In
// somebody else's village it is the owner who comes to see the guest. They wave, talk, look around and go.

#include <cmath>
#include <numbers>
#include <vector>

#include <glm/geometric.hpp>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/people/People.h"
#include "ivra/session/Village.h"
#include "ivra/social/Chat.h"
#include "ivra/social/Likes.h"
#include "ivra/world/ground/Ground.h"
#include "protocol/records/MoveRecords.h"

namespace {

using namespace Protocol::Outer;

constexpr std::int32_t waving = 1;  // row of `MotionList`
constexpr float speed = 4;          // units a second, as the player's

std::uint32_t visitor = people::robin;
Vector3 place;             // where the visitor is, or is going
std::vector<Vector3> way;  // on from there
double wait = 0;           // seconds until the next step
int step = -1;             // of the visit, -1: there is no village

/// Until somebody comes again.
double Pause() {
    return village::IsHome() ? 300 : 90;
}

/// Robin, then the friends who are there, in turn; 0 when nobody comes.
std::uint32_t NextVisitor() {
    if (!village::IsHome())
        return village::IsGuest() && people::IsOnline(village::Host()) ? village::Host() : 0;
    std::vector<std::uint32_t> all;
    if (!people::IsBlocked(people::robin)) all.push_back(people::robin);
    for (const std::uint32_t player : people::Friends())
        if (player != people::robin && people::IsOnline(player)) all.push_back(player);
    static std::size_t turn = 0;
    return all.empty() ? 0 : all[turn++ % all.size()];
}

void Notify(AOI::eAOIStatus status, float moveTime) {
    network::Send(11801, AOI::N_AOIUpdate{visitor, place.x, place.z, moveTime, status, 1});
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

/// On to the next place of the way. That it turns there is told a little early, so that nobody halts.
void WalkOn() {
    constexpr double early = 0.1, rest = 0.5;
    const float seconds = glm::distance(place, way.front()) / speed;
    place = way.front();
    way.erase(way.begin());
    Notify(AOI::eAOIStatus::Move, seconds);
    wait = seconds + (way.empty() ? rest : -early);
}

void WalkTo(Vector3 target) {
    way = ground::FindWay(place, target);
    if (way.empty()) way = {target};
    WalkOn();
}

void Wave(chat::Occasion occasion) {
    const Vector3 way = ground::PlayerPosition() - place;
    const float direction = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    network::Send(8404, Action::N_PlayerAction{visitor, waving, direction, place.x, place.z, 0});
    chat::TalkInVillage(visitor, occasion);
    wait = 5;
}

void NextStep() {
    switch (step++) {
        case 0:
            visitor = NextVisitor();
            if (visitor == 0) {
                step = 0;
                wait = Pause();
                return;
            }
            place = Beside(16, 3);
            Notify(AOI::eAOIStatus::Enter, 0);
            if (village::IsHome()) {
                village::Receive(visitor);
                likes::Leave(visitor);
            }
            wait = 0.2;
            return;
        case 1:
            return WalkTo(Beside(2.5f, 40));
        case 2:
            return Wave(village::IsHome() ? chat::Occasion::ComesBy : chat::Occasion::HasGuest);
        case 3:
            return WalkTo(Beside(5, 110));
        case 4:
            return WalkTo(Beside(4, -60));
        case 5:
            return Wave(chat::Occasion::Leaves);
        case 6:
            return WalkTo(Beside(18, -60));
        default:
            Notify(AOI::eAOIStatus::Leave, 0);
            step = 0;
            wait = Pause();
    }
}

void Update(double seconds) {
    if (!network::IsConnected() || !FindTwin("World")) {
        step = -1;
        return;
    }
    if (step < 0) {
        step = 0;
        way.clear();
        wait = village::IsHome() ? Pause() / 2 : 8;
    }
    wait -= seconds;
    if (wait <= 0) way.empty() ? NextStep() : WalkOn();
}

const library::EachUpdate visitorsCome(Update);

/// The visitor comes now, or takes the next step of the visit.
const Command comes("neighbour", [](const Words&) {
    way.clear();
    wait = 0;
});

}  // namespace
