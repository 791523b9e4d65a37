/*
 * Turns a request into the account service's answer. Answer serves the configuration, the help
 * desk and the pages itself and looks up the rest in a table of routes, whose functions take a
 * Question and return a Reply; its code and data become the JSON body. Sign-ins end in LogIn,
 * which issues an access key, while functions for a signed-in player begin with question.Caller(),
 * where "0" means that there is no valid session.
 */
#include "services/Answers.h"

#include <algorithm>
#include <ctime>
#include <optional>

#include <httplib.h>

#include "android/Configuration.h"
#include "engine/assets/Assets.h"
#include "engine/system/Json.h"
#include "services/ModuleAnswers.h"

namespace {

using httplib::Request;
using httplib::Response;

constexpr int month = 30 * 24 * 3600;
constexpr const char* html = "text/html; charset=utf-8";

// The common end of all sign-ins. Each call issues a new key, so the one that the account used
// before stops working. The "key" in token_info is only a label such as "guest10000001"; the
// access key is access_token.
Reply LogIn(const Question& question, const std::string& juxId, const std::string& type) {
    if (juxId == "0") return Unknown;
    return Json{{"juxid", juxId},
                {"access_token", question.accounts.IssueKey(juxId)},
                {"token_info", {{"type", type}, {"lifecycle", month}, {"key", type + juxId}}}};
}

// Only looks: a device without an account gets "0" as a success, and neither an account nor a key
// is created.
Reply FindGuest(const Question& question) {
    return Json{{"juxid", question.accounts.Find(question.Device())}};
}
// Repeating this for the same device gives the same account with a new key, since FindOrAdd
// returns the one that exists.
Reply CreateGuest(const Question& question) {
    return LogIn(question, question.accounts.FindOrAdd(question.Device()), "guest");
}
Reply LogInGuest(const Question& question) {
    return LogIn(question, question.accounts.Find(question.Device()), "guest");
}

Reply FindPlatform(const Question& question) {
    return Json{{"juxid", question.accounts.Find(question.Platform())}};
}
Reply CreatePlatform(const Question& question) {
    return LogIn(question, question.accounts.FindOrAdd(question.Platform()), question.Value("type"));
}
Reply LogInPlatform(const Question& question) {
    return LogIn(question, question.accounts.Find(question.Platform()), question.Value("type"));
}

Reply Verify(const Question& question) {
    if (question.Caller() == "0") return SessionEnded;
    return Json{{"lifecycle", month}};
}

Json Binding(const std::string& type, const std::string& juxId) {
    return {{"type", type}, {"key", type + juxId}, {"label", "Player " + juxId}};
}

Reply ListBindings(const Question& question) {
    const std::string juxId = question.Caller();
    if (juxId == "0") return SessionEnded;
    Json bindings = Json::array();
    // The device is listed only while its own sign-in leads to the caller's account, not when it
    // belongs to another.
    if (question.accounts.Find(question.Device()) == juxId)
        bindings.push_back(Json{{"type", "guest"}, {"key", question.request.get_header_value("JUX-UDID")}});
    // Find compares digests of the whole text, so this has to match the stored method to the
    // letter, including " of " and the device.
    for (const char* type : {"googleplus", "facebook", "juxaccount"})
        if (question.accounts.Find(type + (" of " + question.Device())) == juxId)
            bindings.push_back(Binding(type, juxId));
    return bindings;
}

Reply BindPlatform(const Question& question) {
    const std::string juxId = question.Caller();
    if (juxId == "0") return SessionEnded;
    const std::string bound = question.accounts.Find(question.Platform());
    // Binding again to the same account goes through. If the method belongs to another account,
    // nothing changes and the answer names that account.
    if (bound != "0" && bound != juxId) return {BoundToAnother, {{"bound_juxid", bound}}};
    question.accounts.Bind(question.Platform(), juxId);
    return Binding(question.Value("type"), juxId);
}

Reply IssueWebToken(const Question& question) {
    const std::string juxId = question.Caller();
    if (juxId == "0") return SessionEnded;
    // HelpDesk takes the player's number from behind "web", so the two have to change together.
    return Json{{"web_sso_token", "web" + juxId}, {"expires_at", std::time(nullptr) + 3600}};
}

/// What the game's makers write: `/mail/1001/7` is letter 7 to the players of game 1001.
Reply MailText(const Question& question) {
    const std::string& path = question.request.path;
    // For "/mail/1001/7" the last slash is at 10 and the middle one at 5, so the id is "7" and the
    // game is the 4 characters from 6, "1001".
    const std::size_t last = path.rfind('/');
    const std::size_t middle = path.rfind('/', last - 1);
    const std::string id = path.substr(last + 1), game = path.substr(middle + 1, last - middle - 1);
    const Json letters = ParseJson(Assets::ReadBuiltIn("JUXSDK/letters.json").value_or("{}"));
    // Letters are sorted by id first and by game second. A gap at either level ends in null, and
    // so in Unknown.
    Json letter = letters.value(id, Json::object()).value(game, Json());
    if (letter.is_null()) return Unknown;
    letter["game_id"] = game;
    letter["text_id"] = id;
    return letter;
}

struct Route {
    std::string_view method;
    std::string_view path;  // a part of it
    Reply (*answer)(const Question&);
    bool saysSuccess = true;  // some services have an "error" only when there is one
};

/// The first that fits answers.
constexpr Route routes[] = {
    {"GET", "/client/binding/guest", FindGuest},
    {"POST", "/client/member/guest", CreateGuest},
    {"POST", "/client/access_token/guest", LogInGuest},
    {"GET", "/client/binding/platform", FindPlatform},
    {"POST", "/client/member/platform", CreatePlatform},
    {"POST", "/client/access_token/platform", LogInPlatform},
    {"GET", "/client/access_token", Verify},
    {"GET", "/client/member/binding", ListBindings},
    {"POST", "/client/binding/platform", BindPlatform},
    {"POST", "/client/web_sso_token/index", IssueWebToken},
    {"GET", "/index/has_agreed", Answers::ListUnsigned},
    {"GET", "/index/agree", Answers::Sign},
    {"GET", "/index/policies", Answers::ListPolicies},
    {"GET", "/appdist/", Answers::FindStore},
    {"POST", "/complain/do", Answers::TakeReport},
    {"GET", "/api/v1/get-verify-state/", Answers::FindRealName},
    {"POST", "/api/translate.php", Answers::Translate, false},
    {"GET", "/mail/", MailText},
};

Reply Ask(const Route& route, const Question& question) {
    // The functions read fields without checking first. What is missing or malformed throws, and
    // that becomes an ordinary answer with the code of Unreadable.
    try {
        return route.answer(question);
    } catch (const std::exception&) {
        return Unreadable;
    }
}

/// The file as it is now, so that it can be edited while the client runs.
void SendConfiguration(const Request& request, Response& response) {
    std::string text = Assets::ReadBuiltIn("JUXSDK/server_config.json").value_or("{}");
    constexpr std::string_view mark = "{service}";
    // The Host header holds the address and port by which the client came, so the addresses in the
    // configuration lead back to this service.
    for (std::size_t place; (place = text.find(mark)) != text.npos;)
        text.replace(place, mark.size(), request.get_header_value("Host"));
    Json document = ParseJson(text);
    // Has to follow the replacement above, which couldn't find its mark in enciphered text.
    if (document.contains("_")) document["_"] = EncipherConfiguration(document["_"].dump());
    response.set_header(
        "X-JUX", "7,42,2023-01-01,21,local;t=" + std::to_string(std::time(nullptr)) + ";ip=2130706433");
    response.set_content(document.dump(), "application/json");
}

bool SendPage(const Request& request, const std::string& name, Response& response) {
    // The name becomes part of a file path, so only the letters a to z pass: "news" does,
    // "zh-CN/news" doesn't and is answered like an unknown page.
    const bool isPlain =
        std::ranges::all_of(name, [](char letter) { return letter >= 'a' && letter <= 'z'; });
    const auto page = isPlain ? Answers::Page(request, name) : std::nullopt;
    if (page) response.set_content(*page, html);
    return page.has_value();
}

}  // namespace

