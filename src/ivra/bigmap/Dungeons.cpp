// Dungeons of the big map. Each visit costs a ticket and finds new things; whoever has lost the connection
// there comes back to the same ones. Nobody else is in there.

#include <algorithm>
#include <map>
#include <vector>

#include "data/rows/MapRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Drops.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Gathering.h"
#include "protocol/records/bigmap/DungeonRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::eLocateType;
using namespace Protocol::Outer::Dungeon;

struct Visits {
    std::uint64_t day = 0;
    // A dungeon without an entry has not been visited that day.
    std::map<std::int32_t, std::int16_t> made;  // on that day, by dungeon
};
/// The one that the player has entered last.
struct Room {
    // Grows by one with each visit and is kept with the rest, so a later visit does not get the
    // number of the one before.
    std::uint32_t id = 0;
    // Dungeon 0 means that there is no room.
    std::int32_t dungeon = 0, seed = 0;
    std::vector<CollectPointData> finds;
};
Visits visits;
Room room;

const state::Part keptDungeons(
    "dungeons",
    [] {
        return Json{{"day", visits.day},       {"made", ToJson(visits.made)}, {"room", room.id},
                    {"dungeon", room.dungeon}, {"seed", room.seed},           {"finds", ToJson(room.finds)}};
    },
    [](const Json& json) {
        // Both are emptied first, so that nothing of an earlier state survives when the kept one
        // is missing or is not an object.
        visits = {};
        room = {};
        if (!json.is_object()) return;
        FromJson(json, "day", visits.day);
        FromJson(json, "made", visits.made);
        FromJson(json, "room", room.id);
        FromJson(json, "dungeon", room.dungeon);
        FromJson(json, "seed", room.seed);
        // The finds are kept with their remaining counts, which is why a return shows the same
        // things and not fresh ones.
        FromJson(json, "finds", room.finds);
    });

std::int16_t& VisitsOf(std::int32_t dungeon) {
    // Stores today and compares the day that stood there before: with 5 kept and 6 today, day
    // becomes 6 and the counts are dropped. On the same day they stay.
    if (std::exchange(visits.day, servertime::Today()) != servertime::Today()) visits.made.clear();
    // Makes an entry of 0 where there is none. The reference points into the map, so it must not
    // be used after a later call that clears it.
    return visits.made[dungeon];
}

// Both must agree: the profile says that the player is in some dungeon, the room says in which.
bool IsInside() {
    return TheProfile().locate.Type == eLocateType::Dungeon && room.dungeon != 0;
}

// The way in

/// A visit begins: the ticket goes, and things lie in there.
eErrorId Begin(std::int32_t key) {
    const auto* row = tables::Find<DungeonList>(key);
    if (!row) return eErrorId::Dungeon_ErrPKeyDungeon;
    if (std::cmp_less(TheProfile().data.Level, row->EnterLevel)) return eErrorId::Dungeon_ErrLevel;
    std::int16_t& made = VisitsOf(row->Pkey);
    // An EnterTime of 0 sets no limit. With 3, visits begin at counts 0, 1 and 2, and the fourth
    // is refused.
    if (row->EnterTime > 0 && made >= row->EnterTime) return eErrorId::PlayerDungeonEnterTimes_OutOfRange;
    Cost ticket;
    ticket.Add(row->Item, row->ItemNum);
    // Paying is the last step that can fail. The count, the room and the place change only
    // afterwards, so a refused visit costs nothing and leaves the old room.
    if (const eErrorId paid = ticket.Pay(); paid != eErrorId::Success) return paid;

    ++made;
    // Replaces the whole room, so what was left in the last one is gone. The seed lies between 0
    // and 999999.
    room = {room.id + 1, row->Pkey, drops::Below(1'000'000), {}};
    for (const CollectionList& kind : tables::Rows<CollectionList>())
        if (kind.PlaceType == gathering::inDungeon && kind.PlaceVariable == row->Pkey)
            room.finds.push_back(gathering::Fresh(kind));
    // IsInside relies on this place, and so does a return without a key.
    TheProfile().locate = {eLocateType::Dungeon, room.id};
    state::Changed();
    // `made` refers to the entry in the map, so this is the count with the new visit in it.
    network::Send(Protocol::Outer::Refresh::ePacketId::N_RefreshDungeonTimes, row->Pkey, made);
    deeds::Did(Protocol::eQuestCondition::DungeonEnter, row->Pkey);
    return eErrorId::Success;
}

/// The list goes first: the scene looks at it once.
void LetIn(ePacketId answer, eErrorId result) {
    // Expects `room` to be set already when the result is a success; otherwise the answer carries
    // the error alone, without a list.
    EnterDungeon_Response entry{result};
    if (result != eErrorId::Success) return network::Send(answer, entry);
    DungeonCollectInfo list{room.dungeon, room.seed};
    // The packet has a fixed number of places; finds beyond them are not sent.
    list.CollectCount = std::min(room.finds.size(), list.CollectPointDatas.size());
    std::copy_n(room.finds.begin(), list.CollectCount, list.CollectPointDatas.begin());
    network::Send(ePacketId::N_CollectList, list);

    entry.DungeonRoomId = room.id;
    entry.PKeyDungeon = room.dungeon;
    const auto* row = tables::Find<DungeonList>(room.dungeon);
    const auto* scene = row ? tables::Find<SceneList>(row->SceneId) : nullptr;
    const auto point = scene ? scene->AppearPoint.GetArray<std::int32_t>() : std::nullopt;
    // Without a scene, or with fewer than two numbers for the point, X and Y keep their defaults
    // and the player is let in all the same.
    if (point && point->size() >= 2) {
        entry.X = static_cast<float>((*point)[0]);
        entry.Y = static_cast<float>((*point)[1]);
    }
    network::Send(answer, entry);
}

