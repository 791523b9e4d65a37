// How the client connects, and what it does when the connection is lost.

#include <memory>
#include <optional>
#include <utility>

#include "account/InitFlowHelper.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXSDKManager.h"
#include "activities/LoginEventService.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "native/Ivra.h"
#include "native/NCacheData.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "session/SysPluginNet.h"
#include "session/UISessionOver.h"
#include "shop/store/StorePurchase.h"
#include "states/GameEntry.h"
#include "states/UILoading.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIScreenBlock.h"

using Protocol::eErrorId;

namespace {

const std::string sessionKey = "key";  // there once the library has logged in

// The key means success, an error other than 0 means refusal, and neither means that the answer is
// still out. Both must therefore be cleared before a new login, or an old result would count at
// once.
bool HasAnswer() {
    return NCacheData::HasKey(sessionKey) || NCacheData::error() != 0;
}

}  // namespace

// Several ways of losing the connection end here: an answer that is overdue, a login that failed
// and an entry that was refused. The player is then asked, and `ConnectAgain` runs on consent.
void SysPluginNet::OnRespDisconnect(std::int32_t error) {
    SysPlugin* plugin = SysPlugin::instance();
    if (!plugin) return Log::Error("Resp_OnDisconnect::SysPlugin.instance is null !!");
    SysPluginNet* net = plugin->Net;
    Log::Error("A network error has occurred!!");
    // Stops the timer, which would otherwise report the same loss a second time.
    ExpectAnswer(false);
    if (TutorialManager2::CheckTeaching()) {
        // Has to be kept, since the reset below ends the lesson and `ConnectAgain` must still know
        // of it.
        net->_wasTeaching = true;
        TutorialManager2::resetTeach();
    }
    ZOREvent::Raise(OnConnectionLost{});
    UIManager::CloseUI<UIScreenBlock>();  // the answer that it waited for comes no more
    constexpr std::int32_t connectionLost = 1900120;
    UISessionOver::Ask(SessionEnd::Lost,
                       fmt::format("{} ({})", StringReader::GetString(connectionLost), error),
                       {net, &SysPluginNet::ConnectAgain});
}

// There is one deadline at a time: a new question cancels the one before and gets the full
// `connectWaitTime`. When it runs out, the loss is reported with -1.
void SysPluginNet::ExpectAnswer(bool expected) {
    SysPlugin* plugin = SysPlugin::instance();
    if (!plugin) return;
    constexpr std::int32_t noAnswer = -1;
    SysPluginNet* net = plugin->Net;
    net->_lateAnswer.Cancel();
    if (expected) net->_lateAnswer = CallLater(net, connectWaitTime, [] { OnRespDisconnect(noAnswer); });
}

void SysPluginNet::ConnectAgain() {
    // A lesson that was broken off can't go on in place, so the game starts from its launch state.
    // The exchange clears the mark, so that it counts once.
    if (std::exchange(_wasTeaching, false)) return void(StateManager::ChangeState<StateLaunch>());
    _connect.Stop();  // it may still wait for the login on the line that broke
    UILoading::Reset();
    RedPointSystem::SetStatusForCall(SystemID::CaravanData, false);
    LoginConnect(connectWaitTime, &OnRespDisconnect, true);
}

// Its lifetime marks a login under way: `waitLogin` watches it without owning it, and letting go
// of the last pointer lifts the lock too.
struct SysPluginNet::Running : Tracked {
    /// Until the end: one lock lifts by itself before a slow login has answered.
    void LockScreen() { _lock.emplace(Callback<void()>(this, &Running::LockScreen)); }

private:
    // When a lock has run its time, its callback puts a new one in its place.
    std::optional<ScreenLock> _lock;
};

bool SysPluginNet::LoginConnect(std::int32_t wait, Disconnected disconnect, bool resetJUX) {
    // A second call during a login changes nothing and returns false.
    if (!waitLogin.expired()) return false;
    auto running = std::make_shared<Running>();
    waitLogin = running;
    // A reconnect begins during play, where the player must not act meanwhile.
    if (resetJUX) running->LockScreen();
    // A negative wait stands for `connectWaitTime`. The number counts tries of about a second, for
    // the SDK and for the login separately.
    _connect = StartRoutine(
        Connect(std::move(running), wait < 0 ? connectWaitTime : wait, std::move(disconnect), resetJUX));
    return true;
}

