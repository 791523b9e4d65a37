#pragma once

#include <exception>
#include <functional>
#include <string>

#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

/// Reads the answer of an account request and sorts it: did it fail on the way, did the service refuse, or is
/// there data? Each operation reads what it needs and gives back what to tell the caller; that is told once,
/// when reading has gone well.
class ServiceBaseListener {
public:
    using Report = std::function<void()>;

    virtual ~ServiceBaseListener() = default;
    void OnFinished(const JUXError& error, const std::string& rawResponse);

protected:
    /// Whether the answer is of no interest.
    virtual bool OnFinishedStart(const JUXError&, const std::string&) { return false; }
    /// The request failed, or the answer is empty.
    virtual Report OnExceptionOccurred(const JUXError& error) = 0;
    /// The service refused, for example with 910.
    virtual Report OnBusinessError(int errorCode, const Json& response) = 0;
    virtual Report OnSuccess(const Json& response) = 0;
    /// The answer can't be read, or one of the two above threw.
    virtual Report OnSysException(const std::exception& exception) = 0;
};

}  // namespace JUX
