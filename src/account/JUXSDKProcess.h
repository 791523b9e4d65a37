#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "account/InitFlowHelper.h"

struct OnGetAgreementSigningResult;

/// The game's side of the SDK's start: what the player sees of it, what of the remote configuration counts
/// for the game, and when the game may go on. It lasts until the program's end and keeps the SDK's clock.
class JUXSDKProcess : public Component {
public:
    static JUXSDKProcess& Instance();

    using OnJUXSDKInitComplete = Callback<void()>;
    /// Starts the SDK. `initDelegate` is told when the game may go on; while it may not, the player reads why
    /// and can try again.
    void initSDKProcess(OnJUXSDKInitComplete initDelegate);

    // The remote configuration

    /// Takes over what the game wants to know. One that can't be read changes nothing.
    static void ParseAppConfig(const std::string& rawString);
    /// Whether a version such as "1.2.600" is newer than this program.
    static bool checkTargetVerOverNowVer(const std::string& version);

protected:
    void Start() override;
    void Update() override;

private:
    using InitStage = OnInitFlowListener::Stage;

    void OnStageSuccess(InitStage stage, const OnInitFlowListener::Data& data);
    static void OnInitJUXSDKComplete();
    static void OnLoadAppConfSuccess(const JUX::JUXAppConf& appConf);
    static void OnLoginSuccess(const JUX::SessionPointer& session);
    void OnSuccess();
    void EnterDownLoadStage();
    void OnFailed(InitStage stage, const JUX::JUXError& error);
    void OfferRetry();
    static void OnLoadGameDefaultConfig() {}
    static void OnSessionExpired(const JUX::SessionPointer& expiredSession);
    static void OnAccountNotAllowOperation();
    void HandleAgreementSigningResult(const OnGetAgreementSigningResult& result);

    OnJUXSDKInitComplete OnInitDelegate;
};
