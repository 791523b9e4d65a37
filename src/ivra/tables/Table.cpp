/*
 * Turns the text of a table file into rows laid out in memory as the row type's columns demand.
 * The first line names the columns, and every further line is read cell by cell into a zeroed
 * block and entered under its row id. Rows, arrays and texts all lie in memory taken from the
 * table, so they live as long as it does. Faults are logged with their line: one in a row costs
 * that row, while one outside the rows ends the reading, and what was read until then is still
 * returned.
 */
#include "ivra/tables/Table.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>
#include <string>

#include "engine/system/NumberIn.h"
#include "ivra/core/Library.h"
#include "ivra/tables/TableFile.h"
#include "native/Views.h"

namespace tables {

// The row id is split into a page and a place on it; pages are made only when a row falls on them,
// so gaps between ids cost little. The id must not be negative.
void Table::Add(std::int32_t rowId, const void* row) {
    const std::size_t place = static_cast<std::size_t>(rowId), page = place / pageSize;
    if (_byRowId.size() <= page) _byRowId.resize(page + 1);
    if (!_byRowId[page]) _byRowId[page] = std::make_unique<Page>();
    (*_byRowId[page])[place % pageSize] = row;
    // The list of rows ends with a null, which must be there already: the new row takes its place
    // and a new null follows, so {a, null} becomes {a, b, null}.
    _rows.back() = row;
    _rows.push_back(nullptr);
}

namespace {

class Reader {
public:
    Reader(const RowType& type, std::int32_t tableId, std::string_view text)
        : _type(type), _tableId(tableId), _file(text) {}

    std::unique_ptr<Table> Read() {
        try {
            // A file without any line gives an empty table and no complaint.
            if (_file.Next(_cells)) FindColumns();
            while (_file.Next(_cells))
                ReadRow();
        } catch (const std::exception& fault) {
            Complain("", fault.what());
        }
        // Hands the table away, so a Reader can read only once.
        return std::move(_table);
    }

private:
    void FindColumns() {
        for (const std::string& name : _cells) {
            const auto known = std::ranges::find(_type.columns, name, &Column::name);
            // An unknown column gets a null instead of being left out, so that the places here
            // still match those of the cells. Columns without a name are ignored silently.
            _columns.push_back(known == _type.columns.end() ? nullptr : &*known);
            if (!_columns.back() && !name.empty()) Complain(name, "there is no such column");
        }
        _keyCell = std::ranges::find(_cells, "Pkey") - _cells.begin();
        // Without keys no row could be entered, so this ends the reading of the whole table.
        if (_keyCell == std::ssize(_cells)) throw std::runtime_error("Pkey is missing");
    }

    /// A row with a fault is left out.
    void ReadRow() {
        // A line may be shorter than the header, so the key's cell may not exist at all.
        if (_keyCell >= std::ssize(_cells) || _cells[_keyCell].empty())
            return Complain("Pkey", "the row has no key");
        std::byte* row = _table->Take(_type.size, alignof(std::max_align_t));
        // Empty cells and cells missing at the end are never written: zeroing makes them 0 or a
        // null pointer.
        std::memset(row, 0, _type.size);
        if (_cells.size() > _columns.size()) return Complain("", "there are more cells than columns");
        for (std::size_t i = 0; i < _cells.size(); ++i) {
            if (!_columns[i] || _cells[i].empty()) continue;
            try {
                ReadCell(_columns[i]->kind, _cells[i], row + _columns[i]->offset);
            } catch (const std::exception& fault) {
                return Complain(_columns[i]->name, fault.what());
            }
        }
        AddRow(row);
    }

