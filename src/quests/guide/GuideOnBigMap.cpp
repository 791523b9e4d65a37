// Where guidance leads on the big map.

#include <limits>

#include "bigmap/areas/BigMapArea.h"
#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/dungeons/UIMapDungeon.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerTrade.h"
#include "protocol/BigMapGrid.h"
#include "protocol/enums/TradeBaseType.h"
#include "quests/guide/PlayerGuideManager.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"

namespace PlayerGuideManager {
namespace {

// Shared by both searches for trade points when they find nothing to show.
constexpr std::int32_t noneInSight = 1900106;

/// Whatever tells of another place closes, and so does the quests' window, which would cover it.
void FlyTo(Vector3 place, float zoom) {
    UIBigMapTouch::CloseUI();
    checkToCloseQuestUi();
    // Without a camera animation the windows still close; only the flight is left out.
    if (auto* flight = BigMapCameraAnimation::instance()) flight->Play(place, zoom);
}

/// The place that is nearest to the player's village; of two as near the later one.
class NearestStronghold {
public:
    explicit NearestStronghold(const BigMapRegion& region) : _region(region) {}

    // Offers one candidate, which is kept only if it beats the best so far. It is passed over when
    // its coordinate has fewer than two numbers, when the player's village isn't there, or when it
    // lies in a locked area.
    void Look(const MapAreaStronghold& row) {
        const auto place = ListOf<std::int32_t>(row.StrongholdCoordinate);  // counted from 1
        const BigMapEntity* village = BigMapEntity::mainPlayer();
        if (place.size() < 2 || !village) return;
        // The coordinates become offsets from the region's corner: (1, 1) is the corner itself,
        // and (12, 30) lies 11 further along x and 29 along z.
        const Vector3 position = _region.pos + Vector3(place[0] - 1, 0, place[1] - 1);
        const Vector3 way = position - village->position();
        // The square of the distance is enough for comparing and needs no root. _shortest holds
        // squares as well, so the two must be changed together.
        const float distance = glm::dot(way, way);
        // Only a greater distance is turned down, so an equal one replaces the earlier find.
        if (AreaLocks::IsInLockedArea(position.x, position.z) || distance > _shortest) return;
        _shortest = distance;
        _found = row;
        _position = position;
    }

    /// Opens the window of a trade point. False when there is none.
    bool Show() const {
        return Show({}, [&] { UIMapTrade_M6::ShowUIMapTrade(*_found, _region.nID, false); });
    }
    // The camera aims 2 to the side of the dungeon, to keep it clear of the window, while the
    // window itself gets the place moved by half a unit.
    bool ShowDungeon() const {
        constexpr Vector3 besideItsWindow(2, 0, 0), middle(0.5f, 0, 0);
        return Show(besideItsWindow, [&] { UIManager::OpenUI<UIMapDungeon>(*_found, _position + middle); });
    }

private:
    template <class Open>
    bool Show(Vector3 aside, const Open& openWindow) const {
        // False means that nothing was closed, moved or opened, so the caller is free to tell the
        // player or to show something else.
        if (!_found) return false;
        Log::Info("找到位置 ({}, {})", _position.x, _position.z);
        // The flight comes first because it closes windows; the new one is opened after that and
        // isn't caught by it.
        FlyTo(_position + aside, 0);
        openWindow();
        return true;
    }

