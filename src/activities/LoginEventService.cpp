#include "activities/LoginEventService.h"

#include <algorithm>
#include <utility>

#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/ActivityEvents.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ZORProtocol.h"
#include "ui/TutorialManager2.h"

using Protocol::eTurnOnFeatureType;

namespace {

bool AskForAgreements() {
    constexpr std::int32_t leastLevel = 157;
    if (!std::exchange(LoginEventService::checkAgreement, false)) return false;
    const auto level = static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().data.Level);
    if (level < GameDataManager::GetVariableInteger(leastLevel, 0)) return false;
    ZOREvent::Raise(RequestAgreementStatus{});
    return true;
}

/// In their order. Each says whether it was due: then the others wait until `CheckNextStep` is called again.
constexpr bool (*steps[])() = {&AskForAgreements};

}  // namespace

void LoginEventService::Created() {
    Log::Info("LoginEventService Init!");
    instance = this;
}

void LoginEventService::CheckNextStep() {
    if (!instance) return;
    instance->_delayCheckFlag = TutorialManager2::CheckTeaching();
    if (!instance->_delayCheckFlag) std::ranges::any_of(steps, [](auto begin) { return begin(); });
}

void LoginEventService::Update() {
    if (_delayCheckFlag) CheckNextStep();
}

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
