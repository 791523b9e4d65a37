// The windows of the big map, with the offline library behind them.

#include <algorithm>

#include "bigmap/OpenBigMap.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/search/UIMapSearchNumberEdit.h"
#include "bigmap/skins/UIVillageSkin.h"
#include "bigmap/skins/VillageSkins.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/windows/UIBigMapMiniMapTouch.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "bigmap/windows/UIEnterCoord.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/UIPlaceInfor.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "bigmap/windows/bookmarks/UIManageBookmark.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "events/SessionEvents.h"
#include "player/caravans/PlayerCaravans.h"
#include "protocol/PacketIds.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"

namespace {

using BigMapGrid::GridAt;
using Protocol::eErrorId;
using Protocol::Data::sBookMarkData;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sDynUnitData;
using Protocol::Outer::BigMap::A_Search;
using Protocol::Outer::BigMap::ePacketId;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Tests open a window, work its controls and read back what it shows, or hand in a packet with
// Tell where they need one certain answer. Places come in two counts that are one apart: Cell and
// the texts in the windows count from 1, GridAt from 0, so Cell(410, 410) is GridAt(409, 409). Mix
// them up and a test looks at the neighbouring cell.
class BigMapWindows : public OpenBigMap {
protected:
    // The skin tests count on from firstSkin: row id or bit n stands for firstSkin + n.
    static constexpr std::int32_t firstSkin = 49000000, secondSkin = 49000001;

