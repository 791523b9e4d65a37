/*
 * Answers the Java calls that ask about the device, the app and its files, and those that sign a
 * text or make an exception object. Simple answers are plain functions wrapped by `Giving`; the
 * other methods read their arguments by place. The table at the end ties them to Java names, which
 * are compared letter by letter when a call comes in.
 */
#include <chrono>

#include "android/Classes.h"
#include "common/WebLanguage.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/ciphers/Crypto.h"

namespace Java {
namespace {

/// A method that needs no arguments.
template <class Give>
Method Giving(Give give) {
    // The function runs anew at each call, so the network state and the time are current. `Value`
    // takes its kind from the result: the number 1 is read with `Int()`, a string with `Text()`.
    return [=](const Object&, const Arguments&) { return Value(give()); };
}

std::string NetworkState() {
    switch (Device::NetworkKind()) {
        case Device::Network::Local:
            return "WIFI";
        case Device::Network::Mobile:
            return "MOBILE";
        case Device::Network::None:
            break;
    }
    return "NONE";
}

std::string Display() {
    const Rect area = Device::SafeArea();
    // Fractions are cut off: an area of 1080.9 by 2400 gives "1080x2400".
    return std::to_string(static_cast<int>(area.width)) + "x" + std::to_string(static_cast<int>(area.height));
}

std::string ServerTimestamp() {
    using namespace std::chrono;
    // Taken from the clock of this device, in milliseconds since 1970; no server is asked.
    return std::to_string(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

Value FileSize(const Object&, const Arguments& arguments) {
    // The cast settles the kind: `Long()` throws for a value that holds a 32-bit number.
    return static_cast<std::int64_t>(Files::Size(At(arguments, 0).Text()));
}

Value Sign(const Object&, const Arguments& arguments) {
    // The arguments change places: the second of the Java call goes first into `HmacMd5`.
    return Crypto::ToHex(Crypto::HmacMd5(At(arguments, 1).Text(), At(arguments, 0).Text()));
}

/// Keeps what it was made from: code, suggestion, situation, cause.
Value MakeException(const Object&, const Arguments& arguments) {
    // The exception is returned as an object, not thrown; its fields are the arguments in the
    // order given.
    return NewObject("com.jux.sdk.error.JUXException", arguments);
}

}  // namespace

std::vector<Class> DeviceClasses() {
    return {
        {"com.jux.sdk.deviceid.JUXDeviceIdCreater", {{"create", Giving(Device::UniqueId)}}},
        {"com.jux.kestrel.AppInfoHelper",
         {{"getAppVersionName", Giving(Device::AppVersion)},
          {"getAppVersionCode", Giving([] { return 1; })},
          {"getPackageName", Giving([] { return "village.client"; })}}},
        {"com.jux.kestrel.DeviceInfoHelper",
         {{"getHttpUserAgent", Giving([] { return "Linux; " + WebLanguage(); })},
          {"getADID", Giving([] { return ""; })},  // nobody is to be recognised by adverts
          {"getBrand", Giving([] { return "Linux"; })},
          {"getModel", Giving(Device::Model)},
          {"getManufacturer", Giving([] { return "Linux"; })},
          {"getDeviceDisplay", Giving(Display)},
          {"getOsVersionName", Giving(Device::SystemName)},
          {"getOsVersion", Giving([] { return 1; })},
          {"getNetworkState", Giving(NetworkState)}}},
        {"com.jux.kestrel.CacheHelper",
         {{"getCacheDirAbsolutePath", Giving([] { return Files::PathOf("cache").string(); })}}},
        {"com.jux.kestrel.FileHelper", {{"getFileSize", FileSize}}},
        {"com.jux.kestrel.EventCollectionHelper", {{"getAWSServerTimestamp", Giving(ServerTimestamp)}}},
        {"com.jux.util.SignatureUtils", {{"hamcMD5", Sign}}},
        {"com.jux.sdk.error.JUXException", {{"exception", MakeException}}},
    };
}

}  // namespace Java
