/*
 * Holds the loaded tables and finds their rows for the client and for the library's own rules.
 * SetupTable leads to Load, which reads a file and enters the table by id and by name; the lookups
 * then go through one of these two. A full key is the table's id times a million plus the row id.
 * What can't be found comes back as null or as an empty span.
 */
#include "ivra/tables/Tables.h"

#include <limits>
#include <map>

#include "data/LoopDataName.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twin.h"
#include "ivra/tables/CheckKeys.h"
#include "ivra/tables/Table.h"

namespace tables {
namespace {

// The last table whose keys all fit into 32 bits: 2147483647 / 1000000 is 2147, but table 2147
// would have room only up to row 483647, so 2146 is the highest.
constexpr std::int32_t maxTableId = std::numeric_limits<std::int32_t>::max() / rowsPerTable - 1;

// A replaced table stays: somebody may still read its rows.
std::vector<std::unique_ptr<Table>> all;
std::vector<const Table*> byId;
std::map<std::string, const Table*, std::less<>> byName;

const Table* TableOf(std::int32_t id) {
    return id >= 0 && id < static_cast<std::int32_t>(byId.size()) ? byId[id] : nullptr;
}

void Load(std::int32_t id, const std::string& name, std::string_view file) {
    const RowType* type = FindRowType(name);
    if (!type || id < 0 || id > maxTableId)
        return library::Write(library::LogLevel::Error,
                              "table " + name + " (" + std::to_string(id) + "): unknown");
    // The id may come again with another name. The old name must go, or it would still lead to the
    // replaced table.
    if (const Table* before = TableOf(id))
        std::erase_if(byName, [&](const auto& entry) { return entry.second == before; });
    // Ids that are passed over get a null, which TableOf gives back as it does for ids out of
    // range.
    byId.resize(std::max<std::size_t>(byId.size(), id + 1));
    all.push_back(ReadTable(*type, id, file));
    byId[id] = byName[name] = all.back().get();
}

}  // namespace

// Key 12000345 is row 345 of table 12. A negative key finds nothing: its table or its row is out
// of range.
const void* FindRow(std::int32_t pkey) {
    const Table* table = TableOf(pkey / rowsPerTable);
    return table ? table->Find(pkey % rowsPerTable) : nullptr;
}

const Table* FindTable(std::string_view name) {
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

// The remainder lets a row id and a full key find the same row: 345 and 12000345 both give row 345
// of this table, whatever table the key names.
const void* FindRow(const Table* table, std::int32_t pkey) {
    return table ? table->Find(pkey % rowsPerTable) : nullptr;
}

std::span<const void* const> RowsOf(const Table* table) {
    return table ? table->Rows() : std::span<const void* const>();
}

std::int32_t Variable(std::int32_t pkey, std::int32_t otherwise) {
    const auto* variable = Find<VariableIntegerint>(pkey);
    return variable ? variable->Value : otherwise;
}

namespace {

struct GameDataManager : Twin {
    void Awake() override {
        // Only the ways to the tables are cleared. Their rows stay in memory, but aren't found
        // until the tables are set up again.
        byId.clear();
        byName.clear();
    }
    void SetupTable(std::int32_t& id, NString& name, NArray& file) {
        Load(id, name._ptr ? name._ptr : "", {static_cast<const char*>(file._ptr), file._size});
    }
    void SetupTableFinish() { CheckKeys(byName); }
    void GetDataByID(std::int32_t& pkey, NPtr& row) { row._ptr = FindRow(pkey); }
    // TablePtr is the place in the table's list of rows, null before the first call. Each call
    // moves it on by one, up to the null behind the last row; the caller has to stop there. An
    // unknown or empty table gives null at once.
    void LoopByTableName(LoopDataName& loop) {
        const auto* place = static_cast<const void* const*>(loop.TablePtr._ptr);
        if (place)
            ++place;
        else if (const auto rows = RowsOf(FindTable(loop.Name._ptr)); !rows.empty())
            place = rows.data();
        loop.TablePtr._ptr = place;
        loop.DataPtr._ptr = place ? *place : nullptr;
    }
    void GetTableSizeByID(std::int32_t& id, std::int32_t& size) {
        size = static_cast<std::int32_t>(RowsOf(TableOf(id)).size());
    }
    // The first argument brings the key and takes the value back.
    void GetVariableIntegerC(std::int32_t& value, std::int32_t& otherwise) {
        value = Variable(value, otherwise);
    }
};

TWIN(GameDataManager) {
    twins.Function("SetupTable", &GameDataManager::SetupTable);
    twins.Function("SetupTableFinish", &GameDataManager::SetupTableFinish);
    twins.Function("GetDataByID", &GameDataManager::GetDataByID);
    twins.Function("LoopByTableName", &GameDataManager::LoopByTableName);
    twins.Function("GetTableSizeByID", &GameDataManager::GetTableSizeByID);
    twins.Function("GetVariableIntegerC", &GameDataManager::GetVariableIntegerC);
}

}  // namespace
}  // namespace tables
