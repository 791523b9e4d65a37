// `open UIAvatarSet` opens a window that needs no arguments, from wherever the player is.

#include "engine/script/Script.h"
#include "ui/UIManager.h"

[[maybe_unused]] static const bool registered =
    (Script::AddCommand("open", [](const std::string& window) { UIManager::OpenUI(window); }), true);
