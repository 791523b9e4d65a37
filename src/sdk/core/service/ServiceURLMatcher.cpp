#include "sdk/core/service/ServiceURLMatcher.h"

#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {

std::string ServiceURLMatcher::FamilyRootDomain() const {
    return Deployment::Text("domains." + _domain);
}

std::string ServiceURLMatcher::FamilyBasedURLWithTemplate(std::string text) const {
    constexpr std::string_view mark = "{0}";
    const std::size_t place = text.find(mark);
    return place == text.npos ? text : text.replace(place, mark.size(), FamilyRootDomain());
}

std::string ServiceURLMatcher::HostTemplate() const {
    return Deployment::Text("hosts." + _host);
}

ServiceURLMatcher AppConfServiceURLMatcher(const ServiceURLMatcherContext& context) {
    switch (context.CDN) {
        case CDNType::Dynamic:
            return {"configuration_standby"};
        case CDNType::SND:
            return {"configuration_second"};
        default:
            return {"configuration"};
    }
}

ServiceURLMatcher HelpServiceURLMatcher(IDC dataCenter, Family family) {
    switch (dataCenter) {
        case IDC::TW:
            return {family == Family::Solvane ? "help_second_family" : "help_tw"};
        case IDC::SG:
            return {"help_sg"};
        case IDC::EU:
            return {"help_eu"};
        default:
            return {"help"};
    }
}

}  // namespace JUX
