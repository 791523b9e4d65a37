#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "common/enums/EnumList.h"
#include "data/rows/RowTypes.h"
#include "engine/core/Binder.h"
#include "native/Packed.h"

/// Writes out whatever one holds, with all that is in it, so that a line of the log can tell the whole state
/// that led to it:
///
///     FieldLog::LogFieldLoop("no such node", nodes, 2);
///
/// Rows and components know their fields' names, records only their order. Passwords, tokens and keys stay
/// out: known by their names, and where there is none by being a text of any length.
namespace FieldLog {

struct LoopData;

/// Any value, for as long as what it was made of is there.
struct Value {
    bool isThere = false;
    std::string text;
    std::string type;  // with its namespaces
    /// Of texts, lists, maps and objects, which may be met again; null for plain values.
    const void* identity = nullptr;
    /// What is in it; not set for what is never opened.
    std::function<std::vector<LoopData>()> open;
};

/// A field or a property.
struct MemberInfo {
    std::string name;
    std::string type;  // the simple name
    bool canRead = true;
};
struct LoopIdxData {
    int idx = 0;
    bool looped = false;  // met before
};
struct ListStuffData {
    int index = 0;
};
struct DictionaryStuffData {
    int index = 0;
    bool isKeyElseVal = false;
};
struct PropertyStuffData {
    MemberInfo propertyInfo;
    bool isReadFail = false;
};
struct FieldStuffData {
    MemberInfo fieldInfo;
};

/// One member of something. Exactly one of the last four is set.
struct LoopData {
    int memberOwnerLayer = 0;  // 1 for the members of the first value
    const Value* memberOwner = nullptr;
    Value memberVal;
    std::optional<LoopIdxData> memberLoopData;
    std::optional<ListStuffData> stuffData_listStuff;
    std::optional<DictionaryStuffData> stuffData_dictionaryStuff;
    std::optional<PropertyStuffData> stuffData_property;
    std::optional<FieldStuffData> stuffData_field;
};

enum class LoopFuncResult {
    Break,      // that's all
    Continue,   // opens this member, then goes on
    NextOwner,  // leaves out the rest of the owner, if it has fields
};
enum LoopFlags { Fields = 1, Properties = 2 };

/// Walks through all that is in the value, and in that, down to so many layers.
void Loop(const Value& target, int maxLayer, int flags,
          const std::function<LoopFuncResult(const LoopData&)>& visitor);

/// Numbers by identity and type: the first field of something lies where that lies.
using Numbering = std::map<std::pair<const void*, std::string>, int>;
std::optional<LoopIdxData> GetObjIdxFunc(Numbering& numbers, const Value& value);

std::string GetFieldLoopLog(const Value& target, int maxLayer);
void LogFieldLoop(std::string_view title, const Value& target, int maxLayer, const Object* context = nullptr);

template <class T>
Value ValueOf(const T& thing);

template <class T>
std::string GetFieldLoopLog(const T& target, int maxLayer) {
    return GetFieldLoopLog(ValueOf(target), maxLayer);
}
template <class T>
void LogFieldLoop(std::string_view title, const T& target, int maxLayer, const Object* context = nullptr) {
    LogFieldLoop(title, ValueOf(target), maxLayer, context);
}

/// A class whose getters are to be shown lists them:
///
///     void Show(FieldLog::Getters& getters) const {
///         getters.Add("Total", [this] { return Total(); });
///     }
class Getters {
public:
    template <class Get>
    void Add(std::string name, Get get) {
        using Result = std::remove_cvref_t<decltype(get())>;
        PropertyStuffData property{{std::move(name), std::string(TypeName<Result>())}};
        Value value;
        try {
            value = Kept(get());
        } catch (...) {
            property.isReadFail = true;
        }
        Add(std::move(property), std::move(value));
    }
    /// One that can only be set.
    void AddUnreadable(std::string name) { Add({{std::move(name), "", false}}, {}); }

    std::vector<LoopData> list;

private:
    void Add(PropertyStuffData property, Value value);

    template <class T>
    static Value Kept(T result) {
        const auto kept = std::make_shared<const T>(std::move(result));
        Value value = ValueOf(*kept);
        if (value.open) value.open = [kept, open = value.open] { return open(); };
        return value;
    }
};

// How each type is seen

namespace parts {

std::string Readable(std::string_view type);
template <class T>
consteval std::string_view PlainName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.find("T = ") + 4);
    return name.substr(0, name.find_first_of(";]"));
}
template <class T>
std::string FullName() {
    return Readable(PlainName<T>());
}

