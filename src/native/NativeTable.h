#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/TypeName.h"
#include "engine/math/Vector.h"

class NativeComponent;

/// What the game library reaches by name on the components of one class, members and methods alike:
///
///     REACHED_BY_LIBRARY(Building) {
///         table.Member("BuildingID", &Building::BuildingID);
///         table.Method("SetTransformCS", &Building::SetTransformCS);
///     }
///
/// A feature adds its own methods to another room's class in the same way, with a function of its own:
/// `table.Method<World>("PassFarm_A_HarvestCS", &OnHarvested)`.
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

    template <class C>
    void Method(std::string name, void (C::*method)(void* block)) {
        _methods[std::move(name)] = [method](NativeComponent& component, void* block) {
            (static_cast<C&>(component).*method)(block);
        };
    }
    template <class C>
    void Method(std::string name, void (*method)(C& component, void* block)) {
        _methods[std::move(name)] = [method](NativeComponent& component, void* block) {
            method(static_cast<C&>(component), block);
        };
    }

    const Field* FindField(std::string_view name) const;
    const Call* FindMethod(std::string_view name) const;

private:
    template <class T>
    static Value ToValue(const T& member) {
        return member;
    }

    std::map<std::string, Field, std::less<>> _fields;
    std::map<std::string, Call, std::less<>> _methods;
    NativeTable* _base = nullptr;
};

/// Once in each source file that adds to the class's table.
#define REACHED_BY_LIBRARY(Class)                                                                       \
    static void Reach##Class(NativeTable& table);                                                       \
    [[maybe_unused]] static const bool reached##Class = (Reach##Class(NativeTable::Of<Class>()), true); \
    static void Reach##Class([[maybe_unused]] NativeTable& table)
