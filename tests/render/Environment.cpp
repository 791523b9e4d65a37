/*
 * Checks how light, weather, seasonal objects and the sky follow a change of status, at moments
 * where the blended value can be worked out by hand. Most tests read a small scene from text, take
 * the instance its component provides, set a status, run for some time and compare the sun, the
 * fog or the shader values. The parameter tables are tested without a scene. Shader values, keys
 * and the map flags are shared by all tests, so the scene must be destroyed, and a frame run,
 * before the next one starts.
 */
#include "engine/render/Environment.h"

#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Sun.h"
#include "engine/system/Settings.h"
#include "render/environment/LightController.h"
#include "render/environment/SceneGlobals.h"
#include "render/environment/SceneManager.h"
#include "render/environment/SeasonsUpDateManager.h"
#include "render/environment/SkyBoxControl.h"

namespace {

using enum SceneStatus::Season;
using enum SceneStatus::Time;
using Weather = SceneStatus::Weather;

class Surroundings : public Content {
protected:
    // The two flags are static and would change the rain of later tests. The frame after Destroy
    // is needed because a scene's instance and its shared values are given up only then.
    ~Surroundings() override {
        SceneLightSetting::isBigMap = SceneLightSetting::isGuidedFarm = false;
        if (scene) scene->Destroy();
        RunFrame();
    }
    // The frame lets the components start, so Instance() can be asked right after this. A test
    // that makes a second scene destroys the first one itself.
    void Make(std::string_view text) {
        scene = Template::Read(text, "scene")->Make();
        RunFrame();
    }
    static void Run(float seconds) { Frame::Run(seconds, false); }
    static Vector4 Factors() { return SceneGlobalProps::StatusBlendFactors.Get(); }
    static bool IsRaining() { return ShaderValues::ForAll().IsOn("_RAIN_ON"); }

