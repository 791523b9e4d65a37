#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// The languages that the game has texts in. Their numbers lie in the settings and in tables.
#define ENUM_LIST "data/LangList.inc"
#include "common/enums/EnumTypes.inc"

/// As in the addresses of the text tables; the digits of a number that is no such language.
inline std::string NameOf(LangList language) {
    return TextOf(language);
}
