// What there is to gather in a village. Where it lies follows from a seed that changes each day.

#include "ivra/core/Network.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "session/protocol/ErrorId.h"

namespace {

using Protocol::eErrorId;

const network::On list(12601, "Q_GetCollectList", 16, [](network::Request&) {
    const std::uint64_t now = servertime::Now();
    const calendar::Date today = calendar::At(now);
    network::Send(12602, eErrorId::Success, static_cast<std::int32_t>(today.day), now + today.toNextDay);
});

}  // namespace
