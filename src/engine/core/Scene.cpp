/*
 * Keeps the list of loaded scenes, the active one among them, and one lasting scene outside the
 * list. `Unload` marks a scene and destroys its objects at once, but the scene stays listed until
 * `RemoveUnloaded` drops it.
 */
#include "engine/core/Scene.h"

#include <algorithm>
#include <memory>

#include "engine/core/Object.h"

namespace {

struct Scenes {
    std::vector<std::unique_ptr<Scene>> loaded;
    Scene* active = nullptr;
};

Scenes& scenes = *new Scenes;

}  // namespace

Scene& Scene::Kept() {
    static Scene& kept = *new Scene("");
    return kept;
}

Scene& Scene::Active() {
    // Newest first, until one accepts: `MakeActive` refuses a scene that is unloading. With A, B
    // and an unloading C, B becomes active.
    for (auto scene = scenes.loaded.rbegin(); !scenes.active && scene != scenes.loaded.rend(); ++scene)
        (*scene)->MakeActive();
    if (!scenes.active) Create("start").MakeActive();
    return *scenes.active;
}

Scene& Scene::Create(std::string name) {
    scenes.loaded.emplace_back(new Scene(std::move(name)));
    return *scenes.loaded.back();
}

int Scene::Count() {
    return static_cast<int>(scenes.loaded.size());
}

Scene* Scene::Find(std::string_view name) {
    // The newest first: one that is loaded again still has its old self beside it.
    for (auto scene = scenes.loaded.rbegin(); scene != scenes.loaded.rend(); ++scene)
        if ((*scene)->_name == name) return scene->get();
    return nullptr;
}

std::vector<Scene*> Scene::All() {
    std::vector<Scene*> all{&Kept()};
    for (const auto& scene : scenes.loaded)
        all.push_back(scene.get());
    return all;
}

void Scene::MakeActive() {
    if (!_unloading) scenes.active = this;
}

void Scene::Unload() {
    // The kept scene loses its objects but stays alive and usable.
    if (this != &Kept()) {
        _unloading = true;
        EndLife();
        if (scenes.active == this) scenes.active = nullptr;
    }
    while (!_roots.empty())
        _roots.back()->Destroy();
}

void Scene::RemoveUnloaded() {
    // A scene with roots left must stay, because they point to it through `_scene`.
    std::erase_if(scenes.loaded,
                  [](const auto& scene) { return scene->_unloading && scene->_roots.empty(); });
}
