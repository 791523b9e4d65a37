#pragma once

#include <cstdint>
#include <string>

#include "native/NativeComponent.h"

class Button;
class TextField;

/// The console: developers type a line, and whoever has a command of its first word carries it out: the
/// client
/// (`Script::AddCommand`), the game library (`ivra/debug/Commands.h`), or both.
class UICheatCode : public NativeComponent {
public:
    /// The one that was started last; null without one.
    static UICheatCode* Instance() { return _instance; }
    std::string GetNativeComponentName() const override { return "CheatCode"; }

    /// A client's command that fails is logged, and then the library doesn't hear of the line.
    void Do(const std::string& line);
    /// The client's commands alone. Always 0.
    static std::int32_t DoCS(const std::string& line);
    /// The library's alone.
    void DoNative(const std::string& line);

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    static inline Ref<UICheatCode> _instance;

    Ref<TextField> _input;
    Ref<Button> _btnSend;
};
