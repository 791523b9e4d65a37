/*
 * Follows the store from the offer to the delivered goods. StorePurchase::Buy checks an offer and
 * asks in a confirm box; a payment then leaves a receipt, which is kept until the goods have come.
 * Asking for the store's data also redeems receipts that are still open, so many tests call Ask
 * and then compare what the player owns. Their shared state is DepositactiveData, which is filled
 * by the offline game's answers or, where end times matter, by lists that the test hands over
 * itself. Days, refusals and lost answers are set with Do.
 */
#include "avatar/PlayerClothes.h"
#include "common/Receipts.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/OfflineWindows.h"
#include "protocol/PacketIds.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/UIIngameshop.h"
#include "shop/store/pages/UIIngameshop_GrowthFund.h"
#include "ui/TutorialManager2.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

using enum eInGameShopType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using Status = eIngameShopRewardStatus;

// The full key of an offer: row 201 becomes 126000201.
constexpr std::int32_t Offer(std::int32_t row) {
    return 126000000 + row;
}
// The full key of a page, made the same way: row 6 becomes 125000006.
constexpr std::int32_t Page(std::int32_t row) {
    return 125000000 + row;
}

class Store : public OfflineWindows {
protected:
    Store() {
        TutorialManager2::SetAllRecords();
        // Products have to be loaded before anything can be bought; the first Ask then fills the
        // store's data without opening a window.
        StorePurchase::LoadProducts();
        Run(2);
        Ask();
    }

    // With the default None only the data is renewed. With a page the answer also opens the window
    // there, which Open relies on.
    static void Ask(eInGameShopType page = None, std::int32_t key = 0) {
        DepositactiveData::GetDepositactiveDataToServer(page, key);
        Run();
    }
    static void Open(eInGameShopType page, std::int32_t key = 0) {
        Ask(page, key);
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(UIManager::IsShow<UIIngameshop>());
    }
    static void Take(std::int32_t row) {
        ZORProtocol::Request_Q_GetIngameshopReward(Offer(row));
        Run(4);
    }
    // Only for offers that are refused before the confirm box. It runs few frames because messages
    // don't stay long.
    static Texts WhyNotBuy(std::int32_t row) {
        StorePurchase::Buy(Offer(row));
        Run(4);
        return Seen<UIPromptMessage>();
    }
    // Needs an offer that can be bought, since otherwise there is no box with an "OK" to press.
    // The frames after it let the payment and the delivery happen.
    void Pay(std::int32_t row) {
        StorePurchase::Buy(Offer(row));
        Run();
        Press<UIConfirmBox>("OK");
        Run();
    }
    static std::uint32_t Diamonds() { return PlayerData::Of<PlayerMoney>().currency.Cash; }

    DepositactiveData& store = PlayerData::Of<DepositactiveData>();
};

TEST_F(Store, PaidGoodsComeOnceWhateverBreaks) {
    const std::uint32_t before = Diamonds();
    StorePurchase::Buy(Offer(201));
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>()) << "the question can be answered";
    Press<UIConfirmBox>("Cancel");
    Run();
    EXPECT_EQ(Diamonds(), before);

    // The answer is lost, the number of the receipt isn't.
    Do("silent Q_InGameShopInfo");
    // The money is paid but the delivery gets no answer, so the receipt stays, and the next Ask
    // brings the 60 diamonds.
    Pay(201);
    EXPECT_EQ(Diamonds(), before);
    const auto receipts = Receipts::All();
    ASSERT_EQ(receipts.size(), 1u);
    Ask();
    EXPECT_EQ(Diamonds(), before + 60);
    // Puts the redeemed receipt back as if it had never been cleared away. Its number is known by
    // now, so it is removed and adds nothing.
    Receipts::Write(receipts[0]);
    Enter(account);
    Ask();
    EXPECT_EQ(Diamonds(), before + 60) << "the receipt had only been left behind";
    EXPECT_THAT(Receipts::All(), IsEmpty());

    Receipts::Write({7, profile.PlayerId() + 1, Offer(201)});
    // The last value marks a receipt as not yet paid. Loading the products again settles it, and
    // the next Ask delivers: 60 + 60 = 120.
    Receipts::Write({8, profile.PlayerId(), Offer(201), true});
    Ask();
    EXPECT_EQ(Diamonds(), before + 60) << "another's, and one that isn't paid yet";
    StorePurchase::LoadProducts();  // the next start: it is paid by now
    Run(2);
    Ask();
    EXPECT_EQ(Diamonds(), before + 120);

    for (const auto& [end, text] :
         {std::pair(Payment::End::Failed, "The payment didn't work. Nothing was paid."),
          {Payment::End::Open, "The payment isn't through yet. Everything comes as soon as it is."}}) {
        // Decides how the next payment ends. In neither case may diamonds arrive, and each has its
        // own message.
        Payment::EndNext(end);
        Pay(201);
        EXPECT_THAT(Seen<UIPromptMessage>(), Contains(text));
        EXPECT_EQ(Diamonds(), before + 120);
    }
}

