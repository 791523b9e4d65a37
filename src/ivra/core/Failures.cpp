/*
 * A multimap of failures to come, filled by Add and emptied by Take one entry at a time.
 */
#include "ivra/core/Failures.h"

#include <map>

namespace failures {
namespace {
std::multimap<std::string, Failure> waiting;  // by either name
}

void Add(const std::string& request, Failure failure) {
    waiting.emplace(request, failure);
}

std::optional<Failure> Take(const std::string& name, const std::string& ownName) {
    // Equal keys keep their insertion order, so lower_bound gives the oldest; name goes before
    // ownName.
    for (const std::string& known : {name, ownName})
        if (const auto first = waiting.lower_bound(known); first != waiting.end() && first->first == known)
            return waiting.extract(first).mapped();
    return std::nullopt;
}

}  // namespace failures
