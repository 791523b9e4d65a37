#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"
#include "protocol/records/farm/PlantRecords.h"

class Building;

/// A plot in the world: its record, its soil and its crop. Models arrive late, so the plot remembers which
/// one it is waiting for; any other goes as soon as it comes.
class FarmGrid : public Tracked {
public:
    UpdatePlant fData;
    int X = 0, Y = 0;       // its cell in the domain
    bool isRepeat = false;  // a crop that bears again has just been harvested

    // After a change of the record, in this order

    /// Finds its cell.
    void UpdateGrid();
    /// Brings its soil in line.
    void arableProcess();
    /// Brings its crop in line.
    void plantProcess();

    /// Moves its models to its cell.
    void UpdatePos();
    /// It has gone: its models end as they should.
    void Release();

    /// A puff of dust.
    static void AddCropSmoke(std::uint64_t domainID, int x, int y);

private:
    void _release();
    void TakeSoil(Building* soil);
    void TakeCrop(Object* crop);
    void EndCrop(Object* soil);

    Ref<Object> arablelandObj, PlantObj;
    Ref<Building> _building;
    std::string arablelandAddress;  // of the soil that is wanted
    /// Own the loads that are under way.
    std::unique_ptr<Tracked> _soilLoad, _cropLoad;
};
