#include "activities/LoginEventService.h"

#include "buying/adverts/AdMobManager.h"
#include "engine/core/Log.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ZORProtocol.h"

using Protocol::eTurnOnFeatureType;

void LoginEventService::SetFlag(eTurnOnFeatureType flagType, bool value) {
    if (!PlayerData::Of<PlayerProfile>().data.TurnOn(flagType, value)) return;
    if (flagType == eTurnOnFeatureType::PersonalCheckIn && value) CheckNextStep();
    ZOREvent::Raise(OnGetPersonalCheckIn{});
    ZOREvent::Raise(OnGetDailyCheckIn{});
}

bool LoginEventService::CheckFlag(eTurnOnFeatureType flagType) {
    return PlayerData::Of<PlayerProfile>().data.IsTurnedOn(flagType);
}

void LoginEventService::Q_PersonalMakeUp(std::uint32_t MakeUpPosition) {
    Log::Info("Q_PersonalMakeUp {}", MakeUpPosition);
    ZORProtocol::Send(Protocol::Outer::CheckIn::ePacketId::Q_PersonalMakeUp, MakeUpPosition);
}

// The window that knows the day may be gone, or show another, when the advert has ended.

static std::int32_t makeUpDay = -1;
static const AdReward makeUp(
    eAdType::PersonalCheckIn,
    +[] {
        if (makeUpDay >= 0) LoginEventService::Q_PersonalMakeUp(static_cast<std::uint32_t>(makeUpDay));
    },
    +[] { makeUpDay = LoginEventService::expireDayPos; });

static void Response_N_TurnOnFeatureFlag(eTurnOnFeatureType type, bool value) {
    Log::Info("Response_N_TurnOnFeatureFlag: {}, {}", TextOf(type), value);
    LoginEventService::SetFlag(type, value);
}

static const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_TurnOnFeatureFlag, &Response_N_TurnOnFeatureFlag}};
