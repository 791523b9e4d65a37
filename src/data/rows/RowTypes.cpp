/*
 * Lets code look up a row type's layout by name at run time. The `.inc` lists are included with
 * macros that turn each entry into a column's name, kind and offset, so a column added to a list
 * appears here by itself. The map is built at the first lookup and not changed afterwards.
 */
#include "data/rows/RowTypes.h"

#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "data/rows/SystemRows.h"

namespace tables {
namespace {

// The lists that make the records, read once more for their columns.
std::map<std::string_view, RowType> List() {
    std::map<std::string_view, RowType> types;
// Each row gets a block of its own, so `Record` and `columns` can repeat. `columns` is static
// because the stored span points into it after `List` has returned.
#define ROW_BEGIN(Name)      \
    {                        \
        using Record = Name; \
        static constexpr Column columns[] = {
#define COLUMN(name, kind) {#name, Kind::kind, offsetof(Record, name)},
#define INT(name) COLUMN(name, Int)
#define FLOAT(name) COLUMN(name, Float)
#define TEXT(name) COLUMN(name, Text)
#define INTS(name) COLUMN(name, Ints)
#define FLOATS(name) COLUMN(name, Floats)
#define TEXTS(name) COLUMN(name, Texts)
#define ARRAY(name) COLUMN(name, Ints)
#define ROW_END(Name, size)                \
    }                                      \
    ;                                      \
    types[#Name] = {#Name, size, columns}; \
    }
#include "data/rows/buildings.inc"
#include "data/rows/creatures.inc"
#include "data/rows/items.inc"
#include "data/rows/map.inc"
#include "data/rows/production.inc"
#include "data/rows/quests.inc"
#include "data/rows/system.inc"
    return types;
}

}  // namespace

const RowType* FindRowType(std::string_view name) {
    // Built once; the pointers handed out stay valid because nothing is added or removed later.
    static const auto types = List();
    const auto found = types.find(name);
    return found == types.end() ? nullptr : &found->second;
}

}  // namespace tables
