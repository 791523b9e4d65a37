/*
 * Translates with the game's own text tables: a text is looked up by content to get its number,
 * and the number is then looked up in the target's table. A text that can't be translated so comes
 * back with the target's name in front. The same tables serve texts asked for by number, and a
 * request's headers decide which language a client speaks. `Find` reads a table from its start at
 * each call and keeps nothing.
 */
#include <algorithm>
#include <array>
#include <optional>
#include <sstream>

#include "engine/assets/Assets.h"
#include "services/ModuleAnswers.h"

namespace {

struct Language {
    std::string_view code;
    const char* table;  // of the game's texts
};
// The order counts: `Recognise` takes the first table that has the text, so one that reads the
// same in both Chinese tables is zh-CN.
constexpr Language languages[] = {
    {"en", "Table/LanguageEng.csv"}, {"zh-CN", "Table/LanguageChs.csv"}, {"zh-TW", "Table/LanguageCht.csv"}};

/// Lines of a text's number and its content.
std::optional<std::string> Find(const Language& language, const std::string& wanted, bool byContent) {
    std::istringstream table(Assets::ReadBuiltIn(language.table).value_or(""));
    for (std::string line; std::getline(table, line);) {
        // Only the first comma separates, so `12,"a, b"` gives the number 12 and, without its
        // quotes, the content `a, b`.
        const std::size_t comma = line.find(',');
        if (comma == line.npos) continue;
        const std::string number = line.substr(0, comma);
        std::string content = line.substr(comma + 1);
        if (content.size() > 1 && content.front() == '"') content = content.substr(1, content.size() - 2);
        if ((byContent ? content : number) == wanted) return byContent ? number : content;
    }
    return std::nullopt;
}

/// What a text is and says; the language by its letters when the game doesn't know it.
struct Known {
    std::string_view language;
    // Empty when no table has the text.
    std::string number;
};
Known Recognise(const std::string& text) {
    for (const Language& language : languages)
        if (const auto number = Find(language, text, true)) return {language.code, *number};
    const bool isChinese = std::ranges::any_of(text, [](char letter) {
        const auto byte = static_cast<unsigned char>(letter);
        // In UTF-8 these lead bytes cover U+3000 to U+9FFF. Later bytes of a character lie between
        // 0x80 and 0xBF and can't be mistaken for them.
        return byte >= 0xE3 && byte <= 0xE9;  // what begins the common Chinese characters
    });
    // A guess that can't tell the two scripts apart: unknown Chinese text stays as it is for
    // zh-TW, but is marked for zh-CN.
    return {isChinese ? "zh-TW" : "en", ""};
}

// A text already in the target language is returned unchanged. A "hello" that no table has counts
// as "en", so for the target zh-CN it becomes "[zh-CN] hello".
Json TranslateOne(const std::string& text, const std::string& target) {
    const Known known = Recognise(text);
    const auto wanted = std::ranges::find(languages, target, &Language::code);
    std::optional<std::string> translated;
    if (known.language == target)
        translated = text;
    else if (wanted != std::end(languages) && !known.number.empty())
        translated = Find(*wanted, known.number, false);
    return {{"t", translated.value_or("[" + target + "] " + text)}, {"l", known.language}};
}

}  // namespace

std::string Answers::LanguageOf(const httplib::Request& request) {
    std::string named = request.get_header_value("Accept-Language");
    // Without a comma `find` gives `npos`, and `min` keeps the whole header; "zh-TW,zh;q=0.9"
    // becomes "zh-TW".
    named.resize(std::min(named.size(), named.find(',')));  // the one they like best
    if (named.empty()) named = request.get_header_value("User-Agent");
    if (named.find("zh") == named.npos) return "en";
    const bool isTraditional =
        std::ranges::any_of(std::to_array({"zh-TW", "zh-HK", "zh-Hant"}),
                            [&](const char* one) { return named.find(one) != named.npos; });
    return isTraditional ? "zh-TW" : "zh-CN";
}

std::string Answers::TextIn(const std::string& language, const std::string& number) {
    const auto* spoken = std::ranges::find(languages, language, &Language::code);
    return spoken == std::end(languages) ? "" : Find(*spoken, number, false).value_or("");
}

Reply Answers::Translate(const Question& question) {
    const std::string target = question.Value("target");
    const bool detect = question.Value("detect") == "1";
    Json list = Json::array(), named = Json::object();
    const auto translate = [&](const Json& text) {
        Json entry = TranslateOne(text.get<std::string>(), target);
        if (!detect) entry.erase("l");
        return entry;
    };
    // Strings are gathered in a list, while the members of all objects go into one object, where a
    // later name replaces an equal earlier one. A member that isn't a string throws.
    for (const Json& text : ParseJson(question.Value("texts"))) {
        if (text.is_string()) list.push_back(translate(text));
        if (!text.is_object()) continue;
        for (const auto& [name, value] : text.items())
            named[name] = translate(value);
    }
    // One named text is enough for the object to be the answer; plain strings beside it are then
    // left out.
    return named.empty() ? list : named;
}
