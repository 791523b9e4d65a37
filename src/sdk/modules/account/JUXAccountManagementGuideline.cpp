#include "sdk/modules/account/JUXAccountManagementGuideline.h"

#include <functional>

#include <fmt/core.h>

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

/// False, and nothing changed, when one of them can't be read.
bool ReadBindings(JUXUserProfile& profile, const std::vector<std::string>& bindings) {
    try {
        std::vector<JUXUserBindingProfile> read;
        for (const std::string& binding : bindings)
            read.push_back(JUXUserBindingProfile::Read(ParseJson(binding)));
        profile.SetBindingProfiles(std::move(read));
        return true;
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
        return false;
    }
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
    const SessionPointer session = proxy->GetJUXSession();
    UniformLogger::Info(tag,
                        session ? "JUXSession.currentSession != null" : "JUXSession.currentSession == null");
    if (!session) return callback(JUXError::Instantiated("111505", "10", 5001), nullptr);
    if (userProfile && userProfile->bindingProfiles)
        return RequestRealNameVerification(userProfile, *session, callback);
    userProfile = std::make_shared<JUXUserProfile>();
    userProfile->SetJUXId(session->GetJUXId());
    userProfile->SetLoginType(session->GetLoginType());

    // The answer belongs to this profile, also when another account has signed in since.
    const auto answered = [=, this, profile = userProfile](const JUXError& error,
                                                           const std::vector<std::string>& bindings) {
        if (error.IsOccurred()) return callback(error, nullptr);
        if (!ReadBindings(*profile, bindings))
            return callback(JUXError::Instantiated("111505", "10", 5001), nullptr);
        if (bindings.empty()) return callback(error, profile);
        RequestRealNameVerification(profile, *session, callback);
    };
    UniformLogger::Info(tag, fmt::format("requestBindingProfileAndRealNameVerification proxy:{}",
                                         std::hash<const void*>()(proxy.get())));
    session->RequestBindingProfile(JoinNames(proxy->GetSupportedLoginTypes()), {this, answered});
}

void JUXAccountManagementGuideline::RequestRealNameVerification(const Profile& profile,
                                                                const JUXSession& session,
                                                                const JUXLoadUserProfileDelegate& callback) {
    if (!configuration.InMainlandChina) return callback(JUXError::NoneError(), profile);
    const auto answered = [=](const JUXError& error,
                              const std::optional<JUXRealNameVerificationResult>& result) {
        if (error.IsOccurred() || !result) return callback(error, nullptr);
        profile->SetRealNameVerificationState(result->State);
        callback(error, profile);
    };
    realNameVerification.RequestState(session.GetAccesskey(), session.GetJUXId(), configuration.GameId,
                                      {this, answered});
}

}  // namespace JUX
