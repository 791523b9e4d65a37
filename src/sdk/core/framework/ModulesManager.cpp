#include "sdk/core/framework/ModulesManager.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/JUXLoadingAppConf.h"
#include "sdk/modules/account/JUXAccountManagementGuideline.h"
#include "sdk/modules/events/JUXEventCollection.h"
#include "sdk/modules/services/JUXAgreementSigning.h"
#include "sdk/modules/services/JUXAppRating.h"
#include "sdk/modules/services/JUXInGameReporting.h"
#include "sdk/modules/services/JUXTranslator.h"
#include "sdk/modules/services/JUXURLBundle.h"
#include "sdk/modules/services/PushNotifications.h"

namespace JUX {

ModulesManager& ModulesManager::ShareInstance() {
    static auto& manager = *new ModulesManager;
    return manager;
}

template <class T, class Make>
T& ModulesManager::Get(Module kind, Make make) {
    std::shared_ptr<AbstractBaseModule>& module = _modules[kind];
    if (!module) module = make();
    return static_cast<T&>(*module);
}

JUXLoadingAppConf& ModulesManager::GetAppConfLoader() {
    return Get<JUXLoadingAppConf>(Module::LoadingAppConf, std::make_shared<JUXLoadingAppConf>);
}
JUXAccountManagementGuideline& ModulesManager::GetAccountManagementGuideline() {
    return Get<JUXAccountManagementGuideline>(Module::AccountManagementGuideline,
                                              JUXAccountManagementGuideline::SharedInstance);
}
JUXEventCollection& ModulesManager::GetEventCollection() {
    return Get<JUXEventCollection>(Module::EventCollection, JUXEventCollection::SharedInstance);
}
JUXAgreementSigning& ModulesManager::GetAgreementSigning(const std::string& informType) {
    return Get<JUXAgreementSigning>(Module::AgreementSigning,
                                    [&] { return std::make_shared<JUXAgreementSigning>(informType); });
}
JUXAppRating& ModulesManager::GetAppRating(const std::optional<JUXAppRatingStatus>& status) {
    return Get<JUXAppRating>(Module::AppRating, [&] { return std::make_shared<JUXAppRating>(status); });
}
JUXInGameReporting& ModulesManager::GetInGameReporting() {
    return Get<JUXInGameReporting>(Module::InGameReporting, std::make_shared<JUXInGameReporting>);
}
JUXTranslator& ModulesManager::GetTranslator() {
    return Get<JUXTranslator>(Module::Translator, std::make_shared<JUXTranslator>);
}
JUXURLBundle& ModulesManager::GetURLBundle() {
    return Get<JUXURLBundle>(Module::URLBundle, std::make_shared<JUXURLBundle>);
}

BasePushNotification& ModulesManager::GetFCMPushNotification() {
    return Get<BasePushNotification>(Module::FCMPushNotification, [] {
        UniformLogger::Info("ModulesManager", "instance JUXFCMPushNotification");
        return std::make_shared<JUXFCMPushNotification>();
    });
}
BasePushNotification& ModulesManager::GetGeTuiPushNotification() {
    return Get<BasePushNotification>(Module::GeTuiPushNotification,
                                     std::make_shared<JUXGeTuiPushNotification>);
}
BasePushNotification& ModulesManager::GetAPNSPushNotification() {
    return Get<BasePushNotification>(Module::APNSPushNotification, std::make_shared<JUXAPNSPushNotification>);
}

BasePushNotification& ModulesManager::GetPushNotification() {
    using Plan = JUXRemoteNotificationServicePlanEnumeration;
    switch (JUXConfigurationManager::SharedInstance()
                .GetConfiguration()
                .RemoteNotificationServicePlanEnumeration) {
        case Plan::APNS:
            return GetAPNSPushNotification();
        case Plan::PreferedBranded:
            return GetGeTuiPushNotification();
        default:
            return GetFCMPushNotification();
    }
}

void ModulesManager::Reset() {
    for (auto& [kind, module] : std::exchange(_modules, {})) {
        if (!module) continue;  // could not be made
        std::shared_ptr<AbstractBaseModule> ended = module;
        ended->Destroy();
        Retire(ended);
    }
}

}  // namespace JUX
