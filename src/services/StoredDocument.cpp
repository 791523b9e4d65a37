/*
 * Parses a stored file and runs the callback inside one `try`, so that bad JSON and a callback's
 * own exception end alike.
 */
#include "services/StoredDocument.h"

#include "engine/core/Log.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"

bool ReadStored(std::string_view fileName, std::string_view what,
                const std::function<void(const Json&)>& read) {
    // Outside the `try`, so what this throws reaches the caller.
    const auto text = Files::Read(fileName);
    if (!text) return false;
    try {
        read(ParseJson(*text));
        return true;
    } catch (const std::exception& error) {
        Log::Error("{} is damaged ({}) and was kept as {}", what, error.what(), Files::SetAside(fileName));
        return false;
    }
}
