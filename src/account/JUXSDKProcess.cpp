/*
 * Turns what InitFlowHelper reports into what the player sees and into the moment the game may go
 * on. initSDKProcess stores the caller's delegate and starts the flow. The answers come back
 * through OnStageSuccess, OnSuccess and OnFailed, which end in EnterDownLoadStage, a retry, a
 * message or a return to the login. The delegate stays stored until EnterDownLoadStage calls it,
 * so that a retry can use it again. Besides this, the component moves the server's clock on each
 * frame and decides whether new terms are shown after a login.
 */
#include "account/JUXSDKProcess.h"

#include <utility>

#include "account/TroubleReports.h"
#include "account/UIAgreement.h"
#include "account/overlay/UIHintLoading.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/EventCollectionHelper.h"
#include "account/sdk/Localization.h"
#include "account/sdk/ViewUtil.h"
#include "activities/LoginEventService.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/system/Settings.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "sdk/modules/account/JUXSession.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"

using namespace JUX;

namespace {

Ref<JUXSDKProcess> _instance;

constexpr std::int32_t loginFailed = 1811164;

// The stage's number is the index, so the names must stand in the order of the enum: LOGIN is 2
// and gives the third one. A new stage needs a name here, or the read goes past the end.
const char* NameOf(OnInitFlowListener::Stage stage) {
    constexpr const char* names[] = {"INIT", "APPCONF", "LOGIN"};
    return names[static_cast<std::size_t>(stage)];
}

}  // namespace

JUXSDKProcess& JUXSDKProcess::Instance() {
    if (!_instance) {
        Object* holder = Object::Create("JUXSDK-Process");
        holder->KeepOverScenes();
        _instance = holder->Add<JUXSDKProcess>();
    }
    return *_instance;
}

void JUXSDKProcess::initSDKProcess(OnJUXSDKInitComplete initDelegate) {
    Localization::Init();
    // Stored before InitFlow, which already calls back while it runs. A failure there can offer a
    // retry, and the retry needs the delegate.
    OnInitDelegate = std::move(initDelegate);
    InitFlowHelper::SharedInstance().InitFlow(
        BraskData::Instance().GetJuxGameID(),
        {.onStageSuccess = {this, &JUXSDKProcess::OnStageSuccess},
         .onSuccess = {this, &JUXSDKProcess::OnSuccess},
         .onFailed = {this, &JUXSDKProcess::OnFailed},
         .onLoadGameDefaultConfig = &JUXSDKProcess::OnLoadGameDefaultConfig,
         .onSessionExpired = &JUXSDKProcess::OnSessionExpired,
         .onAccountNotAllowOperation = &JUXSDKProcess::OnAccountNotAllowOperation});
}

// Each stage fixes what `data` holds: nothing for INIT, a JUXAppConf for APPCONF, a SessionPointer
// for LOGIN. With another type std::get would throw.
void JUXSDKProcess::OnStageSuccess(InitStage stage, const OnInitFlowListener::Data& data) {
    Log::Info("Stage Success : {}", NameOf(stage));
    switch (stage) {
        case InitStage::INIT:
            return OnInitJUXSDKComplete();
        case InitStage::APPCONF:
            return OnLoadAppConfSuccess(std::get<JUXAppConf>(data));
        case InitStage::LOGIN:
            return OnLoginSuccess(std::get<SessionPointer>(data));
    }
}

void JUXSDKProcess::OnInitJUXSDKComplete() {
    Log::Info("JUXSDK 初始化完成");
}
void JUXSDKProcess::OnLoginSuccess(const SessionPointer& session) {
    Log::Info("OnLoginSuccess");
    session->DumpToLogCat();
}

void JUXSDKProcess::OnLoadAppConfSuccess(const JUXAppConf& appConf) {
    // Indexed by the number of `appConf.source`, so the order has to follow that enum.
    constexpr const char* sources[] = {"Remote", "Local", "Rescue"};
    Log::Info("OnLoadAppConfSuccess");
    // Parsed before the services below begin, and before the login, which InitFlowHelper asks for
    // once this returns.
    ParseAppConfig(appConf.rawString);
    Log::Info("AppConf ID : {}", appConf.id);
    Log::Info("AppConf Client IP : {}", appConf.clientIP);
    Log::Info("AppConf Protocol Number : {}", appConf.protocolNumber);
    Log::Info("AppConf Node : {}", appConf.node);
    Log::Info("AppConf Source : {}", sources[static_cast<std::size_t>(appConf.source)]);
    Log::Info("AppConf Update At : {}", appConf.updateAt);
    EventCollectionHelper::SharedInstance().Init();
    // A retry passes here again, so Begin has to bear repeated calls.
    TroubleReports::Begin();
}

