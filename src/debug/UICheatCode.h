#pragma once

#include "native/NativeComponent.h"

/// The console: a typed line goes to the game library's commands.
class UICheatCode : public NativeComponent {
public:
    std::string GetNativeComponentName() const override { return "CheatCode"; }

    void Do(const std::string& line);
};