std::string ErrorAnswer(int code) {
    return Json{{"error", {{"code", code}}}}.dump();
}

bool Answer(const Request& request, Response& response, Accounts& accounts, Records& records) {
    // The configuration is served for any method, while the help desk and the pages answer only
    // GET.
    if (request.path.starts_with("/appconf/")) {
        SendConfiguration(request, response);
        return true;
    }
    if (request.method == "GET" && request.path.starts_with("/game/service/")) {
        response.set_content(Answers::HelpDesk(request), html);
        return true;
    }
    constexpr std::string_view pages = "/page/";
    // A page that doesn't exist returns false at once, without a try at the routes, and
    // AccountService::Handle makes that a 404.
    if (request.method == "GET" && request.path.starts_with(pages))
        return SendPage(request, request.path.substr(pages.size()), response);
    for (const Route& route : routes) {
        // The part may stand anywhere in the path, so a route whose part is contained in that of
        // another with the same method has to come after it.
        if (request.method != route.method || request.path.find(route.path) == request.path.npos) continue;
        const Reply reply = Ask(route, {request, accounts, records});
        Json answer = Json::object();
        // A success normally reads {"error": {"code": 0}, "data": ...}. Translate leaves "error"
        // out unless its code isn't 0, and a reply without data has no "data".
        if (reply.code != 0 || route.saysSuccess) answer["error"]["code"] = reply.code;
        if (!reply.data.is_null()) answer["data"] = reply.data;
        response.set_content(answer.dump(), "application/json");
        return true;
    }
    return false;
}
