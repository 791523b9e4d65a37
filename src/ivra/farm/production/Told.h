#pragma once

#include <cstdint>
#include <map>

#include "ivra/core/Twin.h"
#include "ivra/world/Buildings.h"

/// What the client's buildings were told last: they hear it again when it is different, and when they have
/// been made anew. After a new connection begin with an empty one: the old one may have lost a tap on a
/// bubble.
template <class What>
class Told {
public:
    /// Null when there is nothing to say, or nobody to say it to.
    const Twin* Tell(std::uint64_t building, const What& what) {
        const Twin* twin = buildings::FindTwinOf(building);
        const auto found = _all.find(building);
        if (!twin) {
            if (found != _all.end()) _all.erase(found);
            return nullptr;
        }
        if (found != _all.end() && found->second == std::pair(twin, what)) return nullptr;
        _all[building] = {twin, what};
        return twin;
    }
    /// It hears it once more, whatever it is: its bubble has been tapped away.
    void Forget(std::uint64_t building) { _all.erase(building); }

private:
    std::map<std::uint64_t, std::pair<const Twin*, What>> _all;
};
