#pragma once

#include <cstdint>

/// What a trade point is: `TradeBaseList.Type`.
enum class eTradeBaseType : std::int32_t {
    None,
    DynamicStronghold,  // travels; it has orders
    FixedStronghold,    // stays, the same else
    IdleStronghold,     // is seen by those who have bought the news of it
    StrongholdCanStay   // a station, at which caravans may rest
};
