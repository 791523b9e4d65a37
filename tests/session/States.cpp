/*
 * Checks the order in which states begin, run and end, and what goes along with them: routines,
 * the events of hours and days, and the detail levels of loaded objects. Three small states write
 * each of their steps into the shared `told`, which tests take and compare as a whole. Frames
 * drive the updates. The tests about time first move the server's clock and then run a frame, in
 * which the change is noticed.
 */
#include <gmock/gmock.h>

#include "data/OwnTables.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Scene.h"
#include "engine/render/renderers/DetailLevels.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/OtherHandler.h"
#include "session/ServerTime.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "session/TimeComponent.h"

namespace {

using Told = std::vector<std::string>;
Told told;

/// Tells each of its steps; `next` is entered from its `Init`.
template <class Self>
struct Telling : StateBase {
    // Each state has its own `next`, because every `Self` makes a separate base class.
    static inline std::string_view next;

    // `data()` is read up to the terminating zero, so steps have to be literals and not parts of a
    // longer string.
    static void Tell(std::string_view step) { told.push_back(std::string(TypeName<Self>()) + step.data()); }
    void Init(StateBase* preState) override {
        Tell(preState ? " after another" : " begins");
        later = {this, [] { Tell(" is called"); }};
        // `next` is emptied before the change, so a later beginning of this state doesn't lead on
        // again. The change ends this state while its Init is still running, so nothing that uses
        // its members may follow.
        if (!next.empty()) StateManager::ChangeState(std::exchange(next, {}), false);
    }
    void Del() override { Tell(" ends"); }
    void Reset() override { Tell(" again"); }
    void Update() override { Tell(" goes on"); }

    Callback<void()> later;
};
struct StateOne : Telling<StateOne> {};
struct StateTwo : Telling<StateTwo> {};
struct StateThree : Telling<StateThree> {};
STATE(StateOne);
STATE(StateTwo);
STATE(StateThree);

// Nothing in its test lets nine seconds pass, so it stops only if something ends it.
Routine Wait() {
    co_await Seconds(9);
}

struct States : OwnTables {
    States() {
        object->Add<StateCoroutine>();
        object->Add<StateManager>();
        Run();
        // Setting up may already have told steps; each test starts with none.
        told.clear();
    }
    ~States() override {
        object->Destroy();
        Run();
    }
    static void Run() { Frame::Run(0.1, false); }
    static Told Take() { return std::exchange(told, {}); }

