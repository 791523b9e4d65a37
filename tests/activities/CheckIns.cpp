/*
 * Checks when the check-in windows open and what they give. LoginEventService asks for the day's
 * data and opens the personal week first and the daily cycle after it. The fixture replaces that
 * service to stand for another arrival at home, while text commands to the offline server move the
 * day, unlock features or spoil answers. Requests are answered and windows opened over several
 * frames, so the checks follow a Run().
 */
#include "activities/LoginEventService.h"
#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "activities/checkin/UIDailyLogin.h"
#include "activities/checkin/UIPersonalCheckIn.h"
#include "buying/adverts/AdMobManager.h"
#include "data/rows/QuestsRows.h"
#include "engine/motion/CutScene.h"
#include "engine/ui/controls/Button.h"
#include "events/SessionEvents.h"
#include "player/OfflineWindows.h"
#include "quests/QuestRequests.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/window/ClosesOnReconnect.h"
#include "world/scenes/SignalController.h"

namespace {

using testing::Contains;
using testing::Not;

constexpr std::uint64_t day = 86'400'000;

TEST(CheckInDays, BeginAtFiveOClock) {
    // The division cuts off the time of day, so five is 05:00 UTC on that date. One second earlier
    // the next day begins at five itself; at five it is already a full day away.
    constexpr std::int64_t hour = 3600, five = 1'700'000'000 / 86400 * 86400 + 5 * hour;
    EXPECT_EQ(LoginEventService::NextDay(five - 1), five);
    EXPECT_EQ(LoginEventService::NextDay(five), five + 24 * hour);
}

class CheckInWindows : public OfflineWindows {
protected:
    // The switch is static and the offline server outlives the test, so the destructor turns the
    // switch on again and sets the day back to 0.
    CheckInWindows() { LoginEventService::checkAgreement = false; }
    ~CheckInWindows() override {
        if (service) service->object->Destroy();
        LoginEventService::checkAgreement = true;
        Do("day 0");
    }

