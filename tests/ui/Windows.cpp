/*
 * Drives UIManager through the life of a window, from loading and opening to covering, closing and
 * unloading, with small window classes made for the purpose. File gives a class its template and
 * must come before the window is asked for. OpenUI only queues a window that isn't loaded yet, so
 * the tests run frames before they look; one that is kept from before opens within the call. The
 * windows count what reaches them, and the checks compare those counts with what the manager says
 * is shown.
 */
#include "engine/core/time/Timers.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "ui/TestWindows.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

struct Rain {};

// Keeps what Open was given and counts what it hears. A negative number makes it close while it is
// still being opened.
struct Barn : UIBase {
    void Open(int newCows = 0, std::string newName = "none") {
        cows = newCows;
        name = newName;
        if (cows < 0) Close();
    }
    void RegisterEvent() override { Listen<Rain>(&Barn::HandleRain); }
    void OnUIFinishedProcesss() override { ++finished; }
    void HandleRain() { ++rains; }
    void HearRainLater() {
        // WhileShown ties the callback to the window being shown, so one that is asked for after
        // the close never counts.
        CallLater({WhileShown(), [this] { ++rains; }}, 0.1f);
    }
    int cows = 0, rains = 0, finished = 0;
    std::string name;
};
struct Mill : UIBase {};
struct Well : UIBase {};
struct Missing : UIBase {};
// Fails while it is being loaded, unlike Cellar, which fails each time it is opened.
struct Broken : UIBase {
    void Init() override { throw std::runtime_error("a plank is missing"); }
};
// The manager tells windows apart by class, so each number makes a window of its own.
template <int number>
struct Shed : UIBase {};
struct Cellar : UIBase {
    void Open() { throw std::runtime_error("no ladder"); }
};
/// Asks before it closes.
struct Attic : UIBase {
    void Leave() {
        ++asked;
        UIHint::ShowHint(HintType::YesNo, "", "Really?", {this, &Attic::Close});
    }
    void Bind(Binder& bind) override {
        UIBase::Bind(bind);
        BIND_HANDLERS(bind, Leave);
    }
    int asked = 0;
};
/// Takes a layer, and gives it back as it goes.
struct Fair : UIBase {
    void RegisterEvent() override { AddOverLayer(2); }
    void UnregisterEvent() override { RemoveOverLayer(2); }
    void Disabled() override { RemoveOverLayer(2); }
};
/// Opens the next window when it closes.
struct Chain : UIBase {
    // The call comes in the middle of a close or an unload, when the manager is busy with this
    // window.
    void UnregisterEvent() override { UIManager::OpenUI<Mill>(); }
};

struct Windows : WindowTest {
    Windows() {
        File<Barn>(R"("layer": 3)");
        File<Mill>(R"("layer": 3)");
        File<Well>(R"("layer": 2)");
        File<Shed<0>>(R"("layer": 3, "keep": true)");
    }
    // The press and the release get a frame each. That is too short for a window to load, so tests
    // that expect UIHint load it beforehand.
    static void PressBack() {
        Input::PlayKey("escape", true);
        Run(1);
        Input::PlayKey("escape", false);
        Run(1);
    }
};

/// How many windows of that class there are, known to the manager or not.
template <class T>
std::size_t Count() {
    // Hidden ones are counted too, so a second copy left behind is found.
    return Interface::Root()->GetAllBelow<T>(true).size();
}

