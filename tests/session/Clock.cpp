/*
 * Checks the game's time of day, season, weather and countdowns in a real scene. The fixture loads
 * the daylight scene and pushes hours and seasons in as the library would. Tests then run frames
 * and read the light, the log, the effects or a text. TimeComponent keeps its values in static
 * members, so the fixture saves them first and puts them back at the end. The countdown tests move
 * the server's clock and run frames as two separate steps.
 */
#include <gmock/gmock.h>

#include "data/LoadFileManager.h"
#include "data/OwnTables.h"
#include "data/rows/MapRows.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/core/Scene.h"
#include "engine/render/Environment.h"
#include "engine/render/Sun.h"
#include "engine/system/Settings.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "native/Ivra.h"
#include "render/environment/SceneManager.h"
#include "render/environment/WeatherFX.h"
#include "session/ServerTime.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "session/clock/TimeConvert.h"
#include "session/clock/TradeStationTimerCtrl.h"
#include "ui/UIManager.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

/// The game's clock with a scene that has a sun.
class GameClock : public OwnTables {
protected:
    GameClock() {
        Assets::LoadNow<Template>("scenes/Daylight")->Make(_scene);
        _states = _scene->Add<StateManager>();
        RunFrames();
        // What the setup logs is thrown away, so that a test sees only the lines it causes itself.
        TakeLog();
    }
    ~GameClock() override {
        // These are static and outlive the fixture. The saved values were read by the member
        // initialisers, before any test could push its own; without them the next test would start
        // with this one's hour and season.
        TimeComponent::_Timeline = false;
        TimeComponent::_ServerMonent = _moment;
        TimeComponent::_ServerSeason = _season;
        // The state is left while the scene with its StateManager is still there.
        StateManager::ChangeState<StateEmpty>();
        UIManager::Create().Unload(UIManager::HashOf("UILoading"));
        _scene->Destroy();
        RunFrames();
    }

    /// What the library does when the time of day or the season is another.
    static void Push(std::int32_t time, std::int32_t season) {
        TimeComponent::_Instance()->UpdateTimeCS(time, season);
    }
    /// How long a change of the light takes, and more.
    static void LetItChange() {
        // 220 frames of 0.1 s make 22 s of played time.
        for (int i = 0; i < 220; ++i)
            Frame::Run(0.1, false);
    }
    // The green part of the sky's ambient colour stands for brightness. Tests compare it only with
    // its own earlier values.
    static float Brightness() { return Environment::AmbientLight().sky.g; }

private:
    // As the library has told them: it tells changes only
    const std::int32_t _moment = TimeComponent::_ServerMonent, _season = TimeComponent::_ServerSeason;
    Object* _scene = Object::Create("scene");
    StateManager* _states;
};

TEST_F(GameClock, AreasAreNamedByRowIdOrFullKey) {
    const auto village = TimeComponent::GetWeatherForecast();
    ASSERT_TRUE(village);
    EXPECT_EQ(village->size(), 5);
    // Area 2 may be named by its row id or by the full key made from it. Both have to lead to the
    // same forecast.
    const std::int32_t full = TableTool<MapAreaLayout>::MakeFullID(2);
    const auto area = TimeComponent::GetWeatherForecastByAreaID(2);
    ASSERT_TRUE(area);
    EXPECT_EQ(area, TimeComponent::GetWeatherForecastByAreaID(full));
    const auto now = TimeComponent::GetNowWeatherDate(full);
    ASSERT_TRUE(now);
    // The weather of now is the first entry of the area's forecast.
    EXPECT_EQ(now->Pkey, area->front());
}

TEST_F(GameClock, TheSceneFollowsTheLibraryLittleByLittle) {
    Push(1, 0);
    LetItChange();
    const float day = Brightness();
    Push(3, 0);
    // A push alone changes no light. It moves only while frames run, so after one second it has to
    // lie strictly between the day's value and the final one.
    EXPECT_EQ(Brightness(), day);
    Frame::Run(1, false);
    const float between = Brightness();
    LetItChange();
    EXPECT_LT(between, day);
    EXPECT_LT(Brightness(), between);
    EXPECT_LT(Sun::Find()->strength, 0.6f);
}

