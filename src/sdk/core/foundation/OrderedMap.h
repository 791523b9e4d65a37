#pragma once

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace JUX {

/// Values by name, in the order in which their names came first: signatures and forms depend on it.
template <class Value>
class OrderedMap {
public:
    using Pair = std::pair<std::string, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Pair> pairs) { AddAll(pairs); }

    /// A name that is there keeps its place and takes the new value.
    void Set(std::string name, Value value) {
        if (const auto found = Place(name); found != _pairs.end())
            found->second = std::move(value);
        else
            _pairs.emplace_back(std::move(name), std::move(value));
    }
    template <class Pairs>
    void AddAll(const Pairs& others) {
        for (const auto& [name, value] : others)
            Set(name, value);
    }
    void Remove(std::string_view name) {
        std::erase_if(_pairs, [=](const Pair& pair) { return pair.first == name; });
    }

    /// The value, or null. Letter case counts.
    const Value* Find(std::string_view name) const {
        const auto found = const_cast<OrderedMap*>(this)->Place(name);
        return found == _pairs.end() ? nullptr : &found->second;
    }
    bool Empty() const { return _pairs.empty(); }
    auto begin() const { return _pairs.begin(); }
    auto end() const { return _pairs.end(); }

private:
    auto Place(std::string_view name) {
        return std::find_if(_pairs.begin(), _pairs.end(),
                            [=](const Pair& pair) { return pair.first == name; });
    }

    std::vector<Pair> _pairs;
};

/// A parameter may be without a value: it is left out of forms and empty in queries and signatures.
using Parameters = OrderedMap<std::optional<std::string>>;

}  // namespace JUX
