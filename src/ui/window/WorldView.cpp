// What the window manager knows of the world that is seen behind the windows.

#include "engine/render/Camera.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/ui/UIRect.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"

void UIManager::ResetRenderTexture(float scale) {
    Renderer::SetRenderScale(scale);
}

Vector2 UIManager::GetScreenPosBy3D(Vector3 position) {
    // Without a main camera the answer is the origin.
    const Camera* camera = Camera::Main();
    return camera ? Vector2(camera->WorldToScreen(position)) : Vector2(0, 0);
}

Vector2 UIManager::GetScreenPosBy2D(Vector2 point) {
    // At a render scale of 0.5 the point (200, 100) becomes (100, 50).
    return point * Renderer::RenderScale();
}

void UIManager::SetLocalPositionByScreen(Object* node, Vector2 screenPoint) {
    // The point is converted into the parent's space, so without a parent that has a rect the node
    // stays where it is. Otherwise its local z becomes 0.
    if (!node || !node->Parent() || !node->Parent()->Rect()) return;
    node->transform.SetLocalPosition(Vector3(node->Parent()->Rect()->ScreenToLocal(screenPoint), 0));
}

void UIManager::LoadIcon(Picture* rawImage, std::string address, Callback<void()> callback) {
    IconManager::GetRawImageIcon(rawImage, std::move(address), std::move(callback));
}
