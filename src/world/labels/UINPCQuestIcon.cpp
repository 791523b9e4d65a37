#include "world/labels/UINPCQuestIcon.h"

#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "protocol/enums/quests/NpcQuestState.h"

COMPONENT(UINPCQuestIcon);

void UINPCQuestIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_icon);
}

void UINPCQuestIcon::SetInfo(int type) {
    constexpr std::int32_t signs = 16;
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

void UINPCQuestIcon::LateUpdate() {
    if (const Camera* camera = Camera::Main())
        object->transform.SetRotation(camera->object->transform.Rotation());
}