TEST_F(Store, WithoutRoomGoodsWaitAndNothingMoreIsSold) {
    // Fifty lots of 30 wheat fill every place in the backpack.
    for (int place = 0; place < 50; ++place)
        Do("additem 2001 30");
    const std::int32_t planks = Count(15004003);
    EXPECT_THAT(WhyNotBuy(801), Contains("There is no room for this. Sell something first."));
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());
    // This one counts as paid already, so it can't be refused like the purchase above. It has to
    // wait until there is room.
    Receipts::Write({9, profile.PlayerId(), Offer(801)});
    Ask();
    EXPECT_EQ(Count(15004003), planks);
    // Dropping 90 wheat, as much as three of the lots, makes room. The same receipt then yields
    // its 20 planks without another payment.
    ZORProtocol::Send(Protocol::Outer::Item::ePacketId::Q_Drop, ItemData{wheat, 90});
    Run();
    Ask();
    EXPECT_EQ(Count(15004003), planks + 20);
}

TEST_F(Store, EachKindIsSoldAndTakenInItsOwnWay) {
    // How often an offer can still be bought, or -1 if the page no longer lists it. The two
    // differ: the pack sold once for good disappears (-1), while the weekly one stays listed with
    // 0.
    const auto left = [&](eInGameShopType type, std::int32_t page, std::int32_t row) -> int {
        for (const PaymentItem& item : *store.GetGiftPackItems(type, page))
            if (item.InagmeShopItemPKey == Offer(row)) return static_cast<int>(item.CanBuyNum);
        return -1;
    };
    EXPECT_EQ(store.FirstPaymentStatus, eFirstPaymentStatus::NoStored);
    Take(101);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("This reward isn't there.")) << "nothing was bought yet";

    Pay(801);  // once for good
    EXPECT_EQ(left(GiftPack, 0, 801), -1);
    EXPECT_EQ(left(GiftPack, 0, 804), 2);
    Pay(804);  // twice a day
    EXPECT_EQ(left(GiftPack, 0, 804), 1);
    Pay(601);  // once a week
    EXPECT_EQ(left(CycleGiftPack, Page(6), 601), 0);
    EXPECT_THAT(WhyNotBuy(601), Contains("You have bought all you can."));
    // The three purchases add up to 180, which is enough for the first reward but not for the
    // second.
    EXPECT_EQ(store.AccuPayTotal, 180u);
    EXPECT_EQ(store.GetAccuPaymentData(0)->RewardStatus, Status::CanGet);
    EXPECT_EQ(store.GetAccuPaymentData(1)->RewardStatus, Status::NoGet);

    EXPECT_EQ(store.FirstPaymentStatus, eFirstPaymentStatus::Stored_NoGet);
    Take(101);
    EXPECT_EQ(store.FirstPaymentStatus, eFirstPaymentStatus::Got);
    Ask();
    EXPECT_FALSE(store.GetInGameShopInfo(FirstBuy, 0));

    Pay(501);
    constexpr std::int32_t partyHat = 76000208;
    EXPECT_TRUE(PlayerData::Of<PlayerClothes>().HaveCloth(partyHat));

    // A pie each day, for as long as it was paid
    const std::int32_t pies = Count(pie);
    // Paying alone gives no pie. Each day allows one, so the second Take on the same day changes
    // nothing, and by day 7 the offer can be bought anew.
    Pay(901);
    EXPECT_EQ(store.GetDaySupplyStatus(Offer(901)), Status::CanGet);
    EXPECT_EQ(Count(pie), pies);
    Take(901);
    Take(901);
    EXPECT_EQ(Count(pie), pies + 1);
    Do("day 1");
    Take(901);
    EXPECT_EQ(Count(pie), pies + 2);
    Do("day 7");
    Ask();
    EXPECT_EQ(store.GetDaySupplyStatus(Offer(901)), Status::CanBuy);

    // The fund asks for VIP 1, and pays with the levels.
    EXPECT_THAT(WhyNotBuy(1001), Contains("Your VIP level is too low for this."));
    Do("vippoints 10");
    Pay(1001);
    const std::uint32_t diamonds = Diamonds();
    Take(1001);
    EXPECT_EQ(Diamonds(), diamonds + 50);
    // Row 1002 needs a higher level than 5, so unlike row 1001 it pays nothing yet.
    Take(1002);
    EXPECT_EQ(Diamonds(), diamonds + 50) << "the player is at level 5";
    // Every test that moves the day sets it back to 0 at its end.
    Do("day 0");
}

