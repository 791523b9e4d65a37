#include "native/NCacheData.h"

#include <map>
#include <variant>

#include "native/CacheRecords.h"
#include "native/Read.h"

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

namespace {

template <class Record, auto Operation>
void WithKey(NCacheData&, void* block) {
    Operation(InpPtrEX::ToStruct<Record>(block).key);
}
template <class Record, auto Operation>
void WithValue(NCacheData&, void* block) {
    const auto record = InpPtrEX::ToStruct<Record>(block);
    Operation(record.key, record.value);
}

}  // namespace

REACHED_BY_LIBRARY(NCacheData) {
    using namespace CacheRecords;
    table.Member("intTemp", &NCacheData::intTemp);
    table.Member("floatTemp", &NCacheData::floatTemp);
    table.Member("stringTemp", &NCacheData::stringTemp);
    table.Member("boolTemp", &NCacheData::boolTemp);
    table.Method("NSetInt", WithValue<StringInt, &NCacheData::SetInt>);
    table.Method("NSetFloat", WithValue<StringFloat, &NCacheData::SetFloat>);
    table.Method("NSetString", WithValue<StringString, &NCacheData::SetString>);
    table.Method("NGetInt", WithKey<StringOnly, &NCacheData::GetInt>);
    table.Method("NGetFloat", WithKey<StringOnly, &NCacheData::GetFloat>);
    table.Method("NGetString", WithKey<StringOnly, &NCacheData::GetString>);
    table.Method("NHasKey", WithKey<StringOnly, &NCacheData::HasKey>);
    table.Method("NDeleteKey", WithKey<StringOnly, &NCacheData::DeleteKey>);
    table.Method<NCacheData>("NDeleteAll", [](NCacheData&, void*) { NCacheData::DeleteAll(); });
}
