#pragma once

#include <map>
#include <optional>
#include <string>

#include "common/steps/SkipFrameManager.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Component.h"
#include "protocol/records/farm/PlantRecords.h"

class Animator;
class FarmGrid;
class GPUSkinningPlayer;

/// A crop in the field, from seedling to harvest. It grows by the server's clock.
class Crop : public Component, public ISkipFrameEnable {
public:
    std::uint64_t DomainId = 0, DomainObjId = 0;  // of its plot
    Ref<FarmGrid> fMainData;

    /// Its plot; none when that has gone.
    std::optional<UpdatePlant> PlantData() const;

    /// Plays its harvest, then goes, with the given soil if there is one. Without a harvest to play it goes
    /// at once.
    void PlayHarvest(Object* obj);
    /// Bears once more.
    void PlayRepeatedly();

    void SetSkipFrameEnable(bool activeFrame) override;

protected:
    void Start() override;
    void Destroyed() override;

private:
    enum class cropState {
        none = -1,
        standby,
        seeding,
        seedingFinish,
        growing,
        growingFinish,
        final,
        harvest,
        harvestFinish,
        repeatedly,
        repeatedlyFinish
    };

    /// The clips that it has, from either.
    void FindClips();
    void SetState(cropState state);
    void SetState(cropState state, const std::string& clip);
    void Show(const std::string& clip, float share);
    /// Shows the clip as far as time has come, and goes on to the next state at its end.
    void PlayOnce(const std::string& clip, cropState next);
    void Step();
    void Grow();
    void FlyHarvest() const;
    void FinishHarvest();

    Ref<Animator> CorpAni;
    Ref<GPUSkinningPlayer> _baked;  // in its place, when the motions are worked out beforehand
    float aniTime = 0;              // seconds in the present state
    float grown = -1;               // the share of its growth that is shown
    cropState _aniState = cropState::none;
    std::optional<FarmProductList> tableData;
    std::map<std::string, float> aniLength;  // seconds, by clip
    Ref<Object> WheatObj;                    // the soil that goes with it
};
