#include "protocol/ErrorId.h"

#include <algorithm>
#include <iterator>
#include <string_view>

namespace Protocol {
namespace {

struct Named {
    std::uint32_t number;
    std::string_view name;
};
constexpr Named names[] = {
#define CODE(number, name) {number, #name},
#define GROUP(number, name) {number, #name},
#define RETIRED(number, name) {number, #name},
#include "protocol/ErrorIds.inc"
#undef CODE
#undef GROUP
#undef RETIRED
};
static_assert(std::ranges::is_sorted(names, {}, &Named::number));

}  // namespace

std::string NameOf(eErrorId code) {
    const auto number = static_cast<std::uint32_t>(code);
    const auto* found = std::ranges::lower_bound(names, number, {}, &Named::number);
    return std::string(found != std::end(names) && found->number == number ? found->name
                                                                           : std::to_string(number));
}

}  // namespace Protocol
