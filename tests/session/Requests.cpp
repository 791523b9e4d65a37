// Requests whose requester waits for the answer, and how the connection is made and lost.

#include <gmock/gmock.h>

#include "account/sdk/VantleInstance.h"
#include "buying/BuyRequests.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/TextField.h"
#include "native/NCacheData.h"
#include "session/ApiCaller.h"
#include "session/AskedOnce.h"
#include "session/SendOnce.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "session/SysPluginNet.h"
#include "session/UISessionOver.h"
#include "session/ZORProtocol.h"
#include "states/start/StateLoadGameData.h"
#include "states/start/UILaunch.h"
#include "ui/Shown.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

using Protocol::eErrorId;

// Numbers that nobody else uses
constexpr std::int32_t ask = 61, answer = 62, askTwo = 63, first = 64, second = 65;

// The last argument makes the value that listeners get when the call fails, here -1. The handler
// needs no capture, as `one` is global.
ApiCaller<int> one(
    answer, +[](int value) { one.callListenFunc(value); }, [] { return std::tuple(-1); });
// Answered by two messages, and only the second ends the call. It names no value for a failure, so
// listeners then get 0.
ApiCaller<int> two(
    first, +[](int value) { two.callListenFunc(value); }, second,
    +[](int value) { two.callListenFunc(value); });

struct Requests : ShownWindows {
    Requests() {
        // Without a connection every call would fail at once instead of waiting.
        Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
        // Both callers are global and would keep the listeners of earlier tests.
        for (auto* caller : {&one, &two})
            caller->onRespEvent.Clear();
    }
    ~Requests() override { Ivra::Call.GameNet_CloseConnect(); }

    // `who` is copied into the callback, which is called long after Hear has returned.
    Callback<void(int)> Hear(std::string who) {
        return {this, [this, who](int value) { told.push_back(who + std::to_string(value)); }};
    }
    // Plays the library: the record is the single int, valid only while Dispatch runs.
    static void Answer(std::int32_t number, int value) { MessageTable::Dispatch(number, &value); }
    static bool IsLocked() { return UIManager::IsShow<UIScreenBlock>(); }
    Texts Take() { return std::exchange(told, {}); }
};

TEST_F(Requests, TheRequesterHearsTheAnswerOnce) {
    one.onRespEvent.Add(Hear("always "));
    const auto requester = Hear("requester ");
    one.callApi(ask, requester, 5);
    EXPECT_TRUE(IsLocked());
    // While 61 waits it isn't sent again, only logged. A new listener still joins the waiting
    // call, but the same requester isn't entered twice, so three calls lead to two log lines and
    // one "requester 8".
    one.callApi(ask, requester, 6);
    one.callApi(ask, Hear("another "), 7);
    EXPECT_THAT(TakeLog(), testing::Contains("重複呼叫 Api : 61").Times(2));
    Answer(answer, 8);
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Take(), (Texts{"requester 8", "another 8", "always 8"}));
    // The requesters were forgotten with the first answer; only the listener in `onRespEvent`
    // stays.
    Answer(answer, 9);
    EXPECT_EQ(Take(), Texts{"always 9"});
}

TEST_F(Requests, EveryCallFailsWhenTheLockLifts) {
    one.callApi(ask, Hear("one "));
    two.callApi(askTwo, Hear("two "));
    // After 50 steps the lock still holds, after 110 it has lifted. With it all waiting calls
    // fail, each with its own value.
    Run(50);
    EXPECT_TRUE(IsLocked());
    Run(60);
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Take(), (Texts{"one -1", "two 0"}));
    EXPECT_THAT(TakeLog(), testing::IsSupersetOf({"呼叫 Api 逾時 61", "呼叫 Api 逾時 63"}));

    // So does one that can't be sent. Its listener may ask again at once.
    Ivra::Call.GameNet_CloseConnect();
    // This call fails inside callApi, and its listener connects and asks again from there. The
    // caller must have finished with the failed call before it tells the listener, or the new one
    // would count as a repetition.
    one.callApi(ask, {this, [this](int) {
                          Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
                          one.callApi(ask, Hear("again "));
                      }});
    EXPECT_TRUE(one.waitingResponse());
    Answer(answer, 3);
    EXPECT_EQ(Take(), Texts{"again 3"});
}

