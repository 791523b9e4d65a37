/*
 * Keeps the accounts in two maps that are stored as one JSON file: digests of sign-in methods and
 * access keys lead to account numbers, and each number leads to the digest of its current key.
 * Lookups hash what they are given, and the prefix "key " keeps access keys apart from sign-in
 * methods in the shared map. Every change writes the file anew while the lock is held.
 */
#include "services/Accounts.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Paths.h"
#include "engine/system/ciphers/Crypto.h"
#include "services/StoredDocument.h"

namespace {

constexpr std::string_view accountsFile = "service/accounts.json";

std::string Digest(const std::string& secret) {
    return Crypto::ToHex(Crypto::Sha256(secret));
}

/// The highest account that has played here. A list that was lost must not give its village to another.
std::int64_t LastPlayer() {
    constexpr std::string_view start = "player-";
    std::int64_t last = 0;
    for (const auto& entry : std::filesystem::directory_iterator(Paths::Data())) {
        const std::string name = entry.path().filename().string();
        if (!name.starts_with(start)) continue;
        // "player-10000007.json" gives "10000007". Without a dot the length is huge and substr
        // stops at the end of the name. What isn't a number counts as 0.
        const std::string number = name.substr(start.size(), name.find('.') - start.size());
        last = std::max(last, NumberIn<std::int64_t>(number).value_or(0));
    }
    return last;
}

}  // namespace

Accounts::Accounts() {
    ReadStored(accountsFile, "the list of accounts", [this](const Json& document) {
        const auto ids = document.at("ids").get<std::map<std::string, std::string>>();
        const auto keys = document.at("keys").get<std::map<std::string, std::string>>();
        // Checked before either map is taken over, because FindOrAdd later passes every stored id
        // to std::stoll.
        for (const auto& [digest, id] : ids)
            if (!NumberIn<std::int64_t>(id)) throw std::runtime_error("an account has no number");
        _ids = ids;
        _keys = keys;
    });
}

std::string Accounts::Find(const std::string& method) const {
    const std::lock_guard lock(_lock);
    const auto found = _ids.find(Digest(method));
    return found == _ids.end() ? "0" : found->second;
}

std::string Accounts::FindOrAdd(const std::string& method) {
    // Held across the search and the insertion, so two requests with the same new method can't
    // create two accounts. Find and Bind lock again, hence the recursive mutex.
    const std::lock_guard lock(_lock);
    std::string juxId = Find(method);
    if (juxId != "0") return juxId;
    // The first account is 10000001. If the list is lost but a file of player 10000007 remains,
    // the next one is 10000008.
    std::int64_t last = std::max<std::int64_t>(10000000, LastPlayer());
    for (const auto& [digest, id] : _ids)
        last = std::max<std::int64_t>(last, std::stoll(id));
    juxId = std::to_string(last + 1);
    Bind(method, juxId);
    return juxId;
}

void Accounts::Bind(const std::string& method, const std::string& juxId) {
    const std::lock_guard lock(_lock);
    _ids[Digest(method)] = juxId;
    Write();
}

std::string Accounts::IssueKey(const std::string& juxId) {
    const std::lock_guard lock(_lock);
    const std::string accessKey = Crypto::ToHex(Crypto::RandomBytes(16));
    std::string& digest = _keys[juxId];
    // The old digest has to leave _ids before the reference is overwritten, or the older key would
    // still find the account.
    _ids.erase(digest);
    digest = Digest("key " + accessKey);
    _ids[digest] = juxId;
    Write();
    return accessKey;
}

void Accounts::Write() const {
    Files::Replace(accountsFile, Json{{"ids", _ids}, {"keys", _keys}}.dump(4) + '\n');
}
