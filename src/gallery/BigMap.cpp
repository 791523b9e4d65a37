/*
 * Adds the windows of the big map to the gallery, with enough made-up state to open them without
 * the map itself. Map builds that state once: open regions, an answer about locked areas, a home
 * for the player and three bookmarks. Each entry comes through Map, directly or by Cell or Show,
 * so they may be clicked in any order. ShowVillage, ShowDungeon and ShowLooks add what only their
 * own window needs.
 */
#include "bigmap/dungeons/UIMapDungeon.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/skins/UIVillageSkin.h"
#include "bigmap/skins/VillageSkins.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/windows/UIAddBookmark.h"
#include "bigmap/windows/UIEnterCoord.h"
#include "bigmap/windows/UIManageBookmark.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/UIPlaceInfor.h"
#include "bigmap/windows/UIServerList.h"
#include "data/GameDataManager.h"
#include "engine/core/time/Routine.h"
#include "events/BigMapEvents.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/items/PlayerStorage.h"
#include "protocol/BigMapGrid.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ZORProtocol.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Big map";
constexpr std::uint32_t neighbour = 900001;

using Protocol::Outer::BigMap::ePacketId;

/// What its windows ask, without the map itself.
Object& Map() {
    // While this reference holds, later calls return the same object and build nothing again.
    static Ref<Object> map;
    if (map) return *map;
    map = Object::Create("map");
    PlayerData::Of<PlayerUnit>().MapId = 1;
    for (auto& [id, region] : BigMapRegion::Regions())
        region.isLock = false;
    // Added before the message below is dispatched, so that the component exists when the answer
    // is handed out.
    map->Add<AreaLocks>();
    // Five words of zeros follow the header. Its count is taken from the array, so the two can't
    // disagree.
    const std::array<std::uint64_t, 5> allOpen{};
    auto locks = ZORProtocol::Bytes(Protocol::Outer::BigMap::ResultList{{}, {1, allOpen.size()}}, allOpen);
    MessageTable::Dispatch(static_cast<int>(ePacketId::A_QueryLockArea), locks.data());
    auto* home = Object::Create("home", map)->Add<BigMapEntity>();
    home->SetPosition(BigMapRegion::UnitGridToPos(BigMapGrid::GridAt(399, 400), 1));
    BigMapEntity::SetMainPlayer(home);
    auto* kept = map->Add<BookMarks>();
    const char* notes[] = {"Robin", "Mushrooms", "Best view of the lake"};
    // Slots 0, 1 and 2 get the cells (404, 400), (434, 400) and (464, 400) and the values 1, 2 and
    // 3 in the third field. That field needs its cast, because slot + 1 is an int and braces
    // refuse to narrow it.
    for (std::uint8_t slot = 0; slot < 3; ++slot)
        kept->Q_AddBookMark(
            {slot, BigMapGrid::GridAt(404 + 30 * slot, 400), std::uint8_t(slot + 1), notes[slot]});
    return *map;
}

// The one cell that all samples about a place share. It builds the map itself, so callers needn't
// do so first.
Vector3 Cell() {
    Map();
    return BigMapRegion::UnitGridToPos(BigMapGrid::GridAt(430, 379), 1);
}

template <class Window>
void Show() {
    Map();
    UIManager::OpenUI<Window>();
}

void ShowVillage() {
    auto* village = Object::Create("village", &Map())->Add<BigMapEntity>();
    village->SetPosition(Cell());
    village->MapId = 1;
    // The same number goes into SelfUnit and meishi, so that both speak of the same player.
    village->SelfUnit.Param_2 = neighbour;
    village->iconPath = "Icon/portrait_mina";
    village->meishi.PlayerId = neighbour;
    village->meishi.PlayerLevel = 12;
    village->meishi.RoleName = "Robin";
    village->meishi.GuildName = "The Long Table";
    UIManager::OpenUI<UIMapStronghold>(Ref<BigMapEntity>(village));
}

constexpr std::int32_t glassCave = 59000032;

/// It has been visited once, and there is one candle of the two that it takes.
Routine ShowDungeon() {
    PlayerData::Of<PlayerProfile>().data.Level = 8;
    PlayerData::Of<PlayerItems>().SetStorageItems(Protocol::eItemType::Backpack, {{15005701, 1}});
    const auto isCave = [](const MapAreaStronghold& row) { return row.Variable == glassCave; };
    // value() insists on a row, so the tables must be loaded and hold one whose Variable is
    // glassCave.
    UIManager::OpenUI<UIMapDungeon>(GameDataManager::FirstRow<MapAreaStronghold>(isCave).value(), Cell());
    // The window may not be shown yet when OpenUI returns. The event waits for it, as one raised
    // earlier could find nobody listening.
    co_await Until([] { return UIManager::IsShow<UIMapDungeon>(); });
    ZOREvent::Raise(OnDungeonTimesChanged{glassCave, 1});
}

void ShowLooks() {
    // Clearing first makes the result the same however often the entry is clicked: look 1 is the
    // only one added.
    PlayerData::Of<VillageSkins>().ClearVillageSkin();
    PlayerData::Of<VillageSkins>().AddVillageSkin(1);
    Show<UIVillageSkin>();
}

// The variable exists only so that its initialiser runs at start-up and adds the entries; nobody
// reads it.
[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Find a place", &Show<UIMapSearch>);
    Gallery::Add(group, "Type a cell", &Show<UIEnterCoord>);
    Gallery::Add(group, "Regions", &Show<UIServerList>);
    Gallery::Add(group, "Empty cell", [] { UIManager::OpenUI<UIPlaceInfor>(Cell()); });
    Gallery::Add(group, "Somebody's village", &ShowVillage);
    // ShowDungeon is a coroutine that waits across frames, so it is handed to StartRoutine instead
    // of being called like the others.
    Gallery::Add(group, "Dungeon", [] { StartRoutine(UIManager::instance(), ShowDungeon()); });
    Gallery::Add(group, "Keep a place", [] { UIManager::OpenUI<UIAddBookmark>(Cell()); });
    Gallery::Add(group, "Kept places", &Show<UIManageBookmark>);
    Gallery::Add(group, "Looks of the village", &ShowLooks);
    return true;
}();

}  // namespace