    Ref<Object> scene;
};

TEST_F(Surroundings, EachSeasonAndTimeHasItsCell) {
    // Every cell starts at 3. The weather isn't part of a cell, so a rainy fall day finds the 5 of
    // the fall day. A season outside the four is ignored when written and reads as 0, not as the 3
    // of the start.
    FloatParameter number(3);
    number.SetValue({Fall, Day}, 5);
    number.SetValue({SceneStatus::Season{4}, Day}, 7);
    EXPECT_EQ(number.GetValue({Fall, Day, Weather::Rain}), 5);
    EXPECT_EQ(number.GetValue({Winter, Dawn}), 3);
    EXPECT_EQ(number.GetValue({SceneStatus::Season{4}, Day}), 0);
    // Halfway from 3 to 5. The copy after it goes from the first status to the second.
    EXPECT_EQ(number.LerpValue({Winter, Dawn}, {Fall, Day}, 0.5f), 4);
    number.CopyValue({Fall, Day}, {Winter, Dawn});
    EXPECT_EQ(number.GetValue({Winter, Dawn}), 5);
    const ColorParameter color(Color{1, 1, 1, 1});
    // For colours, a time outside the table gives opaque black.
    EXPECT_EQ(color.GetValue({Spring, SceneStatus::Time{-1}}), (Color{0, 0, 0, 1}));
    // Dark weather of strength 0.5 takes white down to 0.5, and half the way there is 0.75. Alpha
    // is dimmed like the other channels.
    const Color dull = color.LerpWeatherValue({}, {.weather = Weather::Dark}, 0.5f, 0.5f);
    EXPECT_EQ(dull, (Color{0.75f, 0.75f, 0.75f, 0.75f}));
}

TEST_F(Surroundings, ASceneChangesLittleByLittle) {
    Make(R"({ "components": { "Sun": {}, "SceneManager": { "TransitionDuration": 1, "m_Weather": 0.5,
        "lightSetting": { "mainLightPitch": [10, 50, 20, 40], "mainLightSize": [1, 1, 1, 0.5],
                          "mainLightColor": ["#ffffff", "#ffffff", "#ffffff", ["#808080", "#808080", "#808080", "#808080"]] }
        } } })");
    EXPECT_FALSE(errors.empty()) << "a row that is neither one value nor four";
    errors.clear();
    scene->Destroy();
    // The four numbers of a row go by time of day: dawn 10, day 50, dusk 20 and night 40. No
    // season is told apart here, so a winter night has 40 as well.
    Make(R"({ "components": { "Sun": {}, "SceneManager": { "TransitionDuration": 1, "m_Weather": 0.5,
        "lightSetting": { "mainLightPitch": [10, 50, 20, 40], "mainLightSize": [1, 1, 1, 0.5] } } } })");
    SceneManager* light = SceneManager::Instance();
    ASSERT_TRUE(light);
    const Sun* sun = scene->Get<Sun>();
    const auto pitch = [&] { return Rotation::ToEuler(scene->transform.Rotation()).x; };
    EXPECT_NEAR(pitch(), 50, 0.01) << "a spring day at first";
    EXPECT_EQ(Factors(), Vector4(0, 0, 0, 1));

    // With the 0 the change is spread over TransitionDuration; without a second argument, as
    // further down, it is made at once. A status that is asked for during a blend is dropped, not
    // queued.
    light->SetStatus({Winter, Night}, 0);
    light->SetStatus({Summer, Dusk}, 0);  // comes too late
    EXPECT_TRUE(SceneGlobalKeys::GetNightKey() && SceneGlobalKeys::GetWinterKey())
        << "from the first frame on";
    // The keys switch at the start while the factors begin at 0 and follow the blend. After 0.5 of
    // 1 second the pitch is halfway from 50 to 40, which is 45.
    EXPECT_EQ(Factors().w, 0);
    Run(0.5f);
    EXPECT_NEAR(pitch(), 45, 0.01);
    EXPECT_EQ(Factors(), Vector4(0.5f));
    EXPECT_EQ(SceneGlobalProps::NightFactor.Get(), 0.5f);
    // Runs past the end, 1.1 seconds in all, to show that the factors stop at 1.
    Run(0.6f);
    EXPECT_EQ(SceneManager::Current(), (SceneStatus{Winter, Night}));
    EXPECT_EQ(Factors(), Vector4(1));
    EXPECT_EQ(SceneGlobalProps::NightFactor.Get(), 1) << "full night";
    EXPECT_EQ(SceneGlobalProps::MainLightSize.Get(), 64);

    // Season and time stay the same. Dark at strength 0.5 leads the white sun to 0.5, so it is at
    // 0.75 after half the time.
    light->SetStatus({Winter, Night, Weather::Dark}, 0);
    Run(0.5f);
    EXPECT_NEAR(sun->color.r, 0.75f, 0.01) << "weather alone changes it, too";
    // A change made at once also cancels the blend under way. Two seconds are longer than that
    // blend had left, so it would show if it still went on.
    light->SetStatus({});
    Run(2);
    EXPECT_EQ(SceneManager::Current(), SceneStatus()) << "what was under way is forgotten";
    EXPECT_FALSE(SceneGlobalKeys::GetNightKey() || SceneGlobalKeys::GetWinterKey());

    light->SetStatus({Winter, Night});
    scene->Destroy();
    // The keys and factors belong to all scenes, and go back to their resting values, with w at 1,
    // when the scene's manager goes.
    RunFrame();
    EXPECT_FALSE(SceneGlobalKeys::GetNightKey() || SceneGlobalKeys::GetWinterKey())
        << "the next scene may have a light of its own";
    EXPECT_EQ(Factors(), Vector4(0, 0, 0, 1));
}

