#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/TypeName.h"

/// A table as its row type names it, and the keys of its rows.
///
/// Full keys are table id × 1,000,000 + row id: 15000051 is row 51 of table 15.
class TableName {
public:
    static constexpr std::int32_t rowsPerTable = 1'000'000;
    static constexpr std::string_view index = "TableIndexList";

    constexpr explicit TableName(std::string_view name)
        : name(name), _isLanguage(name == "Languange"), _tableID(_isLanguage ? 1 : 0) {}

    /// 0 until the table index has named the table, and for the index itself.
    std::int32_t TableID() {
        if (_tableID == 0) Learn();
        return _tableID;
    }
    /// Whether there is such a table; a type without one has no rows.
    bool IsKnown() { return TableID() != 0 || name == index; }
    /// The key of that row in this table. A table part that the id carries is dropped.
    std::int32_t MakeFullID(std::int32_t id) { return id % rowsPerTable + TableID() * rowsPerTable; }
    /// Whether the key names a row of this table. True for any key of the texts: nobody reads those without
    /// completing the key.
    bool CheckTableID(std::int32_t pkey) { return _isLanguage || TableID() == pkey / rowsPerTable; }

    const std::string_view name;

private:
    void Learn();

    const bool _isLanguage;  // the texts of whichever language is loaded
    std::int32_t _tableID;
};

/// Keys of the table that holds rows of type T.
template <class T>
class TableTool {
public:
    static std::int32_t TableID() { return Name().TableID(); }
    static std::int32_t MakeFullID(std::int32_t id) { return Name().MakeFullID(id); }
    static bool CheckTableID(std::int32_t pkey) { return Name().CheckTableID(pkey); }

    static TableName& Name() { return _name; }

private:
    static constinit inline TableName _name{TypeName<T>()};
};
