#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

class ObjectEntity;

/// For trying animations: each key plays one. The three lists belong together.
class ObjectEntityAniControl : public Component {
public:
    std::vector<std::string> keyDown;
    std::vector<std::string> aniName;
    std::vector<bool> isLoop;  // otherwise it stands again afterwards
    Ref<ObjectEntity> entity;

    void Bind(Binder& bind) override;

protected:
    void Update() override;
};
