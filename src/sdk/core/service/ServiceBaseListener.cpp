/*
 * Sorts a finished request into one of four handlers and runs the report that the handler returns.
 */
#include "sdk/core/service/ServiceBaseListener.h"

#include "sdk/core/service/ServiceAnswer.h"

namespace JUX {

void ServiceBaseListener::OnFinished(const JUXError& error, const std::string& rawResponse) {
    if (OnFinishedStart(error, rawResponse)) return;
    Report report;
    if (error.IsOccurred() || rawResponse.empty()) {
        report = OnExceptionOccurred(error);
    } else {
        try {
            const ServiceAnswer answer(rawResponse);
            report = answer.errorCode == 0 ? OnSuccess(answer.response)
                                           : OnBusinessError(answer.errorCode, answer.response);
        } catch (const std::exception& exception) {
            report = OnSysException(exception);
        }
    }
    // Runs outside the try block, so an exception from the caller's code isn't mistaken for an
    // unreadable answer and reported again. An empty report is skipped.
    if (report) report();
}

}  // namespace JUX
