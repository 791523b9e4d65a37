#pragma once

#include <cstdint>
#include <vector>

#include "protocol/records/PartnerRecords.h"

namespace people {
struct Person;
}

/// Who of the player's partners has settled in the village.
namespace settled {

bool Is(std::int32_t partner);
/// Nothing happens when it hasn't.
void Leave(std::int32_t partner);

/// The animals that somebody else keeps.
std::vector<Protocol::Data::ColonizerData> RidesOf(const people::Person& owner);

}  // namespace settled
