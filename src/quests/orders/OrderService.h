#pragma once

#include <span>
#include <string>

#include "protocol/records/OrderRecords.h"

namespace OrderService {

/// Whether the player has all that is asked for. False when there is nothing to ask with, as for the order
/// that is paid for an advert.
bool CheckConditions(std::span<const Protocol::Data::OrderCondition> conditions);

/// By `OrderList.OrderQuality`. Empty, with a line in the log, for any other number.
std::string GetQualityIconPath(std::int32_t quality);

}  // namespace OrderService
