// The windows of the player's things, against the offline game's own rules.

#include "data/resources/Reward.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "player/OfflineWindows.h"
#include "player/bag/RentItem.h"
#include "player/bag/UIGiftPack.h"
#include "player/bag/UIWarehouseNew.h"
#include "player/items/ItemUse.h"
#include "player/items/WarehouseExpansion.h"
#include "player/partners/PlayerPartners.h"
#include "player/reward/UIQuantityReward.h"
#include "player/unlock/UIConsume.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIUnlockConfirm.h"
#include "ui/widgets/UIConsumeItem.h"
#include "ui/widgets/UIItemIcon.h"

namespace {

using Protocol::eItemType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;
using Texts = std::vector<std::string>;

// The "additem" command takes these without the leading 15 million: 1001 is 15001001.
constexpr std::int32_t wheatSeed = 15001001, wood = 15004001, stone = 15004002, seedBox = 15005011,
                       choiceBox = 15005013;

class Bag : public OfflineWindows {
protected:
    // Opens the window and gives it time to settle before its contents are read.
    static void OpenStorage(eItemType storage) {
        UIManager::OpenUI<UIWarehouseNew>(storage);
        Run(30);
    }
    static std::string Says(std::string_view node) { return OfflineWindows::Says<UIWarehouseNew>(node); }
    /// The shown stacks, as item rows and counts.
    static Texts Stacks() {
        Texts stacks;
        // Places without an item have the id 0 and are left out. The row is shortened, so 30 of
        // 15004001 read "4001x30".
        for (const UIItemIcon* icon : In<UIWarehouseNew>().GetAllBelow<UIItemIcon>())
            if (icon->ItemId() != 0)
                stacks.push_back(fmt::format("{}x{}", icon->ItemId() % 1000000, icon->Num()));
        return stacks;
    }
    /// The stack in the frame.
    static std::string Chosen() {
        std::string chosen;
        // All framed stacks are joined, so a second frame by mistake would spoil the comparison.
        for (const UIItemIcon* icon : In<UIWarehouseNew>().GetAllBelow<UIItemIcon>())
            if (icon->ItemId() != 0 && icon->object->FindDeep("m_selectObj")->IsShown())
                chosen += fmt::format("{}x{}", icon->ItemId() % 1000000, icon->Num());
        return chosen;
    }
    static void Tap(int stack) {
        // The index counts all icons, and at() throws when there are too few.
        const auto icons = In<UIWarehouseNew>().GetAllBelow<UIItemIcon>();
        PointerEvent event;
        icons.at(stack)->Click(event);
    }
    static void TypeCount(const std::string& text) {
        auto* field = In<UIWarehouseNew>().GetAllBelow<TextField>().at(0);
        // The text is set without a notice and then handed over by endEdit, as when the player has
        // finished typing.
        field->SetValueQuietly(text);
        field->endEdit(text);
    }
};

TEST_F(Bag, ShowsEachStorageAndItsTabs) {
    OpenStorage(eItemType::Warehouse);
    EXPECT_EQ(Says("TitleText"), "Warehouse");
    // Four stacks in fifty places.
    EXPECT_EQ(Says("SizeText"), "4/50");
    EXPECT_EQ(Says("ItemName"), "Wheat seeds");
    EXPECT_THAT(Stacks(), ElementsAre("1001x20", "1002x10", "4001x30", "4002x30"));

    const auto tabs = In<UIWarehouseNew>().GetAllBelow<Toggle>();  // two storages, then five pages
    tabs.at(6)->SetValue(true);
    EXPECT_THAT(Stacks(), ElementsAre("4001x30", "4002x30"));
    EXPECT_EQ(Says("ItemName"), "Wood");
    // An empty page: the hint appears, but the tabs must stay.
    tabs.at(4)->SetValue(true);
    EXPECT_THAT(Stacks(), ElementsAre());
    EXPECT_TRUE(In<UIWarehouseNew>().FindDeep("NoDataObj")->IsShown());
    EXPECT_TRUE(In<UIWarehouseNew>().FindDeep("SubToggleObj")->IsShown()) << "or nobody finds back";

    tabs.at(1)->SetValue(true);
    EXPECT_EQ(Says("TitleText"), "Backpack");
    EXPECT_FALSE(In<UIWarehouseNew>().FindDeep("SizeInfoObj")->IsShown());
    EXPECT_THAT(Stacks(), ElementsAre("5001x1", "5002x2", "5003x5"));
}

TEST_F(Bag, SellsWhatWasAskedAbout) {
    OpenStorage(eItemType::Warehouse);
    // The rows build on each other, so their order counts. 0 is raised to 1, 70000 is refused and
    // leaves the 12 from before, and 500 is lowered to the 20 in the stack. One seed brings one
    // coin.
    const struct {
        const char *typed, *count, *price;
    } cases[] = {{"0", "1", "1"}, {"12", "12", "12"}, {"70000", "12", "12"}, {"500", "20", "20"}};
    for (const auto& [typed, count, price] : cases) {
        TypeCount(typed);
        EXPECT_EQ(In<UIWarehouseNew>().GetAllBelow<TextField>().at(0)->Value(), count) << typed;
        EXPECT_EQ(Says("ItemSellPrice"), price) << typed;
    }
    int flown = 0;
    ZOREvent::Register<RequestFlyObject>(
        this, [&](const RequestFlyObject& coins) { flown += coins.ItemPKey == Reward::COIN_ITEM_PKEY; });
    const std::uint32_t before = Coins();
    // The question is about 20 wheat seeds. What changes behind the box must not alter the sale.
    Look::Press(In<UIWarehouseNew>(), "Sell");
    Do("additem 1001 3");  // the count begins anew
    Tap(2);                // and wood is chosen
    EXPECT_EQ(Says("ItemName"), "Wood");
    Look::Press(In<UIConfirmBox>(), "OK");
    Run();
    // 20 + 3 - 20: the three that came in meanwhile stay.
    EXPECT_EQ(Count(wheatSeed), 3);
    EXPECT_EQ(Count(wood), 30);
    // The 20 coins are the price that was shown when the question was asked.
    EXPECT_EQ(Coins(), before + 20);
    EXPECT_EQ(flown, 1);

    auto& field = *In<UIWarehouseNew>().GetAllBelow<TextField>().at(0);
    field.Select();
    // The text is half typed when the storage changes. The window must neither reset the field nor
    // lose the choice, so "2" and "0" become 20 pieces of wood at 4 coins.
    field.TypeText("2");
    Do("additem 1001 1");
    field.TypeText("0");
    EXPECT_EQ(Says("ItemSellPrice"), "80") << "something comes in while the player types";
    Typing::End();
    EXPECT_EQ(field.Value(), "20");
}

TEST_F(Bag, KeepsTheChoiceWhileThatStackIsThere) {
    OpenStorage(eItemType::Warehouse);
    const std::int32_t full = FullStack(stone);
    // Fills up to one full stack and 21 more, whatever the bag holds at the start.
    Do(fmt::format("additem 4002 {}", full + 21 - Count(stone)));
    EXPECT_THAT(Stacks(),
                ElementsAre("1001x20", "1002x10", "4001x30", fmt::format("4002x{}", full), "4002x21"));
    Tap(4);
    // Sells exactly the chosen stack, which then disappears.
    ZORProtocol::Request_Q_Item_Sell(stone, 21);
    Run();
    EXPECT_EQ(Says("ItemName"), "Stone");
    EXPECT_EQ(Chosen(), fmt::format("4002x{}", full)) << "the other stack of the same";
    // With the last stone gone no stack of the kind is left, so the choice goes to the end of the
    // list.
    ZORProtocol::Request_Q_Item_Sell(stone, full);
    Run();
    EXPECT_EQ(Says("ItemName"), "Wood") << "the last one now";
    // Nine, then the tenth: the seeds before the wood vanish, and the wood moves up one place
    // while it stays chosen.
    ZORProtocol::Request_Q_Item_Drop(15001002, 9);
    ZORProtocol::Request_Q_Item_Drop(15001002, 1);
    Run();
    EXPECT_EQ(Chosen(), "4001x30") << "it has moved to another place";
    Do("additem 1002 10");
    // Together with the next two this empties the storage, so neither the choice nor the tabs have
    // anything to show.
    ZORProtocol::Request_Q_Item_Drop(wheatSeed, 20);
    ZORProtocol::Request_Q_Item_Drop(15001002, 10);
    ZORProtocol::Request_Q_Item_Drop(wood, 30);
    Run();
    EXPECT_FALSE(In<UIWarehouseNew>().FindDeep("SelectItem")->IsShown());
    EXPECT_FALSE(In<UIWarehouseNew>().FindDeep("SubToggleObj")->IsShown());
    // The first thing to come into the empty storage is chosen by itself.
    Do("additem 4001 1");
    EXPECT_EQ(Says("ItemName"), "Wood");
}

TEST_F(Bag, ShowsWhatABoxHeld) {
    Do("additem 5011");
    OpenStorage(eItemType::Backpack);
    // The backpack begins with three stacks, so the box is the fourth.
    Tap(3);
    EXPECT_EQ(Says("ItemName"), "Seed box");
    Look::Press(In<UIWarehouseNew>(), "Use");
    Run(60);
    EXPECT_EQ(Count(seedBox), 0);
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>());
    // Read from the bag behind the reward: the box was the last stack, and the choice has moved to
    // the one that is last now.
    EXPECT_EQ(Says("ItemName"), "Berry pie");
}

