// Into a village: where it lies, how it looks, and where the player stands in it. And who comes to see the
// player's own.

#include "ivra/session/Village.h"

#include <algorithm>
#include <utility>

#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/records/VillageRecords.h"

namespace {

using Protocol::eErrorId;
using enum Protocol::eQuestCondition;
using namespace Protocol::Outer;
using namespace Village;

std::uint32_t host = 0;         // whom the player visits, 0 at home; in a dungeon whom before
A_VillageVisitorList visitors;  // the newest first

const state::Part keptVisitors(
    "visitors", [] { return ToJson(visitors.VisitorDatas); },
    [](const Json& json) {
        host = 0;
        visitors = {};
        FromJson(json, visitors.VisitorDatas);
    });

/// Row of `PlayerFarmList`: the player's villagers live in their own village only.
std::int32_t Style() {
    constexpr std::int32_t own = 1, others = 2;
    return village::IsHome() ? own : others;
}

/// x and z of the point at which one arrives in the scene.
Vector2 Arrival() {
    const SceneList* scene = village::Scene();
    const auto point = scene ? scene->AppearPoint.GetArray<std::int32_t>() : std::nullopt;
    return point && point->size() >= 2 ? Vector2((*point)[0], (*point)[1]) : Vector2(0, 0);
}

const network::On enterVillage(8601, "Q_EnterVillage", PackedSize<A_EnterVillage>, [](auto& request) {
    const Profile& player = TheProfile();
    A_EnterVillage answer;
    answer.VillageId = request.template Read<std::uint32_t>();
    const bool isOwn = answer.VillageId == player.village.VillageId;
    const std::uint32_t owner = isOwn ? 0 : people::OwnerOf(answer.VillageId);
    if (!isOwn && people::Of(owner).VillageId() != answer.VillageId)
        answer.Result = eErrorId::EnterVillage_NoVillage;
    else if (people::Of(owner).hasBlockedPlayer)
        answer.Result = eErrorId::EnterVillage_InBlockList;
    if (answer.Result != eErrorId::Success) return network::Send(ePacketId::A_EnterVillage, answer);
    host = owner;
    TheProfile().locate = {Protocol::eLocateType::Village, 0};
    state::Changed();
    // Whoever has lost the connection comes back to the same.
    static std::uint32_t before = 0;
    const bool isNewVisit = std::exchange(before, owner) != owner && owner != 0;
    const bool knowsPlace = isOwn && player.place;
    const Vector2 arrival = knowsPlace ? Vector2((*player.place)[0], (*player.place)[1]) : Arrival();
    answer.VillageOwnerId = village::Host();
    answer.DomainIdList[0] = village::Farm();
    answer.PKeyVillageStyle = Style();
    answer.X = arrival.x;
    answer.Y = arrival.y;
    answer.BigMapId = isOwn ? ownvillage::Region() : people::Of(owner).region;
    answer.BigMapGrid = village::Grid();
    network::Send(ePacketId::A_EnterVillage, answer);
    if (isNewVisit) deeds::Did(people::IsFriend(owner) ? VisitFriend : VisitAny);
});

const network::On visitorList(8622, "Q_VillageVisitorList", PackedSize<A_VillageVisitorList>,
                              [](auto&) { network::Send(ePacketId::A_VillageVisitorList, visitors); });

/// Takes the player to whoever has that number; home without one.
const Command visit("visit", [](const Words& words) {
    const Twin* console = FindTwin("CheatCode");
    if (words.size() < 2) return void(console->Call("GoHome"));
    const people::Person person = people::Of(static_cast<std::uint32_t>(NumberAt(words, 1)));
    if (person.id == 0) return library::Write(library::LogLevel::Error, "nobody has the number " + words[1]);
    console->Call("Visit", person.id, person.VillageId());
});

}  // namespace

static bool IsInVillage() {
    return TheProfile().locate.Type != Protocol::eLocateType::Dungeon;
}
std::uint32_t village::Host() {
    if (!IsInVillage()) return 0;
    return host != 0 ? host : TheProfile().data.PlayerId;
}
bool village::IsHome() {
    return host == 0 && IsInVillage();
}
bool village::IsGuest() {
    return host != 0 && IsInVillage();
}
std::uint64_t village::Farm() {
    if (!IsInVillage()) return 0;
    return host != 0 ? people::Of(host).FarmId() : TheProfile().village.FarmId;
}
std::uint32_t village::Grid() {
    return host != 0 ? people::Of(host).cell : ownvillage::Cell();
}

const SceneList* village::Scene() {
    const auto* look = tables::Find<PlayerFarmList>(Style());
    return look ? tables::Find<SceneList>(look->SceneId) : nullptr;
}
void village::Receive(std::uint32_t visitor) {
    auto& all = visitors.VisitorDatas;
    auto place = std::ranges::find(all, visitor, &sVisitorData::Visitor);
    if (place == all.end()) --place;  // who hasn't come for longest is forgotten
    std::rotate(all.begin(), place, place + 1);
    all[0] = {visitor, servertime::Now()};
    state::Changed();
}
