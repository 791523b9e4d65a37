/*
 * Finds out which store distributes the game and offers the player a rating there. RequestReview
 * looks at the mode first: when rating is disabled it answers at once, otherwise it fetches the
 * store and hands the listener an object for the standard or the minimized way.
 * GetDistributorAppStore does the asking and reads the store from the JSON; opening it is left to
 * a Java class.
 */
#include "sdk/modules/services/JUXAppRating.h"

#include "android/Java.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

// There is no default branch, so a compiler can warn when a new language lacks its case. Until it
// has one, it is sent as "Unknown".
const char* NameOf(Device::Language language) {
    switch (language) {
        case Device::Language::Chinese:
            return "Chinese";
        case Device::Language::English:
            return "English";
        case Device::Language::ChineseSimplified:
            return "ChineseSimplified";
        case Device::Language::ChineseTraditional:
            return "ChineseTraditional";
        case Device::Language::Unknown:
            break;
    }
    return "Unknown";
}

/// Knows which store distributes which game.
class AppRatingService : SimpleServiceClient {
public:
    void RequestDistributorAppStore(const std::string& gameId, const std::string& distributorName,
                                    JUXServiceClientResponseListener listener) const {
        std::string path;
        // The distributor counts only together with a game: "g1" and "s2" give "/g1/s2", "g1"
        // alone gives "/g1", and "s2" alone gives an empty path. Each part brings its slash, as
        // the base URL ends without one.
        if (!gameId.empty()) path += '/' + gameId;
        if (!gameId.empty() && !distributorName.empty()) path += '/' + distributorName;
        // Adds the language to the usual headers. It is read when the headers are made, not when
        // this function object is.
        const auto headers = [ids = DefaultRequestHeaders()] {
            HTTPRequestHeaders all = ids();
            all.Set("Accept-Language", NameOf(Device::SystemLanguage()));
            return all;
        };
        Get(path, {}, headers, std::move(listener));
    }

private:
    std::string BaseURL() const override { return AppRatingServiceURLMatcher().URL() + "/appdist"; }
    std::string APIVersion() const override { return "1.0"; }
};

}  // namespace

void JUXDistributorAppStore::OpenStoreWithConfirmation() const {
    // The Java class and its method are found by name at run time, and the arguments must keep the
    // order of its constructor. A rename on one side only shows when this runs.
    Java::New("com.jux.sdk.apprating.DistributorAppStore", Name, BundleId, WebURL)
        ->Call("openStoreWithConfirmation");
}

void JUXMinimizedAppRating::GoRating(JUXAppRatingResultDelegate done) const {
    distributorAppStore.OpenStoreWithConfirmation();
    // Nothing is read back from Java, so this says that the store was called for, not that the
    // player has rated.
    done(JUXError::NoneError());
}

void JUXAppRating::RequestReview(const AppRatingRequestReviewListener& listener) const {
    const JUXAppRatingMode mode = appRatingStatus.value_or(JUXAppRatingStatus()).GetMode();
    // The listener gets the status as it is, which may be none; the default one above serves only
    // to find the mode.
    if (mode == JUXAppRatingMode::Disable) return listener.OnDisabled(appRatingStatus);
    const auto answered = [=](const JUXError& error, const std::optional<JUXDistributorAppStore>& store) {
        if (error.IsOccurred() || !store) return listener.OnError(error);
        // The mode is the one from the time of the call, even if the status changes before the
        // store is known. Whatever is neither Disable nor Standard goes the minimized way.
        if (mode == JUXAppRatingMode::Standard) return listener.OnStarndardModeEnabled({*store});
        listener.OnMinimizedModeEnabled({*store});
    };
    GetDefaultDistributorAppStore({this, answered});
}

void JUXAppRating::GetDistributorAppStore(const std::string& distributorName,
                                          JUXGetDistributorAppStoreResultDelegate done) const {
    const auto answered = [=](const JUXServiceClientResponse& answer) {
        if (!answer.IsSuccess()) return done(FailureOf(answer, "3301"), std::nullopt);
        std::optional<JUXDistributorAppStore> read;
        try {
            const Json& store = answer.response->at("data").at("store");
            // All three are required. If one is missing, at throws before anything is assigned, so
            // there is no half-filled store and the delegate gets the error with none.
            read = {.Name = JsonText(store.at("name")),
                    .BundleId = JsonText(store.at("bundle_id")),
                    .WebURL = JsonText(store.at("web_url"))};
        } catch (const std::exception& error) {
            UniformLogger::Exception("JUXServiceClient", "", error);
        }
        done(read ? JUXError::NoneError() : JUXError::Instantiated("330102", "20"), read);
    };
    AppRatingService().RequestDistributorAppStore(configuration.GameId, distributorName, {this, answered});
}

}  // namespace JUX
