#pragma once

#include <optional>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/JsonFwd.h"

namespace JUX {

namespace ArraysHelper {
template <class List>
bool IsValid(const List& list) {
    return !list.empty();
}
/// Each element followed by a comma.
template <class List>
std::string ToString(const List& list) {
    std::ostringstream text;
    for (const auto& element : list)
        text << element << ',';
    return text.str();
}
}  // namespace ArraysHelper

namespace ListExtend {
template <class T>
void AddAll(std::vector<T>& list, const std::vector<T>& other) {
    list.insert(list.end(), other.begin(), other.end());
}
/// An index outside the list changes nothing.
template <class T>
void RemoveAtByOrder(std::vector<T>& list, int index) {
    if (index >= 0 && index < static_cast<int>(list.size())) list.erase(list.begin() + index);
}
}  // namespace ListExtend

namespace DictionaryExtend {
/// Names that are there keep their places and take the new values.
template <class Map>
void AddAll(Map& map, const Map& other) {
    map.AddAll(other);
}
}  // namespace DictionaryExtend

// Forgiving access to JSON. What can't be read is logged by its name and gives the neutral value.

namespace JObjectExtend {
/// Without line breaks and blanks, also those inside texts: stored records and services expect it so.
std::string ToSimpleString(const Json& value);
/// Whether there is no such member. One that holds null is there.
bool IsNull(const Json& object, std::string_view name);
int GetInt(const Json& object, std::string_view name);
/// None for a missing or an empty array. What follows a broken element is empty or 0.
std::optional<std::vector<std::string>> GetStringArray(const Json& object, std::string_view name);
std::optional<std::vector<int>> GetIntArray(const Json& object, std::string_view name);
}  // namespace JObjectExtend

namespace JArrayExtend {
using JObjectExtend::ToSimpleString;
std::string GetString(const Json& array, int index);
}  // namespace JArrayExtend

}  // namespace JUX
