/*
 * Keeps typed values by key in memory and mirrors them in one JSON file. The first access through
 * All loads the file, setters only mark a change, and WriteFile saves when asked or at exit. Two
 * flags steer the saving: one says there is something to write, the other that the file may be
 * replaced.
 */
#include "engine/system/Settings.h"

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <map>
#include <stdexcept>
#include <system_error>
#include <utility>
#include <variant>

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"

namespace Settings {
namespace {

constexpr std::string_view fileName = "settings.json";

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

Values& values = *new Values;  // outlives static destructors: written at the program's very end
bool loaded = false;
bool changed = false;
bool isOurs = true;  // the file may be written: it was read, or isn't there

/// Takes what can be used, and throws at the end when there was more.
void Parse(std::string_view text) {
    const Json document = ParseJson(text);
    bool isWhole = true;
    // A document that isn't an object throws here, and Load then treats the file as broken.
    for (const auto& [key, value] : document.get_ref<const Json::object_t&>()) {
        if (value.is_string())
            values[key] = value.get<std::string>();
        else if (value.is_number_float())
            values[key] = value.get<float>();
        else if (value.is_number_integer() && std::in_range<int>(JsonInt(value)))
            values[key] = value.get<int>();
        else
            isWhole = false;
    }
    if (!isWhole) throw std::runtime_error("a value is neither a number nor a text");
}

void WriteFile() {
    if (!changed || !isOurs) return;
    Json::object_t document;
    for (const auto& [key, value] : values)
        std::visit([&, &name = key](const auto& held) { document.emplace_back(name, held); }, value);
    // Broken UTF-8 in a text is replaced; the default handling would throw and stop the whole file
    // from being written.
    Files::Replace(fileName, Json(document).dump(4, ' ', false, Json::error_handler_t::replace) + '\n');
    // Reached only after a successful replacement, so a failed write is tried again next time.
    changed = false;
}

/// The log may have gone by now.
void WriteAtEnd() {
    // An exception that leaves an exit handler ends the program through std::terminate.
    try {
        WriteFile();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "error: the settings were not written: %s\n", error.what());
    }
}

Values& All() {
    if (!loaded) Load();
    return values;
}

template <class T>
const T* Find(std::string_view key) {
    // All must run first, since it may fill the map. A value of another kind gives null, just like
    // a missing key.
    const auto found = All().find(key);
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

void Set(std::string_view key, Value value) {
    const auto [place, added] = All().try_emplace(std::string(key), value);
    // Setting 5 over a held 5 causes no write. The float 5 over the int 5 is a change, because
    // variants of different kinds are never equal.
    if (!added && place->second == value) return;
    place->second = std::move(value);
    changed = true;
}

}  // namespace

void Load() {
    // The static registers the handler once, however often Load runs.
    static const int atEnd = std::atexit(WriteAtEnd);
    static_cast<void>(atEnd);
    loaded = true;
    // Until the read succeeds the file counts as untouchable. Unsaved changes are dropped.
    changed = isOurs = false;
    values.clear();
    try {
        const auto text = Files::Read(fileName);
        isOurs = true;
        if (text) Parse(*text);
    } catch (const std::system_error& error) {
        Log::Error("{}: this run keeps no settings", error.what());
    } catch (const std::exception& error) {
        Log::Error("{} can't be read ({}): what is lost begins anew", fileName, error.what());
        isOurs = false;
        Guarded("putting the broken settings aside", nullptr, [] {
            Log::Error("the old settings are kept as {}", Files::SetAside(fileName));
            // Set only once the old file has been moved. The values that Parse did take are then
            // written to a fresh file.
            changed = isOurs = true;
        });
    }
}

bool Has(std::string_view key) {
    return All().contains(key);
}

int GetInt(std::string_view key, int otherwise) {
    const int* value = Find<int>(key);
    return value ? *value : otherwise;
}

float GetFloat(std::string_view key, float otherwise) {
    if (const int* whole = Find<int>(key)) return static_cast<float>(*whole);  // a file written by hand
    const float* value = Find<float>(key);
    return value ? *value : otherwise;
}

std::string GetText(std::string_view key, std::string_view otherwise) {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void SetInt(std::string_view key, int value) {
    Set(key, value);
}
void SetFloat(std::string_view key, float value) {
    Set(key, value);
}
void SetText(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

void Delete(std::string_view key) {
    const auto found = All().find(key);
    if (found == values.end()) return;
    values.erase(found);
    changed = true;
}

void DeleteAll() {
    // Loading comes first, or the next access would bring the old values back.
    All().clear();
    changed = true;
}

void Write() {
    Guarded("writing the settings", nullptr, WriteFile);
}

}  // namespace Settings
