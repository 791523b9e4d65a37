/*
 * Checks small parts of the scene: effects, clips, batching, things that turn to the sun or
 * camera, fog, texture filling and tools in a hand. Most tests write the files they need, make a
 * scene from text, and then run frames and look at what is shown. Making a scene runs one frame,
 * so its components have already worked once before the first check. Loading takes further frames,
 * and errors are collected and compared as text.
 */
#include <algorithm>

#include "data/LoadFileManager.h"
#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/render/Model.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/CameraBillboardManager.h"
#include "render/TextureToolkit.h"
#include "render/VFXAnimator.h"
#include "render/VFXObject.h"
#include "render/environment/CloudPool.h"
#include "render/objects/AnimationPlayer.h"
#include "render/objects/SceneUtils.h"

namespace {

class SceneObjects : public Content {
protected:
    SceneObjects() { LoadFileManager::set_IsDownloadFinish(true); }
    ~SceneObjects() override {
        // Not every test makes a scene.
        if (scene) scene->Destroy();
        RunFrame();
    }
    void Make(std::string_view text) {
        scene = Template::Read(text, "scene")->Make();
        RunFrame();
    }
    static void Load() {
        for (int i = 0; i < 4; ++i)
            RunFrame();
    }

    Ref<Object> scene;
};

TEST_F(SceneObjects, EffectsArePlayedByTheirNames) {
    Write("Effect/Sparks.json", R"({ "position": [0, 2, 0], "components": { "VFXObject": { "boneName": "hand",
        "lifeTime": 0.35 }, "Particles": { "loops": true } } })");
    Write("Effect/Bare.json", R"({ "name": "Bare" })");
    Make(R"({ "components": { "VFXAnimator": { "vfxList": ["glow"] } }, "nodes": [
        { "name": "hand" }, { "name": "glow", "hidden": true, "components": { "VFXObject": { "lifeTime": -1 } } } ] })");
    auto* effects = scene->Get<VFXAnimator>();
    // Names are compared without regard to case, for effects in the scene as well as for loaded
    // ones.
    EXPECT_TRUE(effects->Play("GLOW"));
    EXPECT_FALSE(effects->Play("Effect/Sparks")) << "nobody has loaded it";
    int loaded = 0;
    const Callback<void()> count(scene.Get(), [&] { ++loaded; });
    effects->LoadFX("Effect/Sparks", count);
    // Sparks is asked for twice before it has come, and Bare has no VFXObject. Of these three
    // requests only one ends in a call, and Bare ends in an error.
    effects->LoadFX("Effect/Sparks", count);
    effects->LoadFX("Effect/Bare", count);
    Load();
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(TakeErrors(), std::vector<std::string>{"load vfx error : Bare"});

    const Ref<VFXObject> first = effects->Play("effect/SPARKS");
    ASSERT_TRUE(first);
    // The effect is hung from the node its boneName tells and keeps the position from its file
    // relative to it.
    EXPECT_EQ(first->object->Parent()->Name(), "hand");
    EXPECT_EQ(first->object->transform.LocalPosition(), Vector3(0, 2, 0));
    EXPECT_EQ(effects->Play("Effect/Sparks"), first) << "it begins anew";
    // The second argument asks for another copy while the first still plays; without it the same
    // object is started again.
    const Ref<VFXObject> second = effects->Play("Effect/Sparks", true);
    EXPECT_NE(second, first);
    EXPECT_TRUE(first->object->IsShown() && second->object->IsShown());
    Load();
    // The lifetime of 0.35 ends the effect although its particles loop. The negative one of the
    // glow never ends it.
    EXPECT_FALSE(first->object->IsShown()) << "its time is over";
    EXPECT_TRUE(scene->FindDeep("glow")->IsShown()) << "it has no end";

    // The effects hang from the hand and are destroyed with it, so a reference kept to them would
    // lead nowhere. LoadAndPlay must make the effect again, even though the node it names is gone.
    scene->Find("hand")->Destroy();  // another body part comes
    RunFrame();
    EXPECT_FALSE(effects->FindFX("Effect/Sparks", false));
    effects->LoadAndPlay("Effect/Sparks");
    Load();
    EXPECT_TRUE(effects->FindFX("Effect/Sparks", false));
}

