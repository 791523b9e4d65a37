/*
 * Plays the three ways in which a player sees what was received: icons that fly to their counters,
 * a list of things, and a notice for rare ones. Each group of tests has its own fixture on top of
 * shared pretended icons. A test hands over rewards by an event, a call or a queue, lets time pass
 * in tenths of a second with Run, and reads icons or texts back from the window's objects. Timing
 * is part of what is checked, so the lengths of the runs matter and depend on those before them.
 */
#include <algorithm>
#include <cmath>

#include <gmock/gmock.h>

#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/system/Json.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Picture.h"
#include "events/FlyToRequests.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "player/reward/RareRewards.h"
#include "player/reward/UIFlyObjIcon.h"
#include "player/reward/UIFlyObject.h"
#include "player/reward/UIQuantityReward.h"
#include "player/reward/UIRaityReward.h"
#include "ui/Shown.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::int32_t wheat = 15002001, carrot = 15002002, egg = 15002003, milk = 15002004, bread = 15003002;
constexpr std::int32_t nameTag = 15005001, giftBox = 15005002, pie = 15005003;

/// All icons are tiny, since drawing them takes long here.
struct Rewards : ShownWindows {
    Rewards() {
        for (const char* name :
             {"coin", "diamond", "experience", "energy", "guild_coin", "wheat", "carrot", "egg", "milk",
              "bread", "flour", "seed_wheat", "seed_carrot", "name_tag", "gift_box", "berry_pie"})
            Assets::Pretend(fmt::format("Icon/{}.drawn", name), R"({"size": [4, 4], "shapes": []})");
    }
    // The pretended files aren't bound to this object, so they have to be withdrawn here or later
    // tests would get the tiny icons as well.
    ~Rewards() override { Assets::StopPretending(); }
};

// What flies

struct Flights : Rewards {
    // Requests are heard only while the window is open, so it is opened first and given time to
    // appear. The object is kept, as some tests look at it after the window was closed and opened
    // again.
    Flights() {
        UIManager::OpenUI<UIFlyObject>();
        Run();
        window = UIManager::GetUI<UIFlyObject>()->object;
    }

    // Hidden children are passed over: icons still waiting for their picture.
    std::vector<Object*> Icons() const {
        std::vector<Object*> icons;
        for (Object* child : window->Children())
            if (child->IsShown() && child->Get<UIFlyObjIcon_Abstract>()) icons.push_back(child);
        return icons;
    }
    /// What has flown where: "coin to 1", by the number of the counter. The bag and the shop's are at one
    /// place.
    Texts Landed() const {
        // The counters are taken in the order of the children, and that position is the number in
        // the result. Where two lie at one place the first is found, so the bag's 3 also stands
        // for the shop's.
        std::vector<Vector3> counters;
        for (const Object* node : window->Child(0)->Children())
            if (node->Name() == "m_endTypePositions") counters.push_back(node->transform.Position());
        Texts landed;
        for (const Object* icon : Icons()) {
            const auto counter = std::ranges::find_if(counters, [&](Vector3 place) {
                return glm::distance(place, icon->transform.Position()) < 1;
            });
            // An icon that is near no counter, such as one still under way, gets the number after
            // the last counter, so it can't pass for a landed one.
            landed.push_back(fmt::format("{} to {}", icon->GetBelow<Picture>()->TextureName(),
                                         counter - counters.begin()));
        }
        return landed;
    }
    std::string Bag() const {
        // An empty text means that the tip is hidden.
        const Object* tip = window->FindDeep("m_bagCapacityObj");
        return tip->IsShown() ? TextsOf(*tip).at(0) : "";
    }

    template <class Request>
    static Request From(std::vector<Vector3> places, UIFlyObjEffect effect = UIFlyObjEffect::FlyToTarget) {
        Request request;
        // Places are taken as points of the interface unless a test changes this to the scene.
        request.FlyObjPositionType = eFlyObjPositionType::UIObj;
        request.FromPositions = std::move(places);
        request.FlyEffect = effect;
        return request;
    }

    Ref<Object> window;
    const Vector3 middle{640, 360, 0};
};