TEST_F(Bag, LetsChooseFromABoxUntilTheServerAgrees) {
    Do("additem 5013");
    ItemUse::UseStorage(choiceBox);
    Run(30);
    const auto slots = In<UIGiftPack>().FindDeep("SelectBox")->GetAllBelow<Button>();
    EXPECT_THAT(Look::TextsOf(In<UIGiftPack>()), IsSupersetOf({"Choose one", "2", "8", "4", "1"}));
    // Without a choice the press sends nothing, and the box stays in the bag.
    Look::Press(In<UIGiftPack>(), "OK");
    Run();
    EXPECT_EQ(Count(choiceBox), 1) << "nothing was chosen";
    const auto* confirm = In<UIGiftPack>().FindDeep("ConfirmBtn")->Get<Button>();
    EXPECT_FALSE(confirm->IsUsable());

    slots.at(0)->click();
    EXPECT_TRUE(confirm->IsUsable());
    // The second choice replaces the first, so one frame remains.
    slots.at(1)->click();
    const auto frames = [&] {
        int shown = 0;
        for (const Button* slot : slots)
            shown += slot->object->FindDeep("SelectedObj")->IsShownItself();
        return shown;
    };
    EXPECT_EQ(frames(), 1);
    // A refusal leaves the window open and the box unused, so the player can try again.
    Do("refuse Q_Decide 1");
    Look::Press(In<UIGiftPack>(), "OK");
    Run();
    EXPECT_TRUE(UIManager::IsShow<UIGiftPack>());
    EXPECT_EQ(Count(choiceBox), 1);

    Look::Press(In<UIGiftPack>(), "OK");
    // The second press must not open another box while the first request is waiting.
    Look::Press(In<UIGiftPack>(), "OK");  // the answer is on its way
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIGiftPack>());
    EXPECT_EQ(Count(choiceBox), 0);
    // The second slot, the one with 8, was chosen, and its content came once.
    EXPECT_EQ(Count(15004003), 8);
}

