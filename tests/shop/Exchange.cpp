/*
 * Plays through the exchange window in the offline game: required things are handed in one by one
 * for coins, and then the reward is taken. The fixture writes four exchange rows of its own, and
 * row 1 with its two required things is the one followed. The test is one long story whose steps
 * build on the flags, counts and open window left by the steps before, so they can't be reordered.
 */
#include "events/ShopEvents.h"
#include "player/OfflineWindows.h"
#include "player/items/PlayerStorage.h"
#include "shop/exchange/ExchangeManager.h"
#include "shop/exchange/UIExchange.h"
#include "shop/exchange/UIExchangeItem.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class Exchanges : public OfflineWindows {
protected:
    static constexpr std::int32_t egg = 15002003, seedBox = 15005011;

    Exchanges() {
        SetTable<ExchangeList>(
            "Pkey,ExchangeItem,ExchangeCondition,RequireItem01,RequireItemCount01,RequireItem02,"
            "RequireItemCount02\n"
            "1,15005011,3,15002001,6,15002003,2\n2,15005012,3,15002001,1\n3,15005013,0,15002001,1\n"
            "4,15005013,1,15002001,1\n");
        Object::FindShown("NativeManager")->GetOrAdd<ExchangeManager>();
        profile.looks.Gender = 2;
        key = TableTool<ExchangeList>::MakeFullID(1);
    }
    void Open() {
        // Two of the five remain: 3 and 4 don't suit Gender 2, and 99 has no row. Row 1 is named
        // after 2 but comes out on top, where the test expects it.
        UIManager::OpenUI<UIExchange>(std::vector{2, 3, 4, 1, 99});
        Run();
    }
    /// What the rows give, from the top.
    static std::vector<UIExchangeItem*> Rows() {
        return UIManager::GetUI<UIExchange>()->object->GetAllBelow<UIExchangeItem>();
    }
    // A short tap: down, up and click come without a frame between them, so it never counts as
    // resting on the icon. The rows are looked up anew each time because the list can change its
    // order.
    static void Tap(int row, int icon) {
        PointerEvent tap;
        auto& thing = *Rows()[row]->object->GetAllBelow<UIExchangeIcon>()[icon];
        thing.PointerDown(tap);
        thing.PointerUp(tap);
        thing.Click(tap);
        Run(2);
    }

    std::int32_t key = 0;
};

TEST_F(Exchanges, EachThingIsHandedInAndPaidForByItself) {
    Do("additem 2001 7");
    Open();
    ASSERT_EQ(Rows().size(), 2u) << "the others aren't for her, or not there";

    // A finger that rests on a thing is told what it is.
    auto& first = *Rows()[0]->object->GetAllBelow<UIExchangeIcon>()[0];
    PointerEvent press;
    first.PointerDown(press);
    EXPECT_THAT(Seen<UITips>(), IsEmpty());
    Run(5);
    EXPECT_THAT(Seen<UITips>(), Contains("Wheat"));
    first.PointerUp(press);
    EXPECT_FALSE(UIManager::IsShow<UITips>());
    // This click ends the long press from above, so it must not choose the thing.
    first.Click(press);
    EXPECT_THAT(Seen<UIExchange>(), Not(Contains("Hand over"))) << "reading is no offer";

    // What isn't asked for tells it at a tap, too.
    Object& reward = *Rows()[0]->object->FindDeep("reward")->FindDeep("tip");
    reward.Get<TipOperate>()->Click(press);
    Run(2);
    EXPECT_THAT(Seen<UITips>(), Contains("Seed box"));
    EXPECT_FALSE(first.object->FindDeep("tip")->Get<TipOperate>()->IsActive()) << "this one is handed in";

    const std::uint32_t coins = Coins();
    const std::int32_t had = Count(wheat);
    // The answer is held back, so the second press comes while the first is still under way. Six
    // wheat and 54 coins must change hands once, not twice.
    Do("slow 2");
    Tap(0, 0);
    EXPECT_THAT(Seen<UIExchange>(), Contains("54")) << "six times nine coins";
    Press<UIExchange>("Hand over");
    // Nothing is to be seen yet, and the player taps again, and once more.
    Tap(0, 0);
    Press<UIExchange>("Hand over");
    Tap(0, 0);
    Run(14);
    Do("slow 0");
    EXPECT_THAT(log, Not(Contains(HasSubstr("AlreadyExchange"))));
    EXPECT_THAT(Seen<UIExchange>(), Not(Contains("Hand over"))) << "there is nothing more to hand over";
    EXPECT_EQ(Count(wheat), had - 6);
    EXPECT_EQ(Coins(), coins + 54);
    EXPECT_TRUE(ExchangeManager::GetFlag(key, 1));

    // Too few of the second, then enough.
    Tap(0, 1);
    // The refusal below proves something only while fewer than two eggs are there, so the test
    // stops here otherwise.
    ASSERT_LT(Count(egg), 2);
    Press<UIExchange>("Hand over");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Something is still missing"));
    EXPECT_FALSE(ExchangeManager::GetFlag(key, 2));
    Do("additem 2003 2");
    Tap(0, 1);
    Press<UIExchange>("Hand over");
    EXPECT_TRUE(ExchangeManager::GetFlag(key, 2));

    // Refused once, it can be taken again.
    const std::int32_t boxes = Count(seedBox);
    // The refusal holds for one request; a later press succeeds without any command to lift it.
    Do("refuse Q_Exchange 3301004");
    Press<UIExchange>("Take it");
    EXPECT_EQ(Count(seedBox), boxes);

    // Without room nothing is asked for.
    auto& items = PlayerData::Of<PlayerItems>();
    items.SetStorageSize(Protocol::eItemType::Backpack, 0);
    // Earlier requests are in the log too, so it is emptied first. Then a missing line shows that
    // the window itself stopped the request.
    log.clear();
    Press<UIExchange>("Take it");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Your backpack is full. Use something up."));
    EXPECT_THAT(log, Not(Contains(HasSubstr("Exchange_Q_Exchange"))));
    items.SetStorageSize(Protocol::eItemType::Backpack, 60);
    Press<UIExchange>("Take it");
    EXPECT_EQ(Count(seedBox), boxes + 1);
    EXPECT_THAT(Seen<UIExchange>(), Contains("Exchanged"));
    EXPECT_THAT(Look::TextsOf(*Rows()[1]->object), Contains("Exchanged")) << "it went to the end";

    Ivra::Call.GameNet_CloseConnect();
    // After a new login the flags have to come from what was kept. Row 2 was never handed in, so
    // its flag stays unset.
    Enter(account);
    EXPECT_TRUE(ExchangeManager::GetFlag(key, 5)) << "it is remembered";
    EXPECT_FALSE(ExchangeManager::GetFlag(key + 1, 1));
}

}  // namespace
