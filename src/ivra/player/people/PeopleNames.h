#pragma once

#include <cstdint>
#include <string>

#include "data/LangList.h"

namespace people {

/// How whoever lives in a square of the big map is called, and in which language. Half of them are English,
/// a quarter each write the two Chinese scripts; no two of a region share a name.
struct Name {
    LangList language;
    std::string text;
};
Name NameIn(std::uint32_t region, std::uint32_t square);
/// The same without the text, which costs the most.
LangList LanguageIn(std::uint32_t region, std::uint32_t square);

}  // namespace people
