// What the makers learn of how the game is used.

#include <algorithm>

#include "account/InitFlowHelper.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/Crypto.h"
#include "sdk/modules/account/JUXSession.h"

using JUX::SessionPointer;

// Without a session the key is still sent, with an empty value.
static TrackedValues IdOf(const SessionPointer& session) {
    return {{"userid", session ? session->GetJUXId() : ""}};
}

void InitFlowHelper::OnGameTrack(const std::string& trackName, TrackedValues trackedParams, bool needJUXID) {
    Log::Info("OnGameTrack track Name : {}", trackName);
    const bool hasId = std::any_of(trackedParams.begin(), trackedParams.end(),
                                   [](const auto& value) { return value.first == "userid"; });
    // A "userid" given by the caller wins and isn't added twice. Otherwise the id comes from the
    // settings, not from the session, so it is the one stored by the latest login.
    if (needJUXID && !hasId) trackedParams.emplace_back("userid", Settings::GetText("juxID"));
    tracker.Track(trackName, trackedParams);
}

void InitFlowHelper::ShouldInitialize() {
    Log::Info("AD-ShouldInitialize");
    // Needs currentGameId, which InitFlow sets before it makes this object the advertising
    // listener.
    tracker.Init(Json{{"g_id", currentGameId}}.dump(2));
}

// Sends two events by different ways. JUX_LAUNCH goes straight to the tracker with the id of the
// given session, while Game_Start goes through OnGameTrack, which logs it and adds the stored id.
// The hash is 64 hex digits long, whatever the length of the device's id.
void InitFlowHelper::OnLaunch(const SessionPointer& session) {
    Log::Info("AD-OnLaunch");
    tracker.Track("JUX_LAUNCH", IdOf(session));
    // The device's own id would do to log in as its guest: only its hash leaves the machine.
    OnGameTrack("Game_Start",
                {{"RAM", std::to_string(Device::Memory())},
                 {"OS", Device::SystemName()},
                 {"MODEL", Device::Model()},
                 {"IMEI", Crypto::ToHex(Crypto::Sha256(Device::UniqueId()))}},
                true);
}

// There is no session to name at this point, and nothing is tracked: the call is only logged.
bool InitFlowHelper::OnInstall() {
    Log::Info("AD-OnInstall");
    return true;
}
bool InitFlowHelper::OnSignUp(const SessionPointer& session) {
    Log::Info("AD-OnSignUp");
    tracker.Track("SIGN_UP", IdOf(session));
    return true;
}
bool InitFlowHelper::OnDayTwoRetension(const SessionPointer& session) {
    Log::Info("AD-OnDayTwoRetension");
    tracker.Track("DAY2_RETENTION", IdOf(session));
    return true;
}
