/*
 * Carries the client's requests to their handlers and the answers back. Receive copies the bytes
 * and gives them to Arrive, which runs Handle at once or queues it. Handle finds the handler by
 * number, and what that sends goes through Later to the client's message callback. Receive has no
 * effect before Connect, and Later drops work whose connection has ended.
 */
#include "ivra/core/Network.h"

#include <algorithm>
#include <deque>
#include <limits>
#include <map>
#include <utility>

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

double delay = 0;
struct Coming {
    double time;
    std::function<void()> arrive;
};
std::deque<Coming> coming;  // on this one, in the order in which the client sent it
void ArriveUntil(double time) {
    while (!coming.empty() && coming.front().time <= time) {
        // Taken out before it runs, since the work may itself add to the queue or clear it through
        // Connect.
        const Coming first = std::move(coming.front());
        coming.pop_front();
        first.arrive();
    }
}
const EachUpdate arrivals([] { ArriveUntil(library::Seconds()); });

void Refuse(Request& request, const Refusal& refusal, std::uint32_t code) {
    if (refusal.tell) return refusal.tell(request, Protocol::eErrorId{code});
    if (refusal.size == 0) return;
    Message answer(refusal.answer);
    // With codeAt 4 and size 12: four zeros, the code in bytes 4 to 7, then zeros up to 12. The
    // max below keeps the code whole when size is smaller than its end.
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

void Handle(std::int32_t number, std::span<const std::byte> bytes) {
    ++received;
    const auto found = Requests().find(number);
    if (found == Requests().end())
        return library::Write(library::LogLevel::Log,
                              "request " + std::to_string(number) + " isn't known here");
    const Known& known = found->second;
    Request request(number, bytes);
    if (const auto failure = failures::Take(known.name, std::to_string(number))) {
        // A failure without a code ends here too, with neither handler nor answer.
        if (failure->code) Refuse(request, known.refusal, *failure->code);
        return;
    }
    known.handler(request);
    if (request.broken)
        library::Write(library::LogLevel::Warning, known.name + " was shorter than its record");
}

void Later(std::function<void()> work) {
    // The number is kept from the moment of asking: work asked on connection 3 is dropped once
    // Connect has made it 4, though connected is true again.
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

void SetDelay(double seconds) {
    delay = seconds;
}

void Arrive(std::function<void()> work) {
    // Without a delay it still queues behind what is on its way: one asked at 10 with delay 5
    // comes at 15, and one asked at 11 with delay 0 waits for it.
    if (delay <= 0 && coming.empty()) return work();
    coming.push_back({library::Seconds() + delay, std::move(work)});
}

void ArriveAll() {
    if (connected) ArriveUntil(std::numeric_limits<double>::infinity());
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
    // Cleared before the callback, so a Disconnect from within it returns at once.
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
    coming.clear();
    // The queue was just emptied, so the login runs before any request of this connection.
    if (Login()) Arrive([playerId, sent = std::string(token ? token : "")] { Login()(playerId, sent); });
}

void Close() {
    ++connection;
    connected = false;
}

bool Receive(std::int32_t number, std::span<const std::byte> bytes) {
    if (!connected) return false;
    // The span only views the caller's memory, so a copy goes along for a Handle that may run
    // later.
    Arrive([number, sent = std::vector(bytes.begin(), bytes.end())] { Handle(number, sent); });
    return true;
}

}  // namespace network