    /// Names in a list, from the top down.
    template <class Item>
    static Texts Listed(std::string_view list) {
        // The first text of a row is taken for its name, so each row needs at least one text;
        // front() of an empty list is undefined.
        Texts names;
        const auto items = In<UIMapSearch>().FindDeep(list)->template GetAllBelow<Item>();
        for (const Item* item : items)
            names.push_back(Look::TextsOf(*item->object).front());
        return names;
    }
};

// The list joins markets that the client knows by itself, such as the Apple market, with those
// that an answer names. It has to follow each new answer, level and area while the window stays
// open.
TEST_F(BigMapWindows, TheSearchListsOpenLandTheNearestFirst) {
    auto& search = Open<UIMapSearch>();
    const auto markets = [] { return Listed<UIMapSearchStationItem>("tradeItemScroll"); };
    // Each unit travels in a packet of its own that leaves the answer open, and a last packet
    // without units carries the finish given here.
    const auto tell = [](std::uint16_t finish, std::vector<sDynUnitData> units) {
        for (const sDynUnitData& unit : units)
            Tell(10842, A_Search{1, {0, 1}}, unit);
        Tell(10842, A_Search{1, {finish, 0}});
    };
    // Takes the cell as a player reads it and subtracts 1 for GridAt.
    const auto market = [](std::int32_t x, std::int32_t z, std::int32_t key) {
        return sDynUnitData{GridAt(x - 1, z - 1), eBigMapUnitType::DynTrade, key};
    };
    // By row id and by full key; in closed land; no market at all
    tell(0, {market(410, 401, 9), market(450, 401, 65000009), market(10, 10, 9)});
    // The call before ended with 0, so its answer is still open; this one adds a village and
    // closes it with 1. Of the four units, two reach the list.
    tell(1, {{GridAt(405, 401), eBigMapUnitType::Village, 9}});
    EXPECT_THAT(markets(),
                ElementsAre("Travelling market", "Apple market", "Travelling market", "Windmill hill"));
    // A new answer replaces the finished one before it: both travelling markets go, and key 8
    // brings up the stall, which was missing from the list until it was named.
    tell(1, {{GridAt(454, 454), eBigMapUnitType::Trade, 8}});  // it was hidden
    EXPECT_THAT(markets(), ElementsAre("Apple market", "Windmill hill", "Grandmother's stall"));

    // Levels are held to those that there are.
    auto& level = *In<UIMapSearch>().FindDeep("lvEdit")->Get<UIMapSearchNumberEdit>();
    // The field bounds the number first and the list goes by the bounded one: 1 becomes 7, which
    // drops the stall, while 30 leaves the stall alone.
    level.SetCurrent(1);
    EXPECT_EQ(level.current(), 7);
    EXPECT_THAT(markets(), ElementsAre("Apple market", "Windmill hill"));
    level.SetCurrent(30);
    EXPECT_THAT(markets(), ElementsAre("Grandmother's stall"));

    // An empty answer that is finished counts as well and takes the stall away again.
    tell(1, {});
    search.ResetArea(2);
    EXPECT_THAT(markets(), ElementsAre()) << "the old forest is closed";
    Run(40);
    // The camera needs some frames to get there, so its place is read only after Run. It ends over
    // the middle of the cell, half a unit from the corner in x and z.
    search.UpdateSelect(Cell(430, 392), {});
    Run(10);
    EXPECT_EQ(CameraPlace(), Cell(430, 392) + Vector3(0.5f, 0, 0.5f));
}

TEST_F(BigMapWindows, TheSearchCountsCaravansThatComeMeanwhile) {
    Open<UIMapSearch>();
    // The first counter in the list is read, that of the nearest market. It is hidden when no
    // caravan rests there, which is told here as "none".
    const auto resting = [] {
        const Object* count = In<UIMapSearch>().FindDeep("tradeItemScroll")->FindDeep("stayNumberText");
        return count->IsShown() ? count->Get<Text>()->GetText() : "none";
    };
    EXPECT_EQ(resting(), "none");
    sCaravanFullData caravan{1};
    caravan.MoveData.PartnerId = 1;
    caravan.StayGrid = GridAt(429, 391);  // at the nearest market
    // The window is neither opened again nor refreshed by hand, so the count has to follow the
    // player's data. GridAt(429, 391) is the market's cell (430, 392).
    PlayerData::Of<PlayerCaravans>().UpdatePlayerCaravanFullData(caravan);
    EXPECT_EQ(resting(), "1");
}

TEST_F(BigMapWindows, WhatTellsOfAPlaceStaysBehindWithIt) {
    auto& search = Open<UIMapSearch>();
    auto* village = BigMapUnits::instance()->AddEntity<BigMapEntity>(77, "");
    Open<UIMapStronghold>(Ref<BigMapEntity>(village));
    Open<UIPlaceInfor>(Cell(402, 396));
    UIBigMapTouch::ClosePlaceInforUI();  // the list of caravans opens over the others
    EXPECT_FALSE(UIManager::IsShow<UIPlaceInfor>());
    EXPECT_TRUE(UIManager::IsShow<UIMapStronghold>());
    // Choosing a place closes what told of the one before, but not the search in which it was
    // chosen.
    search.UpdateSelect(Cell(430, 392), {});
    EXPECT_FALSE(UIManager::IsShow<UIMapStronghold>());
    EXPECT_TRUE(UIManager::IsShow<UIMapSearch>());

    // Beside the search there is room for one.
    Open<UIManageBookmark>();
    // The toggles come in the order of the rows, so markets[0] is the nearest.
    const auto markets = In<UIMapSearch>().FindDeep("tradeItemScroll")->GetAllBelow<Toggle>();
    markets[1]->SetValue(true);
    // The trade window waits until the camera has arrived, hence the 40 frames.
    Run(40);
    EXPECT_TRUE(UIManager::IsShow<UIMapTrade_M6>());
    EXPECT_FALSE(UIManager::IsShow<UIManageBookmark>());

    markets[0]->SetValue(true);
    // Closing the search also has to drop the trade window that still waits for the camera, or it
    // would open later with no search beside it.
    UIManager::CloseUI<UIMapSearch>();  // before the camera is there
    Run(40);
    EXPECT_FALSE(UIManager::IsShow<UIMapTrade_M6>());
}

TEST_F(BigMapWindows, ACellIsKeptInItsSlotOrTheFirstFreeOne) {
    BookMarks& kept = *BookMarks::instance();
    // The fields are slot, cell, type and memo. Types count from 1, so 3 is the last of the three
    // toggles.
    kept.Q_AddBookMark({0, GridAt(409, 409), 3, "Old tree"});
    Run();
    // With the refusal held back, the entry of type 9 stays in the client's list, and the window
    // meets a type for which it has no toggle.
    Do("silent 10821");  // which would refuse this one
    kept.Q_AddBookMark({1, GridAt(411, 409), 9, "Strange sign"});
    const auto types = [] {
        std::vector<bool> on;
        for (const Toggle* toggle : In<UIAddBookmark>().GetAllBelow<Toggle>())
            on.push_back(toggle->Value());
        return on;
    };
    const auto note = [] { return In<UIAddBookmark>().FindDeep("memoText")->Get<TextField>(); };

    // This cell is kept already, so its own memo and type go before the proposed text.
    Open<UIAddBookmark>(Cell(410, 410), std::string("Proposed"));
    EXPECT_EQ(note()->Value(), "Old tree");
    EXPECT_THAT(types(), ElementsAre(false, false, true));
    // In UTF-8 each of these letters takes three bytes. Six make 18 and fit; a seventh would need
    // 21 and is left out whole rather than cut in the middle.
    note()->SetValue("小路盡頭的大橡樹");
    EXPECT_EQ(note()->Value(), "小路盡頭的大") << "the player sees what will be kept";
    Press<UIAddBookmark>("Keep it");
    EXPECT_EQ(std::string(kept.Find(0)->Memo), "小路盡頭的大") << "whole letters, as many as are stored";

    Open<UIAddBookmark>(Cell(412, 410));
    // The unknown type 9 falls back to the first toggle, so that one is always chosen here.
    EXPECT_THAT(types(), ElementsAre(true, false, false));
    Press<UIAddBookmark>("Forget it");
    EXPECT_FALSE(kept.Find(1));

    // This cell isn't kept yet, so the proposed text is used. Slot 0 is taken and slot 1 was freed
    // just now, so the place goes into 1.
    Open<UIAddBookmark>(Cell(420, 420), std::string("Proposed"));
    EXPECT_EQ(note()->Value(), "Proposed");
    Press<UIAddBookmark>("Keep it");
    ASSERT_TRUE(kept.Find(1));
    EXPECT_EQ(kept.Find(1)->Grid, GridAt(419, 419));

    // Slots 0 and 1 are in use, so 2 to 19 fill the last of the twenty. Each gets a cell of its
    // own, since a cell that is kept already would be found again instead of needing a slot.
    for (std::uint8_t slot = 2; slot < 20; ++slot)
        kept.Q_AddBookMark({slot, GridAt(400 + slot, 390), 1, ""});
    Run();
    Open<UIAddBookmark>(Cell(430, 430));
    Press<UIAddBookmark>("Keep it");
    EXPECT_TRUE(UIManager::IsShow<UIAddBookmark>());
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("No place can be kept any more. Forget one first."));

