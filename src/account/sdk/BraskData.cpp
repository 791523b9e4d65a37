/*
 * Keeps login, maintenance, agreement and address values for the rest of the game, and turns
 * requests into calls on the services of `VantleInstance`. Setters store the configuration's
 * values, and queries such as `IsUnderMaintenance` combine them. Errands begin with an event or a
 * direct call, and the service's callback then logs or shows the outcome, opens a page or raises
 * an event. `GetJuxGameID` has to run before the getters for the news and guide addresses, because
 * they read `NowJuxGameID` directly and `ResetBrask` empties it.
 */
#include "account/sdk/BraskData.h"

#include <algorithm>
#include <utility>

#include "account/InitFlowHelper.h"
#include "account/sdk/AccountUtil.h"
#include "account/sdk/JUXNativeUtils.h"
#include "account/sdk/VantleInstance.h"
#include "account/sdk/ViewUtil.h"
#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "sdk/modules/services/JUXAppRating.h"
#include "sdk/modules/services/JUXInGameReporting.h"
#include "sdk/modules/services/JUXURLBundle.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "social/mail/GmMailTexts.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

using JUX::JUXError;
using JUX::JUXLoginType;

namespace {

constexpr const char* currentGameId = "current_gameid";

/// The empty text for a member that isn't there.
std::string TextOf(const Json& object, const char* name) {
    // A null member counts as missing, so callers need not tell the two apart.
    return object.contains(name) && !object[name].is_null() ? JsonText(object[name]) : "";
}

/// The number in "Android OS 10 / API-29"; 0 when there is none.
int ApiLevel(const std::string& system) {
    const std::size_t mark = system.find('-');
    if (mark == system.npos) return 0;
    // Three characters leave room for a three-digit level. When more text follows a two-digit one,
    // "29 " loses its space and gives 29.
    std::string digits = system.substr(mark + 1, 3);
    std::erase(digits, ' ');
    return NumberIn<int>(digits).value_or(0);
}

void HandleAgreementRequest(const RequestAgreementStatus&) {
    BraskData::Instance().GetJUXAgreementSigning();
}
void HandleReportRequest(const RequestReport& report) {
    BraskData::Instance().IngameReport(report.JUXID, report.PlayerName, report.Content);
}
void HandleTicketRequest(const RequestTicket& request) {
    BraskData::Instance().OpenTicketURL(request.Type);
}
void HandleErrorHint(const RequestErrorHint& hint) {
    ViewUtil::ShowJUXException(hint.Error, true, hint.Text);
}
// These are constructed with the program's static objects, so no other code has to register the
// handlers. Each handler looks up the instance only when its event comes.
const RegEvent errands[] = {&HandleAgreementRequest, &HandleReportRequest, &HandleTicketRequest,
                            &HandleErrorHint};

}  // namespace

void BraskData::Init() {
    JuxServerTime = static_cast<double>(JUX::DateTimeHelper::GetNowTimeStamp());
}

void BraskData::ResetBrask() {
    InitAgreementSigning();
    NowJuxGameID.clear();
}

// The stored setting replaces the field at each call, so a value written straight into
// `NowJuxGameID` lasts only until then.
const std::string& BraskData::GetJuxGameID() {
    NowJuxGameID = Settings::GetText(currentGameId);
    if (NowJuxGameID.empty()) {
        const auto setting = SysPlugin::Sys_LanguageSetting(static_cast<int>(Device::Language::Unknown));
        if (setting) NowJuxGameID = setting->AndroidGameId._String();
    }
    if (NowJuxGameID.empty()) {
        Log::Error("Language Setting Error...");
        NowJuxGameID = JUX::Deployment::Text("default_game_id");
    }
    // Stores a fallback as well. Later calls then find it and no longer look at the language until
    // `ResetJuxGameID` deletes it.
    Settings::SetText(currentGameId, NowJuxGameID);
    return NowJuxGameID;
}

void BraskData::ResetJuxGameID() {
    // Only the setting goes. `NowJuxGameID` keeps the old id until the next `GetJuxGameID`.
    Settings::Delete(currentGameId);
}

// The login

void BraskData::InGameSessionExpired() {
    // Set before the change of state, so that the login state already finds it.
    IsExpiredLogin = true;
    StateManager::ChangeState("StateLoginJUX", false);
}

JUXLoginType BraskData::ReadLastLoginType() const {
    return AccountUtil::ReadLastLoginType();
}

