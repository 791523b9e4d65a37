// How the player comes into a village or a dungeon, from the question to the server to the open gate.

#include "activities/LoginEventService.h"
#include "bigmap/galleon/PlayerGalleon.h"
#include "common/steps/SkipFrameManager.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/system/Settings.h"
#include "events/PlayerEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "hud/UIDailyResources.h"
#include "hud/UIMapInfo.h"
#include "partners/RentedRide.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/activities/ActivityRequests.h"
#include "player/levelup/LevelUps.h"
#include "player/partners/PartnerRequests.h"
#include "protocol/PacketIds.h"
#include "quests/orders/PlayerAdOrder.h"
#include "render/GrassReaper.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "session/UISessionOver.h"
#include "session/ZORProtocol.h"
#include "shop/exchange/ExchangeRequests.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/UIIngameshop.h"
#include "shop/vip/PlayerVip.h"
#include "states/StateBasicControl.h"
#include "states/UILoading.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "world/World.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"
#include "world/scenes/SignalController.h"

using namespace Protocol::Outer;

namespace {

constexpr float smooth = 0.3f;

/// There is no place to stand on: the only way is back to the beginning.
void GiveUp(std::string_view why) {
    constexpr std::int32_t cannotEnter = 1900120;
    Log::Error("{} can't be entered: {}", CacheLoginData::sceneModelName, why);
    UISessionOver::Ask(
        SessionEnd::NoPlace, StringReader::GetString(cannotEnter),
        +[] { StateManager::ChangeState<StateLaunch>(); });
}

/// The store has something for players who come back after a long time, if they know the store already. It
/// may answer later than the place stands, and disturbs no lesson then.
Routine OpenReturnPack() {
    co_await Until(+[] {
        return !PlayerData::Of<DepositactiveData>().LoginDepositactiveFlag &&
               !TutorialManager2::CheckTeaching();
    });
    auto& store = PlayerData::Of<DepositactiveData>();
    const std::int32_t page = store.ReturnGameTriggerPKey;
    store.ClearReturnGameTriggerPKey();
    if (page != 0 && TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Mall))
        UIManager::OpenUI<UIIngameshop>(eInGameShopType::TriggerPack, page);
}

}  // namespace

Routine StateBasicControl::InitCoroutine(int wait) {
    UILoading::SetProgress(0, 0);
    bool entered = false;
    co_await WaitForPlace(wait, &entered);
    if (!entered) co_return;
    co_await WaitForPlayer(wait);

    UILoading::SetProgress(0.2f, 0);
    co_await OpenPanels(wait);
    UILoading::SetProgress(0.35f, smooth);

    bool loaded = false;
    co_await LoadPlace(&loaded);
    if (!loaded) co_return;
    for (BlockEntityManager* registry :
         {Inhabitants::players.Get(), Inhabitants::animals.Get(), Inhabitants::partners.Get()})
        registry->PutOnGround();
    if (UIBasicControl* window = UIBasicControl::Instance()) window->SetEntity(PlayerEntity::mainPlayer());
    if (UIMapInfo* panel = UIMapInfo::Instance()) panel->SettingMiniMapUseData();
    ZOREvent::Raise(OnDomainBlockItemChanged{});
    UILoading::SetProgress(0.7f, smooth);
    PlayFirstVisit();
    GrassReaper::GetInstance().SetChanged();
    co_await Seconds(1);

    ZOREvent::Raise(OnChangedToBasicControlState{});
    UILoading::SetProgress(0.75f, 0);
    TimeComponent::UpdateWeather();
    UILoading::SetProgress(0.8f, 0);
    CheckDealTimeoutRentRideData();
    ZORProtocol::Request_Q_Colonizer(CacheLoginData::VillageOwnerId);
    ZORProtocol::Exchange_Q_GetFlags();
    LoadCollectMark();
    UICharShowInfo::Instance()->SetIsEnable(true);

    for (int second = 0; second < wait && !TutorialManager2::IsSyncRecord(); ++second) {
        Log::Info("Wait TutorialManager2 Data... {}", second);
        co_await Seconds(1);
    }
    TutorialManager2::UpdateAllLockUI();  // the windows may have come before the record
    PlayerData::Of<PlayerAdOrder>().checkAdOrderCooldownTimer();
    UILoading::SetProgress(1, 0);
    co_await Seconds(1);
    co_await WaitForLoads(wait);              // the player sees the place when all of it is there
    PlayerData::Of<LevelUps>().DoNextStep();  // one that the last place had no time to announce
    TutorialManager2::firstLoadRecord();
    if (!LoginEventService::Instance()) _rootObj->Add<LoginEventService>();
    if (TutorialManager2::IsSyncRecord() && CacheLoginData::IsSelfVillage())
        PlayerData::Of<PlayerGalleon>().checkGalleonState(false);
    StateCoroutine::instance()->StartRoutine(Settle(wait));
    // The very first lesson opens the curtain itself. One that ends without it leaves nobody in the dark.
    co_await Until(+[] { return TutorialManager2::GetRecord(0) || !TutorialManager2::CheckTeaching(); });
    StateCoroutine::instance()->StartRoutine(OpenReturnPack());
    UIManager::CloseUI<UILoading>();
}

