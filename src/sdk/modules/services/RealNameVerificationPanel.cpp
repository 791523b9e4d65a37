/*
 * Answers the real-name panel's request for a sign-in token through the current session, and hands
 * the panel's closing to the game as a runnable.
 */
#include "sdk/modules/services/RealNameVerificationPanel.h"

#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX::RealNameVerificationPanel {

void JUXRealNameVerificationDelegateAndroid::getSSOToken(const Java::Listener& listener) const {
    const SessionPointer session = JUXSession::CurrentSession();
    // Without a session the listener is told null at once, so it isn't left waiting.
    if (!session) return Java::Tell(listener, "onGotten", {Java::Value()});
    const auto gotten = [=](const JUXError&, const std::string& token) {
        // The error isn't looked at: an empty token counts as failure and becomes null.
        Java::Tell(listener, "onGotten", {token.empty() ? Java::Value() : Java::Value(token)});
    };
    session->RequestSSOTokenForWeb(accessKey, {session.get(), gotten});
}

void JUXVerificationPanelListenerAndroid::onClose() const {
    JUXConfigurationManager::SharedInstance().GetConfiguration().QuenbyBehaviour().AddRunnable(closed);
}

}  // namespace JUX::RealNameVerificationPanel
