#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "render/skinning/GPUSkinningAnimData.h"

class ModelRenderer;

/// Something that is to happen at a time of a crop's motion.
struct GPUSkinningEvent {
    CropState State = CropState::Seedling;
    float NormalizedTime = 0;  // share of the clip
    float Time = 0;            // seconds; `BridgeVFX` reckons the share from it
    std::string Parameter;
    Callback<void(const std::string&)> PCallback;  // gets the parameter
    Callback<void()> Finished;

    void Bind(Binder& bind);
};

/// Plays one clip of a crop: tells the shader which frame to show.
class GPUSkinningSegment {
public:
    GPUSkinningSegment(const GPUSkinningClip& clip, CropState state, int frameWidth, ModelRenderer& renderer);

    /// Begins at a share of the clip, which is seen at once.
    void Enter(float normalizedTime);
    /// Each frame while it plays.
    void Update();
    void Apply();
    /// Goes back to the first frame.
    void Stop();
    void Pause() { m_IsPlaying = false; }
    void Continue() { m_IsPlaying = true; }
    void SetSpeed(float speed) { m_Speed = speed; }
    /// Out of sight it only counts the time.
    void SetVisible(bool visible) { m_IsVisible = visible; }
    bool IsPlaying() const { return m_IsPlaying; }
    float GetLength() const { return m_Clip.length; }
    CropState State() const { return m_State; }

    /// Each comes once: in the first round of a clip that loops, at the latest at its end.
    void AddEvent(GPUSkinningEvent event) { m_Events.push_back({std::move(event)}); }
    void ClearEvents() { m_Events.clear(); }

private:
    struct EventInfo {
        GPUSkinningEvent m_Event;
        bool m_IsInvoked = false;

        void Invoke(float normalizedTime);
        void ForceInvoke();
    };
    void CheckEventInfo(float normalizedTime);
    void ForceCheck();
    void ResetEventInfo();
    void Show(float frame);

    const GPUSkinningClip& m_Clip;
    CropState m_State;
    ModelRenderer& m_Renderer;
    int m_FrameWidth;
    float m_Timer = 0, m_Speed = 1;
    bool m_IsPlaying = false, m_IsVisible = true;
    std::vector<EventInfo> m_Events;
};
