#pragma once

#include <optional>
#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"

namespace JUX {

/// The store that the game came from.
struct JUXDistributorAppStore {
    /// Its page opens when the player agrees. Nothing tells how that went.
    void OpenStoreWithConfirmation() const;

    std::string Name;
    std::string BundleId;
    std::string WebURL;
};
/// There is none on failure.
using JUXGetDistributorAppStoreResultDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXDistributorAppStore>& store)>;
using JUXAppRatingResultDelegate = Callback<void(const JUXError& error)>;

/// The game asks for the review by itself.
struct JUXStarndardAppRating {
    JUXDistributorAppStore distributorAppStore;
};

/// Leads the player to the store's page.
struct JUXMinimizedAppRating {
    void GoRating(JUXAppRatingResultDelegate done) const;

    JUXDistributorAppStore distributorAppStore;
};

/// Told how the player may be asked, by one call for each request.
struct AppRatingRequestReviewListener {
    void OnStarndardModeEnabled(const JUXStarndardAppRating& rating) const { onStarndardModeEnabled(rating); }
    void OnMinimizedModeEnabled(const JUXMinimizedAppRating& rating) const { onMinimizedModeEnabled(rating); }
    void OnDisabled(const std::optional<JUXAppRatingStatus>& status) const { onDisabled(status); }
    void OnError(const JUXError& error) const { onError(error); }

    Callback<void(const JUXStarndardAppRating& rating)> onStarndardModeEnabled;
    Callback<void(const JUXMinimizedAppRating& rating)> onMinimizedModeEnabled;
    Callback<void(const std::optional<JUXAppRatingStatus>& status)> onDisabled;
    Callback<void(const JUXError& error)> onError;
};

/// Whether and how the player is asked for a rating in the store: the remote configuration decides.
class JUXAppRating : public AbstractBaseModule {
public:
    explicit JUXAppRating(std::optional<JUXAppRatingStatus> status) : appRatingStatus(status) {}

    void RequestReview(const AppRatingRequestReviewListener& listener) const;
    void GetDefaultDistributorAppStore(JUXGetDistributorAppStoreResultDelegate done) const {
        GetDistributorAppStore("", std::move(done));
    }
    /// That of a distributor.
    void GetDistributorAppStore(const std::string& distributorName,
                                JUXGetDistributorAppStoreResultDelegate done) const;
    void Destroy() override {}

private:
    std::optional<JUXAppRatingStatus> appRatingStatus;
};

}  // namespace JUX
