/*
 * Plays crop clips through GPUSkinningPlayer and checks the numbers that reach the renderer. The
 * fixture writes and loads the assets and makes one crop; the tests play states, run frames and
 * read the renderer's value or the texts that events add. What a check expects depends on how many
 * frames were run since Play.
 */
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/skinning/GPUSkinningPlayer.h"

namespace {

using enum CropState;

/// A crop of two parts with a short, a looping and a long clip.
struct Skinning : Content {
    // All files come before the first load, as the template names the skinning data, which names
    // clips and parts. Both loads ask for "Corn", and the type asked for picks the file.
    Skinning() {
        Write("Part.model", "box");
        Write("Moves.json", R"({ "states": {
            "SW_crop01_seedling": { "clip": { "length": 1, "tracks": [
                { "part": "ear", "position": [[0, [0, 0, 0]], [1, [0, 1, 0]]] } ] } },
            "SW_crop03_final": { "clip": { "length": 0.5, "loop": true } },
            "SW_crop04_harvest": { "clip": { "length": 2 } } } })");
        Write("Corn.skinning", R"({ "clips": "Moves", "parts": { "stem": "Part", "ear": "Part" } })");
        Write("Corn.json", R"({ "components": { "GPUSkinningPlayer": { "AnimData": "Corn" } } })");
        data = Assets::LoadNow<GPUSkinningAnimData>("Corn");
        crop = Assets::LoadNow<Template>("Corn")->Make()->Get<GPUSkinningPlayer>();
    }
    ~Skinning() override {
        crop->object->Destroy();
        RunFrame();
    }
    // x is the frame shown, y the clip's last frame, z the pixel where the clip begins and w the
    // pixels of one frame, 2 bones * 3.
    Vector4 Frame() const { return crop->object->Get<ModelRenderer>()->values.Vector("_FrameProperty"); }
    static void Pass(int tenths) {
        for (int i = 0; i < tenths; ++i)
            RunFrame();
    }
    std::shared_ptr<const GPUSkinningAnimData> data;
    GPUSkinningPlayer* crop = nullptr;
};

TEST_F(Skinning, ClipsLieOneAfterTheOtherInThePicture) {
    ASSERT_EQ(data->Clips.size(), 3);
    EXPECT_EQ(data->NumBones, 2);
    EXPECT_EQ(data->Clips[0].fps, 30);
    EXPECT_EQ(data->Clips[1].pixelSegmentation, 30 * 2 * 3);
    EXPECT_EQ(data->Clips[2].pixelSegmentation, (30 + 15) * 2 * 3);
    // The clips have 30, 15 and 60 frames, and 105 * 2 * 3 = 630; 16 by 32 would hold only 512.
    EXPECT_EQ(Vector2(data->TextureWidth, data->TextureHeight), Vector2(32, 32)) << "for 630 pixels";
    EXPECT_NEAR(data->Clips[0].frames[15].matrices[1][3].y, 0.5f, 0.001f);
    EXPECT_EQ(data->Clips[0].frames[15].matrices[0][3].y, 0);
}

TEST_F(Skinning, StatesFollowEachOtherUntilOneLoops) {
    const CropState order[] = {Seedling, Growing, Final, Harvest};
    crop->PlaySequence(order);
    EXPECT_EQ(Frame(), Vector4(0, 29, 0, 6));
    Pass(6);
    EXPECT_NEAR(Frame().x, 14.5f, 0.1f);
    Pass(40);
    EXPECT_TRUE(crop->IsPlaying());
    // Growing is passed over, and final begins after seedling's 30 frames of 6 pixels.
    EXPECT_EQ(Frame().z, 180) << "there is no clip for growing";
    // The second argument is a share of the clip: 0.5 * 59 = 29.5. One second is left, which the
    // 12 tenths outlast.
    crop->Play(Harvest, 0.5f);
    EXPECT_NEAR(Frame().x, 29.5f, 0.01f);
    Pass(12);
    EXPECT_FALSE(crop->IsPlaying());
    EXPECT_EQ(Frame().x, 59);
    crop->Play(Growing);
    EXPECT_FALSE(crop->IsPlaying());
}

TEST_F(Skinning, EventsComeOnceARound) {
    std::string told;
    const auto tell = [&](CropState state, float time, const char* text) {
        GPUSkinningEvent event{state, time};
        event.Parameter = text;
        event.PCallback = {crop, [&](const std::string& parameter) { told += parameter; }};
        crop->AddEvent(event);
    };
    tell(Seedling, 0.5f, "half ");
    tell(Seedling, 1, "end ");
    tell(Final, 0, "loop ");
    tell(Growing, 0, "never ");
    crop->Play(Seedling);
    Pass(5);
    EXPECT_EQ(told, "");
    Pass(10);
    EXPECT_EQ(told, "half end ");
    crop->SetSpeed(4);
    crop->Play(Seedling);
    // At this speed the one-second clip moves 0.4 a pass, and no event may be skipped or repeated.
    Pass(4);
    EXPECT_EQ(told, "half end half end ");
    crop->Play(Final);
    Pass(30);
    EXPECT_EQ(told, "half end half end loop ") << "in the first round only";
}

TEST_F(Skinning, EffectsComeWithTheMotion) {
    Write("Puffing.json",
          R"({ "nodes": [{ "name": "puff", "hidden": true, "components": { "VFXObject": {} } }],
        "components": { "GPUSkinningPlayer": { "AnimData": "Corn" }, "VFXAnimator": { "vfxList": ["puff"] },
                        "BridgeVFX": { "Events": [{ "State": 3, "Time": 0.5, "Parameter": "Puff" }] } } })");
    Object* puffing = Assets::LoadNow<Template>("Puffing")->Make();
    RunFrame();
    puffing->Get<GPUSkinningPlayer>()->Play(Harvest);
    Pass(4);
    EXPECT_FALSE(puffing->Find("puff")->IsShown());
    // Events count in seconds, not shares: the clip lasts 2 seconds, yet the puff shows within 7
    // tenths.
    Pass(3);
    EXPECT_TRUE(puffing->Find("puff")->IsShown());
    puffing->Destroy();
}

}  // namespace
