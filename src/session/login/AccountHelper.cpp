/*
 * Passes login requests on to the SDK's scenes and turns each answer into one callback of the
 * caller's listener. The two checks first ask whether the candidate is bound to an account: if so,
 * they go straight on to the login, otherwise `onUnbind` lets the caller decide. The two creating
 * calls are the step that may follow then.
 */
#include "session/login/AccountHelper.h"

#include "sdk/modules/account/JUXAccountManagementGuideline.h"

using namespace JUX;

namespace {

JUXLoginScene& Scenes() {
    return JUXAccountManagementGuideline::SharedInstance()->GetAccountLoginScene();
}

// Takes the plain listener by value, so the checks' larger listeners arrive here without their
// `onUnbind`, which a login can't need.
JUXLoginDelegate Answer(const Tracked* owner, OnLoginListener listener) {
    return {owner, [listener = std::move(listener)](const JUXError& error, const SessionPointer& session) {
                error.IsNone() ? listener.onLoginSuccess(session) : listener.onLoginFailed(error);
            }};
}

}  // namespace

void AccountHelper::CheckCandidateByGuest(OnCheckCandidateByGuestListenr listener) {
    Scenes().guestLoginScene.CheckCandidate(
        {this, [this, listener](const JUXError& error, bool hasBound, const std::string&) {
             if (error.IsOccurred()) return listener.onLoginFailed(error);
             if (!hasBound) return listener.onUnbind();
             Scenes().guestLoginScene.Login(Answer(this, listener));
         }});
}

void AccountHelper::CheckCandidateByJUXAccount(OnCheckCandidateByJUXAccountListenr listener) {
    auto& scene = Scenes().juxPassportLoginScene.SetBehavior(JUXAccountLoginBehavior::Browser);
    scene.CheckCandidate(
        {this, [this, listener](const JUXError& error, const std::optional<JUXAccountLoginResult>& result) {
             // A missing result ends as a failure too, since the lines below read it.
             if (error.IsOccurred() || !result) return listener.onLoginFailed(error);
             if (!result->hasBound) return listener.onUnbind(result->context);
             result->context.Login(Answer(this, listener));
         }});
}

void AccountHelper::CreateAndLoginByGuest(OnLoginListener listener) {
    Scenes().guestLoginScene.CreateAndLogin(Answer(this, std::move(listener)));
}

// `context` is of the kind that `onUnbind` hands over after CheckCandidateByJUXAccount.
void AccountHelper::CreateAndLoginByJUXAccount(const JUXAccountLoginContext& context,
                                               OnLoginListener listener) {
    context.CreateAndLogin(Answer(this, std::move(listener)));
}
