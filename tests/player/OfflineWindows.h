#pragma once

#include "engine/Frame.h"
#include "player/OfflinePlayer.h"
#include "session/ZORProtocol.h"
#include "ui/Shown.h"

/// The player of the offline game with the base windows, and what a person sees and does in a window.
class OfflineWindows : public OfflinePlayer {
protected:
    struct Look : ShownWindows {
        using ShownWindows::Press, ShownWindows::TextsOf;
    };
    using Texts = std::vector<std::string>;

    OfflineWindows() {
        UIManager::Create().LoadBaseUI();
        Run(150);
        log.clear();
    }
    ~OfflineWindows() override {
        UIManager::instance()->LoadBaseUI();  // hides what is still open
        UIManager::instance()->UnloadOther();
        Run();
    }

    static void Run(int frames = 12) {
        for (int i = 0; i < frames; ++i) {
            Ivra::Call.Ivra_Update(0.1f);
            Frame::Run(0.1, false);
        }
    }
    /// A message as the server would send it.
    template <class... Parts>
    static void Tell(std::int32_t number, const Parts&... parts) {
        auto bytes = ZORProtocol::Bytes(parts...);
        MessageTable::Dispatch(number, bytes.data());
    }

    /// All texts of a window; none while it is hidden.
    template <class Window>
    static Texts Seen() {
        return Look::TextsOf<Window>();
    }
    template <class Window>
    static Object& In() {
        return *UIManager::GetUI<Window>()->object;
    }
    template <class Window>
    static std::string Says(std::string_view node) {
        return In<Window>().FindDeep(node)->template Get<Text>()->GetText();
    }
    template <class Window>
    static void Press(const std::string& caption) {
        Look::Press(In<Window>(), caption);
        Run(6);  // messages don't stay long
    }
};
