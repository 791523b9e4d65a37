// The whole way into a village and out of it: the client with its own scenes and the game library.

#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "engine/assets/Template.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/motion/CutScene.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Camera.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ShopEvents.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectTip.h"
#include "farm/gathering/ShowInfo_Collection.h"
#include "farm/plots/FarmlandData.h"
#include "native/NCacheData.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "session/UISessionOver.h"
#include "session/ZORProtocol.h"
#include "shop/store/DepositactiveData.h"
#include "states/StateBasicControl.h"
#include "states/UILoading.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/control/taps/PointClick_Ground.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/scenes/SignalController.h"
#include "world/scenes/UITimeline.h"

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Tells whether its label is wanted.
struct Villager : BlockEntity {
    // The assignment doubles as the return value, so the flag holds the latest request and a test
    // reads it straight from the field.
    bool ForceShow(bool show) override { return isLabelled = show; }
    bool IsForceShow() const override { return isLabelled; }
    bool isLabelled = false;
};

class Village : public VillageTest {
protected:
    // Clicks the first button that is shown below the window and returns at once, so the rest of
    // the list isn't touched after the click has had its effect. If no button is shown it does
    // nothing, and the caller notices only because the state doesn't change.
    static void Confirm() {
        for (Button* button : UIManager::GetUI<UISessionOver>()->object->GetAllBelow<Button>())
            if (button->object->IsShown()) return button->click();
    }
    // What has to hold after an entry, by whichever way it came about. The assertion on the main
    // player leaves only this helper, which keeps the lines after it from reading a position
    // through null; the calling test goes on. The player must stand exactly on the ground, so y is
    // compared with the height at the same place.
    void ExpectFinished() const {
        EXPECT_TRUE(World::IsLoadHeightData());
        EXPECT_TRUE(Scene::Find("Render3DModel/Render3DModel"));
        EXPECT_FALSE(LoadFileManager::IsLoading());
        ASSERT_TRUE(PlayerEntity::mainPlayer());
        const Vector3 place = PlayerEntity::mainPlayer()->position();
        EXPECT_FLOAT_EQ(place.y, World::GetHeightByPosition(place));
        EXPECT_TRUE(UIManager::IsShow<UIBasicControl>());
    }
};

TEST_F(Village, IsSeenOnceItIsFinished) {
    // The row names a timeline called Welcome, but no object of that name has been created yet.
    // The first entry therefore has a film to look for and none to find.
    SetTable<SceneList>("Pkey,Scenepath,SceneTimeline,Camera\n1,scenes/Village,Welcome,0;50;0\n");
    const std::string seen = "save_scene_id_1";
    StateManager::ChangeState<StateEmpty>();  // which covers nothing
    const Ref<Object> sounds = Assets::LoadNow<Template>("scenes/Sounds")->Make();
    RunFrame();
    Begin();
    Arrive();
    ExpectFinished();
    EXPECT_TRUE(IsLogged("PlayBgmVillage"));
    sounds->Destroy();
    // A visit without a film must not leave the mark behind, because the loop below still expects
    // the film on the next visit.
    EXPECT_FALSE(Settings::Has(seen)) << "there was no film to see";

    auto* film = Object::Create("Welcome", states)->Add<CutScene>();
    film->script = std::make_shared<CutSceneScript>(CutSceneScript{60, {}});
    int shown = 0;
    film->played.Add({this, [&shown] { ++shown; }});
    // The count goes from 0 to 1 on visit 0 and stays 1 on visit 1, so the film is shown once
    // although the same place is entered twice. Stop ends the film before the common checks, which
    // want the normal controls on the screen.
    for (int visit = 0; visit < 2; ++visit) {
        Begin();
        Arrive();
        EXPECT_EQ(shown, 1) << "on the first visit";
        EXPECT_EQ(UIManager::IsShow<UITimeline>(), visit == 0);
        SignalController::Stop();
        ExpectFinished();
    }
}