    // The window is still open for cell (430, 430). Ask has to turn it over to the new cell, memo
    // included.
    UIAddBookmark::Ask(Cell(410, 410));  // another one was tapped meanwhile
    Run();
    EXPECT_EQ(note()->Value(), "小路盡頭的大");
}

TEST_F(BigMapWindows, AVillageNeedsRoomAround) {
    // Id and position have to name the same cell: the id is made from region 1 and the grid, the
    // position is the middle of the cell.
    const auto put = [](Vector3 place) {
        const std::uint32_t grid = BigMapRegion::UnitPosToGrid(place);
        auto* unit = BigMapUnits::instance()->AddEntity<BigMapEntity>(BigMapRegion::UnitID(1, grid), "");
        unit->SetPosition(place + Vector3(0.5f, 0, 0.5f));
    };
    const Vector3 middle(0.5f, 0, 0.5f);
    // The same cell is asked about before and after the neighbour is put down, so nothing else can
    // explain the change.
    EXPECT_TRUE(UIPlaceInfor::IsFree(Cell(401, 410) + middle));
    put(Cell(400, 410));  // across the border of two blocks
    EXPECT_FALSE(UIPlaceInfor::IsFree(Cell(401, 410) + middle));
    // Only cells that share a side are in the way: (400, 410) blocks (401, 410) but not (401,
    // 411).
    EXPECT_TRUE(UIPlaceInfor::IsFree(Cell(401, 411) + middle)) << "diagonally";
    EXPECT_FALSE(UIPlaceInfor::IsFree(Cell(430, 393) + middle)) << "beside a market";

    // IsLock takes a place in the world, not a cell of a region, which is why x and z are read
    // from Cell. A place outside the map, such as -5, counts as locked.
    EXPECT_FALSE(UIBigMapTouch::IsLock(Cell(401, 410).x, Cell(401, 410).z));
    EXPECT_TRUE(UIBigMapTouch::IsLock(Cell(10, 410).x, Cell(10, 410).z)) << "closed";
    EXPECT_FALSE(UIBigMapTouch::IsLock(400, 400)) << "meadows of another region";
    EXPECT_TRUE(UIBigMapTouch::IsLock(400, 1200)) << "a closed region";
    EXPECT_TRUE(UIBigMapTouch::IsLock(-5, 0));
}

