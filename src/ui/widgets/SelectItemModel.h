#pragma once

#include <cstdint>

/// Which entry of an item list is chosen; the same item may stand in it more than once.
struct SelectItemModel {
    std::int32_t PkeyItem = 0;
    std::int32_t SelectIndex = -1;

    friend bool operator==(const SelectItemModel&, const SelectItemModel&) = default;
};
