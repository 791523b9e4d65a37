#include "sdk/modules/services/JUXAgreementSigning.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"

namespace JUX {
namespace {

constexpr int unreadable = 5001;

/// The maker's service for agreements.
class AgreementSigningService : SimpleServiceClient {
public:
    AgreementSigningService()
        : SimpleServiceClient(JUXConfigurationManager::SharedInstance().GetConfiguration(),
                              AgreementSigningServiceURLMatcher().URL() + "/api/", "1.1",
                              UDIDManager::SharedInstance().GetUDID()) {}

    void RequestAssignedAgreementsForSetting(JUXServiceClientResponseListener listener) const {
        Get("index/policies", {}, nullptr, std::move(listener));
    }
};

JUXError FailureOf(const JUXServiceClientResponse& answer) {
    if (answer.failCode == 0) return JUXError::Instantiated("320304", "10", answer.businessErrorCode);
    const auto code = [&] {
        switch (answer.failCode) {
            case 3000:
            case 4000:
                return "320302";
            case 5000:
            case unreadable:
            case 6000:
                return "320303";
            default:
                return "320301";
        }
    };
    return JUXError::Instantiated(code(), "20", answer.failCode);
}

JUXAssignedAgreements ReadAgreements(const Json& answer) {
    JUXAssignedAgreements read;
    for (const Json& one : answer.at("data"))
        read.Agreements.push_back({.Type = static_cast<std::int32_t>(JsonInt(one.at("type"))),
                                   .LocalizedName = one.at("typeLabel").get<std::string>(),
                                   .URL = one.at("url").get<std::string>()});
    return read;
}

}  // namespace

void JUXAgreementSigning::RequestAssignedAgreements(JUXAssignedAgreementsRequestDelegate delegate) {
    const std::string gameId = JUXConfigurationManager::SharedInstance().GetConfiguration().GameId;
    const auto known = assignedAgreementsMap.find(gameId);
    if (known != assignedAgreementsMap.end()) return delegate(JUXError::NoneError(), known->second);
    AgreementSigningService().RequestAssignedAgreementsForSetting(
        {this, [=, this](const JUXServiceClientResponse& answer) {
             if (!answer.IsSuccess()) return delegate(FailureOf(answer), {});
             JUXAssignedAgreements read;
             try {
                 read = ReadAgreements(*answer.response);
             } catch (const std::exception& error) {
                 UniformLogger::Exception("JUXServiceClient", "", error);
                 return delegate(JUXError::Instantiated("320303", "20", unreadable), {});
             }
             if (!read.Agreements.empty()) assignedAgreementsMap[gameId] = read;
             delegate(JUXError::NoneError(), read);
         }});
}

}  // namespace JUX
