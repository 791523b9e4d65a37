/*
 * Brings the player's own entity into a farm scene with data that the client already holds. Init
 * looks up the scene's row, fills CacheLoginData, creates the registry with the player in it and
 * starts ComeIn. ComeIn takes position, view and scene name from CacheLoginData and waits in turn
 * for the player's model, the windows, the scene and its heights. The loading window covers all of
 * this and closes at the end.
 */
#include "states/StateGuideFarm.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "hud/guidefarm/UIGuideFarm_T1.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

STATE(StateGuideFarm);

void StateGuideFarm::Init(StateBase*) {
    constexpr std::int32_t farm = 136, unitKey = 1, widestCells = 20;
    constexpr float largestRadius = 6;
    _instance = this;
    UIManager::OpenUI<UILoading>();
    const auto scene =
        GameDataManager::GetData<SceneList>(GameDataManager::GetVariableInteger(farm, 0), Key::Any, false);
    // On this way out nothing has been built and ComeIn never starts, which is why Del tests
    // `rootObj`.
    if (!scene) {
        Log::Warning("讀取場景資料 Error");
        return CacheLoginData::EnterOwnVillage();
    }
    // Two numbers are x and z: {12, 34} becomes (12, 0, 34). Any other count gives the origin. The
    // height stays 0 until PutOnGround.
    const auto start = ListOf<std::int32_t>(scene->AppearPoint);
    const Vector3 place = start.size() == 2 ? Vector3(start[0], 0, start[1]) : Vector3(0);
    CacheLoginData::SettingDataBeforeEnterScene(*scene, eBigMapUnitType::Village, unitKey, place);

    rootObj = Object::Create("StateGuideFarm");
    rootObj->KeepOverScenes();
    blockEntityManager = Object::Create("entities", rootObj)->Add<BlockEntityManager>();
    blockEntityManager->Init(largestRadius, widestCells);
    Inhabitants::players = blockEntityManager;
    auto* player = blockEntityManager->AddEntity<PlayerEntity>(OwnId(), "");
    // Has to come before ComeIn, which uses `mainPlayer()` at once and without a test for null.
    PlayerEntity::SetMainPlayer(player);
    Log::Info("建立基本元件 OK");
    StateCoroutine::instance()->StartRoutine(ComeIn());
}

Routine StateGuideFarm::ComeIn() {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    player->SetPosition(CacheLoginData::playerPos);
    player->SetDirection(CacheLoginData::playerDir);
    if (auto* camera = UIBasicControlCamera::instance())
        camera->SetView(CacheLoginData::cameraZoom, CacheLoginData::cameraDir);
    player->LoadFromLooks(PlayerData::Of<PlayerProfile>().looks);
    // Asks for the player anew at each check instead of keeping the pointer, as Del can destroy
    // the entity during the wait.
    co_await Until(+[] { return PlayerEntity::mainPlayer() && PlayerEntity::mainPlayer()->isLoaded(); });

    UIManager::OpenUI<UIGuideFarm_T1>();
    co_await Until(+[] { return !UIManager::instance()->_IsLoading(); });
    Log::Info("UI讀取完成 OK");

    sceneBasic.Load(CacheLoginData::sceneModelName, Assets::SceneMode::Alone);
    Log::Info("讀取場景 OK");
    const auto sceneIsOver = [this] { return !sceneBasic.isLoading(); };
    co_await Until(sceneIsOver);
    // Missing heights end the wait as well; otherwise the routine would hang here and never reach
    // the error below.
    co_await Until(+[] { return World::IsLoadHeightDataOnly() || World::IsHeightDataMissing(); });
    if (!sceneBasic.isLoaded() || World::IsHeightDataMissing()) {
        Log::Error("{} can't be entered", CacheLoginData::sceneModelName);
        CacheLoginData::EnterOwnVillage();
        co_return;
    }
    Log::Info("場景高度圖讀取完成 OK");
    Log::Info("sceneBasic isLoaded OK");
    sceneBasic.SetActiveScene();
    blockEntityManager->PutOnGround();
    co_await NextFrame();

    co_await Until(+[] { return UIGuideFarm_T1::Instance() != nullptr; });
    UIGuideFarm_T1::Instance()->SetEntity(PlayerEntity::mainPlayer());
    UIGuideFarm_T1::Instance()->InitMiniMapInfo();
    UICharShowInfo::Instance()->SetIsEnable(true);  // Greta's name, and the bubble to talk to her
    // The bar jumps to its end, and one more frame passes before the window closes over it.
    UILoading::SetProgress(1, 0);
    co_await NextFrame();
    UIManager::CloseUI<UILoading>();
}

void StateGuideFarm::Del() {
    UIManager::OpenUI<UILoading>();
    UICharShowInfo::Instance()->SetIsEnable(false);
    if (rootObj) rootObj->Destroy();  // with the player
    PlayerEntity::SetMainPlayer(nullptr);
    sceneBasic.Unload();
    // Another object of this class may have entered itself in Init by now, and that entry must
    // stay.
    if (_instance == this) _instance = nullptr;
}
