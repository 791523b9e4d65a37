/*
 * Answers questions about the game's tables by asking the game library through the latest
 * component created. The keyed lookups bring a key into full form, check that it belongs to the
 * wanted table and only then fetch a pointer into the library's memory, which the templates in the
 * header copy from. Walk steps through a table with one record that goes back and forth. Without a
 * component the lookups give null, zero or the caller's default.
 */
#include "data/GameDataManager.h"

#include "data/LoopDataName.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "native/TNativeCacheFunction.h"

COMPONENT(GameDataManager);

namespace {
Ref<GameDataManager> instance;
}

struct GameDataManager::GetDataByID : TNativeCacheFunction<GameDataManager, GetDataByID, std::int32_t, NPtr> {
};
struct GameDataManager::GetTableSizeByID
    : TNativeCacheFunction<GameDataManager, GetTableSizeByID, std::int32_t, std::int32_t> {};
struct GameDataManager::GetVariableIntegerC
    : TNativeCacheFunction<GameDataManager, GetVariableIntegerC, std::int32_t, std::int32_t> {};

struct GameDataManager::LoopByTableName
    : TNativeCacheFunction<GameDataManager, LoopByTableName, LoopDataName> {};

GameDataManager* GameDataManager::_instance() {
    return instance;
}

void GameDataManager::Created() {
    NativeComponent::Created();
    instance = this;
}

void GameDataManager::Destroyed() {
    NativeComponent::Destroyed();
    if (!instance) ForgetLoading();  // a younger one goes on
}

// Checks neither key nor component; the callers here have done so before.
const void* GameDataManager::FindRow(std::int32_t fullPkey) {
    return GetDataByID::Ask(instance, fullPkey)._ptr;
}

const void* GameDataManager::FindRow(TableName& table, std::int32_t pkey, Key form, const char* missing) {
    if (pkey == 0 || !instance) return nullptr;
    // With Key::Any, 999,999 is a row id and gets the table's part added, while 1,000,000 is taken
    // as a full key and only checked.
    if (form == Key::Row || (form == Key::Any && pkey < TableName::rowsPerTable)) {
        pkey = table.MakeFullID(pkey);
    } else if (!table.CheckTableID(pkey)) {
        // Logged even when `missing` is null, which silences only the line for a missing row.
        Log::Error("Pkey({}) is not type {}", pkey, table.name);
        return nullptr;
    }
    // A row of another table would be read past its end.
    if (table.IsKnown() && pkey / TableName::rowsPerTable == table.TableID())
        if (const void* row = FindRow(pkey)) return row;
    if (missing) Log::Error("{}{} ({})", missing, table.name, pkey);
    return nullptr;
}

bool GameDataManager::ContainData(std::int32_t fullPkey) {
    // 0 counts as no key and gives false without a line in the log, unlike other keys that are too
    // small.
    if (fullPkey == 0 || !instance) return false;
    if (fullPkey < TableName::rowsPerTable) {
        Log::Error("需要全碼！{}", fullPkey);
        return false;
    }
    return FindRow(fullPkey) != nullptr;
}

void GameDataManager::Walk(const TableName& table, const std::function<bool(const void* row)>& action) {
    if (!instance) return;
    LoopByTableName::Block place;
    // The name is set once; the library's answers update the same record, which is how the next
    // call knows where to go on.
    place.v0.Name.SetString(table.name);
    // An action may end the component; without it the library would hand out the same row again.
    while (instance && LoopByTableName::DoInOut(instance, place).v0.DataPtr.IsNotNull())
        if (action(place.v0.DataPtr._ptr)) return;
}

std::int32_t GameDataManager::GetTableSize(TableName& table) {
    // A table that the index doesn't know has no id to ask with, so it counts as empty.
    if (!instance || !table.IsKnown()) return 0;
    return GetTableSizeByID::Ask(instance, table.TableID());
}

std::int32_t GameDataManager::GetVariableInteger(std::int32_t pkey, std::int32_t defaultValue) {
    // The default also serves while the component exists but has no native pointer yet.
    if (!instance || !instance->_NativeComponentPtr()) return defaultValue;
    return GetVariableIntegerC::Ask<0>(instance, pkey, defaultValue);
}

std::optional<std::vector<std::int32_t>> GameDataManager::GetVariableIntegerArray(std::int32_t pkey) {
    // With Key::Row both a row id and a full key will do. None comes back for a missing row as
    // well as for an array that can't be read.
    const auto row = GetDataEX<VariableIntegerintArray>(pkey, Key::Row);
    return row ? row->Value.GetArray<std::int32_t>() : std::nullopt;
}
