#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

/// Flags by number, as the server sends them: words of 64, the lowest bit first.
class FlagSet {
public:
    FlagSet() = default;
    /// As many flags as are asked for, or more when the words hold more.
    FlagSet(const std::vector<std::uint64_t>& words, std::size_t count)
        : _flags(std::max(count, words.size() * 64)) {
        for (std::size_t i = 0; i < words.size() * 64; ++i)
            _flags[i] = words[i / 64] >> (i % 64) & 1;
    }

    /// No flag at all: they haven't come yet.
    bool Empty() const { return _flags.empty(); }
    bool Contains(std::size_t index) const { return index < _flags.size(); }

    /// False outside the set.
    bool operator[](std::size_t index) const { return Contains(index) && _flags[index]; }
    /// False when there is no such flag.
    bool Set(std::size_t index, bool value) {
        if (!Contains(index)) return false;
        _flags[index] = value;
        return true;
    }

private:
    std::vector<bool> _flags;
};
