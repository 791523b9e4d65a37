/*
 * Finds atlases by name and gathers the listeners of a missing one, so that one load or one
 * question serves them all. `Ask` files a listener and, for a name not yet waited for, turns to
 * the source or to `Assets`. `Arrived` ends the wait and calls the listeners, which then use
 * `Find`.
 */
#include "engine/ui/graphics/Atlases.h"

#include <unordered_map>

#include "engine/assets/Assets.h"
#include "engine/core/life/Signal.h"

namespace Atlases {
namespace {

Callback<void(std::string)> source;
const Tracked loader;  // owns the loads that nobody else does
std::unordered_map<std::string, std::weak_ptr<const Atlas>> loaded;
std::unordered_map<std::string, Signal<>> waiting;

}  // namespace

void SetSource(Callback<void(std::string name)> newSource) {
    source = std::move(newSource);
}

std::shared_ptr<const Atlas> Find(const std::string& name) {
    if (name == "ui") {
        static const auto own = Assets::LoadNow<Atlas>("ui");
        return own;
    }
    const auto found = loaded.find(name);
    return found == loaded.end() ? nullptr : found->second.lock();
}

void Ask(const std::string& name, Callback<void()> arrived) {
    const auto [place, isNew] = waiting.try_emplace(name);
    place->second.Add(std::move(arrived));
    if (!isNew) return;
    if (source) return source(name);
    Assets::Load<Atlas>(name,
                        {&loader, [name](std::shared_ptr<const Atlas> atlas) { Arrived(name, atlas); }});
}

void Arrived(const std::string& name, std::shared_ptr<const Atlas> atlas) {
    // Only a weak reference stays here, so a listener that wants the atlas must keep what `Find`
    // gives.
    if (atlas) loaded[name] = atlas;
    // Taken out first: a listener may ask again.
    if (const auto asked = waiting.extract(name)) asked.mapped()();
}

}  // namespace Atlases
