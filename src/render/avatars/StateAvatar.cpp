/*
 * Swaps the loading window for the avatar window when the state begins, whichever state came
 * before it.
 */
#include "render/avatars/UIAvatarSet.h"
#include "session/StateManager.h"
#include "session/launch/UILoading.h"
#include "ui/UIManager.h"

/// A new player makes a character.
class StateAvatar : public StateBase {
public:
    void Init(StateBase*) override {
        UIManager::CloseUI<UILoading>();
        UIManager::OpenUI<UIAvatarSet>();
    }
};

STATE(StateAvatar);
