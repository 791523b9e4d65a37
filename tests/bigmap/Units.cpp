// What stands in view, and the player's own village.

#include "bigmap/MapTest.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/PlayerEvents.h"
#include "player/caravans/PlayerTrade.h"
#include "player/guild/GuildData.h"
#include "protocol/records/social/GuildRecords.h"

namespace {

using Protocol::Outer::BigMap::A_QueryView;
using Protocol::Outer::BigMap::Q_QueryView;
using Protocol::Outer::Meishi::MeishiGeneric;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class MapUnits : public MapTest {
protected:
    MapUnits() {
        // Five words of zeros open each area of a region: the 256 keys need bits up to 256, and
        // that is bit 0 of the fifth word.
        Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 5}}, std::array<std::uint64_t, 5>{});
        units.PlaceMainPlayer();
        RunSeconds(0.5f);
    }

    /// Asks, and answers with these in one packet.
    template <class... Units>
    void Look(eBigMapViewScale scale, const Units&... seen) {
        // The wait is longer than the camera has to rest before a view is asked for. The units
        // then come in one packet, and the loop waits for their models.
        units.Ask({1, scale, home});
        RunSeconds(0.7f);
        Tell(ePacketId::A_QueryView, A_QueryView{1, {1, sizeof...(seen)}}, seen...);
        RunSeconds(0.5f);
        while (Assets::IsBusy())
            RunFrame();
    }
    // Null where nothing stands. The id joins region and cell, so cell 20 of region 3 isn't cell
    // 20 of region 1.
    BigMapEntity* At(std::uint32_t grid, std::uint32_t region = 1) {
        return static_cast<BigMapEntity*>(units.FindEntity(BigMapRegion::UnitID(region, grid)));
    }
    static bool IsSeen(const BigMapEntity* unit) {
        return unit && unit->entityObj && unit->entityObj->IsShown();
    }

    BigMapUnits& units = *BigMapUnits::instance();
};

TEST_F(MapUnits, ComeAndGoWithTheView) {
    units.Ask({1, eBigMapViewScale::Level_3, 5});
    RunSeconds(0.3f);
    // Asking again starts the wait anew: 0.3 s later nothing has been sent, and then one request
    // goes out with the last centre.
    units.Ask({1, eBigMapViewScale::Level_3, home});
    RunSeconds(0.3f);
    EXPECT_THAT(Numbers(), IsEmpty()) << "the camera hasn't come to rest";
    RunSeconds(0.3f);
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].As<Q_QueryView>().Center, home);

    Look(eBigMapViewScale::Level_3, Village(10, 71), Village(20, 72, 1));
    const Ref<BigMapEntity> first = At(10), second = At(20);
    ASSERT_TRUE(IsSeen(first) && IsSeen(second));
    // The middle of cell 10, counted from 1: 10 - 1 + 0.5 = 9.5.
    EXPECT_EQ(first->position(), Vector3(9.5f, 0, 0.5f));
    EXPECT_EQ(first->modelName, "Map/Straw_Other");
    EXPECT_EQ(second->modelName, "Map/Red_Other");

    // One stays; the other becomes a new one, with another model.
    Look(eBigMapViewScale::Level_3, Village(20, 72, 1), Village(30, 73, 1));
    EXPECT_EQ(At(20), second);
    // The unit of cell 10 is reused for cell 30, so its model is replaced under the same object.
    EXPECT_EQ(At(30), first);
    EXPECT_FALSE(At(10));
    EXPECT_EQ(first->modelName, "Map/Red_Other");
    EXPECT_EQ(first->entityObj->Parent(), first->object);

    // Until the answer comes, all are still there.
    units.Ask({1, eBigMapViewScale::Level_3, home});
    RunSeconds(0.7f);
    // Units go with the answer, not with the request, or the map would be empty in between.
    EXPECT_TRUE(first->isUsed);

    // Nothing is left, and the player's own village stays.
    Look(eBigMapViewScale::Level_3);
    EXPECT_FALSE(IsSeen(first) || IsSeen(second));
    EXPECT_TRUE(IsSeen(BigMapEntity::mainPlayer()));

    // A model that comes when its unit has left again isn't seen either.
    Tell(ePacketId::A_QueryView, A_QueryView{3, {1, 1}}, Village(40, 74));
    BigMapEntity* late = At(40, 3);
    ASSERT_TRUE(late);
    // Region 3 starts at x 800, so cell 40 is at 800 + 39.5.
    EXPECT_EQ(late->position(), Vector3(839.5f, 0, 0.5f));
    // Done before a frame has run, while the model is still on its way. When it comes, it has to
    // stay hidden.
    late->isUsed = false;
    RunSeconds(0.5f);
    EXPECT_TRUE(late->entityObj);
    EXPECT_FALSE(IsSeen(late));
}

