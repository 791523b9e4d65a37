#include "ivra/core/Network.h"

#include <map>

#include "ivra/core/Library.h"

namespace network {
namespace {

struct Known {
    std::string name;
    std::size_t answerSize;
    Handler handler;
};
auto& Requests() {
    static std::map<std::int32_t, Known> requests;
    return requests;
}

std::function<void(std::uint64_t, const std::string&)> login;
std::map<std::string, std::uint32_t> refused;  // by name or number
std::map<std::string, bool> ignored;
int connection = 0;  // grows with each; what was sent on an old one is dropped
bool connected = false;

template <class Map>
auto TakeFailure(Map& failures, const Known& request, std::int32_t number) {
    auto node = failures.extract(request.name);
    return node.empty() ? failures.extract(std::to_string(number)) : std::move(node);
}

}  // namespace

On::On(std::int32_t number, std::string name, std::size_t answerSize, Handler handler) {
    Requests()[number] = {std::move(name), answerSize, std::move(handler)};
}

void Send(Message message) {
    library::Later([message = std::move(message), sentOn = connection]() mutable {
        if (!connected || sentOn != connection || !library::client.message) return;
        message.bytes.resize(message.bytes.size() + 8);  // a reader that looks one number too far finds zeros
        library::client.message(message.number, message.bytes.data());
    });
}

bool IsConnected() {
    return connected;
}

void Disconnect(std::int32_t error) {
    if (!connected) return;
    connected = false;
    if (library::client.connectClosed) library::client.connectClosed(error);
}

void OnLogin(std::function<void(std::uint64_t, const std::string&)> run) {
    login = std::move(run);
}
void RefuseNext(const std::string& request, std::uint32_t code) {
    refused[request] = code;
}
void IgnoreNext(const std::string& request) {
    ignored[request] = true;
}

void Connect(const char*, std::uint32_t, std::uint64_t playerId, std::uint64_t, const char* token,
             std::uint32_t) {
    ++connection;
    connected = true;
    if (login) login(playerId, token ? token : "");
}

void Close() {
    ++connection;
    connected = false;
}

bool Receive(std::int32_t number, std::span<const std::byte> bytes) {
    if (!connected) return false;
    const auto found = Requests().find(number);
    if (found == Requests().end()) {
        library::Write(library::LogLevel::Log, "request " + std::to_string(number) + " isn't known here");
        return true;
    }
    const Known& known = found->second;
    if (!TakeFailure(ignored, known, number).empty()) return true;
    if (const auto refusal = TakeFailure(refused, known, number); !refusal.empty()) {
        Message answer(number + 1, refusal.mapped());
        if (answer.bytes.size() < known.answerSize) answer.bytes.resize(known.answerSize);
        if (known.answerSize > 0) Send(std::move(answer));
        return true;
    }
    Request request(number, bytes);
    known.handler(request);
    if (request.broken)
        library::Write(library::LogLevel::Warning, known.name + " was shorter than its record");
    return true;
}

}  // namespace network
