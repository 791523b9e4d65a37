/*
 * Keeps area objects for the ground around the camera and covers what lies outside the regions
 * with tiles. UpdateAreaByRange turns the visible range into area ids, and UpdateAreas spreads
 * these over the objects it has, making new ones only when they run out. CreateOutside builds the
 * tiles once under a common root, which UpdateOutside then moves along with the camera. Changes of
 * the locks are handed on to the areas.
 */
#include "bigmap/areas/BigMapAreas.h"

#include <algorithm>
#include <cmath>

#include "bigmap/BlockImage.h"
#include "bigmap/areas/BigMapAreaOutside.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "protocol/BigMapGrid.h"

COMPONENT(BigMapAreas);

namespace {
constexpr std::int32_t areaSide = BigMapGrid::areaWidth;

std::int32_t Whole(float value) {
    return static_cast<std::int32_t>(value);
}
}  // namespace

void BigMapAreas::Attached() {
    constexpr std::int32_t freeCells = 89000018;
    _instance = this;
    _outside = Object::Create("outside", object->Parent());
    _blockImage = object->Add<BlockImage>();
    const std::string address = AddressReader::GetAddress(freeCells);
    GameDataManager::LoopTable<MapAreaLayout>([&](const MapAreaLayout& row) {
        // The same numbering as in BigMapArea::AreaPosition: number 1 has its origin at (0, 0).
        const std::int32_t place = GameDataManager::HalfKey(row.Pkey) - 1;
        _blockImage->Load(StringHelper::Format(address, row.NotEditable._String()), BigMapGrid::width,
                          BigMapGrid::width, place % BigMapGrid::areasInARow * areaSide,
                          place / BigMapGrid::areasInARow * areaSide);
    });
    if (AreaLocks* locks = AreaLocks::instance()) locks->changed.Add({this, &BigMapAreas::UpdateLock});
}

bool BigMapAreas::AreLoaded() const {
    // Also true while there are no areas, as all_of holds for an empty list.
    return std::ranges::all_of(_areas, [](const BigMapArea* area) { return area->isLoaded(); });
}

void BigMapAreas::UpdateLock(bool playAni) {
    for (BigMapArea* area : _areas)
        area->UpdateLock(playAni);
    if (playAni) ZOREvent::Raise(RequestRefreshBigMapView{});  // who lives there is seen now
}

void BigMapAreas::ShowStrongholds(bool show) {
    // Switches the common parent, so the state of the single strongholds stays as it is.
    for (const BigMapArea* area : _areas)
        if (area->strongholdRoot) area->strongholdRoot->SetActive(show);
}

// Areas

/// Somewhat more than what is seen: it is there before the camera comes.
void BigMapAreas::UpdateAreaByRange(Vector3 min, Vector3 max) {
    std::vector<std::int32_t> areaIDs;
    // Steps of one side, with a margin of one side, and half a side more at the low end of x. With
    // a side of 200 and x seen from 400 to 700, it tries 100, 300, 500 and 700. Places without an
    // area give id 0 and are left out.
    for (std::int32_t x = Whole(min.x) - areaSide - areaSide / 2; x < Whole(max.x) + areaSide; x += areaSide)
        for (std::int32_t z = Whole(min.z) - areaSide; z < Whole(max.z) + areaSide; z += areaSide)
            if (const auto id = BigMapRegion::GetAreaID(static_cast<float>(x), static_cast<float>(z));
                id != 0)
                areaIDs.push_back(id);
    UpdateAreas(std::move(areaIDs));
}

void BigMapAreas::UpdateAreas(std::vector<std::int32_t> areaIDs) {
    // The erase both tells whether the area is still wanted and strikes its id out, so what
    // remains in areaIDs are the ids that need an object.
    for (BigMapArea* area : _areas)
        area->isUsed = std::erase(areaIDs, static_cast<std::int32_t>(area->entityID)) > 0;
    const auto spare =
        std::ranges::stable_partition(_areas, [](const BigMapArea* area) { return area->isUsed; });
    // From the end: what was given up last is kept longest, for the camera may turn back.
    const std::size_t used = _areas.size() - spare.size();
    // With 10 objects, 6 of them used, and 3 new ids, this is max(6, 7) = 7: objects 7 to 9 are
    // taken and 6 stays. With 6 new ids it is max(6, 4) = 6: four are taken and two are made.
    std::size_t next = std::max(used, _areas.size() - std::min(_areas.size(), areaIDs.size()));
    for (const std::int32_t areaID : areaIDs) {
        const auto row = GameDataManager::GetData<MapAreaLayout>(BigMapRegion::KeyOfArea(areaID), Key::Row);
        // Skipped before next moves on, so an id without a row uses up no object.
        if (!row) continue;
        if (next == _areas.size()) _areas.emplace_back(Object::Create("", object)->Add<BigMapArea>());
        _areas[next++]->LoadFromTable(areaID, *row);
    }
}

// Tiles outside

void BigMapAreas::CreateOutside(Vector3 min, Vector3 max) {
    constexpr std::int32_t tileAddress = 89000116;
    const std::string tile = AddressReader::GetAddress(tileAddress);
    // One more: the camera is anywhere within the tile in the middle.
    const auto first = [](float place) { return static_cast<std::int32_t>(std::floor(place / areaSide)); };
    // With a side of 200 and a range from -300 to 300, the tiles run from -2 to 2. Rounding toward
    // zero would start at -1 and leave a gap.
    const auto last = [&](float place) { return first(place) + 1; };
    for (std::int32_t column = first(min.x); column <= last(max.x); ++column) {
        for (std::int32_t row = first(min.z); row <= last(max.z); ++row) {
            Object* made = Object::Create(fmt::format("{}_{}", column, row), _outside);
            // Relative to the common root, so moving the root moves the whole set.
            made->transform.SetLocalPosition(Vector3(column * areaSide, 0, row * areaSide));
            auto* entity = made->Add<BigMapAreaOutside>();
            entity->Load(tile);
            _outsideEntities.emplace_back(entity);
        }
    }
}

void BigMapAreas::UpdateOutside(Vector3 camera) {
    // The integer division snaps to whole areas: 450 with a side of 200 gives 400, which keeps the
    // tiles on the areas' grid. It must come before the loop, which reads the tiles' resulting
    // positions.
    _outside->transform.SetLocalPosition(
        Vector3(Whole(camera.x) / areaSide * areaSide, 0, Whole(camera.z) / areaSide * areaSide));
    for (BigMapAreaOutside* tile : _outsideEntities) {
        // The middle is tested because the corner lies on the border with the neighbouring areas.
        const Vector3 middle = tile->object->transform.Position() + Vector3(areaSide / 2, 0, areaSide / 2);
        tile->SetShow(BigMapRegion::GetAreaID(middle.x, middle.z) == 0);
    }
}
