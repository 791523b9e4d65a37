/*
 * Starts and ends the bridge to the game library. `Initial` registers the callbacks, then makes
 * one lasting object that holds the manager and the native singletons; `Ivra::Load` must have run
 * before, as the calls go through its pointers. While it lives, the manager frees in each frame
 * step the texts that were handed to the library. Its destruction frees the remaining texts and
 * then ends the library's side.
 */
#include "native/NativeManager.h"

#include <cstdlib>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "native/Ivra.h"
#include "native/NativeComponent.h"
#include "native/UnmanagePtrManager.h"

namespace {

Ref<NativeManager> _instance;
bool _loaded = false;

// Made with `new` and never deleted, so the list is still there if a component is destroyed late,
// while static objects are being torn down.
std::vector<char*>& _StringBufferList() {
    static auto& texts = *new std::vector<char*>;
    return texts;
}

/// The native singletons in the order of their making. The tables come first: others read them.
constexpr std::string_view singletons[] = {
    "GameDataManager",   "FishingManager", "ExchangeManager",     "NativePlayerDataManager",
    "ProfessionManager", "DBSetManager",   "FriendNativeManager", "ItemInformationManager",
    "MailNativeManager", "UIManagerC",     "ProduceManager",      "NativeQuestManager",
    "RankNativeManager", "TimeComponent",
};

}  // namespace

void NativeManager::Initial() {
    if (_instance) return;
    // Has to come before the singletons: creating one calls the library, and its twin may call
    // back through the callbacks registered here.
    Native::Initial();
    Object* holder = Object::Create("NativeManager");
    _instance = holder->Add<NativeManager>();
    // The singletons sit on this object too, so they also outlast a change of scene.
    holder->KeepOverScenes();
    for (const std::string_view name : singletons) {
        // A name without a class costs only that singleton; the loop goes on with the others.
        if (const ComponentKind* kind = FindComponentKind(name))
            holder->Add(*kind);
        else
            Log::Error("No component class : {}", name);
    }
}

void NativeManager::ClearStringBuffer() {
    // `exchange` leaves an empty list behind and frees the texts from the old one, so no text is
    // freed twice.
    for (char* text : std::exchange(_StringBufferList(), {}))
        std::free(text);
}

// Takes ownership of the text, which must come from `malloc` or a function like `strdup`, because
// it is released with `free`. The library may use the pointer until the next `ClearStringBuffer`
// and has to copy what it needs for longer.
const char* NativeManager::KeepForLibrary(char* text) {
    _StringBufferList().push_back(text);
    return text;
}

void NativeManager::Destroyed() {
    ClearStringBuffer();
    Native::End();
}

namespace Native {

void Initial() {
    // Inside this namespace both names mean the functions below; the callback type `DebugCallback`
    // of the interface is hidden here. It is registered first, so the library can report problems
    // during the steps that follow.
    RegisterDebugCallback(DebugCallback);
    NativeComponent::NativeStart();
    _loaded = true;
}

void End() {
    // Set first, so code that runs during the library's ending and asks `IsLoaded` already gets
    // false. `UnmanagePtrManager` ends last, after the library has finished.
    _loaded = false;
    NativeEnd();
    UnmanagePtrManager::End();
}

void RegisterDebugCallback(void (*callback)(const char* str, std::int32_t level)) {
    Ivra::Call.RegisterDebugCallback(callback);
}

void NativeEnd() {
    Ivra::Call.NativeEnd();
}

bool IsLoaded() {
    return _loaded;
}

void DebugCallback(const char* str, std::int32_t level) {
    // Levels other than 1 and 2, such as 0 or 3, become plain log lines.
    const auto kind = level == 1 ? Log::Level::Warning : level == 2 ? Log::Level::Error : Log::Level::Log;
    // A null text leaves just the prefix, since a `std::string` can't be built from null.
    Log::Write(kind, std::string("[NativeDebug]") + (str ? str : ""));
}

}  // namespace Native
