#pragma once

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Registers the device for push messages.
class BasePushNotification : public AbstractBaseModule {
public:
    virtual void Initialize() {}
    void Destroy() override {}
};
class JUXFCMPushNotification : public BasePushNotification {};
class JUXGeTuiPushNotification : public BasePushNotification {};
class JUXAPNSPushNotification : public BasePushNotification {};

}  // namespace JUX
