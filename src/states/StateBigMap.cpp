/*
 * Brings the player onto the world map and keeps it right when the connection is lost. Init sets
 * up the camera and the map's objects, Reset sends the questions to the server, and InitCoroutine
 * works through answers, windows and scenes behind the loading screen. Answers have a time limit,
 * after which the map opens without them; if a scene fails to load, the player is sent to their
 * own village instead. `_isInside` tells Reset which kind of loss it deals with: before it is set
 * the way in starts over, afterwards the data is only asked for again.
 */
#include "bigmap/BlockImage.h"
#include "bigmap/WorldList.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/caravans/TradeMovePathManager.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/skins/VillageSkins.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/render/Camera.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerTrade.h"
#include "player/cards/PlayerHints.h"
#include "player/guild/GuildData.h"
#include "protocol/PacketIds.h"
#include "render/GraphicsPreference.h"
#include "render/environment/CloudPool.h"
#include "render/lines/GeometryTool.h"
#include "session/SceneEntity.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/UISessionOver.h"
#include "session/ZORProtocol.h"
#include "states/UILoading.h"
#include "states/VillageMessages.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/ScreenLock.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/labels/UICharShowInfo.h"

/// The player looks at the big world map. It owns the map's objects; they go with it.
class StateBigMap : public StateBase {
public:
    void Init(StateBase*) override;
    /// After a lost connection: what the server was asked on the way in is asked again.
    void Reset() override;
    void Del() override;

private:
    static constexpr float smooth = 0.3f;

    static void PrepareCamera();
    void CreateMap();

    static void AskWhatIsOurs();

    // How the player comes in, in the order of the steps
    void ComeIn();
    Routine InitCoroutine(int wait);
    Routine OpenWindows();
    Routine LoadScenes(bool* loaded);
    static void PlaceCamera();
    static Routine Settle(int wait);

    Ref<Object> _rootObj;
    // Made together with the map's objects, but initialised only once the scenes are loaded.
    Ref<TradeMovePathManager> _caravans;
    SceneEntity sceneWorldMap, sceneRender3DModel;
    RoutineHandle _comingIn;  // runs until the loading screen goes
    // Set shortly before the loading screen closes, while the routine is still running.
    bool _isInside = false;
};
STATE(StateBigMap);

void StateBigMap::Init(StateBase*) {
    UIManager::OpenUI<UILoading>();
    TutorialManager2::resetTeach();  // a lesson waits until the player is at home again
    GraphicsPreference::SetActive(GraphicModule::POST_PROCESS, false);
    PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds.clear();
    PlayerData::Of<PlayerHints>().ClearPlayerHintDatas();
    BigMapRegion::LoadStrongholds();
    PrepareCamera();
    // Must come before Reset, which does nothing without the root object, and before ComeIn, whose
    // steps use the components made here.
    CreateMap();
    Reset();
    ComeIn();
}

void StateBigMap::PrepareCamera() {
    constexpr float farthest = 250;
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    camera->Unlock(0);
    // Del takes this state off again with PopAniState.
    camera->PushAniState("BigMapZoom");
    // The pivot starts at the origin, unturned; PlaceCamera moves it once the map is loaded.
    camera->Pivot()->transform.SetLocalPosition(Vector3(0));
    camera->Pivot()->transform.SetLocalRotation(Quaternion(1, 0, 0, 0));
    UIBasicControlCamera::zoomMin = 0;
    UIBasicControlCamera::zoomMax = 1;
    UIBasicControlCamera::main()->far = farthest;  // until the next state's quality sets it
}

void StateBigMap::CreateMap() {
    _rootObj = Object::Create("StateBigMap");
    _rootObj->KeepOverScenes();
    _rootObj->Add<AreaLocks>();
    _rootObj->Add<BookMarks>();
    _rootObj->Add<BigMapView>();
    _rootObj->Add<BigMapRootObject>();
    _rootObj->Add<BigMapCameraAnimation>();
    Object::Create("area", _rootObj)->Add<BigMapAreas>();
    Object::Create("entities", _rootObj)->Add<BigMapUnits>();
    _caravans = Object::Create("TradeMovePath", _rootObj)->Add<TradeMovePathManager>();
    // Needs the BigMapView added above, as `instance()` is used without a test.
    BigMapView::instance()->MeasureZoom();
}

