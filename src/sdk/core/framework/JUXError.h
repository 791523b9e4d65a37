#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace JUX {

/// What every operation of the SDK reports: a code that is "0" when all went well, and perhaps the error that
/// lay beneath. Players and support see `GetReadableUniqueCode`.
class JUXError {
public:
    /// Codes of an operation by the codes of the request layer.
    using CodeMap = std::map<std::string_view, std::string_view>;

    JUXError(std::string code, std::string situation)
        : code(std::move(code)), situation(std::move(situation)) {}

    static JUXError NoneError() { return {"0", ""}; }
    static JUXError Error(std::string code, std::string situation = {}) {
        return {std::move(code), std::move(situation)};
    }
    static JUXError Error(std::string code, std::string suggestion, std::string situation);
    /// With an error beneath that has the base code.
    static JUXError Instantiated(std::string errorCode, std::string situationCode, int baseErrorCode = -1);
    /// An operation's error for one of the request layer, which it carries beneath.
    static JUXError Instantiated(const JUXError& oldError, const CodeMap& codes,
                                 const std::string& fallbackCode);

    bool IsNone() const { return code == "0"; }
    bool IsOccurred() const { return !IsNone(); }
    const std::string& GetCode() const { return code; }
    const std::string& GetSituation() const { return situation; }
    const std::string& GetSuggestion() const { return suggestion; }

    /// Code of the error beneath, or empty.
    std::string GetBaseErrorCode() const;
    /// The error beneath; one with code "0" is put there when there was none.
    JUXError& GetUnderlyingException();
    /// "110104-1001": the code and the code beneath.
    std::string GetReadableUniqueCode() const;
    /// 0 when the code is no number.
    int GetCodeInteger() const;

    JUXError& SetSuggestion(std::string text);
    JUXError& SetUnderlyingError(const JUXError& error);

    std::string code;
    std::string suggestion;
    std::string situation;  // 10 on this side, 20 the service's answer, 32 the network
    std::shared_ptr<JUXError> underlyingError;
};

}  // namespace JUX
