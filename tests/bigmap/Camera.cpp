// Flights over the map, and what its models show from which height.

#include "bigmap/MapTest.h"
#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/camera/ZoomSettings.h"
#include "bigmap/caravans/TradeMovePathManager.h"
#include "bigmap/view/BigMapView.h"
#include "engine/assets/Template.h"
#include "events/BigMapEvents.h"
#include "render/environment/CloudPool.h"
#include "world/control/UIBasicControlCamera.h"

namespace {

class MapCamera : public MapTest {
protected:
    // The camera is made and given a frame before camera() is used, and the view is added before
    // MeasureZoom is called on its instance. Keep this order.
    MapCamera() {
        Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();
        camera().PushAniState("BigMapZoom");
        map->Add<BigMapView>();
        map->Add<BigMapCameraAnimation>();
        BigMapView::instance()->MeasureZoom();
        RunFrame();
    }
    // The camera isn't made below the map, so it has to be taken down here.
    ~MapCamera() override { camera().Pivot()->Destroy(); }

    static UIBasicControlCamera& camera() { return *UIBasicControlCamera::instance(); }
    static Vector3 Place() { return camera().Pivot()->transform.Position(); }
    static BigMapCameraAnimation& flights() { return *BigMapCameraAnimation::instance(); }
};

TEST_F(MapCamera, FliesToTheMiddleOfACellThenZooms) {
    int arrived = 0;
    // The target moves to the middle of its cell: 100.9 lies in cell 100, so the flight ends at
    // 100.5. Two frames on, the camera is under way and the zoom is still 0, as it waits for the
    // arrival.
    flights().Play({100.9f, 0, 30}, 0.5f, "", {this, [&] { ++arrived; }});
    RunFrame();
    RunFrame();
    EXPECT_GT(Place().x, 0);
    EXPECT_LT(Place().x, 100);
    EXPECT_EQ(camera().zoom(), 0);
    RunSeconds(0.6f);
    EXPECT_EQ(Place(), Vector3(100.5f, 0, 30.5f));
    EXPECT_EQ(camera().zoom(), 0.5f);
    EXPECT_EQ(arrived, 1);

    // Whoever is told may fly on.
    const auto goOn = [&] { flights().Play({50, 0, 50}, 0, "", {this, [&] { ++arrived; }}); };
    // The callback starts a flight while another one is ending. The end of the first must not wipe
    // the new target and callback, or the camera would stay at 10.5.
    flights().Play({10, 0, 10}, 1, "", {this, goOn});
    RunSeconds(1.5f);
    EXPECT_EQ(Place(), Vector3(50.5f, 0, 50.5f));
    EXPECT_EQ(arrived, 2);
}

TEST_F(MapCamera, AFlightLeavesTheCaravanThatItFollows) {
    Object::Create("TradeMovePath", map)->Add<TradeMovePathManager>()->Init();
    // Caravan 0 is followed first. If the flight didn't end that, the camera would be drawn away
    // from its target again.
    ZOREvent::Raise(RequestFocusCaravan{true, 0});
    flights().Play({100, 0, 30}, 0);
    RunSeconds(0.6f);
    EXPECT_EQ(Place(), Vector3(100.5f, 0, 30.5f));
}

TEST_F(MapCamera, CloudsHideOnlyLongFlights) {
    Object* sky = Object::Create("sky", map);
    CloudPool& clouds = *sky->Add<CloudPool>();
    flights().Play({100, 0, 0}, 0);
    EXPECT_FALSE(clouds.is_Foggy);
    // The limit lies somewhere between 100 and 700. The fog is on at once, while is_Loaded follows
    // only with time.
    flights().Play({700, 0, 0}, 0);
    EXPECT_TRUE(clouds.is_Foggy);
    EXPECT_FALSE(clouds.is_Loaded);
    RunSeconds(1);
    EXPECT_TRUE(clouds.is_Loaded);
}

TEST_F(MapCamera, ModelsFollowTheZoom) {
    const Ref<Object> village = Template::Read(R"({ "nodes": [
        { "name": "near", "components": { "BigMapShowSetting": { "isShow": [true, false, false, false] } } },
        { "name": "label", "components": { "BigMapPosSetting": { "pos": [[0, 1, 0], [0, 2, 0], [0, 3, 0], [0, 4, 0]] } } },
        { "name": "far", "scale": 2, "components": { "BigMapFixedSize": {} } },
        { "name": "cloud", "components": { "BigMapLayerScale": { "layerScale": 4 } } } ] })",
                                               "village")
                                    ->Make(map);
    const auto part = [&](const char* name) { return village->Find(name); };
    RunFrame();
    RunFrame();
    EXPECT_TRUE(part("near")->IsShown());
    EXPECT_EQ(part("label")->transform.LocalPosition().y, 1);
    const auto& seen = BigMapView::instance()->frustumScale;
    // Level 4 is chosen by layerScale, so the cloud grows by the view of that level over the view
    // of level 0, where the camera is now.
    EXPECT_FLOAT_EQ(part("cloud")->transform.LocalScale().x, seen[4] / seen[0]);

    BigMapUnits::instance()->PlaceMainPlayer();
    camera().SetZoom(1);
    BigMapView::instance()->UpdateCameraPosition(false);
    RunFrame();
    EXPECT_FALSE(part("near")->IsShown());
    EXPECT_EQ(part("label")->transform.LocalPosition().y, 4);
    // Its own scale of 2 stays as a factor and grows with the view, so the model looks equally big
    // from high up.
    EXPECT_NEAR(part("far")->transform.LocalScale().x, 2 * seen[4] / seen[0], 0.01f);

    // Step -1 has no entry in either list: the model is hidden and the label goes back to zero.
    BigMapShowSetting::UpdateAll(-1, -1);
    BigMapPosSetting::UpdateAll(-1, -1);
    EXPECT_FALSE(part("near")->IsShown());
    EXPECT_EQ(part("label")->transform.LocalPosition(), Vector3(0));
}

}  // namespace
