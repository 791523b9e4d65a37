#pragma once

#include "protocol/records/ExchangeRecords.h"

namespace ZORProtocol {

/// Asks what the player has exchanged. `OnGetExchangeFlags` follows this and every exchange.
void Exchange_Q_GetFlags();
/// Hands in one of the wanted things, or takes the exchange's own. The key is full. False while the very same
/// is on its way.
bool Exchange_Q_Exchange(std::int32_t PKeyExchange, eExchangePosition ExchangePosition);

}  // namespace ZORProtocol
