#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/TypeName.h"
#include "engine/math/Vector.h"
#include "native/BlockCall.h"

class NativeComponent;

/// What the game library reaches by name on the components of one class, members and functions alike:
///
///     REACHED_BY_LIBRARY(World) {
///         table.Member("_gridSize", &World::_gridSize);
///         table.Function("PickWorld", &World::PickWorld);  // void (Vector3& place, bool& hasGround)
///     }
///
/// A function's parameters are the values that the library sends; what it writes into references goes back. A
/// feature adds its own functions to another room's class in the same way:
///
///     table.Function("A_HarvestCS", [](World&, std::uint64_t plot, eErrorId result) { ... });
class NativeTable {
public:
    using Numbers = std::vector<std::uint32_t>;
    /// A member is found only by its exact type.
    using Value =
        std::variant<std::string, std::int32_t, float, Vector3, bool, std::uint64_t, const Numbers*>;
    struct Field {
        std::function<Value(NativeComponent&)> get;
        std::function<void(NativeComponent&, const Value&)> set;
    };
    using Call = std::function<void(NativeComponent&, void* block)>;

    template <class C>
    static NativeTable& Of() {
        return Named(TypeName<C>());
    }
    static NativeTable& Named(std::string_view className);

    template <class C, class T>
    void Member(std::string name, T C::*member) {
        _fields[std::move(name)] = {
            [member](NativeComponent& component) { return ToValue(static_cast<C&>(component).*member); },
            [member](NativeComponent& component, const Value& value) {
                if (const T* given = std::get_if<T>(&value)) static_cast<C&>(component).*member = *given;
            }};
    }
    template <class C>
    void Member(std::string name, Numbers C::*member) {
        _fields[std::move(name)] = {
            [member](NativeComponent& component) -> Value { return &(static_cast<C&>(component).*member); },
            [](NativeComponent&, const Value&) {}};
    }
    template <class C, class T>
    void Property(std::string name, T (C::*get)() const, void (C::*set)(T)) {
        _fields[std::move(name)] = {
            [get](NativeComponent& component) -> Value { return (static_cast<C&>(component).*get)(); },
            [set](NativeComponent& component, const Value& value) {
                if (const T* given = std::get_if<T>(&value)) (static_cast<C&>(component).*set)(*given);
            }};
    }

    template <class C, class... T>
    void Function(std::string name, void (C::*function)(T...)) {
        _functions[std::move(name)] = [function](NativeComponent& component, void* block) {
            CallWithBlock<T...>(block, [&](T... values) {
                (static_cast<C&>(component).*function)(std::forward<T>(values)...);
            });
        };
    }
    template <std::derived_from<NativeComponent> C, class... T>
    void Function(std::string name, void (*function)(C& component, T...)) {
        _functions[std::move(name)] = [function](NativeComponent& component, void* block) {
            CallWithBlock<T...>(block, [&](T... values) {
                function(static_cast<C&>(component), std::forward<T>(values)...);
            });
        };
    }
    /// One that doesn't ask which component was called.
    template <class... T>
    void Function(std::string name, void (*function)(T...)) {
        _functions[std::move(name)] = [function](NativeComponent&, void* block) {
            CallWithBlock<T...>(block, function);
        };
    }
    template <class Lambda>
    requires std::is_class_v<Lambda>
    void Function(std::string name, Lambda lambda) { Function(std::move(name), +lambda); }

    const Field* FindField(std::string_view name) const;
    const Call* FindFunction(std::string_view name) const;

private:
    template <class T>
    static Value ToValue(const T& member) {
        return member;
    }

    std::map<std::string, Field, std::less<>> _fields;
    std::map<std::string, Call, std::less<>> _functions;
    NativeTable* _base = nullptr;
};

/// Once in each source file that adds to the class's table.
#define REACHED_BY_LIBRARY(Class)                                                                       \
    static void Reach##Class(NativeTable& table);                                                       \
    [[maybe_unused]] static const bool reached##Class = (Reach##Class(NativeTable::Of<Class>()), true); \
    static void Reach##Class([[maybe_unused]] NativeTable& table)
