#pragma once

#include <functional>
#include <string_view>

#include "native/IvraInterface.h"

/// What the client registered, and the work that waits for the next `Ivra_Update`.
namespace library {

struct ClientCallbacks {
    DebugCallback debug = nullptr;
    OnLogInfoCallback log = nullptr;
    OnLogPackedErrorIDCallback packedError = nullptr;
    ConnectCloseCallback connectClosed = nullptr;
    MessageCallback message = nullptr;
    GetStringCallback getString = nullptr;
    GetIntCallback getInt = nullptr;
    GetFloatCallback getFloat = nullptr;
    GetVector3Callback getVector3 = nullptr;
    GetBoolCallback getBool = nullptr;
    SetStringCallback setString = nullptr;
    SetIntCallback setInt = nullptr;
    SetFloatCallback setFloat = nullptr;
    SetVector3Callback setVector3 = nullptr;
    SetBoolCallback setBool = nullptr;
    GetTransformCallback getLocalPosition = nullptr, getLocalRotation = nullptr, getLocalScale = nullptr;
    SetTransformCallback setLocalPosition = nullptr, setLocalRotation = nullptr, setLocalScale = nullptr;
    DoFunctionCallback doFunction = nullptr;
    DoFunctionByNameCallback doFunctionByName = nullptr;
    DoFunctionByIndexCallback doFunctionByIndex = nullptr;
};
extern ClientCallbacks client;

/// Callers lock the screen or change their own state right after a call: whatever answers it waits for an
/// update.
void Later(std::function<void()> work);
/// The same after so many seconds of the library's time.
void After(double seconds, std::function<void()> work);
/// Each update, before the answers leave that wait for it. What this changes is written before, too.
void BeforeAnswers(std::function<void()> work);
/// Goes on by itself, with the seconds since the last update. What needs a client: `network::EachUpdate`.
///
///     const library::EachUpdate follows([](double seconds) { ... });
struct EachUpdate {
    explicit EachUpdate(std::function<void(double seconds)> work);
};

/// While the disk is busy with what the answers tell, they wait, and all that comes after them: an update
/// does nothing then, and a later one has its seconds.
void Update(double seconds);
/// When the client ends the library, and before that whenever the state should be safe.
void Exit();

/// Seconds of updates since the start.
double Seconds();

enum class LogLevel { Log, Warning, Error };
void Write(LogLevel level, std::string_view text);

}  // namespace library
