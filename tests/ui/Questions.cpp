/*
 * Tests the questions put to the player: how pages of the confirm box are stacked, closed and used
 * again, what they show, and when the asker hears of the answer. Callbacks add a word to a shared
 * list, so its content proves both that they ran and in which order. Buttons are pressed by their
 * label, and the visible texts are read back from the window. Player data and tables are filled
 * first, since prices, colours and the choice between asking and going on follow from them.
 */
#include "data/rows/ProductionRows.h"
#include "engine/ui/UIRect.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "ui/Shown.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/confirm/UIUnlockConfirm.h"

using namespace ConfirmBoxUI;

namespace {

constexpr std::int32_t wheatSeed = 15001001, carrotSeed = 15001002, wheat = 15002001;

struct Questions : ShownWindows {
    // Player data outlives a single test, so it is reset before and after each one.
    Questions() { PlayerData::Reset(); }
    ~Questions() override { PlayerData::Reset(); }

    static const Object& Box() { return *UIManager::GetUI<UIConfirmBox>()->object; }
    /// The page that lies right above the mask.
    static const Object* AboveMask() {
        // A later sibling lies in front, so the page right after the mask is the one that can be
        // used, while the pages before it are covered. The mask has to move whenever a page opens
        // or closes.
        const Object* mask = Box().Find("_mask");
        return mask->Parent()->Child(mask->SiblingIndex() + 1);
    }
    static void Give(std::vector<ItemData> items) {
        // Clearing comes first, so that the storage holds just the given items and nothing from an
        // earlier call.
        PlayerData::Of<PlayerItems>().ClearStorageItems(Protocol::eItemType::Warehouse);
        PlayerData::Of<PlayerItems>().SetStorageItems(Protocol::eItemType::Warehouse, items);
    }
    PageCallback NotePage(std::string text) {
        return {this, [this, text](UIConfirmBoxPage&) { told.push_back(text); }};
    }
};

TEST_F(Questions, LieOnEachOtherAndTheirPagesAreUsedAgain) {
    const auto first = UIConfirmBox::Show_Yes({}, "first");
    const auto second = UIConfirmBox::Show_Yes({}, "second");
    const auto third = UIConfirmBox::Show_Yes({}, "third");
    EXPECT_EQ(AboveMask(), third->object);
    EXPECT_GT(third->object->SiblingIndex(), second->object->SiblingIndex());
    // Closing a page in the middle leaves the top one in front. When the third goes too, the mask
    // must skip the closed second and settle below the first.
    second->closePage();
    EXPECT_EQ(AboveMask(), third->object);
    third->closePage();
    // A second call on a closed page must do nothing; it must not take the first page along.
    third->closePage();
    EXPECT_EQ(AboveMask(), first->object);
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>());
    first->closePage();
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());

    // The one that was closed longest ago comes first.
    EXPECT_EQ(UIConfirmBox::Show_Yes({}, "fourth"), second);
    // The pages were closed in the order second, third, first, and they are taken again in that
    // order. A page pointer kept after closing may therefore belong to another question by now.
    EXPECT_EQ(UIConfirmBox::Show_Yes({}, "fifth"), third);
    EXPECT_EQ(TextsOf<UIConfirmBox>(), (Texts{"fourth", "OK", "fifth", "OK"}));
}

TEST_F(Questions, CloseBeforeTheyCallBack) {
    // The callback opens another question from within the first. The first page is closed before
    // the call, so only "Sold." is left, and the box stays open for it.
    UIConfirmBox::Show_YesNo("Sell?", "All of it?", {this, [this] {
                                                         told.push_back("yes");
                                                         UIConfirmBox::Show_Yes("", "Sold.", Note("seen"));
                                                     }});
    EXPECT_EQ(TextsOf<UIConfirmBox>(), (Texts{"Sell?", "All of it?", "Cancel", "OK"}));
    Press(Box(), "OK");
    EXPECT_EQ(TextsOf<UIConfirmBox>(), (Texts{"Sold.", "OK"}));
    Press(Box(), "OK");
    UIConfirmBox::Show_YesNo("", "", Note("yes"), Note("no"));
    Press(Box(), "Cancel");
    EXPECT_EQ(told, (Texts{"yes", "seen", "no"}));
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
}

