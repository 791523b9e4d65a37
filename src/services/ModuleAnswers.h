#pragma once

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

/// The help desk's page, which knows whoever comes with a token.
std::string HelpDesk(const httplib::Request& request);

}  // namespace Answers
