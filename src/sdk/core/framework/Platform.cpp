#include "sdk/core/framework/Platform.h"

#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {
namespace {

std::string AskApp(const char* method) {
    return Java::Call("com.jux.kestrel.AppInfoHelper", method).Text();
}
std::string AskDevice(const char* method) {
    return Java::Call("com.jux.kestrel.DeviceInfoHelper", method).Text();
}

}  // namespace

std::string DeviceIdCreaterHelper::GetDeviceId(bool isForceUseUUID) const {
    return _deviceIdCreater->Call("create", isForceUseUUID).Text();
}

std::string AppInfoHelper::GetAppVersionName() {
    return AskApp("getAppVersionName");
}
int AppInfoHelper::GetAppVersionCode() {
    return Java::Call("com.jux.kestrel.AppInfoHelper", "getAppVersionCode").Int();
}
std::string AppInfoHelper::GetPackageName() {
    return AskApp("getPackageName");
}

std::string DeviceInfoHelper::GetHTTPUserAgent() {
    return AskDevice("getHttpUserAgent");
}
std::string DeviceInfoHelper::GetAdId() {
    return AskDevice("getADID");
}
std::string DeviceInfoHelper::GetBrand() {
    return AskDevice("getBrand");
}
std::string DeviceInfoHelper::GetModel() {
    return AskDevice("getModel");
}
std::string DeviceInfoHelper::GetManufacturer() {
    return AskDevice("getManufacturer");
}
std::string DeviceInfoHelper::GetDeviceDisplay() {
    return AskDevice("getDeviceDisplay");
}
std::string DeviceInfoHelper::GetOsVersionName() {
    return AskDevice("getOsVersionName");
}
std::string DeviceInfoHelper::GetOsVersion() {
    return std::to_string(Java::Call("com.jux.kestrel.DeviceInfoHelper", "getOsVersion").Int());
}
std::string DeviceInfoHelper::GetNetworkState() {
    return AskDevice("getNetworkState");
}

std::string CacheHelper::GetCacheDirAbsolutePath() {
    return Java::Call("com.jux.kestrel.CacheHelper", "getCacheDirAbsolutePath").Text();
}

std::int64_t FileHelper::GetFileSize(const std::string& path) {
    return Java::Call("com.jux.kestrel.FileHelper", "getFileSize", path).Long();
}

std::string SignatureUtils::HamcMd5(const std::string& data, const std::string& key) {
    return Java::Call("com.jux.util.SignatureUtils", "hamcMD5", data, key).Text();
}

Java::Object ErrorHelper::InstanceJUXExceptionFromJUXError(JUXError* error) {
    if (!error) return nullptr;
    constexpr std::string_view type = "com.jux.sdk.error.JUXException";
    const JUXError& base = error->GetUnderlyingException();
    const Java::Value cause = Java::Call(type, "exception", base.code, base.situation);
    return Java::Call(type, "exception", error->code, error->suggestion, error->situation, cause).AnObject();
}

Java::Object KestrelPlayer::CurrentActivity() {
    return Java::CurrentActivity();
}

void KestrelPlayer::SetActivityResultListener(KestrelPlayerActivityResultDelegate activityResult) {
    JUXQuenbyBehaviour* dispatcher =
        &JUXConfigurationManager::SharedInstance().GetConfiguration().QuenbyBehaviour();
    const auto tell = [=](std::string_view, const Java::Arguments& given) {
        const int requestCode = Java::At(given, 0).Int();
        const int resultCode = Java::At(given, 1).Int();
        const Java::Object intent = Java::At(given, 2).IsNull() ? nullptr : Java::At(given, 2).AnObject();
        dispatcher->AddRunnable({dispatcher, [=] { activityResult(requestCode, resultCode, intent); }});
    };
    CurrentActivity()->Call("setActivityResultListener", Java::Listener(dispatcher, tell));
}

}  // namespace JUX