TEST_F(Requests, OfTwoAnswersTheSecondEnds) {
    two.callApi(askTwo, Hear("two "));
    // The first of the two answers neither lifts the lock nor reaches the listener.
    Answer(first, 1);
    EXPECT_TRUE(IsLocked());
    EXPECT_EQ(Take(), Texts());
    Answer(second, 2);
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Take(), Texts{"two 2"});
}

TEST_F(Requests, WhatCanBeDoneOnlySoOftenIsntAskedMoreOften) {
    // What counts as the same request is the number together with `what`: 1 and 2 can wait side by
    // side, but neither of them twice.
    const auto take = [](int what) { return ZORProtocol::SendOnce(ask, what); };
    EXPECT_TRUE(take(1));
    EXPECT_FALSE(take(1));
    EXPECT_TRUE(take(2));
    EXPECT_TRUE(ZORProtocol::IsWaiting(ask, 1));
    Answer(answer, 0);  // to the first one
    EXPECT_FALSE(ZORProtocol::IsWaiting(ask, 1));
    EXPECT_TRUE(take(1));
    // The answer freed only the oldest request, so 2 is still waiting.
    EXPECT_FALSE(take(2));

    // One that is never answered, be it that the line broke, doesn't stay in the way.
    MessageTable::BeginConnection();
    EXPECT_TRUE(take(2));
    Run(110);
    EXPECT_TRUE(take(2));

    // Two requests may be under way at once here; the third is held back.
    for (const bool passes : {true, true, false})
        EXPECT_EQ(ZORProtocol::SendUpTo(2, ask, 3), passes);
}

TEST_F(Requests, WhatWasAskedLastWaitsForItsAnswer) {
    AskedOnce<int, int> asked;
    EXPECT_TRUE(asked.Begin(0, 0));
    EXPECT_FALSE(asked.Begin(0, 0));
    // Another question takes the place of the one before, which then no longer counts as waiting
    // although no answer came.
    EXPECT_TRUE(asked.Begin(0, 1));
    EXPECT_FALSE(asked.IsWaiting(0, 0));
    // After the answer the very same question may be asked again.
    asked.End();
    EXPECT_TRUE(asked.Begin(0, 1));
    MessageTable::BeginConnection();
    EXPECT_TRUE(asked.Begin(0, 1)) << "the old connection has taken the answer along";
    Run(110);
    EXPECT_TRUE(asked.Begin(0, 1)) << "no answer will come";
}

TEST_F(Requests, ARefusedPurchaseDoesntChangeTheOneUnderWay) {
    const auto hear = [this](const OnBuyGoodResult& result) {
        told.push_back(fmt::format("{} {} {}", result.isSuccess, result.PKeyGoods, result.BuyNum));
    };
    ZORProtocol::GuildRequest_Q_BuyShopItem(7, 2, {this, hear});
    // Refused while the first purchase waits. The answer below holds nothing but a 0, so the 7 and
    // 2 in the result are those remembered from the first call; this one must not overwrite them
    // with 9 and 5.
    ZORProtocol::GuildRequest_Q_BuyShopItem(9, 5, {});
    Answer(15074, 0);
    EXPECT_EQ(Take(), Texts{"true 7 2"});
    ZORProtocol::GuildRequest_Q_BuyShopItem(9, 5, {this, hear});
    // Closing the lock makes the waiting purchase fail, and the result still names its own goods
    // and number.
    UIManager::CloseUI<UIScreenBlock>();
    EXPECT_EQ(Take(), Texts{"false 9 5"});
}

