#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace JUX {

/// Tests of texts that may be absent.
namespace StringHelper {
using Text = std::optional<std::string_view>;
bool IsEmpty(Text text);
bool IsEquals(Text a, Text b);
bool StartWith(Text text, Text prefix);
}  // namespace StringHelper

namespace IDsHelper {
/// A random id in its form of 36 characters.
std::string GetUUID();
}  // namespace IDsHelper

namespace IPHelper {
/// The low 32 bits as "1.2.3.4".
std::string LongToIp(std::int64_t value);
}  // namespace IPHelper

namespace URLEncodeHelper {
/// Escapes a value for forms and queries, with lower-case hexadecimal digits. A space becomes "+", or "%20"
/// when `isPlusForSpace` is off; then ":" stays as well.
std::string EscapeURL(std::string_view text, bool isPlusForSpace);
std::string Encode(std::string_view text, bool isPlusForSpace);  // the same
}  // namespace URLEncodeHelper

}  // namespace JUX
