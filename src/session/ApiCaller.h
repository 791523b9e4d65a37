#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <tuple>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/life/Signal.h"
#include "session/MessageTable.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/ScreenLock.h"

/// How a paired request ended.
enum class ClientSendApiErrorId : std::int32_t { SendSuccess, SendFail, TimeOut };

/// The part of `ApiCaller` that doesn't depend on its values: one call at a time, the screen's lock, and the
/// three ways in which a call ends.
class AApiCaller : public Tracked {
public:
    /// Gets the answer's number and record; -1 and null when none came.
    using DealRespApiFuncDelegate =
        std::function<void(ClientSendApiErrorId sendErrid, std::int32_t apiType, const void* buffer)>;

    bool waitingResponse() const { return _lock != nullptr; }
    std::int32_t callingApi() const { return _callingApi; }
    /// Whether the last call has got an answer, be it a refusal.
    bool wasAnswered() const { return _wasAnswered; }
    /// The numbers of its answers; the second is 0 when there is only one.
    std::int32_t respApi1() const { return _answers[0].number; }
    std::int32_t respApi2() const { return _answers[1].number; }
    int respApiCount() const { return respApi2() == 0 ? 1 : 2; }

protected:
    struct Answer {
        std::int32_t number = 0;
        DealRespApiFuncDelegate deal;
    };
    /// Of two answers the second one ends the call.
    AApiCaller(Answer first, Answer second);

    /// Does nothing while another call is waiting.
    void callApi(std::int32_t apiType, std::span<std::byte> bytes);

private:
    void onRespApi(const Answer& answer, bool ends, std::int32_t type, const void* buffer);
    void onScreenBlockClose();
    void Fail(ClientSendApiErrorId why);

    std::array<Answer, 2> _answers;
    std::int32_t _callingApi = 0;
    bool _wasAnswered = false;
    std::unique_ptr<ScreenLock> _lock;  // while a call waits
};

/// A request whose requester waits for its one answer and is told exactly once how that went. The screen is
/// locked meanwhile; when the lock lifts by itself the call has failed. Bound when it is made:
///
///     ApiCaller<bool, std::uint8_t> settleStage(ePacketId::A_SettleStage, &OnSettled);
///
///     void ZORProtocol::GalleonOrderRequest_Q_SettleStage(
///         Callback<void(bool, std::uint8_t)> onCallEndFunc) {
///         settleStage.callApi(ePacketId::Q_SettleStage, onCallEndFunc);
///     }
///     void OnSettled(eErrorId result, std::uint8_t stage) {
///         const bool done = SysPluginNet::CheckSuccess(result);
///         settleStage.callListenFunc(done, done ? stage : 0);
///     }
///
/// What the answer's handler must know of the request is kept beside the caller, and written only if
/// `!waitingResponse()`: a second request that is refused must not change it.
template <class... Result>
class ApiCaller : public AApiCaller {
public:
    using Listener = Callback<void(Result...)>;
    /// What listeners hear when no answer came.
    using Failure = std::function<std::tuple<Result...>()>;

    template <class Number, class... Parts>
    ApiCaller(Number answer, void (*handler)(Parts...), Failure failure = Nothing)
        : AApiCaller(Takes(answer, handler, failure), {}) {}
    /// For a request with two answers.
    template <class Number, class... Parts, class... Parts2>
    ApiCaller(Number answer, void (*handler)(Parts...), Number answer2, void (*handler2)(Parts2...),
              Failure failure = Nothing)
        : AApiCaller(Takes(answer, handler, failure), Takes(answer2, handler2, failure)) {}

    /// Sends the values back to back. The listener hears one result, once: that of the call which is still
    /// waiting, if there is one.
    template <class Number, class... Payload>
    void callApi(Number request, Listener onCallEndOneTimeFunc, const Payload&... payload) {
        if (onCallEndOneTimeFunc) {
            onRespOneTimeEvent.Remove(onCallEndOneTimeFunc);
            onRespOneTimeEvent.Add(onCallEndOneTimeFunc);
        }
        auto bytes = ZORProtocol::Bytes(payload...);
        AApiCaller::callApi(static_cast<std::int32_t>(request), bytes);
    }

    /// Tells the result. The answer's handler calls it.
    void callListenFunc(Result... result) {
        if (waitingResponse()) return Log::Error("未完成！");
        const Signal<Result...> once = std::exchange(onRespOneTimeEvent, {});
        once(result...);
        onRespEvent(result...);
    }

    /// Hears every result.
    Signal<Result...> onRespEvent;
    Signal<Result...> onRespOneTimeEvent;

private:
    static std::tuple<Result...> Nothing() { return {}; }

    template <class Number, class... Parts>
    Answer Takes(Number answer, void (*handler)(Parts...), Failure failure) {
        return {static_cast<std::int32_t>(answer),
                [this, failure, read = MessageTable::Reads(handler)](ClientSendApiErrorId error,
                                                                     std::int32_t type, const void* buffer) {
                    if (error == ClientSendApiErrorId::SendSuccess) return read(type, buffer);
                    std::apply([this](const auto&... result) { callListenFunc(result...); }, failure());
                }};
    }
};
