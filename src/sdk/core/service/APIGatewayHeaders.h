#pragma once

#include <string>
#include <string_view>

#include "sdk/core/http/HTTPRequest.h"

namespace JUX {

/// The headers by which the services know a request as the SDK's: ids, digest of the form, signature.
class APIGatewayDefaultHeadersBuilder {
public:
    APIGatewayDefaultHeadersBuilder(std::string gameId, std::string udid)
        : _gameId(std::move(gameId)), _udid(std::move(udid)) {}
    virtual ~APIGatewayDefaultHeadersBuilder() = default;

    virtual HTTPHeaders Build(const HTTPRequest& request) const;

    /// Signs the headers, the last first, and the request line with the gateway key.
    static std::string GenerateAuthorization(const HTTPHeaders& headers, const HTTPRequest& request);

private:
    std::string _gameId;
    std::string _udid;
};
using APIGatewayHeadersBuilder = APIGatewayDefaultHeadersBuilder;

/// The heads that are signed with the game's secret key: "JUX-GameId", "JUX-NonceStr", "JUX-UDID",
/// "JUX-UIID", "JUX-Sign" and "JUX-Ver".
struct ServiceDefaultCommonHeadsBuilder {
    /// `resource` is the part of the path that is signed; it isn't sent.
    HTTPHeaders Build(const std::string& resource, const Parameters& parameters) const;

    std::string gameId;
    std::string secretKey;
    std::string apiVersion;
    std::string udid;
};

/// Adds the common heads to the gateway's.
class SignHeadersBuilder : public APIGatewayDefaultHeadersBuilder {
public:
    /// What is signed of a path.
    using GetResourceFromPath = std::string (*)(std::string path);

    SignHeadersBuilder(ServiceDefaultCommonHeadsBuilder commonHeadsBuilder, GetResourceFromPath getResource);
    HTTPHeaders Build(const HTTPRequest& request) const override;

private:
    ServiceDefaultCommonHeadsBuilder _commonHeadsBuilder;
    GetResourceFromPath _getResource;
};

/// The text without a part, wherever it stands.
std::string Without(std::string text, std::string_view part);

}  // namespace JUX