TEST_F(SceneObjects, ClipsThatAreMissingAreNamed) {
    Write("Wave.json", R"({ "length": 2 })");
    Make(R"({ "components": { "ClipPlayer": { "clips": ["Wave"] }, "AnimationPlayer": {} } })");
    auto* clips = scene->Get<AnimationPlayer>();
    EXPECT_EQ(clips->GetClipLength("Wave"), 2);
    clips->Play("Wave");
    EXPECT_TRUE(clips->IsPlaying() && clips->IsPlaying("Wave"));
    clips->SetEvent("Wave", "Greet", -1);
    EXPECT_EQ(TakeErrors(), std::vector<std::string>{});
    // The message names both the method and the clip, so a missing clip is reported by each call
    // that asks for it.
    clips->SetEvent("Nod", "Greet", -1);
    clips->CrossFade("Nod", 1);
    EXPECT_EQ(TakeErrors(), (std::vector<std::string>{"AnimationPlayer.SetEvent no clip Nod",
                                                      "AnimationPlayer.CrossFade no clip Nod"}));
    clips->Stop();
    EXPECT_FALSE(clips->IsPlaying());
}

TEST_F(SceneObjects, SmallStillThingsMayBeBatched) {
    Make(R"({ "nodes": [
        { "name": "stone", "components": { "ModelRenderer": {} } },
        { "name": "strewn", "components": { "ScatterRoot": {}, "ModelRenderer": {} } },
        { "name": "wheel", "components": { "AutoRotator": { "_rps": 0.5 }, "ModelRenderer": {} } },
        { "name": "mill", "components": { "Animator": {} }, "nodes": [{ "components": { "ModelRenderer": {} } }] },
        { "name": "a_LodModelLightMap", "nodes": [{ "name": "far", "components": { "ModelRenderer": {} } },
            { "name": "a_Lod0", "nodes": [{ "name": "near", "components": { "ModelRenderer": {} } }] } ] } ] })");
    // A renderer that turns by itself or sits below an Animator can't be batched. Below a node for
    // light-mapped levels of detail, only what lies in the Lod0 branch can, so near passes and far
    // doesn't.
    const auto batched = [&](const char* name) { return SceneUtils::CheckCanStatic(*scene->FindDeep(name)); };
    EXPECT_TRUE(batched("stone") && batched("strewn") && batched("near"));
    EXPECT_FALSE(batched("wheel") || batched("far") ||
                 SceneUtils::CheckCanStatic(*scene->Find("mill")->Child(0)));
    // The limit is below 800 vertices: 799 may still be batched and 800 may not.
    for (const int count : {799, 800}) {
        auto mesh = std::make_shared<Mesh>();
        mesh->positions.resize(static_cast<std::size_t>(count));
        scene->Find("stone")->Get<ModelRenderer>()->SetMesh(mesh);
        EXPECT_EQ(batched("stone"), count < 800);
    }
    const Transform& wheel = scene->Find("wheel")->transform;
    wheel.LocalRotation();
    const float before = Rotation::ToEuler(wheel.LocalRotation()).y;
    Frame::Run(0.5, false);
    // Half a turn per second for half a second is 0.5 * 0.5 * 360 = 90 degrees.
    EXPECT_NEAR(Rotation::ToEuler(wheel.LocalRotation()).y - before, 90, 0.1);
}

TEST_F(SceneObjects, HeadsTurnToTheSunAndSignsToTheCameraOnce) {
    // The manager is shared, so it is set up before the sign is made and released at the end.
    CameraBillboardManager::GetInstance().Init();
    Make(R"({ "nodes": [
        { "name": "sun", "turn": [40, 30, 0], "components": { "Sun": {}, "LightController": {} } },
        { "name": "flower", "turn": [0, 70, 0], "components": { "LookAtSun": { "_heads": ["head"] } },
          "nodes": [{ "name": "head", "turn": [20, 0, 0] }] },
        { "name": "camera", "turn": [10, 50, 0], "components": { "Camera": { "main": true } } },
        { "name": "sign", "components": { "CameraBillboardDatePanel": {} } } ] })");
    const auto isAlong = [&](const char* name, Vector3 way) {
        // A dot product above 0.999 allows about 2.5 degrees between the two directions.
        return glm::dot(scene->FindDeep(name)->transform.Forward(), way) > 0.999f;
    };
    Transform &sun = scene->Find("sun")->transform, &camera = scene->Find("camera")->transform;
    // This is a copy of the direction, because the camera is turned below and the sign is compared
    // with where it looked at first.
    const Vector3 before = camera.Forward();
    // The head looks against the light, towards the sun. Its parent is turned by 70 degrees, so
    // its rotation has to be worked out in the world and not in the parent.
    EXPECT_TRUE(isAlong("head", -sun.Forward()));
    EXPECT_TRUE(isAlong("sign", before));
    sun.SetRotation(Rotation::FromEuler({70, 200, 0}));
    camera.SetRotation(Rotation::FromEuler({10, 90, 0}));
    // After this frame the head has followed the sun, while the sign keeps its first direction
    // although the camera has turned by 40 degrees.
    RunFrame();
    EXPECT_TRUE(isAlong("head", -sun.Forward()));
    EXPECT_TRUE(isAlong("sign", before));
    CameraBillboardManager::GetInstance().Release();
}

