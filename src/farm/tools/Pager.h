#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

/// Keys that are shown five at a time.
class Pager {
public:
    static constexpr std::size_t onOne = 5;

    /// Stays on its page, or on the last one that there still is.
    void Fill(std::vector<std::int32_t> keys) {
        _keys = std::move(keys);
        Turn(0);
    }
    void Turn(int by) { _page = std::clamp(_page + by, 0, Last()); }
    void ToFirst() { _page = 0; }

    int Page() const { return _page; }
    /// The keys of each page.
    std::vector<std::span<const std::int32_t>> Pages() const {
        std::vector<std::span<const std::int32_t>> pages;
        for (std::size_t first = 0; first < _keys.size(); first += onOne)
            pages.push_back(std::span(_keys).subspan(first, std::min(onOne, _keys.size() - first)));
        return pages;
    }

    bool IsEmpty() const { return _keys.empty(); }
    bool IsSeveral() const { return Last() > 0; }
    bool HasLeft() const { return _page > 0; }
    bool HasRight() const { return _page < Last(); }
    /// The key in a place of the page, 0 for none.
    std::int32_t At(std::size_t place) const {
        const std::size_t index = static_cast<std::size_t>(_page) * onOne + place;
        return index < _keys.size() ? _keys[index] : 0;
    }

private:
    int Last() const { return _keys.empty() ? 0 : static_cast<int>((_keys.size() - 1) / onOne); }

    std::vector<std::int32_t> _keys;
    int _page = 0;
};
