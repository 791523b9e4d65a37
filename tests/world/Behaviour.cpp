// What creatures do by themselves, and what moves or hides because somebody is there.

#include "data/rows/CreaturesRows.h"
#include "engine/motion/Animator.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/AiComponent.h"
#include "world/EntitiesTest.h"
#include "world/entities/Inhabitants.h"
#include "world/scenes/AutoAnimator.h"
#include "world/scenes/AutoTriggerHide.h"

namespace {

// tuple_cat turns the array into a tuple, so one assignment fills the four parameters in order.
// Values left out of the braces are zero: {150} becomes 150, 0, 0, 0.
AiCmd If(eAiCondition condition, eAIOp op, std::array<std::int32_t, 4> values) {
    AiCmd command{};
    command.ConditionType = static_cast<std::int32_t>(condition);
    command.ConditionOp = static_cast<std::int32_t>(op);
    std::tie(command.ConditionParam01, command.ConditionParam02, command.ConditionParam03,
             command.ConditionParam04) = std::tuple_cat(values);
    return command;
}
AiCmd Then(eAiBehavior behaviour, std::array<std::int32_t, 4> values = {}) {
    AiCmd command{};
    command.BehaviorType = static_cast<std::int32_t>(behaviour);
    std::tie(command.BehaviorParam01, command.BehaviorParam02, command.BehaviorParam03,
             command.BehaviorParam04) = std::tuple_cat(values);
    return command;
}

struct Behaviour : EntitiesTest {
    void SetUp() override {
        dog = Add(1);
        cat = Add(2, {1.2f, 0, 0});
        ai = dog->aiComponent();
        // This pointer is shared beyond the fixture. TearDown sets it back to null, or the next
        // test would find the animals of this one.
        Inhabitants::animals = entities;
    }
    void TearDown() override { Inhabitants::animals = nullptr; }

