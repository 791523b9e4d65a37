#include "player/PlayerRecord.h"

#include "native/NCacheData.h"
#include "native/Read.h"

std::optional<Protocol::Data::PlayerData>& PlayerRecord() {
    static std::optional<Protocol::Data::PlayerData> record;
    return record;
}

namespace {

/// The library asks for the record through its cache. Before the first answer its two flag words keep what
/// the library put there.
void GetPlayerDataToC(NCacheData&, void* block) {
    auto record = PlayerRecord();
    if (!record) {
        record.emplace();
        record->FlagData = InpPtrEX::ToStruct<Protocol::Data::PlayerData>(block).FlagData;
    }
    Pack(static_cast<std::byte*>(block), *record);
}

REACHED_BY_LIBRARY(NCacheData) {
    table.Method("GetPlayerDataToC", &GetPlayerDataToC);
}

}  // namespace
