#pragma once

#include <optional>

#include "protocol/records/PlayerRecords.h"

/// What the player has of a rented ride.
struct RentedRideState {
    std::optional<Protocol::Data::RentData> rideRentData;
    bool isTimeout = true;
    bool isUsing = false;  // although its time is over
};
/// Looks for the player's rented ride. When its time is over it is unsaddled and leaves the village, unless
/// it shall only be looked at; one that is under way comes home first.
RentedRideState CheckDealTimeoutRentRideData(bool endAnyUsing = true);
