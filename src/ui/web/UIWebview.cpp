/*
 * Links a window to the shared web view: Open loads the page or closes the window if that fails,
 * and UnregisterEvent takes the page down.
 */
#include "ui/web/UIWebview.h"

#include "ui/web/WebViewManager.h"

COMPONENT(UIWebview);

void UIWebview::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, CloseBtnObj);
    BIND_HANDLERS(bind, BtnClick_Close);
}

void UIWebview::Open(std::string address) {
    WebViewManager* pages = WebViewManager::Instance();
    if (!pages || !pages->LoadWebViewURL(address)) Close();
}

void UIWebview::UnregisterEvent() {
    if (WebViewManager* pages = WebViewManager::Instance()) pages->CloseNewsURL();
}
