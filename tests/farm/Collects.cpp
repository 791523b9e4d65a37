// Into a village, and what is to be gathered there: the client with the game library that answers it.

#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "events/FlyToRequests.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectMessages.h"
#include "farm/gathering/VillageCollects.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/PlayerUnit.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/ProfessionManager.h"
#include "protocol/PacketIds.h"
#include "protocol/records/VillageRecords.h"
#include "session/ServerTime.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/ShowInfo_ChatBox.h"
#include "social/friends/GuestCounts.h"
#include "states/StateBasicControl.h"
#include "states/UILoading.h"
#include "states/VillageMessages.h"
#include "ui/UIManager.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using Protocol::eErrorId;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using namespace Protocol::Outer::VillageCollect;
using Collect = Protocol::Outer::VillageCollect::ePacketId;

// The tables of the fixture give the grove trees and a giant and the pond rocks. The meadow isn't
// in them, so it serves as a wrong place. A kind is 50000000 plus the Pkey of its row.
constexpr std::int32_t grove = 44000005, pond = 44000004, meadow = 44000100;
constexpr std::int32_t tree = 50000001, rock = 50000002, giant = 50000003;
constexpr std::int32_t axe = 26000005, pick = 26000006;
constexpr std::int32_t wood = 15004001;
constexpr std::uint32_t neighbour = 900001, neighboursVillage = 900002;

/// As if the server had sent it.
template <class... T>
void Receive(Collect message, const T&... values) {
    // Goes the way of a real message, from bytes through the table to its handler. The handler has
    // run when this returns, so no Update is needed.
    const auto bytes = ZORProtocol::Bytes(values...);
    MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
}

