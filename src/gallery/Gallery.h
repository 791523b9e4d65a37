#pragma once

#include <string_view>

#include "engine/core/life/Callback.h"

class Object;

/// Shows windows and widgets with sample content, for those who make them: `./play --gallery`. Whoever makes
/// one adds it in a source file of this folder:
///
///     const AtStart guildWindows([] {
///         Gallery::Add("Guild", "Found a guild", [] { UIManager::OpenUI<UIGuild_Create>(); });
///     });
///
/// Scripts show one with `gallery Found a guild`; `gallery` alone prints all names.
namespace Gallery {

void Add(std::string_view group, std::string_view name, void (*show)());
/// Shows a window that films models, once the stage for them is there.
void ShowWithModels(Callback<void()> show);

/// An empty place beside the list, for what is no window.
Object* Stage();
/// Puts what a file describes there.
void ShowFile(std::string_view address);

/// Loads the tables and the base windows and opens the list.
void Start();

}  // namespace Gallery
