/*
 * Shows two characters in a scene of their own and lets the player pick one to shape. Init asks
 * for the windows and the scene, then leaves the rest to the routine Prepare, which waits for each
 * in turn, finds the characters and closes the loading screen last. From then on two events drive
 * the state: a selection hides the other character and opens UIAvatarSet, and the closing of that
 * window brings both back unless a character is being created. The choice itself is not stored: a
 * hidden character is the sign that one has been made.
 */
#include <algorithm>
#include <array>

#include "avatar/UIAvatar.h"
#include "avatar/UIAvatarSet.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "events/PlayerEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "hud/settings/UISetting.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "render/GraphicsPreference.h"
#include "session/SceneEntity.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

/// A new player makes a character: taps one of two, and shapes and dresses it.
class StateAvatar : public StateBase {
public:
    void Init(StateBase*) override;
    void Del() override;

private:
    Routine Prepare();
    void FindPlayers();
    void Reload();
    void ShowOnly(const PlayerEntity* chosen);
    void SelectPlayer(const RequestSelectPlayer& request);
    void HandleAvatarSetClosed(const OnAvatarSetClosed& closed);

    Ref<Object> rootObj;
    std::array<Ref<PlayerEntity>, 2> player;  // by sex: man, woman
    // FindPlayers reads these once; Reload turns the characters back to them.
    std::array<float, 2> dir{};               // as they stand in the scene
    Ref<Object> cameraDummy;
    SceneEntity sceneEntity;
    std::vector<Ref<SpriteRenderer>> spriteRenderers;  // what stands around the two
};

STATE(StateAvatar);

void StateAvatar::Init(StateBase*) {
    CacheLoginData::DelNCacheData();  // a village of before isn't there any more to begin anew
    PlayerEntity::SetShowHUD(false);
    rootObj = Object::Create("StateAvatar");
    rootObj->KeepOverScenes();
    ZOREvent::Register<RequestSelectPlayer>(this, &StateAvatar::SelectPlayer);
    ZOREvent::Register<OnAvatarSetClosed>(this, &StateAvatar::HandleAvatarSetClosed);
    UIManager::OpenUI<UIAvatar>();
    // This only begins the loading; Prepare polls for its end before it touches the scene.
    sceneEntity.Load("AvatarSet/AvatarSet", Assets::SceneMode::Beside);
    if (StateCoroutine* host = StateCoroutine::instance()) host->StartRoutine(Prepare());
}

// The order matters: FindPlayers reads the roots of the loaded scene, and Reload needs the
// characters that it found.
Routine StateAvatar::Prepare() {
    const auto windowsAreThere = [] { return !UIManager::instance()->_IsLoading(); };
    co_await Until(windowsAreThere);
    Log::Info("UI讀取完成 OK");
    const auto sceneIsThere = [this] { return sceneEntity.isLoaded(); };
    co_await Until(sceneIsThere);
    Log::Info("sceneEntity OK");
    GraphicsPreference::AdjustSkinnedBones(false);
    FindPlayers();
    Reload();
    // Both characters must be in the scene, since an empty entry doesn't count as loaded and the
    // wait has no time limit.
    const auto charactersAreThere = [this] {
        return std::ranges::all_of(player, [](const auto& one) { return one && one->isLoaded(); });
    };
    co_await Until(charactersAreThere);
    // Reload has already locked the camera to this spot with 0.3; now it is done again with 0,
    // before the loading screen goes.
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (camera && cameraDummy)
        camera->LockToGlobal(cameraDummy->transform.Position(), cameraDummy->transform.Rotation(), 0);
    const auto allIsThere = [] { return !LoadFileManager::IsLoading(); };
    co_await Until(allIsThere);
    UILoading::SetProgress(1, 0);
    UIManager::CloseUI<UILoading>();
}

