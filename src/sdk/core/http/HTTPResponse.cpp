/*
 * Looks up a response header by lending the stored ones to a WebAnswer's search.
 */
#include "sdk/core/http/HTTPResponse.h"

namespace JUX {

std::string HTTPResponseHeaders::Get(std::string_view name) const {
    const WebAnswer answer{.headers = originalHeaders};
    const std::string* value = answer.Header(name);
    return value ? *value : "";
}

}  // namespace JUX
