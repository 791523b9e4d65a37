/*
 * Expands the header's two lists again, each in the namespace it has there.
 */
#include "protocol/enums/PlayerEnums.h"

namespace Protocol {
#define ENUM_LIST "protocol/enums/ProtocolEnums.inc"
#include "common/enums/EnumValues.inc"
}  // namespace Protocol

#define ENUM_LIST "protocol/enums/BuffTypes.inc"
#include "common/enums/EnumValues.inc"
