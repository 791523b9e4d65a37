/*
 * Checks that a game event reaches the attribution and analytics receivers once each, with the
 * account added on request. A log handler collects their lines, and the order of the list is the
 * order of sending.
 */
#include <gmock/gmock.h>

#include "account/InitFlowHelper.h"
#include "engine/core/Log.h"

namespace {

/// Another start of the SDK makes nobody hear it twice.
TEST(Tracking, AddsTheAccountOnlyWhenItIsWanted) {
    std::vector<std::string> told;
    const Log::Handler before = Log::SetHandler([&](Log::Level, std::string_view text, const Object*) {
        if (text.starts_with("attribution: e") || text.starts_with("analytics: e")) told.emplace_back(text);
    });
    auto& game = InitFlowHelper::SharedInstance();
    // If the second start registered the receivers again, each line below would appear twice.
    for (int start = 0; start < 2; ++start)
        game.ShouldInitialize();
    // With true, userid is added unless the event already has it; with false, the parameters stay
    // as they are.
    game.OnGameTrack("event", {{"PID", "7"}}, true);
    game.OnGameTrack("event", {{"userid", "7"}}, true);
    game.OnGameTrack("event", {}, false);
    Log::SetHandler(before);
    EXPECT_THAT(told,
                testing::ElementsAre("attribution: event (PID, userid)", "analytics: event (PID, userid)",
                                     "attribution: event (userid)", "analytics: event (userid)",
                                     "attribution: event ()", "analytics: event ()"));
}

}  // namespace