    // Only a reference: the region must outlive the search.
    const BigMapRegion& _region;
    // A copy of the row, so it can be used after the loop over the table has ended.
    std::optional<MapAreaStronghold> _found;
    Vector3 _position{0};
    // Starts at the greatest float, so the first place that passes the other checks is taken.
    float _shortest = std::numeric_limits<float>::max();
};

/// Of the locks that open a land, the one that is nearest to the player's village.
void ShowLock(const BigMapRegion& region, std::int32_t land) {
    // Half an area's width along x and z, so that a lock's place is the middle of its area and not
    // its corner.
    constexpr Vector3 middle(BigMapGrid::areaWidth / 2, 0, BigMapGrid::areaWidth / 2);
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    if (!village) return;
    std::optional<Vector3> nearest;
    const auto distance = [&](Vector3 place) { return glm::distance(place, village->position()); };
    GameDataManager::LoopTable<MapAreaLayout>([&](const MapAreaLayout& area) {
        // Only areas of the wanted land that have a lock count; 0 stands for no lock.
        if (area.StrongholdGroup != land || area.AreaUnllock == 0) return;
        const Vector3 lock = region.pos + BigMapArea::AreaPosition(area.Pkey) + middle;
        // Here the comparison is strict, so of two locks equally near the first one stays, other
        // than in NearestStronghold.
        if (!nearest || distance(lock) < distance(*nearest)) nearest = lock;
    });
    if (nearest) FlyTo(*nearest, 0.5f);  // with the edge of the clouds
}

const BigMapRegion* OwnRegion() {
    return BigMapRegion::FindRegion(PlayerData::Of<PlayerUnit>().MapId, true);
}

}  // namespace

bool CheckTradeBaseListIsAvailable(const MapAreaStronghold& strongholdData,
                                   const TradeBaseList& tradeBaseList) {
    // Points of other types are open to everyone. An idle stronghold counts only if its key is in
    // the player's list of open ones.
    if (tradeBaseList.Type != static_cast<std::int32_t>(eTradeBaseType::IdleStronghold)) return true;
    const auto& known = PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds;
    return std::ranges::find(known, strongholdData.Pkey) != known.end();
}

// Looks through all places of the dungeon and shows the nearest that isn't locked. If all are
// locked, it tells the player so and flies to the nearest lock of their land instead.
void GuideToDungeonByPKey(std::int32_t dungeonPKey) {
    const auto dungeon = GameDataManager::GetData<DungeonList>(dungeonPKey, Key::Any, false);
    if (!dungeon) return Log::Error("不存在資料的 PKey: {}", dungeonPKey);
    const BigMapRegion* region = OwnRegion();
    if (!region) return;
    NearestStronghold nearest(*region);
    std::int32_t land = 0;
    GameDataManager::LoopTable<MapAreaStronghold>([&](const MapAreaStronghold& row) {
        // Compared with the key of the row found, not with the argument, which was looked up with
        // Key::Any.
        if (row.Variable != dungeon->Pkey) return;
        nearest.Look(row);
        // Kept even when Look has turned the place down: a locked place is just what ShowLock
        // needs the land for. With several places the last one decides.
        land = row.StrongholdGroup;
    });
    if (nearest.ShowDungeon()) return;
    constexpr std::int32_t underClouds = 1757204;
    UIPromptMessage::CenterMsg(underClouds);
    ShowLock(*region, land);
    Log::Error("沒有發現任何可見的指定貿易點：{}", dungeonPKey);
}

void GuideToTradeBaseByPKey(std::int32_t tradeBasePkey) {
    const auto point = GameDataManager::GetData<TradeBaseList>(tradeBasePkey, Key::Any, false);
    if (!point) {
        Log::Error("不存在資料的 PKey: {}", tradeBasePkey);
        return UIPromptMessage::CenterMsg(noneInSight);
    }
    const BigMapRegion* region = OwnRegion();
    if (!region) return;
    NearestStronghold nearest(*region);
    GameDataManager::LoopTable<MapAreaStronghold>([&](const MapAreaStronghold& row) {
        // An idle stronghold that isn't open must be left out before Look, or it could win by
        // being nearer and hide one that the player can use.
        if (row.Variable == point->Pkey && CheckTradeBaseListIsAvailable(row, *point)) nearest.Look(row);
    });
    if (nearest.Show()) return;
    UIPromptMessage::CenterMsg(noneInSight);
    Log::Error("沒有發現任何可見的指定貿易點：{}", tradeBasePkey);
}

/// In the player's area and those around it.
void GuideToNearestTradeBase(std::int32_t tradeBaseType) {
    constexpr float nextArea = 50;
    const BigMapRegion* region = OwnRegion();
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    if (!region || !village) return;
    NearestStronghold nearest(*region);
    // A key without a row, or a row without its trade point, is logged and skipped, and the search
    // goes on with the other keys.
    const auto look = [&](std::int32_t key) {
        const auto row = GameDataManager::GetData<MapAreaStronghold>(key, Key::Full, false);
        if (!row) return Log::Error("不存在的 MapAreaStronghold pkey: {}", key);
        const auto point = GameDataManager::GetData<TradeBaseList>(row->Variable, Key::Full, false);
        if (!point) return Log::Error("MapAreaStronghold {}: TradeBaseList {}", key, row->Variable);
        // Type 0 takes any trade point.
        if ((tradeBaseType == 0 || tradeBaseType == point->Type) &&
            CheckTradeBaseListIsAvailable(*row, *point))
            nearest.Look(*row);
    };
    // Tries nine points around the village, 50 apart. For a village at x 120 and z 80 these are x
    // 70, 120, 170, each with z 30, 80, 130.
    for (const float x : {-nextArea, 0.f, nextArea})
        for (const float z : {-nextArea, 0.f, nextArea}) {
            const Vector3 place = village->position() + Vector3(x, 0, z);
            // Points across the region's border are dropped, because NearestStronghold counts
            // positions from the corner of the player's own region.
            if (BigMapRegion::FindRegion(place.x, place.z) != region) continue;
            const auto keys = BigMapRegion::strongholdKeys.find(BigMapRegion::GetAreaKey(place.x, place.z));
            // Areas without strongholds have no entry in the map.
            if (keys == BigMapRegion::strongholdKeys.end()) continue;
            for (const std::int32_t key : keys->second)
                look(key);
        }
    if (nearest.Show()) return;
    UIPromptMessage::CenterMsg(noneInSight);
    Log::Error("九格範圍內沒發現任何貿易點");
}

}  // namespace PlayerGuideManager
