/*
 * Expands the header's two enum lists a second time, through EnumValues.inc.
 */
#include "player/PlayerEnums.h"

namespace Protocol {
#define ENUM_LIST "player/ProtocolEnums.inc"
#include "common/EnumValues.inc"
}  // namespace Protocol

#define ENUM_LIST "player/BuffTypes.inc"
#include "common/EnumValues.inc"
