/*
 * Fixes the binary contract by which client and library call each other: function pointer types
 * for the calls into the client, and one macro list of the functions that the library exports.
 * `Ivra.h` expands the list into pointer members and `Ivra.cpp` into lookups by the same names, so
 * one new line in the list serves both. A component has two identities here: the client calls its
 * twin by the handle from `NewComponent`, and the library calls back with the number it got
 * through `SetComponentIndex`. A changed name stops the loading, but changed arguments or layouts
 * aren't detected and need both sides built again.
 */
#pragma once

#include <cstdint>

// The C interface between the client and the game library. Both sides include this file and share nothing
// else but records. Texts are zero-terminated UTF-8 and valid during the call; truth values have 32 bits; no
// exception crosses. Every call in either direction runs on the frame thread.

extern "C" {

// Crosses the border by value, as argument and as result, so the order and the type of the three
// floats are part of the contract. It stays a plain struct without constructors, apart from the
// engine's `Vector3`; `NativeComponent` copies between the two field by field, which leaves the
// engine's type free to change. Another member here would change how the value is passed and break
// a library built with the old form.
struct NativeVector3 {
    float x, y, z;
};

using NativeBool = std::int32_t;
using NativeHandle = void*;  // a component's twin, or a function

// What the client registers

using DebugCallback = void (*)(const char* text, std::int32_t level);
using OnLogInfoCallback = void (*)(std::int32_t type, const char* log);
using OnLogPackedErrorIDCallback = void (*)(std::int32_t type);
using ConnectCloseCallback = void (*)(std::int32_t error);
using MessageCallback = void (*)(std::int32_t message, void* buffer);

// Members of the client's component with that index, by name. A text that comes back is the library's to
// free.
using GetStringCallback = char* (*)(std::int32_t index, const char* name, const char* fallback);
using GetIntCallback = std::int32_t (*)(std::int32_t index, const char* name, std::int32_t fallback);
using GetFloatCallback = float (*)(std::int32_t index, const char* name, float fallback);
using GetVector3Callback = NativeVector3 (*)(std::int32_t index, const char* name, NativeVector3 fallback);
using GetBoolCallback = NativeBool (*)(std::int32_t index, const char* name, NativeBool fallback);
using SetStringCallback = void (*)(std::int32_t index, const char* name, const char* value);
using SetIntCallback = void (*)(std::int32_t index, const char* name, std::int32_t value);
using SetFloatCallback = void (*)(std::int32_t index, const char* name, float value);
using SetVector3Callback = void (*)(std::int32_t index, const char* name, NativeVector3 value);
using SetBoolCallback = void (*)(std::int32_t index, const char* name, NativeBool value);

// Place of the component's object within its parent; rotations as angles in degrees
using GetTransformCallback = NativeVector3 (*)(std::int32_t index);
using SetTransformCallback = void (*)(std::int32_t index, NativeVector3 value);

// Methods of the component by name, or by the number that the first call by name gave back
using DoFunctionCallback = void (*)(std::int32_t index, const char* name, void* block);
using DoFunctionByNameCallback = std::int32_t (*)(std::int32_t index, const char* name, void* block);
using DoFunctionByIndexCallback = void (*)(std::int32_t index, std::int32_t function, void* block);
}

/// Every entry point: result, name, arguments.
#define IVRA_ENTRY_POINTS(ENTRY)                                                                            \
    ENTRY(NativeBool, Ivra_Init, ())                                                                        \
    ENTRY(void, Ivra_Update, (float seconds))                                                               \
    ENTRY(NativeBool, Ivra_Exit, ())                                                                        \
    ENTRY(void, NativeEnd, ())                                                                              \
    ENTRY(void, RegisterDebugCallback, (DebugCallback callback))                                            \
    ENTRY(void, GameLog_SettingLogCB, (OnLogInfoCallback callback))                                         \
    ENTRY(void, GameLog_SettingLogPackedErrorIDCB, (OnLogPackedErrorIDCallback callback))                   \
    ENTRY(void, GameNet_ConnectLoginServer,                                                                 \
          (const char* host, std::uint32_t port, std::uint64_t playerId, std::uint64_t gameId,              \
           const char* token, std::uint32_t version))                                                       \
    ENTRY(void, GameNet_RegistConnectCloseNotify, (ConnectCloseCallback callback))                          \
    ENTRY(void, GameNet_RegisterMessageHandlerCallback, (MessageCallback callback))                         \
    ENTRY(void, GameNet_CloseConnect, ())                                                                   \
    ENTRY(NativeBool, GameNet_SendNetMessage,                                                               \
          (std::int32_t message, void* buffer, std::int32_t size, NativeBool encrypt, NativeBool compress)) \
    ENTRY(NativeHandle, NewComponent, (const char* className))                                              \
    ENTRY(void, SetComponentIndex, (NativeHandle component, std::int32_t index))                            \
    ENTRY(void, ComponentAwake, (NativeHandle component))                                                   \
    ENTRY(void, ComponentStart, (NativeHandle component))                                                   \
    ENTRY(void, ComponentUpdate, (NativeHandle component, float seconds))                                   \
    ENTRY(void, ComponentOnDestroy, (NativeHandle component))                                               \
    ENTRY(void, ComponentDoFunction, (NativeHandle component, const char* name, void* block))               \
    ENTRY(NativeHandle, ComponentDoCacheFunctionBegin,                                                      \
          (NativeHandle component, const char* name, void* block))                                          \
    ENTRY(void, ComponentDoCacheFunction, (NativeHandle component, NativeHandle function, void* block))     \
    ENTRY(void, ComponentSetInt, (NativeHandle component, const char* name, std::int32_t value))            \
    ENTRY(std::int32_t, ComponentGetInt, (NativeHandle component, const char* name, std::int32_t fallback)) \
    ENTRY(void, ComponentSetFloat, (NativeHandle component, const char* name, float value))                 \
    ENTRY(float, ComponentGetFloat, (NativeHandle component, const char* name, float fallback))             \
    ENTRY(void, ComponentSetVector3, (NativeHandle component, const char* name, NativeVector3 value))       \
    ENTRY(NativeVector3, ComponentGetVector3,                                                               \
          (NativeHandle component, const char* name, NativeVector3 fallback))                               \
    ENTRY(void, RegistComponentValueCallback,                                                               \
          (GetStringCallback getString, GetIntCallback getInt, GetFloatCallback getFloat,                   \
           GetVector3Callback getVector3, GetBoolCallback getBool, SetStringCallback setString,             \
           SetIntCallback setInt, SetFloatCallback setFloat, SetVector3Callback setVector3,                 \
           SetBoolCallback setBool))                                                                        \
    ENTRY(void, RegistComponentTransformCallback,                                                           \
          (GetTransformCallback getLocaltPos, GetTransformCallback getLocalRot,                             \
           GetTransformCallback getLocalScale, SetTransformCallback setLocalPos,                            \
           SetTransformCallback setLocalRot, SetTransformCallback setLocalScale))                           \
    ENTRY(void, RegistComponentFunctionCallback,                                                            \
          (DoFunctionCallback doCSFunciton, DoFunctionByNameCallback doCSFunctionByCacheName,               \
           DoFunctionByIndexCallback doCSFunctionByCacheIndex))
