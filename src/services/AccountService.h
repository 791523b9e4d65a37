#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>

#include "services/Accounts.h"
#include "services/ReceivedEvents.h"
#include "services/Records.h"
#include "services/Trouble.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

/// The account and configuration service that the offline client talks to: HTTP on loopback, on a free port,
/// for as long as this lives. It answers on threads of its own.
class AccountService {
public:
    /// On another port when the wanted one is taken.
    explicit AccountService(int wantedPort = 0);
    AccountService(const AccountService&) = delete;
    ~AccountService();

    /// "127.0.0.1:41234".
    std::string HostAndPort() const { return "127.0.0.1:" + std::to_string(_port); }
    int Port() const { return _port; }
    /// How many requests have come whose path has this part.
    int CountOf(const std::string& path) const;

    /// Makes it answer wrongly (`Troubles`), or changes and asks what it knows (`Records`). "event
    /// sdk.device" throws unless such an event has come, "asked page/store" unless somebody has asked for
    /// that.
    void Tell(const std::string& line);

private:
    void Handle(const httplib::Request& request, httplib::Response& response);
    void Wait(int seconds) const;

    Accounts _accounts;
    ReceivedEvents _events;
    Records _records;
    Troubles _troubles;
    mutable std::mutex _lock;
    std::vector<std::string> _paths;  // of all requests
    std::atomic<bool> _isEnding = false;
    std::unique_ptr<httplib::Server> _server;
    int _port = 0;
    std::thread _thread;
};
