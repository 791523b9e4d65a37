#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

class WebView;

/// Shows web pages within the game, one at a time. `UIWebview` opens them.
class WebViewManager : public Component {
public:
    static WebViewManager* Instance();

    /// False without an address.
    bool LoadWebViewURL(const std::string& url);
    /// The next page gets a view of its own.
    void CloseNewsURL();

protected:
    void Created() override;
    void Destroyed() override;

private:
    bool OnShouldClose();

    Ref<::WebView> WebView;
};
