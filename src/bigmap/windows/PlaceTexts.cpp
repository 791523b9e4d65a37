/*
 * Turns places of the map into short texts. The functions keep no state: each looks up what it
 * needs, such as the region or land under a position, and hands ids and numbers to the string or
 * address tables. A position without a region still gives coordinates, with 0 as the region's
 * number.
 */
#include "bigmap/windows/PlaceTexts.h"

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapEntity.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "protocol/BigMapGrid.h"

namespace {

// Drops the fraction, then counts from 1 within the region: at a width of 800 both 430.7 and
// 1230.7 give 431. The coordinate must not be negative, since -5 would give -4.
std::int32_t Counted(float coordinate) {
    return static_cast<std::int32_t>(coordinate) % BigMapGrid::width + 1;
}

}  // namespace

std::string PlaceTexts::Coordinates(Vector3 position) {
    constexpr std::int32_t inRegion = 1810714;
    const BigMapRegion* region = BigMapRegion::FindRegion(position.x, position.z);
    return StringReader::GetString(inRegion, region ? region->nID : 0, Counted(position.x),
                                   Counted(position.z));
}

std::string PlaceTexts::Cell(Vector3 position) {
    constexpr std::int32_t cell = 1810118;
    return StringReader::GetString(cell, Counted(position.x), Counted(position.z));
}

std::string PlaceTexts::Region(const BigMapRegion& region) {
    constexpr std::int32_t numberAndName = 1811372;
    return StringReader::GetString(numberAndName, region.nID,
                                   StringReader::GetString(region.worldServerList.WorldName));
}

std::string PlaceTexts::Land(Vector3 position) {
    const std::int32_t key = BigMapRegion::GetAreaKey(position.x, position.z);
    const auto area = GameDataManager::GetData<MapAreaLayout>(key, Key::Row, false);
    return area ? StringReader::GetString(area->AreaName) : "";
}

std::string PlaceTexts::Away(float distance) {
    constexpr std::int32_t away = 1810129;
    // The fraction is cut off, not rounded: 12.9 is written as 12.
    return StringReader::GetString(away, static_cast<std::int32_t>(distance));
}

std::string PlaceTexts::Distance(Vector3 position) {
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    return village ? Away(glm::distance(position, village->position())) : "";
}

std::string PlaceTexts::SignOf(std::uint8_t bookMarkType) {
    constexpr std::int32_t firstSign = 21, types = 3;
    // Types 1 to 3 take the addresses 21 to 23, so type 2 gives 21 + 2 - 1 = 22.
    return bookMarkType >= 1 && bookMarkType <= types
               ? AddressReader::GetAddress(firstSign + bookMarkType - 1)
               : "";
}