TEST_F(SceneObjects, FogCoversOnlyLongFlights) {
    Make(R"({ "nodes": [{ "name": "sky", "components": { "CloudPool": { "m_Foggy": "fog" } }, "nodes": [
        { "name": "fog", "components": { "ModelRenderer": {} } } ] } ] })");
    CloudPool* fog = CloudPool::cloudPoolInstance();
    ASSERT_TRUE(fog);
    Object* overlay = scene->FindDeep("fog");
    EXPECT_FALSE(fog->object->IsShown()) << "only the big map shows it";
    // The pool hid itself in its first frame and can still be reached through its instance. Even
    // when it is switched on, the overlay waits for is_Foggy.
    fog->object->SetActive(true);
    RunFrame();
    EXPECT_FALSE(overlay->IsShown());
    fog->is_Foggy = true;
    RunFrame();
    EXPECT_TRUE(overlay->IsShown());
    fog->is_Loaded = true;
    RunFrame();
    // Once loading is done, the fog fades over two of the test's frames: the first leaves half of
    // it, and the second hides the overlay and clears is_Foggy.
    EXPECT_FLOAT_EQ(overlay->Get<ModelRenderer>()->MaterialOf(0).Float("_Alpha"), 0.5f);
    RunFrame();
    EXPECT_FALSE(overlay->IsShown() || fog->is_Foggy);
}

TEST_F(SceneObjects, CoveredTexelsGrowIntoEmptyOnes) {
    // One row: a red and a blue texel with a gap of one between them.
    const std::vector<std::uint8_t> before{0, 0, 0, 0, 200, 0,   0, 255, 0, 0,
                                           0, 0, 0, 0, 100, 255, 0, 0,   0, 0};
    auto pixels = before;
    // With no passes the pixels stay as they are.
    TextureToolkit::Refine(pixels, 5, 1, {0, 0, 0, 0}, 0);
    EXPECT_EQ(pixels, before);
    TextureToolkit::Refine(pixels, 5, 1, {0, 0, 0, 0}, 1);
    // One pass fills an empty texel with the mean of its covered neighbours. The first has only
    // the red one and copies it; the gap lies between 200 red and 100 blue and becomes (100, 0,
    // 50). The red texel itself is unchanged.
    EXPECT_EQ(std::vector(pixels.begin(), pixels.begin() + 12),
              (std::vector<std::uint8_t>{200, 0, 0, 255, 200, 0, 0, 255, 100, 0, 50, 255}));
}

TEST_F(SceneObjects, ToolsAreInTheHandAsLongAsTheWorkLasts) {
    Write("Axe.model", "box");
    // The tool is told by the state's events: entering Chop sends Hold and leaving it sends Drop.
    Write("Work.json",
          R"({ "states": { "Rest": {}, "Chop": { "entered": "Hold Axe", "left": "Drop Axe" } } })");
    Make(R"({ "components": { "Animator": { "controller": "Work" }, "HandTool": { "hand": "arm" } },
              "nodes": [{ "name": "arm" }] })");
    auto* animator = scene->Get<Animator>();
    const auto shown = [&] {
        // The tool's model has to be loaded before it can be seen. A renderer without a mesh
        // counts as an empty hand.
        Load();
        const auto* tool = scene->Find("arm")->GetBelow<ModelRenderer>();
        return tool && tool->GetMesh();
    };
    EXPECT_FALSE(shown());
    animator->CrossFade("Chop", 0.2f);
    EXPECT_TRUE(shown());
    // The events come as Hold, Hold, Drop. If one Drop simply emptied the hand, the axe would
    // vanish in the middle of the work.
    animator->CrossFade("Chop", 0.2f);  // once more: the old stroke ends after the new one has begun
    EXPECT_TRUE(shown());
    animator->CrossFade("Rest", 0.2f);
    EXPECT_FALSE(shown());
    animator->Play("Chop");
    EXPECT_TRUE(shown());
    // Hiding the object must also forget what was held, or the axe would be back in the hand
    // without the work.
    scene->SetActive(false);
    scene->SetActive(true);
    EXPECT_FALSE(shown()) << "hidden it forgot the work";
    EXPECT_EQ(TakeErrors(), std::vector<std::string>{});
}

}  // namespace