TEST_F(Requests, TheBigMapWaitsForThePlayersPlace) {
    // Both ends of the range belong to it: 10800 and 10850 are held back, their neighbours 10799
    // and 10851 pass.
    for (const auto& [type, passes] : {std::pair(10799, true), {10800, false}, {10850, false}, {10851, true}})
        EXPECT_EQ(ZORProtocol::SendCheck(type), passes) << type;
}

struct Connection : Requests {
    Connection() {
        object->Add<SysPlugin>();
        object->GetOrAdd<NCacheData>();
    }
    // Runs before the destructor of Requests, so the object goes while the connection is still
    // open.
    ~Connection() override { object->Destroy(); }

    SysPluginNet& Net() { return *SysPlugin::instance()->Net; }
    SysPluginNet::Disconnected Lost() {
        // Notes the error a lost connection is reported with, as plain text.
        return {this, [this](std::int32_t error) { told.push_back(std::to_string(error)); }};
    }
    Ref<Object> object = Object::Create("connection");
};

TEST_F(Connection, OnlyCodesOfTheSessionEndIt) {
    for (const auto& [code, ends] : {std::pair(1, true), {102999, true}, {103000, false}, {204002, false}}) {
        // Takes away the window of the code before; otherwise a code that ends nothing would seem
        // to have opened it.
        UISessionOver::Forget();
        EXPECT_FALSE(SysPluginNet::CheckSuccess(eErrorId(code)));
        EXPECT_EQ(UIManager::IsShow<UISessionOver>(), ends) << code;
        // The code is remembered whether it ends the session or not.
        EXPECT_EQ(NCacheData::error(), code);
    }
    EXPECT_TRUE(SysPluginNet::CheckSuccess(eErrorId::Success));
    UISessionOver::Forget();
}

TEST_F(Connection, TheEndOfASessionIsAskedAboutUntilItIsAnswered) {
    const auto asked = [] { return TextsOf<UISessionOver>(); };
    // Hides the message number of the same name for the rest of this test.
    const auto answer = [] { Press(*UIManager::GetUI<UISessionOver>()->object, "OK"); };
    SysPluginNet::OnRespDisconnect(-1);
    // Another hint must not push the question aside.
    UIHint::ShowHint(HintType::Yes, "", "Something else");
    ASSERT_TRUE(UIManager::IsShow<UISessionOver>());
    EXPECT_THAT(asked()[0], testing::HasSubstr("(-1)"));
    // The lock may be up at the same time, so the question has to lie above it to be answered.
    EXPECT_GT(UIManager::GetUI<UISessionOver>()->uiLayer, UIManager::GetUI<UIScreenBlock>()->uiLayer);
    UISessionOver::Reconnected();
    EXPECT_EQ(asked(), Texts()) << "the good connection isn't given up";
    EXPECT_FALSE(UISessionOver::IsOver());

    SysPluginNet::OnRespDisconnect(7);
    // Being kicked replaces the question about the lost connection. Neither the next loss nor a
    // reconnection takes it away again; only the press on OK does.
    UISessionOver::Ask(SessionEnd::Kicked, "kicked", Note("left"));
    SysPluginNet::OnRespDisconnect(8);
    UISessionOver::Reconnected();
    EXPECT_EQ(asked()[0], "kicked");
    answer();
    EXPECT_EQ(Take(), Texts{"left"});
    EXPECT_EQ(asked(), Texts());
    EXPECT_TRUE(UISessionOver::IsOver()) << "until the game begins again";
    UISessionOver::Forget();
}

TEST_F(Connection, NobodyWaitsForTheAnswersOfALostOne) {
    one.callApi(ask, Hear("one "));
    // No steps are run after this: the waiting call fails and the lock lifts within the call
    // itself.
    SysPluginNet::OnRespDisconnect(7);
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Take(), Texts{"one -1"});
    UISessionOver::Forget();
}