    // The old service has to be gone before the new one is created, hence the two frames between.
    // The thirty after it leave time for the request, its answer and the window.
    void ComeHome() {
        if (service) service->object->Destroy();
        Run(2);
        service = Object::Create("login")->Add<LoginEventService>();
        Run(30);
    }
    template <class Window>
    static void Take() {
        Press<Window>("Take");
        Run();
    }
    // Clears the log after counting, so each call tells of the requests since the last one.
    int TimesAsked(const std::string& name) {
        const int times = static_cast<int>(std::ranges::count(log, name));
        log.clear();
        return times;
    }
    static bool IsLit() {
        RedPointManager& badges = *RedPointManager::Instance();
        const RedPoint button = RedPointMapInfoUIGroup::Get();
        // Badge changes wait in a queue, and the button's status is out of date until all of them
        // are processed.
        while (badges.GetChRedPointsCount() > 0)
            badges.ProcessChangedRedPoints();
        return button->GetStatus();
    }
    Ref<LoginEventService> service;
};

TEST_F(CheckInWindows, AWeekOfGiftsThenTheCycle) {
    ComeHome();
    EXPECT_FALSE(UIManager::IsShow<UIPersonalCheckIn>());
    Do("quest 20");
    Do("deed 908");  // the fish that Ilse asks for
    // Reporting this quest unlocks the personal week, and its window opens without another
    // ComeHome().
    ZORProtocol::Request_Q_QuestReport(57000020);
    Run(30);
    ASSERT_TRUE(UIManager::IsShow<UIPersonalCheckIn>());
    EXPECT_TRUE(IsLit());
    const std::int32_t seeds = Count(15001002);
    Take<UIPersonalCheckIn>();
    EXPECT_EQ(Count(15001002), seeds + 8);
    EXPECT_TRUE(CheckIns().IsPersonalTodayFinish());
    EXPECT_THAT(Seen<UIPersonalCheckIn>(), Not(Contains("Take")));
    EXPECT_FALSE(IsLit()) << "the cycle isn't there yet";
    UIManager::CloseUI<UIPersonalCheckIn>();

    Do("day 2");
    // Day 0 was taken and day 1 missed. Positions count from 0, so today is 2 and the first gift
    // to make up for is 1.
    EXPECT_EQ(CheckIns().GetPersonTodayPos(), 2);
    EXPECT_EQ(CheckIns().GetFirstMakeUpDayPos(), 1);
    EXPECT_FALSE(CheckIns().IsPersonalCanCheckFinish());
    // The service has already offered the window; setting the flag makes it offer the window again
    // on the next arrival.
    CheckIns().checkPersonal = true;
    ComeHome();
    EXPECT_THAT(Seen<UIPersonalCheckIn>(), Contains("Take"));
    In<UIPersonalCheckIn>().GetAllBelow<UICheckInItem>()[1]->BtnClick_OnSelect();
    EXPECT_EQ(Says<UIPersonalCheckIn>("textTodayReward"), "Missed");
    EXPECT_EQ(UIPersonalCheckIn::Instance()->ExpireDayPos(), 1);
    UIManager::CloseUI<UIPersonalCheckIn>();

    // The personal week covers days 0 to 6, so by day 9 the daily cycle takes its place.
    Do("day 9");
    ComeHome();
    ASSERT_TRUE(UIManager::IsShow<UIDailyLogin>());
    const std::uint32_t coins = Coins();
    Take<UIDailyLogin>();
    EXPECT_EQ(Coins(), coins + 50);
    EXPECT_TRUE(CheckIns().IsDailyFinish());
    UIManager::CloseUI<UIDailyLogin>();
    Do("day 10");
    CheckIns().checkDaily = true;
    ComeHome();
    EXPECT_EQ(CheckIns().dailyCheckIn.NextPosition, 1u);
}

TEST_F(CheckInWindows, WaitForTheEndOfAFilm) {
    Do("feature 1");
    Object* screen = Object::Create("Arrival");
    screen->Add<CutScene>()->script = std::make_shared<CutSceneScript>(CutSceneScript{60, {}});
    // A running film has to keep the window back. The service isn't created anew after Stop(), so
    // it must notice the end by itself.
    ASSERT_TRUE(SignalController::Play("Arrival"));
    ComeHome();
    EXPECT_FALSE(UIManager::IsShow<UIPersonalCheckIn>());
    SignalController::Stop();
    Run(10);
    EXPECT_TRUE(UIManager::IsShow<UIPersonalCheckIn>());
    UIManager::CloseUI<UIPersonalCheckIn>();
    screen->Destroy();
}

TEST_F(CheckInWindows, ComeEachDayToWhoMissesNone) {
    Do("feature 1");
    for (int today = 0; today < 7; ++today) {
        Do(fmt::format("day {}", today));
        CheckIns().checkPersonal = true;
        ComeHome();
        Take<UIPersonalCheckIn>();
        UIManager::CloseUI<UIPersonalCheckIn>();
    }
    EXPECT_TRUE(CheckIns().IsPersonalFinish());
    Do("day 7");
    ComeHome();
    EXPECT_TRUE(UIManager::IsShow<UIDailyLogin>());
    UIManager::CloseUI<UIDailyLogin>();
}

TEST_F(CheckInWindows, ShowTheLastGiftThatWasMadeUpFor) {
    Do("feature 1");
    // Takes the gifts of days 0 to 5 and leaves out day 6, the last. On day 7 the personal window
    // therefore still comes before the daily one.
    for (int today = 0; today < 6; ++today) {
        Do(fmt::format("day {}", today));
        ZORProtocol::Q_PersonalCheckIn();
        Update();
    }
    Do("day 7");
    ComeHome();
    ASSERT_EQ(UIPersonalCheckIn::Instance()->ExpireDayPos(), 6);
    ZORProtocol::Q_PersonalMakeUp(6);
    Run();
    // Making up for the last gift ends the week, but the window stays open to show it as taken.
    // The daily window waits until it is closed.
    EXPECT_TRUE(UIManager::IsShow<UIPersonalCheckIn>());
    EXPECT_EQ(In<UIPersonalCheckIn>().GetAllBelow<UICheckInItem>()[6]->CurState(),
              UICheckInItem::CheckItemState::Checked);
    UIManager::CloseUI<UIPersonalCheckIn>();
    Run(30);
    EXPECT_TRUE(UIManager::IsShow<UIDailyLogin>());
    UIManager::CloseUI<UIDailyLogin>();
}

TEST_F(CheckInWindows, OfferAnAdvertAsSoonAsItHasLoaded) {
    Do("feature 1");
    ComeHome();
    UIManager::CloseUI<UIPersonalCheckIn>();
    Do("day 1");
    ZORProtocol::Request_Q_Ad();
    Run();
    UIManager::OpenUI<UIPersonalCheckIn>();
    // Drops the advert that may be loaded already, so the button starts out unusable. It must
    // become usable when the new one arrives, without the day being selected again.
    AdMobManager::Instance().Reset();
    In<UIPersonalCheckIn>().GetAllBelow<UICheckInItem>()[0]->BtnClick_OnSelect();
    const auto& watch = *In<UIPersonalCheckIn>().FindDeep("watchAdButton")->Get<Button>();
    EXPECT_FALSE(watch.IsUsable());
    Run();
    EXPECT_TRUE(watch.IsUsable());
    UIManager::CloseUI<UIPersonalCheckIn>();
}

TEST_F(CheckInWindows, AskAgainAfterALostAnswer) {
    Do("feature 2");
    // The server swallows the request, so the service is left waiting for an answer.
    Do("silent Q_DailyData");
    ComeHome();
    EXPECT_EQ(TimesAsked("Q_DailyData"), 1);
    LoginEventService::CheckNextStep();
    EXPECT_EQ(TimesAsked("Q_DailyData"), 0) << "the answer may still come";
    // An answer can't come over a connection that has ended, so a new one allows the service to
    // ask again.
    MessageTable::BeginConnection();
    Do("silent Q_DailyData");
    ComeHome();
    EXPECT_EQ(TimesAsked("Q_DailyData"), 1);
    MessageTable::BeginConnection();
    // This time the same service stays and has to ask again by itself when the game is ready.
    ZOREvent::Raise(OnReadyGame{});
    Run(30);
    EXPECT_EQ(TimesAsked("Q_DailyData"), 1);
    EXPECT_TRUE(UIManager::IsShow<UIDailyLogin>());
    UIManager::CloseUI<UIDailyLogin>();
    ComeHome();
    EXPECT_EQ(TimesAsked("Q_DailyData"), 0) << "once a day";
}

TEST_F(CheckInWindows, ComeAgainWithTheNextConnection) {
    Do("feature 2");
    Do("feature 1");
    ComeHome();
    ASSERT_TRUE(UIManager::IsShow<UIPersonalCheckIn>());
    // Closing by the connection is not closing by the player, so the window has to come back. The
    // daily one must still wait its turn behind it.
    ZOREvent::Raise(OnConnectionLost{});
    ClosesOnReconnect::CloseAll();
    Run(30);
    EXPECT_TRUE(UIManager::IsShow<UIPersonalCheckIn>());
    UIManager::CloseUI<UIPersonalCheckIn>();
    Run(30);
    EXPECT_TRUE(UIManager::IsShow<UIDailyLogin>()) << "once that is closed";
    UIManager::CloseUI<UIDailyLogin>();
}

TEST_F(CheckInWindows, SayWhyThereIsNoGift) {
    Do("feature 2");
    ComeHome();
    // A refusal must leave everything as it was: the reason is logged, the day stays open and the
    // button can be pressed again.
    Do("refuse Q_DailyCheckIn 3502003");
    Take<UIDailyLogin>();
    EXPECT_THAT(log, Contains(testing::HasSubstr("3502003")));
    EXPECT_FALSE(CheckIns().IsDailyFinish());
    EXPECT_THAT(Seen<UIDailyLogin>(), Contains("Take"));
}

}  // namespace
