/*
 * Keeps one WebView at most and makes it when the first address comes. A hook on UIManager::Made
 * creates the manager's object among the windows, and Instance finds it through a pointer set in
 * Created. UIWebview loads and closes pages through it; the view's own wish to close comes back
 * through shouldClose and takes the window along.
 */
#include "ui/web/WebViewManager.h"

#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/UICanvas.h"
#include "ui/UIManager.h"
#include "ui/web/UIWebview.h"
#include "ui/web/WebView.h"

COMPONENT(WebViewManager);

namespace {

WebViewManager* manager = nullptr;

void MakeAmong(UIManager& windows) {
    constexpr int aboveItsWindow = 191;  // but below questions and messages
    Object* views = Object::Create("WebViewManager", windows.object);
    // Fills its parent, so that the view's frame counts in shares of the whole area.
    views->Add<UIRect>()->FillParent();
    views->Add<UICanvas>()->SetOrder(aboveItsWindow);
    views->Add<WebViewManager>();
}
const AtStart webViews([] { UIManager::Made().Add(&MakeAmong); });

}  // namespace

// Null before the manager is created and after it is destroyed.
WebViewManager* WebViewManager::Instance() {
    return manager;
}

void WebViewManager::Created() {
    manager = this;
}

void WebViewManager::Destroyed() {
    if (WebView) CloseNewsURL();
    // A newer manager that has taken the place meanwhile is left alone.
    if (manager == this) manager = nullptr;
}

bool WebViewManager::LoadWebViewURL(const std::string& url) {
    Log::Info("show URL : ");  // the address may hold a key
    if (url.empty()) return false;
    if (!WebView) {
        // The member hides the type of the same name, hence the leading colons. A view that is
        // still open is used again.
        WebView = ::WebView::Make(*object);
        if (!WebView) return false;
        // Leaves 5.5% free on the left and 8.5% below; the right edge lies at about 94.6% and the
        // top at 91.8%.
        WebView->SetFrame({0.055f, 0.085f, 0.890625f, 0.833333f});
        WebView->SetToolbar(false);
        WebView->shouldClose = [this](::WebView&) { return OnShouldClose(); };
    }
    WebView->Load(url);
    WebView->Show();
    return true;
}

void WebViewManager::CloseNewsURL() {
    // Makes a second call harmless, as both the view and its window may ask for the close.
    if (!WebView) return;
    WebView->Hide();
    WebView->CleanCache();
    WebView->object->Destroy();
    WebView = nullptr;
}

/// The view doesn't close by itself: its window goes with it.
bool WebViewManager::OnShouldClose() {
    CloseNewsURL();
    UIManager::CloseUI<UIWebview>();
    // CloseNewsURL has destroyed the view already, so it mustn't do so again.
    return false;
}