void StateBigMap::Reset() {
    if (!_rootObj) return;  // it hasn't begun yet, and will ask by itself
    // The flag goes down after the request, so that InitCoroutine doesn't take an earlier entry
    // for the answer it waits for.
    ZORProtocol::Q_EnterVillage(PlayerData::Of<PlayerProfile>().village.VillageId);
    CacheLoginData::set_has_village_id(false);
    ZORProtocol::Request_Q_QueryStayUnit({});
    ZORProtocol::Request_Q_QueryLimit();
    auto& guild = PlayerData::Of<GuildData>();
    // A GuildID of 0 stands for no guild, and then there is nothing to ask.
    if (guild.PlayerGuild.GuildID != 0) guild.GetMemberDataFromServer();

    if (_isInside) {
        // Without an answer the village may have moved, or land been opened.
        ZORProtocol::Q_QuerySelf();
        // Needed only here: on the way in, InitCoroutine asks this itself.
        AskWhatIsOurs();
        return BigMapView::instance()->UpdateCameraPosition(true);
    }
    // When Init calls, nothing is running yet and Init starts the routine itself. After a loss on
    // the way in, the old routine is stopped first so that two don't run at once.
    if (!_comingIn.IsRunning()) return;
    _comingIn.Stop();
    ComeIn();
}

// Uses components that CreateMap adds, so the root object must exist.
void StateBigMap::AskWhatIsOurs() {
    AreaLocks::instance()->Q_QueryLockArea();
    BookMarks::instance()->Q_QueryBookMark();
    ZORProtocol::VillageSkin_Q_QuerySelf();
}

void StateBigMap::Del() {
    // Covers the map before its objects and its scene are taken away.
    UIManager::OpenUI<UILoading>();
    UIBigMapTouch::CloseUI();
    GeometryTool::GetInstance().Erase();
    UICharShowInfo::Instance()->SetIsEnable(true);
    if (_rootObj) _rootObj->Destroy();
    sceneWorldMap.Unload();
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->PopAniState();
    BigMapRegion::ClearStrongholds();
}

// The way in

void StateBigMap::ComeIn() {
    constexpr int secondsToWait = 10;
    if (StateCoroutine* host = StateCoroutine::instance())
        _comingIn = host->StartRoutine(InitCoroutine(secondsToWait));
}

/// Asks once a second, and goes on without an answer after so many. Nothing comes while the session is over.
static Routine WaitFor(const char* what, bool (*isThere)(), int wait) {
    // A round ends after a second, or sooner if the answer comes. While the session is over the
    // count stands still: with a wait of 10, an interruption in round 3 costs no more than that
    // round. Nothing is returned, so callers ask `isThere` again to learn how it ended.
    const auto sessionStands = [] { return !UISessionOver::IsOver(); };
    for (int second = 0; second < wait && !isThere(); ++second) {
        Log::Info("Wait {}... {}", what, second);
        // `end` is fixed when the lambda is made, which gives each round its own second.
        co_await Until([=, end = Clock::Now() + 1] { return isThere() || Clock::Now() >= end; });
        co_await Until(sessionStands);
    }
}

// Each step relies on those before it, and the progress values are fixed marks between them, not
// measured. Only the two calls of WaitFor give up after `wait` seconds; the waits for the block
// image, the player, the windows and the scenes have no limit.
Routine StateBigMap::InitCoroutine(int wait) {
    UILoading::SetProgress(0, 0);
    co_await WaitFor("village_id", &CacheLoginData::has_village_id, wait);
    if (CacheLoginData::has_village_id()) Log::Info("等待進入村莊 OK");
    AskWhatIsOurs();
    UILoading::SetProgress(0.1f, smooth);
    co_await Until(+[] { return BigMapAreas::instance()->blockImage().isLoaded(); });
    UILoading::SetProgress(0.2f, smooth);

    // Comes before the wait below, which uses the main player on the map without testing for null.
    BigMapUnits::instance()->PlaceMainPlayer();
    RedPointSystem::SetStatusForCall(SystemID::CaravanData, true);
    UILoading::SetProgress(0.3f, smooth);
    co_await Until(+[] { return BigMapEntity::mainPlayer()->isLoaded(); });
    Log::Info("等待玩家資料 OK");
    UILoading::SetProgress(0.4f, smooth);
    co_await OpenWindows();
    // A Routine hands back no value here, so LoadScenes reports through this local, which lives on
    // while the routine is suspended.
    bool loaded = false;
    co_await LoadScenes(&loaded);
    // The loading screen stays up, as the player is only passing on to another place.
    if (!loaded) co_return CacheLoginData::EnterOwnVillage();
    _caravans->Init();

    // The plus turns the lambda into the plain function pointer that WaitFor takes; it is called
    // once more below to tell an answer from a timeout.
    const auto locksAreKnown = +[] { return AreaLocks::instance()->isKnown(); };
    co_await WaitFor("areaLock", locksAreKnown, wait);
    if (locksAreKnown())
        Log::Info("get areaLock OK");
    else
        AreaLocks::instance()->OpenUnknown();
    UILoading::SetProgress(0.8f, smooth);

    PlaceCamera();
    UILoading::SetProgress(0.9f, smooth);
    TutorialManager2::UpdateAllLockUI();
    UICharShowInfo::Instance()->SetIsEnable(true);
    // Set before the event, so that from here on a lost connection no longer restarts the way in,
    // even though the routine goes on for a while.
    _isInside = true;
    ZOREvent::Raise(OnChangedToBigMapState{});
    UILoading::SetProgress(1, 0);
    co_await Seconds(1);
    if (CloudPool* clouds = CloudPool::cloudPoolInstance()) clouds->object->SetActive(true);
    UIManager::CloseUI<UILoading>();
    // Runs after the loading screen has closed: the map is visible, but doesn't take input yet.
    co_await Settle(wait);
}