TEST_F(Flights, EachThingFliesToItsCounter) {
    auto request = From<RequestFlyObjectByResDatas>({middle});
    // Six rewards make five icons, as the empty one has nothing to show. The others keep their
    // order.
    request.Rewards = {ResData::NewCoin(100),
                       ResData::NewCash(1),
                       ResData(),
                       ResData::NewOther(ResType_Other::PlayerExp, 5),
                       ResData::NewOther(ResType_Other::ActionPoint, 5),
                       ResData::NewItem(wheat, 3, false)};
    ZOREvent::Raise(request);
    EXPECT_THAT(Icons(), IsEmpty()) << "no icon is seen before its picture is there";
    Run(8);
    EXPECT_THAT(Landed(),
                ElementsAre("coin to 1", "diamond to 2", "experience to 0", "energy to 5", "wheat to 3"));
    // Lets the icons vanish, since those still lying at their counters would be counted in the
    // next round. What remains are the window's own 3 children.
    Run(40);
    EXPECT_EQ(window->ChildCount(), 3) << "what has landed goes";

    // Moves the counters of coins from 1 to 6 and of diamonds from 2 to 7. Experience, energy and
    // items go where they went before.
    request.CoinGoldToRight = true;
    ZOREvent::Raise(request);
    Run(8);
    EXPECT_THAT(Landed(),
                ElementsAre("coin to 6", "diamond to 7", "experience to 0", "energy to 5", "wheat to 3"));
    Run(40);

    auto rewards = From<RequestFlyObjectByRewards>({middle});
    const auto guildCoin = static_cast<std::int32_t>(Protocol::eCurrencyType::GuildCoin);
    rewards.Rewards = {{eRewardType::Currency, guildCoin, 5}, {eRewardType::Item, egg, 1}};
    ZOREvent::Raise(rewards);
    auto items = From<RequestFlyObjectByItems>({middle});
    // Coins given as an item are still coins: they go to counter 1 and not to the bag at 3.
    items.Items = {{Reward::COIN_ITEM_PKEY, 4}};
    ZOREvent::Raise(items);
    // The end named in the request wins over the kind of thing: a carrot flies to the diamonds,
    // and the last value sends it to their right-hand counter, 7 instead of 2.
    RequestFlyObject one{carrot, UIFlyObjEffect::FlyToTarget, eFlyObjPositionType::UIObj,
                         middle, eFlyEndType::Diamonnd,       true};
    ZOREvent::Raise(one);
    Run(8);
    EXPECT_THAT(Landed(), ElementsAre("guild_coin to 3", "egg to 3", "coin to 1", "carrot to 7"));
}

// With two places and five things, the first starts left, the second right, and the other three at
// the right as well. Flying straight, those three are spread a little so they don't cover each
// other; dropping, they start exactly there.
TEST_F(Flights, ThingsWithoutAPlaceOfTheirOwnStartAtTheLastOne) {
    const Vector3 left{200, 300, 0}, right{900, 300, 0};
    for (const auto effect : {UIFlyObjEffect::FlyToTarget, UIFlyObjEffect::DropAndFlyToTarget}) {
        auto request = From<RequestFlyObjectByItems>({left, right}, effect);
        request.Items = {{wheat, 1}, {carrot, 1}, {egg, 1}, {milk, 1}, {bread, 1}};
        ZOREvent::Raise(request);
        Run(2);
        const auto icons = Icons();
        ASSERT_EQ(icons.size(), 5u);
        for (std::size_t i = 0; i < icons.size(); ++i) {
            const auto* way = icons[i]->Get<TweenPosition>();
            // The tween keeps its start in the window's own coordinates, while the places were
            // given in those of the world, so it is converted before the distance is taken.
            const float off = glm::distance(window->transform.PointToWorld(way->from), i == 0 ? left : right);
            const bool spreads = effect == UIFlyObjEffect::FlyToTarget && i > 1;
            // The spread lies between 0.2 and 1.5, with 0.01 left for rounding. The lower bound
            // matters too: a thing without its own place may not start exactly on the last one.
            EXPECT_GE(off, spreads ? 0.19f : 0) << i;
            EXPECT_LE(off, spreads ? 1.51f : 0.01f) << i;
            if (effect == UIFlyObjEffect::FlyToTarget) continue;
            // While an icon drops, the tween leads to the place beside its start and not yet to
            // the counter, so its length is that of the drop: up to 100 sideways and 30 up or
            // down.
            const Vector3 drop = glm::abs(way->to - way->from);
            EXPECT_TRUE(drop.x <= 100 && drop.y <= 30) << "it drops beside its start";
        }
        // Both rounds use the same window, and the count of five icons holds only if the first
        // five are gone.
        Run(60);
    }
}

