/*
 * Makes the headers that identify and sign a request, with two separate signatures.
 * APIGatewayDefaultHeadersBuilder sets digest and ids and signs them with HMAC-SHA1 into
 * "Authorization". ServiceDefaultCommonHeadsBuilder signs its heads, a resource and the parameters
 * with MD5 and the secret key into "JUX-Sign". AbstractSignHeadersBuilder runs the first, then
 * adds the heads of the second, with a resource chosen by its subclass. The order of steps
 * matters, since a signature covers just what was set before it.
 */
#include "sdk/core/service/APIGatewayHeaders.h"

#include <utility>

#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {

APIGatewayDefaultHeadersBuilder::APIGatewayDefaultHeadersBuilder(std::string gameId, std::string udid)
    : APIGatewayDefaultHeadersBuilder(std::move(gameId), Deployment::Text("gateway.key"),
                                      Deployment::Text("gateway.token"), std::move(udid)) {}

APIGatewayDefaultHeadersBuilder::APIGatewayDefaultHeadersBuilder(std::string gameId, std::string secretKey,
                                                                 std::string secretToken, std::string udid)
    : _gameId(std::move(gameId)),
      _secretKey(std::move(secretKey)),
      _secretToken(std::move(secretToken)),
      _udid(std::move(udid)) {}

HTTPRequestHeaders APIGatewayDefaultHeadersBuilder::Build(const HTTPRequest& request) const {
    HTTPRequestHeaders headers;
    // A missing or empty body gets no digest, and then the signature doesn't name one either.
    if (const auto& body = request.GetBody(); body && body->Length() > 0)
        headers.Set("Digest", "SHA-256=" + Crypto::ToBase64(GetSha256Bytes(body->GetBytes())));
    headers.Set("JUX-UDID", _udid);
    headers.Set("JUX-UIID", UIIDFactory::GetUIID());
    headers.Set("JUX-GameID", _gameId);
    // Has to come last: the signature covers the headers set so far, and it is computed before
    // "Authorization" itself is set.
    headers.Set("Authorization", GenerateAuthorization(headers, request));
    return headers;
}

std::string APIGatewayDefaultHeadersBuilder::GenerateAuthorization(const HTTPRequestHeaders& headers,
                                                                   const HTTPRequest& request) const {
    constexpr const char* tag = "APIGatewayDefaultHeadersBuilder";
    // Build sets the empty result as the value of the header.
    if (request.GetURL().empty()) {
        UniformLogger::Error(tag, "Generate authorization error,url is null.");
        return {};
    }
    UniformLogger::Info(tag, "generateAuthorization path:" + GetPath(request.UrlForLogs()));
    std::string names = "request-line";
    std::string text = request.GetMethod() + ' ' + GetPath(request.GetURL()) + " HTTP/1.1";
    // Names and lines are put in front in the same step, so that both keep one order. Headers A=1
    // and B=2, met in this order, and a GET of /p give the names "B A request-line" and the lines
    // "B: 2", "A: 1", "GET /p HTTP/1.1".
    for (const auto& [name, value] : headers) {
        // Left out of both, so that the list names no header without a signed line.
        if (value.empty()) continue;
        names = name + ' ' + names;
        text = name + ": " + value + '\n' + text;
    }
    return "hmac username=\"" + _secretToken + "\", algorithm=\"hmac-sha1\", headers=\"" + names +
           "\", signature=\"" + GetHmacAlgorithmResult(text) + '"';
}

std::string APIGatewayDefaultHeadersBuilder::GetPath(std::string_view url) {
    const std::size_t scheme = url.find("://");
    const std::size_t begin = url.find('/', scheme == url.npos ? 0 : scheme + 3);
    if (begin == url.npos) return "/";
    url.remove_prefix(begin);
    return std::string(url.substr(0, url.find_first_of("?#")));
}

std::string APIGatewayDefaultHeadersBuilder::GetSha256Bytes(std::string_view bytes) {
    return Crypto::Sha256(bytes);
}

std::string APIGatewayDefaultHeadersBuilder::GetHmacAlgorithmResult(std::string_view text) const {
    return _secretKey.empty() ? "" : Crypto::ToBase64(Crypto::HmacSha1(_secretKey, text));
}

HTTPRequestHeaders ServiceDefaultCommonHeadsBuilder::Build(const std::string& resource,
                                                           const Parameters& querys,
                                                           const HTTPRequestHeaders& customHeaders) const {
    // The custom heads must be in place before AddSign, or they would go out unsigned.
    HTTPRequestHeaders heads = customHeaders;
    heads.Set("JUX-GameId", gameId);
    heads.Set("JUX-NonceStr", std::to_string(DateTimeHelper::GetNowTimeStamp()));
    heads.Set("JUX-UDID", udid);
    heads.Set("JUX-UIID", UIIDFactory::GetUIID());
    for (const auto& [name, value] : querys)
        UniformLogger::Info("DefaultCommonHeads", name);
    // The version is set after this step and so isn't signed; moving it up would change the
    // signature.
    AddSign(resource, heads, querys);
    heads.Set("JUX-Ver", apiVersion);
    return heads;
}

void ServiceDefaultCommonHeadsBuilder::AddSign(const std::string& resource, HTTPRequestHeaders& heads,
                                               const Parameters& querys) const {
    Parameters signDatas;
    signDatas.AddAll(heads);
    // Goes into the signed text but not into the heads. An empty resource leaves no entry at all.
    if (!resource.empty()) signDatas.Set("Resource", resource);
    signDatas.AddAll(querys);
    // The key is only the end of the hashed text; it isn't put into a head.
    heads.Set("JUX-Sign", MD5Helper::GetMd5String(TextToSign(signDatas) + secretKey));
}

// The base is initialised first and copies the ids, so moving the whole struct into the member
// afterwards does no harm.
AbstractSignHeadersBuilder::AbstractSignHeadersBuilder(ServiceDefaultCommonHeadsBuilder commonHeadsBuilder)
    : APIGatewayDefaultHeadersBuilder(commonHeadsBuilder.gameId, commonHeadsBuilder.udid),
      _commonHeadsBuilder(std::move(commonHeadsBuilder)) {}

HTTPRequestHeaders AbstractSignHeadersBuilder::Build(const HTTPRequest& request) const {
    HTTPRequestHeaders headers = APIGatewayDefaultHeadersBuilder::Build(request);
    // The authorization was already computed with this name. HTTP ignores case in header names and
    // both spellings carry the same id, so the signed value still goes out. Keep this before
    // AddHeaders, which brings the other spelling.
    headers.Remove("JUX-GameID");  // "JUX-GameId" says the same
    for (const auto& [name, value] : request.GetRawParameters())
        UniformLogger::Info("JUXSignHeadersBuilder", name);
    headers.AddHeaders(BuildHeaders(GetPath(request.GetURL()), request.GetRawParameters()));
    return headers;
}

HTTPRequestHeaders AbstractSignHeadersBuilder::BuildHeaders(const std::string& path,
                                                            const Parameters& parameters) const {
    return _commonHeadsBuilder.Build(GetResourceFromPath(path), parameters);
}

std::string Without(std::string text, std::string_view part) {
    // Searches from the start after each cut, so a part that forms by cutting goes too: "aabb"
    // without "ab" becomes "ab", then empty. The part must not be empty, as it would be found
    // forever.
    for (std::size_t place; (place = text.find(part)) != text.npos;)
        text.erase(place, part.size());
    return text;
}

}  // namespace JUX
