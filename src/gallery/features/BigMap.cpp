/*
 * Opens the big map's windows on a small world of its own. Map() builds that world once: open
 * regions, a home for the player and three bookmarks. Every entry reaches it, directly or through
 * Cell, Show or MakeCaravans, before its window opens. The trade entries go further, from
 * MakeCaravans to TradePoint, which wraps one trading place in shared data for ShowTrade. Cells
 * are given as grid numbers, and UnitGridToPos turns them into positions on map 1.
 */
#include "bigmap/caravans/UICarriageList.h"
#include "bigmap/caravans/UIMapCarriage.h"
#include "bigmap/caravans/UIMapCarriageTime.h"
#include "bigmap/caravans/UITeleportSetting.h"
#include "bigmap/dungeons/UIMapDungeon.h"
#include "bigmap/lesson/UITrade_T1.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/skins/UIVillageSkin.h"
#include "bigmap/skins/VillageSkins.h"
#include "bigmap/trade/UIDispatch_M6.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/windows/UIEnterCoord.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/UIPlaceInfor.h"
#include "bigmap/windows/UIServerList.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "bigmap/windows/bookmarks/UIManageBookmark.h"
#include "data/GameDataManager.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Timers.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/items/PlayerStorage.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/BigMapGrid.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Big map";
constexpr std::uint32_t neighbour = 900001;

using Protocol::Outer::BigMap::ePacketId;

/// What its windows ask, without the map itself.
Object& Map() {
    // Built at the first call; later calls return the same object, so changes made to it by one
    // entry remain for the next.
    static Ref<Object> map;
    if (map) return *map;
    map = Object::Create("map");
    PlayerData::Of<PlayerUnit>().MapId = 1;
    for (auto& [id, region] : BigMapRegion::Regions())
        region.isLock = false;
    map->Add<AreaLocks>();
    // The locks go in as the bytes of a server's answer: a header that holds the word count 5,
    // then the five zero words. AreaLocks is added above so that it already exists when the
    // message is dispatched.
    const std::array<std::uint64_t, 5> allOpen{};
    auto locks = ZORProtocol::Bytes(Protocol::Outer::BigMap::ResultList{{}, {1, allOpen.size()}}, allOpen);
    MessageTable::Dispatch(static_cast<int>(ePacketId::A_QueryLockArea), locks.data());
    auto* home = Object::Create("home", map)->Add<BigMapEntity>();
    home->SetPosition(BigMapRegion::UnitGridToPos(BigMapGrid::GridAt(399, 400), 1));
    // The cell must agree with the position set above, and it is set before SelfUnit is assigned
    // to PlayerUnit, so that the player's own unit carries it too.
    home->SelfUnit.Grid = BigMapGrid::GridAt(399, 400);
    PlayerData::Of<PlayerUnit>().Unit = home->SelfUnit;
    BigMapEntity::SetMainPlayer(home);
    auto* kept = map->Add<BookMarks>();
    const char* notes[] = {"Robin", "Mushrooms", "Best view of a lake"};
    // Slots 0, 1 and 2 get the cells 404, 434 and 464 in row 400 and the third values 1, 2 and 3.
    // The bound must match the number of notes.
    for (std::uint8_t slot = 0; slot < 3; ++slot)
        kept->Q_AddBookMark(
            {slot, BigMapGrid::GridAt(404 + 30 * slot, 400), std::uint8_t(slot + 1), notes[slot]});
    return *map;
}

// Calls Map() itself, so an entry that passes Cell() to OpenUI has the map built before the window
// opens.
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
    village->SelfUnit.Param_2 = neighbour;
    village->iconPath = "Icon/portrait_clara";
    village->meishi.PlayerId = neighbour;
    village->meishi.PlayerLevel = 12;
    village->meishi.RoleName = "Robin";
    village->meishi.Gender = 2;
    village->meishi.GuildName = "The Long Table";
    village->meishi.GuildEmblemBack = 97010002;
    village->meishi.GuildEmblemFront = 97020001;
    UIManager::OpenUI<UIMapStronghold>(Ref<BigMapEntity>(village));
}

constexpr std::int32_t glassCave = 59000032;

/// It has been visited once, and there is one candle of the two that it takes.
Routine ShowDungeon() {
    PlayerData::Of<PlayerProfile>().data.Level = 8;
    PlayerData::Of<PlayerItems>().SetStorageItems(Protocol::eItemType::Backpack, {{15005701, 1}});
    const auto isCave = [](const MapAreaStronghold& row) { return row.Variable == glassCave; };
    // value() demands that the table has a row for the cave; there is no fallback here, unlike in
    // TradePoint.
    UIManager::OpenUI<UIMapDungeon>(GameDataManager::FirstRow<MapAreaStronghold>(isCave).value(), Cell());
    // The event has to wait for the window, since one raised earlier would find no window to hear
    // it.
    co_await Until([] { return UIManager::IsShow<UIMapDungeon>(); });
    ZOREvent::Raise(OnDungeonTimesChanged{glassCave, 1});
}

void ShowLooks() {
    PlayerData::Of<VillageSkins>().ClearVillageSkin();
    PlayerData::Of<VillageSkins>().AddVillageSkin(1);
    Show<UIVillageSkin>();
}

// Caravans

constexpr std::int32_t donkey = 380001, pony = 380002;

