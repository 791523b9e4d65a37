/*
 * Reaches the client's cache through the NCacheData twin. Writing hands it a record with the key.
 * Reading calls it with the key and then fetches the answer from a member of the same twin.
 * Without that twin, writes do nothing and reads give 0 or false.
 */
#include "ivra/core/Cache.h"

#include "ivra/core/Library.h"
#include "ivra/core/Twin.h"
#include "native/CacheRecords.h"

using namespace CacheRecords;

namespace {
struct NCacheData : Twin {};
TWIN(NCacheData) {}

template <class Record>
void Call(const char* function, const Record& entry) {
    if (const Twin* twin = FindTwin("NCacheData")) twin->Call(function, entry);
}
}  // namespace

namespace cache {

void SetInt(const std::string& key, std::int32_t value) {
    Call("NSetInt", StringInt{key, value});
}
void SetString(const std::string& key, const std::string& value) {
    Call("NSetString", StringString{key, value});
}
void DeleteKey(const std::string& key) {
    Call("NDeleteKey", StringOnly{key});
}

std::int32_t GetInt(const std::string& key) {
    // Must come right before the read: intTemp is one place for all keys.
    Call("NGetInt", StringOnly{key});
    const Twin* twin = FindTwin("NCacheData");
    return twin ? library::client.getInt(twin->index, "intTemp", 0) : 0;
}

bool HasKey(const std::string& key) {
    Call("NHasKey", StringOnly{key});
    const Twin* twin = FindTwin("NCacheData");
    return twin && library::client.getBool(twin->index, "boolTemp", 0);
}

}  // namespace cache