/// Without a key it is the one where the player is: a session that begins there hears of its village first.
const network::On enter(
    11601, "Q_EnterDungeon", PackedSize<EnterDungeon_Response>, [](network::Request& request) {
        const auto key = request.Read<std::int32_t>();
        if (key == 0) ownvillage::TellPlace();
        const eErrorId notThere = eErrorId::Dungeon_NotInDungeon;
        // Begin has run before LetIn starts, so the list is already that of the new room. Key 0
        // only looks at the present room: no ticket, no further visit, the same finds.
        LetIn(ePacketId::A_EnterDungeon, key != 0 ? Begin(key) : IsInside() ? eErrorId::Success : notThere);
    });

const network::On times(11608, "Q_QueryDungeonTimes", PackedSize<A_QueryDungeonTimes>,
                        [](network::Request& request) {
                            const auto key = request.Read<std::int32_t>();
                            // VisitsOf is asked only about known dungeons, because it makes an
                            // entry for whatever key it gets.
                            const bool isKnown = tables::Find<DungeonList>(key);
                            network::Send(ePacketId::A_QueryDungeonTimes,
                                          A_QueryDungeonTimes{
                                              isKnown ? eErrorId::Success : eErrorId::Dungeon_ErrPKeyDungeon,
                                              key, isKnown ? VisitsOf(key) : std::int16_t{0}});
                        });

// Rooms: each player has one of their own

const network::On rooms(11603, "Q_GetDungeonRoom", PackedSize<A_GetDungeonRoom>,
                        [](network::Request& request) {
                            const auto key = request.Read<std::int32_t>();
                            N_GetDungeonRoomList list{key};
                            // Only the first state is ever filled, and only when the player is
                            // inside the dungeon asked about.
                            if (IsInside() && room.dungeon == key)
                                list.DungeonRoomStates[0].DungeonRoomId = room.id;
                            network::Send(ePacketId::N_GetDungeonRoomList, list);
                            network::Send(ePacketId::A_GetDungeonRoom, A_GetDungeonRoom{{}, key, 1});
                        });

const network::On change(11606, "Q_SwitchDungeon", PackedSize<EnterDungeon_Response>,
                         [](network::Request& request) {
                             // The only room to switch to is the one where the player already is.
                             // It is shown again, without a ticket or a new count.
                             const bool isThere = IsInside() && request.Read<std::uint32_t>() == room.id;
                             LetIn(ePacketId::A_SwitchDungeon,
                                   isThere ? eErrorId::Success : eErrorId::Dungeon_ErrRoomId);
                         });

// What lies there

eErrorId Gather(const ProtocolDungeonCollectModel& asked, bool isLucky) {
    if (!IsInside()) return eErrorId::Dungeon_NotInDungeon;
    const auto* kind = tables::Find<CollectionList>(asked.PKeyCollect);
    const auto find = std::ranges::find(room.finds, asked.PKeyCollect, &CollectPointData::PKeyCollect);
    if (!kind || find == room.finds.end()) return eErrorId::Collect_ErrPKeyCollect;
    // The index is checked before the count is read. A count of 0 means that this spot is used up.
    if (asked.TargetIndex >= find->AllCollectsCount.size() || find->AllCollectsCount[asked.TargetIndex] == 0)
        return eErrorId::Collect_NoCollectTimes;
    // A reference into the room: what gathering::Gather does to the count is kept there and goes
    // out in the notice below.
    std::uint8_t& left = find->AllCollectsCount[asked.TargetIndex];
    std::vector<ItemData> things;
    const eErrorId result = gathering::Gather(*kind, asked.PKeyTool, asked.PKeyItem, isLucky, left, things);
    if (result != eErrorId::Success) return result;
    // Before the result: what it draws anew shows what is left now.
    network::SendList(ePacketId::A_CollectItemGet, things);
    network::Send(ePacketId::N_CollectUpdate,
                  N_DungeonCollectUpdate{room.dungeon, asked.PKeyCollect, asked.TargetIndex, left});
    return eErrorId::Success;
}

const network::On collect(11612, "Q_CollectItem",
                          {PackedSize<DungeonCollectResult>, ePacketId::A_CollectItem},
                          [](network::Request& request) {
                              const auto asked = request.Read<ProtocolDungeonCollectModel>();
                              const auto* kind = tables::Find<CollectionList>(asked.PKeyCollect);
                              // Drawn once and used twice, for the gathering and for the answer,
                              // so that both agree. An unknown kind is not lucky.
                              const bool isLucky = kind && drops::Happens(kind->SpirtRate);
                              const eErrorId result = Gather(asked, isLucky);
                              const bool isDone = result == eErrorId::Success;
                              // The keys of the request are repeated on failure too, but luck is
                              // reported only for a success.
                              network::Send(ePacketId::A_CollectItem,
                                            DungeonCollectResult{result, asked.PKeyCollect, asked.TargetIndex,
                                                                 asked.PKeyTool, asked.PKeyItem, isDone,
                                                                 isDone && isLucky});
                          });

/// The dungeon closes, for one of its reasons.
const Command close("closedungeon", [](const Words& words) {
    network::Send(ePacketId::N_DungeonClose, room.dungeon, static_cast<std::uint8_t>(NumberAt(words, 1)));
});

}  // namespace
