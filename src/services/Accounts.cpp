#include "services/Accounts.h"

#include <algorithm>

#include "engine/core/life/Guarded.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"

namespace {

constexpr std::string_view fileName = "service/accounts.json";

std::string Digest(const std::string& secret) {
    return Crypto::ToHex(Crypto::Sha256(secret));
}

}  // namespace

Accounts::Accounts() {
    Guarded("reading the local accounts", nullptr, [this] {
        const auto text = Files::Read(fileName);
        if (!text) return;
        const Json document = ParseJson(*text);
        document.at("ids").get_to(_ids);
        document.at("keys").get_to(_keys);
    });
}

std::string Accounts::Find(const std::string& method) const {
    const std::lock_guard lock(_lock);
    const auto found = _ids.find(Digest(method));
    return found == _ids.end() ? "0" : found->second;
}

std::string Accounts::FindOrAdd(const std::string& method) {
    const std::lock_guard lock(_lock);
    std::string juxId = Find(method);
    if (juxId != "0") return juxId;
    std::int64_t last = 10000000;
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
    _ids.erase(digest);
    digest = Digest("key " + accessKey);
    _ids[digest] = juxId;
    Write();
    return accessKey;
}

void Accounts::Write() const {
    Files::Replace(fileName, Json{{"ids", _ids}, {"keys", _keys}}.dump(4) + '\n');
}
