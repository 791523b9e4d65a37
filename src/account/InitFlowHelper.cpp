/*
 * Takes the SDK from nothing to a logged-in session as a chain of callbacks. InitFlow keeps the
 * listener and the game id, then InitJUXSDK hands this object to the SDK as its delegate and as
 * the listener for its answers. The configuration's answer, good or bad, leads to QuickLogin, and
 * the login's answer stores the account, calls Startup and shows a notice. The listener hears of
 * each stage before the next one is asked for. There is one shared object with one listener, so a
 * new start replaces the listener of the one before.
 */
#include "account/InitFlowHelper.h"

#include <stdexcept>

#include "account/DemoConfigurationProvider.h"
#include "account/JUXAccountManagerGuidelineMockCompatProxy.h"
#include "account/overlay/UIHintLoading.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXSDKManager.h"
#include "account/sdk/VantleInstance.h"
#include "engine/core/Log.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "sdk/core/framework/Vantle.h"
#include "session/StateManager.h"

using namespace JUX;

InitFlowHelper& InitFlowHelper::SharedInstance() {
    static auto& instance = *new InitFlowHelper;  // the SDK may ask it until the very end
    return instance;
}

void InitFlowHelper::InitFlow(std::string gameId, OnInitFlowListener listener) {
    // The listener has to be in place before InitJUXSDK, which reports INIT from inside the call.
    // The parameter hides the member here, hence `this->`.
    this->listener = std::move(listener);
    Log::Info("start InitFlow.");
    currentGameId = std::move(gameId);
    InitJUXSDK(currentGameId);
}

void InitFlowHelper::InitJUXSDK(const std::string& gameId) {
    Log::Info("1.初始化 JUXSDK <color=#FF0000FF>{}</color>", gameId);
    VantleInstance::Reset(gameId);
    VantleInstance::SetConfigurationProvider(
        std::make_shared<DemoConfigurationProvider>(gameId, &JUXSDKManager::Instance(), this));
    try {
        Vantle& facade = VantleInstance::Get();
        facade.SetSessionErrorListener(this);
        facade.SetAdvertisingListener(this);
        // Told before Initialize is called, so APPCONF can't come ahead of INIT even if the SDK
        // answers at once. If Initialize throws, the listener hears of INIT twice: first as a
        // success, then as a failure.
        listener.onStageSuccess(Stage::INIT, {});
        facade.Initialize("server_config", this);
        return;
    } catch (const std::out_of_range&) {
        // This handler must stay above the one for std::exception, a base of std::out_of_range, or
        // the game id would never be reset.
        BraskData::Instance().ResetJuxGameID();
        Log::Error("server_config Error...");
    } catch (const std::exception& error) {
        Log::Error("The SDK can't start: {}", error.what());
    }
    // Reached only from the two handlers, since the try block returns when all went well.
    listener.onFailed(Stage::INIT, JUXError::Error("-1"));
}

// The configuration

void InitFlowHelper::OnInitialized(const JUXAppConf& primaryConfig,
                                   const std::optional<JUXEasternStandardTime>& serverTime) {
    if (serverTime) BraskData::Instance().SetJUXServerTime(*serverTime);
    NotifyAppConfLoadedAndQuickLogin(primaryConfig);
}

// With a backup the start goes on as if the configuration had been fetched. Without one the
// listener hears of the APPCONF failure, then is told to use the game's defaults, and the login is
// tried all the same. So a failed APPCONF doesn't end the flow.
void InitFlowHelper::OnFailback(const JUXAppConfBackup* primaryConfig,
                                const JUXEasternStandardTime& localTime) {
    // A clock that stands still would never see the end of a stored maintenance.
    BraskData& data = BraskData::Instance();
    if (!data.IsGetJUXServerTime) data.SetJUXServerTime(localTime);
    if (primaryConfig) return NotifyAppConfLoadedAndQuickLogin(primaryConfig->appconf);
    listener.onFailed(Stage::APPCONF, JUXError::Error("-1"));
    listener.onLoadGameDefaultConfig();
    QuickLogin();
}

void InitFlowHelper::NotifyAppConfLoadedAndQuickLogin(const JUXAppConf& config) {
    // The listener comes first: JUXSDKProcess parses the configuration in this call, and both
    // ShowNotice and its OnSuccess judge by BraskData after the login.
    listener.onStageSuccess(Stage::APPCONF, config);
    QuickLogin();
}