TEST_F(Flights, ThingsOfTheWorldStartWhereTheyAreSeen) {
    // The camera hangs below a pivot, so that destroying the pivot takes it away too.
    const Ref<Object> pivot = Object::Create("pivot");
    Object* eye = Object::Create("eye", pivot);
    eye->Add<Camera>()->main = true;
    // At a distance of 10, a height of 4.1421 is 10 times the tangent of 22.5 degrees, the upper
    // edge of a view 45 degrees high. On a window 720 high that is 360 above the middle.
    auto request = From<RequestFlyObjectByItems>({{0, 0, 10}, {0, 4.1421f, 10}});
    request.FlyObjPositionType = eFlyObjPositionType::SceneObj;
    request.Items = {{wheat, 1}, {egg, 1}};
    ZOREvent::Raise(request);
    pivot->Destroy();
    // The same request again, now without a camera. Its two icons follow the first two in the
    // list, which makes four heights.
    ZOREvent::Raise(request);
    Run(2);
    std::vector<float> heights;
    for (const Object* icon : Icons())
        heights.push_back(std::round(icon->Get<TweenPosition>()->from.y));
    EXPECT_THAT(heights, ElementsAre(0, 360, 0, 0)) << "without a camera they start in the middle";
}

TEST_F(Flights, WhatCantFlyIsLoggedAndTheRestFlies) {
    // Row 1 has a picture that exists, row 2 one that doesn't, and other keys have no row at all,
    // so each kind of failure can be told from the others.
    SetTable<Itemlist>("Pkey,ItemName,ItemIcon\n1,1,Icon/egg\n2,1,Icon/none\n");
    // No place is given. That is logged, but the request goes on, which is why the missing picture
    // is logged as well.
    auto request = From<RequestFlyObjectByItems>({});
    request.Items = {{15000002, 1}};
    ZOREvent::Raise(request);
    Run(8);
    EXPECT_THAT(log, Contains("沒有指定起飛位置！"));
    EXPECT_THAT(log, Contains("飛行物品圖載入失敗失敗直接移除：Icon/none"));
    EXPECT_EQ(Bag(), "") << "it never arrived";
    EXPECT_EQ(window->ChildCount(), 3);

    RequestFlyObject one;
    one.FlyEffect = UIFlyObjEffect::FlyToTarget;
    one.FlyEndType = eFlyEndType::Bag;
    // The unknown key comes first, so that the request is left with the valid one. It is raised
    // again below with an effect that doesn't exist, and later once more, and the key is then no
    // reason to fail.
    for (const std::int32_t key : {15000009, 15000001}) {
        one.ItemPKey = key;
        ZOREvent::Raise(one);
    }
    one.FlyEffect = static_cast<UIFlyObjEffect>(7);
    ZOREvent::Raise(one);
    Run(8);
    EXPECT_THAT(log, Contains("資料錯誤無法飛：15000009"));
    EXPECT_THAT(log, Contains("例外的飛行效果：7"));
    // Three requests, one icon: neither the unknown thing nor the unknown effect leaves anything
    // behind, and neither stops the egg.
    EXPECT_THAT(Landed(), ElementsAre("egg to 3"));

    UIManager::CloseUI<UIFlyObject>();
    one.FlyEffect = UIFlyObjEffect::FlyToTarget;
    ZOREvent::Raise(one);
    UIManager::OpenUI<UIFlyObject>();
    Run(3);
    // The fourth child is the egg that landed before the window was closed. Had the request raised
    // in between been kept, there would be 5.
    EXPECT_EQ(window->ChildCount(), 4) << "requests are lost while the window is hidden";
}

