#pragma once

#include <optional>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXAppConf.h"

namespace JUX {

/// Asks the player for a rating in the store.
class JUXAppRating : public AbstractBaseModule {
public:
    explicit JUXAppRating(std::optional<JUXAppRatingStatus> status) : status(status) {}
    void Destroy() override {}

private:
    std::optional<JUXAppRatingStatus> status;
};

}  // namespace JUX