// Types other than the JUX account and Google get the guest's text, `None` included.
std::string BraskData::GetLoginTypeName(JUXLoginType loginType) {
    constexpr std::int32_t guest = 1810953, gameAccount = 1810954, googleAccount = 1811149;
    return StringReader::GetString(loginType == JUXLoginType::JUXAccount   ? gameAccount
                                   : loginType == JUXLoginType::GooglePlus ? googleAccount
                                                                           : guest);
}
std::string BraskData::GetBindName(JUXLoginType loginType) {
    return StringReader::GetString(loginType == JUXLoginType::JUXAccount ? 1811148 : 1811147);
}
std::string BraskData::GetLoginTypeIconName(JUXLoginType loginType) {
    return loginType == JUXLoginType::JUXAccount ? "Icon/img_jux_logo" : "Icon/img_Phone";
}

// Values of the remote configuration

void BraskData::SetJUXServerTime(const JUX::JUXEasternStandardTime& estTime) {
    IsGetJUXServerTime = true;
    JuxServerTime = static_cast<double>(estTime.Timestamp);
}

void BraskData::SetMaintainTimeData(std::int64_t start, std::int64_t end) {
    StartTimeZone = start;
    EndTimeZone = end;
}

bool BraskData::IsUnderMaintenance() const {
    return IsMaintain && static_cast<double>(StartTimeZone) <= JuxServerTime &&
           JuxServerTime < static_cast<double>(EndTimeZone);
}

void BraskData::SetJUXWhiteList(const Json& list) {
    whiteList.clear();
    // Entries without an id are left out, as an empty one would let an empty id pass
    // `CheckInWhiteList`.
    for (const Json& entry : list)
        if (const WhiteData white{TextOf(entry, "userList")}; !white.userList.empty())
            whiteList.push_back(white.userList);
}

bool BraskData::CheckInWhiteList(const std::string& id) const {
    return std::find(whiteList.begin(), whiteList.end(), id) != whiteList.end();
}

void BraskData::SetAnnounceMentFlags(bool force, bool prompt, bool loginPop) {
    IsShowForceVer = force;
    IsShowPromptVer = prompt;
    IsShowLoginPop = loginPop;
}

void BraskData::SetAppConfigMsgs(std::string maintainMsg, std::string updateMsg, std::string forceUpdateMsg,
                                 std::string loginMsg) {
    MaintainMsg = std::move(maintainMsg);
    PromptMsg = std::move(updateMsg);
    ForceMsg = std::move(forceUpdateMsg);
    LoginPopMsg = std::move(loginMsg);
}

// The token is escaped because it becomes part of an address, where characters such as "&" or "+"
// have a meaning of their own.
std::string BraskData::GetNewsURL(const std::string& ssoToken) const {
    return StringHelper::Format(newsEventURL, NowJuxGameID, JUX::URLEncodeHelper::EscapeURL(ssoToken, false));
}
std::string BraskData::GetGuideURL() const {
    return StringHelper::Format(guideURL, NowJuxGameID);
}
// A free function, not the member of the same name. It returns the field by reference, so a later
// `SetGMMailURL` shows through it.
const std::string& GMMailURL() {
    return BraskData::Instance().GMMailURL;
}

void BraskData::SetLoginServerList(const Json& list) {
    loginServers.clear();
    // Unlike in the white list, incomplete entries stay, with empty texts, so that an index here
    // matches the one in the configuration's array.
    for (const Json& entry : list)
        loginServers.push_back({TextOf(entry, "host"), TextOf(entry, "port")});
}

// The pointer leads into the vector and is good only until the next `SetLoginServerList`, which
// clears it.
const ConfigLoginServer* BraskData::GetConfigLoginServer(std::size_t index) const {
    return index < loginServers.size() ? &loginServers[index] : nullptr;
}

// Agreements

void BraskData::SetAgreementType(const std::string& mode) {
    UseAgreementType = mode == "asap" ? AgreementType::Asap : AgreementType::Kindly;
}

void BraskData::InitAgreementSigning() {
    UseAgreementType = AgreementType::Asap;
    AgreementSigningFile = nullptr;
}

JUX::JUXAgreementSigning& BraskData::AgreementSigning() const {
    return VantleInstance::Get().GetPreparedAgreementSigning();
}

void BraskData::GetJUXAgreementSigning() {
    if (UseAgreementType == AgreementType::Kindly)
        GetJUXAgreementSigningKingly();
    else
        GetJUXAgreementSigningByAsap();
}
void BraskData::GetJUXAgreementSigningKingly() {
    AgreementSigning().Signing().InformKindly({this, &BraskData::HandleAgreementStatus});
}
void BraskData::GetJUXAgreementSigningByAsap() {
    AgreementSigning().Signing().InformAsap({this, &BraskData::HandleAgreementStatus});
}

