#pragma once

#include <cstdint>

/// One of several alike things in the interface that a lesson can point at.
class TeachMarkItemInterface {
public:
    virtual ~TeachMarkItemInterface() = default;
    /// Tells it from the others.
    virtual std::int32_t GetPKey() const = 0;
};
