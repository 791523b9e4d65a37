/*
 * Asks the server on the hour for the events whose table row names that hour, and keeps the times
 * it is told. Asking changes nothing in the map; SetFixedEventData fills it and then raises
 * OnFixedEvent. GetFixedEventData reads it without adding entries.
 */
#include "player/progress/FixedEvents.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerPart.h"
#include "player/PlayerRequests.h"

PLAYER_PART(FixedEvents);

namespace {

void AskWhatBegins(const OnHour& now) {
    GameDataManager::LoopTable<FixEventList>([&](const FixEventList& row) {
        if (row.ResetTime == now.Hour)
            ZORProtocol::Request_Q_FixedEvent(
                static_cast<Protocol::eFixedEvent>(GameDataManager::HalfKey(row.Pkey)));
    });
}

const RegEvent listeners[] = {&AskWhatBegins};

}  // namespace

std::uint64_t FixedEvents::GetFixedEventData(Protocol::eFixedEvent type) const {
    const auto found = m_fixedEventRefreshTime.find(type);
    return found == m_fixedEventRefreshTime.end() ? 0 : found->second;
}

void FixedEvents::SetFixedEventData(Protocol::eFixedEvent type, std::uint64_t time) {
    // Stored before the event, so that a listener who asks GetFixedEventData gets the new time.
    m_fixedEventRefreshTime[type] = time;
    ZOREvent::Raise(OnFixedEvent{type, time});
}
