/*
 * Runs the list of resource and reward kinds through EnumValues.inc.
 */
#include "data/resources/ResTypes.h"

#define ENUM_LIST "data/resources/ResTypes.inc"
#include "common/enums/EnumValues.inc"
