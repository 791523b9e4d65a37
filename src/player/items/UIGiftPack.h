#pragma once

#include "protocol/records/PlayerRecords.h"

enum class GiftPackType : std::int32_t { None, RandPack, SelectPack, DailyReward, All };

/// Shows what is in a gift pack, or lets the player choose from it.
class UIGiftPack {
public:
    static void OpenSelectPack(const Protocol::Outer::Treasure::N_Random_Result& choice,
                               std::int32_t itemKey);
    /// The server has refused the player's choice: they may choose again.
    static void StopWaiting() {}
};
