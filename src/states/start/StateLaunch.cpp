/*
 * Drops the old connection and the data that came with it, then starts a routine that loads the
 * base windows, applies the settings, links the red points and opens the launch window. That
 * window comes late because it connects by itself. If the connection ends the state early, Del
 * makes up for the steps that may be outstanding.
 */
#include "account/overlay/UIHintLoading.h"
#include "engine/core/Log.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "hud/settings/UISetting.h"
#include "player/CacheLoginData.h"
#include "player/caravans/PlayerCaravans.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "session/UISessionOver.h"
#include "states/UILoading.h"
#include "states/start/UILaunch.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointManager.h"
#include "ui/look/IconManager.h"
#include "world/labels/UICharShowInfo.h"

/// Loads the windows that the game always needs, then the launch window, which connects.
class StateLaunch : public StateBase {
public:
    void Init(StateBase*) override {
        SysPluginNet::Sys_CloseConnect();
        TutorialManager2::resetTeach();
        UISessionOver::Forget();
        CacheLoginData::DelNCacheData();
        ZOREvent::Raise(OnLaunch{});
        // The routine is static and touches no member, so it doesn't depend on this state being
        // alive.
        StateCoroutine::instance()->StartRoutine(Launch());
    }

    void Del() override {
        // A quick connection ends the state before its routine is through.
        IconManager::Create();
        RemoveOverlay();
        UIManager::OpenUI<UILoading>();
        UICharShowInfo::Instance()->Init();
    }

private:
    static Routine Launch() {
        const auto windowsAreThere = [] { return !UIManager::instance()->_IsLoading(); };

        Log::Info("讀UI");
        UIManager::Create().LoadBaseUI();
        // The settings and the red points below come only once no window is loading any more.
        co_await Until(windowsAreThere);

        Log::Info("設定");
        UISetting::ResetAllSetting(false);
        UIManager::OpenUI<UILoading>();

        Log::Info("表格讀取完後進行小紅點的預設連結");
        // Every launch passes through here, so the links are reset before they are made anew.
        RedPointManager::Instance()->Reset();
        RedPointManager::Instance()->InitRedPointLink();
        PlayerCaravans::AddSystemEvent();

        Log::Info("允許連線");
        // UILaunch connects in its own Init, so all that a connected player needs from this
        // routine has to stand above this line.
        UIManager::OpenUI<UILaunch>();
        co_await Until(windowsAreThere);

        Log::Info("IconManager.Instance.Create");
        IconManager::Create();
        RemoveOverlay();
    }

    static void RemoveOverlay() {
        UIHintLoading* overlay = UIHintLoading::Instance();
        // Launch and Del both come here, in either order, so a missing overlay is a normal case.
        if (!overlay) return;
        Log::Info("Remove UIHintLoading");
        overlay->object->Destroy();
    }
};

STATE(StateLaunch);
