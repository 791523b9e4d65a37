#include "player/PlayerEnums.h"

namespace Protocol {
#define ENUM_LIST "player/PlayerEnums.inc"
#include "common/EnumValues.inc"
}  // namespace Protocol
