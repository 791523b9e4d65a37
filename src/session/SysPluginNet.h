#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Timers.h"
#include "protocol/ErrorId.h"
#include "session/MessageTable.h"

/// The client's end of the game connection. The game library runs the connection; its messages go to the
/// handlers of `MessageTable`, requests come from `ZORProtocol`.
class SysPluginNet : public Component {
public:
    // Messages

    /// False when the message didn't go out.
    static bool Sys_SendNetMessage(std::int32_t type, void* ptr, std::int32_t size);

    /// Whether an answer's result is success. Any other is logged, kept as the last error, and told to the
    /// player where there is a text for it (`RefusalText`). One that ends the session counts as a lost
    /// connection.
    static bool CheckSuccess(Protocol::eErrorId errorId);

    /// In place of the number's handler so far; null takes it off.
    static void RegCallback(std::int32_t type, MessageTable::RespNotifyCallback callback) {
        MessageTable::Set(type, std::move(callback));
    }

    // The connection

    using Disconnected = Callback<void(std::int32_t error)>;

    /// Connects to the login server that the cache names, with the stored account, and enters the game. Asks
    /// once a second whether it is there, `wait` times, or ten for a negative number; then calls
    /// `disconnect`. With `resetJUX` the account logs in anew first. False while another connect is under
    /// way.
    bool LoginConnect(std::int32_t wait, Disconnected disconnect, bool resetJUX);
    static void Sys_ConnectLoginServer(const std::string& ip, std::uint32_t port, std::uint64_t JuxID,
                                       std::uint64_t juxGameID, const std::string& juxToken,
                                       std::uint32_t AppVer);
    /// Ends the connection, or the connect that is under way: the game begins anew, or the session is over.
    static void Sys_CloseConnect();
    /// The connection is lost: offers to connect again. A lesson can't go on, so after one the game begins
    /// with the launch. Any number of signs of one loss may come.
    static void OnRespDisconnect(std::int32_t error);
    /// On the way into the game only the next answer leads on. One that doesn't come in time counts as a lost
    /// connection.
    static void ExpectAnswer(bool expected);

    /// A message of the library, for the handler of its number.
    static void OnRespNotify(std::int32_t type, const void* buffer) { MessageTable::Dispatch(type, buffer); }

    // Have the library call `OnRespDisconnect` and `OnRespNotify`.
    static void Sys_RegistConnectCloseNotify();
    static void Sys_RegisterMessageHandlerCallback();

    /// Of the network card; empty without one.
    static std::string GetMacAddress();

private:
    static constexpr std::int32_t connectWaitTime = 10;

    /// Lives while a connect is under way.
    struct Running;

    Routine Connect(std::shared_ptr<Running> running, std::int32_t polls, Disconnected disconnect,
                    bool resetJUX);
    Routine RestartSDK(std::int32_t polls, std::shared_ptr<bool> isReady);
    Routine Login(std::int32_t polls);
    void ConnectAgain();

    std::weak_ptr<Running> waitLogin;
    RoutineHandle _connect;
    DelayedCall _lateAnswer;
    /// When the connection was lost; until the dialog is confirmed or a login succeeds.
    bool _wasTeaching = false;
};