void InitFlowHelper::QuickLogin() {
    Vantle& facade = VantleInstance::Get();
    facade.GetPreparedAccountManagementGuideline();
    facade.QuickLogin(this);
}

// The login

void InitFlowHelper::OnLoggedIn(const SessionPointer& session) {
    const std::string id = session->GetJUXId();
    Log::Info("當前用戶 JUXID: <color=#FF0000FF>{}</color>", id);
    // Stored before the listener and Startup are called, because JUXSDKProcess::OnSuccess and
    // OnGameTrack read the id back from the settings. The access key goes to the ProtectedStore
    // instead.
    Settings::SetText("juxID", id);
    ProtectedStore::Set("juxToken", session->GetAccesskey());
    BraskData::SendSystemAboveUseTrack(id);
    listener.onStageSuccess(Stage::LOGIN, session);
    // onSuccess waits for Startup's answer, while ShowNotice runs as soon as the call returns.
    // Neither may count on the other having run.
    VantleInstance::Get().Startup(session, {this, [this] { listener.onSuccess(); }});
    ShowNotice(id);
}

/// Maintenance, a new version or news, whichever the configuration has first. The game waits for the player
/// then, also when there is nothing to show it on.
void InitFlowHelper::ShowNotice(const std::string& juxId) {
    BraskData& data = BraskData::Instance();
    // With a configuration noted for another game id nothing is shown, and the flag at the end
    // stays as it was.
    if (Settings::GetText("appconfig_gameid") != data.NowJuxGameID) return;
    UIHintLoading* overlay = UIHintLoading::Instance();
    // A player on the white list isn't stopped by maintenance but falls through to the checks
    // below, so a forced version can still be shown to them.
    if (data.IsUnderMaintenance() && !data.CheckInWhiteList(juxId)) {
        if (overlay) overlay->SetupMaintain(data.MaintainMsg, data.EndTimeZone, data.FacebookURL);
    } else if (data.IsShowForceVer) {
        if (overlay) overlay->SetupUpdateStore(data.ForceMsg, data.UpdateVerURL, true);
    } else if (data.IsShowPromptVer) {
        if (overlay) overlay->SetupUpdateStore(data.PromptMsg, data.UpdateVerURL, false);
    } else if (data.IsShowLoginPop) {
        if (overlay) overlay->SetupAnnouncement(data.LoginPopMsg);
    } else {
        return;
    }
    data.UpdateCheckMsgFlag(true);
}

void InitFlowHelper::OnError(const JUXError& error) {
    listener.onFailed(Stage::LOGIN, error);
}

void InitFlowHelper::OnSessionInvalidated(const JUXError&, JUXAccountManagementGuideline&,
                                          const SessionPointer& previousSession) {
    listener.onSessionExpired(previousSession);
}
void InitFlowHelper::OnBanned(JUXAccountManagementGuideline&, const SessionPointer&) {
    listener.onAccountNotAllowOperation();
}

// Without a current session there is nothing to invalidate, but the change to the login state
// happens either way.
void InitFlowHelper::GameServerNotifySessionExpired() {
    if (const SessionPointer& session = JUXSession::CurrentSession()) session->InvalidateCurrentSession();
    StateManager::ChangeState<StateLoginJUX>(true);
}

// The parameter hides the member of the same name, so the answer goes to this caller and not to
// the listener of InitFlow. The lambda holds a copy, as the answer may come after this method has
// returned. The profile is only dereferenced when there is no error.
void InitFlowHelper::LoadUserAccountSafety(OnLoadUserAccountSafetyListener listener) {
    Log::Info("加载用户安全等级");
    auto& guideline = VantleInstance::Get().GetPreparedAccountManagementGuideline();
    guideline.SetCompatProxy(std::make_shared<JUXAccountManagerGuidelineMockCompatProxy>());
    guideline.LoadUser({this, [=](const JUXError& error, const std::shared_ptr<JUXUserProfile>& profile) {
                            error.IsNone() ? listener.onSuccess(*profile) : listener.onFailed(error);
                        }});
}

// Who is playing. The SDK only passes it on.

JUXGameCharacter InitFlowHelper::GetGameCharacter() {
    return {"mock charId", "mock charName", "mock charlevel"};
}
JUXGameServer InitFlowHelper::GetGameServer() {
    return {0, "mock lineId"};
}