    /// Gives the row its full key.
    void AddRow(std::byte* row) {
        std::int32_t rowId = 0;
        // The key is expected at the very start of the row, where ReadCell has put the bare row
        // id.
        std::memcpy(&rowId, row, sizeof rowId);
        if (rowId < 0 || rowId >= rowsPerTable) return Complain("Pkey", "a row id has at most six digits");
        // Of two rows with the same id the first stays.
        if (_table->Find(rowId)) return Complain("Pkey", std::to_string(rowId) + " is there already");
        // The table's number stands before six digits of row id: row 345 of table 12 gets the key
        // 12,000,345.
        const std::int32_t pkey = _tableId * rowsPerTable + rowId;
        std::memcpy(row, &pkey, sizeof pkey);
        _table->Add(rowId, row);
    }

    void ReadCell(Kind kind, std::string_view cell, std::byte* to) {
        switch (kind) {
            case Kind::Int:
                return Put(to, Number<std::int32_t>(cell));
            case Kind::Float:
                return Put(to, Number<float>(cell));
            case Kind::Text:
                return Put(to, Text(cell));
            case Kind::Ints:
                return ReadArray<std::int32_t>(Kind::Int, cell, to);
            case Kind::Floats:
                return ReadArray<float>(Kind::Float, cell, to);
            case Kind::Texts:
                return ReadArray<NString>(Kind::Text, cell, to);
        }
    }

    template <class T>
    void ReadArray(Kind kind, std::string_view cell, std::byte* to) {
        NArray array;
        // There is one element more than there are semicolons: "4;;7" gives 4, 0, 7, and "5;"
        // gives 5, 0. An empty cell doesn't come this far, so the field stays zeroed.
        array._size = static_cast<std::uint32_t>(std::ranges::count(cell, ';') + 1);
        std::byte* place = _table->Take(array._size * sizeof(T), alignof(T));
        array._ptr = place;
        for (std::uint32_t i = 0; i < array._size; ++i, place += sizeof(T)) {
            const std::string_view element = cell.substr(0, cell.find(';'));
            std::memset(place, 0, sizeof(T));
            if (!element.empty()) ReadCell(kind, element, place);
            // The last element has no semicolon after it, so the bound keeps the cut within the
            // cell.
            cell.remove_prefix(std::min(element.size() + 1, cell.size()));
        }
        Put(to, array);
    }

    template <class T>
    static void Put(std::byte* to, T value) {
        std::memcpy(to, &value, sizeof value);
    }

    template <class T>
    static T Number(std::string_view cell) {
        if (const auto number = NumberIn<T>(cell)) return *number;
        // Caught in ReadRow, which adds the column's name and leaves the row out.
        throw std::runtime_error("'" + std::string(cell) + "' is no " +
                                 (std::is_integral_v<T> ? "whole number" : "number"));
    }

    // Copies the text with a closing zero into the table's memory, because the cell is overwritten
    // by the next line.
    NString Text(std::string_view text) {
        std::byte* copy = _table->Take(text.size() + 1, 1);
        std::memcpy(copy, text.data(), text.size());
        copy[text.size()] = std::byte{0};
        return {reinterpret_cast<const char*>(copy)};
    }

    void Complain(std::string_view column, const std::string& fault) {
        std::string where = "table " + std::string(_type.name) + ", line " + std::to_string(_file.Line());
        if (!column.empty()) where += ", column " + std::string(column);
        library::Write(library::LogLevel::Error, where + ": " + fault);
    }

    // Only a reference, and _columns points into it as well: the row type must outlive the reader.
    const RowType& _type;
    const std::int32_t _tableId;
    TableFile _file;
    std::unique_ptr<Table> _table = std::make_unique<Table>();
    std::vector<const Column*> _columns;  // of the cells; null for one that the row type hasn't
    std::vector<std::string> _cells;
    std::ptrdiff_t _keyCell = 0;
};

}  // namespace

// The file's text is needed only during the call, as all that the table keeps of it is copied.
std::unique_ptr<Table> ReadTable(const RowType& type, std::int32_t tableId, std::string_view file) {
    return Reader(type, tableId, file).Read();
}

}  // namespace tables
