#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "native/IvraInterface.h"
#include "native/NativeTable.h"

class NativeStructBase;
template <class... T>
class TNativeStruct;
template <class T>
concept PlainValue = !std::derived_from<T, NativeStructBase>;

/// A component whose rules live in the game library, in a twin object of the same class name. Its steps are
/// passed on to the twin; the library reaches the component by its index.
///
/// A class that overrides a step calls the base's step within its own.
class NativeComponent : public Component {
public:
    /// Null without a twin; then calls do nothing.
    NativeHandle _NativeComponentPtr() const { return _nativeComponentPtr; }
    std::int32_t ComponentIndex() const { return _componentIndex; }
    static NativeComponent* IndexToReference(std::int32_t index);
    /// Registers everything through which the library reaches components.
    static void NativeStart();

    /// The library's name for the class; the class's own unless overridden.
    virtual std::string GetNativeComponentName() const { return std::string(KindName()); }

    // Calls by name, each time. For frequent calls there is `TNativeCacheFunction`.
    void DoNativeFunction(const char* name);
    void DoNativeFunction(const char* name, NativeStructBase& data);
    void DoNativeFunctionOut(const char* name, NativeStructBase& data);
    void DoNativeFunctionInOut(const char* name, NativeStructBase& data);
    /// The form with one to four values needs `native/TNativeStruct.h`. Without a twin nothing is called.
    template <PlainValue First, PlainValue... More>
    void DoNativeFunction(const char* name, const First& first, const More&... more) {
        if (_nativeComponentPtr) DoNativeFunction(name, TNativeStruct<First, More...>::Set(first, more...));
    }

    void SetNativeInt(const char* name, std::int32_t value);
    std::int32_t GetNativeInt(const char* name, std::int32_t fallback);
    void SetNativeFloat(const char* name, float value);
    float GetNativeFloat(const char* name, float fallback);
    void SetNativeFloat(const char* name, Vector3 value);
    Vector3 GetNativeVector3(const char* name, Vector3 fallback);

    void DeleteNative();

    // Reached by the library

    bool _NativeUpdate = true;
    /// Set by the library to have the component's object destroyed.
    std::int32_t _Destroy = 0;
    void _getCSInt64(NString name, std::uint64_t& value);
    void _setCSInt64(NString name, std::uint64_t value);
    void _getCSIntArray(NString name, NArray& numbers);

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    NativeHandle _nativeComponentPtr = nullptr;
    std::int32_t _componentIndex = -1;
};
