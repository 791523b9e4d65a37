/*
 * Shows nine map areas around a fixed camera spot, with `UITrade_T2` on top. Init opens the
 * loading window, creates the root object, moves the camera and starts ComeIn. ComeIn loads the
 * scene, has CreateAreas fill the grid, waits for the areas one after the other and closes the
 * loading window last. CreateAreas reads the pivot position that Init has set, so the camera must
 * be placed first.
 */
#include "states/StateBigMapTeach.h"

#include "bigmap/camera/ZoomSettings.h"
#include "bigmap/lesson/UITrade_T2.h"
#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "player/CacheLoginData.h"
#include "protocol/BigMapGrid.h"
#include "render/GraphicsPreference.h"
#include "render/environment/CloudPool.h"
#include "session/StateCoroutine.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/ObjectEntity.h"

STATE(StateBigMapTeach);

void StateBigMapTeach::Init(StateBase*) {
    constexpr float farthest = 250;
    constexpr Vector3 place{182, 0, 203};
    UIManager::OpenUI<UILoading>();
    GraphicsPreference::SetActive(GraphicModule::POST_PROCESS, false);
    rootObj = Object::Create("StateBigMapTeach");
    rootObj->KeepOverScenes();
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) {
        camera->Unlock(0);
        camera->PushAniState("BigMapZoom");
        UIBasicControlCamera::zoomMin = 0;
        UIBasicControlCamera::zoomMax = 1;
        camera->Pivot()->transform.SetLocalPosition(place);
        camera->Pivot()->transform.SetLocalRotation(Quaternion(1, 0, 0, 0));
        cameraFarOrig = std::exchange(UIBasicControlCamera::main()->far, farthest);
    }
    if (StateCoroutine* host = StateCoroutine::instance()) host->StartRoutine(ComeIn());
}

Routine StateBigMapTeach::ComeIn() {
    constexpr float zoom = 0.3f;  // home and market are both in sight, on a narrow screen, too
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->SetZoom(zoom);
    sceneWorldMap.Load("BigMap/BigMap", Assets::SceneMode::Alone);
    const auto mapIsOver = [this] { return !sceneWorldMap.isLoading(); };
    // Ends after a failed load, too; only `isLoaded` below tells the two outcomes apart.
    co_await Until(mapIsOver);
    if (!sceneWorldMap.isLoaded()) {
        Log::Error("the map's scene is missing");
        co_return CacheLoginData::EnterOwnVillage();
    }
    Log::Info("sceneWorldMap isLoaded OK");
    sceneWorldMap.SetActiveScene();

    CreateAreas();
    for (const auto& area : areas) {
        const auto isOver = [&area] { return area->isLoaded(); };
        co_await Until(isOver);
        if (!area->entityObj) continue;
        area->entityObj->transform.SetLocalPosition(Vector3(0));
        if (Object* fog = ObjectEntity::FindBone(area->entityObj, "Foggy")) fog->SetActive(false);
    }

    UIManager::OpenUI<UITrade_T2>();
    co_await Until(&UIManager::IsShow<UITrade_T2>);
    Log::Info("UITrade_T2 isLoaded OK");
    if (CloudPool* clouds = CloudPool::cloudPoolInstance()) clouds->object->SetActive(true);
    BigMapShowSetting::UpdateAll(0, -1);
    UIManager::CloseUI<UILoading>();
}

/// Those around the camera.
void StateBigMapTeach::CreateAreas() {
    constexpr std::int32_t side = BigMapGrid::areaWidth, width = BigMapGrid::width;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // Without a camera both coordinates are 0. Integer division then makes `corner` 0 as well, the
    // columns stand at -side, 0 and side, and the first takes its key from width - side.
    const Vector3 seen = camera ? camera->Pivot()->transform.LocalPosition() : Vector3(0);
    const auto corner = [](float at) { return (static_cast<std::int32_t>(at) - side / 2) / side * side; };
    // Only the key is wrapped. SetPosition gets the plain x and z, so an area from beyond the edge
    // still lies next to its neighbours.
    const auto inRegion = [](std::int32_t at) { return at < 0 ? at + width : at; };
    for (std::int32_t i = 0; i < 9; ++i) {
        // x runs fastest: i = 0 is (-1, -1), i = 4 the middle, i = 5 is (1, 0), counted in sides.
        const std::int32_t x = corner(seen.x) + (i % 3 - 1) * side, z = corner(seen.z) + (i / 3 - 1) * side;
        const std::int32_t key = BigMapGrid::GetAreaKey(inRegion(x), inRegion(z));
        areas[i] = Object::Create(std::to_string(key), rootObj)->Add<ObjectEntity>();
        areas[i]->SetPosition(Vector3(x, 0, z));
        areas[i]->SetDirection(0);
        const auto row = GameDataManager::GetData<MapAreaLayout>(key, Key::Row);
        if (row) areas[i]->Load(row->AreaPrefab._String());
    }
}

void StateBigMapTeach::Del() {
    // The slots are still empty if the state ends before CreateAreas has run.
    for (const auto& area : areas)
        if (area) area->Unload();
    UIManager::OpenUI<UILoading>();
    if (rootObj) rootObj->Destroy();
    sceneWorldMap.Unload();
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // A far distance of 0 means that Init found no camera. It pushed no animation state then, so
    // there is none to pop.
    if (!camera || cameraFarOrig == 0) return;
    camera->PopAniState();
    UIBasicControlCamera::main()->far = cameraFarOrig;
}
