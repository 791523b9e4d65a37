#pragma once

#include <memory>

#include "engine/render/PostEffects.h"
#include "render/environment/SceneParameter.h"

class Binder;
class Sun;
class Texture;

inline constexpr Color lightGrey{0.5f, 0.5f, 0.5f, 1}, lightWhite{1, 1, 1, 1};

/// The light of a scene.
struct SceneLightSetting {
    FloatParameter mainLightPitch{45}, mainLightYaw{0};  // degrees, where the sun shines to
    ColorParameter mainLightColor{lightWhite};
    FloatParameter mainLightSize{1}, mainLightOcc{0};
    ColorParameter ambientSkyColor{lightGrey}, ambientEquatorColor{lightGrey}, ambientGroundColor{lightGrey};
    FloatParameter ambientMultiple{1};
    ColorParameter reflectionColor{lightWhite}, emissionColor{Color{0, 0, 0, 1}};

    void Bind(Binder& bind);

    void SetStatus(Sun* light, SceneStatus status, float weather) const;
    void LerpStatus(Sun* light, SceneStatus status1, SceneStatus status2, float evaluationVal,
                    float weather) const;
    void CopyStatus(SceneStatus status1, SceneStatus status2);

    /// Over the big map clouds take no light away; the guided farm has no rain.
    static inline bool isBigMap = false, isGuidedFarm = false;

private:
    struct Light {
        float pitch, yaw, size, occ, multiple;
        Color main, sky, equator, ground, reflection, emission;
    };
    Light At(SceneStatus status, float weather) const;
    static void Show(Sun* light, const Light& shown);
};

/// What is done to the finished picture.
struct ScenePostProcessSetting {
    FloatParameter bloomIntensity{4}, bloomThreshold{0.9f}, bloomSoftKnee{0.5f};
    FloatParameter postExposure{0};
    ColorParameter colorFilter{lightWhite};
    FloatParameter hueShift{0}, saturation{0}, contrast{0};

    void Bind(Binder& bind);

    void SetStatus(PostEffects::Bloom& bloom, PostEffects::ColorGrading& colorGrading,
                   SceneStatus status) const {
        LerpStatus(bloom, colorGrading, status, status, 0);
    }
    void LerpStatus(PostEffects::Bloom& bloom, PostEffects::ColorGrading& colorGrading, SceneStatus status1,
                    SceneStatus status2, float evaluationVal) const;
    void CopyStatus(SceneStatus status1, SceneStatus status2);
};

/// What lies between the things and the light: how strong the sun is, fog and sky.
struct SceneSkySetting {
    FloatParameter mainLightStrength{0.9f}, shadowStrength{0.75f};
    FloatParameter fogStart{60}, fogEnd{260};
    ColorParameter fogColor{Color{0.80f, 0.90f, 0.96f}};
    ColorParameter skyTop{Color{0.36f, 0.62f, 0.90f}}, skyHorizon{Color{0.80f, 0.90f, 0.96f}},
        skyBottom{Color{0.72f, 0.86f, 0.93f}};

    void Bind(Binder& bind);

    void SetStatus(Sun* light, SceneStatus status, float weather) const {
        LerpStatus(light, status, status, 0, weather);
    }
    void LerpStatus(Sun* light, SceneStatus status1, SceneStatus status2, float evaluationVal,
                    float weather) const;
};

/// What stays the same all year.
struct SceneStaticSetting {
    std::shared_ptr<const Texture> envCubemap;  // a picture all around, for what mirrors
    std::shared_ptr<const Texture> rippleTex;
    Vector3 rippleFactors{0.8f, 0.15f, 0.05f};
    std::shared_ptr<const Texture> snowDTex, snowMTex;
    Vector3 snowFactors{0.8f, 0.15f, 0.05f};

    void Bind(Binder& bind);
    void Init() const;
};