TEST_F(Windows, OpenWithTheirArgumentsAndHearOnlyWhileShown) {
    UIManager::OpenUI<Barn>(3, "Daisy");
    UIManager::OpenUI<Barn>(5);  // on its way already: these are lost
    EXPECT_FALSE(UIManager::GetUI<Barn>());
    EXPECT_TRUE(UIManager::instance()->_IsLoading());
    Run();
    Barn* barn = UIManager::GetUI<Barn>();
    ASSERT_TRUE(barn && UIManager::IsShow<Barn>());
    EXPECT_EQ(barn->cows, 3);
    EXPECT_EQ(barn->name, "Daisy");
    EXPECT_EQ(barn->finished, 1);
    EXPECT_FALSE(UIManager::instance()->_IsLoading());
    EXPECT_FALSE(barn->object->Rect()->IsEdgeOn());

    ZOREvent::Raise(Rain{});
    EXPECT_TRUE(UIManager::CloseUI<Barn>());
    EXPECT_FALSE(UIManager::CloseUI<Barn>());
    // Only the event raised while the barn was shown counts. This one and the delayed callback
    // come after the close and leave rains at 1.
    ZOREvent::Raise(Rain{});
    barn->HearRainLater();  // as a field does that was being typed into
    Run();
    EXPECT_EQ(barn->rains, 1);

    UIManager::OpenUI<Barn>(7);
    EXPECT_TRUE(UIManager::IsShow<Barn>());  // kept: within the call
    EXPECT_EQ(barn->cows, 7);
    // Open isn't called again on a shown window, or cows would be -1 and the barn closed.
    UIManager::OpenUI<Barn>(-1);  // shown already
    EXPECT_EQ(barn->cows, 7);
    UIManager::CloseUI<Barn>();
    UIManager::OpenUI<Barn>(-1);  // closes itself
    EXPECT_FALSE(UIManager::IsShow<Barn>());
    EXPECT_FALSE(barn->object->IsShown());
}

TEST_F(Windows, ThatIsShownComesToTheFront) {
    Barn& barn = Open<Barn>();
    Mill& mill = Open<Mill>();
    // A higher sibling index lies further in front.
    EXPECT_GT(mill.object->SiblingIndex(), barn.object->SiblingIndex());
    UIManager::OpenUI<Barn>();
    EXPECT_GT(barn.object->SiblingIndex(), mill.object->SiblingIndex());
}

TEST_F(Windows, OneThatCantBeLoadedHoldsNobodyUp) {
    File<Broken>(R"("layer": 3)");
    // Windows are loaded in turn. The first has no file and the second throws in Init, and the
    // barn behind them must still get its turn.
    UIManager::OpenUI<Missing>();
    UIManager::OpenUI<Broken>();
    UIManager::OpenUI<Barn>();
    Run(24);
    EXPECT_TRUE(UIManager::IsShow<Barn>());
    EXPECT_FALSE(UIManager::instance()->_IsLoading());

    File<Missing>(R"("layer": 3)");  // a later open tries again
    EXPECT_TRUE(Open<Missing>().isShow());
}

TEST_F(Windows, DroppedOnTheirWayNeverComeTwiceOrBlockTheNext) {
    // At whatever point of its loading the game's state changes.
    for (int frames = 0; frames < 9; ++frames) {
        SCOPED_TRACE(frames);
        UIManager::OpenUI<Barn>();
        Run(frames);
        UIManager::instance()->UnloadOther();
        // Asked for again right after the unload. There must be one barn, with 4 cows; a second
        // one or 0 cows would mean that the dropped load still came through.
        UIManager::OpenUI<Barn>(4);
        UIManager::OpenUI<Mill>();
        Run(24);
        EXPECT_EQ(Count<Barn>(), 1u);
        EXPECT_EQ(UIManager::GetUI<Barn>()->cows, 4);
        EXPECT_TRUE(UIManager::IsShow<Mill>());
        EXPECT_FALSE(UIManager::instance()->_IsLoading());
        UIManager::instance()->UnloadOther();
        Run();
        EXPECT_EQ(Count<Barn>() + Count<Mill>(), 0u);
    }
    // The barn's load comes first and the mill waits behind it.
    UIManager::OpenUI<Barn>();
    UIManager::OpenUI<Mill>();
    UIManager::instance()->Unload(UIManager::HashOf<Barn>());  // the waiting one goes on
    Run(24);
    EXPECT_FALSE(UIManager::GetUI<Barn>());
    EXPECT_TRUE(UIManager::IsShow<Mill>());
}

