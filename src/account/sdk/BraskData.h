#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "account/sdk/ConfigLoginServer.h"
#include "common/Singleton.h"
#include "engine/core/life/Tracked.h"
#include "engine/system/JsonFwd.h"
#include "events/ServiceEvents.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"
#include "sdk/modules/account/login/JUXLoginType.h"
#include "sdk/modules/services/JUXAgreementSigning.h"
#include "ui/dialog/ScreenLock.h"

enum class AgreementType { Asap, Kindly };

/// An account that maintenance doesn't stop, as the remote configuration lists it.
struct WhiteData {
    std::string userList;
};

/// What the game keeps of the SDK between start-up and play: values of the remote configuration, whether the
/// login has expired, the server's time; and the game's small errands to the SDK.
class BraskData : public Singleton<BraskData>, public Tracked {
public:
    /// A new login begins: what belongs to the last one goes.
    void ResetBrask();

    // The game id, which also chooses the SDK's settings

    /// The stored one, else that of the language, else the usual one. It is stored.
    const std::string& GetJuxGameID();
    /// The next `GetJuxGameID` chooses anew.
    void ResetJuxGameID();
    std::string NowJuxGameID;

    // The login

    void UpdateSessionExpiredStatus(bool expired) { IsExpiredLogin = expired; }
    void UpdateSessionKickExpiredStatus(bool expired) { IsKickExpiredLogin = expired; }
    bool IsExpiredLogin = false;
    bool IsKickExpiredLogin = false;  // another login has thrown this one out
    /// Back to the login, from inside the game.
    void InGameSessionExpired();

    JUX::JUXLoginType ReadLastLoginType() const;
    static std::string GetLoginTypeName(JUX::JUXLoginType loginType);
    static std::string GetBindName(JUX::JUXLoginType loginType);
    static std::string GetLoginTypeIconName(JUX::JUXLoginType loginType);

    // Maintenance. All times are Unix seconds.

    void SetJUXServerTime(const JUX::JUXEasternStandardTime& estTime);
    bool IsGetJUXServerTime = false;
    double JuxServerTime = 0;  // goes on with the frames once it was set; the device's own until then

    void SetMaintainStatus(bool isMaintain) { IsMaintain = isMaintain; }
    void SetMaintainTimeData(std::int64_t start, std::int64_t end);
    bool IsMaintain = false;
    std::int64_t StartTimeZone = 0;
    std::int64_t EndTimeZone = 0;
    /// Announced, begun and not over.
    bool IsUnderMaintenance() const;

    /// Takes an array of objects with "userList", an account's id. Maintenance doesn't stop these.
    void SetJUXWhiteList(const Json& list);
    bool CheckInWhiteList(const std::string& id) const;

    // Prompts after the login

    void UpdateCheckMsgFlag(bool isShown) { HasCheckMsgFlag = isShown; }
    bool HasCheckMsgFlag = false;  // one is on show: the game waits

    void SetAnnounceMentFlags(bool force, bool prompt, bool loginPop);
    bool IsShowForceVer = false;
    bool IsShowPromptVer = false;
    bool IsShowLoginPop = false;

    void SetAppConfigMsgs(std::string maintainMsg, std::string updateMsg, std::string forceUpdateMsg,
                          std::string loginMsg);
    std::string MaintainMsg;
    std::string PromptMsg;
    std::string ForceMsg;
    std::string LoginPopMsg;

    // Addresses

    void SetUpdateVerURL(std::string url) { UpdateVerURL = std::move(url); }
    void SetFacebookURL(std::string url) { FacebookURL = std::move(url); }
    void SetGMMailURL(std::string url) { GMMailURL = std::move(url); }
    void SetNewsEventURL(std::string url) { newsEventURL = std::move(url); }
    void SetGuideURL(std::string url) { guideURL = std::move(url); }
    std::string UpdateVerURL;
    std::string FacebookURL;
    std::string GMMailURL;  // {0} is the game id, {1} the text's id; without it no such texts are fetched

    /// The token signs the player in on the page.
    std::string GetNewsURL(const std::string& ssoToken) const;
    std::string GetGuideURL() const;

    /// Takes an array of objects with "host" and "port".
    void SetLoginServerList(const Json& list);
    /// Null past the end.
    const ConfigLoginServer* GetConfigLoginServer(std::size_t index) const;

    // Agreements

    /// "asap", or any other text for the kind way.
    void SetAgreementType(const std::string& mode);
    AgreementType UseAgreementType = AgreementType::Asap;
    /// Asks whether the player has to sign; `OnGetAgreementSigningResult` tells.
    void GetJUXAgreementSigning();
    void GetJUXAgreementSigningKingly();
    void GetJUXAgreementSigningByAsap();
    /// What is to be signed, after an answer that said so.
    std::shared_ptr<JUX::JUXAgreementSigningFile> AgreementSigningFile;
    JUX::JUXAgreementSigning& AgreementSigning() const;
    /// The same: the facade is asked each time.
    JUX::JUXAgreementSigning& UpdateJUXAgreementSigning() const { return AgreementSigning(); }
    /// Forgets mode and file.
    void InitAgreementSigning();
    static std::string GetAgreementUseIconName(int agreementType);

    // Errands

    /// Asks the player for a review in the store, if the configuration wants it.
    void AppRating();
    /// Reports a player for what they wrote. The screen is locked until the answer comes.
    void IngameReport(const std::string& id, const std::string& playerName, const std::string& content);
    /// Opens the help desk in the browser.
    void OpenTicketURL(TicketType callType);
    /// Tells once for each installation that the system is a newer one.
    static void SendSystemAboveUseTrack(const std::string& id);

    void Init() override;

private:
    void HandleAgreementStatus(const JUX::JUXError& error,
                               const std::optional<JUX::JUXAgreementSigningStatus>& status);
    void HandleReport(const JUX::JUXError& error);

    std::string newsEventURL;
    std::string guideURL;
    std::vector<std::string> whiteList;
    std::vector<ConfigLoginServer> loginServers;
    std::optional<ScreenLock> _report;  // until the service has taken it
    std::optional<ScreenLock> _ticket;  // until the help desk's address is there
};
