/*
 * Sends real requests over the loopback interface and checks what Web hands back. WebTest runs a
 * small HTTP server in a thread of its own, while the test's thread plays the game's frames, in
 * which answers are delivered. Keep stores the last answer and counts them all, so a test can tell
 * one call from two. The last test speaks HTTP through a bare socket instead, to see the exact
 * bytes that were sent and to break off an answer.
 */
#include "engine/web/Web.h"

#include <chrono>
#include <functional>
#include <optional>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"
#include "engine/web/Address.h"

namespace {

using namespace std::chrono_literals;

// Plays frames of 5 ms until done says so, with the game's clock moving as far as the thread
// sleeps. After 2000 frames, ten seconds or a little more, it gives up without a word, so callers
// check the result themselves.
void RunFramesUntil(const std::function<bool()>& done) {
    for (int frame = 0; frame < 2000 && !done(); ++frame) {
        std::this_thread::sleep_for(5ms);
        Clock::Advance(0.005);
        Arrivals::Run();
    }
}

// Is itself Tracked, so that it can be the owner of the callbacks that Keep makes.
class WebTest : public testing::Test, public Tracked {
protected:
    WebTest() {
        server.Get("/hello", [](const httplib::Request& request, httplib::Response& response) {
            response.set_header("X-Kind", "first");
            response.set_content("hello " + request.get_param_value("name"), "text/plain");
        });
        server.Post("/form", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(
                request.get_header_value("Content-Type") + " " + request.get_param_value("text"),
                "text/plain");
        });
        server.Get("/moved", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("/hello?name=again");
        });
        server.Get("/away", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("file:///etc/passwd");
        });
        server.Get("/elsewhere", [this](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("http://localhost:" + std::to_string(port) + "/hello");
        });
        server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            // Writes parts of 1 MiB and doesn't say that it is done, so the request ends when the
            // client gives up.
            response.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
                static const std::string part(1 << 20, 'x');
                return sink.write(part.data(), part.size());
            });
        });
        server.Get("/slow", [this](const httplib::Request&, httplib::Response&) {
            // 60,000 waits of 5 ms are five minutes, far longer than a test waits. The destructor
            // cuts them short through ending.
            for (int wait = 0; wait < 60'000 && !ending; ++wait)
                std::this_thread::sleep_for(5ms);
        });
        server.set_keep_alive_max_count(1);  // it waits for open connections before it stops
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        // Tests, and the stop in the destructor, must find the server running.
        while (!server.is_running())
            std::this_thread::sleep_for(1ms);
    }
    ~WebTest() override {
        // Has to come before the join: a handler of /slow would otherwise hold the server's thread
        // for minutes.
        ending = true;
        server.stop();
        thread.join();
    }

    std::string Address(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }
    WebCallback Keep() {
        return {this, [this](const WebAnswer& given) {
                    ++answers;
                    answer = given;
                }};
    }
    WebAnswer Ask(WebRequest request) {
        // An earlier answer would end the wait at once.
        answers = 0;
        Web::Get(std::move(request), Keep());
        RunFramesUntil([this] { return answers > 0; });
        return answer;
    }

    httplib::Server server;
    // Written by the test's thread and read by the server's, hence atomic.
    std::atomic<bool> ending = false;
    int port = 0;
    std::thread thread;
    int answers = 0;
    WebAnswer answer;
};

TEST_F(WebTest, AnswersOnceInALaterFrame) {
    Web::Get({Address("/hello?name=you")}, Keep());
    EXPECT_TRUE(Web::IsBusy());
    std::this_thread::sleep_for(200ms);
    // The answer has had time to arrive, but the clock hasn't moved on, so it must still be held
    // back.
    Arrivals::Run();
    EXPECT_EQ(answers, 0) << "the same frame";
    RunFramesUntil([this] { return answers > 0; });
    EXPECT_FALSE(Web::IsBusy());
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, "hello you");
    ASSERT_TRUE(answer.Header("x-kind"));
    EXPECT_EQ(*answer.Header("x-kind"), "first");
    EXPECT_FALSE(answer.Failed());
    EXPECT_EQ(answer.error, "");
    int frames = 0;
    // Plays twenty more frames, in which a second call would show.
    RunFramesUntil([&] { return ++frames > 20; });
    EXPECT_EQ(answers, 1);
}

TEST_F(WebTest, PostsFormsAndFollowsRedirects) {
    // %26 is an ampersand within the value, so it must reach the server still encoded and not part
    // the fields there.
    Web::Post({Address("/form")}, "text=a%20b%26c&other=1", Keep());
    RunFramesUntil([this] { return answers > 0; });
    EXPECT_EQ(answer.body, "application/x-www-form-urlencoded a b&c");
    EXPECT_EQ(Ask({Address("/moved")}).body, "hello again");
    EXPECT_EQ(answer.Header("Location"), nullptr) << "headers are those of the last answer";
}

