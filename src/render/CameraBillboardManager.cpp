/*
 * Turns flat things the way the camera looks, once, when they are registered. A panel enters the
 * static list of all panels in `Start` and, while the common switch is on, also the manager's
 * list, which takes panels only between `Init` and `Release`. `Refresh` later renews the stored
 * places.
 */
#include "render/CameraBillboardManager.h"

#include "engine/render/Camera.h"

COMPONENT(CameraBillboardDatePanel);

std::vector<CameraBillboardDatePanel*>& CameraBillboardDatePanel::proxys() {
    // Never freed, so panels that are destroyed at exit can still take themselves out.
    static auto& all = *new std::vector<CameraBillboardDatePanel*>;
    return all;
}

void CameraBillboardDatePanel::Activate() {
    CameraBillboardManager::GetInstance().AddProxy(*this);
}
void CameraBillboardDatePanel::Inactivate() {
    CameraBillboardManager::GetInstance().RemoveProxy(*this);
}

void CameraBillboardDatePanel::ActivateAll() {
    isOn = true;
    for (CameraBillboardDatePanel* panel : proxys())
        panel->Activate();
}
void CameraBillboardDatePanel::InactivateAll() {
    isOn = false;
    for (CameraBillboardDatePanel* panel : proxys())
        panel->Inactivate();
}

void CameraBillboardDatePanel::UpdatePosition() {
    position = object->transform.Position();
}
void CameraBillboardDatePanel::UpdateRotation() {
    rotation = object->transform.Rotation();
}

void CameraBillboardDatePanel::Start() {
    UpdatePosition();
    proxys().push_back(this);
    if (isOn) Activate();
}

void CameraBillboardDatePanel::Destroyed() {
    // Both lists hold bare pointers, so the panel has to leave both before it is gone.
    std::erase(proxys(), this);
    Inactivate();
}

CameraBillboardManager& CameraBillboardManager::GetInstance() {
    static auto& manager = *new CameraBillboardManager;
    return manager;
}

void CameraBillboardManager::Init() {
    UpdateCameraRotation();
    _isReady = true;
}

void CameraBillboardManager::Release() {
    m_ProxyList.clear();
    _isReady = false;
}

void CameraBillboardManager::AddProxy(CameraBillboardDatePanel& panel) {
    if (!_isReady) return;
    UpdateCameraRotation();
    // The product is the camera's z axis in the world. The panel's stored `rotation` isn't renewed
    // by this turn.
    panel.object->transform.SetRotation(Rotation::Look(m_CameraRotation * Vector3(0, 0, 1)));
    m_ProxyList.push_back(&panel);
}

void CameraBillboardManager::RemoveProxy(CameraBillboardDatePanel& panel) {
    std::erase(m_ProxyList, &panel);
}

void CameraBillboardManager::Refresh() {
    UpdateCameraRotation();
    for (CameraBillboardDatePanel* panel : m_ProxyList)
        panel->UpdateTransform();
}

void CameraBillboardManager::UpdateCameraRotation() {
    // Without a main camera the last known rotation stays in use.
    if (const Camera* camera = Camera::Main()) m_CameraRotation = camera->object->transform.Rotation();
}