TEST_F(MapUnits, AViewLeavesOutLockedLandAndTheOwnVillage) {
    // The view below brings the player's village with another skin, which mustn't undo what is
    // being tried on.
    BigMapEntity::mainPlayer()->SelfUnit.Param_1 = 0;  // tries another skin
    // Bit 1 locks area 1, which has cells 1 to 50 of the first row. Cell 1 is left out for that,
    // and cell 70 because the player's village stands elsewhere; cell 60 is in area 2 and remains.
    Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 1}}, std::uint64_t{0b10});
    Look(eBigMapViewScale::Level_4, Village(1, 71), Village(60, 72), Village(home, me, 1), Village(70, me));
    EXPECT_FALSE(At(1) || At(70));
    EXPECT_TRUE(At(60));
    EXPECT_EQ(At(home), BigMapEntity::mainPlayer());
    EXPECT_EQ(BigMapEntity::mainPlayer()->SelfUnit.Param_1, 0);
    Tell(ePacketId::A_QueryView, A_QueryView{8, {1, 0}});
    EXPECT_THAT(log, Contains("A_QueryView : FindRegion Error"));
}

TEST_F(MapUnits, OwnersAreAskedForFromNearby) {
    const auto cards = static_cast<std::int32_t>(Protocol::Outer::Meishi::ePacketId::Q_Generic);
    const auto hints = static_cast<std::int32_t>(Protocol::Outer::Hint::ePacketId::Q_PlayerHint);
    Look(eBigMapViewScale::Level_2, Village(10, 71));
    EXPECT_THAT(Numbers(), ElementsAre(10803));
    // At Level_2 owners weren't asked for. Here one request for cards covers both villages, while
    // hints go out one by one.
    Look(eBigMapViewScale::Level_1, Village(10, 71), Village(20, 72));
    RunSeconds(1.2f);
    EXPECT_THAT(Numbers(), ElementsAre(10803, cards, hints, hints));

    const MeishiGeneric ann{.PlayerId = 71, .PlayerLevel = 5, .RoleName = "Ann"};
    ZOREvent::Raise(OnGetMeishi{ann});
    EXPECT_TRUE(At(10)->IsOwnerKnown());
    EXPECT_FALSE(At(20)->IsOwnerKnown());

    // The player's own village has its sign, too, but needs no card.
    Look(eBigMapViewScale::Level_1, Village(home, me));
    RunSeconds(1.2f);
    EXPECT_THAT(Numbers(), ElementsAre(10803, hints));
}

TEST_F(MapUnits, LabelsAreThoseOfTheOwner) {
    // Both texts start as "old", so a label that isn't written would show.
    Assets::Pretend("Map/Blue_Other.json", R"({ "name": "village", "nodes": [
        { "name": "text", "text": "old" }, { "name": "text_Level", "text": "old" } ] })");
    SetTable<PlayerFarmVillageSkin>("Pkey,FarmSkin,ItemId,MoneyType\n0,Map/Blue,0,0\n");
    MeishiManager::Instance().SetMeishiCache({.PlayerId = 71, .PlayerLevel = 5, .RoleName = "Ann"});
    Look(eBigMapViewScale::Level_2, Village(10, 71));
    const Ref<BigMapEntity> unit = At(10);
    const auto says = [&](const char* part) {
        return ObjectEntity::FindBoneComponent<Text>(unit->entityObj, part)->GetText();
    };
    EXPECT_EQ(says("text"), "Ann");
    EXPECT_EQ(says("text_Level"), "5");
    // The card is gone from the cache, but the unit keeps its labels while the owner is the same.
    MeishiManager::Instance().Reset();  // as some minutes later
    Look(eBigMapViewScale::Level_2, Village(10, 71));
    EXPECT_EQ(says("text"), "Ann");
    // The unit is reused for an owner without a card, so Ann's name has to be wiped.
    Look(eBigMapViewScale::Level_2, Village(20, 72));
    ASSERT_EQ(At(20), unit);
    EXPECT_EQ(says("text"), "") << "whose it is isn't known";
    EXPECT_EQ(says("text_Level"), "");

    auto& profile = PlayerData::Of<PlayerProfile>();
    profile.data.Level = 9;
    // The event makes the village take the new level over to its own card; name and guild follow
    // in the same way.
    ZOREvent::Raise(OnLevelChanged{8, 9});
    EXPECT_EQ(BigMapEntity::mainPlayer()->meishi.PlayerLevel, 9u);
    profile.looks.RoleName = "Rosa";
    ZOREvent::Raise(OnRoleNameChanged{});
    EXPECT_EQ(BigMapEntity::mainPlayer()->meishi.RoleName.Text(), "Rosa");

    auto& guild = PlayerData::Of<GuildData>().PlayerGuild;
    guild.SetGuildID(7);
    guild.SetGuildName("Pie and Quiet");
    ZOREvent::Raise(OnSuccessCreateGuild{});
    EXPECT_EQ(BigMapEntity::mainPlayer()->meishi.GuildName.Text(), "Pie and Quiet");
    const Protocol::Outer::Guild::GuildMemberData member{.Id = 72};
    PlayerData::Of<GuildData>().SetMemberBaseDatas({&member, 1});
    // The unit has stood for 72 since the last view, so it changes its model when 72 is among the
    // members, and again when the guild is gone.
    ZOREvent::Raise(OnFinishBaseGuildMember{});
    EXPECT_EQ(unit->modelName, "Map/Blue_Myself") << "with the guild's sign";
    PlayerData::Of<GuildData>() = {};
    ZOREvent::Raise(OnGuildGone{});
    EXPECT_EQ(BigMapEntity::mainPlayer()->meishi.GuildName.Text(), "");
    EXPECT_EQ(unit->modelName, "Map/Blue_Other");
}