/// Trees that can be felled twice, at two places, and rocks for a better pick than the player's.
class Collects : public OfflinePlayer {
protected:
    Collects() {
        // CollectionNum is the number of places and CollectionTimes how often each can be used:
        // row 1 gives two places with two turns each. The tables must stand before the village is
        // entered, because the lists are made from them.
        SetTable<CollectionList>(
            "Pkey,PlaceVariable,CollectionNum,CollectionTimes,ToolBarFunction,ToolLimited,ToolDrop00,"
            "SpirtRate,SpirtDrop,GetXp,ConsumeAp\n"
            "1,44000005,2,2,26000005,1,1,100,2,3,4\n"
            "2,44000004,99,1,26000006,2,1,0,0,0,0\n"
            "3,44000005,1,1,26000005,1,1,0,0,0,9999\n"  // harder than anybody can work
            "4,44000077,1,1,26000006,1,1,0,0,0,0\n");   // on land that the player hasn't
        // Row 1 is what a tree gives, two of wood. Row 2 is the bonus, which row 1 of the list
        // above grants at a rate of 100, so it can be counted on in tests.
        SetTable<DropList>("Pkey,DropGroupId,DropItemId,DropCount\n1,1,15004001,2\n2,2,15002001,1\n");
        // A limit of one, so that a guest's second gathering is refused.
        SetTable<PlayerVisit>("Pkey,Limit\n4,1\n");
        states = Object::Create("states")->Add<StateManager>();
        // Registered before the village is entered, so that the first lists are heard too.
        ZOREvent::Register<OnCollectFailed>(this, [this](const auto&) { heard.emplace_back("failed"); });
        ZOREvent::Register<OnVillageCollectRefreshed>(this, [this](const OnVillageCollectRefreshed& event) {
            heard.push_back(fmt::format("grown on {}", event.PKeyDomainBlock));
        });
        CacheLoginData::set_village_id(static_cast<std::int32_t>(profile.village.VillageId));
        StateManager::ChangeState<StateBasicControl>();                             // which enters it
        if (auto* routines = StateCoroutine::instance()) routines->StopRoutines();  // nothing is shown
        // Entering takes two rounds: one for the village and one for the list that is asked for
        // upon it.
        Update();
        Update();
        // Not in the day's last minute: all would grow again in the middle of a test.
        if (collects.GetCollectRefreshTime() < 60'000) {
            // Forgets the lists of the old day, so that a test finds those of the new day alone,
            // just as if it had begun at another hour.
            heard.clear();
            PassServerTime(120'000);
            Update();
            Update();
        }
    }
    ~Collects() override {
        CacheLoginData::DelNCacheData();
        // The state is left while its manager still exists. The manager's object goes after that,
        // and the frames at the end let the destruction be carried out.
        StateManager::ChangeState<StateEmpty>();
        UIManager::instance()->Unload(UIManager::HashOf<UILoading>());
        states->object->Destroy();
        RunFrames();
    }

    // Needs the same two rounds as the entry in the constructor, so that the new village's list is
    // there when it returns.
    void GoTo(std::uint32_t village) {
        ZORProtocol::Q_EnterVillage(village);
        Update();
        Update();
    }
    void Gather(std::int32_t domain, std::int32_t kind, std::uint8_t place, std::int32_t tool,
                std::int32_t item = 0) {
        const ProtocolVillageCollectModel asked{domain, kind, place, tool, item};
        // At home and at a neighbour's the client sends different requests. The choice follows the
        // village that was entered last, so tests call this alike in both.
        if (CacheLoginData::IsSelfVillage())
            ZORProtocol::Request_Q_VillageCollectItem(asked);
        else
            ZORProtocol::Request_Q_GuestCollectItem(CacheLoginData::VillageOwnerId, asked);
        Update();
    }
    // Turns left at a place, counted from 0, as the client knows them. What isn't in the list has
    // none.
    int Left(std::int32_t domain, std::int32_t kind, std::uint8_t place) const {
        return collects.GetCollectRemainTimes(domain, kind, place);
    }
    // Hands over what was heard and empties it, so that the next check sees new events alone.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    VillageCollects& collects = PlayerData::Of<VillageCollects>();
    Ref<StateManager> states;
    std::vector<std::string> heard;
};

TEST_F(Collects, TheSceneSaysHowThePlayerEnters) {
    using Entered = Protocol::Outer::Village::A_EnterVillage;
    // Hands the scene's answer to the client directly, without asking to enter, so that its fields
    // can be chosen freely.
    const auto enter = [](Entered entered) {
        const auto bytes = ZORProtocol::Bytes(entered);
        MessageTable::Dispatch(8602, bytes.data());
    };
    Entered home{.VillageId = profile.village.VillageId,
                 .VillageOwnerId = profile.data.PlayerId,
                 .PKeyVillageStyle = 1,
                 .X = 3,
                 .Y = 4,
                 .BigMapId = 5,
                 .BigMapGrid = 6};
    SetTable<SceneList>("Pkey,Scenepath,Camera\n1,scenes/Meadow,30;150;60\n");
    enter(home);
    EXPECT_EQ(CacheLoginData::sceneModelName, "scenes/Meadow");
    EXPECT_EQ(CacheLoginData::playerPos, Vector3(3, 0, 4));
    // The three parts of Camera are the player's direction, the zoom in hundredths and the
    // camera's direction, so 150 becomes 1.5.
    EXPECT_EQ(std::tuple(CacheLoginData::playerDir, CacheLoginData::cameraZoom, CacheLoginData::cameraDir),
              std::tuple(30, 1.5f, 60));
    EXPECT_EQ(PlayerData::Of<PlayerUnit>().Unit.Grid, 6u);
    SetTable<SceneList>("Pkey,Scenepath,Camera\n1,scenes/Meadow,30;150\n");
    enter(home);
    // With one part missing none of them is used, not even the two that are there.
    EXPECT_EQ(std::tuple(CacheLoginData::playerDir, CacheLoginData::cameraZoom, CacheLoginData::cameraDir),
              std::tuple(0, 0, 0));

    // On the big map the player looks at a village and stays where they are.
    StateManager::ChangeState<StateBigMap>();
    Update();
    Take();
    enter({.VillageId = neighboursVillage,
           .VillageOwnerId = neighbour,
           .PKeyVillageStyle = 1,
           .BigMapGrid = 9});
    Update();
    EXPECT_EQ(CacheLoginData::village_id(), static_cast<std::int32_t>(neighboursVillage));
    EXPECT_EQ(CacheLoginData::VillageOwnerId, neighbour);
    // Still the grid from the player's own village and not the 9 of the village looked at.
    EXPECT_EQ(CacheLoginData::BigMapGrid, 6u);
    EXPECT_THAT(heard, IsEmpty()) << "no list was asked for";
}

TEST_F(Collects, TheFarmIsThePlayersAtHomeOnly) {
    const auto addFarm = [this] {
        auto* farm = Object::Create("farm", states->object)->Add<Domain>();
        RunFrames();
        Update();
        return farm;
    };
    Domain* own = addFarm();
    EXPECT_EQ(Domain::GetMyDomain(), own);
    // Removed before the move, so that the farm found at the neighbour's is the new one.
    own->object->Destroy();
    GoTo(neighboursVillage);
    // The farm there has its number, so it is known, and still it isn't the player's.
    EXPECT_NE(addFarm()->_DomainID, 0u);
    EXPECT_EQ(Domain::GetMyDomain(), nullptr);
}

TEST_F(Collects, AreListedOnTheWayInAndGetFewer) {
    // The land that the player hasn't is not among them, although the table has a row for it.
    EXPECT_THAT(Take(), ElementsAre("grown on 44000004", "grown on 44000005"));
    EXPECT_EQ(Left(grove, tree, 1), 2);
    EXPECT_EQ(Left(grove, tree, 2), 0);
    // The row asks for 99 places, but the last one that exists is 9.
    EXPECT_EQ(Left(pond, rock, 9), 1) << "there are ten places at most";
    EXPECT_EQ(Left(pond, rock, 10), 0);
    EXPECT_EQ(Left(44000077, 50000004, 0), 0);

    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt();
    const int before = Count(wood);
    Gather(grove, tree, 1, axe);
    EXPECT_EQ(Left(grove, tree, 1), 1);
    // The amounts come from row 1: two of wood, one of the bonus, 4 action points spent and 3
    // experience gained.
    EXPECT_EQ(Count(wood), before + 2);
    EXPECT_EQ(Count(wheat), 1) << "the bonus";
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), points - 4);
    EXPECT_EQ(profile.data.Exp, 3u);
    constexpr auto gathering = static_cast<std::int32_t>(Protocol::eProfessionType::Collect);
    EXPECT_EQ(ProfessionManager::GetData(gathering)->Exp, 1u) << "practice";
    Gather(grove, tree, 1, axe);
    EXPECT_EQ(Left(grove, tree, 1), 0);
    EXPECT_THAT(heard, IsEmpty());

    // Logs in afresh, so the count can't come from what the client remembered; place 1 is still
    // used up while place 0 is untouched.
    Enter(account);
    GoTo(profile.village.VillageId);
    EXPECT_EQ(Left(grove, tree, 0), 2);
    EXPECT_EQ(Left(grove, tree, 1), 0) << "it isn't forgotten";
}

