/*
 * Takes RequestSelectPack events and writes the pack's key and the drops on offer to the log.
 */
#include "player/items/UIGiftPack.h"

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"

void UIGiftPack::OpenSelectPack(const Protocol::Outer::Treasure::N_Random_Result& choice,
                                std::int32_t itemKey) {
    Log::Warning("UIGiftPack for {} : {}", itemKey, fmt::join(choice.Drops, " "));
}

// The plus turns the lambda into a plain function pointer.
static const RegEvent listener =
    +[](const RequestSelectPack& request) { UIGiftPack::OpenSelectPack(request.Choice, request.PKeyItem); };
