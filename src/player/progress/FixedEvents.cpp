#include "player/progress/FixedEvents.h"

#include "player/PlayerData.h"
#include "shop/PlayerAds.h"

std::uint64_t FixedEvents::GetFixedEventData(Protocol::eFixedEvent type) const {
    const auto found = m_fixedEventRefreshTime.find(type);
    return found == m_fixedEventRefreshTime.end() ? 0 : found->second;
}

void FixedEvents::SetFixedEventData(Protocol::eFixedEvent type, std::uint64_t time) {
    m_fixedEventRefreshTime[type] = time;
    if (type != Protocol::eFixedEvent::Ad) return;
    PlayerData::Of<PlayerAds>().ResetAdMob();
    ZORProtocol::Request_Q_Ad();
}