TEST_F(Collects, ThePlaceShowsWhatWasGatheredAndWhatIsLeft) {
    ZOREvent::Register<RequestFlyObjectByItems>(this, [this](const RequestFlyObjectByItems& request) {
        for (std::size_t i = 0; i < request.Items.size(); ++i)
            heard.push_back(
                fmt::format("{} from {}", request.Items[i].PKeyItem, request.FromPositions.at(i).x));
    });
    ZOREvent::Register<OnCollectSuccessed>(this, [this](const OnCollectSuccessed& event) {
        heard.emplace_back(event.IsCollectEntityRemain ? "more" : "all");
    });
    const auto add = [](std::uint8_t index) {
        auto* place =
            StateBasicControl::instance()->collectEntityManager()->AddEntity<CollectEntity>(index + 1, "");
        place->PKeyDomain = grove;
        place->SetDatas(tree, index, 2);
        // The index serves as the x position, so that the text heard, such as 15004001 from 1,
        // tells which place it came from.
        place->SetPosition({static_cast<float>(index), 0, 0});
        place->SetCollect(true);
        return place;
    };
    Ref<CollectEntity> other = add(0), place = add(1);
    // The place being worked at, from which the gathered things fly.
    collects.m_nowCollectEntity = place;
    Take();
    Gather(grove, tree, 1, axe);
    // Wood and the bonus fly up first, and then comes the word that one turn is left.
    EXPECT_THAT(Take(), ElementsAre("15004001 from 1", "15002001 from 1", "more"));
    Gather(grove, tree, 1, axe);
    EXPECT_EQ(Take().back(), "all");
    EXPECT_FALSE(place->IsCollect());

    // Somebody else has been there.
    Receive(Collect::N_CollectUpdate, N_CollectUpdate{grove, tree, 0, 0});
    // The place empties for the eye too, but no event follows, because the player gathered
    // nothing.
    EXPECT_FALSE(other->IsCollect());
    EXPECT_THAT(Take(), IsEmpty());

    place->object->Destroy();
    // Gives place 0 a turn again. The place being worked at has just been destroyed, and an answer
    // that finds none must neither let things fly nor report anything.
    Receive(Collect::N_CollectUpdate, N_CollectUpdate{grove, tree, 0, 1});
    Gather(grove, tree, 0, axe);
    EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(Collects, WhatIsSaidThereStandsOverTheSpeaker) {
    const PlayerEntity& self = *PlayerEntity::mainPlayer();
    // World comes first for a reason: the box made by the village's line may stay on the player
    // and would then be found for the other channel as well.
    for (const ChannelType channel : {ChannelType::World, ChannelType::Villiage}) {
        const ChatItemData::ChatInfo line{.nPlayerId = profile.PlayerId(), .strContent = "Hello"};
        PlayerData::Of<PlayerChat>().AddChatMsg(static_cast<int>(channel), ChatItemData(line), true);
        EXPECT_EQ(self.object->Get<ShowInfo_ChatBox>() != nullptr, channel == ChannelType::Villiage);
    }
}

TEST_F(Collects, AnotherVillageHasAnotherChat) {
    ZOREvent::Register<OnClearChatChannelMsg>(this, [this](const OnClearChatChannelMsg& event) {
        EXPECT_EQ(event.channelType, ChannelType::Villiage);
        heard.emplace_back("chat is empty");
    });
    Take();
    GoTo(profile.village.VillageId);
    // Entering the same village again keeps its chat.
    EXPECT_THAT(Take(), Not(Contains("chat is empty")));
    GoTo(neighboursVillage);
    EXPECT_THAT(Take(), Contains("chat is empty"));
}

TEST_F(Collects, WhatIsWrongIsRefused) {
    // Each case is wrong in one point. Place 2 is the first behind the two that exist, and 200
    // lies far outside. The rock needs a tool of level 2, a tree takes no item, and the giant
    // costs 9999 action points.
    const struct {
        std::int32_t domain, kind;
        std::uint8_t place;
        std::int32_t tool, item;
        const char* refusal;
    } cases[] = {
        {meadow, tree, 0, axe, 0, "Collect_DomainNotFound"},
        {grove, rock, 0, axe, 0, "Collect_ErrPKeyCollect"},
        {grove, tree, 2, axe, 0, "Collect_NoCollectTimes"},
        {grove, tree, 200, axe, 0, "Collect_NoCollectTimes"},
        {grove, tree, 0, pick, 0, "Collect_ErrPKeyTool"},
        {pond, rock, 0, pick, 0, "Collect_ErrToolLevel"},
        {grove, tree, 0, axe, wood, "Collect_ErrPKeyItem"},
        {grove, giant, 0, axe, 0, "Friendship_NoActionPt"},
    };
    for (const auto& wrong : cases) {
        // Drops the events of the case before, so that exactly one failure must follow.
        Take();
        Gather(wrong.domain, wrong.kind, wrong.place, wrong.tool, wrong.item);
        EXPECT_THAT(Take(), ElementsAre("failed")) << wrong.refusal;
        EXPECT_THAT(log, Contains(HasSubstr(wrong.refusal)));
    }

    // Makes the server refuse the next gathering with the given error, whose name must then stand
    // in the log.
    Do("refuse Q_CollectItem 1701011");
    Gather(grove, tree, 0, axe);
    EXPECT_THAT(log, Contains(HasSubstr("Collect_CantCollect")));
    const int places = items.GetStorageRemainCount(Protocol::eItemType::Warehouse);
    // Full stacks for all free places of the warehouse, so that not one more piece of wood can go
    // in.
    Do(fmt::format("additem 4001 {}", places * FullStack(wood)));
    const int full = Count(wood);
    Gather(grove, tree, 0, axe);
    // One failure from the ordered refusal and one from the full warehouse.
    EXPECT_THAT(Take(), ElementsAre("failed", "failed"));
    EXPECT_THAT(log, Contains(HasSubstr("PlayerItem_Full")));
    // A refused gathering costs no turn and leaves nothing behind.
    EXPECT_EQ(Left(grove, tree, 0), 2);
    EXPECT_EQ(Count(wood), full);
}

TEST_F(Collects, GrowAgainWithTheNextDay) {
    Gather(grove, tree, 0, axe);
    const std::int32_t seed = collects.RandomSeed;
    const std::uint64_t left = collects.GetCollectRefreshTime();
    EXPECT_TRUE(left > 0 && left <= 24 * 60 * 1000) << left;
    Take();
    // Goes a little past the moment at which everything grows again. The two rounds after it let
    // the client ask for the new lists and receive them.
    PassServerTime(left + 1000);
    Update();
    Update();
    EXPECT_THAT(Take(), ElementsAre("grown on 44000004", "grown on 44000005"));
    EXPECT_EQ(Left(grove, tree, 0), 2);
    // A new seed belongs to the new day's list.
    EXPECT_NE(collects.RandomSeed, seed);
    EXPECT_GT(collects.GetCollectRefreshTime(), left / 1000);
}

TEST_F(Collects, OneIsGatheredAtATime) {
    const ProtocolVillageCollectModel asked{grove, tree, 0, axe, 0};
    ZORProtocol::Request_Q_VillageCollectItem(asked);
    // Sent before the first has been answered, so it is held back, and one turn is used instead of
    // two.
    ZORProtocol::Request_Q_VillageCollectItem(asked);
    Update();
    EXPECT_EQ(Left(grove, tree, 0), 1);

    // The server swallows one gathering. Had the second one been sent as well, it would have been
    // answered and the client would no longer be waiting.
    Do("silent Q_CollectItem");
    Gather(grove, tree, 0, axe);
    Gather(grove, tree, 0, axe);
    EXPECT_TRUE(ZORProtocol::isSendCollect());
    // Eleven frames of one second. By then the client must have stopped waiting, or a single lost
    // answer would keep the player from gathering for good.
    for (int second = 0; second <= 10; ++second)
        Frame::Run(1, false);
    EXPECT_FALSE(ZORProtocol::isSendCollect()) << "the answer has been lost";
    // Is sent and answered again, which takes the last of the two turns.
    Gather(grove, tree, 0, axe);
    EXPECT_EQ(Left(grove, tree, 0), 0);
}

TEST_F(Collects, AGuestGathersWhatHelpIsLeftFor) {
    const std::uint64_t home = collects.HomeVillageRefreshTime;
    Take();
    GoTo(neighboursVillage);
    ASSERT_TRUE(CacheLoginData::IsOtherVillage());
    EXPECT_EQ(CacheLoginData::VillageOwnerId, neighbour);
    EXPECT_GT(collects.GetCollectRefreshTime(), 0u);
    // The neighbour's list has its own time and must not overwrite the one kept for home.
    EXPECT_EQ(collects.HomeVillageRefreshTime, home);
    EXPECT_THAT(Take(), Contains("grown on 44000005"));

    Gather(grove, tree, 0, axe);
    EXPECT_EQ(Left(grove, tree, 0), 1);
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_EQ(PlayerData::Of<GuestCounts>().GetGuestCount(Protocol::eHelpActionType::Collect), 1u);
    // The tree still has a turn, but the one help allowed is used up.
    Gather(grove, tree, 0, axe);
    EXPECT_THAT(Take(), ElementsAre("failed"));
    EXPECT_THAT(log, Contains(HasSubstr("Friendship_HelpNum")));

    const N_CollectUpdate none{grove, tree, 0, 0};
    // The first message names another owner and the second is about the player's own village.
    // Neither may touch the list of the village that the player is in.
    Receive(Collect::N_GuestCollectUpdate, N_GuestCollectUpdate{neighbour + 1, none});
    Receive(Collect::N_CollectUpdate, none);
    EXPECT_EQ(Left(grove, tree, 0), 1) << "that was of other villages";
    Receive(Collect::N_GuestCollectUpdate, N_GuestCollectUpdate{neighbour, none});
    EXPECT_EQ(Left(grove, tree, 0), 0);

    GoTo(profile.village.VillageId);
    EXPECT_EQ(Left(grove, tree, 0), 2) << "nobody has been at the player's own";
    GoTo(neighboursVillage);
    // The list is fetched anew on the way in, so it shows the server's count and not the zero of
    // the message made up above.
    EXPECT_EQ(Left(grove, tree, 0), 1);
    // A whole day later both the trees and the number of helps start again.
    PassServerTime(24 * 60 * 60 * 1000);
    Update();
    Update();
    EXPECT_EQ(Left(grove, tree, 0), 2) << "the next day all has grown again";
    EXPECT_EQ(PlayerData::Of<GuestCounts>().GetGuestCount(Protocol::eHelpActionType::Collect), 0u);
}

TEST_F(Collects, CountsOutsideOfTheListChangeNothing) {
    // An unknown block, a kind that doesn't grow there, and places behind the last one. The count
    // of 9 is in no row, so it would show if it were written over a neighbouring entry.
    for (const N_CollectUpdate& wrong :
         {N_CollectUpdate{meadow, tree, 0, 9}, N_CollectUpdate{grove, rock, 0, 9},
          N_CollectUpdate{grove, tree, 10, 9}, N_CollectUpdate{grove, tree, 255, 9}})
        Receive(Collect::N_CollectUpdate, wrong);
    EXPECT_EQ(Left(grove, tree, 0), 2);
    EXPECT_EQ(Left(grove, giant, 0), 1);
    VillageCollectInfo tooMany{grove, {}, 1000};
    // However many places are asked for, the list stops at 50.
    EXPECT_EQ(tooMany.Points().size(), 50u);
}

}  // namespace
