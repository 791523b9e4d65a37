// The C interface. Nothing is thrown through it.

#include <exception>
#include <set>
#include <string>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/Twins.h"

namespace {

// Runs an entry's work and turns an exception into a line in the log, under the entry's name. It
// gives nothing back, so entries with a result set a variable from inside, whose first value
// stands if something was thrown.
template <class Function>
void Safely(const char* entry, Function&& function) {
    try {
        function();
    } catch (const std::exception& exception) {
        library::Write(library::LogLevel::Error, std::string(entry) + ": " + exception.what());
    }
}

// A plain cast without a check, so the handle must be one that NewComponent gave out. Null stays
// null, and the entries test for it before they use the twin.
Twin* ToTwin(NativeHandle handle) {
    return static_cast<Twin*>(handle);
}

// The block is the client's memory for arguments and results. It is passed on as it is, and the
// function itself knows its layout.
void Run(NativeHandle component, const TwinClass::Call* function, const char* name, void* block) {
    Safely(name, [&] { (*function)(*ToTwin(component), block); });
}

/// A function that isn't there gives the client its values back. The log says so once.
const TwinClass::Call* Find(NativeHandle component, const char* name) {
    const auto* function = ToTwin(component)->kind->FindFunction(name);
    if (function) return function;
    // Lives as long as the library. The entry is made of the kind and the function's name, so a
    // hundred components of one kind still give a single warning.
    static std::set<std::string> missing;
    const auto [called, isNew] = missing.insert(ToTwin(component)->kind->name + " has no function " + name);
    if (isNew) library::Write(library::LogLevel::Warning, *called);
    return nullptr;
}

template <class T>
T Member(NativeHandle component, const char* name, T fallback) {
    if (!component) return fallback;
    // The type must be the one that was set: after ComponentSetInt with 3, ComponentGetFloat for
    // the same name finds no float and returns the fallback. A missing name and a null component
    // do so too.
    const auto found = ToTwin(component)->members.find(name);
    const T* value = found == ToTwin(component)->members.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
}
template <class T>
void SetMember(NativeHandle component, const char* name, T value) {
    // The last value set also decides the type, because it replaces whatever was kept under the
    // name.
    if (component) ToTwin(component)->members[name] = value;
}

}  // namespace

// With C linkage the names stay as written, so the client can find them by name, and the
// visibility keeps them exported even if the library is built with hidden symbols.
#define EXPORT extern "C" __attribute__((visibility("default")))

// Nothing needs preparing here, so it can't fail.
EXPORT NativeBool Ivra_Init() {
    return 1;
}
EXPORT void Ivra_Update(float seconds) {
    Safely("Ivra_Update", [&] { library::Update(seconds); });
}
EXPORT NativeBool Ivra_Exit() {
    // Becomes true only after both steps. If ArriveAll throws, Exit isn't run, and the client
    // hears 0.
    bool isSaved = false;
    Safely("Ivra_Exit", [&] {
        network::ArriveAll();
        library::Exit();
        isSaved = true;
    });
    return isSaved;
}
EXPORT void NativeEnd() {
    // Drops every callback at once. The client must register them again before the library can
    // call it.
    library::client = {};
}

EXPORT void RegisterDebugCallback(DebugCallback callback) {
    library::client.debug = callback;
}
EXPORT void GameLog_SettingLogCB(OnLogInfoCallback callback) {
    library::client.log = callback;
}
EXPORT void GameLog_SettingLogPackedErrorIDCB(OnLogPackedErrorIDCallback callback) {
    library::client.packedError = callback;
}

EXPORT void GameNet_ConnectLoginServer(const char* host, std::uint32_t port, std::uint64_t playerId,
                                       std::uint64_t gameId, const char* token, std::uint32_t version) {
    Safely("GameNet_ConnectLoginServer",
           [&] { network::Connect(host, port, playerId, gameId, token, version); });
}
EXPORT void GameNet_RegistConnectCloseNotify(ConnectCloseCallback callback) {
    library::client.connectClosed = callback;
}
EXPORT void GameNet_RegisterMessageHandlerCallback(MessageCallback callback) {
    library::client.message = callback;
}
EXPORT void GameNet_CloseConnect() {
    network::Close();
}
// What the client sends is received right here, by a call within the process. The two flags at the
// end are ignored.
EXPORT NativeBool GameNet_SendNetMessage(std::int32_t message, void* buffer, std::int32_t size, NativeBool,
                                         NativeBool) {
    bool sent = false;
    Safely("GameNet_SendNetMessage", [&] {
        // Without a buffer the size is taken as 0, whatever the client says, so nothing is read
        // through null.
        sent = network::Receive(message, {static_cast<std::byte*>(buffer), buffer ? std::size_t(size) : 0});
    });
    return sent;
}