Value Text(std::string text, std::string type, const void* identity);
/// A text that may be a secret.
Value Hidden(std::size_t length);
Value OfComponent(const Component& component, std::vector<LoopData> getters);
Value OfRow(const tables::RowType& row, const void* place);

LoopData Item(int index, Value value);
LoopData Entry(int index, bool isKey, Value value);
LoopData Field(std::string name, std::string type, Value value);

template <class T>
concept IsText =
    std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view> || packed::IsFixedText<T>::value;
template <class T>
concept Points = std::is_pointer_v<T> || requires(const T& pointer) {
    *pointer;
    static_cast<bool>(pointer);
};
template <class T>
concept IsMap = requires {
    typename T::mapped_type;
};
template <class T>
concept IsList = requires(const T& list) {
    list.begin();
    list.end();
};

template <class T>
constexpr bool HasFields() {
    if constexpr (std::is_aggregate_v<T>)
        return packed::CountFields<T>() <= 40;
    else
        return false;
}

template <class T>
std::vector<LoopData> GettersOf(const T& thing) {
    Getters getters;
    if constexpr (requires { thing.Show(getters); }) thing.Show(getters);
    return std::move(getters.list);
}

template <class T>
std::vector<LoopData> Open(const T& thing) {
    std::vector<LoopData> members;
    if constexpr (IsMap<T>) {
        for (int n = 0; const auto& [key, value] : thing) {
            members.push_back(Entry(n, true, ValueOf(key)));
            members.push_back(Entry(n++, false, ValueOf(value)));
        }
    } else if constexpr (IsList<T>) {
        for (const auto& item : thing)
            members.push_back(Item(static_cast<int>(members.size()), ValueOf(item)));
    } else {
        if constexpr (HasFields<T>()) {
            const auto add = [&]<class Part>(const Part& part) {
                Value value;
                if constexpr (std::is_same_v<Part, std::string>)
                    value = Hidden(part.size());
                else
                    value = ValueOf(part);
                members.push_back(
                    Field(std::to_string(members.size()), std::string(TypeName<Part>()), std::move(value)));
            };
            packed::WithFields(thing, [&](const auto&... fields) { (add(fields), ...); });
        }
        for (LoopData& getter : GettersOf(thing))
            members.push_back(std::move(getter));
    }
    return members;
}

}  // namespace parts

template <class T>
Value ValueOf(const T& thing) {
    using namespace parts;
    if constexpr (std::is_same_v<T, Value>) {
        return thing;
    } else if constexpr (std::is_same_v<T, Object>) {
        return Text(thing.Path(), "Object", &thing);
    } else if constexpr (std::is_base_of_v<Component, T>) {
        return OfComponent(thing, GettersOf(thing));
    } else if constexpr (std::is_same_v<T, NString>) {
        return thing.IsNull() ? Value() : Text(thing._String(), "std::string", thing._ptr);
    } else if constexpr (IsText<T>) {
        return Text(std::string(thing), FullName<T>(), &thing);
    } else if constexpr (std::is_same_v<T, Bool8>) {
        return ValueOf(thing.value);
    } else if constexpr (Points<T>) {
        if (!thing) return {};
        if constexpr (requires { sizeof(*thing); })
            return ValueOf(*thing);
        else
            return Text("pointer", FullName<T>(), nullptr);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        return Text(TextOf(thing), FullName<T>(), nullptr);
    } else if constexpr (requires(std::string & text) { ShowValue(thing, text); }) {
        std::string text;
        ShowValue(thing, text);
        return Text(std::move(text), FullName<T>(), nullptr);
    } else if constexpr (requires { T::copiedWhole; }) {
        if (const tables::RowType* row = tables::FindRowType(TypeName<T>())) return OfRow(*row, &thing);
        return Text(std::string(TypeName<T>()), FullName<T>(), nullptr);
    } else {
        Value value = Text(std::string(TypeName<T>()), FullName<T>(), IsList<T> ? &thing : nullptr);
        value.open = [&thing] { return Open(thing); };
        return value;
    }
}

}  // namespace FieldLog
