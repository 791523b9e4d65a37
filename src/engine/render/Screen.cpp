#include "engine/render/Screen.h"

namespace Screen {
bool Open(const Options&) {
    return true;
}
void Close() {}
Vector2 WindowSize() {
    return {1280, 720};
}
Vector2 Size() {
    return {1280, 720};
}
void SetSize(int, int) {}
void SetFullScreen(bool) {}
void SetFrameRate(int) {}
int FrameRate() {
    return 30;
}
void SetNeverSleeps(bool) {}
void Present() {}
bool WritePicture(const std::string&) {
    return false;
}
}  // namespace Screen
