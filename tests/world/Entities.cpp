/*
 * Checks how entities are filed by place, loaded, animated, walked about and reported to the
 * server. After a plain check of the cell registry, the tests add entities to the fixture's world,
 * give an order such as a load or a walk, let frames or seconds run and then look at position,
 * animation and callback counts. The fixture's isFree decides which steps are open, sent gathers
 * outgoing messages and TakeLog hands out logged lines, so what an order causes can be read there
 * too.
 */
#include <limits>

#include "data/AutoAddressablesReleaseInstance.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "world/EntitiesTest.h"
#include "world/PathFindComponent.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Entities = EntitiesTest;

TEST(BlockManager, FilesByCellsAndSearchesOnlyThose) {
    struct Thing : Tracked {};
    BlockManager<Thing> cells(20);
    // x and z each become 32767 plus the coordinate divided by 20, cut towards zero: 25 gives
    // 32768 and -45 gives 32765. The key is the first times 65536 plus the second, so 2147483648 +
    // 32765; the height of 9 plays no part.
    EXPECT_EQ(cells.Vector3ToKey({25, 9, -45}), 2147516413u);
    // Cutting towards zero sends everything between -20 and 20 to the same number.
    EXPECT_EQ(cells.FloatToPartKey(-10), cells.FloatToPartKey(10)) << "the middle cell is twice as wide";
    EXPECT_EQ(cells.FloatToPartKey(-30), 32766u);
    // Far too large a place is held at 65534, which is 32767 above the middle cell.
    EXPECT_EQ(cells.FloatToPartKey(1e30f), 65534u);
    // No value is expected here; the call just has to come back.
    cells.FloatToPartKey(std::numeric_limits<float>::quiet_NaN());

    Thing near, far;
    cells.ResetEntity(near, {5, 0, 5}, {5, 0, 5});
    // The old place comes first, then the new one. A move within a cell must not file the thing
    // twice, and far shows that the old place needn't have held it.
    cells.ResetEntity(near, {5, 0, 5}, {6, 0, 6});
    cells.ResetEntity(far, {0, 0, 0}, {500, 0, 500});
    EXPECT_EQ(cells.blockDataKeys().size(), 2u);
    int offered = 0;
    // Never true for the few things here, so the search runs through all it can offer and returns
    // false.
    const auto count = [&](Thing&) { return ++offered == 100; };
    EXPECT_FALSE(cells.FindEntity({5, 0, 5}, 0.0f, count));
    EXPECT_EQ(offered, 1);
    EXPECT_TRUE(
        cells.FindEntity({-1000, 0, -1000}, {1000, 0, 1000}, [&](Thing& thing) { return &thing == &far; }));
    EXPECT_FALSE(cells.FindEntity({-300, 0, 0}, 5.0f, nullptr));

    // A test may take out what it is offered, and with the last one the cell.
    Thing neighbour;
    cells.ResetEntity(neighbour, {5, 0, 5}, {5, 0, 5});
    offered = 0;
    // near and neighbour share a cell. The second must still be offered after the first is removed
    // in mid-search, and once both are gone only the cell of far remains.
    cells.FindEntity({5, 0, 5}, [&](Thing& thing) {
        ++offered;
        cells.RemoveEntity(thing, {5, 0, 5});
        return false;
    });
    EXPECT_EQ(offered, 2);
    EXPECT_EQ(cells.blockDataKeys().size(), 1u);
}

TEST_F(Entities, RegistriesKnowWhoIsThereAndWhere) {
    Ref<BlockEntity> entity = Add(7, {5, 0, 5});
    EXPECT_EQ(entity->object->Name(), "BlockEntity 7");
    // An id in use is refused with null, and the first entity keeps it.
    EXPECT_EQ(entities->AddEntity<BlockEntity>(7, ""), nullptr);
    EXPECT_FALSE(entities->RemoveEntity(8, true));

    const auto finds = [&](Vector3 place) {
        return entities->FindEntity(place, [&](BlockEntity& found) { return &found == entity; });
    };
    EXPECT_TRUE(finds({5, 0, 5}));
    // SetPosition has to file the entity anew, or the searches would go on offering it at its old
    // place.
    entity->SetPosition({95, 0, 5});
    EXPECT_FALSE(finds({5, 0, 5}));
    EXPECT_TRUE(entities->FindEntity({97, 0, 5}, {92, 0, 7}, nullptr)) << "corners come in any order";

    // Whoever destroys the object itself needs no registry, and the id is free at once.
    entity->object->Destroy();
    EXPECT_EQ(entities->FindEntity(7), nullptr);
    EXPECT_FALSE(entities->FindEntity({95, 0, 5}, nullptr));
    BlockEntity* next = Add(7);
    EXPECT_EQ(entities->FindEntity(7), next);
    Add(8);
    entities->Clear(true);
    EXPECT_THAT(entities->entities(), IsEmpty());
    EXPECT_FALSE(entities->FindEntity({0, 0, 0}, nullptr));
}

