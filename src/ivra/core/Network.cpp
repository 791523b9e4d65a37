#include "ivra/core/Network.h"

#include <algorithm>
#include <map>

#include "ivra/core/Failures.h"
#include "ivra/core/Library.h"

namespace network {
namespace {

struct Known {
    std::string name;
    Refusal refusal;
    Handler handler;
};
auto& Requests() {
    static std::map<std::int32_t, Known> requests;
    return requests;
}

/// Set while the library is being loaded, as requests are.
auto& Login() {
    static std::function<void(std::uint64_t, const std::string&)> login;
    return login;
}
int connection = 0;  // grows with each; what was sent on an old one is dropped
bool connected = false;
std::uint32_t received = 0;  // on this one

void Refuse(Request& request, const Refusal& refusal, std::uint32_t code) {
    if (refusal.tell) return refusal.tell(request, Protocol::eErrorId{code});
    if (refusal.size == 0) return;
    Message answer(refusal.answer);
    answer.bytes.resize(refusal.codeAt);
    answer.Add(code);
    answer.bytes.resize(std::max(answer.bytes.size(), refusal.size));
    Send(std::move(answer));
}

}  // namespace

On::On(std::int32_t number, std::string name, Refusal refusal, Handler handler) {
    if (refusal.answer == 0) refusal.answer = number + 1;
    Requests().insert_or_assign(number, Known{std::move(name), refusal, std::move(handler)});
}

void Later(std::function<void()> work) {
    library::Later([work = std::move(work), askedOn = connection] {
        if (connected && askedOn == connection) work();
    });
}

void Send(Message message) {
    Later([message = std::move(message)]() mutable {
        if (!library::client.message) return;
        message.bytes.resize(message.bytes.size() + 8);  // a reader that looks one number too far finds zeros
        library::client.message(message.number, message.bytes.data());
    });
}

bool IsConnected() {
    return connected;
}
EachUpdate::EachUpdate(void (*work)()) {
    library::EachUpdate([work](double) {
        if (connected) work();
    });
}
BeforeAnswers::BeforeAnswers(void (*work)()) {
    library::BeforeAnswers([work] {
        if (connected) work();
    });
}

std::uint32_t Received() {
    return received;
}

void Disconnect(std::int32_t error) {
    if (!connected) return;
    connected = false;
    if (library::client.connectClosed) library::client.connectClosed(error);
}

void OnLogin(std::function<void(std::uint64_t, const std::string&)> run) {
    Login() = std::move(run);
}

void Connect(const char*, std::uint32_t, std::uint64_t playerId, std::uint64_t, const char* token,
             std::uint32_t) {
    ++connection;
    connected = true;
    received = 0;
    if (const auto& login = Login()) login(playerId, token ? token : "");
}

void Close() {
    ++connection;
    connected = false;
}

bool Receive(std::int32_t number, std::span<const std::byte> bytes) {
    if (!connected) return false;
    ++received;
    const auto found = Requests().find(number);
    if (found == Requests().end()) {
        library::Write(library::LogLevel::Log, "request " + std::to_string(number) + " isn't known here");
        return true;
    }
    const Known& known = found->second;
    Request request(number, bytes);
    if (const auto failure = failures::Take(known.name, std::to_string(number))) {
        if (failure->code) Refuse(request, known.refusal, *failure->code);
        return true;
    }
    known.handler(request);
    if (request.broken)
        library::Write(library::LogLevel::Warning, known.name + " was shorter than its record");
    return true;
}

}  // namespace network
