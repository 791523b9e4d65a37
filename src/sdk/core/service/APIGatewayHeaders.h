#pragma once

#include <string>
#include <string_view>

#include "sdk/core/http/HTTPRequest.h"

namespace JUX {

/// Makes headers for a request each time when it goes out.
class APIGatewayHeadersBuilder {
public:
    virtual ~APIGatewayHeadersBuilder() = default;
    virtual HTTPRequestHeaders Build(const HTTPRequest& request) const = 0;
};

/// The headers by which the services know a request as the SDK's: ids, digest of the form, signature.
class APIGatewayDefaultHeadersBuilder : public APIGatewayHeadersBuilder {
public:
    /// Signs with the gateway's key and token of the deployment settings.
    APIGatewayDefaultHeadersBuilder(std::string gameId, std::string udid);
    APIGatewayDefaultHeadersBuilder(std::string gameId, std::string secretKey, std::string secretToken,
                                    std::string udid);

    HTTPRequestHeaders Build(const HTTPRequest& request) const override;
    const std::string& GetGameId() const { return _gameId; }

    /// Signs the headers, the last first, and the request line with the gateway key.
    std::string GenerateAuthorization(const HTTPRequestHeaders& headers, const HTTPRequest& request) const;

protected:
    /// The path of the address as it is sent, without its query.
    static std::string GetPath(std::string_view url);

private:
    static std::string GetSha256Bytes(std::string_view bytes);
    std::string GetHmacAlgorithmResult(std::string_view text) const;

    std::string _gameId;
    std::string _secretKey;
    std::string _secretToken;
    std::string _udid;
};

/// The heads that are signed with the game's secret key: "JUX-GameId", "JUX-NonceStr", "JUX-UDID",
/// "JUX-UIID", "JUX-Sign" and "JUX-Ver".
struct ServiceDefaultCommonHeadsBuilder {
    /// `resource` is the part of the path that is signed; it isn't sent. The custom headers are signed as
    /// well.
    HTTPRequestHeaders Build(const std::string& resource, const Parameters& querys,
                             const HTTPRequestHeaders& customHeaders = {}) const;

    std::string gameId;
    std::string secretKey;
    std::string apiVersion;
    std::string udid;

private:
    void AddSign(const std::string& resource, HTTPRequestHeaders& heads, const Parameters& querys) const;
};

/// Adds the common heads to the gateway's.
class AbstractSignHeadersBuilder : public APIGatewayDefaultHeadersBuilder {
public:
    explicit AbstractSignHeadersBuilder(ServiceDefaultCommonHeadsBuilder commonHeadsBuilder);
    HTTPRequestHeaders Build(const HTTPRequest& request) const final;

private:
    HTTPRequestHeaders BuildHeaders(const std::string& path, const Parameters& parameters) const;
    /// What is signed of a path.
    virtual std::string GetResourceFromPath(const std::string& path) const = 0;

    ServiceDefaultCommonHeadsBuilder _commonHeadsBuilder;
};

/// The text without a part, wherever it stands.
std::string Without(std::string text, std::string_view part);

}  // namespace JUX
