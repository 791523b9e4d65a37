// What floats over the objects of the world, and the villagers who have it.

#include "data/rows/ProductionRows.h"
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "farm/FarmInteractService.h"
#include "social/chat/ShowInfo_ChatBox.h"
#include "states/StateBasicControl.h"
#include "world/EntitiesTest.h"
#include "world/VillageTest.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/CoversNames.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/labels/UICharShowInfo.h"
#include "world/labels/UISync3DPosition.h"

namespace {

// Gives each test a main camera and switched-on labels. A label is a component on an object in the
// world; the widget that shows it is lent to it through `LinkUIObj` and can be taken back, so the
// helpers look that link up at every call.
class Labels : public EntitiesTest {
protected:
    Labels() {
        camera->Add<Camera>()->main = true;
        labels->Init();
        // The widgets' files have to be there before the labels are switched on, or a test's first
        // frame might show nothing.
        FinishLoads();
        labels->SetIsEnable(true);
    }
    ~Labels() override {
        // Done while the camera and the village still exist; the base class destroys the village
        // afterwards.
        labels->SetIsEnable(false);
        camera->Destroy();
    }

    // Hides the Add of EntitiesTest, so tests with entities go through the registry instead. Two
    // labels with the same non-empty `uid` compete for one widget.
    template <class Info>
    Info* Add(Vector3 place = {0, 0, 10}, std::string uid = "") const {
        auto* info = Object::Create("thing", world->object)->Add<Info>();
        info->object->transform.SetPosition(place);
        info->_uid = std::move(uid);
        return info;
    }
    // A label can have a widget that is hidden, so both are checked.
    static bool IsSeen(const ShowInfoBase* info) {
        return info->LinkUIObj && info->LinkUIObj->object->IsShown();
    }
    // The result is empty for an unseen label as well as for one without words; where the
    // difference matters, a test asks IsSeen too.
    static std::string WordsOf(const ShowInfoBase* info) {
        const Text* text = IsSeen(info) ? info->LinkUIObj->object->GetBelow<Text>() : nullptr;
        return text ? text->GetText() : "";
    }
    static ChatItemData Line(const char* words) {
        ChatItemData::ChatInfo line;
        line.strContent = words;
        return ChatItemData(line);
    }
    // Takes what follows the last underscore: "ShowInfo_Other_12" gives 12.
    static int NumberOf(const ShowInfoBase* info) {
        const std::string& name = info->LinkUIObj->object->Name();
        EXPECT_EQ(name.find("ShowInfo_Other_"), 0u);
        return std::stoi(name.substr(name.rfind('_') + 1));
    }

