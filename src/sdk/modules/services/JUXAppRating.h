#pragma once

#include <optional>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"

namespace JUX {

/// Leads the player to the store's page.
struct JUXMinimizedAppRating {
    void GoRating(Callback<void(const JUXError& error)> done) const { done(JUXError::NoneError()); }
};

/// Told how the player may be asked, by one call for each request.
struct AppRatingRequestReviewListener {
    Callback<void()> onStarndardModeEnabled;
    Callback<void(const JUXMinimizedAppRating& rating)> onMinimizedModeEnabled;
    Callback<void(const std::optional<JUXAppRatingStatus>& status)> onDisabled;
    Callback<void(const JUXError& error)> onError;
};

/// Asks the player for a rating in the store.
class JUXAppRating : public AbstractBaseModule {
public:
    explicit JUXAppRating(std::optional<JUXAppRatingStatus> status) : status(status) {}
    void RequestReview(const AppRatingRequestReviewListener& listener) const { listener.onDisabled(status); }
    void Destroy() override {}

private:
    std::optional<JUXAppRatingStatus> status;
};

}  // namespace JUX