/// One on the road, one at a station, and one that has something to unload.
void MakeCaravans() {
    using enum Protocol::eBigMapCaravanState;
    Map();
    auto& partners = PlayerData::Of<PlayerPartners>();
    // Four partners for three caravans: the donkey travels with none, so one partner is left free.
    partners.partners = {{donkey, 2, 64, 0, 38000102, 25003001},
                         {pony, 1, 0, 0, 38000201, 25003002},
                         {380003, 1, 0, 0, 38000301, 25003003},
                         {380004, 1, 0, 0, 38000401, 25003004}};
    // Server time comes in milliseconds, while the first caravan below is given seconds.
    const std::uint64_t now = TimeComponent::GetServerTime() / 1000;
    const std::uint32_t market = BigMapGrid::GridAt(429, 391), station = BigMapGrid::GridAt(399, 329);
    const std::uint32_t home = BigMapGrid::GridAt(399, 400);
    using Caravan = Protocol::Data::sCaravanFullData;
    PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas(
        std::vector<Caravan>{{1, {1, 0, home, market, now, 150, Leave, pony}, home},
                             {1, {1, 1, home, station, 0, 0, Idle, 380003}, station},
                             {1, {1, 2, home, market, 0, 0, Success, 380004}, home}});
}

/// What the server would tell of the Apple market, or the station "The Two Wheels".
MapTradeDataManager::Data TradePoint(bool isStation) {
    MakeCaravans();
    auto& caravans = PlayerData::Of<PlayerCaravans>();
    // Keeps just the caravan at index 0, the one on the road. The one-element vector is built
    // before the call, so it does not depend on the list that is being replaced.
    caravans.SetPlayerCaravanFullDatas(std::vector{caravans.GetPlayerCaravanDataByIndex(0)});
    const std::uint32_t grid = isStation ? BigMapGrid::GridAt(399, 329) : BigMapGrid::GridAt(429, 391);
    auto place = MapTradeFullData::Create(BigMapRegion::UnitGridToPos(grid, 1), 1);
    if (!place) return nullptr;
    // Any row that fits will do: the first order of type 2, the first drop and the first reward. A
    // table without one leaves 0 in the mission.
    const auto order =
        GameDataManager::FirstRow<OrderList>([](const OrderList& row) { return row.OrderType == 2; });
    const auto drop = GameDataManager::FirstRow<DropList>([](const DropList&) { return true; });
    const auto reward = GameDataManager::FirstRow<RewardList>([](const RewardList&) { return true; });
    const Protocol::Data::sTradeMissionData mission{
        .TradePkey = TableTool<TradeBaseList>::MakeFullID(isStation ? 11 : 1),
        .OrderPKey = order ? order->Pkey : 0,
        .Mission1 = drop ? drop->Pkey : 0,
        .Reward = reward ? reward->Pkey : 0,
        .Wave = 120};
    // The answer has two places, the first for a market and the second for a station; the other
    // stays empty.
    place->setTradeMissionData(isStation ? OnGetTradeStrongholdInfoSucceed{{}, mission}
                                         : OnGetTradeStrongholdInfoSucceed{mission, {}});
    return std::make_shared<const MapTradeFullData>(std::move(*place));
}

// Last is the type of the window's last argument, passed as its default value: false for bool, an
// empty function for Callback<void()>. The lambda holds the shared place, so the data lives until
// the window is opened.
template <class Window, bool isStation, class Last>
void ShowTrade() {
    const auto place = TradePoint(isStation);
    if (!place) return;
    Gallery::ShowWithModels({UIManager::instance(), [place] { UIManager::OpenUI<Window>(place, Last()); }});
}

void ShowTeleport() {
    MakeCaravans();
    // Row 11 is the same station that TradePoint uses, at the same cell; without the row nothing
    // opens.
    const auto station = GameDataManager::GetData<TradeBaseList>(11, Key::Row);
    if (station) UIManager::OpenUI<UITeleportSetting>(Cell(), BigMapGrid::GridAt(399, 329), *station);
}

template <class Window>
void ShowCaravans() {
    MakeCaravans();
    UIManager::OpenUI<Window>();
}

void ShowOneCaravan() {
    ShowCaravans<UIMapCarriageTime>();
    constexpr float untilItIsThere = 0.5f;
    CallLater({UIManager::instance(), [] { ZOREvent::Raise(OnCaravanTeamIconClicked{0}); }}, untilItIsThere);
}

const AtStart bigMapWindows([] {
    Gallery::Add(group, "Find a place", &Show<UIMapSearch>);
    Gallery::Add(group, "Type a cell", &Show<UIEnterCoord>);
    Gallery::Add(group, "Regions", &Show<UIServerList>);
    // Cell() stands inside the lambda, so the map is built on the click and not at registration.
    Gallery::Add(group, "Empty cell", [] { UIManager::OpenUI<UIPlaceInfor>(Cell()); });
    Gallery::Add(group, "Somebody's village", &ShowVillage);
    Gallery::Add(group, "Dungeon", [] { StartRoutine(UIManager::instance(), ShowDungeon()); });
    Gallery::Add(group, "Keep a place", [] { UIManager::OpenUI<UIAddBookmark>(Cell()); });
    Gallery::Add(group, "Kept places", &Show<UIManageBookmark>);
    Gallery::Add(group, "Looks of the village", &ShowLooks);
    Gallery::Add(group, "Market", &ShowTrade<UIMapTrade_M6, false, bool>);
    Gallery::Add(group, "Station", &ShowTrade<UIMapTrade_M6, true, bool>);
    Gallery::Add(group, "To a market", &ShowTrade<UIDispatch_M6, false, Callback<void()>>);
    Gallery::Add(group, "To a station", &ShowTrade<UIDispatch_M6, true, Callback<void()>>);
    Gallery::Add(group, "By road or by air", &ShowTeleport);
    Gallery::Add(group, "Signs of caravans", &ShowCaravans<UIMapCarriage>);
    Gallery::Add(group, "One caravan", &ShowOneCaravan);
    Gallery::Add(group, "All caravans", &ShowCaravans<UICarriageList>);
    Gallery::Add(group, "Lesson about trade", &ShowCaravans<UITrade_T1>);
});

}  // namespace
