/*
 * Runs account operations of the SDK against a local account service and turns each into one
 * string that a test can compare. Wait begins an operation, runs frames until its answer comes and
 * returns the notifications and the error code gathered in told. Start and LogIn are built on it
 * and differ in the login call they make. The base fixture must have configured the SDK first,
 * because login is built from that configuration.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/system/Files.h"
#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/SdkTest.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/JUXNotificationCenter.h"
#include "sdk/core/service/ServiceURLBuilder.h"
#include "sdk/modules/account/JUXAccountManagementGuideline.h"
#include "services/AccountService.h"

namespace JUX {

/// A configuration that says nothing about hosts.
struct NoRules : JUXNotificationObject {
    std::string GetTextData() const override { return "{}"; }
};

/// A new device and the account service, over real HTTP.
class AccountTest : public SdkTest {
protected:
    AccountTest() {
        // The base constructor has emptied this address, so it can be set only from here on.
        Deployment::SetLocalService(service.HostAndPort());
        ServiceURLBuilderManager::SharedInstance().OnNotification(
            {"APPCONF_DID_LOADED",
             std::shared_ptr<const JUXNotificationObject>(std::make_shared<NoRules>())});
        for (int slot = 0; slot < 5; ++slot)
            Files::Delete("VITAL" + std::to_string(slot));
        // A fresh random id makes the device unknown to the service, and the loop above has
        // removed the VITAL files of earlier tests.
        UDIDManager::SharedInstance().SetUDID("device-" + Crypto::RandomUuid());
        for (const char* name :
             {"LOGINED", "SESSION_EXPIRED", "SESSION_INVALIDED", "ACCOUNT_NOT_ALLOW_OPERATION"})
            JUXNotificationCenter::SharedInstance().AddObserver(
                name,
                {this, [this](const JUXNotification& notification) { told += notification.name + " "; }});
    }
    ~AccountTest() override { JUXAccountManagementGuideline::SharedInstance()->Destroy(); }

    static const JUXConfiguration& Configuration() {
        return JUXConfigurationManager::SharedInstance().GetConfiguration();
    }

    /// Begins an operation and waits for its answer. What was told and the error's readable code come back,
    /// in the order of their coming.
    template <class Begin>
    std::string Wait(Begin begin) {
        told.clear();
        bool answered = false;
        const auto answer = [&](const JUXError& error) {
            told += error.GetReadableUniqueCode();
            answered = true;
        };
        begin(answer);
        FramesUntil([&] { return answered; });
        return told;
    }

    /// What a new run of the program does, with what the last one stored.
    std::string Start() {
        // Writing and loading again drops what lives only in memory, and the new login object then
        // has to work from the stored settings.
        Settings::Write();
        Settings::Load();
        login.emplace(Configuration());
        return Wait([&](auto answer) {
            login->Start({this, [=, this](const JUXError& error, const SessionPointer& given) {
                              // Set before the answer, so session is valid for the caller as soon
                              // as Wait returns.
                              session = given;
                              answer(error);
                          }});
        });
    }
    // The session that comes with the answer is not kept: the member session still holds what
    // Start was given, while CurrentId asks the SDK.
    std::string LogIn(JUXLoginType platform, bool create = true) {
        const JUXThirdPartyAuthorizationProfile profile(platform, "platform-secret");
        return Wait([&](auto answer) {
            const JUXLoginDelegate done(this,
                                        [=](const JUXError& error, const SessionPointer&) { answer(error); });
            if (create)
                login->CreateAndLoginWithThirdPartyAuthorization(profile, done);
            else
                login->LoginWithThirdPartyAccount(profile, done);
        });
    }
    static std::string CurrentId() { return JUXSession::CurrentSession()->GetJUXId(); }

    // Declared before login, so it is destroyed after it.
    AccountService service;
    std::optional<JUXLogin> login{Configuration()};
    SessionPointer session;
    std::string told;
};

}  // namespace JUX
