#pragma once

#include <string>
#include <string_view>

#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

enum class CDNType { Static, Dynamic, SND };

/// Who asks for an address.
struct ServiceURLMatcherContext {
    IDC DataCenter = IDC::SND;
    IDC RegionalDataCenter = IDC::SND;
    JUX::Family Family = JUX::Family::JUX;
    CDNType CDN = CDNType::Static;
    std::string gameId;
};

/// The address of one service: a host of the deployment settings under a root domain.
class ServiceURLMatcher {
public:
    /// `host` and `domain` name entries of the settings.
    ServiceURLMatcher(std::string_view host, std::string_view domain = "main")
        : _host(host), _domain(domain) {}

    /// Without a slash at its end.
    std::string URL() const { return FamilyBasedURLWithTemplate(HostTemplate()); }
    std::string URLWithURI(std::string_view uri) const { return URL() + std::string(uri); }
    std::string FamilyRootDomain() const;
    std::string FamilyBasedURLWithTemplate(std::string text) const;

private:
    std::string HostTemplate() const;

    std::string _host;
    std::string _domain;
};

// One for each service.
ServiceURLMatcher AppConfServiceURLMatcher(const ServiceURLMatcherContext& context);
inline ServiceURLMatcher AppRatingServiceURLMatcher() {
    return {"configuration"};
}
inline ServiceURLMatcher InGameReportingServiceURLMatcher() {
    return {"reporting"};
}
inline ServiceURLMatcher ReportInfoServiceURLMatcher() {
    return {"report_info"};
}
inline ServiceURLMatcher AgreementSigningServiceURLMatcher() {
    return {"policies"};
}
inline ServiceURLMatcher RealNameVerificationServiceURLMatcher() {
    return {"verification", "mainland_china"};
}
inline ServiceURLMatcher TranslationServiceURLMatcher() {
    return {"translation"};
}
/// The help desk's pages.
ServiceURLMatcher HelpServiceURLMatcher(IDC dataCenter, Family family);

}  // namespace JUX
