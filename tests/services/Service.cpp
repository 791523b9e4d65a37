/*
 * Starts the account service within the test and asks it over HTTP as devices would. Asking sends
 * a device's id with its requests and reads the answers as JSON, so one service can be asked by
 * several devices. Accounts, signatures and told terms lie in files under service/, which is why
 * some tests delete a file first and then start a second service to see what was kept. Other tests
 * give the service orders through Tell and check how its next answers change.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "services/AccountService.h"

namespace {

/// A device that asks the service.
struct Asking {
    explicit Asking(const AccountService& service, std::string device)
        : client("http://" + service.HostAndPort()), headers{{"JUX-UDID", std::move(device)}} {}

    // httplib takes the parameters before the headers for Get and after them for Post. These two
    // methods hide the difference.
    Json Get(const std::string& path, const httplib::Params& parameters = {}) {
        return Read(client.Get(path, parameters, headers));
    }
    Json Post(const std::string& path, const httplib::Params& form = {}) {
        return Read(client.Post(path, headers, form));
    }
    // A request that got no answer becomes the plain text "no answer", which a test can compare
    // like any other document.
    static Json Read(const httplib::Result& result) {
        return result ? ParseJson(result->body) : Json("no answer");
    }
    // Needs an answer that has error.code. On a const document a missing key isn't added, and the
    // text "no answer" makes the lookup throw.
    static int Code(const Json& answer) { return answer["error"]["code"].get<int>(); }

    httplib::Client client;
    httplib::Headers headers;
};

TEST(AccountService, KnowsDevicesOverRestarts) {
    // With a file left by an earlier run the phone might already be known, and the "0" expected
    // below would be wrong.
    Files::Delete("service/accounts.json");
    std::string id, key;
    {
        // This service ends with the block, so the next one has nothing but the stored file to
        // know the phone by.
        const AccountService service;
        Asking phone(service, "phone-id");
        EXPECT_EQ(phone.Get("/client/binding/guest")["data"]["juxid"], "0");
        // The id "0" means that the device has no account yet, so there is nothing to renew a
        // token for.
        EXPECT_NE(Asking::Code(phone.Post("/client/access_token/guest")), 0);
        const Json login = phone.Post("/client/member/guest");
        id = login["data"]["juxid"];
        key = login["data"]["access_token"];
        EXPECT_EQ(login["data"]["token_info"]["type"], "guest");
        EXPECT_EQ(Asking(service, "other").Get("/client/binding/guest")["data"]["juxid"], "0");
    }
    const AccountService service;
    Asking phone(service, "phone-id");
    EXPECT_EQ(phone.Get("/client/binding/guest")["data"]["juxid"], id);
    // The key given out before the restart is still accepted.
    EXPECT_EQ(Asking::Code(phone.Get("/client/access_token", {{"access_token", key}})), 0);
    // Logging in again keeps the juxid but replaces the key, so the older key is answered with 910
    // from then on.
    EXPECT_EQ(phone.Post("/client/access_token/guest")["data"]["juxid"], id);
    EXPECT_EQ(Asking::Code(phone.Get("/client/access_token", {{"access_token", key}})), 910)
        << "a newer login";
    const std::string stored = Files::Read("service/accounts.json").value();
    // The file must allow the device and its key to be recognised without holding either of them
    // as plain text.
    EXPECT_EQ(stored.find("phone-id"), stored.npos);
    EXPECT_EQ(stored.find(key), stored.npos);
}

TEST(AccountService, KeepsItsPortUnlessItIsTaken) {
    // Kept outside the block, because the port is asked for again after the first service has let
    // it go.
    int port = 0;
    {
        const AccountService service;
        port = service.Port();
        // The first service still holds the port, so the second one must start on another instead
        // of failing.
        EXPECT_NE(AccountService(port).Port(), port);
    }
    const AccountService service(port);
    EXPECT_EQ(service.Port(), port);
    EXPECT_EQ(Asking(service, "new").Get("/client/binding/guest")["data"]["juxid"], "0");
}

TEST(AccountService, BindsPlatforms) {
    const AccountService service;
    Asking one(service, "one");
    const std::string key = one.Post("/client/member/guest")["data"]["access_token"];
    const httplib::Params google{{"access_token", key}, {"type", "googleplus"}, {"platform_token", "{}"}};
    EXPECT_EQ(one.Post("/client/binding/platform", google)["data"]["type"], "googleplus");
    // Two bindings: the guest login it began with and the googleplus one just added.
    EXPECT_EQ(one.Get("/client/member/binding", google)["data"].size(), 2u);
    // Logging in with facebook creates a player of its own. Binding facebook to the first player
    // is then refused with 12204, and the answer names the player who has it.
    const std::string other = one.Post("/client/member/platform", {{"type", "facebook"}})["data"]["juxid"];
    const Json refused = one.Post("/client/binding/platform", {{"access_token", key}, {"type", "facebook"}});
    EXPECT_EQ(Asking::Code(refused), 12204);
    EXPECT_EQ(refused["data"]["bound_juxid"], other);
}

TEST(AccountService, AnswersTheModules) {
    const AccountService service;
    Asking phone(service, "phone");
    EXPECT_EQ(phone.Get("/api/index/policies")["data"].size(), 2u);
    const Json letter = phone.Get("/mail/1002/1")["data"];
    EXPECT_EQ(letter["text_id"], "1");
    EXPECT_EQ(letter["title"], "工坊来信") << "in the language of the game's players";
    EXPECT_EQ(phone.Get("/mail/1001/7")["error"]["code"], 404) << "nobody has written it";
    const auto translate = [&](const char* target, const char* texts) {
        return phone.Post("/api/translate.php",
                          {{"target", target}, {"detect", "1"}, {"texts", texts}})["data"];
    };
    // Cancel has a translation. A text without one comes back behind the target language in
    // brackets, so hello becomes [zh-CN] hello.
    EXPECT_EQ(translate("zh-CN", R"(["Cancel", "hello"])").dump(),
              R"([{"t":"取消","l":"en"},{"t":"[zh-CN] hello","l":"en"}])");
    // A named text is answered by an object under the same name. From English to English it stays
    // unmarked.
    EXPECT_EQ(translate("en", R"([{"name": "hello"}])")["name"]["t"], "hello");
    EXPECT_EQ(phone.Post("/api/translate.php", {{"texts", "broken"}})["error"]["code"], 400);
}

TEST(AccountService, RemembersWhoHasSignedWhichTerms) {
    Files::Delete("service/records.json");
    // Logs in afresh for each question, since a key from an earlier call would be out of date; the
    // account stays that of the device. Without parameters it asks what is still to be signed,
    // with them it signs.
    const auto ask = [](AccountService& service, const httplib::Params& parameters = {}) {
        Asking phone(service, "signing phone");
        httplib::Params all{{"access_token", phone.Post("/client/member/guest")["data"]["access_token"]}};
        all.insert(parameters.begin(), parameters.end());
        return phone.Get(parameters.empty() ? "/api/index/has_agreed" : "/api/index/agree", all);
    };
    {
        AccountService service;
        EXPECT_EQ(Asking::Code(Asking(service, "stranger").Get("/api/index/has_agreed")), 910);
        const Json file = ask(service)["data"];
        EXPECT_EQ(file["policies"].size(), 2u);
        // Inner version 2 of these terms doesn't exist yet, so signing it gives 404. Sending back
        // the policies as they were received is accepted, and after that 202 says that nothing is
        // left to sign.
        EXPECT_EQ(Asking::Code(ask(service, {{"policies", R"([{"id": 1, "innerVersion": 2}])"}})), 404);
        EXPECT_EQ(Asking::Code(ask(service, {{"policies", file["policies"].dump()}})), 0);
        EXPECT_EQ(Asking::Code(ask(service)), 202);
        service.Tell("terms 2");
        EXPECT_THROW(service.Tell("terms 3"), std::runtime_error);
    }
    // Both the signatures and the order "terms 2" have to survive the restart. Then one of the two
    // policies is open again, with its new version 2.0.
    AccountService service;
    const Json changed = ask(service)["data"]["policies"];
    ASSERT_EQ(changed.size(), 1u);
    EXPECT_EQ(changed[0]["version"], "2.0");
}

TEST(AccountService, HelpDeskKnowsWhoComes) {
    const AccountService service;
    httplib::Client browser("http://" + service.HostAndPort());
    const auto page = [&](const std::string& query) {
        // Dereferences the result at once, so a browser without an answer would end in undefined
        // behaviour and not in a failed check.
        return browser.Get("/game/service/1001?" + query)->body;
    };
    EXPECT_THAT(page("sso_token=web10000007"), testing::HasSubstr("10000007"));
    EXPECT_THAT(page("sso_token=web1<script>"), testing::Not(testing::HasSubstr("<script>")));
    EXPECT_THAT(page("sso_token="), testing::HasSubstr("unknown"));
}

TEST(AccountService, SpeaksThePlayersLanguage) {
    const AccountService service;
    httplib::Client client("http://" + service.HostAndPort());
    const struct {
        // Of several accepted languages the first one wins: en-GB before zh-CN gives English. A
        // language within the User-Agent is used as well, and English is what remains when neither
        // header names one.
        const char *header, *value, *title;
    } cases[] = {{"Accept-Language", "zh-TW,zh;q=0.9,en;q=0.8", "服務條款"},
                 {"Accept-Language", "en-GB,zh-CN;q=0.5", "Terms of service"},
                 {"User-Agent", "1001/1.0 Linux; zh-CN SDK/1", "服务条款"},
                 {"User-Agent", "somebody", "Terms of service"}};
    for (const auto& [header, value, title] : cases) {
        const httplib::Headers headers{{header, value}};
        EXPECT_THAT(client.Get("/page/terms", headers)->body, testing::HasSubstr(title)) << value;
        EXPECT_THAT(client.Get("/api/index/policies", headers)->body, testing::HasSubstr(title)) << value;
    }
}

TEST(AccountService, FailsAsItIsTold) {
    AccountService service;
    Asking phone(service, "phone");
    EXPECT_THROW(service.Tell("explode"), std::runtime_error);
    // Refusing needs a code before the path, so this order is thrown out and changes nothing.
    EXPECT_THROW(service.Tell("refuse client"), std::runtime_error);
    service.Tell("cut");
    // The order for one request goes before the lasting one. The first request gets 911, the
    // second is cut, and "well" ends the cutting.
    service.Tell("once refuse 911 client");
    EXPECT_EQ(Asking::Code(phone.Get("/client/binding/guest")), 911);
    EXPECT_EQ(phone.Get("/client/binding/guest"), "no answer");
    service.Tell("well");
    EXPECT_EQ(Asking::Code(phone.Get("/client/binding/guest")), 0);

    const std::string key = phone.Post("/client/member/guest")["data"]["access_token"];
    const auto check = [&] {
        return Asking::Code(phone.Get("/client/access_token", {{"access_token", key}}));
    };
    // The longer path matches the login but not the check, which asks access_token alone. A
    // refused login does no work, so the key stays good.
    service.Tell("once refuse 911 access_token/guest");
    phone.Post("/client/access_token/guest");
    EXPECT_EQ(check(), 0) << "a refused login ends no session";
    // Here the login is carried out and just its answer is lost. The key has been replaced
    // although the phone never learns the new one.
    service.Tell("once cut access_token/guest");
    phone.Post("/client/access_token/guest");
    EXPECT_EQ(check(), 910) << "one whose answer got lost does";
}

}  // namespace
