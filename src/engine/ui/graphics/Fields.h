#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/core/Binder.h"

/// Reads an enumerator by its name in files. `names` lists them in the enumeration's order:
///
///     template <> struct FieldTraits<TextAlign> : NamedField<TextAlign, alignNames> {};
template <class T, const auto& names>
struct NamedField {
    static void Read(T& field, const Json& value, const FieldReader&) {
        const std::string name = TextOf(value);
        const auto found = std::find(std::begin(names), std::end(names), name);
        if (found == std::end(names)) throw std::runtime_error("'" + name + "' isn't known here");
        field = static_cast<T>(found - std::begin(names));
    }
    static void Copy(T& field, const T& from, const LinkMap&) { field = from; }
};
