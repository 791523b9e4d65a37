#pragma once

#include <cstdint>
#include <string>

#include "common/StringHelper.h"

namespace ConfirmBoxUI {

/// A message: a text as it is, or by its id, or a format with its values.
struct Mes {
    std::string str;

    Mes() = default;
    Mes(std::string text) : str(std::move(text)) {}
    Mes(const char* text) : str(text) {}
    Mes(std::int32_t textId);
    template <class First, class... Others>
    Mes(const std::string& format, const First& first, const Others&... others)
        : str(StringHelper::Format(format, first, others...)) {}
    template <class First, class... Others>
    Mes(std::int32_t textId, const First& first, const Others&... others)
        : Mes(Mes(textId).str, first, others...) {}

    const std::string& ToString() const { return str; }

    /// What an item is called, or a mark that names an unknown key.
    static std::string ItemName(std::int32_t itemPKey);
};

}  // namespace ConfirmBoxUI
