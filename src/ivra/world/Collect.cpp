// What there is to gather on the land of a village (in dungeons: bigmap/Dungeons.cpp): at each place so
// often, until all of it has grown again with the next day of the game. Where the places lie follows from a
// seed.

#include <algorithm>
#include <map>
#include <optional>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/people/Help.h"
#include "ivra/player/things/Drops.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Gathering.h"
#include "protocol/records/farm/CollectRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::eHelpActionType;
using namespace Protocol::Outer::VillageCollect;

/// Something that grows on a land block, and what is left at each of its places. It grows also while that
/// land lies nowhere.
struct Growth {
    std::int32_t domain = 0;
    CollectPointData points;
};
struct Nature {
    std::int32_t seed = 0;
    std::uint64_t refreshTime = 0;
    std::vector<Growth> growths;
};
std::map<std::uint32_t, Nature> natures;   // by the village's owner
std::optional<std::uint64_t> listedUntil;  // when the list that the client has will be out of date
std::vector<land::Block> listedFor;        // what the player's farm was then

const state::Part keptCollects(
    "collects",
    [] {
        Json all = Json::array();
        for (const auto& [host, nature] : natures)
            all.push_back({{"host", host},
                           {"seed", nature.seed},
                           {"refresh", nature.refreshTime},
                           {"growths", ToJson(nature.growths)}});
        return all;
    },
    [](const Json& json) {
        natures.clear();
        listedUntil.reset();
        for (const Json& one : json) {
            std::uint32_t host = 0;
            FromJson(one, "host", host);
            Nature& nature = natures[host];
            FromJson(one, "seed", nature.seed);
            FromJson(one, "refresh", nature.refreshTime);
            FromJson(one, "growths", nature.growths);
            servertime::MoveAlong(nature.refreshTime);
        }
    });

/// Whether it lies in the village where the player is, at any level.
bool HasLand(std::int32_t domain) {
    const auto* wanted = blocks::RowOf(domain);
    return wanted && std::ranges::any_of(blocks::Here(), [&](const land::Block& block) {
               const auto* row = blocks::RowOf(block.pkey);
               return row && row->GroupId == wanted->GroupId;
           });
}

Nature Grow(std::uint32_t host) {
    const std::uint64_t now = servertime::Now();
    const calendar::Date today = calendar::At(now);
    Nature grown{static_cast<std::int32_t>(today.day + host), now + today.toNextDay, {}};
    for (const CollectionList& kind : tables::Rows<CollectionList>()) {
        if (kind.PlaceType != gathering::onLand) continue;
        grown.growths.push_back(Growth{kind.PlaceVariable, gathering::Fresh(kind)});
    }
    state::Changed();
    return grown;
}

/// Of the village that the player is in.
Nature& TheNature() {
    Nature& nature = natures[village::Host()];
    const std::uint64_t now = servertime::Now();
    const bool isClockBack = nature.refreshTime > now + calendar::dayLength;
    if (now < nature.refreshTime && !isClockBack) return nature;
    nature = Grow(village::Host());
    std::erase_if(natures, [=](const auto& other) { return other.second.refreshTime <= now; });
    return nature;
}

/// At home, or as a guest: then the host stands before the record.
template <class Record>
void Tell(std::int32_t atHome, std::int32_t asGuest, const Record& record) {
    village::IsHome() ? network::Send(atHome, record) : network::Send(asGuest, village::Host(), record);
}

// The lists

void SendLists(const Nature& nature) {
    listedUntil = nature.refreshTime;
    listedFor = blocks::TheState().laid;
    std::map<std::int32_t, VillageCollectInfo> lists;
    for (const auto& [domain, points] : nature.growths) {
        if (!HasLand(domain)) continue;
        auto& list = lists[domain];
        list.PKeyDomain = domain;
        if (list.CollectCount < list.CollectPointDatas.size())
            list.CollectPointDatas[list.CollectCount++] = points;
    }
    for (const auto& [domain, list] : lists)
        Tell(12606, 12614, list);
}

const network::On ownList(12601, "Q_GetCollectList", 16, [](auto&) {
    if (!village::IsHome())
        return network::Send(12602, eErrorId::Collect_PlayerNotFound, 0, std::uint64_t{0});
    const Nature& nature = TheNature();
    network::Send(12602, eErrorId::Success, nature.seed, nature.refreshTime);
    SendLists(nature);
});

