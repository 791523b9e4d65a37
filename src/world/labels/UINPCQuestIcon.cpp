/*
 * Shows the sprite that belongs to a quest state, and hides the icon for None or when loading gave
 * nothing. Apart from that, each LateUpdate turns the node like the camera and shrinks it close
 * by.
 */
#include "world/labels/UINPCQuestIcon.h"

#include <algorithm>

#include <glm/geometric.hpp>

#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "protocol/enums/quests/NpcQuestState.h"

COMPONENT(UINPCQuestIcon);

void UINPCQuestIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_icon);
}

void UINPCQuestIcon::Created() {
    // Kept because LateUpdate overwrites the scale; multiplying the current one would shrink it
    // further each frame.
    _scale = object->transform.LocalScale();
}

void UINPCQuestIcon::SetInfo(int type) {
    constexpr std::int32_t signs = 16;
    // Comes before the check for None, so that an earlier sign can't turn up after the icon was
    // switched off.
    _loading.Drop();
    if (type == static_cast<int>(eNPCQuestState::None)) return m_icon->SetOn(false);
    _loading = Assets::Load<Sprite>(
        StringHelper::Format(AddressReader::GetAddress(signs), fmt::format("{:03}", type)),
        {this, &UINPCQuestIcon::HandleLoaded});
}

void UINPCQuestIcon::HandleLoaded(std::shared_ptr<const Sprite> sprite) {
    m_icon->SetOn(sprite != nullptr);
    if (sprite) m_icon->SetSprite(std::move(sprite));
}

/// Right before the camera it would cover half of the picture, and whom it belongs to isn't seen there.
void UINPCQuestIcon::LateUpdate() {
    constexpr float nearest = 5, tooNear = 3;
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Transform& eye = camera->object->transform;
    const float distance = glm::distance(eye.Position(), object->transform.Position());
    // Full size from 5 on, 0.8 at a distance of 4, and nothing below 3.
    const float size = distance < tooNear ? 0 : std::min(distance / nearest, 1.0f);
    object->transform.SetRotation(eye.Rotation());
    object->transform.SetLocalScale(_scale * size);
}
