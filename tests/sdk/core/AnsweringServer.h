#pragma once

#include <mutex>

#include <httplib.h>

#include "sdk/core/SdkTest.h"
#include "sdk/core/framework/Identity.h"

namespace JUX {

/// A server that keeps the last request and answers with the status and body that it is told.
class AnsweringServer : public SdkTest {
protected:
    AnsweringServer() {
        const auto handle = [this](const httplib::Request& request, httplib::Response& response) {
            const std::scoped_lock alone(_asked);  // some tests ask several things at once
            received = request;
            ++count;
            response.status = status;
            response.set_content(body, "application/json");
            response.set_header("Set-Cookie", "cookie-secret");
        };
        _server.Get(".*", handle);
        _server.Post(".*", handle);
        _server.set_keep_alive_max_count(1);
        host = "http://127.0.0.1:" + std::to_string(_server.bind_to_any_port("127.0.0.1"));
        _thread = std::thread([this] { _server.listen_after_bind(); });
        while (!_server.is_running())
            std::this_thread::yield();
        UDIDManager::SharedInstance().SetUDID("device-secret");
    }
    ~AnsweringServer() override {
        _server.stop();
        _thread.join();
    }

    httplib::Request received;
    std::atomic<int> count = 0;
    int status = 200;
    std::string body = R"({"error":{"code":0}})";
    std::string host;

private:
    std::mutex _asked;
    httplib::Server _server;
    std::thread _thread;
};

}  // namespace JUX
