#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <memory_resource>
#include <span>
#include <string_view>
#include <vector>

#include "data/rows/RowTypes.h"

namespace tables {

constexpr std::int32_t rowsPerTable = 1'000'000;

/// The rows of one table, as the client copies them, with the texts and arrays that they point to.
class Table {
public:
    Table() : _rows{nullptr} {}

    /// Null when there is none.
    const void* Find(std::int32_t rowId) const {
        const auto place = static_cast<std::size_t>(rowId), page = place / pageSize;
        return page < _byRowId.size() && _byRowId[page] ? (*_byRowId[page])[place % pageSize] : nullptr;
    }
    /// In the order of the file. A null stands behind the last.
    std::span<const void* const> Rows() const { return std::span(_rows).first(_rows.size() - 1); }

    void Add(std::int32_t rowId, const void* row);
    /// Memory that lasts as long as the table.
    std::byte* Take(std::size_t size, std::size_t alignment) {
        return static_cast<std::byte*>(_memory.allocate(size, alignment));
    }

private:
    static constexpr std::size_t pageSize = 256;
    using Page = std::array<const void*, pageSize>;

    std::pmr::monotonic_buffer_resource _memory;
    std::vector<const void*> _rows;
    std::vector<std::unique_ptr<Page>> _byRowId;  // ids lie far apart: pages without a row aren't there
};

/// Reads a table's file. What is wrong in it is logged by table, line and column; the rest is there.
std::unique_ptr<Table> ReadTable(const RowType& type, std::int32_t tableId, std::string_view file);

}  // namespace tables
