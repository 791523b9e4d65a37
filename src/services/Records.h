#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <vector>

/// What the service has been told of players, apart from their accounts: what they signed and whom they
/// reported. It also knows which terms hold. Kept over restarts.
class Records {
public:
    using Versions = std::map<int, int>;  // of terms, by their number
    using Report = std::map<std::string, std::string>;

    /// Reads what earlier runs left. Throws `std::system_error` when it is there and can't be opened.
    Records();

    // Terms

    Versions Terms() const;
    /// Those that the player hasn't signed yet.
    Versions Unsigned(const std::string& juxId) const;
    void Sign(const std::string& juxId, const Versions& agreements);

    void Add(const Report& report);

    /// State and juvenile level, 0 for adults, that the real-name registration has for everybody.
    struct RealName {
        int state = 1;
        int juvenilesLevel = 0;
    };
    RealName GetRealName() const;

    /// For scripts. False when the line is meant for others.
    ///
    ///     terms 2             # these terms, 1 or 2, have changed: everybody has to sign them
    ///     realname 2 3        # from now on registrations are denied, and players of the third juvenile
    ///     level reported a word     # throws unless a player was reported for writing this
    bool Tell(const std::string& line);

private:
    void CheckReported(const std::string& words) const;
    void Write() const;

    mutable std::mutex _lock;
    Versions _terms{{1, 1}, {2, 1}};
    std::map<std::string, Versions> _signed;  // by account
    std::vector<Report> _reports;
    RealName _realName;
};