TEST_F(BigMapWindows, TheVillageMovesWhenAllCaravansAreHome) {
    const std::uint32_t home = PlayerData::Of<PlayerUnit>().Unit.Grid;
    Do("additem 15005501 1");
    // A caravan is home only when its StayGrid is the village's own cell; five cells further on is
    // away.
    sCaravanFullData caravan{.Owner = 1, .StayGrid = home + 5};
    caravan.MoveData.PartnerId = 7;
    auto& caravans = PlayerData::Of<PlayerCaravans>();
    // The second entry is an empty one. It must not count as a caravan that is away, or the move
    // further down would be refused.
    caravans.SetPlayerCaravanFullDatas(std::vector{caravan, sCaravanFullData()});
    Open<UIPlaceInfor>(Cell(402, 396));
    EXPECT_THAT(Seen<UIPlaceInfor>(), Contains("1 (402, 396)"));
    Press<UIPlaceInfor>("Move here");
    EXPECT_THAT(Seen<UIHint>(), Contains("Call your caravans home first."));
    EXPECT_FALSE(UIManager::IsShow<UIPlaceInfor>());
    UIManager::CloseUI<UIHint>();

    caravan.StayGrid = home;
    caravans.SetPlayerCaravanFullDatas(std::vector{caravan, sCaravanFullData()});
    Open<UIPlaceInfor>(Cell(402, 396));
    Press<UIPlaceInfor>("Move here");
    // The first press checks the caravans and asks, the second confirms. Only then does the
    // village move and the cart get used up.
    Press<UIPlaceInfor>("Move");
    EXPECT_EQ(PlayerData::Of<PlayerUnit>().Unit.Grid, GridAt(401, 395));
    EXPECT_EQ(Count(15005501), 0);

    // On a slow line it may be sent on before it has arrived, though there is only one cart.
    Do("additem 15005501 1");
    Do("slow 2");
    // Both questions leave before the first answer is back. The first takes the only cart and the
    // second is refused; the refusal has to lead back to (404, 390), where the first one put the
    // village, and not to where it stood before both.
    BigMapUnits::instance()->Q_MoveTo(GridAt(404, 390));
    BigMapUnits::instance()->Q_MoveTo(GridAt(408, 390));
    Run(60);
    Do("slow 0");
    EXPECT_EQ(PlayerData::Of<PlayerUnit>().Unit.Grid, GridAt(404, 390));
    EXPECT_EQ(BigMapEntity::mainPlayer()->SelfUnit.Grid, GridAt(404, 390));
}