// Fills `player`, `dir`, `cameraDummy` and `spriteRenderers` by name from below the root
// "PlayerSet". Without that root it logs an error and leaves them as they were.
void StateAvatar::FindPlayers() {
    const auto tops = sceneEntity.scene()->Roots();
    const auto isSet = [](const Object* top) { return top->Name() == "PlayerSet"; };
    const auto set = std::ranges::find_if(tops, isSet);
    if (set == tops.end()) return Log::Error("{} has no PlayerSet", sceneEntity.sceneName);
    for (std::size_t i = 0; i < player.size(); ++i) {
        const Object* place = (*set)->Find(i == 0 ? "PlayerMale" : "PlayerFemale");
        player[i] = place ? place->Get<PlayerEntity>() : nullptr;
        if (player[i]) dir[i] = Rotation::ToEuler(place->transform.Rotation()).y;
    }
    cameraDummy = (*set)->Find("CameraDummy");
    for (SpriteRenderer* sprite : (*set)->GetAllBelow<SpriteRenderer>(true))
        spriteRenderers.emplace_back(sprite);
    if (player[0] && player[1]) Log::Info("等待玩家資料 OK");
}

/// Both stand there as new players look, to be chosen from.
void StateAvatar::Reload() {
    for (std::size_t i = 0; i < player.size(); ++i) {
        if (!player[i]) continue;
        // Genders count from 1: index 0, PlayerMale, loads gender 1, and index 1, PlayerFemale,
        // gender 2.
        player[i]->LoadFromGender(static_cast<std::uint32_t>(i + 1));
        player[i]->SetDirection(dir[i]);
    }
    // This also makes selecting possible again, as SelectPlayer refuses while either is hidden.
    ShowOnly(nullptr);
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (camera && cameraDummy)
        camera->LockToGlobal(cameraDummy->transform.Position(), cameraDummy->transform.Rotation(), 0.3f);
}

/// Null for both, with what stands around them.
void StateAvatar::ShowOnly(const PlayerEntity* chosen) {
    // If `chosen` is player[1], player[0] is hidden and player[1] stays; if it is null, `!chosen`
    // holds for both.
    for (const auto& one : player)
        if (one) one->SetShow(!chosen || one == chosen);
    for (const auto& sprite : spriteRenderers)
        if (sprite) sprite->SetOn(!chosen);
}

// The request must carry a character. Everything that can fail is checked before the window opens,
// so a refused tap leaves both characters on view.
void StateAvatar::SelectPlayer(const RequestSelectPlayer& request) {
    const auto isHidden = [](const auto& one) { return one && !one->show(); };
    const bool isChosen = std::ranges::any_of(player, isHidden);  // its window may still be on its way
    if (!request.Character->isLoaded() || isChosen || UIManager::IsShow<UIAvatarSet>()) return;
    constexpr std::int32_t forNewPlayers = 1, greeting = 107;
    // One row lists the keys of the clothes on offer. Keys without a row in AvatarList are
    // skipped: of three keys with one unknown, two clothes reach the window.
    const auto given = GameDataManager::GetData<AvatarGive>(forNewPlayers, Key::Row);
    const auto keys = given ? given->CreatGive.GetArray<std::int32_t>() : std::nullopt;
    if (!keys) return;
    std::vector<UIAvatarSet::Cloth> clothes;
    for (const std::int32_t key : *keys)
        if (const auto row = GameDataManager::GetData<AvatarList>(key, Key::Any)) clothes.push_back({*row});
    UIManager::OpenUI<UIAvatarSet>(request.Character, clothes, greeting);
    ShowOnly(request.Character);
}

void StateAvatar::HandleAvatarSetClosed(const OnAvatarSetClosed& closed) {
    // While a character is being created the chosen one stays alone on view. Once the root object
    // is gone there is nothing to bring back.
    if (rootObj && !closed.IsCreating) Reload();
}

void StateAvatar::Del() {
    PlayerEntity::SetMainPlayer(nullptr);
    // The loading screen opens before the scene is unloaded, so that the player doesn't see it
    // vanish.
    UIManager::OpenUI<UILoading>();
    if (rootObj) rootObj->Destroy();
    sceneEntity.Unload();
    UISetting::ResetSetting("show_hud");
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->Unlock(0);
}