TEST_F(Bag, AsksBeforeARentTakesThePlaceOfAnother) {
    using Protocol::eRentType;
    constexpr std::uint64_t later = ~0ull, past = 1;
    auto& rents = PlayerData::Of<PlayerPartners>().rents;
    // Uses a rent item and tells whether the player is asked first. The item is gone when this
    // returns, so the box can't rely on it when OK is pressed later.
    const auto asks = [](Protocol::eTransformType type, std::int32_t thing) {
        Itemlist item;
        item.Pkey = pie;
        item.TransformType = static_cast<std::int32_t>(type);
        item.Variable01 = thing;
        RentItem::Use(item);
        return UIManager::IsShow<UIConfirmBox>();
    };
    const auto clothes = Protocol::eTransformType::RentWardrobe,
               land = Protocol::eTransformType::RentDomainblock;
    // Clothes 3 were rented once but the time is over; clothes 2 and land 8 are still running.
    rents = {
        {eRentType::Wardrobe, 3, past}, {eRentType::Wardrobe, 2, later}, {eRentType::DomainBlock, 8, later}};
    EXPECT_FALSE(asks(clothes, TableTool<AvatarList>::MakeFullID(2))) << "the same for longer";
    EXPECT_FALSE(asks(land, TableTool<DomainBlockList>::MakeFullID(8)));
    // Both were sent without a question. TakeLog also empties the log for the checks that follow.
    EXPECT_THAT(TakeLog(), Contains("Request_Q_Item_Use 15005003").Times(2));

    // Clothes 3 would replace the running 2, so the player is asked, and nothing is sent before
    // OK.
    EXPECT_TRUE(asks(clothes, TableTool<AvatarList>::MakeFullID(3)));
    EXPECT_THAT(TakeLog(), Not(Contains("Request_Q_Item_Use 15005003")));
    Look::Press(In<UIConfirmBox>(), "OK");
    EXPECT_THAT(TakeLog(), Contains("Request_Q_Item_Use 15005003"));
    EXPECT_TRUE(asks(land, TableTool<DomainBlockList>::MakeFullID(6)));
    Look::Press(In<UIConfirmBox>(), "Cancel");
    EXPECT_THAT(TakeLog(), Not(Contains("Request_Q_Item_Use 15005003")));
}

