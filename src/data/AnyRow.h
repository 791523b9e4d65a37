#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "data/rows/RowTypes.h"
#include "native/Views.h"

// Rows whose type only the running program knows. Everybody else reads them by type: `GameDataManager`.

namespace tables {

/// A copy of a row. Its texts and arrays lie in the library, as in every row.
class AnyRow {
public:
    AnyRow(const RowType& type, const void* place);

    const RowType& Type() const { return *_type; }
    /// A column's place in the row; null for an unknown name. Its kind tells what lies there.
    const void* Find(std::string_view column) const;

private:
    const RowType* _type;
    std::vector<std::byte> _bytes;
};

/// None for the null view.
std::optional<AnyRow> ToStruct(const NPtr& place, const RowType& structType);

/// By full key. None for a missing row, and for one of another table.
std::optional<AnyRow> GetData(const RowType& tableType, std::int32_t fullPkey);

/// All rows in the order of their file.
using LoopAction = std::function<void(AnyRow& row)>;
void LoopTable(const RowType& tableType, const LoopAction& action);

}  // namespace tables
