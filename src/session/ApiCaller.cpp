/*
 * Runs one request at a time, with `_lock` as both the screen's lock and the sign that a call is
 * waiting. The constructor enters handlers for the answers; an answer, a failed send or the lock's
 * closing then ends the call.
 */
#include "session/ApiCaller.h"

#include "data/log/TagLog.h"
#include "engine/core/Log.h"

using enum ClientSendApiErrorId;

AApiCaller::AApiCaller(Answer first, Answer second) : _answers{std::move(first), std::move(second)} {
    const bool hasSecond = respApiCount() == 2;
    const auto take = [this](const Answer& answer, bool ends) {
        MessageTable::Set(answer.number, {this, [this, &answer, ends](std::int32_t type, const void* buffer) {
                                              onRespApi(answer, ends, type, buffer);
                                          }});
    };
    take(_answers[0], !hasSecond);
    if (hasSecond) take(_answers[1], true);
}

void AApiCaller::callApi(std::int32_t apiType, std::span<std::byte> bytes) {
    if (_lock) return Log::Error("重複呼叫 Api : {}", apiType);
    _callingApi = apiType;
    _lock = std::make_unique<ScreenLock>(Callback<void()>(this, &AApiCaller::onScreenBlockClose));
    if (ZORProtocol::SendBytes(apiType, bytes)) return;
    Log::Error("呼叫 Api 失敗！{}", apiType);
    // Released before `Fail`, since `callListenFunc` refuses to report while a call is waiting.
    _lock.reset();
    Fail(SendFail);
}

void AApiCaller::onRespApi(const Answer& answer, bool ends, std::int32_t type, const void* buffer) {
    // An answer that nobody waits for is logged, yet still dealt with below.
    if (!_lock)
        Log::Info("額外收到 Response：{}", type);
    else if (ends)
        _lock.reset();
    _wasAnswered = true;
    answer.deal(SendSuccess, type, buffer);
}

void AApiCaller::onScreenBlockClose() {
    ApiLog::LogApiErr(_callingApi, "呼叫 Api 逾時");
    _lock.reset();
    Fail(TimeOut);
}

void AApiCaller::Fail(ClientSendApiErrorId why) {
    _wasAnswered = false;
    // A caller with one answer leaves the second `deal` empty, and calling an empty
    // `std::function` throws.
    for (const Answer& answer : _answers)
        if (answer.deal) answer.deal(why, -1, nullptr);
}