TEST_F(Village, AFilmBelowAHiddenNodeLocksNobody) {
    Object* attic = Object::Create("attic", states);
    auto* film = Object::Create("Hidden", attic)->Add<CutScene>();
    film->script = std::make_shared<CutSceneScript>(CutSceneScript{60, {}});
    // Playing it once while its parent is active proves that the name can be found. The refusal
    // further down can then only come from the hidden parent.
    EXPECT_TRUE(SignalController::Play("Hidden"));
    SignalController::Stop();
    attic->SetActive(false);
    EXPECT_FALSE(SignalController::Play("Hidden"));
    // Goes past the lookup by name and starts the component itself. The controller must still not
    // count it as playing, since a film that nobody sees would hold the player up.
    film->Play();  // whoever starts it
    EXPECT_FALSE(SignalController::isPlay());
    attic->Destroy();
}

TEST_F(Village, APackThatBeganIsShownOnceInTheVillage) {
    constexpr std::int32_t page = 125000012, pack = 126001201;
    // Ends a scene, gives the window two frames and accepts it whether it is still loading or
    // already shown. The same event is raised all three times, so the differing answers come from
    // the state around it: false on the way, true in the village, false after the pack has been
    // offered.
    const auto isOfferedAfterScene = [] {
        ZOREvent::Raise(OnCutSceneEnded{});
        RunFrame();
        RunFrame();
        constexpr int store = UIManager::HashOf("UIIngameshop");
        return UIManager::instance()->IsOnItsWay(store) || UIManager::IsShow(store);
    };
    // The time is reckoned from the server's clock and lies 600 ahead of it, so the pack is still
    // running whenever the test is run.
    PlayerData::Of<DepositactiveData>().SetIngameShopAllItem(
        {{pack, TimeComponent::GetServerTimestamp() + 600, 1}});
    ZOREvent::Raise(OnUpdateTriggerPack{page});
    EXPECT_FALSE(isOfferedAfterScene()) << "the player is on the way";
    Begin();
    Arrive();
    TutorialManager2::SetAllRecords();
    EXPECT_TRUE(isOfferedAfterScene());
    // The window has to be gone before the last question, or it would still be shown from the
    // second one and the answer would be true without a new offer.
    UIManager::instance()->Unload(UIManager::HashOf("UIIngameshop"));
    EXPECT_FALSE(isOfferedAfterScene());
}

TEST_F(Village, ATapOnAHouseLeadsBeforeIt) {
    Begin();
    Arrive();
    const auto walls = Object::FindAll<MeshCollider>();
    // Only walls that also carry PointClick_Terrain count as houses; the pointer serves as the
    // condition.
    const auto isHouse = [](const MeshCollider* wall) { return wall->object->Get<PointClick_Terrain>(); };
    const auto found = std::ranges::find_if(walls, isHouse);
    ASSERT_NE(found, walls.end());
    Object* rig = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
    RunFrame();
    const Vector3 house = (*found)->object->transform.Position();
    const Vector3 square = (*found)->object->Parent()->Parent()->transform.Position();
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    // Puts the player 0.7 of the way from the house to the square: with the house at 0 and the
    // square at 10 that is 7. The house is then clearly ahead and there is room to walk.
    player.SetPosition(glm::mix(house, square, 0.7f));
    const Vector3 stood = player.position();
    // Turns the camera from the player towards the house. The two frames after it let the view
    // settle before a point of the wall is converted to the screen, as the tap would otherwise
    // miss.
    UIBasicControlCamera::instance()->Pivot()->transform.SetRotation(Rotation::Look(house - stood));
    RunFrame();
    RunFrame();

    const Vector2 wall(UIBasicControlCamera::main()->WorldToScreen(house + Vector3(0, 1.5f, 0)));
    // Down and up at the same point, with a frame after each, make a tap and not a drag.
    for (const bool isDown : {true, false}) {
        Input::PlayPointer(0, wall, isDown);
        RunFrame();
    }
    for (int frame = 0; frame < 50; ++frame)
        RunFrame();
    // The two bounds together say where the walk ended: more than 1 from the start, so the tap did
    // something, but less than the whole way to the middle of the house.
    EXPECT_GT(glm::distance(player.position(), stood), 1);
    EXPECT_LT(glm::distance(player.position(), stood), glm::distance(house, stood)) << "not behind it";
    EXPECT_FALSE(player.IsMoving());
    rig->Destroy();
}

