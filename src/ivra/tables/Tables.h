#pragma once

#include <cstdint>
#include <ranges>
#include <span>
#include <string_view>

#include "engine/core/TypeName.h"

/// The game's tables, for the library's own rules:
///
///     const ItemPrice* price = tables::Find<ItemPrice>(item.ItemBuyPriceId);
///     for (const DropList& drop : tables::Rows<DropList>()) ...
///
/// Rows stay where they are until the program's end.
namespace tables {

class Table;

/// By full key; null when there is none.
const void* FindRow(std::int32_t pkey);
/// By the name of its row type; null before it has been loaded.
const Table* FindTable(std::string_view name);
const void* FindRow(const Table* table, std::int32_t pkey);
std::span<const void* const> RowsOf(const Table* table);

/// The row of that type, by row id or full key; null when there is none.
template <class T>
const T* Find(std::int32_t pkey) {
    return static_cast<const T*>(FindRow(FindTable(TypeName<T>()), pkey));
}
/// All rows in the order of their file.
template <class T>
auto Rows() {
    return RowsOf(FindTable(TypeName<T>())) |
           std::views::transform([](const void* row) -> const T& { return *static_cast<const T*>(row); });
}

/// A game variable, by row id or full key.
std::int32_t Variable(std::int32_t pkey, std::int32_t otherwise);

}  // namespace tables