TEST_F(Entities, TheModelAskedForLastIsShown) {
    BlockEntity* entity = Add(1);
    int loads = 0;
    entity->actionLoad.Add({this, [&](ObjectEntity&) { ++loads; }});
    // False means that the model isn't there yet. Of these three requests only the last model may
    // appear: the hair's reference count returns to 0, and asking for the person twice still tells
    // actionLoad once.
    EXPECT_FALSE(entity->Load("Avatar/man_hair_1"));
    EXPECT_FALSE(entity->Load("models/Person"));
    EXPECT_FALSE(entity->Load("models/Person"));
    EXPECT_TRUE(LoadFileManager::IsLoading()) << "the village waits for its models";
    FinishLoads();
    RunFrame();
    EXPECT_EQ(AutoAddressablesReleaseInstance::GetRefCount("Avatar/man_hair_1"), 0);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(entity->object->ChildCount(), 1);
    EXPECT_TRUE(entity->animator);
    // A model already shown is ready at once, and actionLoad isn't told again.
    EXPECT_TRUE(entity->Load("models/Person"));
    EXPECT_EQ(loads, 1);

    // A part of the model may take the model's place, and keeps no entity of its own.
    Ref<Object> part = Object::Create("part", entity->entityObj);
    part->Add<ObjectEntity>();
    // The part hangs below the very model it replaces, so it has to be taken out before that model
    // goes.
    EXPECT_TRUE(entity->Load(std::nullopt, part));
    RunFrame();
    EXPECT_EQ(entity->entityObj, part);
    EXPECT_TRUE(part && part->IsShown());
    EXPECT_EQ(part->Get<ObjectEntity>(), nullptr);

    // A load that fails still ends as loaded, just without an object, so nobody waits for it
    // forever.
    EXPECT_FALSE(entity->Load("nowhere"));
    FinishLoads();
    EXPECT_TRUE(entity->isLoaded());
    EXPECT_FALSE(entity->entityObj);
    EXPECT_TRUE(entity->Load(""));
    // The person made it 1; the part, the failing address and the last call add one each.
    EXPECT_EQ(loads, 4);
}

TEST_F(Entities, AnimationsFollowEachOther) {
    BlockEntity* entity = Add(1);
    entity->Load("models/Person");
    FinishLoads();
    // Of 2.25 rounds only the fraction counts, so the animation starts a quarter of the way in.
    entity->PlayAnimation("ID_idle01", 0, 2.25f);
    EXPECT_NEAR(entity->animator->Now().share, 0.25f, 0.01f);
    EXPECT_FALSE(entity->AddAnimation("ID_idle01", true, true));
    entity->AddAnimation("AC_wave01", true, true);
    entity->AddAnimation("ID_idle01", false, false);
    EXPECT_FALSE(entity->CanMove());
    RunSeconds(0.3f);
    EXPECT_EQ(entity->animator->Now().name, "AC_wave01") << "what loops gives way at once";
    // The wave still plays 1.9 seconds after it was queued; by 2.5 it has given way to the idle
    // animation, and the entity can move again.
    RunSeconds(1.6f);
    EXPECT_EQ(entity->currentAniName(), "AC_wave01") << "what doesn't is played to its end";
    RunSeconds(0.6f);
    EXPECT_EQ(entity->animator->Now().name, "ID_idle01");
    EXPECT_TRUE(entity->CanMove());
}

TEST_F(Entities, WalkToAPlaceAndTurnThere) {
    BlockEntity* entity = Add(1);
    entity->Load("models/Person");
    FinishLoads();
    int arrived = 0;
    entity->moveCallBack = {this, [&](BlockEntity&) { ++arrived; }};
    // Four steps in one second, so it is at -2 after half of it. The last argument, false, keeps
    // the walk from the server, which is why sent stays empty.
    EXPECT_TRUE(entity->MoveTo({-4, 0, 0}, 1, true, false));
    RunSeconds(0.5f);
    ExpectNear(entity->position(), {-2, 0, 0});
    EXPECT_NEAR(entity->direction(), 270, 0.1f);
    EXPECT_EQ(entity->currentAniName(), "MO_move02_run");
    EXPECT_EQ(arrived, 0);
    RunSeconds(1);
    ExpectNear(entity->position(), {-4, 0, 0});
    EXPECT_EQ(entity->currentAniName(), "ID_idle01");
    EXPECT_EQ(arrived, 1);
    EXPECT_THAT(sent, IsEmpty());
    // This is a direction, not a place: from -4 the place -1 would lie at 90. The result of -90 is
    // the same heading the walk gave as 270, so headings can't be compared as plain numbers.
    entity->FaceTo({-1, 0, 0}, 0);
    EXPECT_EQ(entity->direction(), -90);
}