TEST_F(Questions, WithButtonsOfTheirOwnStayOpenUntilTheyAreClosed) {
    // Callbacks that take the page are left to close it themselves, so pressing either button here
    // just adds its word. Without callbacks, as further below, Cancel closes the page.
    const auto asked = UIConfirmBox::Show_CostItems({}, "cost", NotePage("cancel"), NotePage("ok"));
    Press(Box(), "OK");
    Press(Box(), "Cancel");
    EXPECT_TRUE(asked->isShowing());
    asked->closePage();
    EXPECT_EQ(told, (Texts{"ok", "cancel"}));
    UIConfirmBox::Show_CostItems({}, "cost");
    Press(Box(), "Cancel");
    EXPECT_FALSE(asked->isShowing());

    // Whoever asked may go, as when the game's state changes.
    auto asker = std::make_unique<Tracked>();
    // The callback is tied to its owner. Once the owner is gone, the press skips the call but
    // still closes the page, so the player isn't stuck with it.
    UIConfirmBox::Show_None_Text_1Btn(true, "asker",
                                      BtnData_Text::OkBtn({asker.get(), [](UIConfirmBoxPage&) { FAIL(); }}));
    asker.reset();
    Press(Box(), "OK");
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
}

TEST_F(Questions, EndWithoutAnAnswerWhenTheBoxIsHidden) {
    for (const bool fromOutside : {true, false}) {
        UIConfirmBox::Show_Yes({}, "one", Note("yes"), Note("close"));
        UIConfirmBox::Show_Yes({}, "two", Note("yes"), Note("close"));
        // Both ways take the two pages down at once, and neither the answer nor the close callback
        // runs. Code that waits for one of them can't count on being told.
        fromOutside ? UIManager::instance()->LoadBaseUI() : UIConfirmBox::CloseAllPage();
        EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
    }
    UIManager::instance()->UnloadOther();  // another state: the box stays
    UIConfirmBox::Show_Yes({}, "three");
    EXPECT_EQ(TextsOf<UIConfirmBox>(), (Texts{"three", "OK"}));
    EXPECT_EQ(told, Texts());
}

TEST_F(Questions, PagesFitWhatTheyShow) {
    const auto icons = [](std::size_t count) {
        return std::vector<IconItemData>(count, IconItemData::Create("", "icon", std::nullopt));
    };
    const auto shown = [](const auto& page) {
        const Texts texts = TextsOf(*page->object);
        return std::count(texts.begin(), texts.end(), "icon");
    };
    // A page without a text shows at most 12 icons and logs a larger request: 13 gives 12 icons
    // and a message. With a text there is room for six, so 12 and 13 both show 6. The size follows
    // the number of icons too, as 4 and 12 show.
    const struct {
        std::size_t icons;
        Vector2 size, withText;
        long shown, shownWithText;
    } cases[] = {{4, {530, 360}, {560, 418}, 4, 4},
                 {12, {700, 400}, {650, 418}, 12, 6},
                 {13, {700, 400}, {650, 418}, 12, 6},
                 {1, {530, 360}, {560, 418}, 1, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.icons);
        auto page = UIConfirmBox::Show_Text_Items("things", icons(one.icons));
        EXPECT_EQ(page->object->Rect()->Size(), one.size);
        EXPECT_EQ(shown(page), one.shown);
        EXPECT_EQ(TakeLog(), one.icons == 13 ? Texts{"要求顯示 Icon 數量超過上限！13 > 12"} : Texts());
        page->closePage();
        page = UIConfirmBox::Show_Text_TextItems_1Btn("things", "text", icons(one.icons), {});
        EXPECT_EQ(page->object->Rect()->Size(), one.withText);
        EXPECT_EQ(shown(page), one.shownWithText);
        page->closePage();
        page = UIConfirmBox::Show_Text_TextItems_1Btn("things", {}, icons(one.icons), {});
        EXPECT_EQ(shown(page), one.shown) << "there is room for a second row";
        page->closePage();
    }
    const auto hasClose = [](const auto& page) { return page->object->Find("_closeBtn")->IsShown(); };
    auto page = UIConfirmBox::Show_Text_Text_1Btn("title", true, "text", {});
    EXPECT_EQ(page->object->Rect()->Size(), Vector2(560, 353));
    EXPECT_TRUE(hasClose(page));
    page->closePage();
    // The flag alone decides on the close button; giving a close callback as well doesn't bring it
    // back.
    page = UIConfirmBox::Show_Text_Text_1Btn("title", false, "text", {}, Note("never"));
    EXPECT_FALSE(hasClose(page));
}

