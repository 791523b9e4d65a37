#include "native/NCacheData.h"

#include <map>
#include <variant>

#include "native/CacheRecords.h"

COMPONENT(NCacheData);

namespace {

using CachedValue = std::variant<std::int32_t, float, std::string>;
std::map<std::string, CachedValue> values;
Ref<NCacheData> instance;

/// The value of that type, or nothing of it; also left in the component's field for the library.
template <class T>
T Read(const std::string& key, T NCacheData::*result) {
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    const T read = value ? *value : T{};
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
    values[key] = value;
}
void NCacheData::SetFloat(const std::string& key, float value) {
    values[key] = value;
}
void NCacheData::SetString(const std::string& key, const std::string& value) {
    values[key] = value;
}
void NCacheData::DeleteKey(const std::string& key) {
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
    instance = nullptr;
    NativeComponent::Destroyed();
}

REACHED_BY_LIBRARY(NCacheData) {
    using namespace CacheRecords;
    table.Member("intTemp", &NCacheData::intTemp);
    table.Member("floatTemp", &NCacheData::floatTemp);
    table.Member("stringTemp", &NCacheData::stringTemp);
    table.Member("boolTemp", &NCacheData::boolTemp);
    table.Function("NSetInt", [](Key key, std::int32_t value) { NCacheData::SetInt(key, value); });
    table.Function("NSetFloat", [](Key key, float value) { NCacheData::SetFloat(key, value); });
    table.Function("NSetString", [](Key key, Text value) { NCacheData::SetString(key, value); });
    table.Function("NGetInt", [](Key key) { NCacheData::GetInt(key); });
    table.Function("NGetFloat", [](Key key) { NCacheData::GetFloat(key); });
    table.Function("NGetString", [](Key key) { NCacheData::GetString(key); });
    table.Function("NHasKey", [](Key key) { NCacheData::HasKey(key); });
    table.Function("NDeleteKey", [](Key key) { NCacheData::DeleteKey(key); });
    table.Function("NDeleteAll", &NCacheData::DeleteAll);
}
