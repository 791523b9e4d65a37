/*
 * Scales its object's height from nearly nothing to full after it is enabled. Enabled picks the
 * starting share, and Update raises it until it is 1. GiveUp ends this early by restoring the
 * scale that Created kept and removing the component.
 */
#include "world/streaming/RendererDistancePrefab.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time/Clock.h"
#include "session/StateManager.h"
#include "world/streaming/DynamicObjectRoot.h"

COMPONENT(RendererDistancePrefab);

void RendererDistancePrefab::Setup(Object& object, bool disableFirstTime) {
    object.Add(ComponentKindOf<RendererDistancePrefab>(), [=](Component& made) {
        static_cast<RendererDistancePrefab&>(made)._disableFirstTime = disableFirstTime;
    });
}

void RendererDistancePrefab::Created() {
    m_locaSize = object->transform.LocalScale();
}

/// Its object has its own height again, and keeps it.
void RendererDistancePrefab::GiveUp() {
    object->transform.SetLocalScale(m_locaSize);
    Destroy();
}

void RendererDistancePrefab::Enabled() {
    const bool isFirst = ++_onEnableCounter == 1;
    if (StateManager::IsState<StateAvatar>()) return GiveUp();
    // 1 means grown already, so Update does nothing; 0 also tells Update that the place hasn't
    // been checked yet.
    m_Timing = _DisableAll || (isFirst && _disableFirstTime) ? 1 : 0;
    const float height = m_Timing == 0 ? 0.1f : 1;
    object->transform.SetLocalScale(m_locaSize * Vector3(1, height, 1));
}

float RendererDistancePrefab::HeightAt(float timing) {
    const auto smooth = [=](float from, float to) {
        return from + (to - from) * timing * timing * (3 - 2 * timing);
    };
    if (timing >= 1) return 1;
    if (timing < 0.4f) return smooth(0.01f, 1.4f);
    return timing < 0.7f ? 1.4f + (0.7f - 1.4f) * timing : smooth(0.7f, 1);
}

void RendererDistancePrefab::Update() {
    constexpr float speed = 2, farthest = 5;
    if (m_Timing >= 1) return;
    if (m_Timing == 0) {
        // One that stands beside its own origin would seem to slide.
        const DynamicObjectData seen = DynamicObjectRoot::FootprintOf(*object);
        // Seen from x 10 to 14 with the origin at 6, its middle is 6 away, more than 5, so it
        // gives up.
        const Vector3 place = object->transform.Position();
        if (std::abs((seen.x1 + seen.x2) / 2 - place.x) > farthest ||
            std::abs((seen.y1 + seen.y2) / 2 - place.z) > farthest)
            return GiveUp();
    }
    // At speed 2 the growth is over when the deltas add up to 0.5.
    m_Timing = std::min(m_Timing + Clock::Delta() * speed, 1.0f);
    object->transform.SetLocalScale(m_locaSize * Vector3(1, HeightAt(m_Timing), 1));
}
