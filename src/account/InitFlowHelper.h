#pragma once

#include <map>
#include <memory>
#include <string>
#include <variant>

#include "account/sdk/ADTracker.h"
#include "sdk/core/framework/Listeners.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/JUXUserProfile.h"

/// What the start of the SDK tells. Any callback may be left out.
struct OnInitFlowListener {
    enum class Stage { INIT, APPCONF, LOGIN };
    /// The configuration after `APPCONF`, the session after `LOGIN`.
    using Data = std::variant<std::monostate, JUX::JUXAppConf, JUX::SessionPointer>;

    Callback<void(Stage stage, const Data& data)> onStageSuccess;
    Callback<void()> onSuccess;
    Callback<void(Stage stage, const JUX::JUXError& error)> onFailed;
    /// There is no configuration: the game works with what it has.
    Callback<void()> onLoadGameDefaultConfig;
    Callback<void(const JUX::SessionPointer& previousSession)> onSessionExpired;
    Callback<void()> onAccountNotAllowOperation;
};

struct OnLoadUserAccountSafetyListener {
    Callback<void(const JUX::JUXUserProfile& profile)> onSuccess;
    Callback<void(const JUX::JUXError& error)> onFailed;
};

/// Starts the SDK: makes it ready for a game id, fetches the remote configuration and logs the device's
/// account in without asking the player. Then it shows what the player has to read first.
class InitFlowHelper : public JUX::JUXGameDelegate,
                       public JUX::IJUXInitializationListener,
                       public JUX::IJUXSessionErrorListener,
                       public JUX::IJUXQuickLoginListener,
                       public JUX::IJUXAdvertisingListener {
public:
    using Stage = OnInitFlowListener::Stage;

    static InitFlowHelper& SharedInstance();

    /// Begins anew. What an earlier start has still to tell reaches nobody.
    void InitFlow(std::string gameId, OnInitFlowListener listener);
    /// The game's server doesn't take the session any more: the player has to log in again.
    void GameServerNotifySessionExpired();
    /// Loads the account with its ways to sign in.
    void LoadUserAccountSafety(OnLoadUserAccountSafetyListener listener);

    /// Tells the makers how the game is used. With `needJUXID` they learn whose account it was.
    void OnGameTrack(const std::string& trackName, TrackedValues trackedParams, bool needJUXID);
    /// What the game adds of its own: nothing.
    static std::map<std::string, std::string> GetCustomInfo() { return {}; }

    // What the SDK asks and tells

    JUX::JUXGameCharacter GetGameCharacter() override;
    JUX::JUXGameServer GetGameServer() override;

    void OnInitialized(const JUX::JUXAppConf& primaryConfig,
                       const std::optional<JUX::JUXEasternStandardTime>& serverTime) override;
    void OnFailback(const JUX::JUXAppConfBackup* primaryConfig,
                    const JUX::JUXEasternStandardTime& clientDatetime) override;

    void OnLoggedIn(const JUX::SessionPointer& session) override;
    void OnError(const JUX::JUXError& error) override;

    void OnSessionInvalidated(const JUX::JUXError& error, JUX::JUXAccountManagementGuideline& guideline,
                              const JUX::SessionPointer& previousSession) override;
    void OnBanned(JUX::JUXAccountManagementGuideline& guideline,
                  const JUX::SessionPointer& previousSession) override;

    void ShouldInitialize() override;
    void OnLaunch(const JUX::SessionPointer& session) override;
    bool OnInstall() override;
    bool OnSignUp(const JUX::SessionPointer& session) override;
    bool OnDayTwoRetension(const JUX::SessionPointer& session) override;

private:
    void InitJUXSDK(const std::string& gameId);
    void NotifyAppConfLoadedAndQuickLogin(const JUX::JUXAppConf& config);
    void QuickLogin();
    void ShowNotice(const std::string& juxId);

    OnInitFlowListener listener;
    std::string currentGameId;
    ADTracker tracker;
};