TEST_F(Connection, AsksOnceASecondWhetherItIsThere) {
    // An old error must not be taken for the reason of the loss, which is told as 0 below.
    NCacheData::set_error(204002);  // of a full bag, long ago
    // A negative wait counts as ten seconds: nothing is told after 95 steps, but it is after 115.
    EXPECT_TRUE(Net().LoginConnect(-5, Lost(), false));
    EXPECT_FALSE(Net().LoginConnect(3, Lost(), false)) << "one at a time";
    Run(95);
    EXPECT_EQ(Take(), Texts()) << "nobody answers, but it has ten seconds";
    Run(20);
    EXPECT_EQ(Take(), Texts{"0"});

    EXPECT_TRUE(Net().LoginConnect(0, Lost(), false));
    EXPECT_EQ(Take(), Texts{"0"}) << "no waiting at all";
}

TEST_F(Connection, NobodyActsWhileItIsMadeAnew) {
    // With 13 s to wait the lock has to last past the 110 steps after which others are gone. It is
    // still there after 115 and gone after 145, and the loss is told once.
    EXPECT_TRUE(Net().LoginConnect(13, Lost(), true));
    Run(115);
    EXPECT_TRUE(IsLocked()) << "longer than one lock lasts";
    Run(30);
    EXPECT_FALSE(IsLocked());
    EXPECT_EQ(Take().size(), 1u);
    VantleInstance::Reset("");
}

TEST_F(Connection, BeginsAnewWhenTheLineBreaksDuringTheLogin) {
    EXPECT_TRUE(Net().LoginConnect(10, Lost(), false));
    SysPluginNet::OnRespDisconnect(7);
    Press(*UIManager::GetUI<UISessionOver>()->object, "OK");
    EXPECT_TRUE(IsLocked()) << "until the next login is there";
    SysPluginNet::Sys_CloseConnect();
    UISessionOver::Forget();
    VantleInstance::Reset("");
}

TEST_F(Connection, TheLaunchWindowPicksTheServer) {
    UIManager::OpenUI<UILaunch>();
    Run();
    auto* window = UIManager::GetUI<UILaunch>();
    ASSERT_TRUE(window);
    EXPECT_EQ(UILaunch::_defaultServerIndex(), 4);
    EXPECT_EQ(NCacheData::GetString("login_ip"), UILaunch::_serverDatas()[4].IP);
    EXPECT_EQ(NCacheData::GetInt("login_port"), 9339);

    // The developer's own row keeps what was typed.
    window->OnValueChange(1);
    auto* port = window->object->FindDeep("portInput")->Get<TextField>();
    // Not a number, so the port becomes 0. Changing to another row and back must not lose what was
    // typed.
    port->SetValue("letters");
    port->endEdit(port->Value());
    window->OnValueChange(0);
    window->OnValueChange(1);
    window->LoginConnect();
    EXPECT_EQ(NCacheData::GetString("login_ip"), "127.0.0.1");
    EXPECT_EQ(NCacheData::GetInt("login_port"), 0);
    // What was typed is kept in the settings and would turn up in later runs.
    Settings::Delete("UILaunch.customPort");
}

TEST(Storage, HasToBeLargerThanTheContent) {
    constexpr std::int64_t megabyte = 1 << 20;
    // The limit is exact: 101 MB are enough here, and one byte less is not.
    EXPECT_TRUE(StateLoadGameData::HasSpace(400, 101 * megabyte));
    EXPECT_FALSE(StateLoadGameData::HasSpace(400, 101 * megabyte - 1));
    // 1536 / 1024 gives "1.5 KB", while whole numbers show no decimals. TB is the largest unit, so
    // 5000 of them stay TB. The last size is shifted as 64 bits because an int would overflow.
    for (const auto& [size, text] : {std::pair<std::int64_t, const char*>{1023, "1023 B"},
                                     {1024, "1 KB"},
                                     {1536, "1.5 KB"},
                                     {524288000, "500 MB"},
                                     {std::int64_t{5000} << 40, "5000 TB"}})
        EXPECT_EQ(StateLoadGameData::SizeString(size), text);
}

}  // namespace
