#pragma once

#include "protocol/enums/PlayerEnums.h"
#include "ui/UIBase.h"

/// Shows the player's things. There is no window for it yet.
class UIWarehouseNew : public UIBase {
public:
    void Open(Protocol::eItemType /*storage*/) {}
};
