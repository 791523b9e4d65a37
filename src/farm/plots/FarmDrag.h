#pragma once

#include <cstdint>

#include "engine/math/Vector.h"
#include "protocol/enums/ToolFuncType.h"

class Domain;

/// A tool that is dragged over the ground: what lies below it is queued. Nothing counts before the tool has
/// been over the cell on which the player stands. Nothing happens off all domains, and before the marks of
/// cells are there.
struct FarmDrag {
    static bool IsUnderWay();
    /// With the player's place.
    static void Start(ToolFuncType tool, Vector3 player);
    /// With the place under the finger. `product` is the crop to sow, or what to water with. `force` queues a
    /// cell that nobody dragged over.
    static void Move(ToolFuncType tool, Vector3 place, std::uint32_t product = 0, bool force = false);
    /// Why the present drag has done nothing, as a text for the player; 0 when it has done something.
    static std::int32_t WhyNothing(ToolFuncType tool);
    /// With the player's place.
    static void Stop(ToolFuncType tool, Vector3 player);

    // The same for each tool, by its name

    using enum ToolFuncType;

    static void StartAddReclamation(Vector3 player) { Start(format, player); }
    static void AddReclamationMove(Vector3 place, bool force = false) { Move(format, place, 0, force); }
    static void AddReclamationTempList(Domain& domain, Vector3 place, bool force = false) {
        Queue(domain, format, place, 0, force);
    }
    static void StopAddReclamation(Vector3 player) { Stop(format, player); }

    static void StartSowSeed(Vector3 player) { Start(planting, player); }
    static void SowSeedMove(Vector3 place, std::uint32_t product, bool force = false) {
        Move(planting, place, product, force);
    }
    static void sowSeed(Domain& domain, Vector3 place, std::uint32_t product, bool force = false) {
        Queue(domain, planting, place, product, force);
    }
    static void StopSowSeed(Vector3 player) { Stop(planting, player); }

    static void StartReap(Vector3 player) { Start(harvest, player); }
    static void ReapMove(Vector3 place, bool force = false) { Move(harvest, place, 0, force); }
    static void Reaping(Domain& domain, Vector3 place, bool force = false) {
        Queue(domain, harvest, place, 0, force);
    }
    static void StopReap(Vector3 player) { Stop(harvest, player); }

    static void StartWatering(Vector3 player) { Start(watering, player); }
    static void WateringMove(Vector3 place, std::uint32_t product) { Move(watering, place, product); }
    static void Watering(Domain& domain, Vector3 place, std::uint32_t product) {
        Queue(domain, watering, place, product);
    }
    static void StopWatering(Vector3 player) { Stop(watering, player); }

    static void StartRemoveFarm(Vector3 player) { Start(removeFormated, player); }
    static void RemoveFarm(Vector3 place) { Move(removeFormated, place); }
    static void RemoveFarming(Domain& domain, Vector3 place) { Queue(domain, removeFormated, place); }
    static void StopRemoveFarm(Vector3 player) { Stop(removeFormated, player); }

    static void StartGuestHarvest(Vector3 player) { Start(guestHarvest, player); }
    static void GuestHarvestMove(Vector3 place) { Move(guestHarvest, place); }
    static void GuestHarvesting(Domain& domain, Vector3 place) { Queue(domain, guestHarvest, place); }
    static void StopGuestHarvest(Vector3 player) { Stop(guestHarvest, player); }

    static void StartGuestWatering(Vector3 player) { Start(guestWatering, player); }
    static void GuestWateringMove(Vector3 place, std::uint32_t product) {
        Move(guestWatering, place, product);
    }
    static void GuestWatering(Domain& domain, Vector3 place, std::uint32_t product) {
        Queue(domain, guestWatering, place, product);
    }
    static void StopGuestWatering(Vector3 player) { Stop(guestWatering, player); }

private:
    /// The end of each move: the cell is queued if the drag counts and the cell suits.
    static void Queue(Domain& domain, ToolFuncType tool, Vector3 place, std::uint32_t product = 0,
                      bool force = false);
};
