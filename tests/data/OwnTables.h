#pragma once

#include <fstream>
#include <iterator>
#include <map>

#include "data/LoadedTables.h"
#include "engine/system/Paths.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

/// Tables that a test writes itself stand in place of the game's own until it ends.
class OwnTables : public LoadedTables {
protected:
    ~OwnTables() override {
        for (const auto& [name, id] : _replaced) {
            std::ifstream file(Paths::Assets() / "Table" / (name + ".csv"));
            Put(id, name, {std::istreambuf_iterator<char>(file), {}});
        }
    }

    /// The columns, then the rows, as in a table's file.
    template <class T>
    void SetTable(const std::string& text) {
        const std::string name(TypeName<T>());
        _replaced[name] = TableTool<T>::TableID();
        Put(TableTool<T>::TableID(), name, text);
    }

private:
    static void Put(std::int32_t id, const std::string& name, const std::string& text) {
        GameDataManager::_instance()->DoNativeFunction("SetupTable", id, NString::CreateNString(name),
                                                       NArray::CreateNArray<char>(text));
    }

    std::map<std::string, std::int32_t> _replaced;
};
