#pragma once

#include <cstdint>

#include "engine/core/Component.h"

/// Ties the life of the game library to the client's: starts the bridge, makes the native singletons, frees
/// texts that were made for the library, and ends it all.
class NativeManager : public Component {
public:
    /// Runs once, when the objects of the first scene have been created. A second call changes nothing.
    static void Initial();

    UpdateStage Stage() const override { return UpdateStage::Last; }

    static void ClearStringBuffer();
    /// Frees it at the manager's next frame step.
    static const char* KeepForLibrary(char* text);

protected:
    void Update() override { ClearStringBuffer(); }
    void Destroyed() override;
};

/// The start and the end of the library's side of the bridge.
namespace Native {
void Initial();
void End();
/// From the registered callbacks until the beginning of the end.
bool IsLoaded();
/// The library's debug lines: level 1 is a warning, 2 an error.
void DebugCallback(const char* str, std::int32_t level);
void RegisterDebugCallback(void (*callback)(const char* str, std::int32_t level));
/// Ends the library. `End` does it at the right moment.
void NativeEnd();
}  // namespace Native
