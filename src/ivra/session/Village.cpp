// The player comes home: where their village lies, how it looks, and where they stand in it.

#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"
#include "world/village/VillageRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::Outer::Village::A_EnterVillage;

constexpr std::int32_t style = 1;  // row of `PlayerFarmList`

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
    if (answer.VillageId != player.village.VillageId) {
        answer.Result = eErrorId::EnterVillage_NoVillage;
        return network::Send(8602, answer);
    }
    const Vector2 arrival = player.place ? Vector2((*player.place)[0], (*player.place)[1]) : Arrival();
    answer.VillageOwnerId = player.data.PlayerId;
    answer.DomainIdList[0] = player.village.FarmId;
    answer.PKeyVillageStyle = style;
    answer.X = arrival.x;
    answer.Y = arrival.y;
    answer.BigMapId = 1;
    answer.BigMapGrid = 320400;  // the middle of the map
    network::Send(8602, answer);
});

}  // namespace
