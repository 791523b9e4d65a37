/*
 * Builds a small map for the tests that derive from it, with a player in region 1 and no real
 * server behind it. The network's send function is replaced by one that stores each message; a
 * test reads these and answers through Tell, which goes to the same table as real messages. Time
 * moves only when a test runs frames. Much of this is global, so the destructor puts back what the
 * constructor replaced.
 */
#pragma once

#include <gmock/gmock.h>

#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/units/BigMapUnits.h"
#include "data/LoadFileManager.h"
#include "data/OwnTables.h"
#include "data/rows/BuildingsRows.h"
#include "engine/assets/Assets.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

/// An open map of two regions, 1 and 3, beside each other. What is sent to the server is kept, and the test
/// answers.
class MapTest : public OwnTables, public Tracked {
protected:
    using ePacketId = Protocol::Outer::BigMap::ePacketId;
    using sDynUnitData = Protocol::Data::sDynUnitData;
    using ResultList = Protocol::Outer::BigMap::ResultList;
    using eErrorId = Protocol::eErrorId;
    static constexpr std::uint32_t me = 1000, home = 320400;

    struct Sent {
        std::int32_t message;
        std::vector<std::byte> bytes;
        // Nothing checks the size or the number, so the caller has to name the type that belongs
        // to the message.
        template <class T>
        T As() const {
            return Unpacked<T>(bytes.data());
        }
    };

    MapTest() {
        SetTable<PlayerFarmVillageSkin>("Pkey,FarmSkin,ItemId,MoneyType\n0,Map/Straw,0,0\n1,Map/Red,0,0\n");
        for (const char* model : {"Map/Straw_Myself", "Map/Straw_Other", "Map/Red_Myself", "Map/Red_Other"})
            Assets::Pretend(std::string(model) + ".json", R"({ "name": "village" })");
        LoadFileManager::set_IsDownloadFinish(true);
        PlayerData::Reset();
        PlayerData::Of<PlayerProfile>().data.PlayerId = me;
        PlayerData::Of<PlayerUnit>().MapId = 1;
        PlayerData::Of<PlayerUnit>().Unit = Village(home, me);
        MeishiManager::Instance().Reset();

        auto& regions = BigMapRegion::Regions();
        // The regions are global. They are moved aside here and moved back by the destructor.
        _regions = std::exchange(regions, {});
        for (const std::uint32_t id : {1, 3}) {
            BigMapRegion region(WorldServerList{.Pkey = static_cast<std::int32_t>(id)});
            region.pos = Vector3(id == 1 ? 0 : 800, 0, 0);
            region.isLock = false;
            regions.emplace(id, region);
        }
        // The list is static and would otherwise still hold what an earlier test has sent.
        sent.clear();
        // The copy has to be taken before the next line replaces the function, or there would be
        // nothing to go back to.
        own = entryPoints;
        entryPoints.GameNet_SendNetMessage = [](std::int32_t message, void* bytes, std::int32_t size,
                                                NativeBool, NativeBool) -> NativeBool {
            const auto* first = static_cast<const std::byte*>(bytes);
            sent.push_back({message, std::vector(first, first + size)});
            return true;
        };
        // Added last, when player, regions and the stored sending are ready for them. The log is
        // emptied after that, so that tests see only their own lines.
        map->Add<AreaLocks>();
        map->Add<BookMarks>();
        map->Add<BigMapUnits>();
        log.clear();
    }
    ~MapTest() override {
        // The map goes first, with one more frame, while the test's regions and send function are
        // still in place.
        map->Destroy();
        RunFrame();
        entryPoints = own;
        BigMapRegion::Regions() = std::move(_regions);
        Assets::StopPretending();
        PlayerData::Reset();
    }

    static sDynUnitData Village(std::uint32_t grid, std::uint32_t owner, std::int32_t skin = 0) {
        return {grid, eBigMapUnitType::Village, TableTool<PlayerFarmVillageSkin>::MakeFullID(skin),
                static_cast<std::int32_t>(owner), static_cast<std::int32_t>(owner + 1)};
    }

    static void RunFrame() { Frame::Run(0.1, false); }
    // A frame is 0.1 seconds, so 0.2 seconds are two frames, and a part of a frame counts as a
    // whole one.
    static void RunSeconds(float seconds) {
        for (float i = 0; i < seconds * 10; ++i)
            RunFrame();
    }
    /// A message as the server would send it.
    template <class... Parts>
    static void Tell(ePacketId message, const Parts&... parts) {
        auto bytes = ZORProtocol::Bytes(parts...);
        MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
    }
    /// What has been sent since, by its numbers.
    static std::vector<std::int32_t> Numbers() {
        // Empties the list as it reads, so a second call gives only what came in between.
        std::vector<std::int32_t> numbers;
        for (const Sent& one : std::exchange(sent, {}))
            numbers.push_back(one.message);
        return numbers;
    }
    template <class Event>
    std::shared_ptr<int> Count() {
        // Shared by the handler and the test, and counts from this call on.
        auto count = std::make_shared<int>(0);
        ZOREvent::Register<Event>(this, [count](const Event&) { ++*count; });
        return count;
    }

    static inline std::vector<Sent> sent;
    Ref<Object> map = Object::Create("map");

private:
    static inline Ivra::EntryPoints& entryPoints = const_cast<Ivra::EntryPoints&>(Ivra::Call);
    static inline Ivra::EntryPoints own;  // as it was
    std::map<std::uint32_t, BigMapRegion> _regions;
};
