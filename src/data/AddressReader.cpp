/*
 * Finds an asset's load path by key in a table, and before the tables are loaded answers only for
 * atlas keys.
 */
#include "data/AddressReader.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"

std::string AddressReader::GetAddress(std::int32_t key) {
    if (!GameDataManager::IsLoaded()) {
        // The first windows need their atlases before there are tables.
        constexpr std::int32_t atlasPattern = 17;
        // The placeholders are returned unfilled, so the caller has to put in the values.
        if (GameDataManager::HalfKey(key) == atlasPattern) return "{0}/{1}Atlas";
        Log::Error("Not Ready by:{}", key);
        return {};
    }
    if (const auto row = GameDataManager::GetData<AddressableLoading>(key, Key::Row))
        return row->LoadPath._String();
    Log::Error("Error address by:{}", key);
    return {};
}
