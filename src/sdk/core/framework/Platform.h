#pragma once

#include <cstdint>
#include <string>

#include "android/Java.h"
#include "engine/core/life/Callback.h"
#include "sdk/core/framework/JUXError.h"

// What the SDK asks the device's own classes. A missing class or method throws `Java::Exception`.
namespace JUX {

class DeviceIdCreaterHelper {
public:
    /// The same for the same device and flag, at each start.
    std::string GetDeviceId(bool isForceUseUUID) const;

private:
    Java::Object _deviceIdCreater = Java::New("com.jux.sdk.deviceid.JUXDeviceIdCreater");
};

namespace AppInfoHelper {
std::string GetAppVersionName();
int GetAppVersionCode();
std::string GetPackageName();
}  // namespace AppInfoHelper

namespace DeviceInfoHelper {
std::string GetHTTPUserAgent();
std::string GetAdId();
std::string GetBrand();
std::string GetModel();
std::string GetManufacturer();
std::string GetDeviceDisplay();
std::string GetOsVersionName();
std::string GetOsVersion();
std::string GetNetworkState();
}  // namespace DeviceInfoHelper

namespace CacheHelper {
std::string GetCacheDirAbsolutePath();
}  // namespace CacheHelper

namespace FileHelper {
std::int64_t GetFileSize(const std::string& path);
}  // namespace FileHelper

namespace SignatureUtils {
std::string HamcMd5(const std::string& data, const std::string& key);
}  // namespace SignatureUtils

namespace ErrorHelper {
/// The error as the Java side knows it; null for none.
Java::Object InstanceJUXExceptionFromJUXError(JUXError* error);
}  // namespace ErrorHelper

namespace KestrelPlayer {
Java::Object CurrentActivity();
/// Told on the frame thread, through the dispatcher.
using KestrelPlayerActivityResultDelegate =
    Callback<void(int requestCode, int resultCode, const Java::Object& intent)>;
void SetActivityResultListener(KestrelPlayerActivityResultDelegate activityResult);
}  // namespace KestrelPlayer

}  // namespace JUX
