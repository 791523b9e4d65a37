/*
 * Calls one Java class by method name. The browser and the toast expect no answer; both token
 * calls go through FetchToken, which brings the answer back by way of the SDK dispatcher.
 */
#include "account/sdk/JUXNativeUtils.h"

#include "account/sdk/JUXSDKManager.h"
#include "android/Java.h"
#include "engine/core/Log.h"

namespace JUXNativeUtils {
namespace {

constexpr std::string_view javaClass = "com.jux.sdk.kestrel.JUXNativeUtils";

void FetchToken(const char* method, const TokenListener& listener) {
    // Fetched before the Java call, because Instance may have to create an engine object.
    JUX::JUXSDKManager* dispatcher = &JUX::JUXSDKManager::Instance();
    // Reads the answer at once and queues plain copies, since the listener runs in a later frame.
    // A null token becomes an empty string.
    const auto onComplete = [=](std::string_view, const Java::Arguments& given) {
        const bool succeed = Java::At(given, 0).Flag();
        const std::string token = Java::At(given, 1).IsNull() ? "" : Java::At(given, 1).Text();
        dispatcher->RunInMainThread({dispatcher, [=] { listener(succeed, token); }});
    };
    Java::Call(javaClass, method, Java::Listener(dispatcher, onComplete));
}

}  // namespace

void OpenBrowser(const std::string& url) {
    Java::Call(javaClass, "openBrowser", url);
}
void ShowToast(const std::string& message) {
    Log::Info("ShowToast:{}", message);
    Java::Call(javaClass, "showToast", message);
}

void FetchGooglePlayToken(TokenListener listener) {
    FetchToken("fetchGoogleToken", listener);
}
void FetchGooglePlayTokenLegacy(TokenListener listener) {
    FetchToken("fetchGoogleTokenLegacy", listener);
}

}  // namespace JUXNativeUtils
