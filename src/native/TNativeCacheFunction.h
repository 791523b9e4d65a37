#pragma once

#include <array>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "native/Ivra.h"
#include "native/NativeComponent.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

/// A function of the game library's twin. It is declared in its component class under the library's own name:
///
///     struct GetHeightByPos : TNativeCacheFunction<World, GetHeightByPos, Vector3, float> {};
///
///     float height = World::GetHeightByPos::Ask(world, point).y;
///     auto [from, to, isFree] = World::CheckLineMoveN::DoInOut(world, start, end, 0);
///     World::Q_Harvest::Do(world, plotId);
///
/// The first call sends the name and keeps the handle that comes back; later ones send the handle. Results
/// come by value, in the order of the parameters. Without a component or its twin nothing is called:
/// the inputs come back, and zeros.
template <class ClassName, class FuncName, class... T>
class TNativeCacheFunction {
public:
    using Block = TNativeStruct<T...>;

    static void Do(ClassName* component, const T&... values) {
        if (!HasTwin(component)) return;
        Block block;
        block.Tie() = std::tie(values...);
        Do(component, block);
    }
    static void Do(ClassName* component, Block& block) {
        if (HasTwin(component)) doPtr(component, block.Pack());
    }

    /// One answer: the last value as the library leaves it, or the one at that place. Values that aren't
    /// given go as zeros.
    template <std::size_t place = sizeof...(T) - 1, class... Given>
    static auto Ask(ClassName* component, const Given&... given) {
        Block block;
        SetFirst(block.Tie(), std::index_sequence_for<Given...>(), given...);
        return std::get<place>(DoInOut(component, block).Tie());
    }

    /// All values.
    static std::tuple<T...> DoInOut(ClassName* component, const T&... values) {
        Block block;
        block.Tie() = std::tie(values...);
        return DoInOut(component, block).Tie();
    }
    static Block& DoInOut(ClassName* component, Block& block) {
        if (HasTwin(component)) {
            doPtr(component, block.Pack());
            block.UnPack(block.GetPtr());
        }
        return block;
    }

    static std::tuple<T...> DoOut(ClassName* component) { return DoInOut(component, T{}...); }

private:
    template <std::size_t... place, class... Given>
    static void SetFirst([[maybe_unused]] std::tuple<T&...> values, std::index_sequence<place...>,
                         const Given&... given) {
        ((std::get<place>(values) = given), ...);
    }

    static bool HasTwin(ClassName* component) {
        if (!component) Log::Warning("{}.{}: no component", TypeName<ClassName>(), TypeName<FuncName>());
        return component && component->_NativeComponentPtr();
    }

    static void doPtr(ClassName* component, void* data) {
        static const std::string name(TypeName<FuncName>());
        if (_functionPtr)
            Ivra::Call.ComponentDoCacheFunction(component->_NativeComponentPtr(), _functionPtr, data);
        else
            _functionPtr = Ivra::Call.ComponentDoCacheFunctionBegin(component->_NativeComponentPtr(),
                                                                    name.c_str(), data);
    }

    static inline NativeHandle _functionPtr = nullptr;
};

/// The same for a function without parameters.
template <class ClassName, class FuncName>
class TNativeCacheFunction<ClassName, FuncName> {
public:
    static void Do(ClassName* component) {
        if (!component)
            return Log::Warning("{}.{}: no component", TypeName<ClassName>(), TypeName<FuncName>());
        if (!component->_NativeComponentPtr()) return;
        static const std::string name(TypeName<FuncName>());
        static NativeHandle function = nullptr;
        if (function)
            Ivra::Call.ComponentDoCacheFunction(component->_NativeComponentPtr(), function, nullptr);
        else
            function = Ivra::Call.ComponentDoCacheFunctionBegin(component->_NativeComponentPtr(),
                                                                name.c_str(), nullptr);
    }
};

/// How many bytes cross with each of these functions.
template <class... Function>
inline constexpr std::array BlockSizes{Function::Block::Size()...};
