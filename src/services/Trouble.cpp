/*
 * Keeps a list of faults that scripts order by lines, and hands out the one that fits a request's
 * path. `Tell` adds to the front and `Take` searches from there, so the newest match wins. Both
 * hold the same lock. A line that isn't understood throws before the list is touched.
 */
#include "services/Trouble.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>

void Troubles::Tell(const std::string& line) {
    using Kind = Trouble::Kind;
    static const std::map<std::string, Kind> kinds{{"refuse", Kind::Refuse},
                                                   {"fail", Kind::Fail},
                                                   {"delay", Kind::Delay},
                                                   {"cut", Kind::Cut},
                                                   {"nonsense", Kind::Nonsense}};
    std::istringstream words(line);
    std::string word;
    Trouble trouble;
    words >> word;
    if (word == "once") {
        trouble.once = true;
        words >> word;
    }
    const std::lock_guard lock(_lock);
    if (word == "well") return _troubles.clear();
    const auto kind = kinds.find(word);
    if (kind == kinds.end()) throw std::runtime_error("the service doesn't know '" + word + "'");
    trouble.kind = kind->second;
    const bool wantsNumber = trouble.kind != Kind::Cut && trouble.kind != Kind::Nonsense;
    // `cut` and `nonsense` have no number, so their next word is already the path.
    if (wantsNumber && !(words >> trouble.number)) throw std::runtime_error("'" + word + "' needs a number");
    // Without a further word the path stays empty, and an empty text is found in every path.
    words >> trouble.path;
    _troubles.insert(_troubles.begin(), trouble);
}

Trouble Troubles::Take(const std::string& path) {
    const std::lock_guard lock(_lock);
    const auto found = std::find_if(_troubles.begin(), _troubles.end(), [&](const Trouble& trouble) {
        return path.find(trouble.path) != path.npos;
    });
    if (found == _troubles.end()) return {};
    // Copied first, because `erase` ends the element that `found` points to.
    const Trouble taken = *found;
    if (taken.once) _troubles.erase(found);
    return taken;
}