TEST_F(Bag, PaysToUnlock) {
    constexpr std::int32_t step = 39000200;
    // The step costs 700 coins, 10 wheat seeds and 40 wood. The second item column is empty, and
    // the 10 at the end is the number of places won.
    SetTable<UnlockResourseList>(
        "Pkey,UnlockFlag,UiTextTitle,RequireLevel,Coin,Item01,Item02,Item03,TransformType,Variable01\n"
        "200,1,1770001,5,700,15001001;10,0;0,15004001;40,10,10\n");
    Texts told;
    const auto note = [&](const char* text) {
        return Callback<void()>(this, [&told, text] { told.emplace_back(text); });
    };
    // Looks the button up at each call, as the window is closed and opened again several times.
    const auto isUsable = [] { return In<UIConsume2New>().FindDeep("m_button")->Get<Button>()->IsUsable(); };
    const auto confirm = [] { In<UIConsume2New>().FindDeep("m_button")->Get<Button>()->click(); };

    UIManager::OpenUI<UIConsume2New>(step, note("done"), note("failed"));
    Run(30);
    EXPECT_THAT(Look::TextsOf(In<UIConsume2New>()),
                IsSupersetOf({"Warehouse", "Room for 50 now, for 60 then"}));
    EXPECT_EQ(In<UIConsume2New>().GetAllBelow<UIConsumeItem>().size(), 2u) << "none for the empty column";
    // 30 of 40 pieces.
    EXPECT_FALSE(isUsable()) << "there is too little wood";
    // A click on the disabled button has no effect.
    confirm();
    Run();
    EXPECT_TRUE(UIManager::IsShow<UIConsume2New>());
    EXPECT_EQ(Count(wood), 30);
    // The open window notices what comes in and enables its button.
    Do("additem 4001 10");
    EXPECT_TRUE(isUsable()) << "now there is enough";
    UIManager::CloseUI<UIConsume2New>();

    // The refusal closes the window, calls the action for failure and takes nothing, so the next
    // attempt can still pay.
    Do("refuse Q_Unlock 1");
    UIManager::OpenUI<UIConsume2New>(step, note("done"), note("failed"));
    EXPECT_TRUE(isUsable());
    confirm();
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIConsume2New>());
    UIManager::OpenUI<UIConsume2New>(step, note("done"));
    confirm();
    Run();
    EXPECT_EQ(items.GetStorageSize(eItemType::Warehouse), 60);
    // All 40 pieces of wood were paid, once, and the warehouse has grown from 50 to 60.
    EXPECT_EQ(Count(wood), 0);

    // The fourth argument is an action that runs on the confirmation itself.
    UIManager::OpenUI<UIConsume2New>(step, nullptr, nullptr, note("own"));
    confirm();
    UIManager::CloseUI<UIConsume2New>();
    UIManager::OpenUI<UIConsume2New>(step);
    confirm();
    // "own" stands there for both of the last confirmations, although the second opening hands
    // over no action.
    EXPECT_THAT(told, ElementsAre("failed", "done", "own", "own"));
}

TEST_F(Bag, OffersNoRoomThatThePlayerHasBoughtMeanwhile) {
    const auto ask = [] { PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox(); };
    ask();
    Run(3);
    Look::Press(In<UIUnlockConfirm>(), "Expand");
    // Shows the offer again while the first purchase is still on its way.
    ask();  // a second tap, before the answer
    EXPECT_TRUE(UIManager::IsShow<UIUnlockConfirm>());
    Run();
    // The size is 60 and not 70, so one step was bought. The answer has made the second offer out
    // of date, and its window closes by itself.
    EXPECT_EQ(items.GetStorageSize(eItemType::Warehouse), 60);
    EXPECT_FALSE(UIManager::IsShow<UIUnlockConfirm>());
}

}  // namespace
