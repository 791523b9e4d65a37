#include "sdk/modules/account/JUXAccountManagementGuideline.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

constexpr const char* tag = "JUXAccountManagementGuideline";

std::string JoinNames(const std::vector<JUXLoginType>& types) {
    std::string names;
    for (const JUXLoginType type : types) {
        const std::string name(JUXLoginTypeHelper::GetLoginTypeName(type));
        UniformLogger::Info(tag, "list:" + name);
        names += (names.empty() ? "" : ",") + name;
    }
    return names;
}

}  // namespace

const std::shared_ptr<JUXAccountManagementGuideline>& JUXAccountManagementGuideline::SharedInstance() {
    if (!instance) {
        UniformLogger::Info(tag, "new JUXAccountManagementGuideline");
        instance = std::make_shared<JUXAccountManagementGuideline>();
    }
    return instance;
}

void JUXAccountManagementGuideline::Destroy() {
    loginClient.End();
    if (instance.get() == this) instance = nullptr;
}

void JUXAccountManagementGuideline::SetCompatProxy(
    std::shared_ptr<JUXAccountManagerGuidelineCompatProxy> proxy) {
    if (proxy) this->proxy = std::move(proxy);
}

const std::shared_ptr<JUXUserProfile>& JUXAccountManagementGuideline::GetUserProfile() {
    if (!userProfile) {
        UniformLogger::Info(tag, "userProfile == null");
        userProfile = std::make_shared<JUXUserProfile>();
    }
    return userProfile;
}

void JUXAccountManagementGuideline::AddUserBindingProfile(
    const std::optional<JUXUserBindingProfile>& binding) {
    if (!binding || !userProfile) return;
    if (!userProfile->bindingProfiles) userProfile->bindingProfiles.emplace();
    userProfile->bindingProfiles->push_back(*binding);
}

void JUXAccountManagementGuideline::LoadUser(JUXLoadUserProfileDelegate callback) {
    const SessionPointer& session = JUXSession::CurrentSession();
    UniformLogger::Info(tag,
                        session ? "JUXSession.currentSession != null" : "JUXSession.currentSession == null");
    if (!session) return callback(JUXError::Instantiated("111505", "10", 5001), nullptr);
    if (userProfile && userProfile->bindingProfiles)
        return RequestRealNameVerification(userProfile, session->GetJUXId(), callback);
    userProfile = std::make_shared<JUXUserProfile>();
    userProfile->JUXID = session->GetJUXId();
    userProfile->loginType = session->GetLoginType();
    RequestBindingProfile(userProfile, callback);
}

/// The answer fills the profile that it was asked for, also when another account has signed in since.
void JUXAccountManagementGuideline::RequestBindingProfile(const Profile& profile,
                                                          const JUXLoadUserProfileDelegate& callback) {
    const SessionPointer session = proxy->GetJUXSession();
    const auto answered = [=, this](const JUXError& error, const std::vector<std::string>& bindings) {
        if (error.IsOccurred()) return callback(error, nullptr);
        ReadBindings(profile, bindings, callback);
    };
    session->RequestBindingProfile(JoinNames(proxy->GetSupportedLoginTypes()), {this, answered});
}

void JUXAccountManagementGuideline::ReadBindings(const Profile& profile,
                                                 const std::vector<std::string>& bindings,
                                                 const JUXLoadUserProfileDelegate& callback) {
    std::vector<JUXUserBindingProfile> profiles;
    try {
        for (const std::string& binding : bindings)
            profiles.push_back(JUXUserBindingProfile::Read(ParseJson(binding)));
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
        return callback(JUXError::Instantiated("111505", "10", 5001), nullptr);
    }
    profile->bindingProfiles = profiles;
    if (profiles.empty()) return callback(JUXError::NoneError(), profile);
    RequestRealNameVerification(profile, profile->JUXID, callback);
}

void JUXAccountManagementGuideline::RequestRealNameVerification(const Profile& profile,
                                                                const std::string& juxId,
                                                                const JUXLoadUserProfileDelegate& callback) {
    if (!configuration.InMainlandChina) return callback(JUXError::NoneError(), profile);
    const auto answered = [=](const JUXError& error,
                              const std::optional<JUXRealNameVerificationResult>& result) {
        if (error.IsOccurred() || !result) return callback(error, nullptr);
        profile->realNameVerificationState = result->State;
        callback(error, profile);
    };
    RealNameVerificationService::RequestState(proxy->GetJUXSession()->GetAccesskey(), juxId,
                                              configuration.GameId, {this, answered});
}

}  // namespace JUX
