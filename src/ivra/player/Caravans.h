#pragma once

#include <vector>

#include "protocol/records/CaravanRecords.h"

/// The player's caravans. They can't be sent anywhere yet.
namespace caravans {

std::vector<Protocol::Data::sCaravanFullData> All();
/// The village can move then, and they move along.
bool AreHome();

}  // namespace caravans
