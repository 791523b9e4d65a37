#pragma once

#include <array>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "native/Ivra.h"
#include "native/NativeComponent.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

/// What all functions of the game library have in common.
class NativeCacheFunctionBase {};

/// Runs a function on a component's twin. The first call sends the name and keeps the handle that comes back;
/// later ones, for whichever component of the class, send the handle. Without a component or its twin nothing
/// is called.
template <class FuncName>
class TNativeCacheFunctionBase : public NativeCacheFunctionBase {
protected:
    static bool HasTwin(const NativeComponent* component) {
        if (!component) Log::Warning("{}: no component", TypeName<FuncName>());
        return component && component->_NativeComponentPtr();
    }

    static void doPtr(NativeComponent* component, void* dataPtr) {
        static const std::string _functionName(TypeName<FuncName>());
        const NativeHandle twin = component->_NativeComponentPtr();
        if (_functionPtr)
            Ivra::Call.ComponentDoCacheFunction(twin, _functionPtr, dataPtr);
        else
            _functionPtr = Ivra::Call.ComponentDoCacheFunctionBegin(twin, _functionName.c_str(), dataPtr);
    }

    template <class Block>
    static void do_(NativeComponent* component, Block& data) {
        if (HasTwin(component)) doPtr(component, data.Pack());
    }
    template <class Block>
    static void doInOut(NativeComponent* component, Block& data) {
        if (!HasTwin(component)) return;
        doPtr(component, data.Pack());
        data.UnPack(data.GetPtr());
    }

private:
    static inline NativeHandle _functionPtr = nullptr;
};

/// A function of the game library's twin. It is declared in its component class under the library's own name:
///
///     struct GetHeightByPos : TNativeCacheFunction<World, GetHeightByPos, Vector3> {};
///
///     float height = World::GetHeightByPos::Ask(world, point).y;
///     auto [from, to, isFree] = World::CheckLineMoveN::DoInOut(world, start, end, 0);
///     World::Q_Harvest::Do(world, plotId);
///
/// Results come by value, in the order of the parameters. When nothing could be called, the inputs come back,
/// and zeros.
template <class ClassName, class FuncName, class... T>
class TNativeCacheFunction : public TNativeCacheFunctionBase<FuncName> {
    using Base = TNativeCacheFunctionBase<FuncName>;

public:
    using Block = TNativeStruct<T...>;

    /// The function's own block, with the values of its last call.
    static Block& Data() { return _data; }
    static Block& ResetData() { return Set(T{}...); }
    static Block& Set(const T&... values) {
        _data.Tie() = std::tuple<T...>(values...);
        return _data;
    }

    static void Do(ClassName* component, const T&... values) { Base::do_(component, Set(values...)); }
    static void Do(ClassName* component, Block& param) { Base::do_(component, param); }

    /// One answer: the last value as the library leaves it, or the one at that place. Values that aren't
    /// given go as zeros.
    template <std::size_t place = sizeof...(T) - 1, class... Given>
    static auto Ask(ClassName* component, const Given&... given) {
        std::tuple<T...> values{};
        SetFirst(values, std::index_sequence_for<Given...>(), given...);
        return std::get<place>(DoInOut(component, std::apply(Set, values)).Tie());
    }

    /// All values.
    static std::tuple<T...> DoInOut(ClassName* component, const T&... values) {
        return DoInOut(component, Set(values...)).Tie();
    }
    static Block& DoInOut(ClassName* component, Block& param) {
        Base::doInOut(component, param);
        return param;
    }

    /// All values, for a function that is told nothing.
    static std::tuple<T...> DoOut(ClassName* component) { return DoInOut(component, ResetData()).Tie(); }

private:
    template <std::size_t... place, class... Given>
    static void SetFirst([[maybe_unused]] std::tuple<T...>& values, std::index_sequence<place...>,
                         const Given&... given) {
        ((std::get<place>(values) = given), ...);
    }

    static inline Block _data;
};

/// The same for a function without parameters.
template <class ClassName, class FuncName>
class TNativeCacheFunction<ClassName, FuncName> : public TNativeCacheFunctionBase<FuncName> {
    using Base = TNativeCacheFunctionBase<FuncName>;

public:
    static void Do(ClassName* component) {
        if (Base::HasTwin(component)) Base::doPtr(component, nullptr);
    }
};

/// How many bytes cross with each of these functions.
template <class... Function>
inline constexpr std::array BlockSizes{Function::Block::Size()...};
