/*
 * Checks the parts that pose joints: chains that reach for a target, limits on single joints,
 * heads that look at something, and the bending of the world. Each test hangs its objects below
 * the fixture's world, which is destroyed afterwards. Chains and limits are called directly, while
 * the head and the bend work through frames. Expected angles are in degrees and follow from the
 * places of joints and targets.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/assets/Template.h"
#include "engine/core/Log.h"
#include "engine/render/Material.h"
#include "render/ik/FABRIK.h"
#include "render/ik/RotationLimit.h"
#include "render/look/BendController.h"
#include "render/look/HeadLookController.h"

// Parts of models that turn to something.

namespace {

struct Posing : testing::Test {
    ~Posing() override {
        world->Destroy();
        Frame::Run(0.1, false);
    }
    /// Joints in a row along x, one unit apart.
    std::vector<Object*> Chain(int count) {
        std::vector<Object*> joints;
        for (int i = 0; i < count; ++i) {
            joints.push_back(Object::Create("joint", i == 0 ? world : joints.back()));
            // Only the first joint sits at the origin of the world; the others are 1 from their
            // parent, so joint i starts at x = i.
            joints.back()->transform.SetLocalPosition({i == 0 ? 0 : 1, 0, 0});
        }
        return joints;
    }
    Object* At(Vector3 place) {
        Object* one = Object::Create("target", world);
        one->transform.SetPosition(place);
        return one;
    }
    Object* world = Object::Create("world");
};

TEST_F(Posing, AChainReachesItsTarget) {
    struct Case {
        Vector3 target, tip;
        float weight = 1;
        bool limits = false, singular = false;
        int passes = 30;
    };
    // A chain of four joints is 3 long. The first two targets are 1.8 away and are reached, with
    // and without rotation limits. The one at 9 is too far, so the chain stretches straight
    // towards it and its tip ends at 3. The target at x = 1.5 lies on the chain's own line, where
    // moving joints along that line would never bend it, so singularity detection is switched on.
    // With weight 0 the pose stays as it was.
    for (const Case& one : {Case{{1, 1.5f, 0}, {1, 1.5f, 0}}, Case{{1, 1.5f, 0}, {1, 1.5f, 0}, 1, true},
                            Case{{0, 9, 0}, {0, 3, 0}}, Case{{1.5f, 0, 0}, {1.5f, 0, 0}, 1, false, true},
                            Case{{0, 3, 0}, {3, 0, 0}, 0}}) {
        const auto joints = Chain(4);
        FABRIK chain(joints.front(), joints.back());
        chain.Target = At(one.target);
        chain.Weight = one.weight;
        chain.UseRotationLimits = one.limits;
        chain.DetectSingularity = one.singular;
        chain.MaxIterations = one.passes;
        chain.OnUpdate();
        EXPECT_LT(glm::distance(joints.back()->transform.Position(), one.tip), 0.05f) << one.target.x;
        for (int i = 1; i < 4; ++i)
            EXPECT_NEAR(glm::length(joints[i]->transform.LocalPosition()), 1, 0.001f)
                << "no bone is stretched";
        // FixTransforms brings back the pose from before the update, so the tip is compared
        // exactly.
        chain.FixTransforms();
        EXPECT_EQ(joints.back()->transform.Position(), Vector3(3, 0, 0));
    }
}

TEST_F(Posing, WhatIsNoChainIsNotPosed) {
    std::vector<std::string> errors;
    // The constructors report a bad chain, so the handler is needed only around them. It holds a
    // reference to the local list and must be replaced before that list goes.
    const auto before =
        Log::SetHandler([&](auto, std::string_view text, auto) { errors.emplace_back(text); });
    const auto joints = Chain(2);
    // A missing root and a root below its own tip are reported. A single joint is no error, yet it
    // is not moved either.
    FABRIK none(nullptr, joints[0]), upsideDown(joints[1], joints[0]), single(joints[0], joints[0]);
    Log::SetHandler(before);
    for (FABRIK* chain : {&none, &upsideDown, &single}) {
        chain->Target = At({0, 5, 0});
        chain->OnUpdate();
        chain->FixTransforms();
    }
    EXPECT_EQ(errors, (std::vector<std::string>{"节点不能为空！", "joint is not child of joint"}));
    EXPECT_EQ(joints[1]->transform.Position(), Vector3(1, 0, 0));
}

TEST_F(Posing, JointsTurnOnlyAsFarAsTheyCan) {
    const auto limited = [&](RotationLimit* limit, Vector3 turn) {
        limit->object->transform.SetLocalRotation(Rotation::FromEuler(turn));
        limit->Apply();
        Vector3 angles = Rotation::ToEuler(limit->object->transform.LocalRotation());
        // Angles are brought into -180 to 180 first, so a turn of -45 that is read back as 315
        // still compares as -45.
        for (int axis = 0; axis < 3; ++axis)
            angles[axis] = std::remainder(angles[axis], 360.0f);
        return angles;
    };
    const auto expect = [](Vector3 angles, Vector3 wanted) {
        EXPECT_LT(glm::distance(angles, wanted), 0.1f) << angles.x << " " << angles.y << " " << angles.z;
    };
    auto* shoulder = At({0, 0, 0})->Add<RotationLimitAngle>();
    expect(limited(shoulder, {0, 30, 0}), {0, 30, 0});
    // By default the joint may swing 45 degrees, so 80 becomes 45. Turning about z is the twist,
    // which has a limit of its own.
    expect(limited(shoulder, {0, 80, 0}), {0, 45, 0});
    shoulder->twistLimit = 20;
    expect(limited(shoulder, {0, 0, 70}), {0, 0, 20});

    auto* knee = At({0, 0, 0})->Add<RotationLimitHinge>();
    knee->Axis = {1, 0, 0};
    expect(limited(knee, {30, 0, 0}), {30, 0, 0});
    expect(limited(knee, {85, 0, 0}), {85, 0, 0});
    // The hinge's range is not the same both ways: 85 passes above, while -80 stops at -45.
    expect(limited(knee, {-80, 0, 0}), {-45, 0, 0});
    // A turn about another axis than the hinge's is taken away altogether.
    expect(limited(knee, {0, 40, 0}), {0, 0, 0});
    knee->min = knee->max = 0;
    expect(limited(knee, {20, 0, 0}), {0, 0, 0});
}

TEST_F(Posing, AHeadTurnsToItsTargetWithinLimits) {
    struct Case {
        Vector3 target;
        const char* settings;
        float yaw;
    };
    // The neck stands at height 1, as the targets do, so only yaw is needed. A target at (1, 1) in
    // x and z asks for 45 degrees, and one straight to the left asks for -90 but gets -80. A
    // threshold of 50 swallows the 45. In the last case a multiplier of 0.1 would leave a turn of
    // 4.5, but the head may lag by at most 20, so it gets 45 - 20 = 25.
    for (const Case& one : {Case{{1, 1, 1}, R"("bendingMultiplier": 1)", 45},
                            Case{{-1, 1, 1}, R"("bendingMultiplier": 1)", -45},
                            Case{{-1, 1, 0}, R"("bendingMultiplier": 1)", -80},
                            Case{{1, 1, 1}, R"("thresholdAngleDifference": 50, "maxAngleDifference": 50)", 0},
                            Case{{1, 1, 1}, R"("bendingMultiplier": 0.1, "maxAngleDifference": 20)", 25}}) {
        Object* model = Template::Read(R"({ "components": { "HeadLookController": { "segments": [
                { "firstTransform": "neck", "lastTransform": "neck/head", "responsiveness": 50, )" +
                                           std::string(one.settings) + R"( }] } },
            "nodes": [{ "name": "neck", "position": [0, 1, 0], "nodes": [{ "name": "head" }] }] })",
                                       "model")
                            ->Make(world);
        auto* look = model->Get<HeadLookController>();
        look->target = At(one.target);
        const Transform& head = model->FindDeep("head")->transform;
        const auto yaw = [&] { return std::remainder(Rotation::ToEuler(head.Rotation()).y, 360.0f); };
        for (int i = 0; i < 3; ++i)
            Frame::Run(0.1, false);
        EXPECT_NEAR(yaw(), one.yaw, 1) << one.settings;
        // Without staring the head goes back to the front, which is given more frames than the
        // turn was.
        look->stare = false;
        for (int i = 0; i < 12; ++i)
            Frame::Run(0.1, false);
        EXPECT_NEAR(yaw(), 0, 0.5f);
    }
}

TEST_F(Posing, TheWorldIsCurvedAboutAnObject) {
    Object* origin = Template::Read(R"({ "position": [5, 0, 0], "components": { "BendController": {
        "m_curvatureScale": 1000, "m_zCurvature": 2, "m_curveOrigin": "here" } }, "nodes": [{ "name": "here" }] })",
                                    "bend")
                         ->Make(world);
    Frame::Run(0.1, false);
    const ShaderValues& all = ShaderValues::ForAll();
    EXPECT_EQ(all.Vector("_CurveOrigin"), Vector4(5, 0, 0, 0));
    BendController* bend = BendController::GetInstance();
    // The point is 10 from the origin along both x and z. The squares weigh 1 and 2, giving 100 +
    // 200, so the height becomes 1 + 0.01 * 300 = 4.
    EXPECT_FLOAT_EQ(bend->Conform({15, 1, 10}).y, 1 + 0.01f * (100 + 200));
    EXPECT_EQ(bend->Conform({15, 1, 10}).y, 1) << "only after the origin has moved";
    origin->SetActive(false);
    // The scale is shared by all shaders, so switching the object off must set it to 0 or the
    // world would stay bent.
    EXPECT_EQ(all.Float("_CurvatureScale"), 0);
}

}  // namespace
