/*
 * Sets up the big map without its scene: the constructor opens the regions, asks for the player's
 * own place and hangs the map's components on one object. Tests that derive from it then open
 * windows over that map and let frames run until these can be read. Regions and strongholds are
 * static and outlive a test, so the destructor puts them back.
 */
#pragma once

#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "player/OfflineWindows.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"
#include "world/control/UIBasicControlCamera.h"

/// The offline player on the big map, without its scene.
class OpenBigMap : public OfflineWindows {
protected:
    OpenBigMap() {
        for (auto& [id, region] : BigMapRegion::Regions())
            region.isLock = id == 4;
        Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        Run(1);
        ZORProtocol::Q_QuerySelf();
        Update();
        BigMapRegion::LoadStrongholds();
        map->Add<AreaLocks>()->Q_QueryLockArea();
        map->Add<BookMarks>();
        map->Add<BigMapView>();
        map->Add<BigMapCameraAnimation>();
        map->Add<BigMapAreas>();
        map->Add<BigMapUnits>()->PlaceMainPlayer();
        Run(30);
        // Tests look at what is logged after this point.
        log.clear();
    }
    ~OpenBigMap() override {
        UIBigMapTouch::CloseUI();
        map->Destroy();
        BigMapRegion::ClearStrongholds();
        for (auto& [id, region] : BigMapRegion::Regions())
            region.isLock = true;
        // The camera isn't part of the map object and has to be destroyed by itself.
        UIBasicControlCamera::instance()->Pivot()->Destroy();
        Run(1);
    }

    /// On the map, by the numbers that a player reads.
    static Vector3 Cell(std::int32_t x, std::int32_t z) {
        // Players count from 1 and the grid from 0, so (430, 392) asks for GridAt(429, 391).
        return BigMapRegion::UnitGridToPos(BigMapGrid::GridAt(x - 1, z - 1), 1);
    }
    static Vector3 CameraPlace() { return UIBasicControlCamera::instance()->Pivot()->transform.Position(); }
    template <class Window, class... Args>
    static Window& Open(Args... args) {
        UIManager::OpenUI<Window>(args...);
        Run(30);
        return *UIManager::GetUI<Window>();
    }
    Ref<Object> map = Object::Create("StateBigMap");
};
