#include "sdk/core/framework/JUXError.h"

#include <optional>
#include <stdexcept>

#include "engine/system/NumberIn.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
JUXError JUXError::Error(std::string code, std::string suggestion, std::string situation) {
    JUXError error(std::move(code), std::move(situation));
    error.suggestion = std::move(suggestion);
    return error;
}

JUXError JUXError::Instantiated(std::string errorCode, std::string situationCode, int baseErrorCode) {
    JUXError error(std::move(errorCode), std::move(situationCode));
    return error.SetUnderlyingError(Error(std::to_string(baseErrorCode)));
}

JUXError JUXError::Instantiated(const JUXError& oldError, const CodeMap& codes,
                                const std::string& fallbackCode) {
    const auto found = codes.find(oldError.code);
    const std::string code = found == codes.end() ? fallbackCode : std::string(found->second);
    const int number = NumberIn<int>(oldError.code).value_or(0);
    JUXError error(fallbackCode, "10");
    if (number == 3000 || number == 4000) error = {code, "32"};
    if (number == 6000) error = {code, "20"};
    return error.SetUnderlyingError(oldError);
}

std::string JUXError::GetBaseErrorCode() const {
    return underlyingError ? underlyingError->code : "";
}

JUXError& JUXError::GetUnderlyingException() {
    if (!underlyingError) SetUnderlyingError(NoneError());
    return *underlyingError;
}

std::string JUXError::GetReadableUniqueCode() const {
    return underlyingError ? code + "-" + underlyingError->code : code;
}

int JUXError::GetCodeInteger() const {
    const auto number = NumberIn<int>(code);
    if (!number) UniformLogger::Exception("JUXError", "", std::invalid_argument(code));
    return number.value_or(0);
}

JUXError& JUXError::SetSuggestion(std::string text) {
    suggestion = std::move(text);
    return *this;
}

JUXError& JUXError::SetUnderlyingError(const JUXError& error) {
    underlyingError = std::make_shared<JUXError>(error);
    return *this;
}

}  // namespace JUX
