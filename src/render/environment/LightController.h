#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"
#include "render/environment/LightData.h"

class Material;
class Sun;

/// Lights a scene by a table that has all light of each season and time of day. It knows no weather: villages
/// have a `SceneManager` in its place.
class LightController : public Component {
public:
    enum SeasonType : std::int32_t { Spring, Summer, Fall, Winter };
    enum TimeType : std::int32_t { Dawn, Day, Dusk, Night };

    /// Null without one, and while it is switched off.
    static LightController* Instance();

    // What changes begins a blend from the light that is seen now.

    void SetTimeType(std::int32_t timeType);
    void SetSeasonType(std::int32_t seasonType);
    void BeginSwitchLight();
    std::int32_t GetTimeType() const { return _TimeType; }
    std::int32_t GetSeasonType() const { return _SeasonType; }

    Sun* _DirectionalLight() const { return _directionalLight; }
    /// The clock leaves it alone.
    bool _IsLockSeasonTime() const { return _lockSeasonTime; }

    // The table. Without one all light is zero.

    LightData GetLightData(std::int32_t season, std::int32_t time) const;
    void GetLightData(std::int32_t season, std::int32_t time, LightData& lit) const;
    void SetLightData(std::int32_t season, std::int32_t time, const LightData& lit);
    /// Makes a table of plain grey light unless there is one for so many seasons.
    void SetupSeasonLightData(int seasonCount, int timeCount);

    /// Whether colours brighter than white live on until the grading is done.
    void SetHDR(bool hdr);
    bool IsHDR() const;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Start() override;
    void Update() override { UpdateSwitchLight(false); }
    void Disabled() override;
    void Destroyed() override;

private:
    const LightData* Find(std::int32_t season, std::int32_t time) const;
    void UpdateSwitchLight(bool force);
    void UpdateBlendLight();
    void SetWorldLight(const LightData& lit, bool force);

    static inline Ref<LightController> _instance;

    Ref<Sun> _directionalLight;
    std::int32_t _SeasonType = Spring, _TimeType = Day;
    bool _lockSeasonTime = false;
    float _blendTimeMax = 1, _blendTime = 1;  // seconds
    LightData _preLightData, _blendLightData;
    std::vector<SeasonLightData> _seasonLightDatas;  // from spring on
    bool _gradesColors = true;                       // the scene's picture is graded
    PostEffects::ColorGrading* _colorGrading = nullptr;
    bool _initial = false;
    float _timeSetWorldLight = 0;
    float _timeSetWorldLightStepMax = 0.1f;  // seconds between two changes of all but fog and colours
    std::shared_ptr<Material> _sky;
};
