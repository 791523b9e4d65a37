#include "player/PlayerData.h"

#include <optional>
#include <utility>

PlayerData::PartBase* PlayerData::_parts = nullptr;

PlayerData::PartBase::PartBase() : _next(std::exchange(_parts, this)) {}

void PlayerData::PartBase::Begin() {
    if (!std::exchange(_begun, true)) Init();  // which may ask for this very part
}

void PlayerData::EnterGame(std::uint64_t account) {
    static std::optional<std::uint64_t> last;
    if (std::exchange(last, account) != account) Reset();
}

void PlayerData::Reset() {
    for (PartBase* part = _parts; part; part = part->_next) {
        part->Forget();
        part->_begun = false;
    }
    for (PartBase* part = _parts; part; part = part->_next)
        part->Begin();
}
