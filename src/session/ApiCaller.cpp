#include "session/ApiCaller.h"

#include "engine/core/Log.h"
#include "ui/dialog/UIScreenBlock.h"

using enum ClientSendApiErrorId;

AApiCaller::AApiCaller(Answer first, Answer second) : _answers{std::move(first), std::move(second)} {
    const bool hasSecond = _answers[1].number != 0;
    const auto take = [this](const Answer& answer, bool ends) {
        MessageTable::Set(answer.number, {this, [this, &answer, ends](std::int32_t type, const void* buffer) {
                                              onRespApi(answer, ends, type, buffer);
                                          }});
    };
    take(_answers[0], !hasSecond);
    if (hasSecond) take(_answers[1], true);
}

void AApiCaller::callApi(std::int32_t apiType, std::span<std::byte> bytes) {
    if (_waitingResponse) return Log::Error("重複呼叫 Api : {}", apiType);
    _callingApi = apiType;
    _waitingResponse = true;
    UIScreenBlock::OnUnLockEventOneTime().Add({this, &AApiCaller::onScreenBlockClose});
    UIScreenBlock::Lock(true);
    if (!ZORProtocol::SendBytes(apiType, bytes)) {
        Log::Error("呼叫 Api 失敗！{}", apiType);
        EndWait();
        Fail(SendFail);
    }
}

void AApiCaller::onRespApi(const Answer& answer, bool ends, std::int32_t type, const void* buffer) {
    if (!_waitingResponse)
        Log::Info("額外收到 Response：{}", type);
    else if (ends)
        EndWait();
    answer.deal(SendSuccess, type, buffer);
}

void AApiCaller::onScreenBlockClose() {
    if (!_waitingResponse) return;
    Log::Error("呼叫 Api 逾時 {}", _callingApi);
    _waitingResponse = false;
    Fail(TimeOut);
}

void AApiCaller::EndWait() {
    _waitingResponse = false;
    UIScreenBlock::OnUnLockEventOneTime().Remove({this, &AApiCaller::onScreenBlockClose});
    UIScreenBlock::Lock(false);
}

void AApiCaller::Fail(ClientSendApiErrorId why) {
    for (const Answer& answer : _answers)
        if (answer.deal) answer.deal(why, -1, nullptr);
}
