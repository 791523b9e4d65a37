/*
 * Translates the failures of two kinds of service client into the SDK's errors, sorted by the
 * client's numeric code. One overload appends two digits to the operation's prefix, the other
 * picks one of three codes that the caller supplies.
 */
#include "sdk/modules/services/ServiceFailures.h"

#include "sdk/core/service/SimpleServiceClient.h"

namespace JUX {

JUXError FailureOf(const JUXServiceClientResponse& answer, const std::string& operation) {
    // With "3201" a fail code of 0 gives "320104" and carries the business code; 5001 gives
    // "320103" and carries 5001 itself.
    if (answer.failCode == 0) return JUXError::Instantiated(operation + "04", "10", answer.businessErrorCode);
    switch (answer.failCode) {
        case 3000:
        case 4000:
            return JUXError::Instantiated(operation + "02", "20", answer.failCode);
        case 5000:
        case 5001:
        case 6000:
            return JUXError::Instantiated(operation + "03", "20", answer.failCode);
        default:
            return JUXError::Instantiated(operation + "01", "20", answer.failCode);
    }
}

// Here 6000 counts as a network failure together with 4000, while the overload above groups it
// with 5000 and 5001.
JUXError FailureOf(const JUXError& transport, const TransportCodes& codes) {
    const auto failure = [&] {
        switch (transport.GetCodeInteger()) {
            case 4000:
            case 6000:
                return JUXError::Error(codes.network, "32");
            case 5000:
            case 5001:
                return JUXError::Error(codes.data, "20");
            default:
                return JUXError::Error(codes.unknown, "10");
        }
    };
    return failure().SetUnderlyingError(transport);
}

}  // namespace JUX
