// How the tables get from their files into the game library.

#include <map>

#include "data/GameDataManager.h"
#include "data/LangList.h"
#include "data/rows/SystemRows.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/system/Settings.h"
#include "engine/ui/graphics/Font.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

namespace {

constexpr std::int32_t indexID = 0, textsID = 1;

// LoadData starts only from Nothing, and SwitchLang only from Loaded, so the two never overlap.
enum class Stage { Nothing, Loading, SwitchingLanguage, Loaded } stage = Stage::Nothing;
std::int32_t counter = 0;  // tables under way, and one for the walk over the index
// Filled from the index. The transparent comparison lets a string_view be looked up without making
// a string of it.
std::map<std::string, std::int32_t, std::less<>> _tableIDs;

void SetupTable(std::int32_t id, const std::string& structName, const Assets::Bytes& file) {
    GameDataManager::_instance()->DoNativeFunction("SetupTable", id, NString::CreateNString(structName),
                                                   NArray::CreateNArray<char>(file));
}

/// Hands the table to the library; then, and also when there is none, calls `done`.
void LoadTable(std::int32_t id, const std::string& structName, std::function<void(bool ok)> done) {
    const std::string address = "Table/" + structName;
    const auto take = [=](const std::shared_ptr<const Assets::Bytes>& file) {
        if (file)
            SetupTable(id, structName, *file);
        else
            Log::Error("Load Table Failed : {}", address);
        // Comes after SetupTable, so whoever is told can already ask the library for the table.
        done(file != nullptr);
    };
    // The callback belongs to the component, since SetupTable needs it.
    Assets::Load<Assets::Bytes>(address, {GameDataManager::_instance(), take});
}

std::string TextTable(LangList language) {
    return "Language" + NameOf(language);
}

/// The texts of a language. When there are none then, those of the default one: else all texts are numbers.
void LoadTexts(LangList language, const std::function<void(bool ok)>& done) {
    // Calls itself at most once more, because the default language ends the chain; `done` is
    // called only by the last round.
    LoadTable(textsID, TextTable(language), [=](bool ok) {
        if (ok) Font::SetLanguage(language == LangList::Cht ? "zh-Hant" : "zh-Hans");
        // The table's size decides, not `ok`: when a switch fails to load its file, the former
        // texts are still there, so they stay and `done` hears false.
        if (language == LangList::Default || GameDataManager::GetTableSize<Languange>() > 0) return done(ok);
        Log::Error("There are no texts in the language {}", NameOf(language));
        LoadTexts(LangList::Default, done);
    });
}

void Finish() {
    Log::Info("Load All Table Finish !");
    // Set before the signal, so that listeners find IsLoaded true.
    stage = Stage::Loaded;
    GameDataManager::_instance()->DoNativeFunction("SetupTableFinish");
    GameDataManager::TablesLoaded()();
}

void EndOne() {
    if (--counter == 0) Finish();
}

void LoadByIndex(const TableIndexList& row) {
    if (row.Client == 0 || row.Output == 0) return;
    const std::string structName = row.Tablename._String() + row.Sheetname._String();
    // The index and the texts have fixed ids and aren't entered, so GetTableIDByName gives 0 for
    // their names.
    if (row.Pkey > textsID) _tableIDs[structName] = row.Pkey;
    ++counter;
    // The result is ignored: a table that fails is logged in LoadTable, but doesn't keep the
    // others from finishing.
    const auto ended = [](bool) { EndOne(); };
    // The texts take their file name from the language in the settings, not from the index row.
    if (row.Pkey == textsID)
        LoadTexts(LangList{Settings::GetInt("lang")}, ended);
    else
        LoadTable(row.Pkey, structName, ended);
}

}  // namespace

void GameDataManager::LoadData(Callback<void()> failed) {
    if (stage != Stage::Nothing) return;
    if (!_instance()) throw MissingObject();
    stage = Stage::Loading;
    Log::Info("Load TableIndex Start");
    LoadTable(indexID, std::string(TableName::index), [failed](bool ok) {
        if (!ok) {
            Log::Warning("Load TableIndex Failed !");
            // Reset before the callback, which may then call LoadData again at once.
            stage = Stage::Nothing;
            return failed();
        }
        Log::Info("Load TableIndex Finish !");
        // The extra one keeps Finish back until the whole index has been read. With two tables the
        // counter goes from 1 to 3, the end of the walk makes it 2, and the last table to end
        // brings it to 0. It also lets an index without usable rows finish.
        counter = 1;
        LoopTable<TableIndexList>(LoadByIndex);
        EndOne();
    });
}

void GameDataManager::ForgetLoading() {
    stage = Stage::Nothing;  // what is under way reports to nobody now
}

bool GameDataManager::IsLoaded() {
    return stage == Stage::Loaded;
}

bool GameDataManager::SwitchLang(LangList lang) {
    if (!_instance() || !IsLoaded()) return false;
    // IsLoaded is false from here on, which also turns away a second switch until this one has
    // ended.
    stage = Stage::SwitchingLanguage;
    LoadTexts(lang, [](bool ok) {
        // Restored after a failure too, since the other tables are still there; only a success is
        // announced.
        stage = Stage::Loaded;
        if (ok) TextsChanged()();
    });
    // Says that the switch has begun, not that it succeeded.
    return true;
}

Signal<>& GameDataManager::TablesLoaded() {
    // Made at the first call, so other files can use it during their own static initialization.
    static Signal<> signal;
    return signal;
}
Signal<>& GameDataManager::TextsChanged() {
    static Signal<> signal;
    return signal;
}

std::int32_t GameDataManager::GetTableIDByName(std::string_view name) {
    const auto found = _tableIDs.find(name);
    return found == _tableIDs.end() ? 0 : found->second;
}

bool GameDataManager::ContainTable(std::string_view tableName) {
    return _tableIDs.contains(tableName);
}

// Leaves 0 when the name isn't in the index or the index hasn't been read yet.
void TableName::Learn() {
    _tableID = GameDataManager::GetTableIDByName(name);
}
