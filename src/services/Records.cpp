/*
 * Keeps the current terms, the players' signatures, the reports and the real-name state behind one
 * mutex. A change rewrites the whole file before the lock is released, and the constructor reads
 * it back. `Write` and `CheckReported` take no lock themselves: their callers must hold it, since
 * one thread can't lock a `std::mutex` twice.
 */
#include "services/Records.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "services/StoredDocument.h"

namespace {

constexpr std::string_view recordsFile = "service/records.json";

int ToInt(const Json& value) {
    return static_cast<int>(JsonInt(value));
}

}  // namespace

Records::Records() {
    ReadStored(recordsFile, "the list of signatures and reports", [this](const Json& document) {
        // All that a malformed document can throw at is read before the first member changes, so a
        // file that is set aside leaves the defaults whole.
        const auto terms = document.at("terms").get<Versions>();
        const auto agreed = document.at("signed").get<std::map<std::string, Versions>>();
        const auto reports = document.at("reports").get<std::vector<Report>>();
        _realName = {ToInt(document.at("realName").at(0)), ToInt(document.at("realName").at(1))};
        _terms = terms;
        _signed = agreed;
        _reports = reports;
    });
}

Records::Versions Records::Terms() const {
    const std::lock_guard lock(_lock);
    return _terms;
}

// Starts from all terms and strikes out those signed in the present version or a later one. With
// terms {1: 1, 2: 2} and a player who signed {1: 1, 2: 1}, {2: 2} is left.
Records::Versions Records::Unsigned(const std::string& juxId) const {
    const std::lock_guard lock(_lock);
    Versions open = _terms;
    const auto agreed = _signed.find(juxId);
    if (agreed == _signed.end()) return open;
    std::erase_if(open, [&](const auto& terms) {
        const auto found = agreed->second.find(terms.first);
        return found != agreed->second.end() && found->second >= terms.second;
    });
    return open;
}

void Records::Sign(const std::string& juxId, const Versions& agreements) {
    const std::lock_guard lock(_lock);
    for (const auto& [number, version] : agreements)
        _signed[juxId][number] = version;
    Write();
}

void Records::Add(const Report& report) {
    const std::lock_guard lock(_lock);
    _reports.push_back(report);
    Write();
}

Records::RealName Records::GetRealName() const {
    const std::lock_guard lock(_lock);
    return _realName;
}

bool Records::Tell(const std::string& line) {
    std::istringstream words(line);
    std::string word;
    words >> word;
    const std::lock_guard lock(_lock);
    if (word == "terms") {
        int number = 0;
        words >> number;
        // Checked first because `[]` would add an unknown number as new terms.
        if (!_terms.contains(number)) throw std::runtime_error("there are no such terms");
        ++_terms[number];
    } else if (word == "realname") {
        // Back to the defaults first, so `realname 2` gives state 2 and level 0, whatever held
        // before.
        _realName = {};
        words >> _realName.state >> _realName.juvenilesLevel;
    } else if (word == "reported") {
        std::string wanted;
        std::getline(words >> std::ws, wanted);
        CheckReported(wanted);
        return true;
    } else {
        return false;
    }
    Write();
    return true;
}

void Records::CheckReported(const std::string& words) const {
    // Empty `words` are found in any content, so then a single report is enough.
    const bool has = std::ranges::any_of(
        _reports, [&](const Report& report) { return report.at("content").find(words) != words.npos; });
    if (!has) throw std::runtime_error("nobody was reported for that");
}

// Integer keys make `Versions` an array of pairs, such as [[1,1],[2,1]]. Reports may hold broken
// UTF-8, at which `dump` would throw by default; `replace` writes U+FFFD there.
void Records::Write() const {
    Files::Replace(recordsFile, Json{{"terms", _terms},
                                     {"signed", _signed},
                                     {"reports", _reports},
                                     {"realName", {_realName.state, _realName.juvenilesLevel}}}
                                        .dump(4, ' ', false, Json::error_handler_t::replace) +
                                    '\n');
}
