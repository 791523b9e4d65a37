/*
 * Hands each event to the player on the first step, once its callback and its share of the clip
 * are set. When either component is missing then, it doesn't try again.
 */
#include "render/skinning/BridgeVFX.h"

#include <algorithm>

#include "render/VFXAnimator.h"
#include "render/skinning/GPUSkinningPlayer.h"

COMPONENT(BridgeVFX);

void BridgeVFX::Bind(Binder& bind) {
    BIND_FIELDS(bind, Events);
}

void BridgeVFX::Update() {
    if (std::exchange(m_IsInitialized, true)) return;
    auto* effects = object->Get<VFXAnimator>();
    auto* player = object->Get<GPUSkinningPlayer>();
    if (!effects || !player) return;
    for (GPUSkinningEvent& event : Events) {
        event.PCallback = {effects, [effects](const std::string& name) { effects->FX(name); }};
        const float length = player->GetClipLength(event.State);
        // 0.2 seconds into a clip of 2 seconds is 0.1.
        event.NormalizedTime = length > 0 ? std::clamp(event.Time / length, 0.0f, 1.0f) : 0;
        player->AddEvent(event);
    }
}
