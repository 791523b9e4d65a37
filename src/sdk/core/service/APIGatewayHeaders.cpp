#include "sdk/core/service/APIGatewayHeaders.h"

#include <algorithm>

#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {
namespace {

/// The path as it is sent, without its query.
std::string PathOf(std::string_view url) {
    const std::size_t scheme = url.find("://");
    const std::size_t begin = url.find('/', scheme == url.npos ? 0 : scheme + 3);
    if (begin == url.npos) return "/";
    url.remove_prefix(begin);
    return std::string(url.substr(0, url.find_first_of("?#")));
}

}  // namespace

HTTPHeaders APIGatewayDefaultHeadersBuilder::Build(const HTTPRequest& request) const {
    HTTPHeaders headers;
    if (request.body && !request.body->content.empty())
        headers.Set("Digest", "SHA-256=" + Crypto::ToBase64(Crypto::Sha256(request.body->content)));
    headers.Set("JUX-UDID", _udid);
    headers.Set("JUX-UIID", UIIDFactory::GetUIID());
    headers.Set("JUX-GameID", _gameId);
    headers.Set("Authorization", GenerateAuthorization(headers, request));
    return headers;
}

std::string APIGatewayDefaultHeadersBuilder::GenerateAuthorization(const HTTPHeaders& headers,
                                                                   const HTTPRequest& request) {
    constexpr const char* tag = "APIGatewayDefaultHeadersBuilder";
    if (request.url.empty()) {
        UniformLogger::Error(tag, "Generate authorization error,url is null.");
        return {};
    }
    UniformLogger::Info(tag, "generateAuthorization path:" + PathOf(request.UrlForLogs()));
    std::string names = "request-line";
    std::string text = request.method + ' ' + PathOf(request.url) + " HTTP/1.1";
    for (const auto& [name, value] : headers) {
        if (value.empty()) continue;
        names = name + ' ' + names;
        text = name + ": " + value + '\n' + text;
    }
    const std::string signature = Crypto::ToBase64(Crypto::HmacSha1(Deployment::Text("gateway.key"), text));
    return "hmac username=\"" + Deployment::Text("gateway.token") +
           "\", algorithm=\"hmac-sha1\", headers=\"" + names + "\", signature=\"" + signature + '"';
}

HTTPHeaders ServiceDefaultCommonHeadsBuilder::Build(const std::string& resource,
                                                    const Parameters& parameters) const {
    HTTPHeaders heads{{"JUX-GameId", gameId},
                      {"JUX-NonceStr", std::to_string(DateTimeHelper::GetNowTimeStamp())},
                      {"JUX-UDID", udid},
                      {"JUX-UIID", UIIDFactory::GetUIID()}};
    Parameters signedData;
    signedData.AddAll(heads);
    if (!resource.empty()) signedData.Set("Resource", resource);
    signedData.AddAll(parameters);
    for (const auto& [name, value] : parameters)
        UniformLogger::Info("DefaultCommonHeads", name);
    heads.Set("JUX-Sign", MD5Helper::GetMd5String(TextToSign(signedData) + secretKey));
    heads.Set("JUX-Ver", apiVersion);
    return heads;
}

SignHeadersBuilder::SignHeadersBuilder(ServiceDefaultCommonHeadsBuilder commonHeadsBuilder,
                                       GetResourceFromPath getResource)
    : APIGatewayDefaultHeadersBuilder(commonHeadsBuilder.gameId, commonHeadsBuilder.udid),
      _commonHeadsBuilder(std::move(commonHeadsBuilder)),
      _getResource(getResource) {}

HTTPHeaders SignHeadersBuilder::Build(const HTTPRequest& request) const {
    HTTPHeaders headers = APIGatewayDefaultHeadersBuilder::Build(request);
    headers.Remove("JUX-GameID");  // "JUX-GameId" says the same
    for (const auto& [name, value] : request.parameters)
        UniformLogger::Info("JUXSignHeadersBuilder", name);
    headers.AddAll(_commonHeadsBuilder.Build(_getResource(PathOf(request.url)), request.parameters));
    return headers;
}

std::string Without(std::string text, std::string_view part) {
    for (std::size_t place; (place = text.find(part)) != text.npos;)
        text.erase(place, part.size());
    return text;
}

}  // namespace JUX