TEST_F(Entities, GoPastWhatIsInTheWay) {
    BlockEntity* entity = Add(1);
    const float straight = 0, right = 30, left = -30, farLeft = -60;
    for (const auto& [open, taken] : std::vector<std::pair<std::vector<float>, float>>{
             {{straight, right}, straight}, {{right, left}, right}, {{farLeft}, farLeft}}) {
        entity->SetPosition({0, 0, 0});
        // Opens a step whose angle, 0 along z and growing towards x, is within a degree of a
        // listed one. The cases show the order of choice: straight ahead first, right before left,
        // and up to 60 degrees aside if need be.
        isFree = [&, &open = open](Vector3 from, Vector3 to) {
            const float angle = glm::degrees(std::atan2(to.x - from.x, to.z - from.z));
            return std::any_of(open.begin(), open.end(),
                               [&](float one) { return std::abs(one - angle) < 1; });
        };
        EXPECT_TRUE(entity->MoveDir({0, 0, 1}, 0.2f, true, false));
        const float turn = glm::radians(taken);
        // A step of 0.2 seconds is 1 long here, so the goal is just the sine and cosine of the
        // taken angle.
        ExpectNear(entity->moveTo, {std::sin(turn), 0, std::cos(turn)});
    }
    // This also replaces the last lambda, which refers to variables of the loop that are gone by
    // now.
    isFree = [](Vector3, Vector3) { return false; };
    EXPECT_FALSE(entity->MoveDir({0, 0, 1}, 0.2f, true, false));
    EXPECT_FALSE(entity->MoveTo({9, 0, 9}, 1, true, true));
}

TEST_F(Entities, TellTheServerNoMoreOftenThanItAnswers) {
    BlockEntity* entity = Add(1);
    entity->StopMove({3, 0, 4}, true);
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].message, 8401);
    EXPECT_THAT(sent[0].values, ElementsAre(3, 4, 0)) << "no time is left, and it is a number";
    RunSeconds(0.4f);
    EXPECT_EQ(sent.size(), 2u) << "a stop is told twice";

    // What comes while the wait runs is merged.
    sent.clear();
    for (int i = 1; i <= 6; ++i) {
        // Six orders in six frames, each with a new goal, may cause two messages only.
        entity->MoveTo(entity->position() + Vector3(1, 0, 0), 1, true, true);
        RunFrame();
    }
    EXPECT_EQ(sent.size(), 2u);

    // The echo is the time passed since echoMoveSendTime. One of 0.3 seconds sets the wait to 0.4,
    // and a quicker one of 0.1 doesn't lower it.
    BlockEntity::echoMoveSendTime = Clock::Now() - 0.3;
    BlockEntity::MeasureMoveEcho();
    EXPECT_NEAR(BlockEntity::currentMoveSendTime, 0.4f, 0.001f);
    BlockEntity::echoMoveSendTime = Clock::Now() - 0.1;
    BlockEntity::MeasureMoveEcho();
    EXPECT_NEAR(BlockEntity::currentMoveSendTime, 0.4f, 0.001f);

    // Minutes in the background don't silence the next stops.
    BlockEntity::echoMoveSendTime = Clock::Now() - 300;
    BlockEntity::MeasureMoveEcho();
    sent.clear();
    entity->StopMove(true);
    // Both messages of the stop must be out within this second, so the echo of 300 seconds can't
    // have become the wait.
    RunSeconds(1);
    EXPECT_EQ(sent.size(), 2u);
}

