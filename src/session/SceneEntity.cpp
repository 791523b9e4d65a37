/*
 * Holds one scene at a time: `Load` lets go of the old one and starts a load that ends in
 * `OnLoadFinish`, where `actionLoad` tells the listeners.
 */
#include "session/SceneEntity.h"

#include "engine/core/time/Arrivals.h"
#include "session/StateManager.h"

bool SceneEntity::Load(std::optional<std::string> _sceneName, Assets::SceneMode mode) {
    if (_sceneName) sceneName = std::move(*_sceneName);
    Unload();
    // Listeners are told before `Load` returns in this case, and `isLoaded` stays false.
    if (sceneName.empty())
        actionLoad(*this);
    else
        _operation = Assets::LoadScene(sceneName, mode, {this, &SceneEntity::OnLoadFinish});
    return true;
}

void SceneEntity::OnLoadFinish(Scene* loaded) {
    _isLoaded = true;
    _scene = loaded;
    actionLoad(*this);
    if (!_scene) return;
    // A copy, so that the loop doesn't lean on the scene's own list while `ResetAll` destroys
    // things.
    const std::vector<Object*> roots(_scene->Roots().begin(), _scene->Roots().end());
    for (Object* root : roots)
        StateManager::ResetAll(*root, true);
}

void SceneEntity::Unload() {
    // Comes first, so that a load still on its way can't report to `OnLoadFinish` afterwards.
    _operation.Drop();
    if (isLoaded()) {
        _scene->Unload();
        Arrivals::Post(&Assets::FreeUnused);  // once its objects have gone
    }
    _isLoaded = false;
}

void SceneEntity::SetActiveScene() {
    if (_scene) _scene->MakeActive();
}
