#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "ivra/world/ground/Ground.h"
#include "protocol/records/BuildingRecords.h"
#include "protocol/records/Footprint.h"

class Domain;
class Twin;
struct BuildingListList;

/// The player's buildings, where they stand and what is in storage. They are kept.
namespace buildings {

std::span<const UpdateBuilding> All();
/// Null when there is none of that id.
const UpdateBuilding* Find(std::uint64_t id);
/// Those of the village where the player is, which may be somebody else's.
std::span<const UpdateBuilding> Here();
const UpdateBuilding* FindHere(std::uint64_t id);
const BuildingListList* RowOf(const UpdateBuilding& building);
inline bool IsStored(const UpdateBuilding& building) {
    return building.Position.X < 0 || building.Position.Y < 0;
}

/// It stands on the farm, finished.
bool IsInUse(const UpdateBuilding& building);
/// The client's component of that building; null when it has none.
const Twin* FindTwinOf(std::uint64_t id);

bool IsUnderConstruction(std::uint64_t id);
/// Its construction ends so many milliseconds earlier.
void Hasten(std::uint64_t id, std::uint64_t by);

/// Its cells on the domain, wherever its land block lies.
Footprint CellsOf(const Domain& domain, const UpdateBuilding& building);
/// The one on that cell of the farm where the player is; null for none.
const UpdateBuilding* At(const Domain& domain, GridPosition cell);
/// Whether a building could stand there, if no other stood in its way.
bool IsGoodGround(const Domain& domain, const Footprint& cells);

/// What nobody walks through on the farm because of the player: the outermost tiles of a building stay free,
/// joined fences leave no gap, and loose scenery stands where nothing has been built or dug.
std::span<const ground::Thing> Obstacles(const Domain& domain);

/// Whoever lives there, and what is in it, would be lost if it went.
bool IsEmpty(const UpdateBuilding& building);
/// One more in storage.
void Store(std::int32_t key);
/// Those that the function names go into storage.
void StoreAll(const std::function<bool(const UpdateBuilding&)>& which);

/// Has the client make those that it lacks.
void Announce(const Domain& domain);
/// The ground of a land block is another: its buildings are put on it.
void PlaceAgain(const Domain& domain, std::int32_t group);
/// Fences and ways hear who stands beside them.
void Join();

}  // namespace buildings
