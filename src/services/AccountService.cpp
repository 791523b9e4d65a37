/*
 * Runs an HTTP server on loopback, on a thread that lives as long as the object. Every GET and
 * POST passes through Handle, which notes the path, asks _troubles whether this request should go
 * wrong, and otherwise has _events or Answer fill in the response. Tell steers later answers or
 * checks what has come, and CountOf searches the noted paths, which _lock guards against the
 * server's threads.
 */
#include "services/AccountService.h"

#include <algorithm>
#include <chrono>

#include <httplib.h>

#include "services/Answers.h"

using httplib::Request;
using httplib::Response;

namespace {

/// Promises the whole answer and ends after half of it.
void Cut(Response& response) {
    // The half is copied before the body is cleared. For 100 bytes the provider writes 50 at
    // offset 0 and returns false when asked again at offset 50, which makes httplib break off. The
    // old Content-Type goes because set_content_provider adds its own.
    const std::string half = response.body.substr(0, response.body.size() / 2);
    const std::size_t promised = response.body.size();
    response.body.clear();
    response.headers.erase("Content-Type");
    response.set_content_provider(promised, "application/json",
                                  [half](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                                      return offset == 0 && sink.write(half.data(), half.size());
                                  });
}

int Bind(httplib::Server& server, int wantedPort) {
    constexpr const char* host = "127.0.0.1";
    server.set_socket_options([](socket_t socket) {  // the usual ones let two services share a port
        const int yes = 1;
        // On POSIX systems this lets a new run bind the port while connections of the last one are
        // still winding down.
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    // A wanted port of 0 means any. The result is the port in use, or not positive when none could
    // be bound, which the constructor checks.
    if (wantedPort > 0 && server.bind_to_port(host, wantedPort)) return wantedPort;
    return server.bind_to_any_port(host);
}

}  // namespace

AccountService::AccountService(int wantedPort) : _server(std::make_unique<httplib::Server>()) {
    const auto handle = [this](const Request& request, Response& response) { Handle(request, response); };
    _server->Get(".*", handle);
    _server->Post(".*", handle);
    _server->set_keep_alive_max_count(1);  // it waits for open connections before it stops
    _port = Bind(*_server, wantedPort);
    if (_port <= 0) throw std::runtime_error("the local service finds no free port");
    _thread = std::thread([this] { _server->listen_after_bind(); });
    // httplib's stop() has no effect before the server runs, so a destructor that came too early
    // would join a thread that goes on listening.
    while (!_server->is_running())
        std::this_thread::yield();
}

AccountService::~AccountService() {
    // Set before the server stops, so that a request held in Wait gives up within about 20 ms
    // instead of holding up the end for its whole delay.
    _isEnding = true;
    _server->stop();
    _thread.join();
}

int AccountService::CountOf(const std::string& path) const {
    const std::lock_guard lock(_lock);
    return static_cast<int>(std::count_if(_paths.begin(), _paths.end(), [&](const std::string& asked) {
        return asked.find(path) != asked.npos;
    }));
}

void AccountService::Tell(const std::string& line) {
    constexpr std::string_view asked = "asked ", event = "event ";
    // Order decides who gets the line: the two checks first, then _records, and _troubles only for
    // what _records doesn't take.
    if (line.starts_with(event)) return _events.Expect(line.substr(event.size()));
    if (line.starts_with(asked)) {
        if (CountOf(line.substr(asked.size())) == 0) throw std::runtime_error("nobody has asked for that");
    } else if (!_records.Tell(line)) {
        _troubles.Tell(line);
    }
}

void AccountService::Handle(const Request& request, Response& response) {
    {
        // The lock ends with this block, so a request that is delayed below doesn't hold up the
        // others or CountOf.
        const std::lock_guard lock(_lock);
        _paths.push_back(request.path);
    }
    const Trouble trouble = _troubles.Take(request.path);
    // A delay only postpones: the request then gets its ordinary answer.
    if (trouble.kind == Trouble::Kind::Delay) Wait(trouble.number);
    // What it refuses changes nothing here; what gets lost on the way has been done.
    if (trouble.kind == Trouble::Kind::Refuse)
        return response.set_content(ErrorAnswer(trouble.number), "application/json");
    if (trouble.kind == Trouble::Kind::Fail) {
        response.status = trouble.number;
        return;
    }
    if (request.method == "POST" && request.path == "/events")
        response.set_content(ErrorAnswer(_events.Answer(request)), "application/json");
    else if (!Answer(request, response, _accounts, _records))
        response.status = 404;
    if (trouble.kind == Trouble::Kind::Cut) Cut(response);
    if (trouble.kind == Trouble::Kind::Nonsense)
        response.set_content("<html>Sign in to this network</html>", "text/html");
}

void AccountService::Wait(int seconds) const {
    using namespace std::chrono;
    const auto end = steady_clock::now() + std::chrono::seconds(seconds);
    while (!_isEnding && steady_clock::now() < end)
        std::this_thread::sleep_for(20ms);
}