// The client keeps the handle and passes it to the Component functions, until ComponentOnDestroy
// gives the twin up.
EXPORT NativeHandle NewComponent(const char* className) {
    return twins::Make(className);
}
// The number by which the client knows the component. The library passes it back in callbacks such
// as getInt, so it must be set before the twin's members are read from the client.
EXPORT void SetComponentIndex(NativeHandle component, std::int32_t index) {
    if (component) ToTwin(component)->index = index;
}
EXPORT void ComponentAwake(NativeHandle component) {
    // Awake, Start and Update are each guarded on their own, so one twin that throws doesn't keep
    // the client from calling the next.
    if (component) Safely("ComponentAwake", [&] { ToTwin(component)->Awake(); });
}
EXPORT void ComponentStart(NativeHandle component) {
    if (component) Safely("ComponentStart", [&] { ToTwin(component)->Start(); });
}
EXPORT void ComponentUpdate(NativeHandle component, float seconds) {
    if (component) Safely("ComponentUpdate", [&] { ToTwin(component)->Update(seconds); });
}
EXPORT void ComponentOnDestroy(NativeHandle component) {
    if (component) twins::Remove(ToTwin(component));
}

EXPORT void ComponentDoFunction(NativeHandle component, const char* name, void* block) {
    if (!component) return;
    if (const auto* function = Find(component, name)) Run(component, function, name, block);
}
// Looks the function up by name, runs it once, and returns it as a handle, so that later calls
// through ComponentDoCacheFunction need no search. For a missing function the handle is null.
EXPORT NativeHandle ComponentDoCacheFunctionBegin(NativeHandle component, const char* name, void* block) {
    if (!component) return nullptr;
    const auto* function = Find(component, name);
    if (function) Run(component, function, name, block);
    // The handle type has no const. The cast only lets the pointer through, and nothing is changed
    // by way of it.
    return const_cast<TwinClass::Call*>(function);
}
// Takes a handle from ComponentDoCacheFunctionBegin and casts it back unchecked. A null one is
// skipped, so the client may keep calling a function that wasn't found. The name isn't known any
// more, so errors are logged as "cached function".
EXPORT void ComponentDoCacheFunction(NativeHandle component, NativeHandle function, void* block) {
    if (component && function)
        Run(component, static_cast<TwinClass::Call*>(function), "cached function", block);
}

EXPORT void ComponentSetInt(NativeHandle component, const char* name, std::int32_t value) {
    SetMember(component, name, value);
}
EXPORT std::int32_t ComponentGetInt(NativeHandle component, const char* name, std::int32_t fallback) {
    return Member(component, name, fallback);
}
EXPORT void ComponentSetFloat(NativeHandle component, const char* name, float value) {
    SetMember(component, name, value);
}
EXPORT float ComponentGetFloat(NativeHandle component, const char* name, float fallback) {
    return Member(component, name, fallback);
}
EXPORT void ComponentSetVector3(NativeHandle component, const char* name, NativeVector3 value) {
    SetMember(component, name, value);
}
EXPORT NativeVector3 ComponentGetVector3(NativeHandle component, const char* name, NativeVector3 fallback) {
    return Member(component, name, fallback);
}

// These work on the client's own components, unlike ComponentGetInt and its like, which use the
// members kept in the twin.
EXPORT void RegistComponentValueCallback(GetStringCallback getString, GetIntCallback getInt,
                                         GetFloatCallback getFloat, GetVector3Callback getVector3,
                                         GetBoolCallback getBool, SetStringCallback setString,
                                         SetIntCallback setInt, SetFloatCallback setFloat,
                                         SetVector3Callback setVector3, SetBoolCallback setBool) {
    auto& client = library::client;
    client.getString = getString;
    client.getInt = getInt;
    client.getFloat = getFloat;
    client.getVector3 = getVector3;
    client.getBool = getBool;
    client.setString = setString;
    client.setInt = setInt;
    client.setFloat = setFloat;
    client.setVector3 = setVector3;
    client.setBool = setBool;
}
// The three getters share one type, and so do the three setters, so the compiler wouldn't notice a
// swap: the order position, rotation, scale must match the client's.
EXPORT void RegistComponentTransformCallback(
    GetTransformCallback getLocaltPos, GetTransformCallback getLocalRot, GetTransformCallback getLocalScale,
    SetTransformCallback setLocalPos, SetTransformCallback setLocalRot, SetTransformCallback setLocalScale) {
    auto& client = library::client;
    client.getLocalPosition = getLocaltPos;
    client.getLocalRotation = getLocalRot;
    client.getLocalScale = getLocalScale;
    client.setLocalPosition = setLocalPos;
    client.setLocalRotation = setLocalRot;
    client.setLocalScale = setLocalScale;
}
// Three ways to call a function of the client, kept side by side. All are replaced together by a
// new registration.
EXPORT void RegistComponentFunctionCallback(DoFunctionCallback doCSFunciton,
                                            DoFunctionByNameCallback doCSFunctionByCacheName,
                                            DoFunctionByIndexCallback doCSFunctionByCacheIndex) {
    library::client.doFunction = doCSFunciton;
    library::client.doFunctionByName = doCSFunctionByCacheName;
    library::client.doFunctionByIndex = doCSFunctionByCacheIndex;
}