TEST_F(Village, WhatIsMissingLeadsBackToTheBeginning) {
    // A case without text stands for a file that isn't there, while the second one is there but
    // has nothing in it. Both have to end in the same way.
    const std::pair<const char*, std::optional<std::string>> cases[] = {
        {"scenes/Village.json", std::nullopt},
        {"scenes/Village.json", "{}"},
        {"HeightData/Village_Height.txt", std::nullopt},
        {"Render3DModel/Render3DModel.json", std::nullopt},
    };
    for (const auto& [file, text] : cases) {
        Assets::Pretend(file, text);
        Begin();
        ASSERT_TRUE(Until([] { return UIManager::IsShow<UISessionOver>(); })) << file;
        // The cover must stay on both before and after the button is clicked, so that a half-built
        // village is never seen.
        EXPECT_TRUE(IsCovered());
        EXPECT_THAT(TakeLog(), Contains(HasSubstr("can't be entered")));
        Confirm();
        EXPECT_TRUE(IsState("StateLaunch"));
        EXPECT_TRUE(IsCovered());
        // The real files come back before the next login, so each pass lacks just the one file it
        // names.
        Assets::StopPretending();
        Enter(account);  // the connection has been closed
    }
}

TEST_F(Village, WithoutAnAnswerThePlayerGoesWhereThereIsOne) {
    Do("silent Q_EnterVillage");
    Begin();
    EXPECT_TRUE(Until([] { return IsState("StateLaunch"); }));
    EXPECT_TRUE(IsCovered());
    // The same silence is tried with StateBigMap as the state before. This time the entry ends
    // with 10843 in the log and StateBasicControl stays, where the first attempt fell back to
    // StateLaunch.
    StateManager::ChangeState<StateBigMap>();
    Enter(account);  // the connection has been closed
    Do("silent Q_EnterVillage");
    Begin();
    EXPECT_TRUE(Until([this] { return IsLogged("10843"); }));
    EXPECT_TRUE(IsState("StateBasicControl"));

    // The id of a dungeon decides only how the entry starts: the unit type is Dungeon right after
    // the change of state, yet the player arrives in their own village.
    CacheLoginData::set_dungeon_id(59000001);
    StateManager::ChangeState<StateBasicControl>();
    EXPECT_EQ(CacheLoginData::UnitType, eBigMapUnitType::Dungeon);
    Arrive();
    ExpectFinished();
    EXPECT_TRUE(CacheLoginData::IsSelfVillage());
}

TEST_F(Village, AConnectionLostOnTheWayInDoesNotStopThePlayer) {
    Do("silent Q_Information");
    Begin();
    ASSERT_TRUE(Until([this] { return IsLogged("等待玩家資料 OK"); }));
    for (int frame = 0; frame < 30; ++frame)
        RunFrame();
    Enter(account);
    // The state that was interrupted is reset in place, not replaced by another, and has to get
    // from there to a complete entry over the new connection.
    StateManager::state()->Reset();
    Arrive();
    ExpectFinished();
}

