/*
 * Checks how badges pass their state up to those that refer to them, and which leaves light which
 * main button. The manager is shared by the whole process, so the fixture resets it before and
 * after each test. Tests change a badge, then run one pass to see exactly what it tells, or settle
 * everything when only the end counts. Callbacks made by Note write what they are told into one
 * list, whose order is part of what is expected. The later tests fill small tables first and then
 * let the manager link or light badges from their rows.
 */
#include "activities/LoginEventService.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "data/OwnTables.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "events/ActivityEvents.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerProfile.h"
#include "ui/badges/RedPointKinds.h"
#include "world/World.h"

namespace {

using Texts = std::vector<std::string>;
using enum RedPointRule;

struct Badges : OwnTables, Tracked {
    Badges() { manager.Reset(); }
    ~Badges() override { manager.Reset(); }

    // A badge keeps its count while it is dark: a leaf made with 1 tells "on 1" and later "off 1".
    static RedPoint New(RedPointRule rule, int count = 0) {
        return std::make_shared<RedPointBase>(rule, 0, count);
    }
    /// Notes what the badge shows, each time that it is told.
    CBRedPointChanged Note(std::string name) {
        return {this, [this, name](RedPointResults results) {
                    told.push_back(name + (results[RedPointSlot::Shown] ? " on " : " off ") +
                                   std::to_string(results[RedPointSlot::Count]));
                }};
    }
    /// What one frame's pass tells.
    Texts Pass() {
        // Older notes are dropped first, so the result holds this pass alone; what climbs further
        // needs another call.
        told.clear();
        manager.ProcessChangedRedPoints();
        return told;
    }
    void Settle() {
        // One pass moves a change up by one level, so a deep tree needs several until no changed
        // badge is left.
        while (manager.GetChRedPointsCount() > 0)
            manager.ProcessChangedRedPoints();
    }

