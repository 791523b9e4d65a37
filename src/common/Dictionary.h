#pragma once

#include <map>
#include <ranges>
#include <utility>

#include "common/enums/EnumList.h"
#include "engine/core/Log.h"

/// Values by two keys. All values of one first key form an inner map, which may be empty. Walks go in the
/// order of the keys.
template <class TKey1, class TKey2, class TVal>
class Dictionary {
public:
    using Inner = std::map<TKey2, TVal>;

    auto Key1s() const { return std::views::keys(_map_key1_key2_val); }
    /// How many first keys there are.
    int Count() const { return static_cast<int>(_map_key1_key2_val.size()); }

    /// The values of one first key; none when the key is missing.
    const Inner* operator[](const TKey1& key1) const { return Find(_map_key1_key2_val, key1); }
    Inner* operator[](const TKey1& key1) { return Find(_map_key1_key2_val, key1); }
    void Set(const TKey1& key1, Inner values) { _map_key1_key2_val[key1] = std::move(values); }

    /// The value in its place, or none.
    const TVal* TryGet(const TKey1& key1, const TKey2& key2) const { return Find(*this, key1, key2); }
    TVal* TryGet(const TKey1& key1, const TKey2& key2) { return Find(*this, key1, key2); }
    TVal Get(const TKey1& key1, const TKey2& key2, TVal defaultVal = {}) const {
        const TVal* found = TryGet(key1, key2);
        return found ? *found : std::move(defaultVal);
    }

    void Add(const TKey1& key1, const TKey2& key2, TVal value, bool showLogWhenOverride) {
        if (showLogWhenOverride && ContainsKey(key1, key2)) {
            Log::Warning("[War] 重複設定值，將取代：[{}][{}] = {}", TextOf(key1), TextOf(key2),
                         TextOf(value));
        }
        _map_key1_key2_val[key1].insert_or_assign(key2, std::move(value));
    }

    bool ContainsKey(const TKey1& key1) const { return (*this)[key1]; }
    bool ContainsKey(const TKey1& key1, const TKey2& key2) const { return TryGet(key1, key2); }

    bool Remove(const TKey1& key1) { return _map_key1_key2_val.erase(key1); }
    bool Remove(const TKey1& key1, const TKey2& key2, bool removeKey1WhenZeroCount) {
        Inner* values = (*this)[key1];
        if (!values) return false;
        const bool removed = values->erase(key2);
        if (removeKey1WhenZeroCount && values->empty()) Remove(key1);
        return removed;
    }
    void Clear() { _map_key1_key2_val.clear(); }

    /// Calls `func(key1, key2, value)` for every value until it answers false.
    template <class Function>
    void Loop(Function func) const {
        for (const auto& [key1, values] : _map_key1_key2_val)
            for (const auto& [key2, value] : values)
                if (!func(key1, key2, value)) return;
    }

private:
    template <class Map, class Key>
    static auto Find(Map& map, const Key& key) -> decltype(&map.begin()->second) {
        const auto found = map.find(key);
        return found == map.end() ? nullptr : &found->second;
    }
    template <class Self>
    static auto Find(Self& self, const TKey1& key1, const TKey2& key2)
        -> decltype(&self[key1]->begin()->second) {
        auto* values = self[key1];
        return values ? Find(*values, key2) : nullptr;
    }

    std::map<TKey1, Inner> _map_key1_key2_val;
};
