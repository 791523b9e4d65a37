#pragma once

#include <vector>

#include "engine/core/time/Routine.h"
#include "engine/input/Pointer.h"
#include "farm/fishing/UIFishing.h"

/// A part of the casting meter: the needle is in it up to so many degrees from the middle.
class FishingZone : public Component {
public:
    float angle = 0;
    void Bind(Binder& bind) override;
};

/// The cast: a needle swings over three zones that lie in one another, and a tap stops it.
class UIFishingCasting : public UIFishingBase, public TakesPointerDown {
public:
    static UIFishingCasting* Instance() { return _instance; }
    /// How good the last cast was: an `eFishingCastingRangeType`, or -1 for none.
    static inline std::int32_t _Result = -1;

    /// The needle begins to swing, as the row says.
    void Begin(std::int32_t castingPkey);
    void OnSubmit();
    void OnExit();

    void PointerDown(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Update() override;

private:
    using Zones = std::vector<Ref<FishingZone>>;

    static Routine LookAtWater();
    void SetAreaSize(std::int32_t good, std::int32_t great, std::int32_t perfect);
    static void SelectArea(const Zones& zones, std::int32_t index);
    /// -1 for none, 0 good, 1 great, 2 perfect.
    void ShowResult(int index);
    /// The innermost zone in which the needle is; -1 for none.
    int ResultOfNeedle() const;

    static inline Ref<UIFishingCasting> _instance;

    Ref<Object> _arrowRoot, _areaRoot, _resultRoot;
    Zones _areaGood, _areaGreat, _areaPerfect;  // one for each size
    std::vector<Ref<Object>> _results;
    Ref<Object> _resultPlayerPerfectText;  // beside the last of them
    float _angleMax = 66.83801f;           // how far the needle swings
    std::int32_t _good = 2, _great = 2, _perfect = 2;

    float _timeOnce = 1;  // seconds of one swing
    float _time = 0, _timeToEnd = 0, _angle = 180;
    int resultIndex = -1;
    bool _begin = false, _stop = false;
};
