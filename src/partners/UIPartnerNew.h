#pragma once

#include <cstdint>

#include "protocol/enums/PartnerType.h"
#include "ui/UIManager.h"

/// Shows the player's animals and villagers. There is no window for it yet.
class UIPartnerNew : public UIBase {
public:
    /// -1: no partner is chosen.
    static void ShowPartnerUI(PartnerType type, std::int32_t partnerId) {
        UIManager::OpenUI<UIPartnerNew>(type, partnerId);
    }
    void Open(PartnerType /*type*/, std::int32_t /*partnerId*/) {}
};
