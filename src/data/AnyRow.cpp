/*
 * Reads rows of tables whose type is known only at run time, as a RowType. GetData looks up one
 * row by full key, LoopTable walks a table, and both pass the place they get from the library
 * through ToStruct, which copies the row or gives none for a null place.
 */
#include "data/AnyRow.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/LoopDataName.h"
#include "native/TNativeStruct.h"

namespace tables {

AnyRow::AnyRow(const RowType& type, const void* place)
    : _type(&type),
      _bytes(static_cast<const std::byte*>(place), static_cast<const std::byte*>(place) + type.size) {}

// The result points into this copy's own bytes, so it is good only as long as the AnyRow lives.
const void* AnyRow::Find(std::string_view column) const {
    const auto found = std::ranges::find(_type->columns, column, &Column::name);
    return found == _type->columns.end() ? nullptr : _bytes.data() + found->offset;
}

std::optional<AnyRow> ToStruct(const NPtr& place, const RowType& structType) {
    if (place.IsNull()) return std::nullopt;
    return AnyRow(structType, place._IntPtr());
}

std::optional<AnyRow> GetData(const RowType& tableType, std::int32_t fullPkey) {
    if (!GameDataManager::ContainData(fullPkey)) return std::nullopt;
    // A row of another table would be read past its end.
    if (TableName(tableType.name).TableID() != fullPkey / TableName::rowsPerTable) return std::nullopt;
    // The key goes in as v0, and the place of the row comes back as v1.
    TNativeStruct<std::int32_t, NPtr> row;
    row.v0 = fullPkey;
    GameDataManager::_instance()->DoNativeFunctionInOut("GetDataByID", row);
    return ToStruct(row.v1, tableType);
}

void LoopTable(const RowType& tableType, const LoopAction& action) {
    // One record serves the whole walk: the library keeps its position in it, so a fresh one for
    // each step would begin again.
    TNativeStruct<LoopDataName> loop;
    loop.v0.Name.SetString(tableType.name);
    // An action may end the component; without it the library would hand out the same row again.
    while (GameDataManager::_instance()) {
        GameDataManager::_instance()->DoNativeFunctionInOut("LoopByTableName", loop);
        auto row = ToStruct(loop.v0.DataPtr, tableType);
        if (!row) return;
        action(*row);
    }
}

}  // namespace tables