TEST_F(Flights, TheBagSaysHowFullItIs) {
    auto& items = PlayerData::Of<PlayerItems>();
    // The tip counts occupied places and not pieces: 2 eggs and 2 milk make "2/40".
    items.SetStorageSize(Protocol::eItemType::Warehouse, 40);
    items.SetStorageItems(Protocol::eItemType::Warehouse, {{egg, 2}, {milk, 2}});
    auto request = From<RequestFlyObjectByItems>({middle});
    request.Items = {{wheat, 1}};
    ZOREvent::Raise(request);
    Run(5);
    // Raised half a second after the first, so it also lands that much later. The tip is up after
    // 0.8 seconds, still there after 2, and gone after 2.6: the second landing starts its time
    // anew.
    ZOREvent::Raise(request);
    EXPECT_EQ(Bag(), "");
    Run(3);
    EXPECT_EQ(Bag(), "2/40");
    Run(12);
    EXPECT_EQ(Bag(), "2/40") << "the second one has landed later";
    Run(6);
    EXPECT_EQ(Bag(), "");
    items.ClearStorageItems(Protocol::eItemType::Warehouse);

    // A drop that takes too long: the flight is cut short and counts as one.
    const char* slow = R"({"states": {"DropAnim": {"clip": {"length": 2.5}}}})";
    // The animation is replaced in the template from which icons are made, so this must come
    // before the request. The clip lasts 2.5 seconds.
    window->Find("m_flyObjIcon_dropAndFlyToTarget")->GetBelow<Animator>(true)->controller =
        AnimatorController::Read(Json::parse(slow));
    request.FlyEffect = UIFlyObjEffect::DropAndFlyToTarget;
    ZOREvent::Raise(request);
    Run(28);
    EXPECT_EQ(Bag(), "");
    Run(5);
    // The bag was emptied above, so what matters here is just that the tip appears at all, as the
    // sign that the flight was counted.
    EXPECT_NE(Bag(), "");
}

// The list of what was received

struct Received : Rewards {
    using Things = std::vector<ResData>;

    void Open(const Things& things, Callback<void()> finish = {}) {
        UIQuantityReward::ShowRewards(things, std::move(finish));
        // Stops as soon as the window is there, so that the runs after it count from its
        // appearance. If it stays closed, this gives up after 20 steps. If an earlier list is on
        // show, it returns at once.
        for (int i = 0; i < 20 && !UIManager::IsShow<UIQuantityReward>(); ++i)
            Run(1);
    }
    /// Count and name of each thing on show.
    static Texts Rows() {
        Texts rows;
        if (!UIManager::IsShow<UIQuantityReward>()) return rows;
        for (const auto* row :
             UIManager::GetUI<UIQuantityReward>()->object->GetAllBelow<UIQuantityReward_Item>()) {
            const Texts texts = TextsOf(*row->object);
            rows.push_back(texts.at(0) + " " + texts.at(1));
        }
        return rows;
    }
    static ResData Thing(std::int32_t key, std::int32_t count) { return ResData::NewItem(key, count, false); }
};

// The 2 and 3 wheat become one row of 5 at the place of the first, and the empty thing gets no
// row. A row appears every three tenths: none after 1, then one, two and three rows after 3, 6 and
// 9.
TEST_F(Received, ThingsAppearOneByOneAndAddedUp) {
    Open({ResData::NewCoin(100), Thing(wheat, 2), ResData(), Thing(wheat, 3), Thing(egg, 1)},
         Note("finished"));
    Run(1);
    EXPECT_THAT(Rows(), IsEmpty());
    Run(2);
    EXPECT_THAT(Rows(), ElementsAre("100 Coins"));
    Run(3);
    EXPECT_THAT(Rows(), ElementsAre("100 Coins", "5 Wheat"));
    Run(3);
    EXPECT_THAT(Rows(), ElementsAre("100 Coins", "5 Wheat", "1 Egg"));
    EXPECT_THAT(told, IsEmpty());

    UIBase& window = *UIManager::GetUI<UIQuantityReward>();
    Press(*window.object, "OK");
    EXPECT_FALSE(window.isShow());
    // The window was already closed by its button. Closing it twice more in other ways must not
    // tell the waiting caller again, so "finished" stands there once.
    UIManager::CloseUI<UIQuantityReward>();
    window.Show(false);
    EXPECT_THAT(told, ElementsAre("finished"));
}

