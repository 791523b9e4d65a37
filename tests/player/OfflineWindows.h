#pragma once

#include "engine/Frame.h"
#include "player/OfflinePlayer.h"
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
    }
};
