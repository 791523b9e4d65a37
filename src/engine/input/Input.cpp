#include "engine/input/Input.h"

namespace Input {
void Update() {}
bool WantsToQuit() {
    return false;
}
bool KeyWentDown(std::string_view) {
    return false;
}
bool KeyIsDown(std::string_view) {
    return false;
}
bool BackWentDown() {
    return false;
}
bool IsPressed() {
    return false;
}
bool WentDown() {
    return false;
}
Vector2 PointerPosition() {
    return {};
}
std::span<const Touch> Touches() {
    return {};
}
void PlayPointer(int, Vector2, bool) {}
void PlayKey(std::string_view, bool) {}
void PlayText(std::string_view) {}
}  // namespace Input