// Eleven things at one per three tenths would take over three seconds. The tap after two tenths
// brings all of them, and the long run afterwards shows that the interrupted sequence doesn't go
// on adding rows.
TEST_F(Received, ATapShowsTheRestAtOnce) {
    Things many;
    for (const std::int32_t key :
         {wheat, carrot, egg, milk, bread, nameTag, giftBox, pie, 15001001, 15001002, 15003001})
        many.push_back(Thing(key, 1));
    Open(many);
    Run(2);
    // Press and release are in different frames, as a tap is made of both.
    Input::PlayPointer(0, {5, 5}, true);
    Run(1);
    Input::PlayPointer(0, {5, 5}, false);
    EXPECT_EQ(Rows().size(), many.size());
    Run(30);
    EXPECT_EQ(Rows().size(), many.size());

    // All have their places, and the list can be pulled where nothing lies, as it is longer than its view.
    const Object& window = *UIManager::GetUI<UIQuantityReward>()->object;
    // The height is negated and put first, so that sorted pairs mean reading order: from top to
    // bottom, and from left to right within a line. As they are sorted, equal places would be
    // neighbours, and finding none proves that no two rows overlap.
    std::vector<std::pair<float, float>> places;
    for (const auto* row : window.GetAllBelow<UIQuantityReward_Item>())
        places.emplace_back(-row->object->transform.Position().y, row->object->transform.Position().x);
    EXPECT_TRUE(std::ranges::is_sorted(places));
    EXPECT_EQ(std::ranges::adjacent_find(places), places.end());
    // The pointer is used again after the window was closed and opened, which relies on the window
    // keeping its objects. With one thing the list fits its view, and the background no longer
    // takes touches.
    const auto* back = window.FindDeep("_scrollRectImage")->Get<Image>();
    EXPECT_TRUE(back->touchable);
    UIManager::CloseUI<UIQuantityReward>();
    Open({Thing(wheat, 1)});
    EXPECT_FALSE(back->touchable);
}

TEST_F(Received, NothingToShowOpensNothing) {
    Open({}, Note("nothing"));
    EXPECT_FALSE(UIManager::IsShow<UIQuantityReward>());
    EXPECT_THAT(log, Contains("沒有可顯示的獎勵物品"));
    EXPECT_THAT(told, ElementsAre("nothing")) << "whoever waits for the close goes on";
    // Opened directly, without a list, the window has nothing to show and closes by itself.
    UIManager::OpenUI<UIQuantityReward>();
    Run(20);
    EXPECT_FALSE(UIManager::IsShow<UIQuantityReward>());

    // Things that nobody knows aren't nothing, but there is nothing to see of them.
    Open({ResData()});
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>());
    Run(20);
    EXPECT_THAT(Rows(), IsEmpty());
}

// The second and third lists are queued while the first is on show, whether they come as ResData
// or as Reward. Closing one list calls its own callback and lets the next appear within the 15
// tenths that follow.
TEST_F(Received, AListWaitsUntilTheOneBeforeIsClosed) {
    UIQuantityReward::ShowRewards(Things{Thing(wheat, 1)}, Note("first"));
    UIQuantityReward::ShowRewards(std::vector<Reward>{{eRewardType::Item, egg, 2}}, Note("second"));
    Run(30);
    Open({Thing(milk, 3)}, Note("third"));
    for (const char* row : {"1 Wheat", "2 Egg", "3 Milk"}) {
        EXPECT_THAT(Rows(), ElementsAre(row));
        UIManager::CloseUI<UIQuantityReward>();
        Run(15);
    }
    EXPECT_FALSE(UIManager::IsShow<UIQuantityReward>());
    EXPECT_THAT(told, ElementsAre("first", "second", "third"));
}

TEST_F(Received, AQuickSecondTapDoesntCloseTheNextList) {
    UIQuantityReward::ShowRewards(Things{Thing(wheat, 1)});
    Open({Thing(egg, 2)});
    Run(5);
    const auto* close = UIManager::GetUI<UIQuantityReward>()->object->GetBelow<Button>();
    // Taken while the first list is on show, so that both taps hit the same point, the one where
    // the next list has its button too.
    const Vector2 place = close->object->Rect()->ScreenRect().Center();
    const auto tap = [&] {
        // Much shorter frames than elsewhere: a tap lasts 0.04 seconds and the pause after it 0.2.
        // At a tenth per frame a quick double tap couldn't be played.
        for (const bool isDown : {true, false}) {
            Input::PlayPointer(0, place, isDown);
            Frame::Run(0.02, false);
        }
    };
    tap();
    for (int i = 0; i < 10; ++i)
        Frame::Run(0.02, false);
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>()) << "the next list";
    tap();
    Run(5);
    EXPECT_THAT(Rows(), ElementsAre("2 Egg"));
}

// Unloading takes away the open window with its list. The waiting one must therefore be kept
// outside the window and bring up a new one.
TEST_F(Received, AListThatWaitedIsShownInTheNextPlace) {
    Open({Thing(wheat, 1)});
    UIQuantityReward::ShowRewards(Things{Thing(egg, 2)});
    UIManager::instance()->UnloadOther();
    Run(30);
    EXPECT_THAT(Rows(), ElementsAre("2 Egg"));
}