bool IsGuestOf(std::uint32_t host) {
    return village::IsGuest() && village::Host() == host;
}

const network::On hostsList(
    12609, "Q_GuestGetCollectList", PackedSize<A_GuestGetCollectList>, [](auto& request) {
        const auto host = request.template Read<std::uint32_t>();
        if (!IsGuestOf(host))
            return network::Send(12610, A_GuestGetCollectList{eErrorId::Collect_NotGuest, host, 0, 0});
        const Nature& nature = TheNature();
        network::Send(12610, A_GuestGetCollectList{eErrorId::Success, host, nature.seed, nature.refreshTime});
        SendLists(nature);
    });

/// All has grown again, or lies on other land: the client asks for the new lists.
const library::EachUpdate growsAgain([](double) {
    const bool isSameLand = !village::IsHome() || listedFor == blocks::TheState().laid;
    if (!listedUntil || (servertime::Now() < *listedUntil && isSameLand)) return;
    listedUntil.reset();
    if (village::Host() == 0) return;
    village::IsHome() ? network::Send(12607) : network::Send(12615, village::Host());
});

// Gathering

using Asked = ProtocolVillageCollectModel;

/// What is left at the place that is asked for. `error` says why there is nothing to be had.
std::uint8_t* FindPlace(const Asked& asked, eErrorId& error) {
    error = eErrorId::Collect_DomainNotFound;
    if (!HasLand(asked.PKeyDomain)) return nullptr;
    for (auto& [domain, points] : TheNature().growths) {
        if (domain != asked.PKeyDomain) continue;
        error = eErrorId::Collect_ErrPKeyCollect;
        if (points.PKeyCollect != asked.PKeyCollect) continue;
        error = eErrorId::Collect_NoCollectTimes;
        if (asked.TargetIndex >= points.AllCollectsCount.size()) return nullptr;
        std::uint8_t& left = points.AllCollectsCount[asked.TargetIndex];
        return left > 0 ? &left : nullptr;
    }
    return nullptr;
}

eErrorId Gather(const Asked& asked, bool isLucky) {
    eErrorId error{};
    std::uint8_t* left = FindPlace(asked, error);
    if (!left) return error;
    const auto* kind = tables::Find<CollectionList>(asked.PKeyCollect);
    if (!kind) return eErrorId::Collect_ErrPKeyCollect;
    if (village::IsGuest() && help::Left(eHelpActionType::Collect) == 0) return eErrorId::Friendship_HelpNum;
    std::vector<ItemData> things;
    error = gathering::Gather(*kind, asked.PKeyTool, asked.PKeyItem, isLucky, *left, things);
    if (error != eErrorId::Success) return error;
    if (village::IsGuest()) help::Give(eHelpActionType::Collect);
    // Before the result: what it draws anew shows what is left now.
    Tell(12608, 12616, N_CollectUpdate{asked.PKeyDomain, asked.PKeyCollect, asked.TargetIndex, *left});
    network::SendList(village::IsHome() ? 12604 : 12612, things);
    return eErrorId::Success;
}

VillageCollectItemResult ResultOf(const Asked& asked, bool isHere) {
    const auto* kind = tables::Find<CollectionList>(asked.PKeyCollect);
    const bool isLucky = kind && drops::Happens(kind->SpirtRate);
    const eErrorId error = isHere ? Gather(asked, isLucky) : eErrorId::Collect_NotGuest;
    const bool isDone = error == eErrorId::Success;
    return {error,          asked.PKeyDomain, asked.PKeyCollect, asked.TargetIndex, asked.PKeyTool,
            asked.PKeyItem, isDone,           isDone && isLucky};
}

const network::On collect(12603, "Q_CollectItem", {PackedSize<VillageCollectItemResult>, 12605},
                          [](auto& request) {
                              const auto asked = request.template Read<Asked>();
                              network::Send(12605, ResultOf(asked, village::IsHome()));
                          });

const network::On collectAsGuest(12611, "Q_GuestCollectItem",
                                 {PackedSize<A_GuestCollectItem>, 12613, PackedSize<std::uint32_t>},
                                 [](auto& request) {
                                     const auto host = request.template Read<std::uint32_t>();
                                     const auto asked = request.template Read<Asked>();
                                     network::Send(12613, host, ResultOf(asked, IsGuestOf(host)));
                                 });

}  // namespace
