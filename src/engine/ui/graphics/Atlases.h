#pragma once

#include <memory>
#include <string>

#include "engine/core/life/Callback.h"
#include "engine/render/Texture.h"

/// The atlases that images name. One that isn't loaded is asked of a source, once for all that wait for it.
namespace Atlases {

/// Gets the name of the wanted atlas and answers with `Arrived` in a later frame, also when it has none.
/// Without a source atlases are loaded by their address.
void SetSource(Callback<void(std::string name)> source);
/// Answers the source's question; null when there is no such atlas.
void Arrived(const std::string& name, std::shared_ptr<const Atlas> atlas);

/// Null when it isn't loaded. An atlas stays for as long as somebody keeps it; the engine's own, "ui",
/// always.
std::shared_ptr<const Atlas> Find(const std::string& name);
/// Tells `arrived` once the source has answered; then `Find` has it or there is none.
void Ask(const std::string& name, Callback<void()> arrived);

}  // namespace Atlases