// Takes the answer of both modes. A status may come with a file to sign or without one; otherwise
// there is an error, or neither, which is logged as the signing limit. The event is raised in all
// of these cases, so whoever waits for it can go on.
void BraskData::HandleAgreementStatus(const JUXError& error,
                                      const std::optional<JUX::JUXAgreementSigningStatus>& status) {
    if (status) {
        AgreementSigningFile = status->PrepareFileToBeSigned();
        if (AgreementSigningFile)
            for (const JUX::JUXAgreement& agreement : AgreementSigningFile->agreements)
                Log::Info("check agreements name : {}", agreement.LocalizedName);
    } else if (error.IsOccurred()) {
        Log::Error("Agreement already finsih but has error! only show error message id to check : {}",
                   error.GetReadableUniqueCode());
    } else {
        Log::Warning("check AGREEMENT_SIGNING_LIMIT");
    }
    // The first value says that there is something to sign, the second that a status came.
    // `status` is part of the first because the file of an earlier answer may still be stored when
    // this one brought none.
    ZOREvent::Raise(OnGetAgreementSigningResult{status && AgreementSigningFile, status.has_value()});
}

// Type 1 gives address 42, type 2 gives 43, and any other type 44.
std::string BraskData::GetAgreementUseIconName(int agreementType) {
    return AddressReader::GetAddress(agreementType == 1 ? 42 : agreementType == 2 ? 43 : 44);
}

// Errands

void BraskData::AppRating() {
    const auto went = [](const JUXError& error) {
        if (error.IsOccurred()) Log::Info("RatingProcessError : {}", error.GetReadableUniqueCode());
    };
    // The configuration decides which callback runs. Only the minimized mode needs a further step
    // from here, `GoRating`; the standard mode has nothing to do, and the other two are logged.
    // The lambda copies `went`, a local that may be gone when the answer comes.
    VantleInstance::Get().GetPreparedAppRating().RequestReview(
        {.onStarndardModeEnabled = {},
         .onMinimizedModeEnabled = {this,
                                    [=, this](const JUX::JUXMinimizedAppRating& rating) {
                                        rating.GoRating({this, went});
                                    }},
         .onDisabled = {this, [](const auto&) { Log::Error("OnDisabledProcess"); }},
         .onError = {this, [](const JUXError& error) {
                         Log::Error("OnErrorProcess : {}", error.GetReadableUniqueCode());
                     }}});
}

void BraskData::IngameReport(const std::string& id, const std::string& playerName,
                             const std::string& content) {
    // A report with any part missing never reaches the service: the player gets a hint, and the
    // screen isn't locked.
    if (id.empty() || playerName.empty() || content.empty())
        return UIHint::ShowHint(HintType::Yes, "", StringReader::GetString(1111111));
    VantleInstance::Get().GetPreparedInGameReporting().Report(
        {.JUXID = id, .nickname = playerName, .content = content}, {this, &BraskData::HandleReport});
    _report.emplace();
}

void BraskData::HandleReport(const JUXError& error) {
    // Unlocks before the branch, so that success and failure both give the screen back before
    // their message shows.
    _report.reset();
    if (error.IsOccurred())
        ViewUtil::ShowJUXException(error, true, 1811164);
    else
        UIPromptMessage::CenterMsg(1811288);
}

void BraskData::OpenTicketURL(TicketType) {
    const auto open = [this](const JUXError&, const std::string& url) {
        // Unlocks whether or not an address came. The error isn't read: an empty address is enough
        // to open nothing.
        _ticket.reset();
        if (!url.empty()) JUXNativeUtils::OpenBrowser(url);
    };
    // `emplace` runs while the argument is built, so the lock is in place before the service is
    // called, even if it answers at once. The lock is also passed where other callbacks pass
    // `this`. A second request replaces the first one's lock.
    VantleInstance::Get().GetPreparedURLBundle().ServiceURL({&_ticket.emplace(), open});
}

void BraskData::SendSystemAboveUseTrack(const std::string& id) {
    constexpr const char* done = "systemAbove";
    constexpr int SEND_TRACK_MIN_APILEVEL = 23;
    // An empty id returns without setting the mark, so a later call with an id still gets its
    // chance.
    if (id.empty() || Settings::GetInt(done) != 0) return;
    // API level 29 is reported and 22 is not. A system name without a readable level counts as 0
    // and isn't reported either.
    if (ApiLevel(Device::SystemName()) >= SEND_TRACK_MIN_APILEVEL)
        InitFlowHelper::SharedInstance().OnGameTrack("ANDROID_6_AND_ABOVE", {{"userid", id}}, false);
    // Marked even when nothing was sent, so an installation that began on an older system isn't
    // reported after an upgrade.
    Settings::SetInt(done, 1);
}
