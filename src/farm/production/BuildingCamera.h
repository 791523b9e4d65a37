#pragma once

#include <cstdint>

/// Holds the village's camera before a building while its window is shown, and has the player look at it. The
/// camera is free again however the window goes.
class BuildingCamera {
public:
    BuildingCamera() = default;
    BuildingCamera(const BuildingCamera&) = delete;
    BuildingCamera& operator=(const BuildingCamera&) = delete;
    ~BuildingCamera() { LockCamera(0); }

    /// 0 gives it back: to where it was before the first building, whichever came after it.
    void LockCamera(std::uint64_t buildingID);

private:
    std::uint64_t _lockCamera = 0;
};

/// The player turns to the building.
void FaceBuilding(std::uint64_t buildingID);
