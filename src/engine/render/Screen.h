#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/math/Vector.h"

class RenderTexture;

/// The window, or an off-screen surface in its place, with the picture that is drawn into it.
namespace Screen {

struct Options {
    int width = 1280;
    int height = 720;
    bool offscreen = false;
    std::string title;
    bool keepsWindow = false;  // it never fills the screen
};

/// Throws `std::runtime_error`, for the user to read, when there is no display or nothing to draw with.
void Open(const Options& options);
/// What desktops show for the window, as the bytes of a PNG picture.
void SetIcon(std::string_view png);
/// A box with the text, for somebody without a terminal to read it in. Takes the window away, waits until it
/// was read, and leaves nothing but the program's end.
void ShowError(const std::string& title, const std::string& text);
/// Takes the window away. Textures and meshes stay good for the next one.
void Close();
/// The graphics card can be used, from the first opening to the program's end. Textures and meshes may be
/// made before; they go up when they are first drawn.
bool HasGraphics();
/// Nobody looks on: there is no window, and pictures are only written.
bool IsOffscreen();

/// Size of the window in its own pixels.
Vector2 WindowSize();
/// Size of the picture that all places refer to: 720 lines unless set, as wide as the window's shape asks.
/// A narrow window has more lines.
Vector2 Size();
void SetSize(int width, int height);
/// How many pixels of the window one of the picture takes on each side, from 1 to 2: the interface is painted
/// that much finer.
float Sharpness();
void SetFullScreen(bool full);
/// Frames a second, without vertical sync.
void SetFrameRate(int rate);
int FrameRate();
/// Whether the next picture's time has come, and waiting for it. A minimised window needs none.
bool IsPictureDue();
void WaitForPicture();
/// Keeps the screen from going dark.
void SetNeverSleeps(bool never);

/// What the next `Present` shows: the world with the interface over it.
RenderTexture& Picture();
/// All is drawn straight into the window, in its own size, and `Picture` isn't used.
bool IsDirect();
/// What follows is drawn over all of the window, whose lowest row comes first.
void BeginWindow();
/// From now on `Picture` is always used: somebody wants to write it.
void KeepPictures(bool keep);
/// Shows the finished picture, unless it is still the last one.
void Present(bool isNew = true);
/// Waits until the graphics card, or the software in its place, has drawn all that it was told to.
void Finish();
/// Writes the picture last drawn, which must have been kept. False when the file can't be written.
bool WritePicture(const std::string& file);

}  // namespace Screen
