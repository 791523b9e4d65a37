// The game library's way into the client: members, places and methods of components, by the component's
// index.

#include <cstdlib>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "native/Ivra.h"
#include "native/NativeComponent.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

namespace {

/// No exception may cross into the library: each callback runs in here.
template <class Result, class Function>
Result InClient(Result otherwise, Function&& function) {
    // The library gets `otherwise` in place of a result when something is thrown, so callers pass
    // what it can go on with, mostly its own fallback.
    try {
        return function();
    } catch (...) {
        LogException("callback of the game library");
        return otherwise;
    }
}
template <class Function>
void InClient(Function&& function) {
    Guarded("callback of the game library", nullptr, function);
}

// The table is that of the component's actual kind, so the same name may lead to different members
// for different components.
const NativeTable& TableOf(const NativeComponent& component) {
    return NativeTable::Named(component.KindName());
}

// Empty when the component is gone, when its kind has no such field, or when the field holds
// another type.
template <class T>
std::optional<T> FindValue(std::int32_t index, const char* name) {
    NativeComponent* component = NativeComponent::IndexToReference(index);
    const auto* field = component ? TableOf(*component).FindField(name) : nullptr;
    if (!field) return std::nullopt;
    const NativeTable::Value value = field->get(*component);
    // The type has to match exactly, nothing is converted: asking for an int where the field is a
    // float finds nothing.
    const T* found = std::get_if<T>(&value);
    return found ? std::optional(*found) : std::nullopt;
}

template <class T>
T _getCSValue(std::int32_t index, const char* name, const T& fallback) {
    return FindValue<T>(index, name).value_or(fallback);
}

void _setCSValue(std::int32_t index, const char* name, const NativeTable::Value& value) {
    NativeComponent* component = NativeComponent::IndexToReference(index);
    // An index or name that leads nowhere is passed over without a word, as the library expects no
    // answer.
    if (const auto* field = component ? TableOf(*component).FindField(name) : nullptr)
        field->set(*component, value);
}

NativeVector3 ToNative(Vector3 value) {
    return {value.x, value.y, value.z};
}
Vector3 FromNative(NativeVector3 value) {
    return {value.x, value.y, value.z};
}

/// The library frees the text. Only the fallback may be none.
char* GetString(std::int32_t index, const char* name, const char* fallback) {
    // The result type is spelled out because nullptr alone would make it std::nullptr_t.
    return InClient<char*>(nullptr, [&] {
        // Copied with strdup, since the text found here is gone at the end of the call and the
        // library needs one from malloc that it can free.
        if (const auto text = FindValue<std::string>(index, name)) return strdup(text->c_str());
        return fallback ? strdup(fallback) : nullptr;
    });
}
void SetString(std::int32_t index, const char* name, const char* value) {
    // A null text is stored as an empty one, because std::string can't be made from null.
    InClient([&] { _setCSValue(index, name, std::string(value ? value : "")); });
}

template <class T>
T GetNumber(std::int32_t index, const char* name, T fallback) {
    // The fallback serves twice: for a value that isn't found and for an exception on the way.
    return InClient(fallback, [&] { return _getCSValue<T>(index, name, fallback); });
}
template <class T>
void SetNumber(std::int32_t index, const char* name, T value) {
    // T decides which type the value is stored as, so the int and float versions registered below
    // aren't interchangeable.
    InClient([&] { _setCSValue(index, name, value); });
}

NativeVector3 GetVector3(std::int32_t index, const char* name, NativeVector3 fallback) {
    return InClient(fallback,
                    [&] { return ToNative(_getCSValue<Vector3>(index, name, FromNative(fallback))); });
}
void SetVector3(std::int32_t index, const char* name, NativeVector3 value) {
    InClient([&] { _setCSValue(index, name, FromNative(value)); });
}

NativeBool GetBool(std::int32_t index, const char* name, NativeBool fallback) {
    // Goes through bool both ways, so any fallback other than zero comes back as true.
    return InClient(fallback, [&] { return NativeBool{_getCSValue<bool>(index, name, fallback != 0)}; });
}
void SetBool(std::int32_t index, const char* name, NativeBool value) {
    InClient([&] { _setCSValue(index, name, value != 0); });
}

/// A part of the place of the component's object; zero without a component.
template <class Get>
NativeVector3 FromTransform(std::int32_t index, Get get) {
    return InClient(NativeVector3{}, [&] {
        const NativeComponent* component = NativeComponent::IndexToReference(index);
        return component ? ToNative(get(component->object->transform)) : NativeVector3{};
    });
}
// The counterpart of FromTransform: runs `set` on the transform of the component's object, and
// does nothing without a component.
template <class Set>
void ToTransform(std::int32_t index, Set set) {
    InClient([&] {
        if (NativeComponent* component = NativeComponent::IndexToReference(index))
            set(component->object->transform);
    });
}

NativeVector3 _getLoaclPos(std::int32_t index) {
    return FromTransform(index, [](const Transform& place) { return place.LocalPosition(); });
}
// The library deals in Euler angles while the transform keeps a rotation, so angles read back may
// differ from those set and still mean the same turn.
NativeVector3 _getLoaclRot(std::int32_t index) {
    return FromTransform(index,
                         [](const Transform& place) { return Rotation::ToEuler(place.LocalRotation()); });
}
NativeVector3 _getLoaclScale(std::int32_t index) {
    return FromTransform(index, [](const Transform& place) { return place.LocalScale(); });
}
void _setLoaclPos(std::int32_t index, NativeVector3 to) {
    ToTransform(index, [to](Transform& place) { place.SetLocalPosition(FromNative(to)); });
}
void _setLoaclRot(std::int32_t index, NativeVector3 to) {
    ToTransform(index,
                [to](Transform& place) { place.SetLocalRotation(Rotation::FromEuler(FromNative(to))); });
}
void _setLoaclScale(std::int32_t index, NativeVector3 to) {
    ToTransform(index, [to](Transform& place) { place.SetLocalScale(FromNative(to)); });
}

/// Methods that the library has called by name, under the numbers that it calls them by later.
struct MethodCacheData {
    // Points into the class's NativeTable, so that table's functions have to stay where they are
    // once one has been called through here.
    const NativeTable::Call* call;
    // Kept to check later that a number is used on a component of the class it was given for.
    std::string className;
};
// The index here is the number the library holds. Entries are only ever added, as taking one out
// would make numbers already given out point to other methods.
std::vector<MethodCacheData> _csMethodCacheList;
std::map<std::string, std::int32_t, std::less<>>
    _csMethodCacheDic;  // "World.PassFarm_A_HarvestCS" to its number

// Looks the method up by name at each call and gives out no number; a name that isn't found is
// logged.
void _doCSFunction(std::int32_t index, const char* name, void* block) {
    InClient([&] {
        NativeComponent* component = NativeComponent::IndexToReference(index);
        if (!component) return;
        const auto* method = TableOf(*component).FindFunction(name);
        if (!method) return Log::Error("CSFunction error : {}", name);
        (*method)(*component, block);
    });
}

// The first call of a method: runs it and returns the number for calling it again, or -1 when
// there is no such component or method. A name asked for before gets its earlier number, so one
// class and method never take two.
std::int32_t _doCSFunctionByCache(std::int32_t index, const char* name, void* block) {
    NativeComponent* component = NativeComponent::IndexToReference(index);
    if (!component) return -1;
    const std::string className(component->KindName());
    const std::string key = className + "." + name;
    auto found = _csMethodCacheDic.find(key);
    if (found == _csMethodCacheDic.end()) {
        const auto* method = TableOf(*component).FindFunction(name);
        if (!method) return -1;
        // The number is the list's size before the entry is added, so it becomes that entry's
        // index: with two methods known, the next gets 2. Both lines have to stay together.
        found = _csMethodCacheDic.emplace(key, static_cast<std::int32_t>(_csMethodCacheList.size())).first;
        _csMethodCacheList.push_back({method, className});
    }
    const std::int32_t number = found->second;  // the call may add more
    // The function itself lies in the table, not in the list, so the list may grow and move while
    // it runs. If it throws, the number is still returned.
    InClient([&] { (*_csMethodCacheList[number].call)(*component, block); });
    return number;
}

// Later calls, by number. No lookup by name is needed, but the number comes from outside and is
// checked against the list first.
void _doCSFunctionByCache(std::int32_t index, std::int32_t function, void* block) {
    InClient([&] {
        NativeComponent* component = NativeComponent::IndexToReference(index);
        if (!component || function < 0 || function >= static_cast<std::int32_t>(_csMethodCacheList.size()))
            return;
        const MethodCacheData& method = _csMethodCacheList[function];
        // The call would treat the component as the class it was looked up for, so a number of
        // another class is refused and logged.
        if (method.className != component->KindName())
            return Log::Error("CSFunction error : {} isn't one of {}", function, component->KindName());
        (*method.call)(*component, block);
    });
}

}  // namespace

