/*
 * Shows the fog while is_Foggy is set and holds its _Alpha at 0 until is_Loaded is set, too. Then
 * _Alpha rises to 1, and BlendInt hides the fog and clears both flags for the next flight.
 */
#include "render/environment/CloudPool.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(CloudPool);

void CloudPool::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_Foggy, m_Distance);
}

void CloudPool::Created() {
    _instance = this;
    object->SetActive(false);
}

void CloudPool::SetAlpha(float alpha) {
    if (!m_Foggy) return;
    for (ModelRenderer* fog : m_Foggy->GetAllBelow<ModelRenderer>(true))
        fog->OwnMaterial().Set("_Alpha", alpha);
}

void CloudPool::BlendInt() {
    is_Foggy = is_Loaded = false;
    time = 0;
    if (m_Foggy) m_Foggy->SetActive(false);
    SetAlpha(0);
}

void CloudPool::LateUpdate() {
    constexpr float fadesASecond = 5;
    if (!is_Foggy) return;
    if (m_Foggy) m_Foggy->SetActive(true);
    if (!is_Loaded) return SetAlpha(0);
    // At 5 a second the change takes 0.2 seconds.
    time += Clock::Delta() * fadesASecond;
    time < 1 ? SetAlpha(time) : BlendInt();
}
