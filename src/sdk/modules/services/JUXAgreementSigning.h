#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

struct JUXAgreement {
    /// What is sent back when the player agrees.
    Json ToJObject() const;

    std::int32_t ID = 0;
    std::string Title;
    std::int32_t Type = 0;  // 1 terms of service, 2 privacy policy, 3 terms of subscription
    std::optional<std::string> Version;
    std::string URL;
    std::string LocalizedName;
    std::int32_t InnerVersion = 0;
};

/// Those that hold for the game.
struct JUXAssignedAgreements {
    std::vector<JUXAgreement> Agreements;
};
/// There are none on failure.
using JUXAssignedAgreementsRequestDelegate =
    Callback<void(const JUXError& error, const JUXAssignedAgreements& result)>;

/// What the player is asked to sign, with the words to ask. Missing words are empty.
struct JUXAgreementSigningFile {
    const std::vector<JUXAgreement>& GetAgreements() const { return agreements; }
    void SetAgreements(std::vector<JUXAgreement> list) { agreements = std::move(list); }

    std::string LocalizedTitle;
    std::string LocalizedCaption;
    std::string LocalizedActionSign;
    std::vector<JUXAgreement> agreements;
};

enum class JUXAgreementSigningStatusValue : std::int32_t {
    Signed = 1,  // the service knows: there is a file to sign, or nothing
    ShouldRenew,
    ShouldRenewButPostponed,  // it wasn't asked: the configuration wants another way
    NotNeedRequest            // it wasn't asked: it has been within a day
};

struct JUXAgreementSigningStatus {
    void SetAgreementSigningFile(std::shared_ptr<JUXAgreementSigningFile> file);
    /// None when there is nothing to sign. With an order, the agreements of its first type come first, and so
    /// on, then all others.
    std::shared_ptr<JUXAgreementSigningFile> PrepareFileToBeSigned(
        const std::vector<std::int32_t>& agreementOrderInType = {}) const;

    JUXAgreementSigningStatusValue Value = JUXAgreementSigningStatusValue::ShouldRenew;
    std::shared_ptr<JUXAgreementSigningFile> agreementSigningFile;
};
/// The status is none on failure.
using JUXStatusRequestDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAgreementSigningStatus>& status)>;
using JUXSigningDelegate = Callback<void(const JUXError& error)>;

/// Asks whether there is something to sign, in the way that the remote configuration wants, "asap" or
/// "kindly", and once a day at most. The answer comes in a later frame.
class JUXAgreementSigningController {
public:
    JUXAgreementSigningController(const AbstractBaseModule& module, std::string informType)
        : _module(module), _informType(std::move(informType)) {}

    void InformAsap(JUXStatusRequestDelegate delegate) const { Inform("asap", delegate); }
    void InformKindly(JUXStatusRequestDelegate delegate) const { Inform("kindly", delegate); }
    const std::string& InformType() const { return _informType; }
    bool IsMatch(std::string_view inform) const { return inform == _informType; }
    /// In whatever way.
    void RequestStatus(JUXStatusRequestDelegate delegate) const;

private:
    void Inform(std::string_view way, const JUXStatusRequestDelegate& delegate) const;
    void Tell(JUXAgreementSigningStatusValue value, const JUXStatusRequestDelegate& delegate) const;

    const AbstractBaseModule& _module;
    std::string _informType;
};

/// The maker's terms: whether the player must agree to new ones, their consent, and the list for the
/// settings.
class JUXAgreementSigning : public AbstractBaseModule {
public:
    /// "asap" for an empty type.
    explicit JUXAgreementSigning(const std::string& informType)
        : controller(*this, informType.empty() ? "asap" : informType) {}

    const std::string& InformType() const { return controller.InformType(); }
    const JUXAgreementSigningController& Signing() const { return controller; }
    /// The player agrees to all of it. Without a file nothing happens.
    void Sign(const std::shared_ptr<const JUXAgreementSigningFile>& file,
              JUXSigningDelegate signingDelegate) const;
    /// Once they are known the delegate is told within the call.
    void RequestAssignedAgreements(JUXAssignedAgreementsRequestDelegate delegate);
    /// Where the time of the player's last signature is stored.
    static std::string LastSigningTimestampKey();
    void Destroy() override {}

private:
    std::map<std::string, JUXAssignedAgreements> assignedAgreementsMap;  // by the game's id
    JUXAgreementSigningController controller;
};

}  // namespace JUX