TEST_F(MapUnits, PlacesThatShareAModelHaveTheirOwnNames) {
    auto* stall = Object::Create("stall", map)->Add<BigMapEntity>();
    stall->MapId = 1;
    // Both rows share a model, so the name has to be set even when the model stays.
    for (const auto& [row, name] : {std::pair(10, "Grandmother's stall"), {16, "Grandfather's stall"}}) {
        stall->SelfUnit = {90, eBigMapUnitType::DynTrade, row, 0, 0};
        stall->LoadFromSelfUnit();
        RunSeconds(0.5f);
        EXPECT_EQ(ObjectEntity::FindBoneComponent<Text>(stall->entityObj, "text_Place")->GetText(), name);
    }
}

TEST_F(MapUnits, HiddenTradePointsAreSeenWithTheirNews) {
    SetTable<TradeBaseList>("Pkey,Type,StrongholdSkin\n8,3,Map/Red_Other\n");
    auto* stall = Object::Create("8", map)->Add<BigMapEntity>();
    // This id has to be among the news before the stall gets a model; until then ShowUI logs why.
    stall->PKeyMapAreaStronghold = 63000008;
    stall->MapId = 1;
    stall->SelfUnit = {90, eBigMapUnitType::Trade, 8, 0, 0};
    stall->LoadFromSelfUnit();
    RunSeconds(0.5f);
    EXPECT_FALSE(stall->entityObj);
    stall->ShowUI();
    EXPECT_THAT(log, Contains("use info does not open = 8"));
    // The stall hears of the news by itself and loads its model; nobody calls LoadFromSelfUnit
    // again.
    Tell(ePacketId::A_QueryLimit, ResultList{{}, {1, 1}}, 63000008);
    RunSeconds(0.5f);
    EXPECT_TRUE(stall->entityObj);
}

TEST_F(MapUnits, AMoveTakesTheVillageAlongOrNowhere) {
    const Ref<BigMapEntity> village = BigMapEntity::mainPlayer();
    Look(eBigMapViewScale::Level_2, Village(500, 71));
    sent.clear();
    units.Q_MoveTo(500);
    Tell(ePacketId::A_MoveTo, eErrorId::BigMap_MoveToFail_HasBlock);
    EXPECT_EQ(village->SelfUnit.Grid, home);
    EXPECT_EQ(At(home), village);

    // A view that comes meanwhile still has the old place, and somebody who has left since.
    units.Q_MoveTo(500);
    // This puts the player's village at home and 71 on the cell it is moving to. When the move
    // succeeds, the village has to take that cell over and leave the old one empty.
    Tell(ePacketId::A_QueryView, A_QueryView{1, {1, 2}}, Village(home, me), Village(500, 71));
    Tell(ePacketId::A_MoveTo, eErrorId::Success);
    EXPECT_EQ(PlayerData::Of<PlayerUnit>().Unit.Grid, 500u);
    EXPECT_EQ(At(500), village);
    EXPECT_FALSE(At(home));
    EXPECT_EQ(village->position(), Vector3(499.5f, 0, 0.5f));
    // Each move sends 10805; the refused one is followed by 10801, the other by 10807.
    EXPECT_THAT(Numbers(), ElementsAre(10805, 10801, 10805, 10807));

    Tell(ePacketId::A_QuerySelf,
         Protocol::Outer::BigMap::A_QuerySelf{.MapId = 3, .Data = Village(20, me, 1)});
    // Here the skin is taken over along with the place, unlike from a view.
    EXPECT_EQ(At(20, 3), village);
    EXPECT_EQ(village->SelfUnit.Param_1, Village(20, me, 1).Param_1);
}

}  // namespace
