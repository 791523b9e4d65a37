/*
 * Expands the same list as the header, through another template.
 */
#include "protocol/enums/SocialEnums.h"

#define ENUM_LIST "protocol/enums/SocialEnums.inc"
#include "common/enums/EnumValues.inc"
