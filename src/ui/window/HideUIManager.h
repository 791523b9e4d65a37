#pragma once

#include "engine/core/Component.h"

/// Its object is shown only while windows are being loaded.
class HideUIManager : public Component {
protected:
    void Update() override;
};