TEST_F(Surroundings, RainStaysOffTheBigMapAndTheGuidedFarm) {
    Make(R"({ "components": { "Sun": {}, "SceneManager": { "m_Weather": 0.5 } } })");
    SceneManager* light = SceneManager::Instance();
    const Sun* sun = scene->Get<Sun>();
    const SceneStatus rain{.weather = Weather::Rain};
    light->SetStatus(rain);
    EXPECT_TRUE(IsRaining());
    EXPECT_EQ(sun->color.r, 0.5f);
    // On the big map the rain key is left as it was, whichever status is set. The sun is still
    // written, but without the share of the weather: 1 instead of 0.5.
    SceneLightSetting::isBigMap = true;
    light->SetStatus({});
    EXPECT_TRUE(IsRaining()) << "the big map changes nothing";
    light->SetStatus(rain);
    EXPECT_EQ(sun->color.r, 1);
    SceneLightSetting::isBigMap = false;
    // The guided farm goes further and turns the key off, even though rain is what is asked for.
    SceneLightSetting::isGuidedFarm = true;
    light->SetStatus(rain);
    EXPECT_FALSE(IsRaining());
    scene->Destroy();
    RunFrame();
    EXPECT_FALSE(SceneManager::Instance());
}

TEST_F(Surroundings, ALightTableIsBlendedFromWhatIsSeen) {
    Make(R"({ "components": { "Sun": {}, "LightController": { "_blendTimeMax": 1 } } })");
    LightController* light = LightController::Instance();
    ASSERT_TRUE(light);
    EXPECT_EQ(light->GetLightData(0, 0).Exposure, 0) << "there is no table";
    // Fills a table for 4 seasons and 4 times with starting values, among them a fog end of 120.
    // Before this call GetLightData can only give an empty entry.
    light->SetupSeasonLightData(4, 4);
    LightData dusk = light->GetLightData(0, LightController::Dusk);
    EXPECT_EQ(dusk.FogEnd, 120);
    dusk.FogEnd = 20;
    dusk.DirectionalIntensity = 3;
    // The source is a temporary that is gone after this line, so the entry must hold a copy of it.
    // Changes to the entry reach the table only through SetLightData.
    CopyColorGrading(dusk._ColorGrading, std::make_unique<PostEffects::ColorGrading>().get());
    dusk._ColorGrading->saturation.value = -40;
    dusk._ColorGrading->saturation.on = false;
    light->SetLightData(0, LightController::Dusk, dusk);
    LightData day = light->GetLightData(0, LightController::Day);
    CopyColorGrading(day._ColorGrading, std::make_unique<PostEffects::ColorGrading>().get());
    light->SetLightData(0, LightController::Day, day);
    Run(0.1f);  // shows the day
    const Sun* sun = scene->Get<Sun>();
    const auto& grading = PostEffects::GetColorGrading();
    EXPECT_EQ(sun->strength, 1);

    light->SetTimeType(LightController::Dusk);
    // Asking again for the time that is already coming must not start the blend anew, or the
    // numbers below would be off.
    light->SetTimeType(LightController::Dusk);
    Run(0.08f);
    // After 0.08 of 1 second the fog end is 120 - 100 * 0.08 = 112. The fog follows every frame,
    // while the sun is brought up to date at intervals: at 0.16 it has reached 1 + 2 * 0.16 =
    // 1.32.
    EXPECT_NEAR(Environment::GetFog().to, 112, 0.1);
    EXPECT_EQ(sun->strength, 1) << "only now and then";
    Run(0.08f);
    EXPECT_NEAR(sun->strength, 1.32f, 0.01);
    EXPECT_TRUE(grading.saturation.on);
    // Now 0.56 of the way. A switch can't be blended, so it takes the new side's value once half
    // is passed.
    Run(0.4f);
    EXPECT_FALSE(grading.saturation.on) << "past the half";
    // The fog end stands at 120 - 56 = 64, and the way back starts there and not at 20. Halfway it
    // is (64 + 120) / 2 = 92.
    light->SetTimeType(LightController::Day);
    EXPECT_NEAR(Environment::GetFog().to, 64, 0.1) << "it goes back from here";
    Run(0.5f);
    EXPECT_NEAR(Environment::GetFog().to, 92, 0.1);
    Run(0.6f);
    EXPECT_EQ(Environment::GetFog().to, 120);
    EXPECT_EQ(grading.saturation.value, 0);
    EXPECT_EQ(light->GetLightData(0, LightController::Dusk).FogEnd, 20) << "the table stays as it was";
}