TEST_F(Questions, SayWhatIsOwnedAndWhatItCosts) {
    PlayerData::Of<PlayerMoney>().currency.Cash = 30;
    PlayerData::Of<PlayerMoney>().currency.Coin = 30;
    Give({{wheatSeed, 7}});
    // Diamonds and items show what is owned and what is needed, coins just the price; red marks
    // what can't be paid. With 30 owned, a price of 50 gives a red "30" before "/50" for diamonds
    // and a red "50" for coins, while exactly 30 is enough. An unknown item gives an empty text.
    const std::pair<IconItemData, std::string> cases[] = {
        {IconItemData::Create_CostDiamond(50), "<color=red>30</color>/50"},
        {IconItemData::Create_CostDiamond(30), "30/30"},
        {IconItemData::Create_CostCoin(50), "<color=red>50</color>"},
        {IconItemData::Create_CostCoin(30), "30"},
        {IconItemData::Create_CostItem(wheatSeed, 7), "7/7"},
        {IconItemData::CreateItem(ResData::NewItem(wheatSeed, 3, false), "red"), "<color=red>3</color>"},
        {IconItemData::CreateItem(ResData::NewItem(wheatSeed, 3, false), ""), "3"},
        {IconItemData::Create_CostItem(15999999, 7), ""}};
    for (const auto& [icon, text] : cases)
        EXPECT_EQ(icon.text, text);
    EXPECT_EQ(cases[4].first.iconName, "Icon/seed_wheat");
    EXPECT_EQ(cases[4].first.tipData->tipRewardOrItemPkey, wheatSeed);
    EXPECT_EQ(TipData::Create_Reward(Reward(eRewardType::Item, wheatSeed, 2)).tipType,
              TipType::Text_ItemPKey);
    EXPECT_EQ(Mes::ItemName(wheatSeed), "Wheat seeds");
    EXPECT_EQ(Mes::ItemName(15999999), "[ErrItemName 15999999]");

    UIConfirmBox::Show_CheckBuyItemsByDiamond("", "", {}, 50, false, NotePage("bought"));
    // 30 diamonds are owned, so this press mustn't reach the callback: "bought" is found once at
    // the end, from the price of 20.
    Press(Box(), "50");  // can't be paid
    UIConfirmBox::CloseAllPage();
    const auto page = UIConfirmBox::Show_CheckBuyItemsByDiamond("", "", {}, 20, true, NotePage("bought"));
    Press(Box(), "20");
    EXPECT_EQ(told, Texts{"bought"});
    EXPECT_TRUE(page->isShowing());
}

