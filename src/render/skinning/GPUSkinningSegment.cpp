/*
 * Turns the time since a clip began into a frame for the shader and calls the events on the way.
 * The timer counts real seconds, and speed enters only when it is turned into a share of the clip.
 * The owner calls Enter, then Update each frame until IsPlaying is false.
 */
#include "render/skinning/GPUSkinningSegment.h"

#include "engine/core/time/Clock.h"
#include "engine/render/renderers/ModelRenderer.h"

void GPUSkinningEvent::Bind(Binder& bind) {
    BIND_FIELDS(bind, State, Time, Parameter);
}

GPUSkinningSegment::GPUSkinningSegment(const GPUSkinningClip& clip, CropState state, int frameWidth,
                                       ModelRenderer& renderer)
    : m_Clip(clip), m_State(state), m_Renderer(renderer), m_FrameWidth(frameWidth) {}

void GPUSkinningSegment::Enter(float normalizedTime) {
    // Dividing by the speed makes Apply find the same share again: half of a 4 second clip at
    // speed 2 gives 1, and 1 * 2 / 4 is 0.5.
    m_Timer = m_Clip.length * normalizedTime / m_Speed;
    m_IsPlaying = true;
    Apply();
}

void GPUSkinningSegment::Show(float frame) {
    if (!m_IsVisible) return;
    const Vector4 shown(frame, m_Clip.fps - 1, m_Clip.pixelSegmentation, m_FrameWidth);
    m_Renderer.values.Set("_FrameProperty", shown);
}

void GPUSkinningSegment::Apply() {
    // Here fps serves as the number of frames in the whole clip, whatever its length: with 30, a
    // share of 0.25 shows frame 7.25.
    const float last = static_cast<float>(m_Clip.fps - 1);
    const float share = m_Clip.length > 0 ? m_Timer * m_Speed / m_Clip.length : 0;
    Show(std::min(share, 1.0f) * last);
}

void GPUSkinningSegment::Update() {
    if (!m_IsPlaying) return;
    Apply();
    if (m_Clip.length > 0) CheckEventInfo(m_Timer * m_Speed / m_Clip.length);
    if (!m_IsPlaying) return;  // a handler has stopped it
    m_Timer += Clock::Delta();
    if (m_Timer <= m_Clip.length / m_Speed) return;
    // A long frame can jump past the last events, so the rest are called here. A looping clip
    // keeps their marks, and so doesn't call them again.
    ForceCheck();
    if (m_Clip.isLooping) {
        m_Timer = 0;
        return;
    }
    Show(static_cast<float>(m_Clip.fps - 1));
    m_IsPlaying = false;
    ResetEventInfo();
}

void GPUSkinningSegment::Stop() {
    m_IsPlaying = false;
    m_Timer = 0;
    Apply();
}

// Events

void GPUSkinningSegment::EventInfo::Invoke(float normalizedTime) {
    if (normalizedTime >= m_Event.NormalizedTime) ForceInvoke();
}

void GPUSkinningSegment::EventInfo::ForceInvoke() {
    // Marked before the call, so that a handler that leads back here can't call it twice.
    if (std::exchange(m_IsInvoked, true)) return;
    const GPUSkinningEvent event = m_Event;  // the list may change in the call
    event.PCallback(event.Parameter);
    event.Finished();
}

void GPUSkinningSegment::CheckEventInfo(float normalizedTime) {
    // By index, because a handler may add or clear events and so invalidate iterators.
    for (std::size_t i = 0; i < m_Events.size(); ++i)
        m_Events[i].Invoke(normalizedTime);
}
void GPUSkinningSegment::ForceCheck() {
    for (std::size_t i = 0; i < m_Events.size(); ++i)
        m_Events[i].ForceInvoke();
}
void GPUSkinningSegment::ResetEventInfo() {
    for (EventInfo& event : m_Events)
        event.m_IsInvoked = false;
}
