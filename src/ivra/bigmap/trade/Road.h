#pragma once

#include <cstdint>

#include "protocol/records/PartnerRecords.h"

/// How the player's animals get along between two cells of their region: as the client's windows say it
/// before a caravan leaves.
namespace road {

bool CanReach(const Protocol::Data::PartnerData& ride, std::uint32_t from, std::uint32_t to);
/// Seconds; 0 for an animal that doesn't move.
std::uint64_t Time(const Protocol::Data::PartnerData& ride, std::uint32_t from, std::uint32_t to);
/// It isn't at home there, or rain or snow falls.
bool IsHard(const Protocol::Data::PartnerData& ride, std::uint32_t to);

}  // namespace road
