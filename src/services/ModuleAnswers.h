#pragma once

#include <optional>
#include <string>

#include "services/Question.h"

/// What the SDK's smaller modules ask.
namespace Answers {

// Terms
Reply ListPolicies(const Question& question);
/// Those that the player has to sign, with the words to ask.
Reply ListUnsigned(const Question& question);
Reply Sign(const Question& question);

Reply TakeReport(const Question& question);
Reply FindStore(const Question& question);
Reply FindRealName(const Question& question);
/// What the game's own texts say in both languages is translated. Else the text comes back behind the wanted
/// language: "[en] ...".
Reply Translate(const Question& question);

/// The language of whoever asks: "en", "zh-CN" or "zh-TW". Browsers name it, and so does the game, beside its
/// own name.
std::string LanguageOf(const httplib::Request& request);
/// One of the game's own texts.
std::string TextIn(const std::string& language, const std::string& number);

/// A page to be read, in the language of whoever asks if there is one: "news" is `JUXSDK/pages/news.html`,
/// or `JUXSDK/pages/zh-CN/news.html`.
std::optional<std::string> Page(const httplib::Request& request, const std::string& name);
/// The help desk's, which knows whoever comes with a token.
std::string HelpDesk(const httplib::Request& request);

}  // namespace Answers