TEST_F(Village, ThoseWhoLiveThereStayWhenItBeginsAnew) {
    Begin();
    Arrive();
    auto& village = *StateBasicControl::instance();
    auto& players = *village.blockEntityManager();
    // These references turn false once their object is destroyed, which is what the checks below
    // read; plain pointers would dangle.
    const Ref<PlayerEntity> self = PlayerEntity::mainPlayer();
    const Ref<BlockEntity> guest = players.AddEntity<PlayerEntity>(77, "");
    const Ref<Villager> villager = players.AddEntity<Villager>(-1, "");
    // Differs from the villager in nothing but its key: same class, same manager, same place. So
    // it is the key, 78 against -1, that decides about the label here, and further down about
    // staying.
    const Ref<Villager> stranger = players.AddEntity<Villager>(78, "");
    const Ref<Villager> animal = village.animalEntityManager()->AddEntity<Villager>(1, "");
    const Ref<Villager> farAnimal = village.animalEntityManager()->AddEntity<Villager>(2, "");
    for (BlockEntity* near : {villager.Get(), stranger.Get(), animal.Get()})
        near->SetPosition(self->position());
    farAnimal->SetPosition(self->position() + Vector3(50, 0, 0));
    RunFrame();
    EXPECT_TRUE(villager->isLabelled && animal->isLabelled);
    EXPECT_FALSE(stranger->isLabelled || farAnimal->isLabelled) << "players have no such label";
    // Labels follow the distance from frame to frame. One that was wanted has to be withdrawn once
    // its owner is 50 away.
    villager->SetPosition(self->position() + Vector3(50, 0, 0));
    RunFrame();
    EXPECT_FALSE(villager->isLabelled);

    // Enters the state that is already current. Those with the keys 77 and 78 go, while the
    // player, the villager and the animal must remain the very same objects.
    StateManager::ChangeState<StateBasicControl>(true);
    RunFrame();
    EXPECT_FALSE(guest || stranger);
    EXPECT_TRUE(self && villager && animal);
    EXPECT_FALSE(IsCovered()) << "the place is still there";

    auto& farm = PlayerData::Of<FarmlandData>();
    // Queues one job and takes it up, so that leaving the village interrupts work on the farm and
    // has something to clear.
    farm.PushOneFarm(*Domain::GetMyDomain(), 0, 0, FarmActiveType::reap, nullptr, 0);
    farm.PopNextPreFarm(*Domain::GetMyDomain());
    StateManager::ChangeState<StateEmpty>();
    EXPECT_TRUE(IsCovered());
    EXPECT_FALSE(self || villager || animal || PlayerEntity::mainPlayer() || StateBasicControl::instance());
    EXPECT_FALSE(farm.isFarming()) << "or the player could walk nowhere any more";
}

TEST_F(Village, SeesNewNamesAndLooks) {
    Begin();
    Arrive();
    auto* guest = StateBasicControl::instance()->blockEntityManager()->AddEntity<PlayerEntity>(77, "");
    std::vector<std::string> cards;
    ZOREvent::Register<OnGetMeishi>(
        this, [&](const OnGetMeishi& card) { cards.emplace_back(card.Meishi.RoleName); });
    Protocol::Data::PlayerLooks looks;
    looks.RoleName = "Fern";
    ZOREvent::Raise(OnAvatarChanged{77, looks});
    EXPECT_EQ(std::string(guest->looks.RoleName), "Fern");
    EXPECT_THAT(cards, IsEmpty()) << "nobody has asked for that card";
    // Player 78 is the reverse of 77: there is a cached card but no entity. The first change
    // renames the card and announces it; the second brings the same looks, so the list holds Fern
    // only once.
    Protocol::Outer::Meishi::MeishiGeneric card;
    card.PlayerId = 78;
    MeishiManager::Instance().SetMeishiCache(card);
    for (int i = 0; i < 2; ++i)
        ZOREvent::Raise(OnAvatarChanged{78, looks});
    EXPECT_THAT(cards, ElementsAre("Fern"));
    MeishiManager::Instance().Reset();

    profile.looks.RoleName = "Moss";
    ZOREvent::Raise(OnRoleNameChanged{});
    EXPECT_EQ(std::string(PlayerEntity::mainPlayer()->looks.RoleName), "Moss");
    // The last event comes when there is no main player any more. Nothing is expected of it except
    // that it gets by without one.
    PlayerEntity::mainPlayer()->object->Destroy();
    ZOREvent::Raise(OnRoleNameChanged{});
}

