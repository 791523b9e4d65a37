/*
 * Feeds SocialEnums.inc to EnumValues.inc through ENUM_LIST, which has to be defined before that
 * include.
 */
#include "social/SocialEnums.h"

#define ENUM_LIST "social/SocialEnums.inc"
#include "common/enums/EnumValues.inc"
