#pragma once

#include <vector>

#include "protocol/records/bigmap/CaravanRecords.h"

/// The player's caravans, and where they are. Each change is kept. What comes of their journeys is in
/// `bigmap/trade/`.
namespace caravans {

using Protocol::eBigMapCaravanState;

struct Caravan {
    Protocol::Data::sCaravanMoveData move;
    std::uint32_t stayGrid = 0;  // 0: at home, wherever that is
    /// What it trades for, and whether it will be lucky. Its price and things were paid at the start.
    Protocol::Data::sTradeMissionData mission;
    Bool8 isLucky = true;

    bool IsHome() const { return move.PartnerId == 0; }
    std::uint64_t ArrivesAt() const { return move.StartTime + move.NeedTime; }
    bool IsUnderWay() const {
        return move.CaravanState == eBigMapCaravanState::Leave ||
               move.CaravanState == eBigMapCaravanState::Back ||
               move.CaravanState == eBigMapCaravanState::ToStay;
    }
};

/// As many as the player may have, and those that are still out. Their place is their number.
std::vector<Caravan>& All();
/// Null for a number that there isn't.
Caravan* Find(std::uint8_t index);
/// The one that a ride draws; null for none.
Caravan* OfRide(std::int32_t partner);
/// How many of them the player may send out.
std::size_t Most();

Protocol::Data::sCaravanFullData RecordOf(const Caravan& caravan);

/// The village can move then, and they move along.
bool AreHome();

}  // namespace caravans
