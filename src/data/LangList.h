#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// The languages that the game has texts in. The numbers lie in the settings and in tables.
enum class LangList : std::int32_t { Default = 6, Eng = 10, Chs = 40, Cht = 41 };

/// None for a number that is no text language.
std::optional<LangList> ToLangList(std::int32_t number);

/// Its name, as in the addresses of the text tables; the digits of a number that is no text language.
std::string NameOf(LangList language);
