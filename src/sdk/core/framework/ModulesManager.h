#pragma once

#include <map>
#include <memory>
#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"

namespace JUX {

class BasePushNotification;
class JUXAccountManagementGuideline;
class JUXAgreementSigning;
class JUXAppRating;
class JUXEventCollection;
class JUXInGameReporting;
class JUXLoadingAppConf;
class JUXTranslator;
class JUXURLBundle;

/// The SDK's service modules: each is made once, when it is first asked for. Keep a `Ref` to one, since
/// `Reset` ends them all.
class ModulesManager {
public:
    enum class Module {
        AccountManagementGuideline = 1,
        EventCollection,
        LoadingAppConf,
        AgreementSigning,
        Compliance,
        InGameReporting,
        RealNameVerification,
        Translator,
        URLBundle,
        FCMPushNotification,
        GeTuiPushNotification,
        APNSPushNotification,
        KWTybrid,
        AppRating = 16
    };

    static ModulesManager& ShareInstance();

    JUXLoadingAppConf& GetAppConfLoader();
    JUXAccountManagementGuideline& GetAccountManagementGuideline();
    JUXEventCollection& GetEventCollection();
    /// The type and the status count only when the module is made.
    JUXAgreementSigning& GetAgreementSigning(const std::string& informType);
    JUXAppRating& GetAppRating(const std::optional<JUXAppRatingStatus>& status);
    JUXInGameReporting& GetInGameReporting();
    JUXTranslator& GetTranslator();
    JUXURLBundle& GetURLBundle();

    BasePushNotification& GetFCMPushNotification();
    BasePushNotification& GetGeTuiPushNotification();
    BasePushNotification& GetAPNSPushNotification();
    /// That of the configuration's push plan.
    BasePushNotification& GetPushNotification();

    void Reset();

private:
    template <class T, class Make>
    T& Get(Module kind, Make make);

    std::map<Module, std::shared_ptr<AbstractBaseModule>> _modules;
};

}  // namespace JUX