TEST_F(Windows, ClosedOnTheirWayStayClosedUntilTheyAreAskedForAgain) {
    UIManager::OpenUI<Mill>();
    UIManager::OpenUI<Barn>(3);
    // False, as nothing was shown that could be closed, but the call still keeps the mill from
    // appearing.
    EXPECT_FALSE(UIManager::CloseUI<Mill>());
    UIManager::CloseUI<Barn>();
    // The later arguments win over the 3 of the request that was taken back.
    UIManager::OpenUI<Barn>(4);
    Run(24);
    EXPECT_FALSE(UIManager::IsShow<Mill>());
    EXPECT_TRUE(UIManager::IsShow<Barn>());
    EXPECT_EQ(UIManager::GetUI<Barn>()->cows, 4);
    // The mill was loaded although it was to stay closed, so it now opens within the call.
    UIManager::OpenUI<Mill>();
    EXPECT_TRUE(UIManager::IsShow<Mill>());
}

// The comma fold goes through the sheds in order, which decides which one is oldest. Run is
// protected in the test class, so it is passed in as a pointer.
template <int... number>
void OpenAndCloseSheds(std::integer_sequence<int, number...>, void (*run)(int)) {
    ((UIManager::OpenUI<Shed<number>>(), run(12), UIManager::CloseUI<Shed<number>>()), ...);
}

TEST_F(Windows, TenClosedOnesAreKeptAndTheOldestMakesRoom) {
    const auto files = []<int... number>(std::integer_sequence<int, number...>) {
        (File<Shed<number + 1>>(R"("layer": 3)"), ...);
    };
    // Sheds 1 to 10 get their files here; shed 0 has its own from the constructor, marked to be
    // kept.
    files(std::make_integer_sequence<int, 10>());
    OpenAndCloseSheds(std::make_integer_sequence<int, 11>(), &Run);
    Open<Shed<1>>().Close();  // the second one is the oldest now
    // The barn needs room. Shed 0 is kept by its file and shed 1 was closed last, so shed 2 has to
    // go.
    Open<Barn>();
    EXPECT_TRUE(UIManager::GetUI<Shed<0>>());
    EXPECT_TRUE(UIManager::GetUI<Shed<1>>());
    EXPECT_FALSE(UIManager::GetUI<Shed<2>>());
    EXPECT_TRUE(UIManager::GetUI<Shed<3>>());
}

TEST_F(Windows, CoverLowerLayersForAsLongAsTheyAreShown) {
    // Replaces the file that the constructor gave for the barn.
    File<Barn>(R"("layer": 3, "covers": [2, 3])");
    File<Mill>(R"("layer": 4, "covers": [3])");
    Well& well = Open<Well>();
    Barn& barn = Open<Barn>();
    // A covered window only has its object hidden; it still counts as open, so isShow stays true.
    EXPECT_FALSE(well.object->IsShown());
    EXPECT_TRUE(well.isShow());
    EXPECT_TRUE(barn.object->IsShown());  // a layer can't cover itself, which is an error of the file
    EXPECT_EQ(log, std::vector<std::string>{"企劃UI層級資料設定錯誤 Barn"});

    barn.Show(true);  // again: it is still the top one
    // A window of the barn's own layer comes and goes without taking the barn's cover along.
    Open<Shed<0>>().Close();
    EXPECT_FALSE(well.object->IsShown());

    File<Shed<1>>(R"("layer": 4, "covers": [2])");
    Shed<0>& later = Open<Shed<0>>();
    Open<Shed<1>>().Close();
    EXPECT_FALSE(well.object->IsShown()) << "the barn still covers it, whatever came after the barn";
    later.Close();

    Mill& mill = Open<Mill>();
    EXPECT_FALSE(barn.object->IsShown());
    barn.Close();  // hidden by the mill, it still gives back what it covered
    EXPECT_TRUE(well.object->IsShown());
    // A cover added while the window is open is given back at its close, like those from its file.
    mill.AddOverLayer(2);
    EXPECT_FALSE(well.object->IsShown());
    mill.Close();
    EXPECT_TRUE(well.object->IsShown());

    File<Fair>(R"("layer": 3)");
    File<Shed<2>>(R"("layer": 4, "covers": [2, 3])");
    Fair& fair = Open<Fair>();
    EXPECT_FALSE(well.object->IsShown());
    fair.Close();
    EXPECT_TRUE(well.object->IsShown());
    // The fair covers layer 2 again, and the shed then covers layers 2 and 3. The fair gives its
    // cover back when it is hidden, but the shed's must remain, so the well stays hidden.
    fair.Show(true);
    Open<Shed<2>>();
    EXPECT_FALSE(well.object->IsShown()) << "the fair goes when another window covers both";
}

