#include "player/items/UIGiftPack.h"

#include "engine/core/Log.h"

void UIGiftPack::OpenSelectPack(const Protocol::Outer::Treasure::N_Random_Result& choice,
                                std::int32_t itemKey) {
    Log::Warning("UIGiftPack for {} : {}", itemKey, fmt::join(choice.Drops, " "));
}
