#pragma once

#include "engine/Frame.h"
#include "player/OfflinePlayer.h"
#include "session/ZORProtocol.h"
#include "ui/Shown.h"

/// The offline game's player before the windows of shops.
class ShopTest : public OfflinePlayer {
protected:
    using Texts = std::vector<std::string>;

    ShopTest() {
        UIManager::Create().LoadBaseUI();
        Run(150);
        log.clear();
    }
    ~ShopTest() override {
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

    struct Look : ShownWindows {
        using ShownWindows::Press, ShownWindows::TextsOf;
    };
    template <class T>
    static Texts Seen() {
        return Look::TextsOf<T>();
    }
    template <class T>
    static void Press(const std::string& caption) {
        Look::Press(*UIManager::GetUI<T>()->object, caption);
        Run(6);  // messages don't stay long
    }
};
