#pragma once

#include <cstdint>
#include <string>

namespace Protocol {

/// Result of an answer. Codes are area × 100000 + feature × 1000 + reason; those up to 102999 end the
/// connection.
enum class eErrorId : std::uint32_t {
#define CODE(number, name) name = number,
#define GROUP(number, name)
#define RETIRED(number, name)
#include "protocol/ErrorIds.inc"
#undef CODE
#undef GROUP
#undef RETIRED
};

/// Its name, or its number when it has none.
std::string NameOf(eErrorId code);

}  // namespace Protocol
