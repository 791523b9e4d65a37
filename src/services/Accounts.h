#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>

/// Who is who at the account service. Everything that proves an identity (a device's id, an access key) is
/// kept as its digest only.
class Accounts {
public:
    /// Reads what earlier runs left. Throws `std::system_error` when it is there and can't be opened.
    Accounts();

    /// The account of a sign-in method, "0" when there is none.
    std::string Find(const std::string& method) const;
    /// A new account for the method, or the one that it has.
    std::string FindOrAdd(const std::string& method);
    /// Adds a method to an account.
    void Bind(const std::string& method, const std::string& juxId);

    /// A new access key for the account; the older one stops working.
    std::string IssueKey(const std::string& juxId);
    /// The account of an access key, "0" when it isn't valid.
    std::string FindByKey(const std::string& accessKey) const { return Find("key " + accessKey); }

private:
    void Write() const;

    mutable std::recursive_mutex _lock;
    std::map<std::string, std::string> _ids;   // by digest
    std::map<std::string, std::string> _keys;  // digest of each account's access key
};