TEST_F(Surroundings, ABlendWithoutTimeIsDoneAtOnce) {
    Make(R"({ "components": { "Sun": {}, "LightController": { "_blendTimeMax": 0 } } })");
    LightController* light = LightController::Instance();
    light->SetupSeasonLightData(4, 4);
    Run(0.1f);
    // A duration of 0 must not be divided by: each time has to be fully reached after the next
    // short run. Night comes first, so that both steps are real changes.
    for (const auto& [time, grey] :
         {std::pair(LightController::Night, 0.2f), std::pair(LightController::Day, 0.8f)}) {
        light->SetTimeType(time);
        Run(0.1f);
        EXPECT_FLOAT_EQ(scene->Get<Sun>()->color.r, grey);
    }
}

TEST_F(Surroundings, SeasonalThingsWaitForTheLoadingScreen) {
    const auto before = SeasonsUpDateManager::LoadingProgress;
    // Static, because a lambda that is turned into a plain function pointer can't capture a local.
    static float progress = 0.5f;
    SeasonsUpDateManager::LoadingProgress = +[] { return progress; };
    Make(
        R"({ "components": { "SeasonsUpDateManager": { "allObj_Array": ["gone", "leaves", "lights"] } }, "nodes": [
        { "name": "gone", "components": { "SeasonsDate": {} } },
        { "name": "leaves", "hidden": true, "components": { "SeasonsDate": { "FallM": true } } },
        { "name": "lights", "hidden": true, "components": { "SeasonsUpDatePanel": { "FallN": true } } } ] })");
    // The names of the visible children in their order, each followed by a space, which is why the
    // expected texts end with one.
    const auto shown = [&] {
        std::string names;
        for (const Object* one : scene->Children())
            if (one->IsShown()) names += one->Name() + " ";
        return names;
    };
    auto* objects = SeasonsUpDateManager::Instance();
    // This object is still named in allObj_Array, so the manager must get along with an entry that
    // no longer exists.
    scene->Child(0)->Destroy();
    RunFrame();
    // At progress 0.5 the status is only remembered, and SetSceneStatus applies it. With progress
    // at 1, SetStatus does both. Dawn shows what has FallM and dusk what has FallN.
    objects->SetStatus({Fall, Dawn});
    EXPECT_EQ(shown(), "");
    objects->SetSceneStatus();
    EXPECT_EQ(shown(), "leaves ");
    progress = 1;
    objects->SetStatus({Fall, Dusk});
    EXPECT_EQ(shown(), "lights ");
    objects->SetStatus({Spring, Dusk});
    EXPECT_EQ(shown(), "");
    SeasonsUpDateManager::LoadingProgress = before;
}

TEST_F(Surroundings, TheSkyTurnsAroundTheCamera) {
    Settings::SetInt("quality", 3);  // which the sky applies
    Make(R"({ "nodes": [
        { "name": "rig", "position": [5, 0, 7], "nodes": [{ "components": { "Camera": { "main": true } } }] },
        { "name": "SkyLow", "components": { "SkyBoxControl": {} } },
        { "name": "SkyHigh", "components": { "SkyBoxControl": {} } } ] })");
    const Transform &low = scene->Child(1)->transform, &high = scene->Child(2)->transform;
    const auto yaw = [](const Transform& sky) { return Rotation::ToEuler(sky.LocalRotation()).y; };
    const float before = yaw(high);
    Run(1);
    // Only the difference counts, so the starting angle doesn't matter. In the same second SkyHigh
    // turns by 2 degrees and SkyLow by 1.
    EXPECT_NEAR(yaw(high) - before, 2, 0.01) << "each of the two adds its share";
    EXPECT_NEAR(yaw(high) - yaw(low), 1, 0.01);
    EXPECT_EQ(low.LocalPosition(), Vector3(5, 0, 7));
    SkyBoxControl::SetSkyBoxScale("SkyLow", 4);
    // A name that no sky has is passed over without harm to the others.
    SkyBoxControl::SetSkyBoxScale("SkyNowhere", 4);
    EXPECT_EQ(low.LocalScale(), Vector3(4));
    Settings::Delete("quality");
}

}  // namespace
