#include "engine/render/Screen.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <thread>

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include "engine/render/Png.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Driver.h"

namespace Screen {
namespace {

using Time = std::chrono::steady_clock;

SDL_Window* window = nullptr;
bool hasGraphics = false;
bool keepsWindow = false;
int width = 1280, height = 720;  // of the picture
int lines = 720;                 // its height in a window that is wide enough
float windowShape = 1280.0f / 720;
float sharpness = 1;
std::shared_ptr<RenderTexture> picture;
bool keepsPictures = false;
int rate = 30;
Time::time_point nextPicture;

bool OpenWindow(const Options& options) {
    // What desktops call it beside its window: in the list of sounds, in the bar of tasks.
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());
    if (options.offscreen) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    } else {
        setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), false);
        setenv("SDL_VIDEO_WAYLAND_WMCLASS", options.title.c_str(), false);
    }
    // What is being composed is shown by the input method itself, at the caret.
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
    // The click that brings the window to the front counts, as with other programs.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // A closed terminal ends the game like any other wish to end it, with all saved.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    if (IsOffscreen() &&
        !options.offscreen) {  // taken when nothing else was found: nobody would see the game
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_SetError("no display was found");
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the world has its own surfaces
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              options.width, options.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window) return false;  // other calls would put their own error in place of the reason
    SDL_SetWindowMinimumSize(window, 320, 240);
    SDL_StopTextInput();  // it begins switched on, and input methods would answer every key
    return SDL_GL_CreateContext(window);
}

/// The picture keeps its lines. In a narrow window it has more of them: the game's windows need the width.
void TakeShape(float shape) {
    constexpr float narrowest = 4.0f / 3;
    const float tall = static_cast<float>(lines) * std::max(1.0f, narrowest / shape);
    height = static_cast<int>(std::lround(tall));
    width = static_cast<int>(std::lround(tall * shape));
}

void FollowWindow() {
    const Vector2 size = WindowSize();
    if (size.x < 1 || size.y < 1) return;
    if (size.x / size.y != windowShape) TakeShape(windowShape = size.x / size.y);
    // The picture's sides are whole numbers, so the two shares differ a little: the larger one leaves no gap.
    const Vector2 pixels = size / Size();
    if (!IsOffscreen()) sharpness = std::clamp(std::max(pixels.x, pixels.y), 1.0f, 2.0f);
}

bool IsHidden() {
    return window && SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

}  // namespace

void Open(const Options& options) {
    keepsWindow = options.keepsWindow;
    if (hasGraphics) {
        SDL_SetWindowSize(window, options.width, options.height);
        SDL_SetWindowTitle(window, options.title.c_str());
        SDL_ShowWindow(window);
    } else {
        KeepDriverLoaded();
        KeepDriversMemory();
        if (!OpenWindow(options))
            throw std::runtime_error(std::string("the game can't be shown: ") + SDL_GetError());
        SDL_GL_SetSwapInterval(0);
        hasGraphics = true;
        std::atexit([] { hasGraphics = false; });  // what is freed later must not call the driver
    }
    windowShape = 0;
    lines = 720;
    FollowWindow();
}

void SetIcon(std::string_view png) {
    auto icon = ReadPng(png);
    if (!icon || !window) return;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon->bytes.data(), icon->width, icon->height,
                                                              32, icon->width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

void ShowError(const std::string& title, const std::string& text) {
    Close();
    for (const int end : {SIGTERM, SIGINT})
        std::signal(end, SIG_DFL);  // while there was a window, they asked the frames to end
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

void Close() {
    if (window) SDL_HideWindow(window);
}

bool HasGraphics() {
    return hasGraphics;
}

bool IsOffscreen() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) == "offscreen";
}

Vector2 WindowSize() {
    if (!window) return {width, height};
    int x = 0, y = 0;
    SDL_GL_GetDrawableSize(window, &x, &y);
    return {x, y};
}

Vector2 Size() {
    return {width, height};
}

void SetSize(int newWidth, int newHeight) {
    if (newWidth < 1 || newHeight < 1) return;
    lines = newHeight;
    TakeShape(static_cast<float>(newWidth) / static_cast<float>(newHeight));
}

float Sharpness() {
    return sharpness;
}

void SetFullScreen(bool full) {
    // Off-screen there is no screen to fill: the size stays as it was asked for.
    if (!window || IsOffscreen() || keepsWindow) return;
    SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void SetFrameRate(int newRate) {
    if (newRate > 0) rate = newRate;
}
int FrameRate() {
    return rate;
}
bool IsPictureDue() {
    return Time::now() >= nextPicture && !IsHidden();
}
void WaitForPicture() {
    if (IsHidden()) nextPicture = Time::now() + std::chrono::milliseconds(1000 / rate);
    std::this_thread::sleep_until(nextPicture);
}

void SetNeverSleeps(bool never) {
    never ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

RenderTexture& Picture() {
    if (!picture || picture->Width() != width || picture->Height() != height)
        picture = RenderTexture::Make(width, height, false);
    return *picture;
}

bool IsDirect() {
    return !keepsPictures;
}
void BeginWindow() {
    const Vector2 size = WindowSize();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
}
void KeepPictures(bool keep) {
    keepsPictures = keep;
}

static void CopyIntoWindow(const RenderTexture& shown) {
    const Vector2 size = WindowSize();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, shown.Surface());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, shown.Width(), shown.Height(), 0, static_cast<int>(size.y),
                      static_cast<int>(size.x), 0, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

void Present(bool isNew) {
    if (!hasGraphics) return;
    if (isNew && !IsDirect()) CopyIntoWindow(Picture());
    if (isNew) SDL_GL_SwapWindow(window);
    FollowWindow();
    const auto length = std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1.0 / rate));
    nextPicture = std::max(nextPicture + length, Time::now() - length);  // it catches up with one at most
}

void Finish() {
    if (hasGraphics) glFinish();
}

bool WritePicture(const std::string& file) {
    if (!hasGraphics || !picture) return false;
    auto pixels = picture->ReadPixels();
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = 255;  // the window shows no alpha
    return WritePng(file, picture->Width(), picture->Height(), pixels);
}

}  // namespace Screen