    Ref<BlockEntity> dog, cat;
    Ref<AiComponent> ai;
};
/// Those of the test go by their ids.
const AiComponent::TargetKind animals(1, [](const BlockEntity& entity, std::int32_t key) {
    // The first two values of a lock command end up here: {1, 2} means this kind, number 1, and
    // the key 2, which is the cat.
    return entity.entityID == key;
});

TEST_F(Behaviour, ConditionsCompareWhatTheCommandSaysWithWhatIs) {
    using enum eAiCondition;
    // The value of the command stands on the left of the operator, and distances count in
    // hundredths. With the cat at 1.2 it is 150 >= 120, which holds; at 1.6 it is 150 >= 160,
    // which doesn't.
    const auto isNear = If(TargetDist, eAIOp::GE, {150});
    EXPECT_TRUE(ai->Check(If(None, eAIOp::None, {})));
    EXPECT_FALSE(ai->Check(isNear)) << "nobody is looked at";
    // The third value is the range in the same hundredths: 100 doesn't reach the cat at 1.2, 200
    // does.
    EXPECT_FALSE(ai->Do(Then(eAiBehavior::LockOnTargetRange, {1, 2, 100}), 0)) << "out of range";
    ASSERT_TRUE(ai->Do(Then(eAiBehavior::LockOnTargetRange, {1, 2, 200}), 0));
    EXPECT_TRUE(ai->Check(isNear));
    cat->SetPosition({1.6f, 0, 0});
    EXPECT_FALSE(ai->Check(isNear));
    // Nobody has the id 9. A lock that finds nobody fails without letting go of the cat.
    EXPECT_FALSE(ai->Do(Then(eAiBehavior::LockOnTarget, {1, 9}), 0));
    EXPECT_TRUE(ai->Check(If(TargetType, eAIOp::EQ, {1, 2, 1}))) << "the one before stays";

    // The leading 2 asks for the flag of the target. As long as the cat has no AiComponent, even
    // NE isn't met: there is nothing to compare with.
    EXPECT_FALSE(ai->Check(If(Flag, eAIOp::NE, {2, 5, 1}))) << "it has no will of its own";
    cat->aiComponent()->_setLocalAiFlag(5, true);
    EXPECT_TRUE(ai->Check(If(Flag, eAIOp::EQ, {2, 5, 1})));
    // An operator without a meaning counts as not met, although the flag does have the value.
    EXPECT_FALSE(ai->Check(If(Flag, static_cast<eAIOp>(7), {2, 5, 1})));
    ai->Do(Then(eAiBehavior::GlobalFlag, {5, 1}), 0);
    EXPECT_TRUE(cat->aiComponent()->Check(If(Flag, eAIOp::EQ, {0, 5, 1}))) << "everybody's";
    // Global flags belong to no component, so they would last into later tests.
    AiComponent::ClearGlobalAiFlag();
    EXPECT_FALSE(AiComponent::GetGlobalAiFlag(5));
    // Nobody unlocks the target here: one that is destroyed stops counting by itself.
    cat->object->Destroy();
    EXPECT_FALSE(ai->Check(If(TargetCheck, eAIOp::EQ, {1})));
}

TEST_F(Behaviour, DeedsTurnWalkAndEnd) {
    Object* body = Object::Create("body");
    // Half a turn may come out as 180 or as -180; abs makes them the same.
    const auto bodyFaces = [=] { return std::abs(Rotation::ToEuler(body->transform.Rotation()).y); };
    dog->Load("Dog", body);
    ai->Do(Then(eAiBehavior::LockOnTarget, {1, 2}), 0);
    // The cat stands towards +x, which is 90 degrees, and the command adds 90 to that: 180.
    ai->Do(Then(eAiBehavior::FaceTo, {2, 90}), 0);
    EXPECT_NEAR(dog->direction(), 180, 0.1) << "past the one that it looks at";
    EXPECT_NEAR(bodyFaces(), 0, 1) << "the body comes after it";
    RunFrame();
    EXPECT_GT(bodyFaces(), 45);
    for (int i = 0; i < 20; ++i)
        RunFrame();
    EXPECT_NEAR(bodyFaces(), 180, 0.1);
    EXPECT_FALSE(ai->Do(Then(static_cast<eAiBehavior>(42)), 0));
    EXPECT_FALSE(ai->AnimalInteract()) << "it wasn't allowed";
    // AnimalInteract needs this flag, and then refuses further calls until FinishlInteract.
    ai->Do(Then(eAiBehavior::LocalFlag, {AiComponent::CanInteract, 1}), 0);
    EXPECT_TRUE(ai->AnimalInteract());
    EXPECT_FALSE(ai->AnimalInteract());
    ai->FinishlInteract();
    EXPECT_TRUE(ai->AnimalInteract());
    EXPECT_TRUE(ai->Do(Then(eAiBehavior::Destory), 0));
    RunFrame();
    EXPECT_FALSE(dog);
}

TEST_F(Behaviour, ThingsMoveWhileSomebodyStandsThere) {
    Object* gate = Object::Create("gate", cat->object->Parent());
    gate->transform.SetPosition({10, 3, 0});
    // The field is filled inside the callback, while the component is being made. Its place is an
    // untyped pointer, so the cast must name exactly the type of the field.
    auto* watch = static_cast<AutoAnimator*>(gate->Add(ComponentKindOf<AutoAnimator>(), [&](Component& made) {
        Binder binder;
        made.Bind(binder);
        *static_cast<Ref<Object>*>(binder.FindField("root")->place) = gate;
    }));
    EXPECT_FALSE(watch->CheckPlayerHit());
    // 0.9 away on both axes and 3 below the gate still counts as standing there: the height keeps
    // nobody out.
    cat->SetPosition({10.9f, 0, -0.9f});
    EXPECT_TRUE(watch->CheckPlayerHit());
    cat->SetShow(false);
    EXPECT_FALSE(watch->CheckPlayerHit());
}

TEST_F(Behaviour, BushesGiveWayToBuildings) {
    const auto add = [&](std::int32_t type, float x) {
        Object* object = Object::Create("thing", cat->object->Parent());
        object->transform.SetPosition({x, 0, 50});
        auto* hide = object->Add<AutoTriggerHide>();
        hide->Type = type;
        hide->Size = {2, 2};
        return object;
    };
    Object* bush = add(AutoTriggerHide::Hide, 0);
    auto* leaves = bush->Add<ModelRenderer>();
    Ref<Object> house = add(AutoTriggerHide::Stay, 1), barn = add(AutoTriggerHide::Stay, -1);
    // Two frames pass before each look, so that what was moved or destroyed just before has
    // reached the renderer.
    const auto isSeen = [&] {
        RunFrame();
        RunFrame();
        return leaves->IsOn();
    };
    EXPECT_FALSE(isSeen());
    house->Destroy();
    EXPECT_FALSE(isSeen()) << "the other still stands there";
    // At 9 the barn no longer touches the bush at 0, as both are only 2 wide. Hiding isn't final:
    // the bush comes back.
    barn->transform.SetPosition({9, 0, 50});
    EXPECT_TRUE(isSeen());
}

}  // namespace
