// The gifts of the day: what is asked of the server, and what it says.

#include <fmt/chrono.h>

#include "activities/LoginEventService.h"
#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "activities/checkin/UIDailyLogin.h"
#include "activities/checkin/UIPersonalCheckIn.h"
#include "engine/core/Log.h"
#include "engine/core/time/Routine.h"
#include "events/ActivityEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/levelup/LevelUps.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "session/clock/TimeConvert.h"
#include "ui/UIManager.h"
#include "world/scenes/SignalController.h"

using namespace Protocol::Outer::CheckIn;

// For the requests that carry nothing but their number; Q_PersonalMakeUp has a value to send and
// to log, so it does both itself.
static void Ask(const char* name, ePacketId number) {
    Log::Info("{}", name);
    ZORProtocol::SendOnce(number);
}

void ZORProtocol::Q_PersonalData() {
    Ask("Q_PersonalData", ePacketId::Q_PersonalData);
}
void ZORProtocol::Q_PersonalCheckIn() {
    Ask("Q_PersonalCheckIn", ePacketId::Q_PersonalCheckIn);
}
// The position is a day counted from 0, as UIPersonalCheckIn passes it.
void ZORProtocol::Q_PersonalMakeUp(std::uint32_t MakeUpPosition) {
    Log::Info("Q_PersonalMakeUp {}", MakeUpPosition);
    SendOnce(ePacketId::Q_PersonalMakeUp, MakeUpPosition);
}
void ZORProtocol::Q_DailyData() {
    Ask("Q_DailyData", ePacketId::Q_DailyData);
}
void ZORProtocol::Q_DailyCheckIn() {
    Ask("Q_DailyCheckIn", ePacketId::Q_DailyCheckIn);
}

namespace {

/// News of a level go first, and films: a window would hide them, and couldn't be tapped below them.
Routine OpenInPeace(void (*open)()) {
    co_await Until([] { return !SignalController::isPlay(); });
    // When LevelUps returns true, the window isn't opened here, as the function was handed over
    // with the call. Only on false is it opened at once.
    if (!PlayerData::Of<LevelUps>().OnTurnOnFeatureFlagChange(open, true)) open();
}

void OpenInTheVillage(void (*open)()) {
    // The routine is started on the service, so without an instance nothing is opened.
    if (LoginEventService* service = LoginEventService::Instance()) StartRoutine(service, OpenInPeace(open));
}

/// The answer that the chain after the login has waited for. Whoever has left the village meanwhile is asked
/// again when they are back.
void EndQuestion(bool PlayerCheckIns::*isDue) {
    // The asking is over in any case, but the question stays due when there is no service, so that
    // it can be put again.
    CheckIns().isAsking = false;
    if (LoginEventService::Instance()) CheckIns().*isDue = false;
}

void OpenUIPersonalCheckIn() {
    UIManager::OpenUI<UIPersonalCheckIn>();
}
void OpenUIDailyLogin() {
    UIManager::OpenUI<UIDailyLogin>();
}

/// The next connection closes the gifts that the player is looking at, and they come again.
const RegEvent lost(+[](const OnConnectionLost&) {
    // The flags are combined with what they were: a plain assignment would drop a question that is
    // still due while its window isn't open.
    CheckIns().checkPersonal |= UIManager::IsShow<UIPersonalCheckIn>();
    CheckIns().checkDaily |= UIManager::IsShow<UIDailyLogin>();
});

bool TakePersonal(const char* name, Protocol::eErrorId result, const Protocol::Data::sPersonalCheckIn& data) {
    Log::Info("{}", name);
    // On a failed result the stored data stays as it was and no event is raised.
    if (!SysPluginNet::CheckSuccess(result)) return false;
    CheckIns().personalCheckIn = data;
    // Raised after the data is stored, because the window's listener reads it from CheckIns() and
    // not from the event.
    ZOREvent::Raise(OnGetPersonalCheckIn{});
    return true;
}

void A_PersonalData(const Protocol::Outer::CheckIn::A_PersonalData& answer) {
    // Comes before the result is looked at, so a failed answer also ends the question and doesn't
    // leave isAsking set.
    EndQuestion(&PlayerCheckIns::checkPersonal);
    if (!TakePersonal("A_PersonalData", answer.Result, answer.CheckInData)) return;
    // The server's time is in milliseconds and the conversion takes seconds: 90500 becomes 90.
    const std::uint64_t begin = answer.CheckInData.BeginCheckInTime / 1000;
    Log::Info(
        "A_PersonalData {}",
        fmt::format("{:%Y-%m-%d %H:%M:%S}", TimeConvert::SecondsToUtcTime(static_cast<std::int64_t>(begin))));
    // With nothing to take, no window opens, so the chain is moved on here; otherwise the window
    // does that when it closes. Once the week is over IsPersonalTodayFinish is false, so a week
    // with missed days still opens the window.
    if (CheckIns().IsPersonalFinish() || CheckIns().IsPersonalTodayFinish())
        return LoginEventService::CheckNextStep();
    OpenInTheVillage(&OpenUIPersonalCheckIn);
}

// The answers to a claim neither open a window nor move the chain on. A window that is open hears
// the event and shows the change.
void A_PersonalCheckIn(const Protocol::Outer::CheckIn::A_PersonalCheckIn& answer) {
    TakePersonal("A_PersonalCheckIn", answer.Result, answer.CheckInData);
}
void A_PersonalMakeUp(const Protocol::Outer::CheckIn::A_PersonalMakeUp& answer) {
    TakePersonal("A_PersonalMakeUp", answer.Result, answer.CheckInData);
}

bool TakeDaily(const char* name, const Protocol::Outer::CheckIn::A_DailyData& answer) {
    Log::Info("{}", name);
    if (!SysPluginNet::CheckSuccess(answer.Result)) return false;
    CheckIns().dailyCheckIn = answer.CheckInData;
    // The keys are replaced together with the position, since UIDailyLogin uses the position as an
    // index among the days these keys stand for.
    CheckIns().dailyCheckInPKeys = answer.GroupPKeys;
    ZOREvent::Raise(OnGetDailyCheckIn{});
    return true;
}

void A_DailyData(const Protocol::Outer::CheckIn::A_DailyData& answer) {
    EndQuestion(&PlayerCheckIns::checkDaily);
    if (!TakeDaily("A_DailyData", answer)) return;
    // Today's gift is taken already, so the next step has its turn without a window.
    if (CheckIns().IsDailyFinish()) return LoginEventService::CheckNextStep();
    OpenInTheVillage(&OpenUIDailyLogin);
}
void A_DailyCheckIn(const Protocol::Outer::CheckIn::A_DailyCheckIn& answer) {
    TakeDaily("A_DailyCheckIn", answer);
}

// The table does its work when its entries are constructed, each tying a packet's number to its
// handler. A new answer needs an entry here.
const RegProtocol handlers[] = {
    {ePacketId::A_PersonalData, &A_PersonalData},     {ePacketId::A_PersonalCheckIn, &A_PersonalCheckIn},
    {ePacketId::A_PersonalMakeUp, &A_PersonalMakeUp}, {ePacketId::A_DailyData, &A_DailyData},
    {ePacketId::A_DailyCheckIn, &A_DailyCheckIn},
};

}  // namespace
