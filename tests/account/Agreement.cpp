/*
 * Tests which agreements the window lists and when the service is asked about them. The fixture
 * counts RequestAgreementStatus events in asked, and the tests raise OnGetAgreementSigningResult
 * themselves in place of an answer. The flag checkAgreement is shared by all logins: a login that
 * has looked at it uses it up, and a test sets it again to stand for a new one.
 */
#include <ctime>

#include <gmock/gmock.h>

#include "account/JUXSDKProcess.h"
#include "account/UIAgreement.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/VantleInstance.h"
#include "activities/LoginEventService.h"
#include "engine/system/Settings.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "sdk/core/SdkTest.h"
#include "tutorial/LessonsTest.h"
#include "ui/Shown.h"

namespace {

using testing::ElementsAre;

struct Agreement : ShownWindows {
    Agreement() {
        VantleInstance::SetConfigurationProvider(std::make_shared<JUX::TestProvider>(nullptr, "1001"));
        Settings::SetText(JUX::JUXAgreementSigning::LastSigningTimestampKey(),
                          std::to_string(std::time(nullptr)));  // sends nothing
        ZOREvent::Register<RequestAgreementStatus>(this, [this](const auto&) { ++asked; });
    }
    // The flag and the stored time outlive the fixture, so both are put back.
    ~Agreement() override {
        VantleInstance::Reset("");
        Settings::Delete(JUX::JUXAgreementSigning::LastSigningTimestampKey());
        BraskData::Instance().InitAgreementSigning();
        LoginEventService::checkAgreement = true;
    }

    int asked = 0;
};

TEST_F(Agreement, ShowsOneOfEachOfTheFirstTwoKindsAndAllOthers) {
    const auto file = std::make_shared<JUX::JUXAgreementSigningFile>();
    // The kinds come as 3, 1, 3, 2, 1. The window shows the first 1, the first 2 and then both 3s
    // in their order; the second 1 is left out.
    for (const auto& [type, name] : std::initializer_list<std::pair<int, const char*>>{
             {3, "three"}, {1, "one"}, {3, "another three"}, {2, "two"}, {1, "another one"}})
        file->agreements.push_back({.Type = type, .LocalizedName = name});
    file->LocalizedTitle = "Title";
    file->LocalizedCaption = "Words";
    file->LocalizedActionSign = "Yes";
    BraskData::Instance().AgreementSigningFile = file;
    UIManager::OpenUI<UIAgreement>();
    Run(10);
    EXPECT_THAT(TextsOf<UIAgreement>(),
                ElementsAre("Title", "Words", "one", "two", "three", "another three", "Yes"));
    const auto* list = UIManager::GetUI<UIAgreement>()->object->GetBelow<ScrollView>();
    EXPECT_TRUE(list->vertical);

    UIManager::CloseUI<UIAgreement>();
    // Leaves a 3 and a 1. The window reads the same file object, so it shows the change when it is
    // opened again.
    file->agreements.resize(2);
    UIManager::OpenUI<UIAgreement>();
    Run(2);
    EXPECT_THAT(TextsOf<UIAgreement>(), ElementsAre("Title", "Words", "one", "three", "Yes"));
    // Uses the list found before, so the window must be kept when it is closed.
    EXPECT_FALSE(list->vertical);
}

TEST_F(Agreement, IsAskedForOnceALoginFromItsLevelOn) {
    auto& level = PlayerData::Of<PlayerProfile>().data.Level;
    // Gives the total so far, not the requests of this login: 1 twice means that the second asked
    // nothing.
    const auto enter = [&](std::uint32_t now) {
        level = now;
        const Ref<LoginEventService> service = Object::Create("login")->Add<LoginEventService>();
        Run(2);
        service->object->Destroy();
        Run(1);
        return asked;
    };
    LoginEventService::checkAgreement = true;
    // Level 5 is too low but still uses up the check, so level 6 right after it asks nothing
    // either.
    EXPECT_EQ(enter(5), 0);
    EXPECT_EQ(enter(6), 0) << "too late for this login";
    LoginEventService::checkAgreement = true;
    EXPECT_EQ(enter(6), 1);
    EXPECT_EQ(enter(6), 1) << testing::PrintToString(log);
    LoginEventService::checkAgreement = true;
    // The login's object is destroyed by now, so the step asks nothing though level and flag would
    // allow it.
    LoginEventService::CheckNextStep();
    EXPECT_EQ(asked, 1) << "the player has left the village";
    PlayerData::Reset();
}

/// After a reconnect the service is asked again.
TEST_F(Agreement, ThatIsOnShowHoldsUpWhatComesNext) {
    const Ref<Object> process = JUXSDKProcess::Instance().object;
    const Ref<LoginEventService> service = Object::Create("login")->Add<LoginEventService>();
    UIManager::OpenUI<UIAgreement>();
    Run(10);
    PlayerData::Of<PlayerProfile>().data.Level = 6;
    LoginEventService::checkAgreement = true;  // the next step
    asked = 0;
    ZOREvent::Raise(OnGetAgreementSigningResult{});
    EXPECT_TRUE(UIManager::IsShow<UIAgreement>()) << "the service can't be reached";
    EXPECT_EQ(asked, 0);
    // Answered, with nothing to sign: the window closes and the next step runs, which asks as the
    // level is 6 and the flag is set.
    ZOREvent::Raise(OnGetAgreementSigningResult{.IsAnswered = true});
    EXPECT_FALSE(UIManager::IsShow<UIAgreement>()) << "signed meanwhile";
    EXPECT_EQ(asked, 1);
    service->object->Destroy();
    process->Destroy();
    Run(1);
    PlayerData::Reset();
}

/// It may have begun while the service was asked.
TEST_F(Agreement, WaitsForTheEndOfALesson) {
    const Ref<Object> process = JUXSDKProcess::Instance().object;
    const Ref<LoginEventService> service = Object::Create("login")->Add<LoginEventService>();
    LoadFileManager::set_IsDownloadFinish(true);
    while (!Teaching::Instance()->LoadData())
        Run(1);
    PlayerData::Of<PlayerProfile>().data.Level = 6;
    const lessons::OwnLessons own;
    own.Add(1, {{.conditionType = TeachConditionType::ViewChange}});
    TutorialManager2::PlayTargetTeach(1);
    asked = 0;
    ZOREvent::Raise(OnGetAgreementSigningResult{.ShowSigningFlag = true, .IsAnswered = true});
    Run(10);
    EXPECT_FALSE(UIManager::IsShow<UIAgreement>());
    EXPECT_EQ(asked, 0);
    TutorialManager2::resetTeach();
    Run(2);
    // The end of the lesson doesn't show the answer that came during it; the service is asked
    // again, and its new answer opens the window.
    EXPECT_EQ(asked, 1);
    ZOREvent::Raise(OnGetAgreementSigningResult{.ShowSigningFlag = true, .IsAnswered = true});
    Run(10);
    EXPECT_TRUE(UIManager::IsShow<UIAgreement>());
    service->object->Destroy();
    process->Destroy();
    Run(1);
    PlayerData::Reset();
}

}  // namespace
