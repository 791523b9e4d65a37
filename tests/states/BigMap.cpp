// The whole way onto the big map and back.

#include "bigmap/WorldList.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "engine/assets/Template.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "events/SessionEvents.h"
#include "player/PlayerUnit.h"
#include "protocol/Constant.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"
#include "world/VillageTest.h"
#include "world/control/UIBasicControlCamera.h"

namespace {

using namespace Protocol::Outer::BigMap;

// Takes a player from home onto the big map and checks what he finds there, also when the way in
// is broken off. The fixture puts two regions of its own in place of the game's table, pretends a
// scene for the map, and stops at home with no place asked for. Each test then calls Open, which
// plays the server's answer about open regions and so starts the way in; IsInside tells when it is
// over. Region table, camera and state outlive a test, so the destructor puts them back or clears
// them away.
class BigMap : public VillageTest {
protected:
    static constexpr std::uint32_t home = 320400;

    BigMap() {
        // The exchange empties the shared table and keeps its old content for the destructor. The
        // loop below reads its rows from the small table, so SetTable has to come before it.
        _regions = std::exchange(BigMapRegion::Regions(), {});  // of the game's own table
        SetTable<WorldServerList>("Pkey,Coordinate\n1,2;1\n2,1;1\n");
        for (const std::int32_t row : {1, 2}) {
            BigMapRegion region(*GameDataManager::GetData<WorldServerList>(row, Key::Row));
            BigMapRegion::Regions().emplace(region.nID, region);
        }
        Assets::Pretend("BigMap/BigMap.json", R"({ "nodes": [{ "name": "land" }] })");
        Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();
        Begin();
        Arrive();
        PlayerData::Of<PlayerUnit>().MapId = 1;
        PlayerData::Of<PlayerUnit>().Unit.Grid = home;
        CacheLoginData::BigMapId = 0;
        TakeWishedCell();  // nobody has asked for a place
    }
    ~BigMap() override {
        // The state goes first, so that whatever it does on leaving still finds the regions of
        // this test.
        StateManager::ChangeState<StateEmpty>();
        BigMapRegion::Regions() = std::move(_regions);
        UIBasicControlCamera::instance()->Pivot()->Destroy();
    }

    /// The server opens these regions.
    static void Open(std::vector<std::uint32_t> regions) {
        // The copy below doesn't check the length: there may be no more regions than MapId has
        // room for. MapCount tells how many entries count, so it does no harm that MapStatus is
        // filled to its end.
        A_QueryWorldList list{.MapCount = static_cast<std::uint16_t>(regions.size())};
        std::ranges::copy(regions, list.MapId.begin());
        list.MapStatus.fill(eMapStatus::Open);
        auto bytes = ZORProtocol::Bytes(list);
        MessageTable::Dispatch(static_cast<std::int32_t>(ePacketId::A_QueryWorldList), bytes.data());
    }
    static bool IsInside() { return IsState("StateBigMap") && !IsCovered(); }

private:
    std::map<std::uint32_t, BigMapRegion> _regions;
};

TEST_F(BigMap, OpensAtHomeAndGoesAgain) {
    Open({2});
    EXPECT_FALSE(IsState("StateBigMap")) << "home is closed";
    // With this question unanswered the player still gets in, and the two checks of AreaLocks
    // below see the locks as they are before any answer.
    Do("silent Q_QueryLockArea");
    Open({1, 2});
    ASSERT_TRUE(Until(IsInside));
    EXPECT_TRUE(Scene::Find("BigMap/BigMap"));

    BigMapView& view = *BigMapView::instance();
    Transform& rig = UIBasicControlCamera::instance()->Pivot()->transform;
    EXPECT_EQ(rig.Position(), BigMapEntity::mainPlayer()->position());
    EXPECT_EQ(view.bigMapScale(), 0);
    EXPECT_TRUE(std::ranges::is_sorted(view.frustumScale)) << "higher up one sees more";
    EXPECT_TRUE(AreaLocks::IsInLockedArea(64)) << "nobody has told which areas are open";
    EXPECT_FALSE(AreaLocks::IsInLockedArea(63));

    // The camera keeps to open land, and what was to be done is done only when something is asked.
    int done = 0;
    const Callback<void()> action(this, [&] { ++done; });
    // Both coordinates lie outside the land: x is cut from 5000 to 1599 and z raised from -10 to
    // 0. Two calls carry the action, yet the count has to end at 1.
    rig.SetPosition({5000, 0, -10});
    view.UpdateCameraPosition(false, action);
    EXPECT_EQ(rig.Position(), Vector3(1599, 0, 0));
    view.UpdateCameraPosition(false, action);
    RunFrame();
    EXPECT_EQ(done, 1);

    Begin();
    Arrive();
    EXPECT_FALSE(BigMapView::instance() || BigMapUnits::instance() || BigMapEntity::mainPlayer());
    EXPECT_FALSE(Object::FindShown("StateBigMap") || Scene::Find("BigMap/BigMap"));
}

TEST_F(BigMap, TheServerTellsOfAllThatIsSeen) {
    const Vector2 before = Screen::Size();
    Screen::SetSize(1600, 720);
    Open({1});
    ASSERT_TRUE(Until(IsInside));
    BigMapView& view = *BigMapView::instance();
    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    for (const float zoom : {0.f, 0.249f, 0.499f, 0.749f, 1.f}) {
        camera.SetZoom(zoom);
        view.UpdateCameraPosition(true);
        // The table runs against the scale: scale 0 takes entry 4, scale 4 takes entry 0. The
        // scale has to be read after the update, which follows the new zoom.
        const auto& window = Protocol::Constant::cBigMapViewWH[4 - view.bigMapScale()];
        const Vector3 focus = camera.Pivot()->transform.Position();
        // Takes the farther side on each axis, since the focus needn't be in the middle. With the
        // focus at x 100 and a view from 60 to 130, the reach is 40, so the window must be at
        // least 80 wide.
        const Vector3 reach = glm::max(view.frustumMax() - focus, focus - view.frustumMin());
        EXPECT_LE(reach.x, window[0] / 2) << zoom;
        EXPECT_LE(reach.z, window[1] / 2) << zoom;
    }
    Screen::SetSize(static_cast<int>(before.x), static_cast<int>(before.y));
}

TEST_F(BigMap, AConnectionLostOnTheWayInBeginsItAnew) {
    Do("silent Q_QueryLockArea");
    Open({1});
    ASSERT_TRUE(Until([this] { return IsLogged("Wait areaLock"); }));
    Enter(account);
    PlayerData::Of<PlayerUnit>().MapId = 1;  // that it is known is why the player got here
    // Empties the log, so that the question found below was asked after the reset and not on the
    // first way in.
    TakeLog();
    StateManager::state()->Reset();
    ASSERT_TRUE(Until(IsInside));
    EXPECT_TRUE(IsLogged("Q_QueryBookMark"));

    TakeLog();
    // This time the player is already inside: the map stays uncovered, and he is asked for anew.
    StateManager::state()->Reset();
    EXPECT_FALSE(IsCovered());
    EXPECT_TRUE(IsLogged("Q_QuerySelf"));
}

TEST_F(BigMap, WithoutItsSceneThePlayerGoesHome) {
    Assets::Pretend("BigMap/BigMap.json", std::nullopt);
    Open({1});
    EXPECT_TRUE(Until([] { return IsState("StateBasicControl"); }));
}

}  // namespace