Routine StateBigMap::OpenWindows() {
    for (const char* window : {"UIBigMap", "UIMapCarriage", "UIMapCarriageTime"})
        UIManager::OpenUI(window);
    const auto windowsAreThere = [] { return !UIManager::instance()->_IsLoading(); };
    co_await Until(windowsAreThere);
    Log::Info("UI讀取完成 OK");
    UILoading::SetProgress(0.5f, smooth);
}

// `*loaded` becomes true only at the very end, so a failure of either scene leaves it false.
Routine StateBigMap::LoadScenes(bool* loaded) {
    sceneWorldMap.Load("BigMap/BigMap", Assets::SceneMode::Alone);
    // Waits for the loading to be over, not for success; otherwise a missing scene would hold the
    // player here for good.
    const auto mapIsOver = [this] { return !sceneWorldMap.isLoading(); };
    co_await Until(mapIsOver);
    if (!sceneWorldMap.isLoaded()) co_return Log::Error("the map's scene is missing");
    Log::Info("sceneWorldMap isLoaded OK");
    sceneWorldMap.SetActiveScene();
    UILoading::SetProgress(0.6f, smooth);
    sceneRender3DModel.Load("Render3DModel/Render3DModel");
    const auto stageIsOver = [this] { return !sceneRender3DModel.isLoading(); };
    co_await Until(stageIsOver);
    if (!sceneRender3DModel.isLoaded()) co_return Log::Error("the stage for models is missing");
    Log::Info("讀取Render3DModel場景 OK");
    UILoading::SetProgress(0.7f, smooth);
    *loaded = true;
}

/// To the village that the player comes from, or the place that was chosen before.
void StateBigMap::PlaceCamera() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Vector3 middle(0.5f, 0.5f, 0.5f);
    // A wished cell goes first, and 0 means that there is none. Next comes the grid cell in
    // CacheLoginData, if BigMapId isn't 0, and last the player's own position on the map.
    const std::uint32_t wished = TakeWishedCell(), cell = wished != 0 ? wished : CacheLoginData::BigMapGrid;
    // Half a unit on each axis leads from a cell's corner to its middle: (12, 0, 7) becomes (12.5,
    // 0.5, 7.5). The player's position is taken as it is.
    const Vector3 place = wished != 0 || CacheLoginData::BigMapId != 0
                              ? BigMapRegion::UnitGridToPos(cell, CacheLoginData::BigMapId) + middle
                              : BigMapEntity::mainPlayer()->position();
    camera->Pivot()->transform.SetLocalPosition(place);
    BigMapView::instance()->UpdateCameraPosition(false);
}

/// The player looks around, but acts only when what is in sight has been loaded.
Routine StateBigMap::Settle(int wait) {
    // Held across the frames of the loop and released when the routine ends.
    const ScreenLock lock;
    // The deadline is set once, so loading that drags on locks the screen for at most about `wait`
    // seconds.
    for (const double end = Clock::Now() + wait; LoadFileManager::IsLoading() && Clock::Now() < end;)
        co_await NextFrame();
}
