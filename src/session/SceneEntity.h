#pragma once

#include <optional>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/Scene.h"
#include "engine/core/life/Signal.h"

/// A place for one scene, kept by the game state that shows it. A state that ends while its scene is still on
/// its way never sees it appear.
class SceneEntity : public Tracked {
public:
    SceneEntity() = default;
    ~SceneEntity() override { _operation.Drop(); }
    SceneEntity(const SceneEntity&) = delete;

    /// In place of the scene that it holds, or that is still on its way. Without a name the last one is
    /// loaded again; an empty name loads none. Always true.
    bool Load(std::optional<std::string> _sceneName = {}, Assets::SceneMode mode = Assets::SceneMode::Beside);
    void Unload();
    void SetActiveScene();

    bool isLoading() const { return _operation.IsRunning(); }
    /// False also after a load that has failed.
    bool isLoaded() const { return _isLoaded && _scene; }
    /// Null while there is none.
    Scene* scene() const { return _scene; }

    std::string sceneName;
    /// Told when a load is over, also when it has failed or there was nothing to load.
    Signal<SceneEntity&> actionLoad;

private:
    void OnLoadFinish(Scene* loaded);

    bool _isLoaded = false;
    Ref<Scene> _scene;
    Assets::Loading _operation;
};