    RedPointManager& manager = *RedPointManager::Instance();
    Texts told;
};

TEST_F(Badges, AChangeClimbsOneLevelAFrame) {
    // Leaf and plain hang below middle, and middle hangs below both top and other. Only leaf has a
    // number.
    const RedPoint top = New(Sum), other = New(Any), middle = New(Sum), leaf = New(Any, 1), plain = New(Own);
    top->AddRefRedPoint(1, middle);
    other->AddRefRedPoint(1, middle);
    middle->AddRefRedPoint(1, leaf);
    middle->AddRefRedPoint(2, plain);
    // Linking counts as a change, too. It is worked off before anybody listens.
    Settle();
    const std::pair<RedPoint, const char*> named[] = {
        {top, "top"}, {other, "other"}, {middle, "middle"}, {leaf, "leaf"}};
    for (const auto& [node, name] : named)
        node->AddCallback(Note(name), false);

    // On and off again before the pass leaves nothing to tell.
    leaf->SetStatus(true);
    leaf->SetStatus(false);
    EXPECT_EQ(Pass(), Texts());
    leaf->SetStatus(true);
    plain->SetStatus(true);
    EXPECT_EQ(Pass(), Texts{"leaf on 1"});
    EXPECT_EQ(Pass(), Texts{"middle on 1"}) << "one lit badge counts, the other has no number";
    // Both refer to middle, but top adds up the counts below it, while other is lit by anything
    // lit and has no number to give.
    EXPECT_EQ(Pass(), (Texts{"top on 1", "other on 0"}));
    EXPECT_EQ(Pass(), Texts());

    // The second call finds the id gone. What is left below middle is plain, which is lit without
    // a number, so middle stays on and falls to 0.
    EXPECT_TRUE(middle->RemoveRefRedPoint(1));
    EXPECT_FALSE(middle->RemoveRefRedPoint(1));
    EXPECT_EQ(Pass(), Texts{"middle on 0"});
    leaf->SetStatus(false);
    // Top hears only now of middle's change in the last pass. Other isn't told, since "on 0" is
    // what it showed before. The leaf no longer reaches middle.
    EXPECT_EQ(Pass(), (Texts{"top on 0", "leaf off 1"}));
    // Plain is still lit, but without its link it no longer holds middle up.
    middle->RemoveRefRedPoints();
    EXPECT_EQ(Pass(), Texts{"middle off 0"});
}

TEST_F(Badges, ATakenIdKeepsItsBadge) {
    const RedPoint top = New(Any), first = New(Own), second = New(Own);
    EXPECT_FALSE(top->AddRefRedPoint(1, nullptr));
    EXPECT_TRUE(top->AddRefRedPoint(1, first));
    // True although the second badge isn't linked: the result says that the id has a badge, not
    // that it is this one.
    EXPECT_TRUE(top->AddRefRedPoint(1, second));
    EXPECT_EQ(top->GetRefRedPoint(1), first);
    second->SetStatus(true);
    Settle();
    EXPECT_FALSE(top->GetStatus());
    first->SetStatus(true);
    Settle();
    EXPECT_TRUE(top->GetStatus());
}

TEST_F(Badges, ANewListenerIsToldAtOnceAndAFailingOneStopsNobodyElse) {
    const RedPoint bad = New(Own), good = New(Own);
    bad->AddCallback({this, [](RedPointResults) { throw std::runtime_error("broken"); }}, false);
    good->AddCallback(Note("good"), false);
    good->SetStatus(true);
    good->AddCallback(Note("new"), true);
    // Being told at once means the results of the last pass, so the status set just before doesn't
    // show yet.
    EXPECT_EQ(told, Texts{"new off 0"});  // though a change is on its way
    bad->SetStatus(true);
    EXPECT_EQ(Pass(), (Texts{"good on 0", "new on 0"}));
    // What a callback throws ends in the log, as two lines, and the pass goes on.
    EXPECT_EQ(TakeLog(), (Texts{"check errorMsg : broken", "broken"}));

    // A callback may run the pass itself, or forget everything.
    good->AddCallback({this, [&](RedPointResults) { manager.ProcessChangedRedPoints(); }}, false);
    good->SetStatus(false);
    bad->SetStatus(false);
    // The pass inside the pass tells nobody twice.
    EXPECT_EQ(Pass(), (Texts{"good off 0", "new off 0"}));
    good->AddCallback({this, [&](RedPointResults) { manager.Reset(); }}, false);
    good->SetStatus(true);
    bad->SetStatus(true);
    // Here it only matters that the pass survives losing its badges half way; bad, which was still
    // waiting, is forgotten as well.
    Pass();
    EXPECT_EQ(manager.GetChRedPointsCount(), 0);
}

TEST_F(Badges, AreLimitedUntilTheNextReset) {
    RedPoint last;
    // Numbers aren't given out again when a badge dies: only the last one is kept here, and still
    // they climb to the limit.
    while (!last || last->uid() < 100'000)
        last = New(Own);
    // The badge for this key would have to be made first, and there is no number left for it.
    EXPECT_THROW(RedPointItem::SetStatusForCall(1, true), std::runtime_error);
    manager.Reset();
    EXPECT_EQ(New(Own)->uid(), 1u);
}

TEST_F(Badges, KindsFindThemByTheirKeys) {
    // One is set by the short key and read by the full one, the other the opposite way; both forms
    // must lead to the same badge.
    RedPointClothUnit::SetStatusForCall(7, true);
    RedPointRentClothUnit::SetStatusForCall(TableTool<AvatarList>::MakeFullID(8), true);
    Settle();
    EXPECT_TRUE(RedPointClothUnit::GetStatusForCall(TableTool<AvatarList>::MakeFullID(7)));
    EXPECT_TRUE(RedPointRentClothUnit::GetStatusForCall(8));
    EXPECT_EQ(RedPointPartnerPage::Get(PartnerType::Ride)->results()[RedPointSlot::Key], 1);
    EXPECT_FALSE(RedPointMapTrade::Get(4) || RedPointMapTrade::GetStatusForCall(-1));
    // There is no badge for 4, as Get has just shown; the call only has to return.
    RedPointMapTrade::SetStatusForCall(4, true);

    const auto tab = DomainBlockTabType::DomainBlock_LevelUp;
    RedPointDomainBlock::AddItemCallBack(tab, Note("land"), false);
    // The same count set again is told again, and a count of 0 turns the badge off.
    for (const int count : {3, 3, 0}) {
        RedPointDomainBlock::SetCountForCall(tab, count);
        EXPECT_EQ(Pass(), Texts{count ? "land on 3" : "land off 0"});
    }
    RedPointUpdate::AddUpdateCallBack(RedPointUpdateID::Refresh_WarehouseItem, Note("signal"), false);
    RedPointUpdate::SetFlagOn(RedPointUpdateID::Refresh_WarehouseItem);
    RedPointUpdate::SetFlagOn(RedPointUpdateID::Refresh_WarehouseItem);
    // Two flags before one pass make one call.
    EXPECT_EQ(Pass().size(), 1u);

    RedPointPartner::AddItemCallBack(5, Note("partner"), false);
    told.clear();
    RedPointPartner::SetStatusForCall(5, true);
    // No pass has run: this kind tells its listeners within the call that sets it.
    EXPECT_EQ(told, Texts{"partner on 1"});

    RedPointQuest::SetStatusForce(9, true);
    RedPointQuestPage::AddRefQuest(eQuestTabType::Daily, 9);
    RedPointQuestPage::AddItemCallBack(eQuestTabType::Daily, Note("quests"), false);
    EXPECT_EQ(Pass(), Texts{"quests on 1"});
    RedPointQuest::SetStatusForce(9, false);
    RedPointQuestPage::RemoveRefQuest(eQuestTabType::Daily, 9);
    EXPECT_EQ(Pass(), Texts{"quests off 0"});
}

TEST_F(Badges, LeavesLightTheMainButtons) {
    SetTable<BuildingListList>(
        "Pkey,BuildingGroup,BuildingGroupSort,WarehouseGroup\n1,2,3,0\n2,2,5,0\n3,0,0,4\n");
    SetTable<Itemlist>("Pkey,ItemDepositType,AutoUse\n1,1,0\n2,1,1\n3,0,0\n");
    SetTable<AvatarList>("Pkey,AvatarType\n1,2\n2,1\n3,7\n");
    SetTable<IngameshopInfo>("Pkey,ShopIndex\n1,3\n2,4\n");
    SetTable<RideList>("Pkey\n1101\n1102\n1201\n");
    // The links are made from the rows, so the tables have to be filled before.
    manager.InitRedPointLink();
    Settle();
    // The null pointer is never read; it only carries the type of the row.
    const auto key = []<class Row>(Row*, int row) { return TableTool<Row>::MakeFullID(row); };
    const auto building = [&](int row) { return key((BuildingListList*)nullptr, row); };
    // Gives the count of the main button, or -1 if it stays dark, so that 0 still means lit
    // without a number. It darkens the leaf again and checks the button, so each case begins with
    // a dark one.
    const auto lit = [&](auto light, MainUIType type) {
        light(true);
        Settle();
        const auto results = RedPointMainUI::Get(type)->results();
        const int count = results[RedPointSlot::Shown] ? results[RedPointSlot::Count] : -1;
        light(false);
        Settle();
        EXPECT_FALSE(RedPointMainUI::GetStatusForCall(type));
        return count;
    };
    const auto set = [](auto kind, auto key) {
        return [=](bool on) { decltype(kind)::SetStatusForCall(key, on); };
    };
    constexpr int dark = -1;
    const int item = key((Itemlist*)nullptr, 0), shop = key((IngameshopInfo*)nullptr, 0);
    // Partners go by the row's number without its last two digits: 1101 and 1102 both give 11,
    // 1201 gives 12.
    const int ride = key((RideList*)nullptr, 1101) / 100;
    EXPECT_EQ(lit(set(RedPointBuildUnit(), building(1)), MainUIType::Build), 1);
    EXPECT_EQ(lit(set(RedPointBuildUnit(), building(2)), MainUIType::Build), dark);  // sort 5
    // Row 3 has no building group, but its warehouse group is enough.
    EXPECT_EQ(lit(set(RedPointBuildUnit(), building(3)), MainUIType::Build), 1);
    EXPECT_EQ(lit(set(RedPointItem(), item + 1), MainUIType::Drawer), 0);
    // Row 2 differs from row 1 only in AutoUse: what is used by itself lights nothing.
    EXPECT_EQ(lit(set(RedPointItem(), item + 2), MainUIType::Drawer), dark);
    EXPECT_EQ(lit(set(RedPointPartner(), ride), MainUIType::Drawer), 1);
    EXPECT_EQ(lit(set(RedPointGuildSub(), GuildSubType::GuildAnswerJoin), MainUIType::Drawer), 0);
    EXPECT_EQ(lit(set(RedPointIngameShopPage(), shop + 1), MainUIType::IngameShop), 0);
    EXPECT_EQ(lit(set(RedPointIngameShopPage(), shop + 2), MainUIType::IngameShop), dark);
    // Of the three avatar types only 2, in row 1, reaches the button, owned or rented; 1 and 7
    // don't.
    EXPECT_EQ(lit(set(RedPointClothUnit(), 1), MainUIType::Info), 0);
    EXPECT_EQ(lit(set(RedPointRentClothUnit(), 1), MainUIType::Info), 0);
    EXPECT_EQ(lit(set(RedPointClothUnit(), 2), MainUIType::Info), dark);
    EXPECT_EQ(lit(set(RedPointClothUnit(), 3), MainUIType::Info), dark);

    // The chat has its own tree; guild help and news light the same tab.
    for (const auto& light : {+[](bool on) { RedPointChatHelp::SetStatusForCall(ChannelType::Guild, on); },
                              +[](bool on) { RedPointChatItem::SetStatusForCall(ChannelType::Guild, on); }}) {
        RedPointChatTab::Get(ChannelType::Guild);
        light(true);
        Settle();
        EXPECT_TRUE(RedPointChatTab::GetStatusForCall(ChannelType::Guild));
        light(false);
        Settle();
    }
}

TEST_F(Badges, NewLevelsAndCheckInsLightThem) {
    SetTable<BuildingListList>(
        "Pkey,BuildingGroup,BuildingGroupSort,DomainGroupId,UnlockLevel\n"
        "1,1,1,0,5\n2,1,1,0,3;6\n3,1,1,0,8\n4,1,1,9,7\n5,0,1,0,7\n6,1,1,0,9\n");
    // Gives the lit rows as digits. Nothing darkens them in between, so the call that lights some
    // has to come last.
    const auto litAfter = [&](std::uint32_t from, std::uint32_t to) {
        ZOREvent::Raise(OnLevelChanged{from, to});
        Settle();
        std::string lit;
        for (int row = 1; row <= 6; ++row)
            if (RedPointBuildUnit::GetStatusForCall(TableTool<BuildingListList>::MakeFullID(row)))
                lit += std::to_string(row);
        return lit;
    };
    RunFrames();                    // the manager listens from its first frame on
    EXPECT_EQ(litAfter(5, 8), "");  // there is no village
    const Ref<World> world = Object::Create("world")->Add<World>();
    EXPECT_EQ(litAfter(8, 8), "");
    // Counted are levels above the old one up to the new one: 6 in row 2 and 8 in row 3. Row 1 was
    // reached before, row 6 isn't yet, row 4 belongs to a domain group and row 5 to no building
    // group.
    EXPECT_EQ(litAfter(5, 8), "23");
    world->object->Destroy();

    EXPECT_FALSE(RedPointMapInfoUIGroup::GetStatusForCall());
    const Ref<LoginEventService> service = Object::Create("login")->Add<LoginEventService>();
    const auto isLitWithNextGift = [&](std::uint64_t time) {
        // A time of 0 has always passed and the largest number never has, so the clock doesn't
        // matter.
        CheckIns().dailyCheckIn.NextCheckInTime = time;
        ZOREvent::Raise(OnGetDailyCheckIn{});
        Settle();
        return RedPointMapInfoUIGroup::GetStatusForCall();
    };
    EXPECT_FALSE(isLitWithNextGift(0)) << "there are no gifts yet";
    PlayerData::Of<PlayerProfile>().data.TurnOn(Protocol::eTurnOnFeatureType::DailyCheckIn, true);
    EXPECT_TRUE(isLitWithNextGift(0));
    EXPECT_FALSE(isLitWithNextGift(UINT64_MAX));
    // Takes back the feature turned on above, which later tests would otherwise find.
    PlayerData::Reset();
    service->object->Destroy();
}

}  // namespace
