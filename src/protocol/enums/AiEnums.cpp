/*
 * Feeds the list in AiEnums.inc to the shared include EnumValues.inc.
 */
#include "protocol/enums/AiEnums.h"

#define ENUM_LIST "protocol/enums/AiEnums.inc"
#include "common/enums/EnumValues.inc"
