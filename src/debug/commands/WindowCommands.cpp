// `open UIAvatarSet` opens a window that needs no arguments, from wherever the player is. `crowded` prints
// each text on the screen that has too little room.

#include <iostream>

#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/render/Screen.h"
#include "engine/script/Script.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"

/// What is wrong with how a text is shown; empty when it is fine.
static std::string Crowded(Text& text) {
    const TextLayout& layout = text.Layout();
    if (layout.lines == 0) return {};
    std::string wrong;
    if (layout.cut) wrong += " cut";
    const float letters = layout.size.y / LineHeight(static_cast<float>(layout.lines));
    if (letters < 15.5f) wrong += " letters of " + std::to_string(static_cast<int>(letters + 0.5f));
    const Vector2 room = text.object->Rect()->Size();
    if (layout.size.x > room.x + 2 || layout.size.y > room.y + letters * 0.4f) wrong += " out of its box";
    const Rect area = text.object->Rect()->ScreenRect();
    if (area.x < -1 || area.x + area.width > Screen::Size().x + 1) wrong += " out of the picture";
    return wrong;
}

static void PrintCrowded(const std::string&) {
    for (Text* text : Interface::Root()->GetAllBelow<Text>()) {
        if (!text->IsActive() || text->GetText().empty() || !text->object->Rect()) continue;
        if (const std::string wrong = Crowded(*text); !wrong.empty())
            std::cout << "crowded:" << wrong << ": " << text->object->Path() << ": " << text->GetText()
                      << std::endl;
    }
}

static const AtStart windowCommands([] {
    Script::AddCommand("open", [](const std::string& window) { UIManager::OpenUI(window); });
    Script::AddCommand("crowded", &PrintCrowded);
});
