/*
 * Moves a label out of its object into a shared layer of the interface and lets it follow the
 * object's place on the screen. Created moves the label and hides it, LateUpdate places it and
 * decides each time whether it is seen, and Disabled hides it, since no LateUpdate would do so
 * then.
 */
#include "world/entities/NameTag.h"

#include "engine/core/Binder.h"
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"

COMPONENT(NameTag);

/// From here on a name would only be clutter.
static constexpr float farthest = 40;

/// Holds the texts of all tags, below every window.
static Object* Layer() {
    static Ref<Object> layer;
    // Tested at each call, so a layer is made again once the reference is empty.
    if (layer) return layer;
    layer = Object::Create("nameTags", Interface::Root());
    auto* rect = layer->GetOrAdd<UIRect>();
    rect->SetAnchors({0, 0}, {1, 1});
    rect->SetOffsets({0, 0}, {0, 0});
    layer->SetSiblingIndex(0);
    return layer;
}

void NameTag::Bind(Binder& bind) {
    BIND_FIELDS(bind, label);
}

void NameTag::SetText(const std::string& text) {
    if (label) label->SetText(text);
}

void NameTag::Created() {
    if (!label) return;
    // Hidden until the first LateUpdate, or it could show at a place that was never worked out.
    label->object->SetActive(false);
    label->object->SetParent(Layer());
}

void NameTag::LateUpdate() {
    const Camera* camera = Camera::Main();
    if (!label || !camera) return;
    const Vector3 seen = camera->WorldToScreen(object->transform.Position());
    // A depth of 0 or less is not in front of the camera. At 39.9 the name shows, at 40 it does
    // not.
    const bool isSeen = seen.z > 0 && seen.z < farthest;
    label->object->SetActive(isSeen);
    if (isSeen) UIManager::SetLocalPositionByScreen(label->object, Vector2(seen));
}

void NameTag::Disabled() {
    if (label) label->object->SetActive(false);
}

void NameTag::Destroyed() {
    // The label hangs below the layer by now, so it would not go together with the tag's object.
    if (label) label->object->Destroy();
}
