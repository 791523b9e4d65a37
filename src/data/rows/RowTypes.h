#pragma once

#include <cstddef>
#include <span>
#include <string_view>

/// What the store knows of a row type: its columns and where they lie in the record.
namespace tables {

enum class Kind { Int, Float, Text, Ints, Floats, Texts };

struct Column {
    std::string_view name;
    Kind kind;
    std::size_t offset;
};

struct RowType {
    std::string_view name;
    std::size_t size;
    std::span<const Column> columns;
};

/// Null for an unknown name.
const RowType* FindRowType(std::string_view name);

}  // namespace tables