// Hands the library the functions above. They are told apart by position alone, so the order has
// to be the one that the library declares: getters first, then setters.
void NativeComponent::NativeStart() {
    Ivra::Call.RegistComponentValueCallback(GetString, GetNumber<std::int32_t>, GetNumber<float>, GetVector3,
                                            GetBool, SetString, SetNumber<std::int32_t>, SetNumber<float>,
                                            SetVector3, SetBool);
    Ivra::Call.RegistComponentTransformCallback(_getLoaclPos, _getLoaclRot, _getLoaclScale, _setLoaclPos,
                                                _setLoaclRot, _setLoaclScale);
    // The last two are different functions of one name; the type of each parameter picks the one
    // that takes a name or the one that takes a number.
    Ivra::Call.RegistComponentFunctionCallback(_doCSFunction, _doCSFunctionByCache, _doCSFunctionByCache);
}

// The names are what the library asks for, so they have to stay as they are even if a method is
// renamed. Wide integers and arrays have no callback of their own among the values and are reached
// as functions.
REACHED_BY_LIBRARY(NativeComponent) {
    table.Member("_NativeUpdate", &NativeComponent::_NativeUpdate);
    table.Member("_Destroy", &NativeComponent::_Destroy);
    table.Function("_getCSInt64", &NativeComponent::_getCSInt64);
    table.Function("_setCSInt64", &NativeComponent::_setCSInt64);
    table.Function("_getCSIntArray", &NativeComponent::_getCSIntArray);
}

// The answer goes out through the plain reference, which CallWithBlock writes back into the block.
// It is 0 when no such field is found.
void NativeComponent::_getCSInt64(NString name, std::uint64_t& value) {
    value = _getCSValue<std::uint64_t>(_componentIndex, name._String().c_str(), 0);
}

void NativeComponent::_setCSInt64(NString name, std::uint64_t value) {
    _setCSValue(_componentIndex, name._String().c_str(), value);
}

void NativeComponent::_getCSIntArray(NString name, NArray& numbers) {
    // Such a field hands over a pointer to its numbers, so nothing is copied for the lookup, and
    // null stands for a field that isn't there.
    const auto* found =
        _getCSValue<const NativeTable::Numbers*>(_componentIndex, name._String().c_str(), nullptr);
    // Without a find the caller's array stays as it came.
    if (found) numbers = NArray::CreateNArray(std::span(*found));
}
