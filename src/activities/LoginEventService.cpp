#include "activities/LoginEventService.h"

#include <algorithm>
#include <ctime>
#include <utility>

#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/ActivityEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/clock/TimeConvert.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"

using Protocol::eTurnOnFeatureType;

namespace {

bool AskForAgreements() {
    constexpr std::int32_t leastLevel = 157;
    if (!std::exchange(LoginEventService::checkAgreement, false)) return false;
    const std::int32_t level = OwnLevel();
    if (level < GameDataManager::GetVariableInteger(leastLevel, 0)) return false;
    ZOREvent::Raise(RequestAgreementStatus{});
    return true;
}

/// Until the answer has come nothing else is due.
template <eTurnOnFeatureType feature, bool PlayerCheckIns::*isDue, void (*ask)()>
bool AskForGifts() {
    PlayerCheckIns& gifts = CheckIns();
    if (!LoginEventService::CheckFlag(feature) || !(gifts.*isDue)) return false;
    if (!std::exchange(gifts.isAsking, true)) ask();
    return true;
}

/// In their order. Each says whether it was due: then the others wait until `CheckNextStep` is called again.
constexpr bool (*gifts[])() = {
    &AskForGifts<eTurnOnFeatureType::PersonalCheckIn, &PlayerCheckIns::checkPersonal,
                 &ZORProtocol::Q_PersonalData>,
    &AskForGifts<eTurnOnFeatureType::DailyCheckIn, &PlayerCheckIns::checkDaily, &ZORProtocol::Q_DailyData>,
};

/// It greets whoever comes back after a long time, and would lie below the gifts.
bool IsStoreOpen() {
    constexpr int store = UIManager::HashOf("UIIngameshop");
    return UIManager::IsShow(store) || (UIManager::instance() && UIManager::instance()->IsOnItsWay(store));
}

}  // namespace

void LoginEventService::Created() {
    Log::Info("LoginEventService Init!");
    instance = this;
    if (!CheckIns().personalCheckIn) CheckIns().personalCheckIn.emplace();
    CheckIns().isAsking = false;  // an answer that hasn't come by now won't
    nextClientCheckTime = NextDay(std::time(nullptr));
    // After another login in one run the badges are new, while today's question isn't due any more.
    ZOREvent::Raise(OnGetPersonalCheckIn{});
    ZOREvent::Raise(OnGetDailyCheckIn{});
}

void LoginEventService::CheckNextStep() {
    if (!instance) return;
    instance->_delayCheckFlag = TutorialManager2::CheckTeaching();
    if (instance->_delayCheckFlag || AskForAgreements()) return;
    instance->_delayCheckFlag = IsStoreOpen();
    if (!instance->_delayCheckFlag) std::ranges::any_of(gifts, [](auto begin) { return begin(); });
}

void LoginEventService::Update() {
    if (std::time(nullptr) >= nextClientCheckTime) {
        CheckIns().checkPersonal = CheckIns().checkDaily = true;
        nextClientCheckTime += TimeConvert::DayTotalSeconds;
    }
    if (_delayCheckFlag) CheckNextStep();
}

std::int64_t LoginEventService::NextDay(std::int64_t now) {
    constexpr std::int64_t hour = 3600, begins = 5 * hour;
    const std::int64_t day = (now - begins) / TimeConvert::DayTotalSeconds;
    return (day + 1) * TimeConvert::DayTotalSeconds + begins;
}

// What is turned on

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

// What was asked on another connection won't be answered. Whoever is back in the village goes on from there.
static const RegEvent listener = +[](const OnReadyGame&) {
    CheckIns().isAsking = false;
    LoginEventService::CheckNextStep();
};
