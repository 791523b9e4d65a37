/*
 * Holds the one component that gets typed input, and starts and stops the system's text input
 * along with it.
 */
#include "engine/input/Typing.h"

#include <SDL2/SDL_keyboard.h>

#include "engine/core/Component.h"
#include "engine/render/Screen.h"

namespace Typing {
namespace {
Ref<Component>& Current() {
    static Ref<Component> current;
    return current;
}
}  // namespace

void Begin(Component& taker) {
    if (Current() == &taker) return;
    End();
    Current() = &taker;
    SDL_StartTextInput();  // shows the keyboard where the device has none of its own
}

void End() {
    Component* ended = Taker();
    // Cleared before `TypingEnded` runs, so that a handler which calls `End` again isn't told
    // twice.
    Current() = nullptr;
    SDL_StopTextInput();
    if (ended) dynamic_cast<TakesTyping&>(*ended).TypingEnded();
}

Component* Taker() {
    return Current();
}

void ShowAt(const Rect& caret) {
    const Vector2 scale = Screen::WindowSize() / Screen::Size();
    // SDL counts from the top: in a picture 1000 high, a caret at 100 with height 40 begins at
    // 860.
    const SDL_Rect area{static_cast<int>(caret.x * scale.x),
                        static_cast<int>((Screen::Size().y - caret.y - caret.height) * scale.y),
                        static_cast<int>(caret.width * scale.x), static_cast<int>(caret.height * scale.y)};
    SDL_SetTextInputRect(&area);
}

}  // namespace Typing
