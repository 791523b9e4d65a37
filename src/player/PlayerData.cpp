/*
 * Keeps the parts in a linked list that each constructor joins, and empties them all when a
 * different account enters.
 */
#include "player/PlayerData.h"

#include <optional>
#include <utility>

#include "events/SessionEvents.h"
#include "events/ZOREvent.h"

PlayerData::PartBase* PlayerData::_parts = nullptr;

PlayerData::PartBase::PartBase() : _next(std::exchange(_parts, this)) {}

void PlayerData::PartBase::Begin() {
    if (!std::exchange(_begun, true)) Init();  // which may ask for this very part
}

void PlayerData::EnterGame(std::uint64_t account) {
    static std::optional<std::uint64_t> last;
    // The first login has no earlier account, so it resets without raising the event.
    const auto before = std::exchange(last, account);
    if (before == account) return;
    Reset();
    if (before) ZOREvent::Raise(OnAnotherAccount{});
}

void PlayerData::Reset() {
    // All parts are emptied before one starts again, so an Init that reads another part finds
    // nothing of the old player.
    for (PartBase* part = _parts; part; part = part->_next) {
        part->Forget();
        part->_begun = false;
    }
    for (PartBase* part = _parts; part; part = part->_next)
        part->Begin();
}
