#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What scripts have go wrong with the next request of a name, be it a message or a twin's function. Each
/// holds once, in the order in which they were asked for.
namespace failures {

struct Failure {
    std::optional<std::uint32_t> code;  // none: no answer at all
};
void Add(const std::string& request, Failure failure);
/// What has to go wrong with this one. A name that several share has another that is its own.
std::optional<Failure> Take(const std::string& name, const std::string& ownName);

}  // namespace failures