    Ref<Object> object = Object::Create("game");
};

TEST_F(States, OneEndsBeforeTheNextBegins) {
    EXPECT_TRUE(StateManager::ChangeState<StateOne>());
    EXPECT_EQ(Take(), Told{"StateOne begins"});
    Run();
    EXPECT_EQ(Take(), Told{"StateOne goes on"});

    // With `true` the running state is only reset. Without it the same state ends and begins anew,
    // and its Init then gets no former state: it says "begins", not "after another".
    EXPECT_TRUE(StateManager::ChangeState<StateOne>(true));
    EXPECT_EQ(Take(), Told{"StateOne again"});
    EXPECT_TRUE(StateManager::ChangeState<StateOne>());
    EXPECT_EQ(Take(), (Told{"StateOne ends", "StateOne begins"}));

    // A copy that outlives the state. It belongs to the state it was made in, so calling it later
    // does nothing.
    const auto later = StateManager::GetState<StateOne>()->later;
    EXPECT_TRUE(StateManager::ChangeState<StateTwo>());
    EXPECT_EQ(Take(), (Told{"StateOne ends", "StateTwo after another"}));
    later();
    EXPECT_EQ(Take(), Told()) << "what an ended state has asked for doesn't reach it";
    EXPECT_FALSE(StateManager::GetState<StateOne>());
    EXPECT_TRUE(StateManager::IsState<StateTwo>());

    // An unknown name is refused before the current state is touched.
    EXPECT_FALSE(StateManager::ChangeState("StateNowhere", false));
    EXPECT_TRUE(StateManager::IsState<StateTwo>());
}

TEST_F(States, ABeginningStateMayLeadOn) {
    StateOne::next = "StateTwo";
    StateManager::ChangeState<StateOne>();
    EXPECT_EQ(Take(), (Told{"StateOne begins", "StateOne ends", "StateTwo after another"}));
    Run();
    EXPECT_EQ(Take(), Told{"StateTwo goes on"});
}

TEST_F(States, WithTwoScenesTheNextWaits) {
    StateManager::ChangeState<StateOne>();
    // While a second scene is there, a change ends the old state at once but holds back the Init
    // of the next.
    Scene& scene = Scene::Create("more");
    Take();
    StateManager::ChangeState<StateTwo>();
    Run();
    EXPECT_EQ(Take(), Told{"StateOne ends"});
    // StateTwo is still waiting to begin and is nevertheless told to end.
    StateManager::ChangeState<StateThree>();
    EXPECT_EQ(Take(), Told{"StateTwo ends"}) << "also one that never began";
    scene.Unload();
    for (int i = 0; i < 3; ++i)
        Run();
    // How often StateThree goes on in these frames doesn't matter, so only the two kinds of step
    // are asked for.
    EXPECT_THAT(Take(), testing::IsSupersetOf({"StateThree after another", "StateThree goes on"}));
}

TEST_F(States, RoutinesOfAStateEndWithIt) {
    // Started before there was any state. Entering the first one leaves it alone; the end of
    // StateOne stops it, although that state didn't start it.
    const RoutineHandle wait = StateCoroutine::instance()->StartRoutine(Wait());
    StateManager::ChangeState<StateOne>();
    EXPECT_TRUE(wait.IsRunning()) << "nothing ended yet";
    StateManager::ChangeState<StateTwo>();
    EXPECT_FALSE(wait.IsRunning());
}

TEST_F(States, EachHourAsksForItsEvents) {
    using Protocol::Outer::FixedEvent::ePacketId;
    static std::vector<std::uint32_t> heard;
    // Clients ask some seconds late: the test begins amid an hour.
    constexpr std::uint64_t anHour = 3600, half = anHour / 2;
    // Lands half past an hour: if 600 s of the hour are gone, 3600 + 1800 - 600 = 4800 s pass and
    // 1800 are gone then. The factor turns seconds into milliseconds.
    PassServerTime((anHour + half - TimeComponent::GetServerTimestamp() % anHour) * 1000);
    Run();
    heard.clear();
    const OtherHandler answer(
        ePacketId::A_FixedEvent, +[](Protocol::eErrorId, std::uint32_t type) { heard.push_back(type); });
    const auto hour = TimeComponent::GetServerTimestamp() / 3600 % 24;
    // Row 2 belongs to the current hour, row 3 to the next and row 4 to one two hours after that.
    // One hour passes below, so only 3 may be asked for. The remainder by 24 keeps the hours right
    // around midnight.
    SetTable<FixEventList>(
        fmt::format("Pkey,ResetTime\n2,{}\n3,{}\n4,{}\n", hour, (hour + 1) % 24, (hour + 3) % 24));
    SysPluginNet::Sys_RegisterMessageHandlerCallback();
    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
    Ivra::Call.Ivra_Update(3600);
    Run();
    Ivra::Call.Ivra_Update(0.1f);
    Ivra::Call.GameNet_CloseConnect();
    EXPECT_EQ(heard, std::vector<std::uint32_t>{3});
}

TEST_F(States, ANewDayIsToldWithTheHoursThatWereSleptThrough) {
    std::vector<int> hours;
    int days = 0;
    // Declared after the values its lambdas refer to, so it is destroyed before them.
    const Tracked listener;
    ZOREvent::Register<OnHour>(&listener, [&](const OnHour& now) { hours.push_back(now.Hour); });
    ZOREvent::Register<OnNewDay>(&listener, [&](const auto&) { ++days; });
    // The first frame may tell hours and a day that were due before the test. They are dropped so
    // that only the passed day counts.
    Run();
    hours.clear();
    days = 0;
    Run();
    EXPECT_EQ(days, 0);
    constexpr std::uint64_t day = 24 * 60 * 60 * 1000;
    PassServerTime(day);
    Run();
    EXPECT_EQ(days, 1);
    // The set counts each hour once, however often it was told; none of the 24 may be missing.
    EXPECT_EQ(std::set(hours.begin(), hours.end()).size(), 24u);
}

/// Nobody would hear what is asked then. What counts no more is forgotten before a login tells what does.
TEST_F(States, ANewDayWaitsForTheConnection) {
    int days = 0, over = 0;
    const Tracked listener;
    ZOREvent::Register<OnNewDay>(&listener, [&](const auto&) { ++days; });
    ZOREvent::Register<OnDayOver>(&listener, [&](const auto&) { ++over; });
    constexpr std::uint64_t day = 24 * 60 * 60 * 1000;
    Run();
    // Without a connection only the end of the old day is told at once. The new day follows after
    // OnReadyGame, and only once.
    ZOREvent::Raise(OnConnectionLost{});
    PassServerTime(day);
    Run();
    EXPECT_EQ(days, 0);
    EXPECT_EQ(over, 1);
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_EQ(days, 1);

    PassServerTime(day);
    Run();
    EXPECT_EQ(days, 2);
    ZOREvent::Raise(OnConnectionLost{});  // it had broken overnight
    // Losing it twice counts as one loss: the new day is told once more, not twice.
    ZOREvent::Raise(OnConnectionLost{});
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_EQ(days, 3);
    EXPECT_EQ(over, 2) << "the login has told what was done since";
    // 31 s after the new day a reconnection is no longer taken for one that broke overnight, so
    // the day isn't told again.
    for (int second = 0; second < 31; ++second)
        Frame::Run(1, false);
    ZOREvent::Raise(OnConnectionLost{});
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_EQ(days, 3);
}

TEST_F(States, LoadedThingsLoseTheirFinestLevels) {
    struct Case {
        std::size_t levels;
        std::vector<int> kept;
    };
    // Two levels are to go, but the last always stays: of four, 2 and 3 are left, of two only 1,
    // and a single one is kept. It is static and has to be 0 again for later tests.
    StateManager::removeLOD = 2;
    for (const Case& each : {Case{4, {2, 3}}, Case{2, {1}}, Case{1, {0}}, Case{0, {}}}) {
        Object* root = Object::Create("tree");
        std::vector<DetailLevels::Level> levels;
        std::vector<ModelRenderer*> renderers;
        // Part of every level, so dropping the finest ones must not switch it off.
        ModelRenderer* trunk = Object::Create("trunk", root)->Add<ModelRenderer>();  // of every level
        for (std::size_t i = 0; i < each.levels; ++i) {
            renderers.push_back(Object::Create("leaves", root)->Add<ModelRenderer>());
            levels.push_back({1.0f / (i + 1), {renderers.back(), trunk}});
        }
        auto* group = root->Add<DetailLevels>();
        group->SetLevels(levels);
        StateManager::ResetAll(*root, false);
        // Each remaining level is traced back to its old index by its first renderer, the leaves
        // made for that level alone.
        std::vector<int> kept;
        for (const auto& level : group->Levels())
            kept.push_back(static_cast<int>(
                std::find(renderers.begin(), renderers.end(), level.renderers[0].Get()) - renderers.begin()));
        EXPECT_EQ(kept, each.kept);
        // Leaves of the levels that are kept must still be on. Without levels the loop doesn't
        // run, so `kept[0]` is never read from an empty list.
        for (std::size_t i = 0; i < each.levels; ++i)
            EXPECT_TRUE(renderers[i]->IsOn() || static_cast<int>(i) < each.kept[0]);
        EXPECT_TRUE(trunk->IsOn());
        root->Destroy();
    }
    StateManager::removeLOD = 0;
    Run();
}

}  // namespace
