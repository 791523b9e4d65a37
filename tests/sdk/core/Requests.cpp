/*
 * Sends real requests to a server on this machine and checks what goes over the wire, what is
 * logged and how answers are sorted. A test sets status and body, asks through ServiceCall or one
 * of the clients, and runs frames until the listener has written its outcome; received and count
 * then show what the server saw. ServiceCall goes through a list of hosts, the other clients ask
 * one address.
 */
#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/AnsweringServer.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/LegacyServiceClient.h"
#include "sdk/core/service/ServiceBaseListener.h"
#include "sdk/core/service/ServiceCall.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"

namespace JUX {
namespace {

using testing::ElementsAre;

// Stands for a host that can't be reached: no server is expected on port 1.
constexpr const char* deadHost = "http://127.0.0.1:1";

class SdkRequests : public AnsweringServer {
protected:
    /// The outcome's code, "-" and the text.
    std::string Call(ServiceRequest::RequestMethod method, std::vector<std::string> hosts,
                     const std::string& path = "/client/access_token") {
        std::string outcome;
        // The ServiceCall is a temporary and ends with this statement, while the listener writes
        // into the local outcome; so the frames below must run until it was called.
        ServiceCall("1001", "game-secret", "device-secret")
            .Call(ServiceRequest::Builder()
                      .SetServiceUrlBuilder({std::move(hosts), path})
                      .SetMethod(method)
                      .SetParameters({{"access_token", "token secret:+"}, {"type", "guest"}})
                      .SetRequestFinishListener([&](const JUXError& error, const std::string& text) {
                          outcome += error.code + "-" + text;
                      })
                      .Build());
        FramesUntil([&] { return !outcome.empty(); });
        return outcome;
    }
};

using Method = ServiceRequest::RequestMethod;

TEST_F(SdkRequests, SendsTheFormThatItSigns) {
    // PUT travels as POST, and the signed request line names POST.
    EXPECT_EQ(Call(Method::PUT, {host}), "0-" + body);
    EXPECT_EQ(received.method, "POST");
    EXPECT_EQ(received.get_param_value("access_token"), "token secret:+");
    const auto header = [&](const std::string& name) { return received.get_header_value(name); };
    // The digest is taken over the body as the server got it, so signing another text than the one
    // sent would show here.
    EXPECT_EQ(header("Digest"), "SHA-256=" + Crypto::ToBase64(Crypto::Sha256(received.body)));
    const std::string uiid = UIIDFactory::GetUIID();
    // The same order stands in the headers list below, with the request line last; a name, the
    // order or a line break changed on one side alone breaks the signature.
    const std::string signedText = "JUX-GameID: 1001\nJUX-UIID: " + uiid +
                                   "\nJUX-UDID: device-secret\nDigest: " + header("Digest") +
                                   "\nPOST /client/access_token HTTP/1.1";
    EXPECT_EQ(
        header("Authorization"),
        "hmac username=\"" + Deployment::Text("gateway.token") +
            "\", algorithm=\"hmac-sha1\", headers=\"JUX-GameID JUX-UIID JUX-UDID Digest request-line\", "
            "signature=\"" +
            Crypto::ToBase64(Crypto::HmacSha1(Deployment::Text("gateway.key"), signedText)) + "\"");
    // The fields are sorted by name, capitals first, with values unescaped, and the game's secret
    // follows the last one without a separator: type=guest and then game-secret. The nonce is read
    // back from the request, and Resource is the last part of the path.
    EXPECT_EQ(
        header("JUX-Sign"),
        MD5Helper::GetMd5String("JUX-GameId=1001&JUX-NonceStr=" + header("JUX-NonceStr") +
                                "&JUX-UDID=device-secret&JUX-UIID=" + uiid +
                                "&Resource=access_token&access_token=token secret:+&type=guestgame-secret"));
    EXPECT_EQ(header("JUX-Ver"), "2.3");
    EXPECT_EQ(header("Charset"), "UTF-8");
    EXPECT_THAT(header("User-Agent"), testing::HasSubstr(" JUXSDK/0.2.0-beta.1.1"));
    // The two signatures spell this name differently, but header names ignore case, so it is sent
    // just once.
    EXPECT_EQ(received.get_header_value_count("JUX-GameId"), 1u);
}

// The test's own secrets, such as device-secret, cookie-secret and token secret:+, hold the word
// secret, so one search finds them all. The calls go through a dead host, an error status and an
// unreadable answer, since each could log something else.
TEST_F(SdkRequests, LogsNothingSecret) {
    Call(Method::GET, {host});
    EXPECT_EQ(received.get_param_value("access_token"), "token secret:+");
    EXPECT_EQ(received.get_header_value("Digest"), "");
    Call(Method::POST, {deadHost, host});
    status = 500;
    Call(Method::GET, {host});
    body = "not JSON, answer-secret";
    status = 200;
    bool answered = false;
    ServiceFactory::CreateService("1001", "device-secret")
        .GetRequest(host + "/verify/key-secret/1", {}, 1000, DefaultRequestHeaders("device-secret"),
                    {this, [&](const JUXError&, const WebHeaders&, const std::string&) { answered = true; }},
                    host + "/verify");
    FramesUntil([&] { return answered; });
    // These show that requests are logged at all, without which the search below would prove
    // nothing. The logged address ends before the query.
    EXPECT_TRUE(Logged("Request URL:" + host + "/client/access_token\n"));
    EXPECT_TRUE(Logged("JUX-Sign"));
    EXPECT_TRUE(Logged("Set-Cookie"));
    for (const std::string& secret :
         {std::string("secret"), Deployment::Text("gateway.key"), Deployment::Text("gateway.token"),
          received.get_header_value("Authorization"), UIIDFactory::GetUIID()})
        EXPECT_FALSE(Logged(secret)) << secret;
}

TEST_F(SdkRequests, GoesFromHostToHostUntilOneAnswers) {
    ServiceURLBuilderManager& manager = ServiceURLBuilderManager::SharedInstance();
    struct Record : JUXNotificationObject {
        std::string GetTextData() const override { return R"({"ums_rr": {"prefixes": ["a", "b"]}})"; }
    };
    const auto preferred = [&] { return manager.GetServiceUrlBuilder(RuleType::UMS, "").GetPrefixes(); };
    const JUXNotification loaded{"APPCONF_DID_LOADED", std::make_shared<const Record>()};
    // Only a host that can't be reached hands over to the next. A status such as 500, 201 or 304
    // is an answer: the call ends there, with 1 request seen, and that host becomes the only
    // preferred one. With no host reached the preference stays a and b.
    struct {
        std::vector<std::string> hosts;
        int status;
        std::string outcome;
        int requests;
        std::vector<std::string> preferred;
    } cases[] = {
        {{deadHost, deadHost, host}, 200, "0-" + body, 1, {host}},
        {{host, deadHost}, 500, "906-", 1, {host}},
        {{host, deadHost}, 201, "6000-", 1, {host}},
        {{host, deadHost}, 304, "6000-", 1, {host}},
        {{deadHost}, 200, "4000-", 0, {"a", "b"}},
    };
    for (const auto& one : cases) {
        // Loads the rule anew, since the case before may have left its own host as the preferred
        // one.
        manager.OnNotification(loaded);
        count = 0;
        status = one.status;
        EXPECT_EQ(Call(Method::POST, one.hosts), one.outcome);
        EXPECT_EQ(count, one.requests);
        EXPECT_EQ(preferred(), one.preferred) << one.outcome;
    }
    ServiceRequest unsent;
    ServiceCall("1001", "", "").Call(unsent);
    unsent.SetServiceURLBuilder({{host}, "/"});
    unsent.SetMethod(Method::UPDATE);
    ServiceCall("1001", "", "").Call(unsent);
    count = 0;
    Frames(20);
    EXPECT_EQ(count, 0);
}

TEST_F(SdkRequests, AnswersAreSortedAndToldOnce) {
    struct Listener : ServiceBaseListener {
        std::string told;
        // The methods only return what to tell, and OnFinished runs it after the choice is made.
        // So when OnSuccess throws because data is missing, nothing has been told yet and
        // OnSysException alone speaks.
        Report Tell(std::string text) {
            return [this, text] { told += text; };
        }
        Report OnExceptionOccurred(const JUXError& error) override { return Tell("failed " + error.code); }
        Report OnBusinessError(int code, const Json&) override {
            return Tell("refused " + std::to_string(code));
        }
        Report OnSuccess(const Json& response) override { return Tell(JsonText(response.at("data"))); }
        Report OnSysException(const std::exception&) override { return Tell("unreadable"); }
    };
    // A code may also come as a text: "910" is told as 910.
    const std::pair<const char*, const char*> cases[] = {{R"({"error":{"code":0},"data":"good"})", "good"},
                                                         {R"({"error":{"code":"910"}})", "refused 910"},
                                                         {R"({"error":{"code":0}})", "unreadable"},
                                                         {"{}", "unreadable"},
                                                         {"null", "unreadable"},
                                                         {"<html>", "unreadable"},
                                                         {"", "failed 0"}};
    for (const auto& [text, expected] : cases) {
        Listener listener;
        listener.OnFinished(JUXError::NoneError(), text);
        EXPECT_EQ(listener.told, expected) << text;
    }
}

TEST_F(SdkRequests, PlainRequestsTellStatusOrHeaders) {
    const auto client = ServiceFactory::CreateService("1001", "device-secret");
    // The form with a status takes 304 as no error, while the form with headers makes it 6000. For
    // 404 both give 4000, and the status is told as 0.
    struct {
        int status;
        std::string general;
        std::string headers;
    } cases[] = {{200, "0 200 " + body, "0 " + body},
                 {304, "0 304 ", "6000 "},
                 {201, "6000 201 ", "6000 "},
                 {404, "4000 0 ", "4000 "}};
    for (const auto& one : cases) {
        status = one.status;
        std::string general, withHeaders;
        client.PostRequest(host + "/x", {{"a", "b c"}, {"none", std::nullopt}}, 1000, 1000, nullptr,
                           {this, [&](const JUXError& error, int code, const std::string& text) {
                                general = error.code + ' ' + std::to_string(code) + ' ' + text;
                            }});
        FramesUntil([&] { return !general.empty(); });
        // A parameter without a value is left out.
        EXPECT_EQ(received.body, "a=b%20c");
        client.GetRequest(
            host + "/x?a=1", {{"b", "x y"}}, 0, DefaultRequestHeaders("device-secret"),
            {this, [&](const JUXError& error, const WebHeaders& headers, const std::string& text) {
                 withHeaders = error.code + ' ' + text;
                 EXPECT_EQ(headers.empty(), error.IsOccurred());
             }});
        FramesUntil([&] { return !withHeaders.empty(); });
        // The address has a query already, so the parameter is joined with &.
        EXPECT_EQ(received.target, "/x?a=1&b=x%20y");
        EXPECT_EQ(general, one.general);
        EXPECT_EQ(withHeaders, one.headers);
    }
    EXPECT_EQ(received.get_header_value("User-Agent").find("JUXSDK"), std::string::npos)
        << "only the maker's hosts are told who asks";
}

TEST_F(SdkRequests, ModulesAskTheirOwnService) {
    struct Service : SimpleServiceClient {
        explicit Service(std::string host) : host(std::move(host)) {}
        std::string BaseURL() const override { return host + "/api/"; }
        std::string APIVersion() const override { return "1.1"; }
        using SimpleServiceClient::Get;
        std::string host;
    };
    // Unlike in the plain requests, 201 is a success here if the body can be read. A body of []
    // gives 5001 although it is valid JSON, a refusal by the service goes to businessErrorCode,
    // and 404 and 304 set failCode.
    struct {
        int status;
        std::string body;
        int fail;
        int business;
    } cases[] = {{201, R"({"error":{"code":0}})", 0, 0},
                 {201, "", 5001, 0},
                 {200, R"({"error":{"code":202}})", 0, 202},
                 {200, R"({"error":{"code":0}})", 0, 0},
                 {404, "", 1001, 0},
                 {304, "", 304, 0},
                 {200, "[]", 5001, 0}};
    for (const auto& one : cases) {
        status = one.status;
        body = one.body;
        int calls = 0;
        Service(host).Get("index/policies", {}, nullptr,
                          {this, [&](const JUXServiceClientResponse& response) {
                               ++calls;
                               EXPECT_EQ(response.failCode, one.fail);
                               EXPECT_EQ(response.businessErrorCode, one.business);
                               // The throw must not be taken for a failed request and lead to a
                               // second call, so calls is still 1 after more frames.
                               throw std::runtime_error("the listener's own fault");
                           }});
        FramesUntil([&] { return calls > 0; });
        Frames(5);
        EXPECT_EQ(calls, 1) << one.status << one.body;
    }
    // There are no parameters here, so Resource comes last and the secret follows it directly. It
    // is the whole path given to Get, index/policies.
    EXPECT_EQ(received.get_header_value("JUX-Sign"),
              MD5Helper::GetMd5String(
                  "JUX-GameId=1001&JUX-NonceStr=" + received.get_header_value("JUX-NonceStr") +
                  "&JUX-UDID=device-secret&JUX-UIID=" + UIIDFactory::GetUIID() + "&Resource=index/policies" +
                  JUXConfigurationManager::SharedInstance().GetConfiguration().SecretKey));
}

TEST_F(SdkRequests, UnfitRequestsFailAtOnce) {
    struct Broken : HTTPInterceptor {
        void InterceptRequest(HTTPRequest& request) override { request.GetHeaders().AddHeader("Taken", ""); }
    };
    struct Outcome : HTTPCallback {
        void OnResponse(const HTTPRequest&, const HTTPResponse&) override {}
        void OnConnectionError(const HTTPRequest&, const HTTPException& exception) override {
            code = exception.GetError();
        }
        int code = 0;
    };
    const auto ask = [&](const std::string& url, const std::string& method,
                         const HTTPRequestHeaders& headers) {
        HTTPClient client = HTTPFactory::CreateHTTPClient();
        client.AddHTTPInterceptor(std::make_shared<Broken>());
        const auto outcome = std::make_shared<Outcome>();
        client.Request(HTTPRequest::Builder().URL(url).Method(method).Headers(headers).Build())
            .Execute(outcome);
        // Read without running a frame: these failures are told from inside Execute. 0 would mean
        // that none was told.
        return outcome->code;
    };
    EXPECT_EQ(ask("", "GET", {}), 900);
    EXPECT_EQ(ask(host, "DELETE", {}), 903);
    // The interceptor adds Taken, which the request already has, and a name that is there twice is
    // refused.
    EXPECT_EQ(ask(host, "GET", {{"Taken", "x"}}), 904);
    const auto request = HTTPRequest::Builder().URL("/p?a=1&b=2&broken&c=3", {{"d", "x y"}}).Build();
    // The address keeps broken, which has no equals sign, but reading the parameters stops there,
    // so c isn't found, while d was given apart.
    EXPECT_EQ(request.GetURL(), "/p?a=1&b=2&broken&c=3&d=x%20y");
    std::vector<std::string> names;
    for (const auto& [name, value] : request.GetRawParameters())
        names.push_back(name);
    EXPECT_THAT(names, ElementsAre("a", "b", "d"));
}

}  // namespace
}  // namespace JUX
