#pragma once

#include <string>

#include "android/Java.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXNotificationCenter.h"

namespace JUX {

namespace PushNotificationHelper {
/// Tells the maker's push service who is on this device.
void SendRegisterDeviceInfoToPlatform(const std::string& gameId, const std::string& juxid,
                                      const std::string& udid, const std::string& uiid);
}  // namespace PushNotificationHelper

/// Registers the device for push messages. From its making on it hears when the game's id changes, and when a
/// session ends: then the device must register again.
class BasePushNotification : public AbstractBaseModule {
public:
    BasePushNotification();
    /// After each login.
    virtual void Initialize();
    virtual void SDKValueChanged(const std::string& key, const std::string& value) = 0;
    virtual void OnForciblyRegisterForNextTime() {}
    virtual void Uninitialize();
    void Destroy() override { Uninitialize(); }

private:
    void OnNotification(const JUXNotification& notification);
};

/// A provider's class on the device, which does the work.
class PushProvider {
public:
    explicit PushProvider(const char* javaClass);

    void Initialize() const { pushNotificationObject->Call("initialize"); }
    void Uninitialize() const { pushNotificationObject->Call("uninitialize"); }
    void SDKValueChanged(const std::string& key, const std::string& value) const {
        pushNotificationObject->Call("SDKValueChanged", key, value);
    }
    void OnForciblyRegisterForNextTime() const {
        pushNotificationObject->Call("OnForciblyRegisterForNextTime");
    }

private:
    Java::Object pushNotificationObject;
};

struct FCMPushNotificationHelper : PushProvider {
    FCMPushNotificationHelper() : PushProvider("com.jux.sdk.push.JUXFCMPushNotification") {}
};
struct GeTuiPushNotificationHelper : PushProvider {
    GeTuiPushNotificationHelper() : PushProvider("com.jux.sdk.push.JUXGeTuiPushNotification") {}
};

class JUXFCMPushNotification : public BasePushNotification {
public:
    void Initialize() override;
    void SDKValueChanged(const std::string& key, const std::string& value) override;
    void OnForciblyRegisterForNextTime() override;
    void Uninitialize() override;

private:
    FCMPushNotificationHelper pushNotificationWrapper;
};

/// It registers the device by itself.
class JUXGeTuiPushNotification : public BasePushNotification {
public:
    void Initialize() override;
    void SDKValueChanged(const std::string& key, const std::string& value) override;
    void Uninitialize() override;

private:
    GeTuiPushNotificationHelper geTuiPushNotificationHelper;
};

/// This platform has no such provider: only the device is registered.
class JUXAPNSPushNotification : public BasePushNotification {
public:
    void Initialize() override;
    void SDKValueChanged(const std::string& key, const std::string& value) override;
};

}  // namespace JUX
