#pragma once

#include "engine/core/Component.h"
#include "render/environment/SceneSettings.h"

/// Lights its scene as season, time of day and weather want it: sun, sky and fog, and what is done to the
/// finished picture. `scenes/Daylight` is one that any scene may take. `LightController` is another way to
/// light a scene; none has both.
class SceneManager : public Component {
public:
    /// The one that was updated last; null without one.
    static SceneManager* Instance();

    /// At once. A change that is under way ends here.
    void SetStatus(SceneStatus status);
    /// Little by little, always within the scene's own time. Nothing while another change is under way.
    void SetStatus(SceneStatus status, float duration);
    /// So far on the way to the new status, 0 to 1.
    void LerpStatus(float evaluationVal);

    static SceneStatus Current() { return CurrentStatus; }
    Sun* MainLight() const { return mainLight; }

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Update() override;
    void Disabled() override;

private:
    Ref<Sun> mainLight;  // its own object's, unless the file names another
    SceneLightSetting lightSetting;
    ScenePostProcessSetting postProcessSetting;
    SceneSkySetting skySetting;
    SceneStaticSetting staticSetting;
    float TransitionDuration = 0.2f;  // seconds
    float m_Weather = 1;              // how bright it is under clouds

    static inline SceneStatus CurrentStatus, TargetStatus;
    static inline bool InTransitionStatus = false;
    static inline float invTransitionDuration = 0, TransitionTimer = 0;
};
