/*
 * Includes the enum template for values with the same list that the header gives to the one for
 * types.
 */
#include "data/LangList.h"

#define ENUM_LIST "data/LangList.inc"
#include "common/enums/EnumValues.inc"