// Rare things

struct RareThings : Rewards {
    // The queue belongs to the player data and not to the window, so what a test didn't wait for
    // is taken out here, until there is nothing left to send. Otherwise the next test would show
    // it.
    ~RareThings() override {
        while (PlayerData::Of<RareRewards>().SendRareRewardToShow()) {
        }
    }
    static void Get(std::initializer_list<std::int32_t> things) {
        for (const std::int32_t key : things)
            PlayerData::Of<RareRewards>().AddRareRewardToShow({eRewardType::Item, key, 1});
    }
    /// What is told and at which tenth of a second, from now on.
    static Texts Watch(int tenths) {
        // A text is noted when it wasn't there a step before, so one that stays is told once. As
        // the comparison starts empty, whatever is on show already is told at 0. The counts, "1"
        // for each thing, are left out.
        Texts seen, last;
        for (int i = 0; i < tenths; ++i) {
            Run(1);
            Texts now = TextsOf<UIRaityReward>();
            std::erase(now, "1");
            for (const std::string& text : now)
                if (std::ranges::find(last, text) == last.end())
                    seen.push_back(fmt::format("{} {}", i, text));
            last = now;
        }
        return seen;
    }
};

// With one place the things follow each other every 62 tenths. The pie added after the 180 steps
// is shown at once, since by then the last notice is over and nothing waits.
TEST_F(RareThings, AreToldOneAfterTheOther) {
    UIManager::OpenUI<UIRaityReward>();
    Run();
    Get({giftBox, pie, nameTag});
    EXPECT_THAT(Watch(180), ElementsAre("0 Gift box", "62 Berry pie", "124 Name tag"));
    Get({pie});
    EXPECT_THAT(Watch(10), ElementsAre("0 Berry pie")) << "after a quiet while there is no wait";

    using enum UIRaityReward::ItemRarityType;
    EXPECT_EQ(UIRaityReward::Instance()->GetRarityImage(SS_Rare), "UIRewardAtlas/ssRare");
    EXPECT_EQ(UIRaityReward::Instance()->GetRarityImage(All), "");
    // Unloading destroys the window, and the static instance has to be cleared with it, or callers
    // would get a dangling pointer.
    UIManager::instance()->UnloadOther();
    Run(3);
    EXPECT_EQ(UIRaityReward::Instance(), nullptr);
}

TEST_F(RareThings, MakeRoomUpwardsWhereThereIsMoreThanOnePlace) {
    const std::string place =
        R"({"name": "_raityRewards", "widget": "UIRaityRewardItem", "PreviousItem": "", "nodes": [
        {"name": "RarityBackImg", "image": ""},
        {"name": "ItemIcon", "template": "widgets/UIItemIcon", "m_itemName": "m_itemName", "nodes": [
            {"name": "m_itemName", "text": ""}]}]})";
    // The layout is read when the window opens, so it is replaced before that. It has the same
    // place twice, and with two places the next thing comes after 34 tenths instead of 62.
    Assets::Pretend("windows/UIRaityReward.json",
                    R"({"window": "UIRaityReward", "layer": 9, "nodes": [)" + place + "," + place + "]}");
    UIManager::OpenUI<UIRaityReward>();
    Run();
    Get({giftBox, pie, nameTag});
    EXPECT_THAT(Watch(40), ElementsAre("0 Gift box", "34 Berry pie"));
    const Object& window = *UIManager::GetUI<UIRaityReward>()->object;
    EXPECT_THAT(TextsOf(window), ElementsAre("1", "Gift box", "1", "Berry pie"));
    // The older notice has moved up to 35 and the newer one stands below it at -40. Their order in
    // the window is still the order in which they came.
    EXPECT_EQ(window.Child(0)->transform.LocalPosition().y, 35);
    EXPECT_EQ(window.Child(1)->transform.LocalPosition().y, -40);
    Run(30);
    EXPECT_THAT(TextsOf(window), ElementsAre("1", "Berry pie")) << "the older one goes first";
    // The pie is told at 0 because it was on show before this watch began. The name tag follows 23
    // tenths later, once the pie no longer has to share with the gift box, which has gone by now.
    EXPECT_THAT(Watch(40), ElementsAre("0 Berry pie", "23 Name tag"));
}

}  // namespace
