/*
 * Registers two gallery entries, each opening a building window for a fixed building; the one for
 * levels also takes a 64-bit value, which is zero here.
 */
#include "build/window/UIBuildCombine.h"
#include "build/window/UIBuildLevel.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Buildings";
constexpr std::int32_t cottage = 40000207, roseArch = 40000214;
constexpr std::uint64_t nobodys = 0;

const AtStart buildingWindows([] {
    Gallery::Add(group, "Levels of a building", [] { UIManager::OpenUI<UIBuildLevel>(cottage, nobodys); });
    Gallery::Add(group, "Made of others", [] { UIManager::OpenUI<UIBuildCombine>(roseArch); });
});

}  // namespace