TEST_F(Store, ForNothingThereIsSomethingEachDay) {
    // The red point stands for something free that can be taken: it goes out with the first Take,
    // and a second one on the same day gives nothing.
    EXPECT_TRUE(RedPointIngameShopPage::GetStatusForCall(Page(6)));
    Take(604);
    EXPECT_FALSE(RedPointIngameShopPage::GetStatusForCall(Page(6)));
    const std::int32_t water = Count(15001201);
    Take(604);
    EXPECT_EQ(Count(15001201), water);
    Do("day 1");
    Take(604);
    EXPECT_EQ(Count(15001201), water + 2);

    // Each page has its own time: whoever plays on sees it without opening the store.
    Take(704);
    EXPECT_FALSE(RedPointIngameShopPage::GetStatusForCall(Page(7)));
    Do("day 8");
    Run();
    // The store isn't opened here; the event of the new day alone has to light the points of both
    // pages again.
    ZOREvent::Raise(OnNewDay{});
    Run();
    EXPECT_TRUE(RedPointIngameShopPage::GetStatusForCall(Page(6)));
    EXPECT_TRUE(RedPointIngameShopPage::GetStatusForCall(Page(7)));
    Do("day 0");
}

TEST_F(Store, PagesWithoutAnythingLeftGo) {
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    const auto isThere = [&](eInGameShopType type, std::int32_t page) {
        return store.GetInGameShopInfo(type, Page(page)) != nullptr;
    };
    // Hands the store a list as if it had just been sent. Each entry names the offer, the time it
    // ends and how many can still be bought.
    const auto file = [&](std::vector<DepositactiveData::Goods> goods) {
        store.InitInGameShopInfos();
        store.SetIngameShopAllItem(goods);
    };
    file({{Offer(401), now + 9, 1}, {Offer(501), now + 9, 0}, {Offer(1201), now + 2, 1}});
    EXPECT_TRUE(isThere(MainGiftPack, 4));
    EXPECT_FALSE(isThere(MainGiftPack, 5)) << "it is sold out";
    EXPECT_TRUE(isThere(TriggerPack, 12));
    EXPECT_FALSE(isThere(TriggerPack, 13));
    EXPECT_EQ(store.GetMainUIShowTrigger(), store.GetTriggerGiftPack(Page(12)));

    // Offer 401 ended a second ago, so its page goes. Pack 12 isn't in this list at all, yet a
    // trigger pack that has begun is kept.
    file({{Offer(401), now - 1, 1}});
    EXPECT_FALSE(isThere(MainGiftPack, 4)) << "it has ended";
    EXPECT_TRUE(isThere(TriggerPack, 12)) << "what began stays, also unlisted";
    store.BuyTriggerPackSuccess(Page(12));
    // The count was 1. The second call must leave it at 0, since an unsigned number would wrap to
    // a huge one below that.
    store.BuyTriggerPackSuccess(Page(12));
    EXPECT_EQ(store.GetTriggerGiftPack(Page(12))->PackPaymentItem.CanBuyNum, 0u);
    EXPECT_EQ(store.GetMainUIShowTrigger(), nullptr);
}

TEST_F(Store, OfSeveralNewPacksTheLastToEndIsShown) {
    struct Case {
        int type;
        std::int32_t raised, kept;
        bool opens;
    };
    std::int32_t raised = 0;
    ZOREvent::Register<OnUpdateTriggerPack>(
        this, [&](const OnUpdateTriggerPack& pack) { raised = pack.TriggerPackPKey; });
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    // The trigger's type decides what a new pack does: 1 raises the event, 4 keeps the key in
    // ReturnGameTriggerPKey, and 2 opens the window. Page 13 is chosen over 12 because it ends at
    // now + 200 instead of now + 100.
    for (const Case& trigger : {Case{1, Page(13), 0, false}, {4, 0, Page(13), false}, {2, 0, 0, true}}) {
        SetTable<TriggerboxList>(
            fmt::format("Pkey,TriggerType,IngameshopInfoId\n1,{},125000013\n", trigger.type));
        raised = 0;
        // Makes the store forget which packs it knows, so both count as new in each round.
        store.ResetForProducts();
        store.SetIngameShopAllItem({{Offer(1201), now + 100, 1}, {Offer(1301), now + 200, 1}});
        store.OpenUIIngameshop(true);
        Run();
        EXPECT_EQ(raised, trigger.raised);
        EXPECT_EQ(store.ReturnGameTriggerPKey, trigger.kept);
        // CloseUI tells whether there was a window to close, which shows if it had opened.
        EXPECT_EQ(UIManager::CloseUI<UIIngameshop>(), trigger.opens);
        store.SetIngameShopAllItem({{Offer(1201), now + 100, 1}, {Offer(1301), now + 200, 1}});
        raised = 0;
        store.OpenUIIngameshop(true);
        EXPECT_EQ(raised, 0) << "they are known by now";
    }
}

