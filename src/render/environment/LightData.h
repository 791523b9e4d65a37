#pragma once

#include <memory>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/render/PostEffects.h"

class Binder;

/// All light of a scene at one time of day.
struct LightData {
    Color SkyColor{0, 0, 0, 0}, EquatorColor{0, 0, 0, 0}, GroundColor{0, 0, 0, 0};  // from all sides
    float SkyboxIntensity = 0;                                                      // how much of these
    Color DirectionalColor{0, 0, 0, 0};
    float DirectionalIntensity = 0, ShadowStrength = 0;
    Quaternion DirectionalRotate{1, 0, 0, 0};
    Color FogColor{0, 0, 0, 0};
    float FogStart = 0, FogEnd = 0;
    float SunSize = 0, SunSizeConvergence = 0, AtmosphereThickness = 0;
    Color SkyTint{0, 0, 0, 0}, Ground{0, 0, 0, 0};
    float Exposure = 0;

    std::unique_ptr<PostEffects::ColorGrading> _ColorGrading;
    bool _ColorGradingInitial = false;

    LightData() = default;
    /// With colour grading of its own.
    LightData(const LightData& from) { from.CloneTo(*this); }
    LightData& operator=(const LightData& from) {
        from.CloneTo(*this);
        return *this;
    }

    /// The target keeps its own colour grading, and takes its values from here if there are any.
    void CloneTo(LightData& target) const;
    /// Grey light of that strength, with fog and sky as nothing else is said.
    void InitialLightData(float value, const Quaternion& rotation);
    void ResetFog();
    void ResetSky();
    /// Between two others. Settings of colours change their switch at the half.
    void Blend(const LightData& pre, const LightData& target, float rate);

    void Bind(Binder& bind);
};

/// Does nothing without a source.
void CopyColorGrading(std::unique_ptr<PostEffects::ColorGrading>& target,
                      const PostEffects::ColorGrading* source);
void LerpColorGradingField(PostEffects::ColorGrading* blend, const PostEffects::ColorGrading* pre,
                           const PostEffects::ColorGrading* cur, float rate);

/// From dawn to night.
struct SeasonLightData {
    std::vector<LightData> TimeLightDatas;
    void Bind(Binder& bind);
};
