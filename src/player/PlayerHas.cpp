// The rooms below ask here what the player has.

#include "data/resources/PlayerHas.h"

#include "engine/core/AtStart.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/PlayerQuests.h"
#include "player/progress/PlayerTools.h"

namespace {

// Exp, Level and ActionPt ignore the key; for the other kinds it picks the currency, item, tool or
// quest. The parts are read on each call, so no count is kept here that could go stale.
std::uint32_t Count(Owned what, std::int32_t key) {
    switch (what) {
        case Owned::Currency:
            return PlayerData::Of<PlayerMoney>().GetCurrency(static_cast<Protocol::eCurrencyType>(key));
        case Owned::Item:
            return PlayerData::Of<PlayerItems>().GetSingleStorageItem(key).Num;
        case Owned::Exp:
            return PlayerData::Of<PlayerProfile>().data.Exp;
        case Owned::Level:
            return PlayerData::Of<PlayerProfile>().data.Level;
        case Owned::ActionPt:
            return static_cast<std::uint32_t>(PlayerData::Of<ActionPoints>().ActionPt());
        case Owned::ToolLevel:
            return static_cast<std::uint32_t>(PlayerData::Of<PlayerTools>().GetToolLevel(key));
        case Owned::Quest:
            return PlayerData::Of<PlayerQuests>().GetSingleQuestFlag(static_cast<std::uint32_t>(key));
    }
    // Reached when none of the cases matches, so an unknown kind counts as nothing owned.
    return 0;
}

// Puts Count into the PlayerHas hook, so code that asks through it needs no player headers.
const AtStart counts([] { PlayerHas = &Count; });

}  // namespace