TEST_F(Store, ANewLevelBringsItsPackOnce) {
    Do("addexp 540");
    Run();
    EXPECT_TRUE(store.GetTriggerGiftPack(Page(12)));
    // By day 2 the pack has run out, and asking again must not bring it back.
    Do("day 2");
    Ask();
    EXPECT_EQ(store.GetMainUIShowTrigger(), nullptr);
    Do("day 0");
}

TEST_F(Store, TheWindowOpensWhereItIsAsked) {
    // Collects the captions of all tabs that are switched on, so ElementsAre with one name also
    // proves that no second tab is marked.
    const auto chosen = [] {
        Texts tabs;
        for (const Toggle* tab : In<UIIngameshop>().GetAllBelow<Toggle>())
            if (tab->Value()) tabs.push_back(Look::TextsOf(*tab->object).front());
        return tabs;
    };
    EXPECT_EQ(UIManager::GetUI<UIIngameshop>(), nullptr) << "the question after the login opens nothing";
    UIManager::OpenUI<UIIngameshop>(None, 0);
    Run();
    EXPECT_THAT(chosen(), ElementsAre("Welcome"));
    Press<UIIngameshop>("Look at the diamonds");
    EXPECT_THAT(chosen(), ElementsAre("Diamonds"));
    EXPECT_THAT(Seen<UIIngameshop>(), Contains("$19.99"));

    UIManager::CloseUI<UIIngameshop>();
    // No new level has started pack 12 here, so the page opens but offers nothing to buy.
    Open(TriggerPack, Page(12));
    EXPECT_THAT(Seen<UIIngameshop>(), Contains("This can't be bought now.")) << "it hasn't begun";
}

TEST_F(Store, TheFundPaysForANewLevelWhileItIsLookedAt) {
    // The fund can't be bought without VIP 1, so the points come before Pay.
    Do("vippoints 100");
    Do("addexp 800");  // level 6 brings a pack, and with it news of the whole store
    Run();
    Pay(1001);
    Open(GrowthFund);
    // Counts the levels whose reward can be taken now. The test compares with the count before, so
    // it doesn't depend on how many were open already.
    const auto paying = [] {
        return std::ranges::count_if(
            In<UIIngameshop>().GetAllBelow<IngameshopGrowthFundItem>(), [](const auto* level) {
                return level->object->FindDeep("GetRewardBtn")->template Get<Button>()->IsUsable();
            });
    };
    const auto before = paying();
    // Brings the next level while the window is open; the page has to follow without being opened
    // again.
    Do("addexp 1000");
    Run();
    EXPECT_EQ(paying(), before + 1);
}

TEST_F(Store, AClosedStoreSaysSo) {
    constexpr const char* closed = "The store is closed.";
    // Marks the next question as the one asked at login, so its refusal is only noted in
    // DepositactiveCanUseStatus and no box appears.
    DepositactiveData::SetLoginDepositactiveFlag(true);
    Do("refuse Q_InGameShopInfo 212032");
    Ask();
    EXPECT_FALSE(store.DepositactiveCanUseStatus);
    EXPECT_THAT(Seen<UIConfirmBox>(), Not(Contains(closed))) << "nobody has asked for it yet";

    // The refusal was used up by the question before, so this one is answered and the store counts
    // as open again.
    Open(BuyCoin);
    EXPECT_TRUE(store.DepositactiveCanUseStatus);
    Do("refuse Q_GetIngameshopReward 212032");
    Take(604);
    EXPECT_THAT(Seen<UIConfirmBox>(), Contains(closed));
    // Confirming the message also closes the store's window.
    Press<UIConfirmBox>("OK");
    EXPECT_FALSE(UIManager::IsShow<UIIngameshop>());

    Do("refuse Q_InGameShopCheckCanBuy 212032");
    // Called only to try the purchase: its texts are ignored, since this refusal shows up in the
    // confirm box.
    WhyNotBuy(201);
    EXPECT_THAT(Seen<UIConfirmBox>(), Contains(closed));
    Press<UIConfirmBox>("OK");
}

}  // namespace
