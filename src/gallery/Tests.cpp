// Scenes to measure and to try things in.

#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "gallery/UIGallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Tests";

// The address is a template argument, so each scene gets a plain function without captures.
template <const char* address>
void ShowScene() {
    UIManager::CloseUI<UIGallery>();
    Assets::LoadScene(address, Assets::SceneMode::Alone, nullptr);
}
// These are named arrays because a string literal cannot be a template argument, while an array
// with static storage can.
constexpr char crops[] = "scenes/test/Crops", grid[] = "scenes/test/Grid", screen[] = "scenes/test/Screen";

const AtStart testWindows([] {
    Gallery::Add(group, "Many crops", &ShowScene<crops>);
    Gallery::Add(group, "Runners on a grid", &ShowScene<grid>);
    Gallery::Add(group, "Screen and shapes", &ShowScene<screen>);
});

}  // namespace