TEST_F(Windows, OneWhoseOpenFailsIsClosedAndCoversNothing) {
    File<Cellar>(R"("layer": 4, "covers": [2])");
    const Well& well = Open<Well>();
    // While it is loaded the exception stays within the manager. Once the window is kept, Open
    // runs inside OpenUI and the exception reaches the caller, both times round.
    const Cellar& cellar = Open<Cellar>();  // while it is loaded
    for (int time = 0; time < 2; ++time) {
        EXPECT_FALSE(cellar.isShow() || cellar.object->IsShown());
        EXPECT_TRUE(well.object->IsShown());
        EXPECT_THROW(UIManager::OpenUI<Cellar>(), std::runtime_error);  // and again
    }
}

TEST_F(Windows, WhatOneOpensAtItsCloseStaysOutOfTheNextPlace) {
    File<Chain>(R"("layer": 3)");
    Open<Chain>();
    // Unloading closes the chain as well, which asks for the mill. That request must be dropped,
    // whereas after an ordinary close it is carried out.
    UIManager::instance()->UnloadOther();
    Run();
    EXPECT_EQ(Count<Mill>(), 0u);
    Open<Chain>().Close();
    Run();
    EXPECT_TRUE(UIManager::IsShow<Mill>());
}

TEST_F(Windows, TheBackKeyPressesTheNewestButtonThatTakesIt) {
    File<Barn>(R"("layer": 3, "nodes": [{"button": "Close", "click": "Close", "back": true}])");
    File<Mill>(R"("layer": 4, "nodes": [{"button": "Close", "click": "Close", "back": true}])");
    UIManager::instance()->Load("UIHint", false);
    Open<Barn>();
    Open<Mill>();
    // Each press closes one window, the newest first. The question comes only when no button is
    // left to take the key.
    PressBack();
    EXPECT_FALSE(UIManager::IsShow<Mill>());
    EXPECT_TRUE(UIManager::IsShow<Barn>());
    PressBack();
    EXPECT_FALSE(UIManager::IsShow<Barn>());
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    PressBack();
    EXPECT_TRUE(UIManager::IsShow<UIHint>());  // leave the game?
    Open<Barn>();                              // what comes up beneath the question stays
    PressBack();
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    EXPECT_TRUE(UIManager::IsShow<Barn>());

    // The key is held back while the screen is locked and acts once the lock is gone.
    UIScreenBlock::Lock(true);
    Run();
    PressBack();
    EXPECT_TRUE(UIManager::IsShow<Barn>()) << "an answer is awaited";
    UIScreenBlock::Lock(false);
    Run();
    EXPECT_FALSE(UIManager::IsShow<Barn>()) << "it was meant";
}

TEST_F(Windows, TheBackKeyPressesAgainWhatAsksFirst) {
    File<Attic>(R"("layer": 3, "nodes": [{"button": "Close", "click": "Leave", "back": true}])");
    UIManager::instance()->Load("UIHint", false);
    const Attic& attic = Open<Attic>();
    // The first press asks and the second answers the question with no, so the attic stays open.
    // The second round shows that its button still takes the key after that.
    for (int time = 1; time <= 2; ++time) {
        PressBack();
        EXPECT_EQ(attic.asked, time);
        EXPECT_TRUE(UIManager::IsShow<UIHint>());
        PressBack();  // not yet
        EXPECT_FALSE(UIManager::IsShow<UIHint>());
        EXPECT_TRUE(attic.isShow());
    }
}

}  // namespace
