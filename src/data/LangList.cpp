#include "data/LangList.h"

#include <array>
#include <utility>

namespace {
constexpr std::array names{std::pair(LangList::Default, "Default"), std::pair(LangList::Eng, "Eng"),
                           std::pair(LangList::Chs, "Chs"), std::pair(LangList::Cht, "Cht")};
}

std::optional<LangList> ToLangList(std::int32_t number) {
    for (const auto& [language, name] : names)
        if (static_cast<std::int32_t>(language) == number) return language;
    return std::nullopt;
}

std::string NameOf(LangList language) {
    for (const auto& [known, name] : names)
        if (known == language) return name;
    return std::to_string(static_cast<std::int32_t>(language));
}
