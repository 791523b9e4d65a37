#pragma once

#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

/// There is an address also after an error: the page opens, but doesn't know the player.
using JUXURLBundleResultDelegate = Callback<void(const JUXError& error, const std::string& url)>;

/// The address of the maker's help desk, with what it wants to know of game and device.
class JUXURLBundle : public AbstractBaseModule {
public:
    JUXURLBundle();

    /// With a fresh token that signs the player in there.
    void ServiceURL(JUXURLBundleResultDelegate resultDelegate) const;
    std::string ServiceURL(const std::string& ssotoken) const;
    static std::string GetGameInfo();
    void Destroy() override {}

private:
    void HandleSSOTokenResult(const JUXError& error, const std::string& ssoToken,
                              const JUXURLBundleResultDelegate& resultDelegate) const;

    std::string domain;
};

}  // namespace JUX
