#pragma once

#include <memory>

#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/math/Vector.h"

class SpriteRenderer;
struct Sprite;

/// The sign of a quest over somebody's head. It always looks at the player.
class UINPCQuestIcon : public Component {
public:
    /// By `eNPCQuestState`. A sign that is still on its way gives way to the newest.
    void SetInfo(int type);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void LateUpdate() override;

private:
    void HandleLoaded(std::shared_ptr<const Sprite> sprite);

    Ref<SpriteRenderer> m_icon;
    Vector3 _scale{1};
    Assets::Loading _loading;
};
