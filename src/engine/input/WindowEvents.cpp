#include "engine/input/WindowEvents.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include <SDL2/SDL_events.h>

#include "engine/input/Input.h"
#include "engine/render/Screen.h"

namespace {

constexpr int mouse = -1;
bool isHeld = false;      // its left button, as far as this window was told
bool isShortcut = false;  // the key that went down last: some keyboards send its letter, too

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

/// A key with a letter that English doesn't have, such as "ф", bears the name that it has on an English
/// keyboard, as shortcuts want it.
std::string KeyName(const SDL_Keysym& key) {
    const bool isOther = key.sym > 0x7f && !(key.sym & SDLK_SCANCODE_MASK);
    std::string name = isOther ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return name;
}

void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                Input::PlayPointer(mouse, FromWindow(event.motion.x, event.motion.y), isHeld);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
                isHeld = event.type == SDL_MOUSEBUTTONDOWN;
                Input::PlayPointer(mouse, FromWindow(event.button.x, event.button.y), isHeld);
            }
            break;
        case SDL_WINDOWEVENT:
            // The release goes to another window: here it is one beside everything, which clicks nothing.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST && std::exchange(isHeld, false))
                Input::PlayPointer(mouse, {-1, -1}, false);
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
            isShortcut = event.type == SDL_KEYDOWN && event.key.keysym.mod & KMOD_CTRL;
            Input::PlayKey(KeyName(event.key.keysym), event.type == SDL_KEYDOWN);
            break;
        case SDL_TEXTINPUT:
            if (!isShortcut) Input::PlayText(event.text.text);
            break;
        default:
            break;  // the picture follows the window's size by itself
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
