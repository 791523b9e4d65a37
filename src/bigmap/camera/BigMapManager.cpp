/*
 * Sets the shadow distance to 40 while enabled and to 30 afterwards, whatever it was before, and
 * once a frame turns the camera's zoom into a value for its materials.
 */
#include "bigmap/camera/BigMapManager.h"

#include <utility>

#include "bigmap/view/BigMapView.h"
#include "engine/core/Binder.h"
#include "engine/render/Environment.h"
#include "render/objects/SharedMaterial.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(BigMapManager);

void BigMapManager::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_MatList);
}

void BigMapManager::Enabled() {
    Environment::SetQuality("shadowDistance", 40);
}
void BigMapManager::Disabled() {
    Environment::SetQuality("shadowDistance", 30);
}

void BigMapManager::setMat() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!BigMapView::instance() || !camera) return;
    const float lod = 0.4f * camera->zoom();
    // Materials are touched only when the zoom has changed.
    if (std::exchange(m_SetMatLod, lod) == lod) return;
    for (const auto& material : m_MatList)
        SetForAllUsers(material, "_LODTex", lod);
}
