#include "android/Classes.h"
#include "android/StoreQuestion.h"
#include "engine/core/Log.h"

namespace Java {
namespace {

/// A call that a real service would act on and that answers nothing.
Method Noted(const char* text) {
    return [=](const Object&, const Arguments&) {
        Log::Info("{}", text);
        return Value();
    };
}

Class PushProvider(const std::string& name) {
    return {name,
            {{"sharedInstance", [=](const Object&, const Arguments&) { return New(name); }},
             {"initialize", Noted("push: started")},
             {"uninitialize", Noted("push: stopped")},
             {"SDKValueChanged", Noted("push: registration changed")},
             {"OnForciblyRegisterForNextTime", Noted("push: will register again")}}};
}

/// Made from name, bundle id and web address of the store.
Value OpenStore(const Object& self, const Arguments&) {
    StoreQuestion::Ask(At(self->fields, 2).Text());
    return {};
}

Value HelpDesk(const Object&, const Arguments&) {
    return New("com.jux.kwt.JUXKWTybrid");
}

}  // namespace

/// Push messages, the store page and the help desk.
std::vector<Class> ServiceClasses() {
    return {
        {"com.jux.sdk.push.JUXPushNotificationHelper",
         {{"saveRegisterDeviceInfo", Noted("push: registered")}}},
        PushProvider("com.jux.sdk.push.JUXFCMPushNotification"),
        PushProvider("com.jux.sdk.push.JUXGeTuiPushNotification"),
        {"com.jux.sdk.apprating.DistributorAppStore", {{"openStoreWithConfirmation", OpenStore}}},
        {"com.jux.kwt.JUXKWTybrid", {{"Companion", HelpDesk}, {"sharedInstance", HelpDesk}}},
    };
}

}  // namespace Java
