#pragma once

#include <cstdint>

#include "protocol/enums/PlayerEnums.h"

/// Tells the player of a new level and what it opens. There is no window yet.
class UILevelUP {
public:
    static void OnLevelUp(Protocol::eProfessionType /*type*/, std::int32_t /*lv*/) {}
};
