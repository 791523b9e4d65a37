/*
 * Goes through every row of the given tables and logs a warning for each number that looks like a
 * key but leads to no row. The column's kind and name decide whether its numbers are looked at,
 * and then each number's size does. It only reports and changes nothing in the rows.
 */
#include "ivra/tables/CheckKeys.h"

#include <algorithm>
#include <cstring>

#include "ivra/core/Library.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "native/Views.h"

namespace tables {
namespace {

// Copies the bytes out, because a row is raw memory without a C++ type of its own.
template <class T>
T Read(const void* row, std::size_t offset) {
    T value;
    std::memcpy(static_cast<void*>(&value), static_cast<const std::byte*>(row) + offset, sizeof value);
    return value;
}

// Lets single numbers and arrays be walked alike: an Int column becomes a span of one. The span
// looks into the table's memory and owns nothing.
std::span<const std::int32_t> NumbersOf(const void* row, const Column& column) {
    if (column.kind == Kind::Int)
        return {reinterpret_cast<const std::int32_t*>(static_cast<const std::byte*>(row) + column.offset), 1};
    const auto array = Read<NArray>(row, column.offset);
    return {static_cast<const std::int32_t*>(array._ptr), array._size};
}

/// Numbers from a million on are keys, but not where an amount may grow so large.
bool MayHoldKeys(const Column& column) {
    if (column.kind != Kind::Int && column.kind != Kind::Ints) return false;
    const auto has = [&](std::string_view part) { return column.name.find(part) != column.name.npos; };
    const bool isAmount = has("Exp") || has("exp") || has("Price") || has("Cost") || has("Coin") ||
                          has("Quant") || has("Count") || has("Time");
    // Id outweighs the words for amounts: a column called CostId would be checked, one called Cost
    // would not.
    return !isAmount || has("Id");
}

// Smaller numbers than rowsPerTable can't be full keys and are passed over. The warning reads the
// row's own key from offset 0, where each row has it.
void CheckRow(const RowType& type, const void* row) {
    for (const Column& column : type.columns) {
        if (!MayHoldKeys(column)) continue;
        for (const std::int32_t key : NumbersOf(row, column))
            if (key >= rowsPerTable && !FindRow(key))
                library::Write(library::LogLevel::Warning, "table " + std::string(type.name) + ", row " +
                                                               std::to_string(Read<std::int32_t>(row, 0)) +
                                                               ", column " + std::string(column.name) + ": " +
                                                               std::to_string(key) + " names no row");
    }
}

}  // namespace

void CheckKeys(const std::map<std::string, const Table*, std::less<>>& tables) {
    // Every name must be that of a known row type, since the result of FindRowType is dereferenced
    // without a test.
    for (const auto& [name, table] : tables)
        for (const void* row : table->Rows())
            CheckRow(*FindRowType(name), row);
}

}  // namespace tables
