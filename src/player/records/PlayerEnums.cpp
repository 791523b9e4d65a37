/*
 * Expands two enum lists through EnumValues.inc, the first inside namespace Protocol.
 */
#include "player/records/PlayerEnums.h"

namespace Protocol {
#define ENUM_LIST "player/records/ProtocolEnums.inc"
#include "common/enums/EnumValues.inc"
}  // namespace Protocol

#define ENUM_LIST "player/records/BuffTypes.inc"
#include "common/enums/EnumValues.inc"