    Ref<Object> camera = Object::Create("camera");
    // The comma makes sure that the manager is created before the labels are asked for.
    UICharShowInfo* labels = (UIManager::Create(), UICharShowInfo::Instance());
};

TEST_F(Labels, FloatOverTheirObjectsWhileTheyAreInSight) {
    auto* name = Add<ShowInfo_Notice>({1, 2, 10});
    name->SetText("Mia");
    name->_offset2D = {5, 7};
    RunFrame();
    EXPECT_EQ(WordsOf(name), "Mia");
    // Screen positions count from a corner and anchored ones from the middle, so half the size is
    // taken off, rounded down, before the label's own offset is added.
    const Vector2 expected = UIManager::GetScreenPosBy3D({1, 2, 10}) -
                             glm::floor(Interface::Root()->Rect()->Size() / 2.0f) + Vector2(5, 7);
    EXPECT_NEAR(glm::distance(name->LinkUIObj->Position()->AnchoredPosition(), expected), 0, 0.01f);

    name->SetText("Mia the Great");
    // No frame in between: new words have to show at once, and so does the hiding when the object
    // is switched off below.
    EXPECT_EQ(WordsOf(name), "Mia the Great");
    // One place is behind the camera, the other in front of it but too far away.
    for (const Vector3& unseen : {Vector3(0, 0, -10), Vector3(0, 0, 50)}) {
        name->object->transform.SetPosition(unseen);
        RunFrame();
        EXPECT_FALSE(IsSeen(name)) << unseen.z;
    }
    name->object->transform.SetPosition({0, 0, 10});
    RunFrame();
    EXPECT_TRUE(IsSeen(name));
    name->object->SetActive(false);
    EXPECT_FALSE(IsSeen(name));
}

// Two names nearly in line with each other have to part, while one off to the side keeps its
// height. Only the farther name moves, and the speech bubble rises above that.
TEST_F(Labels, NamesMakeRoomForEachOther) {
    // Names glide to their new places, so 200 frames, ten seconds, are given to settle.
    const auto waitABit = [] {
        for (int frame = 0; frame < 200; ++frame)
            RunFrame();
    };
    const auto heightOf = [](const ShowInfoBase* info) {
        return info->LinkUIObj->Position()->AnchoredPosition().y;
    };
    // The small difference in height and depth makes the first two overlap on the screen without
    // being in the same place.
    auto *near = Add<ShowInfo_Notice>({0, 0, 10}), *behind = Add<ShowInfo_Notice>({0, 0.05f, 11}),
         *beside = Add<ShowInfo_Notice>({4, 0, 10});
    for (ShowInfo_Notice* name : {near, behind, beside})
        name->SetText("Somebody");
    auto* bubble = Add<ShowInfo_Other>({0, 0.05f, 11});
    bubble->isForceShow = true;
    RunFrame();
    // Taken after a single frame, as the height before anything has been pushed aside. It fits
    // `beside` too, which has the same height and depth.
    const float usual = heightOf(near);
    waitABit();
    EXPECT_NEAR(heightOf(near), usual, 0.5f);
    EXPECT_NEAR(heightOf(beside), usual, 0.5f);
    EXPECT_GT(heightOf(behind), usual + 20);
    EXPECT_GT(heightOf(bubble), heightOf(behind) + 40) << "it covers no name";
    // Alone and at the height and depth of the others, the name has to come down to the usual
    // place again.
    behind->object->transform.SetPosition({-4, 0, 10});
    waitABit();
    EXPECT_NEAR(heightOf(behind), usual, 0.5f);
}

TEST_F(Labels, HideWhereAPanelWouldCoverHalfOfThem) {
    auto* name = Add<ShowInfo_Notice>();
    name->SetText("Mia");
    auto* bubble = Add<ShowInfo_Other>();
    bubble->isForceShow = true;
    RunFrame();
    EXPECT_TRUE(IsSeen(name) && IsSeen(bubble));

    // The panel starts in the middle of the screen, where both labels are, and is then moved 80 to
    // the side. There it still covers enough of the wide name to hide it, but too little of the
    // narrow bubble.
    Object* panel = Object::Create("panel", Interface::Root());
    auto* place = panel->Add<UIRect>();
    place->SetSize({100, 100});
    panel->Add<CoversNames>();
    RunFrame();
    EXPECT_FALSE(IsSeen(name) || IsSeen(bubble));
    place->SetAnchoredPosition({80, 0});
    RunFrame();
    EXPECT_FALSE(IsSeen(name)) << "it is wider";
    EXPECT_TRUE(IsSeen(bubble));
    // A panel that is switched off no longer counts, even though it still exists.
    panel->SetActive(false);
    RunFrame();
    EXPECT_TRUE(IsSeen(name));
    panel->Destroy();
}

// Follows one widget from label to label: lent, taken back, lent again, and handed on when its
// label is destroyed.
TEST_F(Labels, AreLentAndTakenBack) {
    Ref<ShowInfo_Other> first = Add<ShowInfo_Other>({0, 0, 10}, "same");
    Ref<ShowInfo_Other> twin = Add<ShowInfo_Other>({0, 0, 10}, "same");
    // Starts at -1, since 0 is the number the button sends.
    int linked = 0, clicked = -1;
    first->onLink = {this, [&] { ++linked; }};
    first->onClickBtn = {this, [&](int idx) { clicked = idx; }};
    RunFrame();
    EXPECT_FALSE(twin->LinkUIObj) << "the other one has its id";
    // It has its widget already, but this kind of label stays hidden until it is forced to show.
    EXPECT_FALSE(IsSeen(first));
    first->isForceShow = true;
    RunFrame();
    EXPECT_TRUE(IsSeen(first));
    first->LinkUIObj->object->GetBelow<Button>()->click();
    EXPECT_EQ(clicked, 0);
    EXPECT_EQ(linked, 1);

    // The twin shares its id with `first`, so clearing up after it must not take away the widget
    // that `first` holds.
    twin->object->Destroy();
    RunFrame();
    const int number = NumberOf(first);
    labels->SetIsEnable(false);
    RunFrame();
    EXPECT_FALSE(first->LinkUIObj);
    labels->SetIsEnable(true);
    RunFrame();
    EXPECT_TRUE(IsSeen(first)) << "the one that went was another";
    // The labels give a number at each new link, so one more means exactly one link since then.
    EXPECT_EQ(NumberOf(first), number + 1);
    EXPECT_EQ(linked, 2);

    const Ref<ShowInfoLinkObj> widget = first->LinkUIObj;
    first->object->Destroy();
    RunFrame();
    EXPECT_FALSE(widget->object->IsShown());
    // A widget that was given back must no longer reach its last label; otherwise `clicked` would
    // now be 3.
    widget->clickBtn(3);
    EXPECT_EQ(clicked, 0);
    const auto* next = Add<ShowInfo_Other>();
    RunFrame();
    EXPECT_EQ(next->LinkUIObj, widget);

    next->object->Destroy();
    // Added before a frame has dealt with the destroyed label. The widget has to be freed first
    // and lent second, and the clearing up must not wipe out the new target.
    const auto* comesMeanwhile = Add<ShowInfo_Other>();
    RunFrame();
    EXPECT_EQ(comesMeanwhile->LinkUIObj, widget);
    EXPECT_EQ(widget->TargetObj, comesMeanwhile);
}

// Lines said in one go aren't dropped: each gets at least one frame, and only the last stays for
// its full time.
TEST_F(Labels, SpeechIsShownLineByLine) {
    auto* speaker = Add<ShowInfo_ChatBox>();
    RunFrame();
    EXPECT_FALSE(IsSeen(speaker));
    for (const char* line : {"one", "two", "three"})
        speaker->ShowPop(Line(line));
    for (const char* line : {"one", "two", "three"}) {
        RunFrame();
        EXPECT_EQ(WordsOf(speaker), line);
    }
    // Still there after 2.8 seconds and gone after 0.3 more, so a line lasts about three seconds.
    RunSeconds(2.8f);
    EXPECT_EQ(WordsOf(speaker), "three");
    RunSeconds(0.3f);
    EXPECT_FALSE(IsSeen(speaker));

    speaker->ShowPop(Line("four"));
    RunFrame();
    // Destroyed while "four" is on show, so its widget goes back with those words still in it.
    speaker->object->Destroy();
    auto* silent = Add<ShowInfo_ChatBox>();
    silent->ShowPop(Line("[Type]3[Msg]Port[Split]3[Split]41[Split]7[Split]"));
    RunSeconds(0.2f);
    // The new speaker does get a widget, but its message isn't one to be shown as speech, so the
    // widget has to stay hidden.
    EXPECT_TRUE(silent->LinkUIObj);
    EXPECT_FALSE(IsSeen(silent)) << "with somebody else's line";
}

TEST_F(Labels, WhatWasSaidBehindTheCameraIsOver) {
    auto* speaker = Add<ShowInfo_ChatBox>({0, 0, -10});
    RunFrame();
    speaker->ShowPop(Line("long ago"));
    // Longer than a line lasts. The time has to run on while the speaker is out of sight, or the
    // old words would appear on turning round.
    RunSeconds(3.2f);
    speaker->object->transform.SetPosition({0, 0, 10});
    RunFrame();
    EXPECT_FALSE(IsSeen(speaker));
}

TEST_F(Labels, LongSpeechBreaksWhereverALineIsFull) {
    auto* speaker = Add<ShowInfo_ChatBox>();
    RunFrame();
    // Each added letter shifts the rest of the text, so the end of a full line falls on a
    // different character each time.
    for (std::size_t i = 1; i < 12; ++i) {  // also at a space
        const std::string words = std::string(i, 'i') + " hens lay eggs for money. What is money?";
        speaker->ShowPop(Line(words.c_str()));
        RunFrame();
        // Without this the size measured below could still be that of the text before.
        Interface::LayoutNow(*speaker->LinkUIObj->object);
        EXPECT_LE(speaker->LinkUIObj->object->GetBelow<Text>()->object->Rect()->Size().x, 314) << words;
    }
}

TEST_F(Labels, TellWhatAnActionCosts) {
    // Gathering from row 3 costs 5 and from row 4 nothing.
    SetTable<CollectionList>("Pkey,ConsumeAp\n3,5\n4,0\n");
    auto* player = entities->AddEntity<PlayerEntity>(1, "");
    player->SetPosition({0, 0, 10});
    PlayerEntity::SetMainPlayer(player);
    auto* cost = player->object->Add<ShowInfo_Damage>();
    // Reads the label right after the action, with no frame between, so the cost has to appear
    // immediately.
    const auto gather = [&](std::int32_t row) {
        FarmInteractService::DoCost(Protocol::eHelpActionType::Collect, row);
        return WordsOf(cost);
    };
    // The label gets its widget in a frame, and none has run since it was added.
    EXPECT_EQ(gather(3), "") << "too early";
    RunFrame();
    EXPECT_EQ(gather(4), "") << "it was free";
    EXPECT_EQ(gather(3), "-5");
    RunSeconds(1.4f);
    // Switched off for one frame and on for the next, which takes the label out of sight and back.
    for (const bool isThere : {false, true}) {
        player->object->SetActive(isThere);
        RunFrame();
    }
    EXPECT_TRUE(IsSeen(cost));
    // The label is back but must not repeat the old cost; the next action fills it again.
    EXPECT_EQ(WordsOf(cost), "") << "it was told already";
    EXPECT_EQ(gather(3), "-5");
    // The main player is kept outside the village and would otherwise still point to this one
    // after the test.
    PlayerEntity::SetMainPlayer(nullptr);
}

TEST_F(Labels, ANodeFollowsItsObjectUntilThatGoes) {
    Object* node = Object::Create("node", Interface::Root());
    node->GetOrAdd<UIRect>();
    auto* follower = node->Add<UISync3DPosition>();
    const Ref<Object> target = Object::Create("target", world->object);
    int ends = 0;
    follower->_TargetObject = target;
    follower->_OnTargetDestroy = {this, [&] { ++ends; }};
    target->transform.SetPosition({0, 0, 10});
    RunFrame();
    const Vector2 middle = node->Rect()->AnchoredPosition();
    target->transform.SetPosition({2, 0, 10});
    RunFrame();
    // Only the direction is checked, as the exact distance depends on the camera.
    EXPECT_GT(node->Rect()->AnchoredPosition().x, middle.x);
    EXPECT_EQ(ends, 0);
    target->Destroy();
    RunFrame();
    // One frame more than needed, so that an end reported twice would be counted.
    RunFrame();
    EXPECT_EQ(ends, 1);
    node->Destroy();
}

// Three villagers: one gets its figure from the row, one already has a figure below it, and one
// has no row at all.
TEST_F(Labels, ACreatureBecomesWhatItsRowSays) {
    SetTable<BiologyList>(
        "Pkey,BiologyModel,BiologyAiGroup,MoveSpeed,BiologyCollision,NameHeight\n"
        "7,Character/Npc/Nia,30,2,1.5,1.4\n");
    // Leads to the row whose Pkey is 7.
    constexpr std::int32_t key = 25000007;
    const auto add = [&](std::int32_t row, const char* model) {
        Object* node = Object::Create("villager", world->object);
        if (model) Object::Create(model, node);
        auto* villager = node->Add<NpcEntity>();
        villager->biologyListKey = row;
        return villager;
    };
    NpcEntity *loaded = add(key, nullptr), *placed = add(key, "figure"), *nobody = add(0, nullptr);
    // A group set beforehand wins over the row's 30, whereas the speed of 2 is taken from the row
    // all the same.
    placed->BiologyAiGroup = 40;
    RunFrame();
    FinishLoads();
    EXPECT_TRUE(loaded->entityObj->GetBelow<ShowInfo_Notice>());
    EXPECT_EQ(loaded->BiologyAiGroup, 30);
    EXPECT_EQ(placed->entityObj->Name(), "figure");
    EXPECT_EQ(placed->BiologyAiGroup, 40);
    EXPECT_TRUE(placed->aiEnable());
    EXPECT_FLOAT_EQ(placed->fightAttribute.moveSpeed, 2);
    // With key 0 there is no figure and no behaviour, and a request to show the label is refused.
    EXPECT_FALSE(nobody->entityObj);
    EXPECT_FALSE(nobody->aiEnable());
    EXPECT_FALSE(nobody->ForceShow(true));
}

class Villagers : public VillageTest {};

TEST_F(Villagers, OfferATalkToAPlayerWhoIsNear) {
    UICharShowInfo::Instance()->Init();
    Begin();
    Arrive();
    std::vector<NpcEntity*> villagers;
    for (const auto& [id, entity] : StateBasicControl::instance()->blockEntityManager()->entities())
        if (auto* villager = dynamic_cast<NpcEntity*>(entity.Get())) villagers.push_back(villager);
    ASSERT_EQ(villagers.size(), 6u);
    // Villagers of the village have negative ids, one after another in the order of the registry:
    // if the last were -2, the first would be -7.
    EXPECT_LT(villagers.back()->entityID, -1);
    EXPECT_EQ(villagers.front()->entityID, villagers.back()->entityID - 5);

    NpcEntity* villager = villagers[1];  // the first is the drummer, who has a rule of his own
    const auto* talk = villager->object->GetBelow<ShowInfo_Other>();
    const auto isOffered = [&] { return talk->LinkUIObj && talk->LinkUIObj->object->IsShownItself(); };
    PlayerEntity* player = PlayerEntity::mainPlayer();
    Object* camera = Object::Create("camera", states);
    camera->Add<Camera>()->main = true;
    camera->transform.SetPosition(villager->position() - Vector3(0, 0, 10));
    // Places the player at a distance from the villager and lets two frames pass, so the villager
    // can react and the label can follow.
    const auto go = [&](float away) {
        player->SetPosition(villager->position() + Vector3(0, 0, away));
        RunFrame();
        RunFrame();
    };
    go(1);
    EXPECT_TRUE(isOffered());
    // The offer ends somewhere between 1 and 3 units.
    go(3);
    EXPECT_FALSE(isOffered());
    villager->SetShow(false);
    go(1);
    // Being near isn't enough while the villager is hidden.
    EXPECT_FALSE(villager->IsForceShow());
    villager->SetShow(true);
    go(1);
    talk->LinkUIObj->clickBtn(0);
    EXPECT_TRUE(IsLogged("NPC")) << "as if the villager had been tapped";

    // Leaving the village has to switch the labels off as well, without being asked to.
    StateManager::ChangeState<StateEmpty>();
    EXPECT_FALSE(UICharShowInfo::Instance()->isEnable());
}

}  // namespace