TEST_F(GameClock, AvatarsAndCutScenesHaveTheirOwnLight) {
    // The library's pair (3, 2) differs from the cut-scene's (2, 3), so the log tells which of
    // them is in use.
    Push(3, 2);
    LetItChange();
    // Each call empties the log, so the next one can't be satisfied by an older line.
    const auto shown = [this](const char* season, const char* time) {
        RunFrames();
        const auto lines = TakeLog();
        EXPECT_THAT(lines, Contains(HasSubstr(std::string("season:") + season + " time:" + time)));
    };
    TimeComponent::_TimelineMonent = 2;
    TimeComponent::_TimelineSeason = 3;
    TimeComponent::_Timeline = true;
    shown("Winter", "Dusk");
    // The pushed pair isn't lost: it shows up as Summer and Dawn once `_Timeline` is off again.
    Push(0, 1);
    EXPECT_THAT(TakeLog(), testing::IsEmpty()) << "the cut-scene goes on";
    Assets::Pretend("AvatarSet/AvatarSet.json", std::nullopt);  // which has a light of its own
    StateManager::ChangeState<StateAvatar>();
    // `_Timeline` is still on here, so the avatar's light has to win over the cut-scene's. Where
    // CheckAvatar says no, nothing is expected.
    if (TimeComponent::CheckAvatar()) shown("Spring", "Day");
    StateManager::ChangeState<StateEmpty>();
    Assets::StopPretending();
    TimeComponent::_Timeline = false;
    shown("Summer", "Dawn");
    RunFrames();
    EXPECT_THAT(TakeLog(), testing::IsEmpty()) << "what hasn't changed isn't set again";
}

TEST_F(GameClock, ItRainsOnceAndInTheVillageOnly) {
    // The table has a row for key 3 only, so the 99 chosen further down finds none.
    SetTable<WeatherAbout>("Pkey,WeatherTa,WeatherLight\n3,Effect/Rain,0.6\n");
    LoadFileManager::set_IsDownloadFinish(true);
    while (LoadFileManager::IsLoading())  // what waited since the tests before
        RunFrames();
    // Counts the effects among the root objects of the active scene; one further down in the tree
    // would be missed.
    const auto effects = [] {
        int count = 0;
        for (const Object* top : Scene::Active().Roots())
            count += top->Get<WeatherFX>() != nullptr;
        return count;
    };
    int looks = 0;
    // Kept in a variable because Remove at the end needs the same callback. `weatherChange` is
    // static and would otherwise hold on to a reference to the local `looks`.
    const Callback<void()> count(StateManager::instance(), [&] { ++looks; });
    TimeComponent::weatherChange.Add(count);
    TimeComponent::UpdateWeather();
    EXPECT_EQ(looks, 1);
    RunFrames();
    EXPECT_EQ(effects(), 0) << "the player isn't in the village";

    StateManager::ChangeState<StateBasicControl>();
    // Three updates without a frame between them must still end in a single effect.
    for (int i = 0; i < 3; ++i)
        TimeComponent::UpdateWeather();
    RunFrames();
    EXPECT_EQ(effects(), 1);
    // Held to see that the next update keeps this very effect instead of replacing it.
    const Ref<WeatherFX> rain = WeatherFX::Instance();
    TimeComponent::UpdateWeather();
    EXPECT_TRUE(rain) << "the same weather goes on";

    TimeComponent::_Timeline = true;
    RunFrames();
    TimeComponent::UpdateWeather();
    RunFrames();
    EXPECT_EQ(effects(), 0);

    // No UpdateWeather follows here: the frames alone have to bring the effect back.
    TimeComponent::_Timeline = false;
    RunFrames();
    EXPECT_EQ(effects(), 1) << "it comes back with the clock's light";

    TimeComponent::Choose(TimeComponent::Chosen{{}, 99});
    RunFrames();
    EXPECT_EQ(effects(), 0) << "nobody knows that weather";
    TakeLog();

    TimeComponent::Choose({});
    // The state changes before any frame has run, so the effect that was just asked for must not
    // appear after all.
    StateManager::ChangeState<StateEmpty>();
    RunFrames();
    EXPECT_EQ(effects(), 0) << "the player has left before it came";
    TimeComponent::weatherChange.Remove(count);
}

TEST_F(GameClock, TheSeasonsSignShowsWhatTheLibrarySays) {
    Object* sign = Assets::LoadNow<Template>("widgets/UISeasonTime")->Make(Interface::Root());
    RunFrames();
    const auto [time, unused, season, progress] =
        TimeComponent::GetSeasonTimeValueN::DoOut(TimeComponent::_Instance());
    std::vector<bool> shown;
    for (const Object* child : sign->Children())
        if (child->Name() == "_seasons") shown.push_back(child->IsShown());
    // The sign has one `_seasons` child for each of the four seasons. In the order of the
    // children, only the one at the season's index may be shown.
    std::vector<bool> expected(4);
    expected[season] = true;
    EXPECT_EQ(shown, expected);
    EXPECT_NEAR(sign->FindDeep("_seasonProgress")->Get<Image>()->Fill(), progress, 0.01f);
    sign->Destroy();
}

