#pragma once

#include <cstdint>

#include "protocol/enums/PlayerEnums.h"

/// What the player has for a while: clothes, land, rides. Each change is told and kept.
namespace rents {

/// Any key will do, here and below.
bool Has(Protocol::eRentType type, std::int32_t key);
/// The same, and its time isn't over. Land and rides keep their rent beyond that, until something `Drop`s
/// it.
bool Runs(Protocol::eRentType type, std::int32_t key);
void Drop(Protocol::eRentType type, std::int32_t key);
/// For so many minutes, or so many more if it still runs. There is only one of each type at a time.
void Begin(Protocol::eRentType type, std::int32_t key, std::int32_t minutes);

/// Who hears that a rent of their kind is over, after the client was told.
struct Ended {
    Ended(Protocol::eRentType type, void (*run)(std::int32_t row));
};

}  // namespace rents
