/*
 * Writes zone, date and time into the neighbouring text, and only when the server's minute has
 * changed.
 */
#include "session/clock/ServerClock.h"

#include <fmt/chrono.h>

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "session/TimeComponent.h"
#include "session/clock/TimeConvert.h"

COMPONENT(ServerClock);

std::string ServerClock::Zone() {
    constexpr std::int32_t serverTime = 1800332;
    // The sign is always written: 10 becomes "+10" and 0 becomes "+0".
    return StringReader::GetString(serverTime, fmt::format("{:+}", TimeComponent::GetServerTimeZone()));
}

void ServerClock::Update() {
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    // Seconds 120 to 179 all give minute 2, so the text is set once for them.
    if (now / 60 == _shownMinute) return;
    _shownMinute = now / 60;
    object->Get<Text>()->SetText(fmt::format("{} {:%m/%d %H:%M}", Zone(),
                                             TimeConvert::SecondsToUtcTime(static_cast<std::int64_t>(now))));
}