TEST_F(Village, MarksThePlaceToGatherThatIsChosen) {
    SetTable<CollectionList>("Pkey,CollectionName,ToolLimited\n1,1810023,1\n2,1810029,4\n");
    SetTable<PlayerVisit>("Pkey,Limit\n4,6\n");
    Begin();
    Arrive();
    auto& village = *StateBasicControl::instance();
    // The key is also the row and the x position, so place 1 stands at x = 1 and place 2 at x = 2,
    // and a mark left at the wrong place is noticed.
    const auto add = [&village](int key) {
        auto* place = village.collectEntityManager()->AddEntity<CollectEntity>(key, "");
        place->CollectData = GameDataManager::GetData<CollectionList>(key, Key::Any);
        place->SetPosition({static_cast<float>(key), 0, 0});
        return place;
    };
    const auto choose = [](CollectEntity* place) { ZOREvent::Raise(RequestSelectCollectionPoint{place}); };
    // The tip is hidden until something is chosen, so the search has to take in hidden objects as
    // well.
    CollectTip& tip = *Object::FindAll<CollectTip>(true).front();
    const Ref<CollectEntity> tree = add(1), rock = add(2);
    ASSERT_TRUE(village.CollectPointFX());
    EXPECT_FALSE(village.CollectPointFX()->IsShown() || tip.object->IsShown());

    for (CollectEntity* place : {tree.Get(), rock.Get()}) {
        choose(place);
        EXPECT_TRUE(village.CollectPointFX()->IsShown() && tip.object->IsShown());
        EXPECT_EQ(village.CollectPointFX()->transform.Position(), place->position() + Vector3(0, 1, 0));
        EXPECT_EQ(tip.CollectPointName->GetText(),
                  StringReader::GetString(place->CollectData->CollectionName));
        EXPECT_THAT(tip.CollectPointLv->GetText(),
                    HasSubstr(std::to_string(place->CollectData->ToolLimited)));
        EXPECT_FALSE(tip.CollectionGuest->IsShown());
    }
    // With an offset of 2 the mark goes to 2.7, which is 0.7 above the button, instead of the
    // plain 1 used so far.
    rock->object->Add<ShowInfo_Collection>()->_offset3D = {0, 2, 0};
    choose(rock);
    EXPECT_EQ(village.CollectPointFX()->transform.Position(), rock->position() + Vector3(0, 2.7f, 0))
        << "the button would hide it";
    CacheLoginData::VillageOwnerId = 900001;
    // In somebody else's village the number of helps matters. Waiting until it is known makes the
    // 5 sent next the latest number; the 6 beside it in the text is the limit from the PlayerVisit
    // row above.
    ASSERT_TRUE(Until([] { return FarmInteractService::HelpNumber(Protocol::eHelpActionType::Collect); }));
    const auto news =
        ZORProtocol::Bytes(Protocol::Data::sHelpActionNumInfo{Protocol::eHelpActionType::Collect, 5});
    MessageTable::Dispatch(static_cast<int>(Protocol::Outer::Friendship::ePacketId::N_HelpActionNum),
                           news.data());
    choose(tree);
    EXPECT_TRUE(tip.CollectionGuest->IsShown());
    EXPECT_THAT(tip.CollectGuestCount->GetText(), AllOf(HasSubstr("5"), HasSubstr("6")));
    const std::string name = tip.CollectPointName->GetText();
    ZOREvent::Raise(OnCollectPointChanged{rock});  // somebody else has worked there
    EXPECT_EQ(tip.CollectPointName->GetText(), name);
    ZOREvent::Raise(OnCollectPointChanged{tree});  // nothing is left of it
    EXPECT_FALSE(village.CollectPointFX()->IsShown() || tip.object->IsShown());

    choose(tree);
    // The chosen place is destroyed before the choice is taken back, so hiding the mark and the
    // tip must not depend on it.
    tree->object->Destroy();
    choose(nullptr);
    EXPECT_FALSE(village.CollectPointFX()->IsShown() || tip.object->IsShown());
}

}  // namespace
