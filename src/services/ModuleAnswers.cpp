/*
 * Answers the smaller modules: terms to sign, reports about players, the store, the real-name
 * state, and the HTML pages. Terms come from Records as versions by number, and Describe joins
 * them with the labels and pages in the policies table. Signing and listing open terms need the
 * caller's account, while FindRealName works from the key in the path. Labels and pages follow the
 * language of the request, and addresses are built on its Host header.
 */
#include "services/ModuleAnswers.h"

#include <algorithm>
#include <iterator>

#include "engine/assets/Assets.h"

namespace Answers {
namespace {

// The number links this table to the versions in Records and is sent as the id that Sign gets
// back.
struct Policy {
    int number;         // also its type
    const char* label;  // a text of the game
    const char* page;
};
constexpr Policy policies[] = {{1, "766073", "terms"}, {2, "766074", "privacy"}};

std::string AddressOf(const Question& question, const std::string& page) {
    return "http://" + question.request.get_header_value("Host") + "/page/" + page;
}

Json Describe(const Question& question, const Records::Versions& terms) {
    Json list = Json::array();
    for (const Policy& policy : policies) {
        // Policies without a version in the map are left out, so the same code describes all terms
        // for ListPolicies and only the open ones for ListUnsigned. A version 3 is sent both as
        // "3.0" and as the number 3, and Sign expects the number.
        const auto found = terms.find(policy.number);
        if (found == terms.end()) continue;
        const std::string label = TextIn(LanguageOf(question.request), policy.label);
        list.push_back({{"id", policy.number},
                        {"type", policy.number},
                        {"typeLabel", label},
                        {"title", label},
                        {"version", std::to_string(found->second) + ".0"},
                        {"innerVersion", found->second},
                        {"url", AddressOf(question, policy.page)}});
    }
    return list;
}

}  // namespace

Reply ListPolicies(const Question& question) {
    return Describe(question, question.records.Terms());
}

Reply ListUnsigned(const Question& question) {
    const std::string juxId = question.Caller();
    if (juxId == "0") return SessionEnded;
    const Records::Versions open = question.records.Unsigned(juxId);
    // Nothing open has a reply of its own, so the client never gets an empty list to show.
    if (open.empty()) return NothingToSign;
    const std::string language = LanguageOf(question.request);
    return Json{{"policies", Describe(question, open)},
                {"displayLabels",
                 {{"popupTitle", TextIn(language, "766070")},
                  {"popupMessage", TextIn(language, "766071")},
                  {"labelOfAgreeButton", TextIn(language, "766072")}}}};
}

Reply Sign(const Question& question) {
    const std::string juxId = question.Caller();
    if (juxId == "0") return SessionEnded;
    const Records::Versions terms = question.records.Terms();
    // Collected first and recorded at the end, so one bad entry rejects the whole list. If policy
    // 1 is at version 3, versions 2 and 3 pass, while 4 or an unlisted policy returns Unknown with
    // nothing signed.
    Records::Versions agreed;
    for (const Json& policy : ParseJson(question.Value("policies"))) {
        const int number = policy.at("id").get<int>(), version = policy.at("innerVersion").get<int>();
        const auto found = terms.find(number);
        if (found == terms.end() || version > found->second) return Unknown;
        agreed[number] = version;
    }
    question.records.Sign(juxId, agreed);
    return 0;
}

Reply TakeReport(const Question& question) {
    Records::Report report;
    for (const char* name :
         {"juxid", "nickname", "target_juxid", "target_nickname", "content", "timestamp", "type_id"}) {
        report[name] = question.Value(name);
        // An empty value counts as missing, and the report is dropped before anything is added.
        if (report[name].empty()) return Unreadable;
    }
    question.records.Add(report);
    return 0;
}

Reply FindStore(const Question& question) {
    return Json{
        {"store",
         {{"name", "Store"}, {"bundle_id", "village.client"}, {"web_url", AddressOf(question, "store")}}}};
}

/// The path ends in the access key, the player and the game.
Reply FindRealName(const Question& question) {
    // Taken apart from the end: ".../KEY/10000001/1001" first loses the game, then gives up the
    // player "10000001", and then the key is what follows the last slash. The game isn't looked
    // at.
    std::string path = question.request.path;
    path.resize(path.rfind('/'));
    const std::string juxId = path.substr(path.rfind('/') + 1);
    path.resize(path.rfind('/'));
    // The account that the key leads to is compared with the player in the path, so a key of one
    // account can't ask about another's number.
    if (question.accounts.FindByKey(path.substr(path.rfind('/') + 1)) != juxId) return SessionEnded;
    const Records::RealName known = question.records.GetRealName();
    // Level 0 stands for an adult. Level 2 sends is_adult 0 and juveniles_level 2, which makes the
    // client's ReadResult set IsMinor and read the level.
    const bool isMinor = known.juvenilesLevel > 0;
    return Json{{"state", known.state},
                {"is_adult", isMinor ? 0 : 1},
                {"juveniles_level", known.juvenilesLevel},
                {"name", "Player " + juxId},
                {"idcard", "0000" + juxId},
                {"extra", {{"today_is_legal_holiday", 0}}}};
}

std::optional<std::string> Page(const httplib::Request& request, const std::string& name) {
    const std::string folder = "JUXSDK/pages/", file = name + ".html";
    // The page in the asker's language wins over the common one, and the result is empty when
    // neither exists.
    const auto own = Assets::ReadBuiltIn(folder + LanguageOf(request) + '/' + file);
    return own ? own : Assets::ReadBuiltIn(folder + file);
}

std::string HelpDesk(const httplib::Request& request) {
    constexpr std::string_view mark = "{player}", start = "web";
    const std::string token = request.get_param_value("sso_token");
    // "web10000001" yields "10000001". The size check is needed because all_of is true for no
    // characters, so "web" alone would pass. Only digits get through, since the rest of the token
    // is put into the HTML.
    const bool isKnown = token.starts_with(start) && token.size() > start.size() &&
                         std::all_of(token.begin() + start.size(), token.end(),
                                     [](char letter) { return letter >= '0' && letter <= '9'; });
    std::string page = Page(request, "help").value_or("");
    // Only the first mark is replaced. Without a help page the text is empty, and so is the
    // answer.
    if (const std::size_t place = page.find(mark); place != page.npos)
        page.replace(place, mark.size(), isKnown ? token.substr(start.size()) : "unknown");
    return page;
}

}  // namespace Answers
