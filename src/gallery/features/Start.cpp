/*
 * Registers gallery entries for the overlay that is seen before the game and for the loading
 * screen. Show is the common path: it removes the old overlay, loads a new one and, once that is
 * there, lets the given function put its question on it. The overlay is reached through its single
 * instance, so there must not be two at a time. The loading screen stands apart and is closed by a
 * timer.
 */
#include <ctime>

#include "account/overlay/UIHintLoading.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Timers.h"
#include "gallery/Gallery.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"

// What the player meets before the game: the overlay of the start and its questions.

namespace {

void Close() {
    // There may be no overlay yet, and then nothing happens.
    if (UIHintLoading::Instance()) UIHintLoading::Instance()->object->Destroy();
}

/// A new overlay with a question on it.
void Show(void (*ask)(UIHintLoading& overlay)) {
    // Starting afresh keeps the parts of the last question from staying on the screen.
    Close();
    UIHintLoading::Load({UIManager::instance(), [ask] {
                             // Asked again inside the callback, because the overlay may have been
                             // removed between the call to Load and its end.
                             if (UIHintLoading::Instance()) ask(*UIHintLoading::Instance());
                         }});
}

constexpr const char* news =
    "Spring has come!\n\n"
    "The merchants' ships are back, and they bring seeds that nobody here has sown before. Look for the "
    "blue sails at the landing.\n\n"
    "• Four new fruit trees\n• A stable for six animals\n• The mill grinds twice as fast until Sunday\n\n"
    "We have also mended the bridge to the eastern meadow, the bell of the school and a good many smaller "
    "things.\n\n"
    "Have a good time in your village!";

/// It covers the list, so it goes by itself.
void ShowLoading() {
    constexpr float seconds = 4;
    UIManager::OpenUI<UILoading>();
    // Progress gets half of the four seconds, so the bar can rest at 60 percent for two more
    // before the window closes.
    UILoading::SetProgress(0.6f, seconds / 2);
    CallLater(UIManager::instance(), seconds, [] { UIManager::CloseUI<UILoading>(); });
}

const AtStart startWindows([] {
    // Takes plain function pointers, so the lambdas below can't capture anything; what they need
    // is written into them or is a constant such as news.
    const auto add = [](const char* name, void (*show)()) { Gallery::Add("Start", name, show); };
    add("Start", [] {
        Show([](UIHintLoading& overlay) {
            overlay.ShowLogo(true);
            overlay.SetProgressType(ProgressType::Downloading);
            overlay.UpdateProgress(0.4f);
        });
    });
    add("Retry", [] { Show([](UIHintLoading& overlay) { overlay.SetupRetry({}); }); });
    add("No space", [] { Show([](UIHintLoading& overlay) { overlay.SetupStorageError(500); }); });
    // The size is one and a half times 1024 times 1024.
    add("Download", [] { Show([](UIHintLoading& overlay) { overlay.SetupDownload(1'572'864, {}); }); });
    add("News", [] { Show([](UIHintLoading& overlay) { overlay.SetupAnnouncement(news); }); });
    add("New version", [] {
        Show([](UIHintLoading& overlay) {
            overlay.SetupUpdateStore("There is a new version with more room in the barn.", "", false);
        });
    });
    add("Maintenance", [] {
        Show([](UIHintLoading& overlay) {
            // The time is in seconds here, unlike the server time in milliseconds: 5000 is 1 hour,
            // 23 minutes and 20 seconds from now.
            overlay.SetupMaintain("We are mending the roads. The game opens again soon.",
                                  std::time(nullptr) + 5000, "");
        });
    });
    add("Login expired", [] { Show([](UIHintLoading& overlay) { overlay.ShowExpiredLoginHint(); }); });
    add("Log in again", [] { Show([](UIHintLoading& overlay) { overlay.ShowExpiredAccount(); }); });
    add("Account blocked", [] { Show([](UIHintLoading& overlay) { overlay.ShowAccountBlockHint(); }); });
    // Takes away the overlay that one of the entries above has left open.
    add("End of the start", &Close);
    add("Loading screen", &ShowLoading);
});

}  // namespace
