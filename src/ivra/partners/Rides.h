#pragma once

#include <cstdint>
#include <vector>

#include "protocol/ErrorId.h"
#include "protocol/records/PartnerRecords.h"

/// The player's animals to ride. Each change is told and kept.
namespace rides {

const std::vector<Protocol::Data::PartnerData>& All();
/// By its partner id; null for one that the player hasn't got.
const Protocol::Data::PartnerData* Find(std::int32_t partner);
/// The first level that a row of `RideList` names becomes the player's. Refused when they have that animal.
Protocol::eErrorId Add(std::int32_t key);
/// It has gone, wherever it was.
void Remove(std::int32_t partner);

/// Whoever leaves goes without the saddle.
void SetState(std::int32_t partner, Protocol::eRideState state);
/// It grows with it. One that is rented doesn't.
void AddExp(std::int32_t partner, std::int32_t amount);

/// Whether it is rented, and whether that time is over.
bool IsRented(const Protocol::Data::PartnerData& ride);
bool IsOver(const Protocol::Data::PartnerData& ride);

// The one that is saddled is a part of the player's looks.

bool IsSaddled(std::int32_t partner);
void TakeSaddleOff();
/// It waits for the one that wore it, unless the player has chosen anew by then.
void LeaveSaddle();
void FindSaddle(const Protocol::Data::PartnerData& ride);

}  // namespace rides
