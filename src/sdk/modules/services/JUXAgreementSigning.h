#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/time/Arrivals.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

struct JUXAgreement {
    std::int32_t Type = 0;  // 1 terms of service, 2 privacy policy, 3 terms of subscription
    std::string LocalizedName;
    std::string URL;
};

/// Those that hold for the game.
struct JUXAssignedAgreements {
    std::vector<JUXAgreement> Agreements;
};
/// There are none on failure.
using JUXAssignedAgreementsRequestDelegate =
    Callback<void(const JUXError& error, const JUXAssignedAgreements& result)>;

/// What the player is asked to sign.
struct JUXAgreementSigningFile {
    std::vector<JUXAgreement> agreements;
};

struct JUXAgreementSigningStatus {
    /// None when there is nothing to sign.
    std::shared_ptr<JUXAgreementSigningFile> PrepareFileToBeSigned(const std::vector<int>& = {}) const {
        return agreementSigningFile;
    }
    std::shared_ptr<JUXAgreementSigningFile> agreementSigningFile;
};
/// The status is none when nothing was asked, and on failure.
using JUXStatusRequestDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAgreementSigningStatus>& status)>;

struct JUXAgreementSigningController {
    void InformAsap(JUXStatusRequestDelegate done) const {
        Arrivals::Post([=] { done(JUXError::NoneError(), JUXAgreementSigningStatus()); });
    }
    void InformKindly(JUXStatusRequestDelegate done) const { InformAsap(done); }
};

/// Asks whether the player must agree to new terms.
class JUXAgreementSigning : public AbstractBaseModule {
public:
    void SetInformType(std::string type) { informType = std::move(type); }
    JUXAgreementSigningController& Signing() { return controller; }
    /// For the settings. Once they are known the delegate is told within the call.
    void RequestAssignedAgreements(JUXAssignedAgreementsRequestDelegate delegate);
    void Destroy() override {}

private:
    std::string informType;
    std::map<std::string, JUXAssignedAgreements> assignedAgreementsMap;  // by the game's id
    JUXAgreementSigningController controller;
};

}  // namespace JUX
