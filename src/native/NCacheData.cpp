/*
 * Keeps a small store of typed values by key, which client code uses through static methods and
 * the library through named functions. The values lie in one map at file scope, so they don't
 * depend on the component's life. The component is there for the library: a read called by name
 * gives no result back, but leaves it in a field that the library then fetches by name. Such a
 * fetch therefore has to come before the next read of the same type.
 */
#include "native/NCacheData.h"

#include <map>
#include <variant>

#include "native/CacheRecords.h"

COMPONENT(NCacheData);

namespace {

using CachedValue = std::variant<std::int32_t, float, std::string>;
// The variant remembers which type was set last. Destroying the component leaves the map as it is;
// only `DeleteKey` and `DeleteAll` remove entries.
std::map<std::string, CachedValue> values;
// The component whose fields receive the results. Without one the static methods still work and
// only the copy into the field is left out.
Ref<NCacheData> instance;

/// The value of that type, or nothing of it; also left in the component's field for the library.
template <class T>
T Read(const std::string& key, T NCacheData::*result) {
    const auto found = values.find(key);
    // `get_if` gives null for another type, so nothing is converted: after `SetInt("a", 7)`,
    // `GetFloat("a")` gives 0 while `HasKey("a")` is true and `GetInt("a")` still gives 7.
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    const T read = value ? *value : T{};
    // A failed read is stored as well. Otherwise the library would find the result of an earlier
    // key in the field and take it for this one.
    if (instance) instance->*result = read;
    return read;
}

}  // namespace

NCacheData* NCacheData::_instance() {
    return instance;
}

std::int32_t NCacheData::GetInt(const std::string& key) {
    return Read(key, &NCacheData::intTemp);
}
float NCacheData::GetFloat(const std::string& key) {
    return Read(key, &NCacheData::floatTemp);
}
std::string NCacheData::GetString(const std::string& key) {
    return Read(key, &NCacheData::stringTemp);
}

bool NCacheData::HasKey(const std::string& key) {
    const bool has = values.contains(key);
    if (instance) instance->boolTemp = has;
    return has;
}

void NCacheData::SetInt(const std::string& key, std::int32_t value) {
    // Makes the key if it is new. Assigning an `int32_t` also switches the variant's type, so a
    // text that was there is gone.
    values[key] = value;
}
void NCacheData::SetFloat(const std::string& key, float value) {
    values[key] = value;
}
void NCacheData::SetString(const std::string& key, const std::string& value) {
    values[key] = value;
}
void NCacheData::DeleteKey(const std::string& key) {
    // Erasing a key that isn't there does nothing.
    values.erase(key);
}
void NCacheData::DeleteAll() {
    values.clear();
}

void NCacheData::Created() {
    NativeComponent::Created();
    instance = this;
}

void NCacheData::Destroyed() {
    // Cleared before the base ends the twin, so reads from here on no longer write into a
    // component that is going away.
    instance = nullptr;
    NativeComponent::Destroyed();
}

// Fills the class's table during static initialisation, before any component is made. The names
// are what the library asks for, so renaming one here breaks its calls without an error from the
// compiler.
REACHED_BY_LIBRARY(NCacheData) {
    using namespace CacheRecords;
    // The library has to ask for a member by its exact type: `intTemp` answers as an `int32_t` and
    // not as a `float`.
    table.Member("intTemp", &NCacheData::intTemp);
    table.Member("floatTemp", &NCacheData::floatTemp);
    table.Member("stringTemp", &NCacheData::stringTemp);
    table.Member("boolTemp", &NCacheData::boolTemp);
    // The parameter type says how the block from the library is read, here a key and a number. The
    // lambda has to be without captures, because the table turns it into a plain function pointer.
    table.Function("NSetInt", [](StringInt entry) { NCacheData::SetInt(entry.key, entry.value); });
    table.Function("NSetFloat", [](StringFloat entry) { NCacheData::SetFloat(entry.key, entry.value); });
    table.Function("NSetString", [](StringString entry) { NCacheData::SetString(entry.key, entry.value); });
    // The returned value is dropped on purpose; the library picks it up from `intTemp` afterwards.
    table.Function("NGetInt", [](StringOnly entry) { NCacheData::GetInt(entry.key); });
    table.Function("NGetFloat", [](StringOnly entry) { NCacheData::GetFloat(entry.key); });
    table.Function("NGetString", [](StringOnly entry) { NCacheData::GetString(entry.key); });
    table.Function("NHasKey", [](StringOnly entry) { NCacheData::HasKey(entry.key); });
    table.Function("NDeleteKey", [](StringOnly entry) { NCacheData::DeleteKey(entry.key); });
    table.Function("NDeleteAll", &NCacheData::DeleteAll);
}
