/*
 * Sends a player's complaint about another player to the reporting service as one signed form
 * post. The module's method takes the reporter's id from the account and the name from the game's
 * delegate; a service object made for that call checks, signs and posts the fields. The answer
 * returns through a listener that turns it into one JUXError for the caller.
 */
#include "sdk/modules/services/JUXInGameReporting.h"

#include <stdexcept>

#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

class InGameReportingService : SimpleServiceClient {
public:
    void Report(const std::string& juxid, const std::string& nickname, const JUXRuleViolation& violation,
                JUXServiceClientResponseListener listener) const {
        // Runs before the form is built, so the exception leaves Report at once and the delegate
        // isn't called.
        if (nickname.empty())
            throw std::invalid_argument("JUXGameDelegate.JUXCharacter.charName cannot be empty!");
        if (violation.JUXID.empty() || violation.content.empty() || violation.nickname.empty())
            throw std::invalid_argument("Necessary parameters cannot be empty!");
        // The time stamp is cut to its first ten digits: 1700000000123 goes out as 1700000000.
        Parameters form{{"game_id", configuration.GameId},
                        {"juxid", juxid},
                        {"nickname", nickname},
                        {"target_juxid", violation.JUXID},
                        {"target_nickname", violation.nickname},
                        {"content", violation.content},
                        {"timestamp", std::to_string(DateTimeHelper::GetNowTimeStamp()).substr(0, 10)},
                        {"type_id", violation.type}};
        // The signature covers the fields set so far, so a new field must be added above this
        // line.
        form.Set("sign", HTTPParamsSignHelper::SignByOrderAsc(form));
        Post("complain/do", form, DefaultRequestHeaders(), std::move(listener));
    }

private:
    std::string BaseURL() const override { return InGameReportingServiceURLMatcher().URL() + "/"; }
    std::string APIVersion() const override { return "1.0"; }
};

}  // namespace

void JUXInGameReporting::Report(const JUXRuleViolation& violation,
                                JUXInGameReportingDelegate delegate) const {
    // Without a game delegate the name is empty, and the service's first check throws.
    JUXGameDelegate* game = configuration.GameDelegate;
    InGameReportingService().Report(
        AccountDefaultCompactProxy().GetJUXId(), game ? game->GetGameCharacter().charName : "", violation,
        {this, [=](const JUXServiceClientResponse& answer) {
             delegate(answer.IsSuccess() ? JUXError::NoneError() : FailureOf(answer, "3301"));
         }});
}

}  // namespace JUX
