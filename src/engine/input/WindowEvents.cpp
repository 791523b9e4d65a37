#include "engine/input/WindowEvents.h"

#include <algorithm>
#include <cctype>

#include <SDL2/SDL_events.h>

#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Interface.h"

namespace {

constexpr int mouse = -1;

/// From shares of the window, counted from its top left.
Vector2 ToPicture(float x, float y) {
    return Vector2(x, 1 - y) * Screen::Size();
}
Vector2 FromWindow(int x, int y) {
    const Vector2 window = Screen::WindowSize();
    return ToPicture(static_cast<float>(x) / window.x, static_cast<float>(y) / window.y);
}

/// The window system numbers fingers as it likes; here the lowest free number counts.
int FingerNumber(SDL_FingerID finger, bool lifted) {
    constexpr SDL_FingerID none = -1;
    static std::vector<SDL_FingerID> fingers;
    auto place = std::find(fingers.begin(), fingers.end(), finger);
    if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), none);
    if (place == fingers.end()) place = fingers.insert(place, none);
    *place = lifted ? none : finger;
    return static_cast<int>(place - fingers.begin());
}

std::string KeyName(SDL_Keycode key) {
    std::string name = SDL_GetKeyName(key);
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return name;
}

void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                Input::PlayPointer(mouse, FromWindow(event.motion.x, event.motion.y),
                                   event.motion.state & SDL_BUTTON_LMASK);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                Input::PlayPointer(mouse, FromWindow(event.button.x, event.button.y),
                                   event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEWHEEL:
            Input::PlayWheel({event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const bool lifted = event.type == SDL_FINGERUP;
            Input::PlayPointer(FingerNumber(event.tfinger.fingerId, lifted),
                               ToPicture(event.tfinger.x, event.tfinger.y), !lifted);
            break;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            Input::PlayKey(KeyName(event.key.keysym.sym), event.type == SDL_KEYDOWN);
            break;
        case SDL_TEXTINPUT:
            Input::PlayText(event.text.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Interface::Repaint();
            break;
        default:
            break;
    }
}

}  // namespace

bool TakeWindowEvents() {
    bool closed = false;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        closed |= event.type == SDL_QUIT;
        Take(event);
    }
    return closed;
}