TEST_F(GameClock, ACountdownEndsOnceAndMayBeginAgain) {
    Object* shop = Object::Create("shop", Interface::Root());
    Text* text = shop->Add<Text>();
    auto* timer = shop->Add<TradeStationTimerCtrl>();
    EXPECT_FALSE(timer->IsOn());
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Runs until `time` milliseconds after `now`. Ivra_Update moves the server's clock and
    // Frame::Run lets the timer look at it; the last half second gives it time to notice the end.
    const auto runTo = [&](std::uint64_t time) {
        while (TimeComponent::GetServerTime() < now + time) {
            Ivra::Call.Ivra_Update(0.1f);  // the server's clock may be far ahead of the real one
            Frame::Run(0.1, false);
        }
        Frame::Run(0.5, false);
        return text->GetText();
    };
    constexpr std::int32_t spring = 1800306, summer = 1800307;
    int ends = 0;
    // The first end starts a second countdown from inside its own callback. That one gets no
    // callback, so `ends` stays at 1 when it runs out.
    const Callback<void()> ended(shop, [&] {
        if (++ends == 1) timer->setData(now + 6000, text, spring, 0);
    });
    timer->setData(now + 9000, text, 0, summer, ended);
    // Takes the place of the nine seconds just set, so the text says "2 s". The third argument
    // stands before the remaining time, the fourth is shown at the end.
    timer->setData(now + 2000, text, 0, summer, ended);
    EXPECT_EQ(text->GetText(), "2 s");
    EXPECT_THAT(runTo(2000), testing::StartsWith("Spring"));
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(timer->IsOn());
    runTo(6000);
    EXPECT_FALSE(timer->IsOn());
    EXPECT_EQ(ends, 1);

    // An end that has already come shows its text at once, without a frame.
    timer->setData(now, text, 0, summer);
    EXPECT_EQ(text->GetText(), "Summer");
    timer->setData(now + 60000, text);
    // Hiding the object ends the countdown for good; showing it again doesn't resume the 60
    // seconds.
    shop->SetActive(false);
    shop->SetActive(true);
    EXPECT_FALSE(timer->IsOn());
    shop->Destroy();
}

TEST_F(GameClock, EachTextHasACountdownOfItsOwn) {
    Object* shop = Object::Create("shop", Interface::Root());
    Text* soon = Object::Create("soon", shop)->Add<Text>();
    Text* late = Object::Create("late", shop)->Add<Text>();
    std::vector<std::string> ended;
    // Only the pointer `name` is copied, which is enough for the literals passed here.
    const auto tells = [&](const char* name) {
        return Callback<void()>(shop, [&ended, name] { ended.emplace_back(name); });
    };
    constexpr std::int32_t spring = 1800306;
    const std::uint64_t now = TimeComponent::GetServerTime();
    Countdown::Show(soon, now + 50'000, tells("never"));
    // Replaces the first countdown on the same text, whose "never" must not be told.
    Countdown::Show(soon, now + 5'000, tells("soon"), spring);
    Countdown::Show(late, now + 90'000, tells("late"));
    EXPECT_THAT(soon->GetText(), testing::AnyOf("5 s", "4 s"));
    shop->SetActive(false);
    // After 60 s the five seconds of `soon` are long over, while `late` still has about 30 of its
    // 90 left.
    PassServerTime(60'000);
    Frame::Run(0.6, false);
    EXPECT_THAT(ended, testing::IsEmpty()) << "nobody sees them";
    shop->SetActive(true);
    Frame::Run(0.6, false);
    Frame::Run(0.6, false);
    EXPECT_THAT(ended, testing::ElementsAre("soon"));
    EXPECT_EQ(soon->GetText(), "Spring");
    EXPECT_THAT(late->GetText(), HasSubstr(" s"));

    Countdown::Stop(late);
    late->SetText("Apples");
    // Now 120 s have passed, more than the 90 of `late`. A countdown that still ran would write
    // over "Apples".
    PassServerTime(60'000);
    Frame::Run(0.6, false);
    EXPECT_EQ(late->GetText(), "Apples");
    shop->Destroy();
}

TEST(TimeConvert, DatesAreInUtc) {
    // `tm_year` counts from 1900, so the year 1970 is 70.
    EXPECT_EQ(TimeConvert::SecondsToUtcTime(0).tm_year, 70);
    const std::tm date = TimeConvert::SecondsToUtcTime(1675170001);
    // 1675170001 is 46801 s into its UTC day, which is 13:00:01. Local time would give another
    // hour in most zones.
    EXPECT_EQ(date.tm_hour, 13);
    EXPECT_EQ(TimeConvert::UtcTimeToSeconds(date), 1675170001);
}

}  // namespace