TEST_F(WebTest, SecretsStayWithTheirHost) {
    const auto ask = [&](const char* path, bool isSecret) {
        return Ask({.address = Address(path), .headers = {{"X-Key", "secret"}}, .isSecret = isSecret}).body;
    };
    EXPECT_EQ(ask("/elsewhere", false), "hello ");
    EXPECT_EQ(ask("/elsewhere", true), "");
    EXPECT_EQ(answer.error, "a redirect leads to another host");
    EXPECT_EQ(ask("/moved", true), "hello again");

    // A path alone stays, and neither the case of the host nor its port matters. Going from https
    // to http doesn't count as staying, the other way round does. What stands before an @ is a
    // user's name, so the host there is b.test.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"https://a.test/b", "/c", true},
        {"https://a.test/b", "https://A.test:81/c", true},
        {"https://a.test/b", "http://a.test/c", false},
        {"https://a.test/b", "//b.test/c", false},
        {"https://a.test/b", "https://a.test@b.test", false},
        {"http://a.test/b", "https://a.test", true}};
    for (const auto& [from, to, stays] : cases)
        EXPECT_EQ(StaysWithHost(from, to), stays) << to;
}

TEST_F(WebTest, TellsHowItFailed) {
    const WebAnswer missing = Ask({Address("/missing?key=secret")});
    EXPECT_TRUE(missing.StatusFailed());
    EXPECT_FALSE(missing.networkFailed);
    EXPECT_EQ(missing.error, "status 404");

    // Each of these fails without a usable answer. The message must not repeat the address's
    // query, since keys may stand in it, and what had arrived of a body is dropped.
    const std::pair<const char*, WebRequest> cases[] = {
        {"no server", {"http://127.0.0.1:1/?key=secret"}},
        {"time-out", {.address = Address("/slow?key=secret"), .timeout = 1}},
        {"other scheme", {"file:///etc/passwd"}},
        {"redirect to another scheme", {Address("/away")}},
        {"no end", {Address("/endless")}},
        {"no address", {"?key=secret"}},
        {"header in a header", {Address("/hello"), {{"Name", "a\r\nOther: b"}}}}};
    for (const auto& [name, request] : cases) {
        const WebAnswer failed = Ask(request);
        EXPECT_TRUE(failed.networkFailed) << name;
        EXPECT_NE(failed.error, "") << name;
        EXPECT_EQ(failed.error.find("secret"), std::string::npos) << name;
        EXPECT_EQ(failed.body, "") << name;
    }
}

TEST_F(WebTest, AnAbortedRequestFailsOnce) {
    const Web::Number number = Web::Get({Address("/slow")}, Keep());
    Web::Abort(number);
    Web::Abort(number);
    // Abort doesn't call back from within itself; the failure comes with a later frame.
    EXPECT_EQ(answers, 0);
    RunFramesUntil([] { return !Web::IsBusy(); });
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(answer.networkFailed);
    Web::Abort(number);
    EXPECT_FALSE(Web::IsBusy());
}

TEST_F(WebTest, ARequestEndsWithItsOwner) {
    auto owner = std::make_unique<Tracked>();
    bool called = false;
    Web::Get({Address("/slow")}, {owner.get(), [&](const WebAnswer&) { called = true; }});
    EXPECT_TRUE(Web::IsBusy());
    owner.reset();
    EXPECT_FALSE(Web::IsBusy());
    // A whole other request goes by, which gives a late call to the dead owner's callback time to
    // show.
    EXPECT_EQ(Ask({Address("/hello")}).status, 200);
    EXPECT_FALSE(called);
}

TEST_F(WebTest, TheProgramEndsWithoutWaiting) {
    // EXPECT_EXIT runs this in a child process, so the exit ends that one and not the tests. The
    // short sleep lets the request get under way first.
    const auto end = [this] {
        Web::Get({Address("/slow")}, Keep());
        std::this_thread::sleep_for(50ms);
        std::exit(7);
    };
    const auto begin = std::chrono::steady_clock::now();
    EXPECT_EXIT(end(), testing::ExitedWithCode(7), "");
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 60s) << "the answer takes minutes";
}

/// Answers one request by hand: a ready-made server sorts the headers.
TEST(Web, SendsHeadersInOrderAndNoticesACutAnswer) {
    const int listening = socket(AF_INET, SOCK_STREAM, 0);
    // The port is left at zero, so the system picks a free one and getsockname reads it back. All
    // this is asserted before the thread starts, because a return with an unjoined thread would
    // end the program.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* place = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    ASSERT_EQ(bind(listening, place, length), 0);
    ASSERT_EQ(listen(listening, 1), 0);
    ASSERT_EQ(getsockname(listening, place, &length), 0);

    std::string received;
    std::thread server([&] {
        const int connection = accept(listening, nullptr, nullptr);
        char part[4096];
        // One read may bring a part of the headers, so it reads on until the blank line that ends
        // them.
        while (received.find("\r\n\r\n") == received.npos)
            received.append(
                part, static_cast<std::size_t>(std::max<ssize_t>(0, read(connection, part, sizeof part))));
        // Promises 100 bytes and sends four.
        const std::string_view cut = "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
        EXPECT_GT(write(connection, cut.data(), cut.size()), 0);
        close(connection);
    });
    const Tracked owner;
    std::optional<WebAnswer> answer;
    Web::Get({"http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/",
              {{"Zebra", "1"}, {"Empty", ""}, {"Ant", "2"}, {"Zebra", "3"}}},
             {&owner, [&](const WebAnswer& given) { answer = given; }});
    RunFramesUntil([&] { return answer.has_value(); });
    // The thread fills received without a lock, so it has to be over before the text is looked at.
    server.join();
    close(listening);
    EXPECT_THAT(received, testing::HasSubstr("\r\nZebra: 1\r\nEmpty:\r\nAnt: 2\r\nZebra: 3\r\n"));
    ASSERT_TRUE(answer);
    EXPECT_TRUE(answer->networkFailed);
    EXPECT_EQ(answer->body, "");
}

}  // namespace
