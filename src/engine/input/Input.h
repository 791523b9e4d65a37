#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Pointer.h"

/// Keys and pointers. What the window system tells, and what a script plays, come the same way.
namespace Input {

/// Takes the window system's events and runs the handlers, on the layout of the last frame.
void Update();
/// The window was closed.
bool WantsToQuit();

/// Names are those of the window system: "a", "space", "left shift". Back is the escape key.
bool KeyWentDown(std::string_view name);
bool KeyIsDown(std::string_view name);
bool BackWentDown();

/// Main button or any touch.
bool IsPressed();
/// In this frame.
bool WentDown();
Vector2 PointerPosition();
struct Touch {
    int id;
    Vector2 position;
    Vector2 delta;  // in this frame
};
/// All fingers that are down.
std::span<const Touch> Touches();

/// Quick taps on one spot click nobody but whom the first of them has clicked, until the finger has paused.
/// This ends them for that one, too: it stands for something else from now on, such as the next line of a
/// list. With an object, only if that one lies in it.
void EndTaps(const Object* in = nullptr);

/// Something has come up. Unless it answers a tap, a finger that goes down on it in the next moment was on
/// its way to what lay there before, and clicks nobody.
void CameUp(Object* one);
/// That moment isn't over for what is touched there.
bool IsTooNew(const Object& touched);

// As if a person did it; they take effect in the next update. The mouse has the id -1, touches count from 0.
void PlayPointer(int id, Vector2 position, bool pressed);
void PlayWheel(Vector2 notches);
void PlayKey(std::string_view name, bool down);
void PlayText(std::string_view text);

}  // namespace Input
