#include "avatar/UIAvatarSet.h"
#include "hud/settings/UISetting.h"
#include "player/CacheLoginData.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"

/// A new player makes a character.
class StateAvatar : public StateBase {
public:
    void Init(StateBase*) override {
        CacheLoginData::DelNCacheData();  // a village of before isn't there any more to begin anew
        UIManager::OpenUI<UIAvatarSet>();
        if (StateCoroutine* host = StateCoroutine::instance()) host->StartRoutine(Appear());
    }
    void Del() override {
        UISetting::ResetSetting("show_hud");
        UIManager::OpenUI<UILoading>();
    }

private:
    static Routine Appear() {
        const auto windowsAreThere = [] { return !UIManager::instance()->_IsLoading(); };
        co_await Until(windowsAreThere);
        UIManager::CloseUI<UILoading>();
    }
};

STATE(StateAvatar);
