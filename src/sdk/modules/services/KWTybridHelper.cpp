/*
 * Connects the device's help desk component with the SDK: it fetches the component's shared
 * instance, answers its questions about the player and passes its unread count on to the game.
 */
#include "sdk/modules/services/KWTybridHelper.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

// The instance is reached through the class's Companion object, hence two calls.
KWTybridHelper::KWTybridHelper()
    : kwtInatance(
          Java::Call("com.jux.kwt.JUXKWTybrid", "Companion").AnObject()->Call("sharedInstance").AnObject()) {}

std::string KWTybridHelper::KWTCompactProxy::getJUXID() const {
    return AccountDefaultCompactProxy().GetJUXId();
}

void KWTybridHelper::KWTCompactProxy::getSSOTokenForWeb(const Java::Listener& listener) const {
    // Has a name because the converter takes a pointer to it.
    JUXError none = JUXError::NoneError();
    Java::Tell(listener, "onComplete", {ErrorHelper::InstanceJUXExceptionFromJUXError(&none), ssoToken});
}

void KWTybridHelper::KWTUnreadMessageCountCallback::onResult(int count) const {
    JUXQuenbyBehaviour* dispatcher =
        &JUXConfigurationManager::SharedInstance().GetConfiguration().QuenbyBehaviour();
    // The runnable holds copies of the count and the delegate, so it doesn't need this callback
    // object when it runs.
    dispatcher->AddRunnable({dispatcher, [=, tell = unreadMessageCountDelegate] {
                                 UniformLogger::Info("KWTybridHelper",
                                                     "unread count" + std::to_string(count));
                                 tell(count);
                             }});
}

}  // namespace JUX
