#include "activities/LoginEventService.h"

#include "engine/core/Log.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"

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

static void Response_N_TurnOnFeatureFlag(eTurnOnFeatureType type, bool value) {
    Log::Info("Response_N_TurnOnFeatureFlag: {}, {}", TextOf(type), value);
    LoginEventService::SetFlag(type, value);
}

static const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_TurnOnFeatureFlag, &Response_N_TurnOnFeatureFlag}};
