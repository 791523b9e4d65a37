/*
 * Fits four kinds of value into the two that are stored, text and int.
 */
#include "sdk/core/foundation/LocalStorage.h"

#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"

namespace JUX {

std::string LocalStorage::ReadString(std::string_view key) {
    return Settings::GetText(key);
}
void LocalStorage::WriteString(std::string_view key, std::string_view text) {
    Settings::SetText(key, text);
}

int LocalStorage::ReadInt(std::string_view key) {
    return Settings::GetInt(key);
}
void LocalStorage::WriteInt(std::string_view key, int value) {
    Settings::SetInt(key, value);
}

std::int64_t LocalStorage::ReadLong(std::string_view key) {
    // A stored 0 and an unreadable text give the same result.
    return NumberIn<std::int64_t>(Settings::GetText(key)).value_or(0);
}
void LocalStorage::WriteLong(std::string_view key, std::int64_t value) {
    // Goes through text because the value may not fit into an int.
    Settings::SetText(key, std::to_string(value));
}

bool LocalStorage::ReadBoolean(std::string_view key) {
    // Any number but 0 reads as true, though only 1 and 0 are written here.
    return Settings::GetInt(key) != 0;
}
void LocalStorage::WriteBoolean(std::string_view key, bool value) {
    Settings::SetInt(key, value ? 1 : 0);
}

}  // namespace JUX