void SysPluginNet::Sys_CloseConnect() {
    if (SysPlugin* plugin = SysPlugin::instance()) {
        plugin->Net->_connect.Stop();
        // Lets a new login begin at once, even if something still holds the old `Running`.
        plugin->Net->waitLogin.reset();
    }
    ExpectAnswer(false);
    Ivra::Call.GameNet_CloseConnect();
}

// Restarts the SDK if asked to, logs in, and then either enters the game or reports the failure.
// `running` is let go before each failure is handled, so that the player can use what appears
// next.
Routine SysPluginNet::Connect(std::shared_ptr<Running> running, std::int32_t polls, Disconnected disconnect,
                              bool resetJUX) {
    NCacheData::DeleteKey(sessionKey);
    if (resetJUX) {
        const auto isReady = std::make_shared<bool>(false);
        co_await RestartSDK(polls, isReady);
        const bool hasMessage = BraskData::Instance().HasCheckMsgFlag;
        // A waiting message goes before readiness: it leads to the loading state even if the SDK
        // is ready, and isn't reported as a loss.
        if (hasMessage || !*isReady) {
            running.reset();
            if (hasMessage)
                StateManager::ChangeState<StateLoadGameData>();
            else
                disconnect(NCacheData::error());
            co_return;
        }
    }

    co_await Login(polls);
    // Tries again for as long as the server holds the earlier login. A try without an answer
    // leaves the error at 0 and so ends the loop as well.
    while (NCacheData::error() == static_cast<std::int32_t>(eErrorId::LoginFirst_AlreadyLogin)) {
        co_await Seconds(1);
        co_await Login(polls);
    }

    if (NCacheData::HasKey(sessionKey)) {
        _wasTeaching = false;
        UISessionOver::Reconnected();
        if (resetJUX) running->LockScreen();  // anew: what others ask for on the way in has its full time
        // This starts the timer that the wait below looks at. `A_EnterGame` stops it but starts it
        // again with its next question, so on the usual way the wait lasts until `A_ReadyGame`.
        ZORProtocol::Q_EnterGame();
        // Whoever went elsewhere before the game has begun anew would end up between two places.
        co_await Until([this] { return !_lateAnswer.IsPending(); });
        co_return;
    }
    running.reset();
    const auto error = static_cast<eErrorId>(NCacheData::error());
    // Connecting again with the same token wouldn't help, so the session is marked as expired and
    // `disconnect` isn't called.
    if (error == eErrorId::LoginFirst_TokenError) {
        BraskData::Instance().UpdateSessionExpiredStatus(true);
        InitFlowHelper::SharedInstance().GameServerNotifySessionExpired();
    } else {
        CheckSuccess(error);
        disconnect(static_cast<std::int32_t>(error));
    }
}

// Ends when the SDK is ready or the tries are used up, and the caller reads `isReady` to tell
// which. The flag is shared because the SDK's callback may come after this routine has ended.
Routine SysPluginNet::RestartSDK(std::int32_t polls, std::shared_ptr<bool> isReady) {
    LoginEventService::checkAgreement = true;
    BraskData::Instance().ResetBrask();
    BraskData::Instance().UpdateCheckMsgFlag(false);  // the player has read what came at the start
    JUX::JUXSDKManager::Instance().Init({this, [isReady] {
                                             *isReady = true;
                                             StorePurchase::LoadProducts();
                                         }});
    for (std::int32_t i = 0; i < polls; ++i) {
        Log::Info("Wait Connect JUX... {}", i);
        if (*isReady) break;
        co_await Seconds(1);
    }
}

Routine SysPluginNet::Login(std::int32_t polls) {
    NCacheData::set_error(0);  // what went wrong before says nothing of this try
    MessageTable::BeginConnection();
    Sys_ConnectLoginServer(NCacheData::GetString("login_ip"),
                           static_cast<std::uint32_t>(NCacheData::GetInt("login_port")),
                           ZORProtocol::StoredId("juxID"), ZORProtocol::StoredId("current_gameid"),
                           ProtectedStore::Get("juxToken"), 0);
    for (std::int32_t i = 0; i < polls; ++i) {
        Log::Info("Wait Connect Login... {}", i);
        if (HasAnswer()) break;
        // Wakes up as soon as there is an answer, and otherwise lets the loop count one more try.
        co_await Until([end = Clock::Now() + 1] { return HasAnswer() || Clock::Now() >= end; });
    }
}