TEST_F(BigMapWindows, WhatIsTriedOnComesOffUnlessItIsWorn) {
    // A reference to the live unit, so each check below sees the look of that moment in Param_1.
    const BigMapEntity& village = *BigMapEntity::mainPlayer();
    auto& skins = PlayerData::Of<VillageSkins>();
    // 0b10011 sets bits 0, 1 and 4, which stand for firstSkin, firstSkin + 1 and firstSkin + 4.
    Tell(15402, Protocol::PktVariableHeader{1, 1}, std::uint64_t{0b10011});
    EXPECT_THAT(skins.Owned(), ElementsAre(firstSkin, secondSkin)) << "the fifth isn't in the table";
    // An answer without any words takes away nothing that is known to be owned.
    Tell(15402, Protocol::PktVariableHeader{1, 0});
    EXPECT_TRUE(skins.Has(secondSkin));
    Tell(15404, eErrorId::Success, 2);
    EXPECT_TRUE(skins.Has(firstSkin + 2)) << "a row id will do";

    const auto choose = [](std::size_t place) {
        In<UIVillageSkin>().FindDeep("skinScroll")->GetAllBelow<Toggle>()[place]->SetValue(true);
        Run(2);
    };
    auto& money = PlayerData::Of<PlayerMoney>();
    money.SetCurrency(Protocol::eCurrencyType::Coin, 1'500'000);
    Open<UIVillageSkin>();
    EXPECT_EQ(Says<UIVillageSkin>("Coin"), "1500000") << "in full, until it changes";
    choose(1);
    EXPECT_EQ(village.SelfUnit.Param_1, secondSkin);
    choose(3);
    EXPECT_THAT(Seen<UIVillageSkin>(), Not(Contains("Buy")));
    // Nothing is pressed between the two checks, so the open window itself has to notice the new
    // level.
    Do("level 12");
    Run(2);
    EXPECT_THAT(Seen<UIVillageSkin>(), Contains("Buy")) << "a new level opens it";
    // The skin was tried on but not worn, so closing the window puts the worn one back.
    UIManager::CloseUI<UIVillageSkin>();
    EXPECT_EQ(village.SelfUnit.Param_1, firstSkin);

    // The answer means what was asked for, whatever is tried on meanwhile.
    Do("silent 15405");
    Open<UIVillageSkin>();
    choose(1);
    Press<UIVillageSkin>("Wear it");
    EXPECT_EQ(village.SelfUnit.Param_1, secondSkin);
    Open<UIVillageSkin>();
    choose(2);
    // The answer brings only Success and no skin, so the client has to remember which one it asked
    // for. The second becomes the worn one, while the third stays on the village until the window
    // closes.
    Tell(15406, eErrorId::Success);
    EXPECT_EQ(VillageSkins::Worn(), secondSkin);
    EXPECT_EQ(village.SelfUnit.Param_1, firstSkin + 2);
    UIManager::CloseUI<UIVillageSkin>();
    EXPECT_EQ(village.SelfUnit.Param_1, secondSkin);

    // Nor does it mean an earlier question whose answer got lost.
    Do("silent 15405");
    // Two questions but one answer: it must be matched with the second skin, though the first was
    // asked for earlier.
    ZORProtocol::VillageSkin_Q_ChangeSkin(firstSkin);
    ZORProtocol::VillageSkin_Q_ChangeSkin(secondSkin);
    Run();
    EXPECT_EQ(VillageSkins::Worn(), secondSkin);
    EXPECT_EQ(village.SelfUnit.Param_1, secondSkin);

    // What the server tells of the village leaves on what is being tried.
    Open<UIVillageSkin>();
    choose(2);
    ZORProtocol::Q_QuerySelf();
    Run();
    EXPECT_EQ(village.SelfUnit.Param_1, firstSkin + 2);
    UIManager::CloseUI<UIVillageSkin>();
    EXPECT_EQ(village.SelfUnit.Param_1, secondSkin);
}

TEST_F(BigMapWindows, TypedCellsAreThoseOfTheOwnRegion) {
    Open<UIEnterCoord>();
    const auto field = [](std::string_view name) {
        return In<UIEnterCoord>().FindDeep(name)->Get<TextField>();
    };
    // Sets the text and then tells that typing has ended, as when the player leaves the field, and
    // returns what the field holds after that.
    const auto type = [&](std::string_view name, const std::string& text) {
        field(name)->SetValue(text);
        field(name)->endEdit(text);
        return field(name)->Value();
    };
    // Numbers are held between 0 and 800, and an empty field turns into 0. "12" comes last on
    // purpose: it is still in xcoord when the button is pressed.
    for (const auto& [typed, held] :
         {std::pair("0", "0"), {"-5", "0"}, {"801", "800"}, {"99999", "800"}, {"", "0"}, {"12", "12"}})
        EXPECT_EQ(type("xcoord", typed), held);
    // Nothing has been typed into ycoord yet. A field may hold 0, but no cell has that number, so
    // the button checks again.
    Press<UIEnterCoord>("Go there");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Type two numbers from 1 to 800."));
    type("ycoord", "800");
    Press<UIEnterCoord>("Go there");
    EXPECT_FALSE(UIManager::IsShow<UIEnterCoord>());
    Run(10);
    EXPECT_EQ(CameraPlace(), Cell(12, 800) + Vector3(0.5f, 0, 0.5f));
}

