/*
 * Starts the client's UI and state machine for a test and clears away afterwards what would reach
 * the next one. A test calls Begin, which chooses the village and changes the state, and then
 * Arrive, which runs frames until the village can be seen. Until drives the frames, for this and
 * for the tests' own conditions.
 */
#pragma once

#include <functional>

#include "data/LoadFileManager.h"
#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/core/Scene.h"
#include "engine/system/Settings.h"
#include "native/NCacheData.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/UISessionOver.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"

/// The client with its own scenes and the game library. `Begin` and `Arrive` lead into the village.
class VillageTest : public OfflinePlayer {
protected:
    // The states object is made before this body runs, as members are initialised first. The
    // console and the data manager are kept because the states change scenes. The log is cleared
    // last, so that tests see only what comes after the UI has loaded.
    VillageTest() {
        LoadFileManager::set_IsDownloadFinish(true);
        UISessionOver::Forget();
        NCacheData::SetInt("key", 1);  // as after a login
        for (Object* kept : {console->object, GameDataManager::_instance()->object})
            kept->KeepOverScenes();
        UIManager::Create().LoadBaseUI();
        states->Add<StateCoroutine>();
        states->Add<StateManager>();
        Until([] { return !UIManager::instance()->_IsLoading(); });
        log.clear();
    }
    // The state is left while its manager still exists, and another scene is made active before
    // the rest are unloaded. The frames at the end run before the base class is torn down.
    ~VillageTest() override {
        Assets::StopPretending();
        StateManager::ChangeState<StateEmpty>();
        Scene::Create("after").MakeActive();
        for (Scene* scene : Scene::All())
            if (scene != &Scene::Active() && scene != &Scene::Kept()) scene->Unload();
        for (const char* window : {"UILoading", "UIHint", "UIScreenBlock"})
            UIManager::CloseUI(UIManager::HashOf(window));
        states->Destroy();
        UISessionOver::Forget();
        CacheLoginData::DelNCacheData();
        NCacheData::DeleteKey("key");
        CacheLoginData::UnitType = eBigMapUnitType::None;
        CacheLoginData::VillageOwnerId = 0;
        Settings::DeleteAll();
        RunFrames();
    }

    static void RunFrame() {
        Ivra::Call.Ivra_Update(0.1f);
        Frame::Run(0.1, false);
    }
    /// False when it hasn't come true within a minute of game time.
    static bool Until(const std::function<bool()>& isTrue) {
        // 600 frames of 0.1 seconds are the minute. The condition is asked before each frame, so
        // one that holds already costs none.
        for (int frame = 0; frame < 600; ++frame) {
            if (isTrue()) return true;
            RunFrame();
        }
        return false;
    }
    bool IsLogged(const char* text) const {
        return testing::Value(log, testing::Contains(testing::HasSubstr(text)));
    }
    static bool IsCovered() { return UIManager::IsShow<UILoading>(); }
    static bool IsState(std::string_view name) { return StateManager::StateName() == name; }

    void Begin() const {
        CacheLoginData::set_village_id(static_cast<std::int32_t>(profile.village.VillageId));
        StateManager::ChangeState<StateBasicControl>();
    }
    /// Until the loading screen goes.
    void Arrive() const {
        // ASSERT leaves only this method: after a failure the calling test goes on.
        ASSERT_TRUE(Until([] { return !IsCovered(); }));
        ASSERT_TRUE(IsState("StateBasicControl"));
    }
    Ref<Object> states = Object::Create("states");
};
