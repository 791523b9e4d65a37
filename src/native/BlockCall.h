#pragma once

#include <stdexcept>
#include <tuple>

#include "native/Packed.h"

/// How client and game library call each other's functions: the values of a call lie back to back in one
/// block, and `T...` are the function's parameters as it declares them. What it takes by plain reference goes
/// back into the block.
template <class... T, class Function>
void CallWithBlock(void* block, Function&& function) {
    if (sizeof...(T) > 0 && !block) throw std::invalid_argument("a null pointer holds no block");
    std::tuple<std::remove_cvref_t<T>...> values;
    const auto call = [&](auto&... value) {
        [[maybe_unused]] auto* next = static_cast<const std::byte*>(block);
        [[maybe_unused]] const auto read = [&]<class Value>(Value& into) {
            Unpack(next, into);
            next += PackedSize<Value>;
        };
        (read(value), ...);
        function(static_cast<T&&>(value)...);
        [[maybe_unused]] auto* place = static_cast<std::byte*>(block);
        [[maybe_unused]] const auto write = [&]<class Parameter, class Value>(std::type_identity<Parameter>,
                                                                              const Value& from) {
            if constexpr (std::is_lvalue_reference_v<Parameter> &&
                          !std::is_const_v<std::remove_reference_t<Parameter>>)
                Pack(place, from);
            place += PackedSize<Value>;
        };
        (write(std::type_identity<T>{}, value), ...);
    };
    std::apply(call, values);
}