TEST_F(BigMapWindows, AFingerThatLeavesTheSmallMapStaysInTheRegion) {
    UIBasicControlCamera::instance()->Pivot()->transform.SetPosition(Cell(400, 400));
    Object* small = Object::Create("small", UIManager::instance()->object);
    UIRect& rect = *small->GetOrAdd<UIRect>();
    // With anchors and pivot in the corner, the map covers 100 to 300 both ways. The point (150,
    // 200) is then a quarter across and halfway up: 0.25 * 800 + 1 = 201 and 0.5 * 800 + 1 = 401.
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetPivot({0, 0});
    rect.SetAnchoredPosition({100, 100});
    rect.SetSize({200, 200});
    auto* touch = small->Add<UIBigMapMiniMapTouch>();
    Run(1);
    // (0, 1000) is off the map to the left and above, so it is held to the corner cell (1, 800).
    // It comes twice because a camera that is already at the edge must not slip into the next
    // region.
    for (const auto& [point, cell] : {std::pair(Vector2(150, 200), Cell(201, 401)),
                                      {Vector2(0, 1000), Cell(1, 800)},
                                      {Vector2(0, 1000), Cell(1, 800)}}) {
        PointerEvent event{.position = point};
        touch->Drag(event);
        Run(10);
        EXPECT_EQ(CameraPlace(), cell + Vector3(0.5f, 0, 0.5f));
    }
    small->Destroy();
}

TEST_F(BigMapWindows, AVillageTellsOfItsOwnerOnceTheCardIsThere) {
    auto* unit = BigMapUnits::instance()->AddEntity<BigMapEntity>(77, "");
    unit->MapId = 1;
    unit->SelfUnit = {GridAt(404, 400), eBigMapUnitType::Village, firstSkin, 900101, 900102};
    unit->LoadFromSelfUnit();
    // Without this answer the window can't know about the help, so the mark stays hidden until the
    // question is asked again below.
    Do("silent Q_PlayerHint");
    Open<UIMapStronghold>(Ref<BigMapEntity>(unit));
    EXPECT_THAT(Seen<UIMapStronghold>(), AllOf(Contains("(405, 401)"), Not(Contains("New look"))));
    const Object* needsHelp = In<UIMapStronghold>().FindDeep("helpOrderObj");
    EXPECT_FALSE(needsHelp->IsShown());
    ZOREvent::Raise(OnReadyGame{});
    Run(2);
    EXPECT_TRUE(needsHelp->IsShown()) << "a new connection asks for what the old one took along";
    EXPECT_EQ(Says<UIMapStronghold>("nameText"), "");
    EXPECT_FALSE(In<UIMapStronghold>().FindDeep("enterButton")->Get<Button>()->IsUsable());

    // The card belongs to this village because its PlayerId is the 900101 that the unit carries.
    // Filling it changes nothing on screen until UpdateInfoText passes it on.
    unit->meishi.PlayerId = 900101;
    unit->meishi.PlayerLevel = 4;
    unit->meishi.RoleName = "Mira";
    unit->UpdateInfoText();
    EXPECT_EQ(Says<UIMapStronghold>("nameText"), "Mira");
    EXPECT_FALSE(In<UIMapStronghold>().FindDeep("enterButton")->Get<Button>()->IsUsable()) << "level 5";
    PointerEvent tap;
    // The button can't be used, yet the TipOperate on the same object still takes the tap and
    // tells why.
    In<UIMapStronghold>().FindDeep("enterButton")->Get<TipOperate>()->Click(tap);
    Run(2);
    EXPECT_THAT(Seen<UITips>(), Contains("Guests are welcome from level 5 on."));
    unit->meishi.PlayerLevel = 5;
    unit->UpdateInfoText();
    EXPECT_TRUE(In<UIMapStronghold>().FindDeep("enterButton")->Get<Button>()->IsUsable());

    // Out of sight it has become another village.
    unit->entityID = 78;
    unit->UpdateInfoText();
    EXPECT_FALSE(UIManager::IsShow<UIMapStronghold>());
    // The unit was added under 77 and gets that id back before the test ends.
    unit->entityID = 77;
}

}  // namespace