Routine StateBasicControl::OpenPanels(int wait) {
    ZORProtocol::Q_QueryActivity();
    Log::Info("等待玩家VIP資料 OK");
    UIManager::OpenUI<UIBasicControl>();
    const auto windowsAreThere = [] { return !UIManager::instance()->_IsLoading(); };
    co_await Until(windowsAreThere);
    Log::Info("UI讀取完成 OK");
    UILoading::SetProgress(0.25f, smooth);
    if (!FarmInteractService::instance) _rootObj->Add<FarmInteractService>();
    const auto helpIsKnown = [] { return FarmInteractService::instance->isReady; };
    for (int second = 0; second < wait && !helpIsKnown(); ++second) {
        Log::Info("Wait FarmInteractService... {}", second);
        co_await Until([=, end = Clock::Now() + 1] { return helpIsKnown() || Clock::Now() >= end; });
    }
    UILoading::SetProgress(0.3f, 0);
    if (CacheLoginData::IsOtherVillage()) UIManager::OpenUI<UIDailyResources>();
    if (!SkipFrameManager::instance) _rootObj->Add<SkipFrameManager>()->Init(2);
    if (UIMapInfo* panel = UIMapInfo::Instance()) panel->InitMiniMap();
}

/// The player looks around, but acts only when what came up with the place has been loaded, too.
Routine StateBasicControl::Settle(int wait) {
    std::optional<ScreenLock> lock(std::in_place, Callback<void()>(), true);
    co_await WaitForLoads(wait);
    if (!LoadFileManager::IsLoading()) lock.reset();
    co_await WaitForLoads(wait);
    if (World* world = World::Instance()) World::CreateAnimalsByNetDataC::Do(world);
}

Routine StateBasicControl::WaitForLoads(int wait) {
    for (const double end = Clock::Now() + wait; LoadFileManager::IsLoading() && Clock::Now() < end;)
        co_await NextFrame();
}

/// The server's answer says where the place is. Without one, the player goes where there is one.
Routine StateBasicControl::WaitForPlace(int wait, bool* entered) {
    const bool isDungeon = CacheLoginData::UnitType == eBigMapUnitType::Dungeon;
    if (!isDungeon && CacheLoginData::UnitType != eBigMapUnitType::Village) {
        *entered = true;
        co_return;
    }
    const auto isThere = isDungeon ? CacheLoginData::has_dungeon_id : CacheLoginData::has_village_id;
    const auto sessionStands = [] { return !UISessionOver::IsOver(); };
    for (int second = 0; second < wait && !isThere(); ++second) {
        Log::Info("{} {}", isDungeon ? "Wait dungeon_id..." : "Wait village_id...", second);
        co_await Until([=, end = Clock::Now() + 1] { return isThere() || Clock::Now() >= end; });
        co_await Until(sessionStands);  // else nothing comes, and the player is being asked how to go on
    }
    *entered = isThere();
    if (*entered) {
        // A lesson waits until the player is at home again.
        if (isDungeon || CacheLoginData::IsOtherVillage()) TutorialManager2::resetTeach();
        Log::Info("{}", isDungeon ? "等待進入秘境 OK" : "等待進入村莊 OK");
    } else if (isDungeon) {
        CacheLoginData::EnterOwnVillage();
    } else {
        if (_isFromBigMap) {
            // Back to the map. Without the screen's lock: a late answer disturbs nobody here.
            ZORProtocol::Send(Protocol::Outer::BigMap::ePacketId::Q_QueryWorldList);
            for (int second = 0; second < 3 * wait; ++second) {
                co_await Seconds(1);
                co_await Until(sessionStands);
            }
        }
        StateManager::ChangeState<StateLaunch>();  // the map may be closed by now, too
    }
}

