// Into a village: where it lies, how it looks, and where the player stands in it. And who comes to see the
// player's own.

#include "ivra/session/Village.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/People.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Neighbour.h"
#include "native/Read.h"
#include "protocol/records/VillageRecords.h"

namespace {

using Protocol::eErrorId;
using enum Protocol::eQuestCondition;
using namespace Protocol::Outer;
using namespace Village;

constexpr std::int32_t style = 1;  // row of `PlayerFarmList`

bool isVisiting = false;
A_VillageVisitorList visitors;  // the newest first

const state::Part kept(
    "visitors", [] { return ToJson(visitors.VisitorDatas); },
    [](const Json& json) {
        isVisiting = false;
        visitors = {};
        FromJson(json, visitors.VisitorDatas);
    });

/// x and z of the point at which one arrives in the scene.
Vector2 Arrival() {
    const auto* look = tables::Find<PlayerFarmList>(style);
    const auto* scene = look ? tables::Find<SceneList>(look->SceneId) : nullptr;
    const auto point = scene ? scene->AppearPoint.GetArray<std::int32_t>() : std::nullopt;
    return point && point->size() >= 2 ? Vector2((*point)[0], (*point)[1]) : Vector2(0, 0);
}

const network::On enterVillage(8601, "Q_EnterVillage", PackedSize<A_EnterVillage>, [](auto& request) {
    const Profile& player = TheProfile();
    A_EnterVillage answer;
    answer.VillageId = request.template Read<std::uint32_t>();
    if (answer.VillageId != player.village.VillageId && answer.VillageId != neighbour::village.VillageId) {
        answer.Result = eErrorId::EnterVillage_NoVillage;
        return network::Send(ePacketId::A_EnterVillage, answer);
    }
    const bool wasVisiting = isVisiting;  // the client has lost the connection, and comes back
    isVisiting = answer.VillageId != player.village.VillageId;
    const bool knowsPlace = !isVisiting && player.place;
    const Vector2 arrival = knowsPlace ? Vector2((*player.place)[0], (*player.place)[1]) : Arrival();
    answer.VillageOwnerId = village::Host();
    answer.DomainIdList[0] = village::Farm();
    answer.PKeyVillageStyle = style;
    answer.X = arrival.x;
    answer.Y = arrival.y;
    answer.BigMapId = 1;
    answer.BigMapGrid = village::Grid();
    network::Send(ePacketId::A_EnterVillage, answer);
    if (isVisiting && !wasVisiting) deeds::Did(people::IsFriend(neighbour::id) ? VisitFriend : VisitAny);
});

const network::On visitorList(8622, "Q_VillageVisitorList", PackedSize<A_VillageVisitorList>,
                              [](auto&) { network::Send(ePacketId::A_VillageVisitorList, visitors); });

}  // namespace

std::uint32_t village::Host() {
    return isVisiting ? neighbour::id : TheProfile().data.PlayerId;
}
bool village::IsHome() {
    return !isVisiting;
}
std::uint64_t village::Farm() {
    return isVisiting ? neighbour::village.FarmId : TheProfile().village.FarmId;
}
std::uint32_t village::Grid() {
    return isVisiting ? 321400 : 320400;  // the player's is the middle of the map
}

void village::Receive(std::uint32_t visitor) {
    auto& all = visitors.VisitorDatas;
    auto place = std::ranges::find(all, visitor, &sVisitorData::Visitor);
    if (place == all.end()) --place;  // who hasn't come for longest is forgotten
    std::rotate(all.begin(), place, place + 1);
    all[0] = {visitor, servertime::Now()};
    state::Changed();
}
