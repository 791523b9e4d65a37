// What the makers learn of how the game is used.

#include <algorithm>

#include "account/InitFlowHelper.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "sdk/modules/account/JUXSession.h"

using JUX::SessionPointer;

namespace {

void Track(const std::string& name, const TrackedValues& values) {
    Attribution::Track(name, values);
    if (Analytics::IsAvailable())
        Analytics::Track(name, values);
    else
        Log::Error("请检测手机上的谷歌服务是否正常。");
}

void TrackSession(const std::string& name, const SessionPointer& session) {
    Track(name, {{"userid", session ? session->GetJUXId() : ""}});
}

}  // namespace

void InitFlowHelper::OnGameTrack(const std::string& trackName, TrackedValues trackedParams, bool needJUXID) {
    Log::Info("OnGameTrack track Name : {}", trackName);
    const bool hasId = std::any_of(trackedParams.begin(), trackedParams.end(),
                                   [](const auto& value) { return value.first == "userid"; });
    if (needJUXID && !hasId) trackedParams.emplace_back("userid", Settings::GetText("juxID"));
    Track(trackName, trackedParams);
}

void InitFlowHelper::ShouldInitialize() {
    Log::Info("AD-ShouldInitialize");
    Attribution::Start(JUX::Deployment::Text("attribution.developer_key"),
                       JUX::Deployment::Text("attribution.app_id"), Json{{"g_id", currentGameId}}.dump(2));
}

void InitFlowHelper::OnLaunch(const SessionPointer& session) {
    Log::Info("AD-OnLaunch");
    TrackSession("JUX_LAUNCH", session);
    // The device's own id would do to log in as its guest: only its hash leaves the machine.
    OnGameTrack("Game_Start",
                {{"RAM", std::to_string(Device::Memory())},
                 {"OS", Device::SystemName()},
                 {"MODEL", Device::Model()},
                 {"IMEI", Crypto::ToHex(Crypto::Sha256(Device::UniqueId()))}},
                true);
}

bool InitFlowHelper::OnInstall() {
    Log::Info("AD-OnInstall");
    return true;
}
bool InitFlowHelper::OnSignUp(const SessionPointer& session) {
    Log::Info("AD-OnSignUp");
    TrackSession("SIGN_UP", session);
    return true;
}
bool InitFlowHelper::OnDayTwoRetension(const SessionPointer& session) {
    Log::Info("AD-OnDayTwoRetension");
    TrackSession("DAY2_RETENTION", session);
    return true;
}