Routine StateBasicControl::WaitForPlayer(int wait) {
    UILoading::SetProgress(0.1f, smooth);
    if (PlayerEntity* self = PlayerEntity::mainPlayer()) {
        self->SetPosition(CacheLoginData::playerPos);
        self->SetDirection(CacheLoginData::playerDir);
        if (auto* camera = UIBasicControlCamera::instance())
            camera->SetView(CacheLoginData::cameraZoom, CacheLoginData::cameraDir);
        ZORProtocol::Q_QuerySelf();
        self->LoadFromLooks(PlayerData::Of<PlayerProfile>().looks);
    }
    const auto playerIsThere = [] {
        return PlayerEntity::mainPlayer() && PlayerEntity::mainPlayer()->isLoaded();
    };
    co_await Until(playerIsThere);
    Log::Info("等待玩家資料 OK");
    UILoading::SetProgress(0.15f, smooth);
    PlayerVip::VipInfoUpdate();
    const double end = Clock::Now() + wait;
    const auto standingIsKnown = [end] {
        return PlayerData::Of<PlayerVip>().isFirstSync() || Clock::Now() > end;
    };
    co_await Until(standingIsKnown);
}

/// The scene with its heights, and the stage on which models are shown in windows.
Routine StateBasicControl::LoadPlace(bool* loaded) {
    UILoading::SetProgress(0.4f, smooth);
    _sceneBasic.Load(CacheLoginData::sceneModelName, Assets::SceneMode::Alone);
    Log::Info("讀取場景 OK");
    const auto sceneIsOver = [this] { return !_sceneBasic.isLoading(); };
    co_await Until(sceneIsOver);
    if (!_sceneBasic.isLoaded()) co_return GiveUp("the scene is missing");

    const auto heightsAreOver = [] { return World::IsLoadHeightData() || World::IsHeightDataMissing(); };
    co_await Until(heightsAreOver);
    if (World::IsHeightDataMissing()) co_return GiveUp("the scene's heights are missing");
    Log::Info("場景高度圖讀取完成 OK");
    UILoading::SetProgress(0.5f, 0);
    Log::Info("sceneBasic isLoaded OK");
    UILoading::SetProgress(0.55f, 0);
    _sceneBasic.SetActiveScene();
    UILoading::SetProgress(0.6f, 0);
    _sceneRender3DModel.Load("Render3DModel/Render3DModel");
    const auto stageIsOver = [this] { return !_sceneRender3DModel.isLoading(); };
    co_await Until(stageIsOver);
    if (!_sceneRender3DModel.isLoaded()) co_return GiveUp("the stage for models is missing");
    Log::Info("讀取Render3DModel場景 OK");
    UILoading::SetProgress(0.65f, smooth);
    *loaded = true;
}

/// The first time that the player comes here, the place introduces itself.
void StateBasicControl::PlayFirstVisit() {
    const auto scene = GameDataManager::GetData<SceneList>(CacheLoginData::GetNowSceneId(), Key::Any, false);
    const std::string film = scene ? scene->SceneTimeline._String() : "";
    if (film.empty()) return;
    const std::string seen = "save_scene_id_" + std::to_string(scene->Pkey);
    if (!Settings::Has(seen) && SignalController::Play(film)) Settings::SetText(seen, "");
}

void StateBasicControl::LoadCollectMark() {
    constexpr std::int32_t markAddress = 89000025;
    LoadFileManager::LoadAndInstantiate<Object>(AddressReader::GetAddress(markAddress), _rootObj)
        .Completed.Add({this, [this](Object* mark) {
                            if (!mark) return;
                            if (_collectPointFX) _collectPointFX->Destroy();
                            _collectPointFX = mark;
                            MarkCollectPoint();
                        }});
}
