/*
 * Runs the header's list of map units through a second template.
 */
#include "protocol/enums/BigMapUnitType.h"

#define ENUM_LIST "protocol/enums/BigMapUnitTypes.inc"
#include "common/enums/EnumValues.inc"
