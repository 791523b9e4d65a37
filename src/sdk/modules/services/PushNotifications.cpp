/*
 * Registers the device for push messages and passes the SDK's events on to the provider's Java
 * object. BasePushNotification listens for three notifications and turns them into two virtual
 * calls: SDKValueChanged for a new game id, OnForciblyRegisterForNextTime for an ended session.
 * The FCM and GeTui classes forward what they override to their provider, while the APNS class
 * only logs.
 */
#include "sdk/modules/services/PushNotifications.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"

namespace JUX {
namespace {

constexpr const char* gameIdChanged = "GAMEID_CHANGED";
// Adding and removing observers both walk this list, so they stay matched. OnNotification takes
// every name but the first for an ended session; another kind of event needs its own branch there.
constexpr const char* observedNames[] = {gameIdChanged, "SESSION_EXPIRED", "SESSION_INVALIDED"};
constexpr const char* apnsTag = "JUXAPNSPushNotification";

}  // namespace

void PushNotificationHelper::SendRegisterDeviceInfoToPlatform(const std::string& gameId,
                                                              const std::string& juxid,
                                                              const std::string& udid,
                                                              const std::string& uiid) {
    // Four strings in a fixed order: swapped ones would still compile.
    Java::Call("com.jux.sdk.push.JUXPushNotificationHelper", "saveRegisterDeviceInfo", gameId, juxid, udid,
               uiid);
}

// Done here and not in Initialize, so that a second login doesn't add the observers again. After
// Uninitialize nothing in this class adds them back.
BasePushNotification::BasePushNotification() {
    for (const char* name : observedNames)
        JUXNotificationCenter::SharedInstance().AddObserver(name,
                                                            {this, &BasePushNotification::OnNotification});
}

// Reads the ids anew at each call, so the next login sends that player's.
void BasePushNotification::Initialize() {
    PushNotificationHelper::SendRegisterDeviceInfoToPlatform(
        configuration.GameId, AccountDefaultCompactProxy().GetJUXId(),
        UDIDManager::SharedInstance().GetUDID(), UIIDFactory::GetUIID());
}

void BasePushNotification::Uninitialize() {
    // Must name the same object and method as the constructor did.
    for (const char* name : observedNames)
        JUXNotificationCenter::SharedInstance().RemoveObserver(name,
                                                               {this, &BasePushNotification::OnNotification});
}

void BasePushNotification::OnNotification(const JUXNotification& notification) {
    UniformLogger::Info("BasePushNotification", "device must be registered");
    // Only this notification has its object read, and it must be a string.
    if (notification.name == gameIdChanged)
        SDKValueChanged("gameId", notification.GetObject<std::string>());
    else
        OnForciblyRegisterForNextTime();
}

PushProvider::PushProvider(const char* javaClass)
    : pushNotificationObject(Java::Call(javaClass, "sharedInstance").AnObject()) {}

void JUXFCMPushNotification::Initialize() {
    BasePushNotification::Initialize();
    pushNotificationWrapper.Initialize();
}
void JUXFCMPushNotification::SDKValueChanged(const std::string& key, const std::string& value) {
    pushNotificationWrapper.SDKValueChanged(key, value);
}
void JUXFCMPushNotification::OnForciblyRegisterForNextTime() {
    pushNotificationWrapper.OnForciblyRegisterForNextTime();
}
// The observers go first, so no notification is forwarded to a provider that has been shut down.
void JUXFCMPushNotification::Uninitialize() {
    BasePushNotification::Uninitialize();
    pushNotificationWrapper.Uninitialize();
}

// Leaves out the base's Initialize, so the ids aren't sent from here. An ended session isn't
// forwarded either, as the base's empty method stays in place.
void JUXGeTuiPushNotification::Initialize() {
    geTuiPushNotificationHelper.Initialize();
}
void JUXGeTuiPushNotification::SDKValueChanged(const std::string& key, const std::string& value) {
    geTuiPushNotificationHelper.SDKValueChanged(key, value);
}
void JUXGeTuiPushNotification::Uninitialize() {
    BasePushNotification::Uninitialize();
    geTuiPushNotificationHelper.Uninitialize();
}

void JUXAPNSPushNotification::Initialize() {
    UniformLogger::Info(apnsTag, "JUXAPNSPushNotification initialize");
    BasePushNotification::Initialize();
}
// A new game id is only logged; the next Initialize sends it.
void JUXAPNSPushNotification::SDKValueChanged(const std::string& key, const std::string&) {
    UniformLogger::Info(apnsTag, "JUXAPNSPushNotification SDKValueChanged:" + key);
}

}  // namespace JUX