// Uses the same test for maintenance as InitFlowHelper::ShowNotice, so the two have to be changed
// together. The account's id comes from the settings, where OnLoggedIn put it before Startup.
// Under maintenance the delegate is not called but stays stored.
void JUXSDKProcess::OnSuccess() {
    Log::Info("Brask Init Success!!");
    const BraskData& data = BraskData::Instance();
    const bool isConfigured = Settings::GetText("appconfig_gameid") == data.NowJuxGameID;
    if (isConfigured && data.IsUnderMaintenance() && !data.CheckInWhiteList(Settings::GetText("juxID"))) {
        if (!data.HasCheckMsgFlag) OfferRetry();
        return;
    }
    EnterDownLoadStage();
}

void JUXSDKProcess::EnterDownLoadStage() {
    // The member is emptied before the call, so the delegate is told once per start. If it starts
    // the SDK again from inside, the new delegate it sets isn't wiped afterwards.
    std::exchange(OnInitDelegate, nullptr)();
    // The game doesn't wait for this: a success is only logged and a failure only shown.
    InitFlowHelper::SharedInstance().LoadUserAccountSafety(
        {.onSuccess = {this, [](const JUXUserProfile&) { Log::Info("OnLoadUserAccountSafetySuccess"); }},
         .onFailed = {this,
                      [](const JUXError& error) { ViewUtil::ShowJUXException(error, true, loginFailed); }}});
}

// A failed APPCONF only gets a message, because InitFlowHelper goes on to the login by itself. A
// failed LOGIN with the expired mark leads back to the login state. The rest, a failed INIT
// included, is checked for a barred account and otherwise offers a retry.
void JUXSDKProcess::OnFailed(InitStage stage, const JUXError& error) {
    Log::Error("OnFailed now stage : {}", NameOf(stage));
    if (stage == InitStage::APPCONF) return ViewUtil::ShowJUXException(error, true, loginFailed);
    if (stage == InitStage::LOGIN && BraskData::Instance().IsExpiredLogin) {
        Log::Error("Login Session Expried Code: {}", error.code);
        return InitFlowHelper::SharedInstance().GameServerNotifySessionExpired();
    }
    Log::Error("check is need reLogin");
    constexpr std::string_view barred = "911";
    if (error.GetBaseErrorCode() == barred) return OnAccountNotAllowOperation();  // also by a stored login
    OfferRetry();
}

void JUXSDKProcess::OfferRetry() {
    // Without an overlay no retry is offered. The lambda passes the member to initSDKProcess,
    // which takes it by value: that copy is what makes it sound to assign it to the same member
    // again.
    if (UIHintLoading* overlay = UIHintLoading::Instance())
        overlay->SetupRetry({this, [this] { initSDKProcess(OnInitDelegate); }});
}

void JUXSDKProcess::OnSessionExpired(const SessionPointer&) {
    // Only the mark is set here. The way back to the login is taken in OnFailed.
    BraskData::Instance().UpdateSessionExpiredStatus(true);
}

void JUXSDKProcess::OnAccountNotAllowOperation() {
    if (UIHintLoading* overlay = UIHintLoading::Instance()) overlay->ShowAccountBlockHint();
}

void JUXSDKProcess::Start() {
    ZOREvent::Register<OnGetAgreementSigningResult>(this, &JUXSDKProcess::HandleAgreementSigningResult);
}

// Either the terms are shown or the steps after the login go on, and each path must lead to
// CheckNextStep sooner or later, or those steps stand still. If terms are on show, none are asked
// for and the result is unanswered, nothing happens: they stay open and can still be signed.
void JUXSDKProcess::HandleAgreementSigningResult(const OnGetAgreementSigningResult& result) {
    if (result.ShowSigningFlag && TutorialManager2::CheckTeaching()) {
        // It has begun while the service was asked, which is asked again after it.
        LoginEventService::checkAgreement = true;
        return LoginEventService::CheckNextStep();
    }
    if (result.ShowSigningFlag) return UIManager::OpenUI<UIAgreement>();
    // Terms that stayed on show when the connection broke hold up what comes next until they close.
    if (!UIManager::IsShow<UIAgreement>()) return LoginEventService::CheckNextStep();
    // CheckNextStep isn't called here, since UIAgreement calls it when it closes. Calling it here
    // too would run it twice.
    if (result.IsAnswered) UIManager::CloseUI<UIAgreement>();  // they have been signed meanwhile
}

void JUXSDKProcess::Update() {
    BraskData& data = BraskData::Instance();
    // Counts on from the time that was set by adding each frame's length. Until a time is known
    // there is nothing to count from.
    if (data.IsGetJUXServerTime) data.JuxServerTime += Clock::Delta();
}
