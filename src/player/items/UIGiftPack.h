#pragma once

#include "protocol/records/PlayerRecords.h"

/// Shows what is in a gift pack, or lets the player choose from it.
class UIGiftPack {
public:
    static void OpenSelectPack(const Protocol::Outer::Treasure::N_Random_Result& choice,
                               std::int32_t itemKey);
};