TEST_F(Questions, BeforeTheLastOfAHarvestIsUsedUp) {
    using namespace CheckItemCostUtility;
    // The row makes wheat the harvest of a product, which is what the warning looks for.
    SetTable<FarmProductList>("Pkey,HarvestItem\n1,15002001\n");
    const std::vector cost{ResData::NewItem(wheat, 5, false)};
    // The results are noted as numbers, next to "go on" for the callback that carries out the
    // action.
    const auto check = [&](std::optional<bool> buy, bool warn) {
        Check(cost, buy, warn, Note("go on"), {this, [this](CheckCostItemResult result) {
                                                   told.push_back(std::to_string(static_cast<int>(result)));
                                               }});
    };
    Give({{wheat, 5}});
    check(true, false);
    check(true, true);
    EXPECT_EQ(told, (Texts{"go on", "0"}));
    Press(Box(), "Cancel");
    // Five of five wheat would be used up, so with the warning on the player is asked first.
    // Cancel adds 3 and doesn't go on; OK adds "go on" and then 0, the same as without a warning.
    check(true, true);
    Press(Box(), "OK");
    EXPECT_EQ(told, (Texts{"go on", "0", "3", "go on", "0"}));
    told.clear();
    Give({{wheat, 4}});
    EXPECT_FALSE(JustCheck(cost));
    // One wheat is missing. Without a value for buy no page opens, and with true the box comes up.
    // Together the two calls tell 1 once, and neither goes on.
    check(std::nullopt, true);
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
    check(true, true);
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>());
    EXPECT_EQ(told, Texts{"1"});
}

TEST_F(Questions, UnlockingAsksForALevelAndMaterials) {
    // The rows differ in one respect each from what the player has: the first can be met, the
    // second also asks for 100 of a currency and three carrot seeds, and the third wants a higher
    // level. In the first the second item has no count.
    SetTable<UnlockResourseList>(
        "Pkey,UiTextTitle,RequireLevel,CurencyVariable01,CurencyVariable02,Item01,Item02\n"
        "1,1770001,5,0,0,15001001;2,15001002\n"
        "2,1770001,5,0,100,15001001;2,15001002;3\n"
        "3,1770001,6,0,0,15001001;2,\n");
    const auto open = [&](std::int32_t row) {
        UIManager::CloseUI<UIUnlockConfirm>();
        UIManager::OpenUI<UIUnlockConfirm>(
            GameDataManager::GetData<UnlockResourseList>(row, Key::Row).value(), "text", "Build",
            Note("built"));
        Run();
        return TextsOf<UIUnlockConfirm>();
    };
    PlayerData::Of<PlayerProfile>().data.Level = 5;
    Give({{wheatSeed, 2}});
    // Level 5 meets the requirement of 5, so the button is there, with a "!" while materials are
    // missing. Currencies that cost 0 aren't listed.
    EXPECT_EQ(open(2), (Texts{"Warehouse", "text", "<color=red>0</color>/100", "2/2",
                              "<color=red>0</color>/3", "Build", "!"}));
    Give({{wheatSeed, 2}, {carrotSeed, 3}});
    EXPECT_THAT(TextsOf<UIUnlockConfirm>(), testing::Contains("3/3")) << "it hears of new things";
    // The level comes first: the button gives way to the needed level, although the materials are
    // there.
    EXPECT_EQ(open(3), (Texts{"Warehouse", "text", "2/2", "Level 6 needed"}));
    EXPECT_EQ(open(1), (Texts{"Warehouse", "text", "2/2", "Build"}));
    Press(*UIManager::GetUI<UIUnlockConfirm>()->object, "Build");
    EXPECT_FALSE(UIManager::IsShow<UIUnlockConfirm>());
    EXPECT_EQ(told, Texts{"built"});

    open(1);
    // The window listens for its own row: success for row 2 leaves it open, success for row 1
    // closes it.
    ZOREvent::Raise(OnFeatureUnlockSucceed{2});
    EXPECT_TRUE(UIManager::IsShow<UIUnlockConfirm>());
    ZOREvent::Raise(OnFeatureUnlockSucceed{1});
    EXPECT_FALSE(UIManager::IsShow<UIUnlockConfirm>()) << "that is done";
}

}  // namespace
