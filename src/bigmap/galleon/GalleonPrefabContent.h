#pragma once

#include <string>

#include "engine/core/Binder.h"

class Animator;

/// Where the galleon lies in the village. It is loaded when it has to be seen, comes in, lies there and sails
/// as the order's state says. In other villages nothing is shown.
class GalleonPrefabContent : public Component {
public:
    /// The names are those of the model's states.
    enum class GalleonPrefabState {
        Null,
        SW_switch01_idle,  // no ship
        SW_switch02_on,    // it comes
        SW_switch03_idle,  // it lies there
        SW_switch02_off    // it sails
    };

    /// Shows the order's state; `withAnim`: one sees it come or sail.
    void checkStep(bool withAnim);

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    void OnCreateGalleonDataEvent(bool isTutorialCheck);
    void GalleonData_onChangeStateEvent() { checkStep(true); }
    void setStateAndPlayAnim(GalleonPrefabState state);
    void HandleLoaded(Object* ship);
    void playAnim(const std::string& animName);
    bool IsBusy() const { return _isLoadingPrefab || _cantControlPrefab || _isPlayingNotLoopAnim; }

    std::string _prefabPath = "Building/Features/FBldg_009_A1";
    Ref<Animator> _prefabAnim;
    GalleonPrefabState _viewState = GalleonPrefabState::Null;
    bool _registedGalleonDataEvent = false;
    bool _isLoadingPrefab = false;
    bool _cantControlPrefab = false;
    bool _isPlayingNotLoopAnim = false;
};