TEST_F(Entities, PlayAnActionWhenTheStepHasEnded) {
    BlockEntity* entity = Add(1);
    EXPECT_FALSE(entity->PlayAction(999, {0, 0, 0}, 0, 0, true));
    EXPECT_THAT(sent, IsEmpty());
    entity->MoveTo({2, 0, 0}, 0.5f, true, false);
    RunFrame();
    // The step of half a second is still under way, so false means put off here, not refused: 0.7
    // seconds later the entity stands at the action's place, turned to 90, and waves.
    EXPECT_FALSE(entity->FixAction(1, {3, 0, 0}, 90, 0));
    EXPECT_FALSE(entity->IsAnimationPlay("AC_wave01"));
    RunSeconds(0.7f);
    EXPECT_TRUE(entity->IsAnimationPlay("AC_wave01"));
    ExpectNear(entity->position(), {3, 0, 0});
    EXPECT_EQ(entity->direction(), 90);
}

TEST_F(Entities, FollowAWayToItsEnd) {
    BlockEntity* entity = Add(1);
    auto* path = entity->pathFind();
    int arrived = 0;
    const PathFindComponent::Arrived count(this, [&](BlockEntity&) { ++arrived; });
    // Arrival allows 0.1 beyond the wanted distance of 1. At 1.1 the entity counts as there and
    // the callback runs at once; at 1.11 it has to walk.
    EXPECT_TRUE(path->MovePath({1.1f, 50, 0}, 1, false, count, true)) << "heights don't count";
    EXPECT_FALSE(path->MovePath({1.11f, 0, 0}, 1, false, count, true));
    EXPECT_EQ(arrived, 1);

    // What begins at the arrival is a walk of its own, and nobody halts in between.
    entity->Load("models/Person");
    FinishLoads();
    // Breaks off the walk begun at 1.11 without telling its arrival, so arrived stays 1.
    entity->StopMove(false);
    path->MovePath({5, 0, 0}, 0, false,
                   {this,
                    [&](BlockEntity&) {
                        // Runs inside the arrival of the first walk, so the component has to be
                        // done with that walk before it calls, or it would wipe out the new one.
                        path->MovePath({5, 0, 5}, 0, false, count, true);
                    }},
                   true);
    RunSeconds(0.6f);
    // The corner comes after about a second, so the frames around it are looked at one by one; a
    // single idle one would fail.
    for (int i = 0; i < 20; ++i) {
        RunFrame();
        EXPECT_EQ(entity->currentAniName(), "MO_move02_run");
    }
    EXPECT_TRUE(entity->pathFindEnable());
    EXPECT_EQ(arrived, 1);
    RunSeconds(0.7f);
    EXPECT_EQ(arrived, 2);
    ExpectNear(entity->position(), {5, 0, 5});
    EXPECT_FALSE(entity->pathFindEnable());

    // With no speed the goal could never be reached, so the walk is refused and leaves no walking
    // state behind.
    entity->fightAttribute.moveSpeed = 0;
    EXPECT_FALSE(path->MovePath({9, 0, 9}, 0, false, count, true));
    EXPECT_FALSE(entity->IsMoving() || entity->pathFindEnable());
}

TEST_F(Entities, BeginAWalkAnewWhenStuck) {
    BlockEntity* entity = Add(1);
    auto* path = entity->pathFind();
    int arrived = 0;
    const PathFindComponent::Arrived count(this, [&](BlockEntity&) { ++arrived; });
    // Reading takes the lines out of the log, so each call returns only the attempts since the
    // last one.
    const auto tries = [&] {
        auto lines = TakeLog();
        std::erase_if(lines, [](const std::string& line) { return !line.starts_with("TryMovePath"); });
        return lines;
    };

    path->TryMovePath({0.05f, 0, 0}, 0, true, count);
    RunSeconds(0.5f);
    EXPECT_EQ(arrived, 1) << "who is there already doesn't move, but isn't stuck";
    EXPECT_THAT(tries(), ElementsAre("TryMovePath counter:0"));

    isFree = [](Vector3, Vector3) { return false; };
    // With every step blocked the first attempt is followed by three more, and then it ends
    // without telling an arrival.
    path->TryMovePath({5, 0, 0}, 0, true, count);
    RunSeconds(1);
    EXPECT_THAT(tries(), ElementsAre("TryMovePath counter:0", "TryMovePath counter:1",
                                     "TryMovePath counter:2", "TryMovePath counter:3"));
    EXPECT_EQ(arrived, 1);

    path->TryMovePath({5, 0, 0}, 0, true, count);
    // A stop from outside ends the attempts as well, so only the first is logged.
    entity->StopMove(false);
    RunSeconds(0.5f);
    EXPECT_EQ(tries().size(), 1u);

    // Without isFree nothing is in the way, and a walk that gets on isn't begun anew.
    isFree = nullptr;
    path->TryMovePath({5, 0, 0}, 0, true, count);
    RunSeconds(1.5f);
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(tries().size(), 1u);
}

}  // namespace
