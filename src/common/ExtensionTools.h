#pragma once

#include <chrono>
#include <concepts>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Small operations on pointers, lists, maps, bits, colours and objects.
namespace ExtensionTools {

// Pointers of every sort. An object that was destroyed counts as none.

template <class Pointer>
bool IsNull(const Pointer& pointer) {
    if constexpr (requires { pointer->IsAlive(); }) return !pointer || !pointer->IsAlive();
    return !pointer;
}
template <class Pointer>
bool IsNotNull(const Pointer& pointer) {
    return !IsNull(pointer);
}

// Maps and lists. What isn't found is the type's default value.

template <class Map>
concept MapLike = requires {
    typename Map::mapped_type;
};

template <MapLike Map>
typename Map::mapped_type GetValueByKey(const Map& dict, const typename Map::key_type& key,
                                        typename Map::mapped_type defaultValue = {}) {
    const auto found = dict.find(key);
    return found == dict.end() ? std::move(defaultValue) : found->second;
}

/// The first value for which `callback(entry)` is true.
template <MapLike Map, class Function>
typename Map::mapped_type GetValueByCallback(const Map& dict, Function callback) {
    for (const auto& entry : dict)
        if (callback(entry)) return entry.second;
    return {};
}

/// The first item for which `callback(item, index)` is true.
template <class List, class Function>
typename List::value_type GetDataByCallback(const List& list, Function callback) {
    int index = 0;
    for (const auto& item : list)
        if (callback(item, index++)) return item;
    return {};
}

/// Calls `callback(entry)` for a map, `callback(item, index)` for a list.
template <class Many, class Function>
void ForEach(Many&& many, Function callback) {
    int index = 0;
    for (auto&& item : many) {
        if constexpr (MapLike<std::remove_cvref_t<Many>>)
            callback(item);
        else
            callback(item, index++);
    }
}

template <class T>
void AddData(std::vector<T>& target, std::type_identity_t<T> data) {
    target.push_back(std::move(data));
}

// Bits, counted from the lowest, which is 0. A bit that the value doesn't have is never set.

template <class T>
concept BitWord =
    std::same_as<T, std::int32_t> || std::same_as<T, std::uint32_t> || std::same_as<T, std::int16_t>;

/// In 32-bit values the index goes round: 32 is bit 0 again.
template <BitWord T>
bool CheckStatusByBit(T source, int index) {
    if (sizeof(T) == 2 && (index < 0 || index > 15)) return false;
    return static_cast<std::uint32_t>(source) >> (index & 31) & 1;
}

/// The value with one bit changed.
template <BitWord T>
[[nodiscard]] T SetStatusByBit(T source, int index, bool b) {
    if (sizeof(T) == 2 && (index < 0 || index > 15)) return source;
    const std::uint32_t bit = 1u << (index & 31);
    return static_cast<T>(b ? source | bit : source & ~bit);
}

using BitArray = std::vector<std::uint32_t>;

/// Makes room for so many bits. An array that has the right length keeps its bits, any other begins with
/// none.
void InitialStatusByBit(BitArray& target, int bitCount);
void SetStatusByBit(BitArray& array, int index, bool b);
bool CheckStatusByBit(const BitArray& array, int index);

// Colours, blends and dates

/// From 0xRRGGBBAA.
Color HexToColor(std::uint32_t hex);

/// From the source at 0 to the target at 1, and on beyond.
template <class T>
T Lerp(const T& source, const T& target, float rate) {
    return source * (1 - rate) + target * rate;
}
Color Lerp(const Color& source, const Color& target, float rate);

/// Whether the date has been set.
template <class Clock, class Duration>
bool IsInitial(const std::chrono::time_point<Clock, Duration>& date) {
    return date != std::chrono::time_point<Clock, Duration>();
}

// Objects

/// Calls `callback(object)` for the object itself and for all below it, parents first.
template <class Function>
void ForEachChild(Object* obj, const Function& callback) {
    if (!obj) return;
    callback(obj);
    for (int i = 0; i < obj->ChildCount(); ++i)
        ForEachChild(obj->Child(i), callback);
}

/// A shown copy of the template's object below the parent, with the template's local place.
template <class T>
T* AddCloneChild(Object* parent, const Ref<T>& prototype) {
    Object* clone = prototype->object->Clone(parent);
    clone->SetActive(true);
    return clone->template Get<T>();
}
template <class T>
T* AddCloneChild(Object* parent, T* prototype) {
    return AddCloneChild(parent, Ref<T>(prototype));
}

void DestroyAllChildren(Object* parent);

}  // namespace ExtensionTools
