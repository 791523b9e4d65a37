#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"
#include "render/environment/SceneStatus.h"

/// The light of a scene: sun, light from all sides, fog and sky.
struct SceneLight {
    float pitch = 45, yaw = 0;  // degrees, where the sun shines to
    Color sun{1, 0.95f, 0.84f};
    float strength = 0.9f;
    float shadow = 0.75f;
    Color above{0.63f, 0.70f, 0.79f}, around{0.67f, 0.66f, 0.68f}, below{0.52f, 0.48f, 0.43f};
    Color fog{0.80f, 0.90f, 0.96f};
    float fogFrom = 60, fogTo = 260;
    Color top{0.36f, 0.62f, 0.90f}, horizon{0.80f, 0.90f, 0.96f}, bottom{0.72f, 0.86f, 0.93f};

    void Bind(Binder& bind);
};

/// What a season does to the light of its days.
struct SeasonLight {
    Color sun{1, 1, 1}, sky{1, 1, 1};  // tints
    float height = 1;                  // of the sun

    void Bind(Binder& bind);
};

/// Lights its scene as season, time of day and weather want it. It sits on the sun: `scenes/Daylight` is one
/// that any scene may take.
class SceneManager : public Component {
public:
    /// That of the scene that came last; null without one.
    static SceneManager* Instance();

    void SetStatus(SceneStatus status);
    /// Little by little, always within the scene's own time. Nothing while another change is under way.
    void SetStatus(SceneStatus status, float duration);

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Update() override;

private:
    SceneLight LightOf(SceneStatus status) const;
    void Apply(const SceneLight& light) const;

    std::vector<SceneLight> times;     // dawn, day, dusk, night
    std::vector<SeasonLight> seasons;  // from spring on
    float m_Weather = 0.75f;           // how bright it is under clouds
    float TransitionDuration = 3;

    SceneStatus CurrentStatus, TargetStatus;
    bool InTransitionStatus = false;
    float TransitionTimer = 0;
};
