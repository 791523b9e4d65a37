// Scrolling over the big map: what its units cost without drawing.

#include <benchmark/benchmark.h>

#include "LoadTables.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "data/LoadFileManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"

namespace {

using namespace Protocol::Outer::BigMap;
using Protocol::Data::sDynUnitData;

/// The widest view of a region in which everybody lives.
class Map {
public:
    static constexpr int units = 300, inPacket = 100;

    Map() {
        LoadTables();
        LoadFileManager::set_IsDownloadFinish(true);
        for (auto& [id, region] : BigMapRegion::Regions())
            region.isLock = false;
        _top = Object::Create("map");
        if (!UIBasicControlCamera::instance()) Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        Frame::Run(0.1, false);
        UIBasicControlCamera::instance()->PushAniState("BigMapZoom");
        _top->Add<AreaLocks>();
        _top->Add<BigMapView>();
        _top->Add<BigMapRootObject>();
        Object::Create("area", _top)->Add<BigMapAreas>();
        _top->Add<BigMapUnits>();
        BigMapView::instance()->MeasureZoom();
        UIBasicControlCamera::instance()->SetZoom(1);
        Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 5}}, std::array<std::uint64_t, 5>{});
    }
    ~Map() {
        _top->Destroy();
        Frame::Run(0.1, false);
    }

    /// The server's answers for the view, shifted by so many rows of villages.
    void Look(std::uint32_t row) const {
        auto& table = *BigMapUnits::instance();
        table.Each([](BigMapEntity& unit) { unit.isUsed = false; });
        for (int packet = 0; packet < units / inPacket; ++packet) {
            std::array<sDynUnitData, inPacket> seen;
            for (int i = 0; i < inPacket; ++i) {
                const auto number = static_cast<std::uint32_t>(packet * inPacket + i);
                const std::uint32_t x = 10 * (number % 20), z = 10 * (row + number / 20);
                seen[i] = {x + z * 800 + 1, eBigMapUnitType::Village, _skin,
                           static_cast<int>(x + z * 800 + 1), 0};
            }
            const bool isLast = packet + 1 == units / inPacket;
            Tell(ePacketId::A_QueryView, A_QueryView{1, {isLast, inPacket}}, seen);
        }
    }

private:
    template <class... Parts>
    static void Tell(ePacketId message, const Parts&... parts) {
        auto bytes = ZORProtocol::Bytes(parts...);
        MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
    }

    Ref<Object> _top;
    const std::int32_t _skin = TableTool<PlayerFarmVillageSkin>::MakeFullID(0);
};

/// The view moves on by two rows: 40 villages come for 40 that go.
void NewView(benchmark::State& state) {
    const Map map;
    std::uint32_t row = 0;
    for (auto _ : state)
        map.Look(row = (row + 2) % 60);
}

/// The camera glides over the land from the highest zoom, and each half second there is another view.
void Scroll(benchmark::State& state) {
    constexpr int framesOfView = 30;
    const Map map;
    Transform& rig = UIBasicControlCamera::instance()->Pivot()->transform;
    int frame = 0;
    const auto step = [&] {
        const int way = frame++ % 1200;  // there and back
        rig.SetLocalPosition({1100 + 0.3f * static_cast<float>(std::min(way, 1200 - way)), 0, 400});
        BigMapView::instance()->UpdateCameraPosition(false);
        if (frame % framesOfView == 0) map.Look(static_cast<std::uint32_t>(frame / framesOfView % 40));
        Frame::Run(1.0 / 60, false);
    };
    do {
        step();
    } while (frame < 1200 || Assets::IsBusy());
    for (auto _ : state)
        step();
}

/// One zooms out and in: all models keep their size on the screen. With 1 the small map and all else that
/// floats over the large one follow.
void MapZoom(benchmark::State& state) {
    const Map map;
    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    map.Look(0);
    map.Look(15);
    if (state.range(0) == 1) {
        UIManager::Create().LoadBaseUI();
        BigMapUnits::instance()->PlaceMainPlayer();
        for (const std::string_view window : {"UIBigMap", "UIMiniWorldMap"})
            UIManager::OpenUI(window);
    }
    do {
        Frame::Run(0.02, false);
    } while (Assets::IsBusy() || (UIManager::instance() && UIManager::instance()->_IsLoading()));
    float zoom = 0;
    for (auto _ : state) {
        zoom = zoom < 0.99f ? zoom + 0.01f : 0;
        camera.SetZoom(zoom);
        BigMapView::instance()->UpdateCameraPosition(false);
        Frame::Run(0.02, false);
    }
    if (UIManager* windows = UIManager::instance()) windows->UnloadOther();
}

BENCHMARK(MapZoom)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
BENCHMARK(NewView)->Unit(benchmark::kMicrosecond);
BENCHMARK(Scroll)->Unit(benchmark::kMicrosecond);

}  // namespace
