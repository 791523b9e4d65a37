#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "data/OwnTables.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"

/// The base windows with the game's own tables, and what a person sees of them.
class ShownWindows : public OwnTables, public Tracked {
protected:
    ShownWindows() {
        UIManager::Create().LoadBaseUI();
        Run(150);
        log.clear();
    }
    ~ShownWindows() override {
        UIManager::instance()->LoadBaseUI();  // hides what is still open
        UIManager::instance()->UnloadOther();
        Run(3);
    }

    static void Run(int frames = 12) {
        for (int i = 0; i < frames; ++i)
            Frame::Run(0.1, false);
    }

    using Texts = std::vector<std::string>;
    static Texts TextsOf(const Object& node) {
        Texts texts;
        for (const Text* text : node.GetAllBelow<Text>())
            if (!text->GetText().empty()) texts.push_back(text->GetText());
        return texts;
    }
    /// Those of a window; none while it is hidden.
    template <class T>
    static Texts TextsOf() {
        return UIManager::IsShow<T>() ? TextsOf(*UIManager::GetUI<T>()->object) : Texts();
    }
    /// Presses the button that says so.
    static void Press(const Object& node, const std::string& caption) {
        for (Button* button : node.GetAllBelow<Button>())
            if (const Texts texts = TextsOf(*button->object); !texts.empty() && texts[0] == caption)
                return button->IsUsable() ? button->click() : void();
        throw std::runtime_error("no button says " + caption);
    }

    Callback<void()> Note(std::string text) {
        return {this, [this, text] { told.push_back(text); }};
    }
    Texts told;
};
