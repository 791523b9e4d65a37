#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "data/TableTool.h"
#include "engine/core/life/Signal.h"
#include "native/NativeComponent.h"

enum class LangList : std::int32_t;

/// How the key of a row is given.
enum class Key {
    Full,  // table id × 1,000,000 + row id, as rows name other rows
    Row,   // the row id; a table part that it carries doesn't count
    Any    // a full key from 1,000,000 on, else a row id
};

/// The game's tables. They lie in the game library; rows are copied out of it one at a time:
///
///     const auto item = GameDataManager::GetData<Itemlist>(pkey, Key::Full);
///     if (item) title->SetText(StringReader::GetString(item->ItemName));
///
///     GameDataManager::LoopTable<DropList>([&](const DropList& drop) { ... });
///
/// Texts and arrays in a row lie in the library until the program's end. To read arrays, include
/// `native/Read.h`.
class GameDataManager : public NativeComponent {
public:
    static GameDataManager* _instance();

    /// All tables are there. Not so while another language is being loaded.
    static bool IsLoaded();

    // Rows by key

    /// None for the key 0, for a key of another table and for a missing row. The log names the latter two.
    template <class T>
    static std::optional<T> GetData(std::int32_t pkey, Key form, bool checkNull = true) {
        return Copy<T>(FindRow(TableTool<T>::Name(), pkey, form, checkNull ? missingRow : nullptr));
    }
    template <class T>
    static std::optional<T> GetData(std::uint32_t pkey, Key form) {
        return GetData<T>(static_cast<std::int32_t>(pkey), form);
    }
    template <class T>
    static std::optional<T> TryGetData(std::int32_t pkey, Key form = Key::Any) {
        return GetData<T>(pkey, form);
    }
    /// The row that a column of another one names; none without that one:
    ///
    ///     const auto item = GameDataManager::GetLinked<Itemlist>(product, &ProductList::ProductId);
    template <class T, class Row, class Owner>
    static std::optional<T> GetLinked(const Row& row, std::int32_t Owner::*column, Key form = Key::Full) {
        return row ? GetData<T>((*row).*column, form) : std::nullopt;
    }
    /// `GetData` with another line in the log.
    template <class T>
    static std::optional<T> GetDataEX(std::int32_t pkey, Key form, bool checkNull = true) {
        return Copy<T>(FindRow(TableTool<T>::Name(), pkey, form, checkNull ? missingRowEX : nullptr));
    }
    /// Whether there is a row with that full key.
    static bool ContainData(std::int32_t fullPkey);

    // Whole tables, in the order of their files

    template <class T, class Action>
    static void LoopTable(Action&& action) {
        LoopTable_Break<T>([&](T& row) {
            action(row);
            return false;
        });
    }
    /// Until the action returns true.
    template <class T, class Action>
    static void LoopTable_Break(Action&& action) {
        Walk(TableTool<T>::Name(), [&](const void* place) {
            T row = *static_cast<const T*>(place);
            return static_cast<bool>(action(row));
        });
    }
    /// The first row that passes: `FirstRow<DropList>([&](const DropList& row) { return row.Pkey > last; })`.
    template <class T, class Test>
    static std::optional<T> FirstRow(Test&& passes) {
        std::optional<T> found;
        LoopTable_Break<T>([&](const T& row) {
            if (passes(row)) found = row;
            return found.has_value();
        });
        return found;
    }
    template <class T, class Action>
    static void LoopTableEX(Action&& action) {
        LoopTable<T>(action);
    }
    template <class T, class Action>
    static void LoopTableEX_Break(Action&& action) {
        LoopTable_Break<T>(action);
    }
    /// Number of rows.
    template <class T>
    static std::int32_t GetTableSize() {
        return GetTableSize(TableTool<T>::Name());
    }

    // Game variables: tuning numbers, by row id or full key

    static std::int32_t GetVariableInteger(std::int32_t pkey, std::int32_t defaultValue);
    static std::optional<std::vector<std::int32_t>> GetVariableIntegerArray(std::int32_t pkey);

    // Tables by name

    /// 0 for a name that the table index hasn't.
    static std::int32_t GetTableIDByName(std::string_view name);
    static bool ContainTable(std::string_view tableName);
    /// The row id of a key.
    static std::int32_t HalfKey(std::int32_t pkey) { return pkey % TableName::rowsPerTable; }

    // Loading

    /// Loads all tables that the table index names, then the texts of the player's language. The start-up
    /// state asks for it once it has seen that the index can be loaded, and again after `failed`; when the
    /// tables are there already, or on their way, nothing happens.
    static void LoadData(Callback<void()> failed);
    /// The next `LoadData` reads them all again.
    static void ForgetLoading();
    /// Told once, when all tables are there.
    static Signal<>& TablesLoaded();
    /// Loads the texts of another language. False when the tables aren't there yet.
    static bool SwitchLang(LangList lang);
    /// Told when the texts are those of another language.
    static Signal<>& TextsChanged();

protected:
    void Created() override;
    void Destroyed() override;

private:
    // Functions of the library
    struct GetDataByID;
    struct LoopByTableName;
    struct GetTableSizeByID;
    struct GetVariableIntegerC;

    static constexpr const char* missingRow = "企劃資料表找不到資料 : ";
    static constexpr const char* missingRowEX = "[企劃]No Table Data : ";

    /// The row in the library's memory, or null. `missing` begins the line that names a missing row.
    static const void* FindRow(TableName& table, std::int32_t pkey, Key form, const char* missing);
    static const void* FindRow(std::int32_t fullPkey);
    static void Walk(const TableName& table, const std::function<bool(const void* row)>& action);
    static std::int32_t GetTableSize(TableName& table);

    template <class T>
    static std::optional<T> Copy(const void* row) {
        static_assert(T::copiedWhole && std::is_trivially_copyable_v<T>);
        if (!row) return std::nullopt;
        return *static_cast<const T*>(row);
    }
};
