#pragma once

#include <optional>
#include <vector>

#include "native/Read.h"

namespace Protocol {

/// Last field of a record that a list follows. A long list comes in several messages of the same number.
struct PktVariableHeader {
    std::uint16_t Finish = 0;  // not 0 in the list's last message
    std::uint16_t Count = 0;   // elements in this message

    /// The elements, the first of which lies at that address; none when there are none.
    template <class T>
    std::optional<std::vector<T>> Arrays(const void* first) const {
        return NArray{first, Count}.GetArray<T>();
    }
};
static_assert(PackedSize<PktVariableHeader> == 4);

}  // namespace Protocol
