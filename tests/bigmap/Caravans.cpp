// Caravans on the map: where they are follows from their way and the time.

#include "bigmap/BlockImage.h"
#include "bigmap/MapTest.h"
#include "bigmap/caravans/TradeMovePathManager.h"
#include "bigmap/view/BigMapView.h"
#include "events/BigMapEvents.h"
#include "player/caravans/PlayerCaravans.h"
#include "protocol/BigMapGrid.h"
#include "render/lines/GeometryTool.h"
#include "session/ServerTime.h"

namespace {

using BigMapGrid::GridAt;
using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sCaravanMoveData;
using testing::Contains;
using testing::HasSubstr;

class MapCaravans : public MapTest {
protected:
    MapCaravans() {
        map->Add<BigMapView>();
        // A road to the right and another one up: ten cells each.
        auto* ground = map->Add<BlockImage>();
        for (int i = 0; i <= 10; ++i) {
            ground->Write(static_cast<float>(100 + i), 50, 1);
            ground->Write(110, static_cast<float>(50 + i), 1);
        }
        BigMapUnits::instance()->PlaceMainPlayer();
        GeometryTool::GetInstance().Erase();
        manager->Init();
        RunFrame();
    }
    ~MapCaravans() override { GeometryTool::GetInstance().Erase(); }

    static std::size_t Lines() { return GeometryTool::GetInstance().Count(); }
    /// The whole way in 100 seconds, of which so many have passed.
    static sCaravanMoveData Move(std::uint32_t owner, std::uint8_t index, int passed,
                                 std::uint32_t to = GridAt(110, 60)) {
        const std::uint64_t now = TimeComponent::GetServerTime() / 1000;
        return {owner, index, GridAt(100, 50), to, now - passed, 100, eBigMapCaravanState::Leave, 10001};
    }
    static void SetOwn(const sCaravanMoveData& move) {
        PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas(
            std::array{sCaravanFullData{me, move, home}});
    }
    static void See(std::vector<sCaravanMoveData> caravans) {
        ZOREvent::Raise(OnViewCaravanUpdated{std::move(caravans)});
    }
    TradeMovePathEntity& Other(int index) {
        return *manager->object->Find("other_caravan_" + std::to_string(index))->Get<TradeMovePathEntity>();
    }
    TradeMovePathEntity& Own() { return *manager->GetCavaranEntity(0); }

    Ref<TradeMovePathManager> manager = Object::Create("TradeMovePath", map)->Add<TradeMovePathManager>();
};

/// Its start is told in whole seconds, and it cuts the corner.
void ExpectNear(Vector3 place, float x, float z) {
    EXPECT_NEAR(place.x, x, 0.5f);
    EXPECT_NEAR(place.z, z, 0.5f);
}

TEST_F(MapCaravans, AreWhereTheTimeSays) {
    const struct {
        int passed;
        float x, z;
    } cases[] = {{0, 100.5f, 50.5f},
                 {25, 105.5f, 50.5f},
                 {75, 110.5f, 55.5f},
                 {100, 110.5f, 60.5f},
                 {500, 110.5f, 60.5f}};
    for (const auto& [passed, x, z] : cases) {
        SCOPED_TRACE(passed);
        SetOwn(Move(me, 0, passed));
        ExpectNear(Own().position(), x, z);
        EXPECT_EQ(Lines(), passed < 100 ? 1u : 0u) << "the way is shown until it is there";
    }
    // Around the corner, although it was shown before that.
    SetOwn(Move(me, 0, 48));
    for (int i = 0; i < 120; ++i) {
        PassServerTime(100);
        RunFrame();
    }
    const auto passed = TimeComponent::GetServerTime() - Own().CaravanMoveData.StartTime * 1000;
    ExpectNear(Own().position(), 110.5f, 40.5f + static_cast<float>(passed) / 5000);

    sCaravanMoveData atOnce = Move(me, 0, 0);
    atOnce.NeedTime = 0;
    SetOwn(atOnce);
    ExpectNear(Own().position(), 110.5f, 60.5f);

    // At home, and with its reward, it isn't on the road.
    SetOwn({me, 0, 0, 0, 0, 0, eBigMapCaravanState::Success, 10001});
    EXPECT_FALSE(Own().object->IsShown());
    EXPECT_EQ(Lines(), 0u);
}

TEST_F(MapCaravans, WithoutAWayNobodyIsShown) {
    See({Move(71, 0, 50)});
    EXPECT_TRUE(Other(0).object->IsShown());
    See({Move(72, 0, 50, GridAt(300, 300))});
    EXPECT_FALSE(Other(0).object->IsShown());
    EXPECT_THAT(log, Contains(HasSubstr("Path find null")));
}

TEST_F(MapCaravans, OthersComeAndGoWithTheView) {
    See({Move(71, 0, 50), Move(me, 1, 50), Move(72, 3, 25)});
    EXPECT_TRUE(Other(0).object->IsShown() && Other(1).object->IsShown());
    EXPECT_FALSE(Other(2).object->IsShown()) << "the player's own has a place of its own";
    EXPECT_EQ(manager->GetViewCaravanData(1).Owner, 72u);
    EXPECT_EQ(manager->GetViewCaravanData(2).Owner, 0u);
    EXPECT_EQ(Lines(), 0u);

    // A tap shows one's way; another tap the other's.
    Other(0).ShowUI();
    Other(1).ShowUI();
    EXPECT_EQ(Lines(), 1u);
    See({Move(72, 3, 30)});  // the first has gone, and its model shows the second now
    EXPECT_EQ(Lines(), 1u) << "still followed";
    const auto released = Count<RequestUnFocusCaravan>();
    See({Move(71, 0, 50)});
    EXPECT_EQ(*released, 1);
    EXPECT_EQ(Lines(), 0u);

    // One that is there goes after a moment, but not when its model shows another one by then.
    See({Move(71, 0, 100)});
    RunSeconds(0.2f);
    See({Move(72, 3, 50)});
    RunSeconds(1);
    EXPECT_TRUE(Other(0).object->IsShown());
    See({Move(72, 3, 100)});
    RunSeconds(1);
    EXPECT_FALSE(Other(0).object->IsShown());
}

}  // namespace
